/*
 * Checks what `mgrCfg` makes of raw tables: how cells are parsed, how rows are keyed, and how
 * tables are completed from one another. Each test writes small tables as text, runs the real
 * loading tasks over them and then reads the results through `mgrCfg`. Console output is caught
 * while loading, so that tests can also check which faults were reported.
 */
import { format } from 'node:util';
import { beforeEach, expect, test, vi } from 'vitest';
import { startGame } from '#harness/game';
import { StageScriptBase } from '../dress/StageScriptBase';
import type { CfgTableJson } from './cfg/CfgParser';
import { mgrCfg } from './mgrCfg';
import { mgrCop } from './mgrCop';

/** A table: its columns with type letters as in "I id, S name", then rows of cells. */
type Fixture = Record<string, [columns: string, ...rows: string[][]]>;

const tableOf = ([columns, ...values]: Fixture[string]): CfgTableJson => {
  const pairs = columns.split(', ').map((column) => column.split(' ') as [string, string]);
  return { types: pairs.map(([type]) => type), fields: pairs.map(([, field]) => field), values };
};

/** Replaces all tables of the game by these. Returns what was logged. */
const load = (fixture: Fixture, files: Record<string, unknown> = {}): string => {
  const told: string[] = [];
  // Formats like the console does, so that messages with placeholders can be searched as plain
  // text.
  const note = (...words: unknown[]) => void told.push(format(...words));
  const spies = [vi.spyOn(console, 'log'), vi.spyOn(console, 'warn')].map((spy) =>
    spy.mockImplementation(note),
  );
  const tables = Object.entries(fixture).map(([name, table]) => [name, tableOf(table)]);
  // Parsed tables and rules are emptied too, so nothing of the real game's data is left to fill
  // gaps in a fixture.
  Object.assign(mgrCfg, {
    allDbs: {},
    dbRules: {},
    allFileDatas: { ...Object.fromEntries(tables), ...files },
  });
  // The tasks run in the order given, as later ones may build on tables that earlier ones have
  // parsed.
  for (const task of mgrCfg.getLoadingTasks()) task.run();
  for (const spy of spies) spy.mockRestore();
  return told.join('\n');
};

beforeEach(async () => {
  await startGame();
});

test('cells are parsed by their type letter; wrong ones count as empty and are logged', () => {
  // Row a has good cells, though "12px" counts as 12. Row b is nearly empty, and its "True" is
  // false, while "TRUE" in row c is true. The other cells of row c, except -3, can't be read as
  // their type.
  const told = load({
    text_db: [
      'S id, I whole, F part, B on, A list, O map, X odd',
      ['a', '12px', '1.5', 'true', '[[1,2]]', '{"msgName":"x"}', 'x'],
      ['b', '', '', 'True', '', '', ''],
      ['c', 'px', '-3', 'TRUE', '[1', 'null', ''],
    ],
  });
  // The first value is the id, which is left out here.
  expect(['a', 'b', 'c'].map((id) => Object.values(mgrCfg.get('text_db', id)).slice(1))).toEqual([
    [12, 1.5, true, [[1, 2]], { msgName: 'x' }, ''],
    [0, 0, false, [], {}, ''],
    [0, -3, true, [], {}, ''],
  ]);
  const faults = told.split('\n').filter((line) => line.includes('CfgParser.parseValue'));
  // Only these three are reported: empty cells, "12px" and "True" pass silently. The pattern takes
  // all up to the last bracket before the comma, so that "[1" is kept whole.
  expect(faults.map((line) => line.match(/srcValue=\[(.*)\], 默/)?.[1])).toEqual(['px', '[1', 'null']);
});

test('tables are keyed by their rule; what does not exist reads null or undefined', () => {
  load({
    item_template_db: ['I id, S name', ['2', 'gold'], ['1', 'gem']],
    sign_db: ['I month, I day, I amount', ['1', '1', '5'], ['1', '2', '6']],
    guide_db: ['S id, I step', ['main', '7'], ['main', '8']],
    warp_tip_db: ['S tip', ['one'], ['two']],
  });
  // The cast lets the test ask for paths that the typed signature wouldn't accept; `bind` keeps
  // `this`.
  const get: (table: string, ...path: unknown[]) => unknown = mgrCfg.get.bind(mgrCfg) as never;
  expect(get('item_template_db', 2)).toBe(get('item_template_db', '2'));
  // Four ways of keying: by id, by month and then day, by id and then position in the group, and
  // by position alone. Positions count from 0, so '1' is the second row, with step 8.
  expect([
    get('item_template_db', 2, 'name'),
    get('sign_db', 1, '2', 'amount'),
    get('guide_db', 'main', '1', 'step'),
    get('warp_tip_db', 1, 'tip'),
  ]).toEqual(['gold', 6, 8, 'two']);
  // A missing row read with a further path gives undefined, a missing table read by key gives
  // null, and the missing table itself is undefined.
  expect([get('item_template_db', 9, 'name', 'x'), get('sound_db', 1), mgrCfg.getDb('sound_db')]).toEqual([
    undefined,
    null,
    undefined,
  ]);
  const walked: string[] = [];
  // `push` returns the new length, so the callback returns true at the first key and ends the
  // walk. That key is '1', though its row comes second: JavaScript orders whole-number keys by
  // size.
  mgrCfg.forDb('item_template_db', (key) => walked.push(key) === 1);
  expect(walked).toEqual(['1']);
});

test('clothes and boxes become items, and a box only keeps items that exist', () => {
  // Id 5 is both an item and a piece of clothing. The box names item 777, which doesn't exist, and
  // gives its first item a maximum of 0. The second merge row asks for a part that isn't there.
  const told = load({
    item_template_db: [
      'I id, S name, I flag, S icon, A extra',
      ['5', 'five', '4', 'i5', '[]'],
      ['2', 'gold', '1', 'i2', '[7]'],
    ],
    cosmetic_part_db: [
      'I id, S name, I level, S icon, B bDefaultOwn, I sellItemId, I sellItemAmount',
      ['5', 'taken', '1', 'p5', '', '', ''],
      ['1201', 'dress', '3', 'p1201', 'true', '2', '40'],
    ],
    item_box_db: [
      'I boxId, S name, I ratioType, I triggerRatio, I ratio_1, I itemId_1, I minAmount_1, I maxAmount_1, I bNoRepeat_1, I itemId_2, I itemId_3, I minAmount_3, I maxAmount_3',
      ['9001', 'box', '1', '50', '10', '1201', '3', '0', '1', '777', '2', '1', '6'],
    ],
    merge_db: ['I id, I partId', ['1', '1201'], ['2', '8']],
  });
  expect(told).toContain('服装表中id【5】在物品表中已被占用');
  expect(told).toContain('no partData partId=8');
  // The item keeps its id, and the clothing with the same id is only reported.
  expect(mgrCfg.get('item_template_db', 5, 'name')).toBe('five');
  expect(mgrCfg.get('item_template_db', 1201)).toEqual({
    id: 1201,
    name: 'dress',
    level: 3,
    flag: 2,
    icon: 'p1201',
    desc: '',
    gotDesc: '',
    defaultAmount: 1,
    sellItemId: 2,
    sellItemAmount: 40,
    extra: [7],
  });
  // Item 1201 has the same `extra` as item 2, but in a list of its own. With a shared list, a
  // change to one item would show in the other.
  const [part, template] = [1201, 2].map((id) => mgrCfg.get('item_template_db', id) as { extra?: number[] });
  expect(part!.extra).not.toBe(template!.extra);
  expect(mgrCfg.get('item_template_db', 9001)).toMatchObject({
    flag: 3,
    icon: '2d/icon/icon_item_box',
    level: 0,
  });
  // Arrays must match in length here, so this also proves that 777 was dropped. The maximum of 0
  // is raised to the minimum, 3.
  expect(mgrCfg.get('item_box_db', 9001)).toMatchObject({
    boxId: 9001,
    ratioType: 1,
    triggerRatio: 50,
    items: [
      { ratio: 10, itemId: 1201, minAmount: 3, maxAmount: 3, bNoRepeat: true },
      { itemId: 2, minAmount: 1, maxAmount: 6, bNoRepeat: false },
    ],
  });
  // The very same object, not a copy. A part that isn't found reads as an empty object, so its
  // fields can be asked for without a check.
  expect(mgrCfg.get('merge_db', 1, 'partData')).toBe(mgrCfg.get('cosmetic_part_db', 1201));
  expect(mgrCfg.get('merge_db', 2, 'partData')).toEqual({});
});

test('a rule only keeps conditions with known names and operators', () => {
  // Must come before loading, because names are checked while the rules are parsed; otherwise the
  // conditions on `b_known` would be dropped.
  mgrCop.setRemoteValue('b_known', 1);
  load({
    alu_db: [
      'S id, S name, I logic_or_1, S key_1, S operator_1, S value_1, I logic_or_2, S key_2, S operator_2, S value_2, S key_3, S operator_3, S value_3, S key_4, S operator_4, S value_4',
      [
        'r',
        'rule',
        '',
        'stageProgress',
        '>=',
        '3x',
        '1',
        'b_known',
        '==',
        'yes',
        'b_unknown',
        '==',
        '1',
        'b_known',
        '=~',
        '1',
      ],
    ],
  });
  // Of four conditions two remain: the third has an unknown name, the fourth an unknown operator.
  // "3x" becomes the number 3, while "yes" stays a text.
  expect(mgrCfg.get('alu_db', 'r')).toEqual({
    id: 'r',
    name: 'rule',
    conditions: [
      { bLogicOr: false, key: 'stageProgress', operator: '>=', value: 3 },
      { bLogicOr: true, key: 'b_known', operator: '==', value: 'yes' },
    ],
  });
});

test('clothes get their places, types, best tags and effects', () => {
  load(
    {
      cosmetic_part_db: [
        'I id, I type, A resources, I 101, I 102, I 103, I 104',
        ['1', '12', '[[1,"front"],[2,"back"]]', '5', '', '9', '7'],
        ['2', '12', '', '', '', '', ''],
      ],
      cosmetic_part_type_db: ['I id, A subTypes', ['12', '[13,14]'], ['15', '']],
      cosmetic_subject_tag_db: ['I id', ['101'], ['102'], ['103'], ['104']],
      collection_rank_part_config_db: ['I id, I 11, I 12, I 40', ['1', '3', '', '2']],
      spine_db: ['S id, S mov_1, S mov_2, S mov_3', ['girl', 'idle', '', 'wave']],
    },
    {
      'cfg/cpart/cpart_pos.json': { back: { x: 3, y: 4 } },
      'cfg/cpart/cpart_effect_layout.json': { 1: ['glow'], 99: ['nobody'] },
    },
  );
  const [first, second] = [1, 2].map((id) => mgrCfg.get('cosmetic_part_db', id));
  // Places are numbered by position in `resources`; "front" has no entry in the file and gets 0,
  // 0. The tags are sorted by their value, 9, 7, 5, and the one with an empty cell is left out.
  expect(first).toMatchObject({
    resourcePoses: { 0: { x: 0, y: 0 }, 1: { x: 3, y: 4 } },
    topSubjectIds: [103, 104, 101],
    effectResources: ['glow'],
  });
  expect(first.typeData).toBe(mgrCfg.get('cosmetic_part_type_db', 12));
  // A type contains itself besides its subtypes, so type 15 without subtypes still holds 15.
  expect(first.typeData.containTypeDict).toEqual({ 12: true, 13: true, 14: true });
  expect(mgrCfg.get('cosmetic_part_type_db', 15, 'containTypeDict')).toEqual({ 15: true });
  // A part without any tag values still gets three tags, but no effect field at all.
  expect([second.topSubjectIds.length, 'effectResources' in second]).toEqual([3, false]);
  expect(mgrCfg.get('collection_rank_part_config_db', 1, 'typeLevelDict')).toEqual({ 11: 3, 40: 2 });
  const { mov_2, mov_3, mov_10 } = mgrCfg.get('spine_db', 'girl');
  // An empty or absent movement falls back to `mov_1`, here "idle".
  expect([mov_2, mov_3, mov_10]).toEqual(['idle', 'wave', 'idle']);
});

test('stages get their weights, chapter and script', () => {
  load({
    stage_db: [
      'I id, S gradeWeightsStr, S gradeIdsStr, S scriptName',
      ['1', '2.30,3=50,junk', '7;8', ''],
      ['2', '', '', 'StageScriptOfNobody'],
    ],
    stage_chapter_db: ['I id, A stageIds', ['1', '[2]'], ['2', '[1,2]']],
    random_name_part1_db: ['S word', ['小'], ['大']],
    tag_mapping_db: ['S src, S dst', ['a', 'b'], ['c', '']],
  });
  const [first, second] = [1, 2].map((id) => mgrCfg.get('stage_db', id));
  // In the weights, "2.30" means grade 2 with weight 30, and "=" instead of the point makes the
  // grade required. The unreadable piece doesn't spoil the others.
  expect(first).toMatchObject({
    gradeWeights: { 2: { weight: 30, bRequired: false }, 3: { weight: 50, bRequired: true } },
    gradeIds: ['7', '8'],
    chapterId: 2,
    recommendIds2: [],
  });
  // Both chapters list stage 2, and the first one counts.
  expect(second).toMatchObject({ gradeIds: [], chapterId: 1 });
  // An empty script name and an unknown one both still give a usable script.
  expect([first.script, second.script].every((script) => script instanceof StageScriptBase)).toBe(true);
  // A table of single words becomes a plain list, and a mapping without a target is left out.
  expect(mgrCfg.getDb('random_name_part1_db')).toEqual(['小', '大']);
  expect(mgrCfg.getDb('tag_mapping_db')).toEqual({ a: 'b' });
});

test('columns given once are copied to the whole group; a group without that row is logged and left alone', () => {
  const told = load({
    achievement_target_db: ['I id, O cmds', ['1', '["MSG_A","MSG_B"]'], ['2', '']],
    online_reward_db: ['I day, I id, I amount', ['1', '1', '10'], ['1', '2', '20'], ['5', '9', '99']],
    daily_quest_main_line_db: [
      'I group, I id, I mainLineRewardItemId2, I mainLineRewardItemAmout2, I mainLineRewardItemId3, I mainLineRewardItemAmout3',
      ['1', '2', '', '', '', ''],
      ['2', '1', '2', '500', '1', '5'],
      ['2', '2', '', '', '', ''],
    ],
    collection_item_level_db: [
      'I id, I level, S icon, S name, S scriptName',
      ['7', '0', 'cup', '奖杯', 'CollectionScriptCup'],
      ['7', '1', '', '', ''],
    ],
  });
  expect([1, 2].map((id) => mgrCfg.get('achievement_target_db', id, 'cmdHash'))).toEqual([
    { MSG_A: true, MSG_B: true },
    {},
  ]);
  const days = mgrCfg.getDb('online_reward_db')!;
  expect(Object.keys(days)).toHaveLength(15);
  // Day 5 had a row of its own, 9, but gets the rows of day 1 with only the day changed.
  expect(days[5]).toEqual({ 1: { day: 5, id: 1, amount: 10 }, 2: { day: 5, id: 2, amount: 20 } });
  // Would be another day if the rows were shared instead of copied.
  expect(days[1][1].day).toBe(1);
  // Group 1 begins with row 2, so there is nothing to copy from. Loading goes on, and group 2 is
  // still completed.
  expect(told).toContain('daily_quest_main_line_db: group 1 has no row 1');
  expect(mgrCfg.get('daily_quest_main_line_db', 2, '2')).toMatchObject({
    mainLineRewardItemId2: 2,
    mainLineRewardItemAmout2: 500,
    mainLineRewardItemId3: 1,
    mainLineRewardItemAmout3: 5,
  });
  // Level 0 is the row that carries the texts for the whole collection item.
  expect(mgrCfg.get('collection_item_level_db', 7, '1')).toMatchObject({ icon: 'cup', name: '奖杯' });
});
