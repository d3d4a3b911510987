/*
 * Checks the way between the game and its host in both directions. Requests leave through `mgrSdk`
 * and `mgrNative.callNative`; answers enter as a command with data, and reach the features as
 * `MSG_SDK_` messages. These messages come after the call that causes them, so the tests register
 * listeners, act, and `advance` before they compare. A new game starts before each test, and
 * faults are made by mocking one step of the way.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { systemEvents } from '#engine/events';
import { headlessHost } from '#engine/host/headless';
import { type Host, setHost } from '#engine/host/host';
import { unchecked } from '#engine/unchecked';
import { Const } from '#game/Const';
import type { vPromptDialog } from '#game/view/dialog/core/vPromptDialog';
import type { Device } from '#harness/engine';
import { advance, launchGame, openDialog, startGame } from '#harness/game';
import { owned, startAgain } from '#harness/player';
import { DialogBase } from '#zuframework/view/DialogBase';
import { ZuSdkManager } from '#zusdk/core/ZuSdkManager';
import { ZuEventDispatcher } from '#zusdk/events/ZuEventDispatcher';
import { ZuSdkMiddleware } from '#zusdk/middleware/ZuSdkMiddleware';
import { mgrAd } from '../ad/mgrAd';
import { mgrShop } from '../shop/mgrShop';
import { mgrChannel } from './mgrChannel';
import { mgrDirector } from './mgrDirector';
import { mgrNative } from './mgrNative';
import { mgrPlayer } from './mgrPlayer';
import { mgrSdk } from './mgrSdk';
import { mgrTip } from './mgrTip';

const [GEM, GOLD] = [1, 2];
/**
 * The device of the running test, which `startAgain` needs to start the game again with the same
 * save.
 */
let device: Device;
beforeEach(async () => {
  device = await startGame();
});

/** Requests without which these answers are ignored. */
const REQUESTS: Record<string, () => void> = {
  '/c/shareGameVideoResult': () => mgrSdk.shareGameVideo(),
  '/c/jumpOtherGameRewardResult': () => mgrSdk.jumpOtherGame(1, 'reward'),
  '/c/useCdkey': () => mgrSdk.useCdk('x'),
};

/** Sends an answer of the host, and returns the messages that the features get. */
const answer = async (cmd: string, data: object, message: string) => {
  const heard: unknown[] = [];
  // The request has to count as accepted, or its failure would mix with the answer under test. The
  // mock covers only the request and is taken back before the answer.
  const host = vi.spyOn(mgrNative, 'callNative').mockReturnValue({ ret: true });
  REQUESTS[cmd]?.();
  host.mockRestore();
  systemEvents.on(unchecked(message), (payload) => heard.push(payload));
  mgrNative.onNativeCallback({ cmd, data });
  // Messages are delivered later than the callback, so `heard` is still empty until some time has
  // passed.
  await advance(0.05);
  return heard;
};

// Codes and amounts come as numbers or as strings, and both have to work: '1' succeeds like 1 for
// a share, and the amount '100' becomes 100. A reward whose amount is no number is dropped, and a
// missing jump list becomes an empty one. `toEqual` ignores undefined fields, so a row names only
// what it sends.
test.each([
  [
    'recorderGameVideoResult',
    { code: 3, action: 'x', msg: 'm' },
    'RECORD_GAME_VIDEO_RESULT',
    { bSuccessful: true, action: 'resume', msg: 'm' },
  ],
  [
    'recorderGameVideoResult',
    { code: '1', action: 'x' },
    'RECORD_GAME_VIDEO_RESULT',
    { bSuccessful: false, action: 'x' },
  ],
  [
    'shareGameVideoResult',
    { code: '1', userData: 'u' },
    'SHARE_VIDEO_RESULT',
    { bSuccessful: true, userData: 'u' },
  ],
  [
    'payResult',
    { code: '0', payId: 3, userData: 'u', msg: 'm' },
    'PAY_RESULT',
    { bSuccessful: false, payId: 3, userData: 'u', msg: 'm' },
  ],
  ['prePayResult', { code: 1, payId: 1 }, 'PRE_PAY_RESULT', { bSuccessful: true, payId: 1 }],
  [
    'openAdvResult',
    { code: 1, advId: 4, userData: '{}' },
    'OPEN_ADV_RESULT',
    { code: 1, advId: 4, userData: '{}' },
  ],
  [
    'jumpOtherGameRewardResult',
    { code: 1, rewards: [[1, 10]] },
    'JUMP_OTHER_GAME_REWARD_RESULT',
    { bSuccessful: true, rewards: [[1, 10]] },
  ],
  [
    'jumpOtherGameRewardResult',
    {
      code: '1',
      rewards: [
        ['2', '100'],
        [2, 'many'],
      ],
    },
    'JUMP_OTHER_GAME_REWARD_RESULT',
    { bSuccessful: true, rewards: [['2', 100]] },
  ],
  ['openJumpResult', { code: 0 }, 'OPEN_JUMP_RESULT', { jumpInfo: [] }],
])('%s %o reaches the features as MSG_SDK_%s', async (name, data, message, payload) => {
  // The list has one entry, so a message that is sent twice fails as well.
  expect(await answer(`/c/${name}`, data, `MSG_SDK_${message}`)).toEqual([payload]);
});

test.each([
  ['openAdv', 'openAdvResult', 'OPEN_ADV_RESULT', () => mgrSdk.openAdv(4, 'mine')],
  ['openPay', 'payResult', 'PAY_RESULT', () => mgrSdk.openPay(1, 'mine')],
  ['openShare', 'shareResult', 'SHARE_RESULT', () => mgrSdk.openShare('', '', '', '', 'mine')],
  [
    'shareGameVideo',
    'shareGameVideoResult',
    'SHARE_VIDEO_RESULT',
    () => mgrSdk.shareGameVideo('', '', '', 'mine'),
  ],
])('%s goes to the host and comes back once, after the call', async (command, result, message, ask) => {
  const asked: string[] = [];
  const heard: string[] = [];
  ZuEventDispatcher.getInstance().addListener(`/c/${command}`, 3, (event) => {
    // Takes the request in place of the other listeners, so that the only answer is the one given
    // below.
    event.stopImmediatePropagation();
    asked.push(event.data.userData);
    const { payId, userData } = event.data;
    // Answers while the request is still being made, the earliest moment possible. The feature
    // must not hear of it before its own call has returned.
    ZuSdkManager.getInstance().response(`/c/${result}`, { code: 1, payId, userData });
  });
  systemEvents.on(unchecked(`MSG_SDK_${message}`), ({ userData }) => heard.push(userData));
  ask();
  expect([asked, heard]).toEqual([['mine'], []]);
  await advance(1);
  // A second delivery would show as another 'mine' in the list.
  expect([asked, heard]).toEqual([['mine'], ['mine']]);
});

test('a share pays once, also when the phone has closed the page behind it', async () => {
  // Keeps the request from going out and failing, which would settle the share before the answer
  // comes.
  vi.spyOn(mgrSdk, 'sendMsgToSdk').mockImplementation(() => {});
  const userData = JSON.stringify({ bRewardShare: true });
  mgrSdk.openShare('', '', '', '', userData);
  // The share is asked for before the restart and answered after it, so the game has to know of it
  // from the save.
  await startAgain(device);
  // Counted after the restart, so both entries of `paid` are gains since then.
  const gems = owned(GEM);
  const paid = [];
  for (let i = 0; i < 2; i++) {
    // The same answer comes twice. The first pays, and the second has to leave the total where it
    // was.
    mgrSdk.dispatchCmd('/c/shareResult', { code: 1, userData });
    paid.push(owned(GEM) - gems);
  }
  expect(paid[0]).toBeGreaterThan(0);
  expect(paid[1]).toBe(paid[0]);
});

test('the game starts within three seconds of loading even if no server answers', async () => {
  launchGame({ prepare: ({ server }) => server.on('', () => null) });
  // Leaves time for the loading itself besides the three seconds of waiting.
  await advance(5.5);
  expect(DialogBase.getDialogReferenceCount('vHudDialog')).toBe(1);
});

describe('the channel information', () => {
  test('reaches the managers', async () => {
    // The spy only listens; the real method still runs.
    const sell = vi.spyOn(mgrShop, 'onReceiveSdkPayInfo');
    // Prices come in hundredths, so '600' becomes 6, and one that is no number becomes 0. The keys
    // become the `payId` of each product.
    const payInfo = { 1: { proName: '金币', price: '600' }, 2: { proName: '?', price: 'free' } };
    const info = { payInfo, uuid: 'device-1', appName: 'weixin', isShareEnabled: true, packageVersion: '7' };
    expect(await answer('/c/channelInfoResult', info, 'MSG_SDK_CHANNEL_INFO_RESULT')).toHaveLength(1);
    expect(sell).toHaveBeenCalledWith([
      { payId: '1', name: '金币', price: 6 },
      { payId: '2', name: '?', price: 0 },
    ]);
    expect(mgrPlayer.getUid()).toBe('device-1');
    expect([mgrChannel.getChannelName(), mgrChannel._isShareEnabled]).toEqual(['weixin', true]);
    // The information doesn't mention `isPayEnabled`, and payment is open; the explicit false
    // below closes it.
    expect([mgrChannel.isOpenPay(), Const.packageVersion]).toEqual([true, '7']);
    await answer('/c/channelInfoResult', { isPayEnabled: false }, '');
    expect(mgrChannel.isOpenPay()).toBe(false);
  });

  test('a build under review offers payment and sharing, and nothing else', async () => {
    // Has to be set before the information arrives, as the answer is filtered by it.
    Const.isForceFirstReviewVersion = true;
    const jumpInfo = [{ index: '1', url: 'x' }];
    const info = { isShareEnabled: true, isMoreGame: true, isSupportInstallShortcut: true, jumpInfo };
    await answer('/c/channelInfoResult', info, '');
    // as the main screen does
    mgrSdk.getShortcutState();
    // The shortcut state is answered later. Waiting for it shows that this answer doesn't turn the
    // shortcut on either.
    await advance(0.1);
    expect([mgrChannel._isShareEnabled, mgrChannel.isOpenPay()]).toEqual([true, true]);
    // The host has offered these, so false here means that the game has turned them down.
    expect([mgrChannel._isMoreGame, mgrChannel._isSupportInstallShortcut]).toEqual([false, false]);
    expect(mgrChannel.getInterPushConfig()).toEqual([]);
  });
});

test('redeem codes give what the host says, and nothing if it refuses', async () => {
  const message = 'MSG_SDK_USE_CDK_SUCCESSFUL';
  const before = mgrPlayer.getItemAmount(GOLD);
  // Of the three entries two count: 100 and '5' make the 105 below, and 'many' is left out.
  const data = [
    { goodsid: GOLD, count: 100 },
    { goodsid: GOLD, count: '5' },
    { goodsid: GOLD, count: 'many' },
  ];
  expect(await answer('/c/useCdkey', { code: 1, data }, message)).toEqual([
    {
      items: [
        { itemId: GOLD, amount: 100 },
        { itemId: GOLD, amount: 5 },
      ],
    },
  ]);
  expect(mgrPlayer.getItemAmount(GOLD)).toBe(before + 105);
  expect(mgrTip.isWaitingDialogOpened()).toBe(false);
  const tip = vi.spyOn(mgrTip, 'showMsgTip');
  expect(await answer('/c/useCdkey', { code: 0, message: '?' }, message)).toEqual([]);
  // The player sees the game's own text, not the message of the host.
  expect(tip).toHaveBeenCalledWith('兑换码无效');
  expect(mgrPlayer.getItemAmount(GOLD)).toBe(before + 105);
});

test('a second tap does not start a second payment', () => {
  const send = vi.spyOn(mgrNative, 'callNative').mockReturnValue(null);
  const tip = vi.spyOn(mgrTip, 'showMsgTip');
  // No time passes between the two calls, so the first payment is still open when the second is
  // asked for.
  for (let i = 0; i < 2; i++) mgrSdk.openPay(1);
  expect(send.mock.calls).toEqual([
    ['sendMsgToSdk', { cmd: '/c/openPay', data: { payId: 1, userData: '{}' } }],
  ]);
  expect(tip).toHaveBeenCalledExactlyOnceWith('有商品正在支付中，请稍后再购买');
});

describe('a request that fails on its way', () => {
  beforeEach(() => void vi.spyOn(console, 'warn').mockImplementation(() => {}));
  // Each fault breaks the request at another step. They are functions because the mock has to be
  // set up inside the running test, after the game has started.
  const faults: [string, () => unknown][] = [
    ['the bridge breaks', () => vi.spyOn(mgrNative, 'callNative').mockReturnValue({ error: new Error('x') })],
    ['the SDK refuses', () => vi.spyOn(ZuSdkMiddleware, 'request').mockReturnValue(false)],
    ['there is no host', () => vi.spyOn(mgrNative, 'callNative').mockReturnValue(null)],
    ['nobody takes it', () => ZuEventDispatcher.getInstance().allListeners.clear()],
  ];

  test.each(faults)('an ad ends without a reward when %s', async (_name, breakIt) => {
    const heard: string[] = [];
    for (const end of ['REQUESTED', 'SUCCESSD', 'FAILD'])
      systemEvents.on(unchecked(`MSG_AD_EVENT_${end}`), ({ adEventId }) => heard.push(`${end} ${adEventId}`));
    breakIt();
    mgrAd.triggerAdEvent('video_result_dobule_reward', null, true);
    await advance(0.1);
    // One end for each request: the failure is reported once, and no success beside it.
    expect(heard).toEqual(['REQUESTED video_result_dobule_reward', 'FAILD video_result_dobule_reward']);
  });

  test.each(faults)('the player can pay again, and is told, when %s', async (_name, breakIt) => {
    const tip = vi.spyOn(mgrTip, 'showMsgTip');
    breakIt();
    mgrSdk.openPay(1);
    // The failure isn't reported within the call, so the waiting dialog does open first and has to
    // be closed again.
    expect(mgrTip.isWaitingDialogOpened()).toBe(true);
    await advance(0.1);
    expect(mgrTip.isWaitingDialogOpened()).toBe(false);
    expect(tip).toHaveBeenCalledExactlyOnceWith('支付失败，请稍后再试');
    // Redeeming a code waits in the same dialog and must not leave it open after a failure.
    mgrSdk.useCdk('x');
    await advance(0.1);
    expect(mgrTip.isWaitingDialogOpened()).toBe(false);
  });
});

/**
 * None of these values says that the payment has failed. They are returned by the app's own
 * `call`, one step below the mocked `callNative`, so `mgrNative` has to interpret them.
 */
const NOTHING = ['{}', 'null', '', 'OK', null, undefined, Promise.resolve()];
test.each(NOTHING)('an app that returns %o has accepted the payment', async (returned) => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const native = { call: () => returned } as unknown as Host['native'];
  setHost(headlessHost({ isBrowser: false, system: 'Android', native }));
  mgrSdk.openPay(1);
  // The same time in which the failed requests above have closed their dialog.
  await advance(0.1);
  // Still waiting, as only a `payResult` would tell how the payment ended.
  expect(mgrTip.isWaitingDialogOpened()).toBe(true);
});

test('the back key of an app leads back, and on the main screen it asks whether to leave', async () => {
  const exit = vi.fn();
  const press = async () => {
    // some hosts report it in both ways
    mgrSdk.onMsgSdkLifeCycle({ lifeCycle: 'onBackPressed' });
    mgrSdk.onSystemKeyDown({ code: 6, name: 'back' });
    await advance(1);
    return mgrDirector.topDialog()?.name;
  };
  await advance(3);
  // With the first host the key opens no question on the main screen; with the next one, which has
  // `exit`, it does.
  expect(await press()).toBe('vHudDialog');
  setHost(headlessHost({ isBrowser: false, native: { exit } as unknown as Host['native'] }));
  await openDialog('vSettingDialog');
  // The presses close the settings, ask, take the question back and ask again. If both reports of
  // a press counted, the first would close the settings and ask at once.
  expect([await press(), await press(), await press(), await press()]).toEqual([
    'vHudDialog',
    'vPromptDialog',
    'vHudDialog',
    'vPromptDialog',
  ]);
  // The second button is the one that leaves. Its callback is called directly, as only the call of
  // `exit` matters here.
  (mgrSdk.__back_prompt_dialog as vPromptDialog).context.callbacks![1]!();
  expect(exit).toHaveBeenCalledOnce();
});

test('an app that can not end itself is not asked to: the main screen passes the back key on', async () => {
  await advance(3);
  // Without `exit` in `native` there is nothing to ask about, so the key goes on to the host,
  // which counts it in `leaves`.
  const host = headlessHost({ isBrowser: false, native: {} as Host['native'] });
  setHost(host);
  mgrSdk.onMsgSdkLifeCycle({ lifeCycle: 'onBackPressed' });
  await advance(1);
  expect([mgrDirector.topDialog()?.name, host.leaves]).toEqual(['vHudDialog', 1]);
});

test('unknown answers change nothing', async () => {
  for (const cmd of ['/c/nobody', '/c/statvaultServer', '']) mgrNative.onNativeCallback({ cmd });
  // An answer without any `cmd` has to be ignored like an unknown one; an exception would fail the
  // test too.
  mgrNative.onNativeCallback({ text: 'no json' });
  await advance(0.1);
  expect(device.host.messages).toEqual([]);
});
