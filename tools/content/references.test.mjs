/*
 * Runs missingReferences over small hand-made tables and compares the sorted complaints with the
 * exact list expected. Ids 1 and 12001 exist as items, plot 1 as a plot and vBoard as a view, so
 * whatever else is referred to must be named.
 */
import { expect, test } from 'vitest';
import { missingReferences } from './lib/references.mjs';

const table = (fields, ...values) => ({ fields, values, written: values.length });

test('an id or a view that is not there is named by its line', () => {
  const tables = {
    item_template_db: table(['id'], ['1']),
    cosmetic_part_db: table(['id'], ['12001']),
    sign_db: table(
      ['day', 'rewardItemId'],
      ['1', '1'],
      ['2', '12001'],
      ['3', '12002'],
      ['4', '0'],
      ['5', ''],
    ),
    lottery_db: table(['id', 'rewards'], ['1', '[[1,12002],[7,1]]']),
    pkmirror_config_db: table(['id', 'partIds'], ['1', '[12001,12003]']),
    plot_db: table(['id'], ['1']),
    daily_quest_main_task_db: table(
      ['id', 'plotIds', 'jumpName'],
      ['1', '{"12":[1],"13":[2]}', 'vBoard'],
      ['2', '', 'vTown'],
    ),
    achievement_db: table(['id', 'guideSceneData', 'guideDialogData'], ['1', '["vTown"]', '["vBoard"]']),
    suit_db: { ...table(['id', 'displayIds'], ['1001', '[5]']), written: 0 },
  };
  // Rewards 0 and '' bring no complaint. In [[1,12002],[7,1]] the first of each pair is the item,
  // so 7 is named and 12002 is not.
  expect(missingReferences(tables, new Set(['vBoard'])).sort()).toEqual([
    'content/cfg/achievement_db.tsv:3: guideSceneData: there is no view "vTown"',
    'content/cfg/daily_quest_main_task_db.tsv:3: plotIds: there is no plot "2"',
    'content/cfg/daily_quest_main_task_db.tsv:4: jumpName: there is no view "vTown"',
    'content/cfg/lottery_db.tsv:3: rewards: there is no item "7"',
    'content/cfg/pkmirror_config_db.tsv:3: partIds: there is no item "12003"',
    'content/cfg/sign_db.tsv:5: rewardItemId: there is no item "12002"',
    'suit_db, 1001: displayIds: there is no item "5"',
  ]);
});
