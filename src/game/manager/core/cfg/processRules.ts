/*
 * Turns the rows of the rule table, the name words and the tag pairs into compact shapes and puts
 * these in place of the parsed tables. Each step reads the raw columns that it then drops, so it
 * can run only once per load.
 */
import { Tools } from '#zuframework/utils/Tools';
import { type Condition, mgrAlu } from '../mgrAlu';
import { mgrCfg } from '../mgrCfg';
import { CfgParser, type Table } from './CfgParser';
import type { Tables } from './rows';

declare module '#content' {
  interface DerivedRows {
    alu_db: { id: string; name: string; conditions: Condition[] };
    random_name_part1_db: string;
    random_name_part2_db: string;
    tag_mapping_db: string;
  }
}

const CONDITION_SLOTS = 5;

export const joinRuleTables = {
  _processAluDb(): void {
    // The values serve only to tell which keys exist. A current value of 0 or false still counts
    // as known.
    const values = mgrAlu.calcCheckData();
    const rules: Table = Object.create(null);
    Tools.forEachMap<Tables['alu_db']>(mgrCfg.allDbs.alu_db, (_key, row) => {
      const conditions: Condition[] = [];
      for (let n = 1; n <= CONDITION_SLOTS; n++) {
        const key = row[`key_${n}`]!;
        const operator = row[`operator_${n}`]!;
        const known = key && values[key] !== undefined && values[key] !== null;
        // Drops just this condition. The rule stays, possibly with an empty list.
        if (!known || !Object.hasOwn(mgrAlu.OPERATOR_HANDLERS, operator)) continue;
        const text = String(row[`value_${n}`] ?? '');
        // Text that is not a number is kept as it is.
        const value = CfgParser.parseNumber(text) ?? text;
        conditions.push({ bLogicOr: Number(row[`logic_or_${n}`]) === 1, key, operator, value });
      }
      rules[row.id] = { id: row.id, name: row.name, conditions };
    });
    mgrCfg.allDbs.alu_db = rules;
  },

  /** Turns the tables of name words into plain lists. */
  _processTextDb(): void {
    for (const name of ['random_name_part1_db', 'random_name_part2_db'] as const) {
      const rows: Tables[typeof name][] = Object.values(mgrCfg.allDbs[name] ?? []);
      // A missing table becomes an empty list.
      mgrCfg.allDbs[name] = rows.map((row) => row.word);
    }
  },

  _processTagMapping(): void {
    const mapping: Table = Object.create(null);
    Tools.forEachMap<Tables['tag_mapping_db']>(mgrCfg.allDbs.tag_mapping_db, (_key, row) => {
      // Incomplete pairs are left out, and the last row wins for a repeated `src`.
      if (row.src && row.dst) mapping[row.src] = row.dst;
    });
    mgrCfg.allDbs.tag_mapping_db = mapping;
  },
};
