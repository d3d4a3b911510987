/*
 * Tests how the router picks a pop-up: the draw by weight, cool-downs, the queue of forced
 * dialogs, conditions and the names in the table. Most tests put their own rows under a spare
 * router id with useRows and replace the opening operations by spies that note their names in
 * `opened`. The last ones run the real operations for waiting gold, a poster that loads late and
 * suit cards.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { advance, press, startGame } from '#harness/game';
import { useNetwork } from '#harness/network';
import { isOpen } from '#harness/player';
import { Tools } from '#zuframework/utils/Tools';
import { mgrCfg } from '../core/mgrCfg';
import { mgrCop } from '../core/mgrCop';
import { mgrDirector } from '../core/mgrDirector';
import { mgrGuide } from '../core/mgrGuide';
import { mgrPlayer } from '../core/mgrPlayer';
import { mgrMerge } from '../merge/mgrMerge';
import { mgrAlertRouter } from './mgrAlertRouter';
import { operations } from './popUps';

const ROUTER = 9;

const KEYS = ['pop_offline', 'pop_pvp', 'pop_suits'];
const OPENINGS = ['openSuitPropagate', 'openShowCollectionTip', 'openSuitCategoryRewardTip'] as const;
let opened: string[] = [];

/** Sets up a router for the tests with a row for each weight. */
const useRows = (weights: number[], more = {}) => {
  // Replaces the router's rows in the loaded table, so a second call within a test swaps the
  // earlier rows out.
  mgrCfg.getDb('alert_router_db')![ROUTER] = weights.map((weight, i) => {
    const key = KEYS[i]!;
    mgrCop.setRemoteValue(`${key}_weight`, weight);
    // Orders fall from 100, so the candidates are drawn in the sequence of the weights.
    mgrCop.setRemoteValue(`${key}_order`, 100 - i);
    mgrCop.setRemoteValue(`${key}_cd`, 0);
    return {
      routerId: ROUTER,
      index: i + 1,
      weightFromCopKey: `${key}_weight`,
      orderFromCopKey: `${key}_order`,
      cdFromCopKey: `${key}_cd`,
      conditionFunctionName: '',
      openViewFunctionName: OPENINGS[i]!,
      bRecordLastAlertTime: false,
      ...more,
    };
  });
};

beforeEach(async () => {
  await startGame();
  opened = [];
  // The router looks an operation up in this object at each call, which is why spies placed here
  // are found.
  for (const name of OPENINGS)
    vi.spyOn(operations, name).mockImplementation((() => opened.push(name)) as never);
});

// Weights 60, 50 and 30 add up to 140, but the draw stops at 100. A draw of 61 leaves 1 after the
// first row and hits the second; 100 leaves 40, still within 50, so the third never comes.
test.each([
  [[60, 50, 30], [1, 60, 61, 100], [0, 0, 1, 1], 100],
  [[20, 20], [1, 20, 21, 40], [0, 0, 1, 1], 40],
  [[0, 0], [1], [], 0],
])('weights %j: the draws %j', async (weights, draws, expected, most) => {
  useRows(weights);
  const random = vi.spyOn(Tools, 'random');
  for (const draw of draws) {
    random.mockReturnValue(draw);
    // Even with a cool-down of 0 some time must pass, since the router wants more than `cd`
    // seconds since the last showing.
    await advance(0.1);
    mgrAlertRouter.tryAlertView(ROUTER);
  }
  expect(opened).toEqual(expected.map((i) => OPENINGS[i]));
  // For a total weight of 0 nothing is drawn, so there is no range to check.
  if (most) expect(random).toHaveBeenCalledWith(1, most);
});

test('a pop-up has a cool-down, which lasts over a restart only if its row says so', async () => {
  useRows([100]);
  mgrCop.setRemoteValue('pop_offline_cd', 600);
  const now = Tools.time();
  const clock = vi.spyOn(Tools, 'time').mockReturnValue(now);
  mgrAlertRouter.tryAlertView(ROUTER);
  const rests = (later: number) => {
    clock.mockReturnValue(now + later);
    return !mgrAlertRouter.calcRouterDatas(ROUTER).length;
  };
  // After exactly 600 seconds the pop-up still rests, because the comparison is strict.
  expect([rests(600), rests(600.5)]).toEqual([true, false]);
  // true has to come first: onLoad sets the time to 0 for a row without the flag, and the saved
  // `now` would be gone for the other case.
  for (const bRecordLastAlertTime of [true, false]) {
    useRows([100], { bRecordLastAlertTime });
    mgrAlertRouter.onLoad();
    expect(mgrAlertRouter.getLastAlertTime(ROUTER, 1)).toBe(bRecordLastAlertTime ? now : 0);
  }
});

test('queued dialogs open one at a time in their order, and wait while a guide runs', () => {
  useRows([100]);
  const open = vi.spyOn(mgrDirector, 'openDialog').mockReturnValue(null);
  const guiding = vi.spyOn(mgrGuide, 'isGuiding').mockReturnValue(true);
  mgrAlertRouter.addForceTopAlertToQueue('vDailyQuestDialog');
  mgrAlertRouter.addForceTopAlertToQueue('vDailyTaskDialog');
  mgrAlertRouter.tryAlertView(ROUTER);
  // The guide is checked before the queue is touched, so both dialogs are still waiting
  // afterwards.
  expect(open).not.toHaveBeenCalled();
  guiding.mockReturnValue(false);
  // Two calls empty the queue, first in, first out; only the third reaches the weighted draw.
  for (let i = 0; i < 3; i++) mgrAlertRouter.tryAlertView(ROUTER);
  expect([open.mock.calls.map(([name]) => name), opened]).toEqual([
    ['vDailyQuestDialog', 'vDailyTaskDialog'],
    [OPENINGS[0]],
  ]);
});

test('an unknown condition counts as fulfilled', () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  useRows([50, 50], { conditionFunctionName: 'isMoonFull' });
  // A missing condition only warns, and both rows stay. A missing opening operation would drop its
  // row.
  expect(mgrAlertRouter.calcRouterDatas(ROUTER)).toHaveLength(2);
  expect(warn).toHaveBeenCalledWith('mgrAlertRouter conditionFunction not found', ROUTER, 1, 'isMoonFull');
});

test('all operations named in the table exist', () => {
  const rows: { conditionFunctionName: string; openViewFunctionName: string }[] = mgrCfg.get(
    'alert_router_db',
    1,
  );
  const names = rows.flatMap((row) => [row.conditionFunctionName, row.openViewFunctionName]);
  // An empty condition name would be reported here too, although the router accepts one as no
  // condition.
  expect(names.filter((name) => !Object.hasOwn(operations, name))).toEqual([]);
});

test('waiting gold is offered before all other pop-ups', async () => {
  const warp = vi.spyOn(mgrDirector, 'warpDialogWithSmallEffect').mockReturnValue();
  mgrMerge.offlineRewardData = { total: 500, time: 600 };
  mgrAlertRouter.tryAlertView(1);
  expect(warp.mock.calls).toMatchObject([['vOfflineRewardDialog', { amount: 500, time: 600 }]]);
  // The reward is used up by the offer, so a later visit can't offer it again.
  expect(mgrMerge.offlineRewardData).toBe(null);
});

test.each([
  ['opens if the player is still there', '', true],
  ['does not open if the player has gone on', 'CC_buttonSetting', false],
])('a pop-up that has loaded late %s', async (_, door, bComes) => {
  await advance(3);
  useNetwork(() => 4);
  operations.openConcertPoster();
  // Pressed right after the request, before the long wait, so the player has left by the time the
  // pop-up is ready.
  if (door) await press(door);
  await advance(12);
  expect(isOpen('vConcertPosterDialog')).toBe(bComes);
});

test('suit cards are shown until the player has all their suits', () => {
  const cards: { suitid: number }[] = mgrCfg.getDb('suit_propagate_db') as never;
  const comes = cards.map(({ suitid }) => {
    // Asked before this card's suit is granted, so even the last card must still give true; only
    // the call after the loop gives false.
    const bShown = operations.isCanShowSuitPropagate();
    for (const id of mgrCfg.get('suit_db', suitid, 'displayIds')) mgrPlayer._setItemAmount(id, 1);
    return bShown;
  });
  expect([...comes, operations.isCanShowSuitPropagate()]).toEqual([...cards.map(() => true), false]);
});
