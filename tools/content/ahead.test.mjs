/*
 * Checks that rows leading to a view that is not ready leave the tables, which are changed in
 * place, and that the log counts them.
 */
import { expect, test } from 'vitest';
import { leaveOutAhead } from './lib/ahead.mjs';

test('tasks wait for their views, and a group keeps its reward', () => {
  const tables = {
    achievement_db: {
      fields: ['id', 'category', 'guideSceneData', 'guideDialogData'],
      values: [
        ['1', '1', '["vTown"]', ''],
        ['2', '1', '', ''],
        ['3', '1', '["vBoard"]', ''],
        ['4', '3', '', '["vTown"]'],
        ['5', '3', '', '["vBoard"]'],
      ],
    },
    daily_quest_main_line_db: {
      fields: ['groupId', 'index', 'achId', 'mainLineRewardItemId1'],
      values: [
        ['1', '1', '1', '16'],
        ['1', '2', '2', ''],
        ['1', '3', '3', ''],
        ['2', '1', '1', '16'],
      ],
    },
    daily_quest_main_task_db: {
      fields: ['id', 'jumpName'],
      values: [
        ['1', 'vTown'],
        ['2', 'vBoard'],
      ],
    },
  };
  const log = [];
  // Only vBoard counts as ready, so whatever leads to vTown has to wait.
  leaveOutAhead(
    tables,
    (name) => name === 'vBoard',
    (line) => log.push(line),
  );
  // Task 1 opened group 1 and held its reward: task 2 moves up to index 1 and takes over the 16.
  // Group 2 had no other task and disappears.
  expect(tables.daily_quest_main_line_db.values).toEqual([
    ['1', '1', '2', '16'],
    ['1', '2', '3', ''],
  ]);
  expect(tables.daily_quest_main_task_db.values).toEqual([['2', 'vBoard']]);
  // Row 1 stays although it names vTown; row 4 goes.
  expect(tables.achievement_db.values.map(([id]) => id)).toEqual(['1', '2', '3', '5']);
  expect(log).toEqual([
    'daily_quest_main_line_db: 2 rows wait for vTown',
    'daily_quest_main_task_db: 1 rows wait for vTown',
    'achievement_db: 1 rows wait for vTown',
  ]);
});
