/** `this.code == 1004`: a field, an operator, a number or a text in quotes. */
const FORM = /^this\.([A-Za-z_]\w*)(==|!=|>=|<=|>|<)(?:(-?\d+(?:\.\d+)?)|'([^'"]*)'|"([^'"]*)")$/;

const OPERATORS: Record<string, <T extends number | string>(a: T, b: T) => boolean> = {
  '==': (a, b) => a === b,
  '!=': (a, b) => a !== b,
  '>=': (a, b) => a >= b,
  '<=': (a, b) => a <= b,
  '>': (a, b) => a > b,
  '<': (a, b) => a < b,
};

/** Reads a decimal number. An empty text gives 0, and anything else NaN. */
export const readNumber = (text: string): number =>
  /^\s*(-?\d+(\.\d+)?)?\s*$/.test(text) ? Number(text) : Number.NaN;

export const ownField = (target: unknown, name: string): unknown =>
  target && typeof target === 'object' && Object.hasOwn(target, name)
    ? (target as Record<string, unknown>)[name]
    : undefined;

/** False for every other form of text. */
export const compare = (text: string, target: unknown): boolean => {
  const [, name, sign, digits, single, double] = FORM.exec(text) ?? [];
  if (!name) return false;
  const holds = OPERATORS[sign!]!;
  const value = ownField(target, name);
  if (value === undefined || value === null || typeof value === 'object') return sign === '!=';
  if (digits === undefined) return holds(String(value), (single ?? double)!);
  // NaN is only unequal, to everything
  return holds(typeof value === 'string' ? readNumber(value) : Number(value), Number(digits));
};
