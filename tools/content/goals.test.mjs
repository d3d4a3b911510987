/*
 * Checks that tasks naming an unknown view are reported with table file and line, for views given
 * as JSON lists and as a plain name.
 */
import { expect, test } from 'vitest';
import { missingGoals } from './lib/goals.mjs';

test('a task that leads to no view is named by its line', () => {
  const tables = {
    achievement_db: {
      fields: ['id', 'guideSceneData', 'guideDialogData'],
      values: [
        ['1', '["vBoard"]', ''],
        ['2', '["vTown"]', '["vBoard"]'],
        ['3', '', '["vShop"]'],
        ['4', '', ''],
      ],
    },
    daily_quest_main_task_db: {
      fields: ['id', 'jumpName'],
      values: [
        ['1', 'vBoard'],
        ['2', 'vTown'],
      ],
    },
  };
  expect(missingGoals(tables, new Set(['vBoard']))).toEqual([
    'content/cfg/achievement_db.tsv:4: there is no view "vTown"',
    'content/cfg/achievement_db.tsv:5: there is no view "vShop"',
    'content/cfg/daily_quest_main_task_db.tsv:4: there is no view "vTown"',
  ]);
});
