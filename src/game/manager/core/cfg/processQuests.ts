/*
 * Derives columns for quests, achievements and rewards by changing the parsed tables in `mgrCfg`
 * in place. The steps work on different tables and don't need each other's results.
 */
import { Tools } from '#zuframework/utils/Tools';
import { zu } from '#zuframework/utils/zu';
import { mgrCfg } from '../mgrCfg';
import type { Tables } from './rows';

declare module '#content' {
  interface achievement_target_db {
    cmdHash: Record<string, boolean>;
  }
}

const ONLINE_REWARD_DAYS = 15;

/** Copies columns from one row of each group, the one with the key `from`, to all others of the group. */
const spreadColumns = <T extends 'daily_quest_main_line_db' | 'collection_item_level_db'>(
  name: T,
  from: number,
  columns: (keyof Tables[T])[],
): void => {
  Tools.forEachMap<Record<string, Tables[T]>>(mgrCfg.allDbs[name], (id, group) => {
    const source = group[from];
    if (!source) {
      console.warn(`${name}: group ${id} has no row ${from}`);
      return;
    }
    // The source row is written with its own values, which changes nothing. In the other rows
    // these columns lose whatever they held.
    for (const row of Object.values(group)) for (const column of columns) row[column] = source[column];
  });
};

export const joinQuestTables = {
  _processAchievement(): void {
    mgrCfg.forDb('achievement_target_db', (_key, row) => {
      // Turns the list into a lookup: commands a and b give {a: true, b: true}, and duplicates
      // fall together. A row without commands gets an empty object.
      row.cmdHash = Object.fromEntries(Object.values(row.cmds || []).map((name) => [name, true]));
    });
  },

  /** The table has the first day only; all others are like it. */
  _processOnlineRewardDb(): void {
    const days = mgrCfg.getDb('online_reward_db');
    if (!days?.[1]) return;
    const first = days[1];
    for (let day = 2; day <= ONLINE_REWARD_DAYS; day++) {
      // Days 2 to 15 are replaced even if the table has them. The copy has to include the rows
      // themselves, or setting `day` below would change day 1, too.
      days[day] = zu.clone(first);
      for (const row of Object.values(days[day]!)) row.day = day;
    }
  },

  _processQuestMainLineDb(): void {
    spreadColumns('daily_quest_main_line_db', 1, [
      'mainLineRewardItemId2',
      'mainLineRewardItemAmout2',
      'mainLineRewardItemId3',
      'mainLineRewardItemAmout3',
    ]);
  },

  _processCollectionItemLevelDb(): void {
    spreadColumns('collection_item_level_db', 0, ['icon', 'name', 'scriptName']);
  },
};
