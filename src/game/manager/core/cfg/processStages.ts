/*
 * Prepares the stage table for play by parsing its text columns, creating a script object per
 * stage, and looking up its chapter and recommended parts. The helpers above the exported object
 * each derive one column and fall back to a usable value on bad input, so one faulty cell doesn't
 * stop the load. Other steps replace the rule, name and tag tables with compact forms, reading raw
 * columns that are gone afterwards.
 */
import { Tools } from '../../../../zuframework/utils/Tools';
import { stageScripts } from '../../../registry';
import { StageScriptBase } from '../../../struct/dress/StageScriptBase';
import { mgrCosmetic } from '../../dress/mgrCosmetic';
import { type Condition, mgrAlu } from '../mgrAlu';
import { mgrCfg } from '../mgrCfg';
import { CfgParser, type Table } from './CfgParser';
import type { Tables } from './rows';

declare module '#content' {
  interface stage_db {
    /** By part type. */
    gradeWeights: Record<string, { weight: number; bRequired: boolean }>;
    gradeIds: string[];
    script: StageScriptBase;
    chapterId: number | undefined;
    recommendIds2: number[];
    recommendIdHash2: Record<string, boolean>;
  }
  interface DerivedRows {
    alu_db: { id: string; name: string; conditions: Condition[] };
    random_name_part1_db: string;
    random_name_part2_db: string;
    tag_mapping_db: string;
  }
}

const CONDITION_SLOTS = 5;

/** "2.30,3=50": type 2 weighs 30, type 3 weighs 50 and must be worn. */
const gradeWeightsOf = (text: string): Record<string, { weight: number; bRequired: boolean }> => {
  const weights: Record<string, { weight: number; bRequired: boolean }> = {};
  for (const piece of text.split(',')) {
    // The first separator splits the piece, and its kind sets `bRequired`. For "3=50" `at` is 1,
    // which gives type 3, weight 50 and true. Pieces without a separator or a numeric type are
    // skipped, an unreadable weight counts as 0, and the last piece wins for a repeated type.
    const at = piece.search(/[.=]/);
    if (at < 0) continue;
    const type = CfgParser.parseNumber(piece.slice(0, at));
    if (type === null) continue;
    weights[type] = { weight: CfgParser.parseNumber(piece.slice(at + 1)) ?? 0, bRequired: piece[at] === '=' };
  }
  return weights;
};

/**
 * An unknown name or a constructor that throws leads to the plain base script with a warning, and
 * an empty name to the same without one. Callers therefore need no null check.
 */
const scriptOf = (name: string): StageScriptBase => {
  try {
    const Script = stageScripts.get(name);
    if (Script) return new Script();
    if (name) console.warn(`there is no stage script ${name}`);
  } catch (error) {
    console.warn(`the stage script ${name} can't be made`, error);
  }
  return new StageScriptBase();
};

const chapterOf = (stageId: number): number | undefined => {
  let found: number | undefined;
  mgrCfg.forDb('stage_chapter_db', (_key, chapter) => {
    // The ids can be numbers or strings, so "12" has to match 12. If no chapter lists the stage,
    // the result stays undefined.
    if (chapter.stageIds?.some((id: number | string) => Number(id) === stageId)) found = chapter.id;
    return found !== undefined;
  });
  return found;
};

export const joinStageTables = {
  _processAluDb(): void {
    const values = mgrAlu.calcCheckData();
    const rules: Table = Object.create(null);
    Tools.forEachMap<Tables['alu_db']>(mgrCfg.allDbs.alu_db, (_key, row) => {
      const conditions: Condition[] = [];
      for (let n = 1; n <= CONDITION_SLOTS; n++) {
        const key = row[`key_${n}`]!;
        const operator = row[`operator_${n}`]!;
        const known = key && values[key] !== undefined && values[key] !== null;
        if (!known || !Object.hasOwn(mgrAlu.OPERATOR_HANDLERS, operator)) continue;
        // A missing cell becomes empty text here instead of the word "undefined".
        const text = String(row[`value_${n}`] ?? '');
        const value = CfgParser.parseNumber(text) ?? text;
        // An entry is joined by "or" only if its column reads as 1. Anything else, a missing
        // column included, gives false.
        conditions.push({ bLogicOr: Number(row[`logic_or_${n}`]) === 1, key, operator, value });
      }
      rules[row.id] = { id: row.id, name: row.name, conditions };
    });
    // Rules are now found by their own id, and the numbered columns are gone.
    mgrCfg.allDbs.alu_db = rules;
  },

  /** The name words become plain lists. */
  _processTextDb(): void {
    for (const name of ['random_name_part1_db', 'random_name_part2_db'] as const) {
      const rows: Tables[typeof name][] = Object.values(mgrCfg.allDbs[name] ?? []);
      mgrCfg.allDbs[name] = rows.map((row) => row.word);
    }
  },

  _processTagMapping(): void {
    const mapping: Table = Object.create(null);
    Tools.forEachMap<Tables['tag_mapping_db']>(mgrCfg.allDbs.tag_mapping_db, (_key, row) => {
      // A pair without a source or a target is left out.
      if (row.src && row.dst) mapping[row.src] = row.dst;
    });
    mgrCfg.allDbs.tag_mapping_db = mapping;
  },

  _processStageDb(): void {
    mgrCfg.forDb('stage_db', (_key, stage) => {
      stage.gradeWeights = gradeWeightsOf(stage.gradeWeightsStr || '');
      // "a;b;" gives a and b, as the empty piece at the end is filtered out. `String` also covers
      // a cell with a single id that was parsed as a number.
      stage.gradeIds = String(stage.gradeIdsStr ?? '')
        .split(';')
        .filter(Boolean);
      stage.script = scriptOf(stage.scriptName || '');
      stage.chapterId = chapterOf(Number(stage.id));
      stage.recommendIds2 = mgrCosmetic.getStagePartDatas(stage.id, true) ?? [];
      // The same ids as keys, for a lookup without a search through the list. It has to follow the
      // line that fills `recommendIds2`.
      stage.recommendIdHash2 = Object.fromEntries(stage.recommendIds2.map((id: number) => [id, true]));
    });
  },

  validateCfg(): void {},
};
