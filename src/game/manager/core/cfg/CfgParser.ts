/** m: by the first column. a: a list. mm: by the first column, then by the second. ma: lists by the first column. */
export type CfgLoadRule = 'm' | 'a' | 'mm' | 'ma';

/** A table of the merged file; all cells are text. */
export interface CfgTableJson {
  types: string[];
  fields: string[];
  values: string[][];
}

/** Has no prototype, so that any text can be the id of a row. */
export type Table = Record<string, any>;

const parseNumber = (text: string): number | null => {
  const value = Number.parseFloat(text);
  return Number.isNaN(value) ? null : value;
};
const parseString = (text: string): string => text;
const parseBoolean = (text: string): boolean => text === 'TRUE' || text === 'true';
const parseObject = (text: string): any => {
  if (!text) return null;
  try {
    return JSON.parse(text);
  } catch {
    return null;
  }
};

const PARSE_FUNCTIONS: Record<string, (text: string) => unknown> = {
  I: parseNumber,
  F: parseNumber,
  S: parseString,
  N: parseString,
  B: parseBoolean,
  A: parseObject,
  O: parseObject,
};

const PARSE_DEFAULT_VALUES: Record<string, () => unknown> = {
  I: () => 0,
  F: () => 0,
  S: () => '',
  N: () => '',
  B: () => false,
  A: () => [],
  O: () => ({}),
};

const table = (): Table => Object.create(null);

const parseValue = (text: string, type: string): unknown => {
  const parse = PARSE_FUNCTIONS[type];
  if (!parse) return '';
  const value = parse(text);
  if (value !== null) return value;
  const fallback = PARSE_DEFAULT_VALUES[type]!();
  if (text) {
    console.warn(
      `[警告] CfgParser.parseValue 解析错误：type=${type}, srcValue=[${text}], 默认值=[${fallback}]]`,
    );
  }
  return fallback;
};

export const CfgParser = {
  PARSE_FUNCTIONS,
  PARSE_DEFAULT_VALUES,
  parseNumber,
  parseString,
  parseBoolean,
  parseArray: parseObject,
  parseObject,
  parseValue,

  parseCfgByJsonObj(_name: string, json: CfgTableJson, rule: CfgLoadRule): Table | Table[] {
    const { types, fields } = json;
    const rows = json.values.map((cells) => {
      const row: Table = {};
      for (const [i, field] of fields.entries()) row[field] = parseValue(cells[i]!, types[i]!);
      return row;
    });
    if (rule === 'a') return rows;
    const [first, second] = fields as [string, string];
    const result = table();
    for (const row of rows) {
      const key = row[first];
      if (rule === 'm') result[key] = row;
      else if (rule === 'ma') (result[key] ??= []).push(row);
      else (result[key] ??= table())[row[second]] = row;
    }
    return result;
  },
};
