/*
 * Sends answers to the game as the host would, through the native callback, and checks that
 * faulty, repeated or unrequested ones neither break it nor give too much. The host is silenced
 * where a test has to decide itself when an answer comes. A reward then needs two steps in order:
 * a request, which is noted as open, and an answer, which uses that note up. Amounts are compared
 * with those from before the first answer, so gains add up within a test.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { Const } from '#game/Const';
import { advance, isShown, launchGame, openDialog, startGame } from '#harness/game';
import type { JumpType } from '#zusdk/core/commands';
import { ZuChannelInfo } from '#zusdk/core/ZuChannelInfo';
import { mgrChannel } from '../mgrChannel';
import { mgrCop } from '../mgrCop';
import { mgrDirector } from '../mgrDirector';
import { mgrNative } from '../mgrNative';
import { mgrPlayer } from '../mgrPlayer';
import { mgrSdk } from '../mgrSdk';
import { mgrTip } from '../mgrTip';

afterEach(() => void vi.restoreAllMocks());

const { ITEM_ID_RMB: DIAMONDS, ITEM_ID_GOLD: GOLD } = Const;
/**
 * 1e300 is a number without a fraction, but Number.isSafeInteger refuses it, so the pair with a
 * real item id must give nothing either.
 */
const ODD = [null, 'x', 99999, {}, [], [null], [[null]], [{}], [[DIAMONDS, 1e300]], '{}', '{"rewards":"x"}'];

const answer = (name: string, data: unknown) => mgrNative.onNativeCallback({ cmd: `/c/${name}`, data });
/** Accepts requests without answering them. */
const silentHost = () => vi.spyOn(mgrNative, 'callNative').mockReturnValue({ ret: true });

test.each([
  ...[{ jumpInfo: {} }, { jumpInfo: 'x' }, { jumpInfo: [null, { index: {} }] }, { payInfo: { 1: null } }],
  ...[{ payInfo: 'x' }, { copInfo: {} }, { copInfo: '5' }, { uuid: {} }, { appName: [] }, { cardType: 'x' }],
])('the game starts even if the channel information has %o', async (odd) => {
  // Taken before the spy replaces it, since the replacement calls it; read afterwards, it would
  // call itself without end.
  const { toResponseData } = ZuChannelInfo.prototype;
  vi.spyOn(ZuChannelInfo.prototype, 'toResponseData').mockImplementation(function (this: ZuChannelInfo) {
    return { ...toResponseData.call(this), ...odd } as never;
  });
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  launchGame();
  await advance(5);
  expect([isShown('vHudDialog'), typeof mgrPlayer.getUid()]).toEqual([true, 'string']);
});

test('no answer, however faulty, breaks the game or gives items that do not exist', async () => {
  await startGame();
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  // two kinds of answers are logged as errors: payments and ads without a request
  const told = vi.spyOn(console, 'error').mockImplementation(() => {});
  mgrCop.setRemoteValue('b_jump_other_game3', 1);
  await openDialog('vWelfareDialog');
  await openDialog('vGotCoinDialog', { itemId: DIAMONDS, amount: 1 });
  // A copy, because grants change the amounts in _items itself.
  const before = { ...mgrPlayer._items };
  // The handlers are found by their prefix, so a new one is tested without being listed here.
  const names = Object.getOwnPropertyNames(mgrSdk).filter((name) => name.startsWith('sdkback_'));
  const fields = [
    'code',
    'data',
    'rewards',
    'userData',
    'payId',
    'type',
    'jumpInfo',
    'msg',
    'video',
    'state',
  ];
  for (const name of names.map((each) => each.slice('sdkback_'.length))) {
    for (const odd of ODD) {
      answer(name, odd);
      // One field at a time is faulty in an otherwise successful answer. The computed field stands
      // last and thus also replaces code or type when it is their turn.
      for (const field of fields) answer(name, { code: 1, type: 'reward', [field]: odd });
    }
    await advance(0.1);
    // Opening a dialog after each handler shows that the game still works, not merely that nothing
    // was thrown.
    await openDialog('vAgeTipDialog');
  }
  mgrDirector.closeAllDialog();
  const unknown = /an answer to no request|nothing has its pay id/;
  expect(told.mock.calls.map(String).filter((text) => !unknown.test(text))).toEqual([]);
  // Diamonds are compared apart, since they have a gain that is expected. The other items must
  // match exactly, so an added unknown id would show up too.
  const { [DIAMONDS]: diamonds, ...others } = mgrPlayer._items;
  const { [DIAMONDS]: had, ...owned } = before;
  // the reward for the shortcut, which the answers above report as installed
  expect([diamonds! - had!, others]).toEqual([50, owned]);
});

test.each([
  ['a code', 'useCdkey', { data: [{ goodsid: DIAMONDS, count: '7' }] }, () => mgrSdk.useCdk('x'), 7],
  [
    'another game',
    'jumpOtherGameRewardResult',
    { rewards: [[DIAMONDS, 7]] },
    () => mgrSdk.jumpOtherGame('1', 'reward'),
    7,
  ],
  ['a share', 'shareResult', { userData: '{"bRewardShare":true}' }, () => mgrPlayer.tryShowShare(), 5],
])(
  '%s is rewarded once, even if the answer comes twice or without a request',
  async (_what, name, data, ask, gain) => {
    await startGame();
    vi.spyOn(console, 'warn').mockImplementation(() => {});
    silentHost();
    const before = mgrPlayer.getItemAmount(DIAMONDS);
    const hear = async () => {
      answer(name, { code: 1, ...data });
      await advance(0.1);
      return mgrPlayer.getItemAmount(DIAMONDS) - before;
    };
    // Nothing was requested yet, so takeAnswer finds no open entry and the answer is dropped.
    expect(await hear()).toBe(0);
    ask();
    // Both values are measured from the start: the first answer pays, and the second finds its
    // request used up and leaves the gain as it was. Only a new request pays again.
    expect([await hear(), await hear()]).toEqual([gain, gain]);
    ask();
    expect(await hear()).toBe(2 * gain);
  },
);

test('a failed jump to another game cancels its own reward only', async () => {
  await startGame();
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const host = silentHost();
  const before = mgrPlayer.getItemAmount(DIAMONDS);
  const jump = (type: JumpType, code: number) => {
    mgrSdk.jumpOtherGame('1', type);
    // The host returns the user data of the request, so it is taken from the latest call and sent
    // back unchanged.
    const { data } = host.mock.lastCall![1] as { data: { userData: string } };
    answer('jumpOtherGameResult', { code, userData: data.userData });
  };
  const reward = async () => {
    answer('jumpOtherGameRewardResult', { code: 1, rewards: [[DIAMONDS, 7]] });
    await advance(0.1);
    return mgrPlayer.getItemAmount(DIAMONDS) - before;
  };
  jump('reward', 0);
  jump('reward', 1);
  // Of the two jumps with a reward one failed, which leaves one open. This failure belongs to a
  // jump without a reward and must not cancel it: the first reward answer gives 7, the second
  // nothing more.
  jump('single', 0);
  expect([await reward(), await reward()]).toEqual([7, 7]);
});

test.each([
  [{ goodsid: DIAMONDS, count: 1e300 }],
  [{ goodsid: DIAMONDS, count: 0.5 }],
  [{ goodsid: DIAMONDS, count: 'Infinity' }],
  [{ goodsid: 123456789, count: 1 }],
  [{ goodsid: '__proto__', count: 1 }],
])('a redeem code that gives %o counts as invalid', async (good) => {
  await startGame();
  silentHost();
  const tip = vi.spyOn(mgrTip, 'showMsgTip');
  const send = vi.spyOn(mgrSdk, 'sendMsg');
  const before = { ...mgrPlayer._items };
  // The request is needed: without it the answer would be dropped as not awaited, and the check of
  // the gift would never run. The id '__proto__' is refused because readGift asks for an own key
  // of the item table.
  mgrSdk.useCdk('x');
  answer('useCdkey', { code: 1, data: [good] });
  await advance(0.1);
  expect([tip.mock.calls, mgrPlayer._items]).toEqual([[['兑换码无效']], before]);
  expect(send.mock.calls.map(([name]) => name)).not.toContain('MSG_SDK_USE_CDK_SUCCESSFUL');
});

test('result codes may be texts', async () => {
  await startGame();
  const before = mgrPlayer.getItemAmount(DIAMONDS);
  answer('installShortcutResult', { code: '1' });
  answer('getShortcutStateResult', { state: '1' });
  await advance(0.1);
  // The texts '1' have to work like the number 1: the shortcut pays its 50 diamonds, and
  // installing one counts as supported.
  expect([mgrPlayer.getItemAmount(DIAMONDS) - before, mgrChannel._isSupportInstallShortcut]).toEqual([
    50,
    true,
  ]);
  expect(mgrPlayer.getItemAmount(GOLD)).toBe(500);
});
