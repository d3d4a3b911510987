/*
 * Runs each test on a freshly started game in which the switches come from `switches` and each
 * post to the statistics is noted in `posts` before it goes on its way. The first tests call
 * `mgrStatics` or `mgrPlayer` and compare the posts as a whole, so an extra or missing one fails.
 * The later ones look at what lies behind the post: the counters, the upload queue and the
 * storage, or the way of a redeem code.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { systemEvents } from '#engine/events';
import { advance, startGame } from '#harness/game';
import { cConfig } from '#zusdk/assets/cConfig';
import { ZuSdkManager } from '#zusdk/core/ZuSdkManager';
import { mgrCfg } from './mgrCfg';
import { mgrCop } from './mgrCop';
import { mgrPlayer } from './mgrPlayer';
import { mgrRecord } from './mgrRecord';
import { mgrSdk } from './mgrSdk';
import { mgrStatics } from './mgrStatics';

const switches: Record<string, unknown> = {};
let posts: unknown[][] = [];

beforeEach(async () => {
  await startGame();
  // The object is shared by all tests, and the test of the switches turns them off, so each start
  // turns them on again.
  Object.assign(switches, { b_open_statics: 1, b_open_statics_item: '1', b_open_statics_gold: '1' });
  // Bound before the spy takes its place: the mock falls back on it for other keys, and calling
  // `mgrCop.get` there would call the mock again without end.
  const get = mgrCop.get.bind(mgrCop);
  vi.spyOn(mgrCop, 'get').mockImplementation((key) =>
    key in switches ? (switches[key] as string) : get(key),
  );
  posts = [];
  const post = mgrSdk.postStatvault.bind(mgrSdk);
  vi.spyOn(mgrSdk, 'postStatvault').mockImplementation((data) => {
    posts.push([...data]);
    // The real method still runs, because the counters and the upload queue are filled from it.
    post(data);
  });
});

const RMB = 1;
const GOLD = 2;

// Each row holds a name, a call and the full list of posts in their order. Spending 150 gold posts
// twice: the common event with diamonds 0, gold 150 and code 1, then the coin change. A gain posts
// nothing because no reason to get items has a code. The reason 'constructor' shows that a name
// inherited by plain objects does not pass for a known reason.
test.each<[string, () => void, unknown[][]]>([
  ['no list', () => mgrStatics.statisCommonEvent(47002), [['commonEvent', '47002', '0']]],
  ['an empty list', () => mgrStatics.statisCommonEvent('47002', []), [['commonEvent', '47002']]],
  [
    'empty values',
    () => mgrStatics.statisCommonEvent(1, [150, 0, '', null]),
    [['commonEvent', '1', '150', '0', '0', '0']],
  ],
  ['no event', () => mgrStatics.statisCommonEvent(0, [5]), []],
  [
    'spent gold',
    () => mgrStatics.statisOnAddItemAmount(GOLD, -150, '合成购买部件'),
    [
      ['commonEvent', '47024', '0', '150', '1'],
      ['coinChange', '2', '0', '150', 1],
    ],
  ],
  [
    'spent diamonds',
    () => mgrStatics.statisOnAddItemAmount(RMB, -30, '商城货币购买'),
    [
      ['commonEvent', '47024', '30', '0', '5'],
      ['coinChange', '1', '0', '30', 5],
    ],
  ],
  ['a gain', () => mgrStatics.statisOnAddItemAmount(GOLD, 150, '合成购买部件'), []],
  ['another reason', () => mgrStatics.statisOnAddItemAmount(GOLD, -150, 'constructor'), []],
  ['a silent item', () => mgrStatics.statisOnAddItemAmount(911, -1, '合成购买部件'), []],
  ['a purchase', () => mgrStatics.statisOnItemBought(7, -2), [['itemBuy', '7', '2', '0']]],
  ['an offer', () => mgrStatics.statisOnBuyAction('', 'hat', 1), [['buyAction', '0', 'hat', '1']]],
  ['no video', () => mgrStatics.statisVideoPointEvent('', 1), [['videoPointEvent', '0', '1']]],
  [
    'a part of the game, entered twice and left twice',
    () => {
      // The second start finds the flag set and the second end finds it cleared, so two pairs of
      // calls give one pair of posts.
      mgrStatics.tryStartStatisSmallGameSysTime();
      mgrStatics.tryStartStatisSmallGameSysTime();
      mgrStatics.tryEndStatisSmallGameSysTime();
      mgrStatics.tryEndStatisSmallGameSysTime();
    },
    [
      ['levelStart', '109005', '进入影城系统'],
      ['levelComplete', '109005', '1', '退出影城系统', '0', '0', '0', '0', '0', '0'],
    ],
  ],
])('%s', (_name, report, expected) => {
  report();
  expect(posts).toEqual(expected);
});

test('the switches', () => {
  // The gold switch is asked after the common event has gone out, so only the coin change is held
  // back.
  switches.b_open_statics_gold = 0;
  mgrPlayer.addItemAmount(GOLD, 500);
  mgrPlayer.addItemAmount(GOLD, -150, '合成购买部件');
  expect(posts.map(([kind]) => kind)).toEqual(['commonEvent']);
  switches.b_open_statics_item = 0;
  mgrPlayer.addItemAmount(GOLD, -150, '合成购买部件');
  // The main switch is asked last, when the time of the event is already marked; that is why 5 has
  // a time but no post.
  switches.b_open_statics = 0;
  mgrStatics.statisCommonEvent(5);
  expect(posts).toHaveLength(1);
  expect(mgrStatics.staticsPoint2TimeDict.has('5')).toBe(true);
});

test('a video offer is reported by its tag', () => {
  vi.spyOn(mgrCfg, 'get').mockReturnValue({ adTag: 'coins' });
  mgrStatics.statisVideoPointEvent('video_got_coin_dialog_more_coin', 1);
  expect(posts).toEqual([['videoPointEvent', 'coins', '1']]);
});

test('the time since an event', async () => {
  expect(mgrStatics.getTargetEventIdLastTime(5)).toBe(0);
  mgrStatics.setEventIdBeginTime(5);
  // 0.2 s round up to 1, and 1.2 s further down to 2. The number 5 and the text '5' are the same
  // key.
  await advance(0.2);
  expect(mgrStatics.getTargetEventIdLastTime('5')).toBe(1);
  await advance(1);
  expect(mgrStatics.getTargetEventIdLastTime(5)).toBe(2);
});

test('the counters match what was played', async () => {
  const { counters } = ZuSdkManager.getInstance().statisManager;
  mgrPlayer.addItemAmount(GOLD, 500);
  mgrStatics.statisOnStageStart('12', 'first');
  await advance(9.5);
  mgrStatics.statisOnStageEnd('12', true, 'first');
  // Both go to one entry: 2 times, 150 + 50 = 200 gold. The 9.5 s of the stage are logged as 9.
  for (const spent of [-150, -50]) mgrPlayer.addItemAmount(GOLD, spent, '合成购买部件');
  await advance(0.1);
  expect(counters.getLevelStartLog()).toContain('12: 1');
  expect(counters.getLevelCompletetLog()).toEqual(['12-1: 1   时长：9']);
  expect(counters.getCoinChangeLog()).toEqual(['2-0-1  次数：2   货币数量：200']);
  expect(counters.getCommonEventLog()).toContain('47024-0: 2');
});

test('after an hour offline the queue is still small, and the save works', async () => {
  const { clock, storage } = await startGame({
    prepare: ({ server }) => {
      cConfig.s_sdk_statvault_url = 'https://statistics.test/up';
      server.on('statistics.test', () => null);
    },
  });
  // a device with little room
  const room = 160_000;
  // Adds the new text to all stored ones except that under the same key, which it replaces. With
  // 100,000 characters under other keys, a text of 70,000 is refused and one of 50,000 fits.
  storage.refuses = (key, text) =>
    [...storage.texts].reduce((sum, [name, { length }]) => sum + (name === key ? 0 : length), text.length) >
    room;
  mgrPlayer.addItemAmount(GOLD, 10_000);
  for (let minute = 0; minute < 60; minute++) {
    // 60 minutes of 20 purchases make 1200, each with two posts: far more than the 1000 that may
    // wait in the queue.
    for (let i = 0; i < 20; i++) mgrPlayer.addItemAmount(GOLD, -1, '合成购买部件');
    clock.runFor(60_000);
    await clock.settle();
  }
  const left = mgrPlayer.getItemAmount(GOLD);
  expect(ZuSdkManager.getInstance().statisManager.uploader.cacheItems).toHaveLength(1000);
  expect(storage.get('ZuStatisManager_record_1')!.length).toBeLessThan(200_000);
  expect(mgrRecord.bNeedFlush).toBe(false);
  // A new game on the stored texts must find the same gold, which shows that the last spending was
  // written despite the little room.
  await startGame({ storage: Object.fromEntries(storage.texts) });
  expect(mgrPlayer.getItemAmount(GOLD)).toBe(left);
});

test('a redeem code works from the request to the reward', async () => {
  const heard: unknown[] = [];
  // The list must hold one entry in the end, so a reward announced twice would fail here, and one
  // granted twice would fail at the balance.
  systemEvents.on('MSG_SDK_USE_CDK_SUCCESSFUL', (payload) => heard.push(payload));
  const before = mgrPlayer.getItemAmount(GOLD);
  mgrSdk.useCdk('HELLO');
  await advance(0.2);
  expect(heard).toEqual([{ items: [{ itemId: GOLD, amount: 100 }] }]);
  expect(mgrPlayer.getItemAmount(GOLD)).toBe(before + 100);
});
