/*
 * Runs the development channel inside a started SDK and checks what the game gets back for its
 * commands. `ask` sends a command and gives the answers that arrive during the call, while
 * `answers` also gathers those that come later, after `advance` has moved the time on. Without
 * further steps the channel says yes to everything; `askTester` switches it to asking and queues
 * up the replies. Tests of chance put scripted numbers in place of random ones.
 */
import { describe, expect, test, vi } from 'vitest';
import { setChance } from '#engine/time/chance';
import { scriptedChance } from '#engine/time/scripted';
import { advance } from '#harness/engine';
import { startSdk } from '#harness/sdk';
import { cConfig } from '#zusdk/assets/cConfig';
import { ZuModuleZusdkDemo } from './ZuModuleZusdkDemo';

const OK = { code: 1, msg: '模拟成功' };
const FAILED = { code: 0, msg: '模拟失败' };
const MINE = { userData: 'mine' };
const BANNER = 2;
const VIDEO = 4;
const ICON = 7;

/** From here on the tester decides: first with these answers, then always with yes. */
const askTester = (device: ReturnType<typeof startSdk>, ...answers: boolean[]) => {
  // Mode 1 is neither 3 (yes) nor 2 (chance), so `_confirm` falls through to `host.confirm`, which
  // takes its replies from the queue filled on the next line.
  device.ask('/c/setZusdkdemoDebugMode', { debugMode: 1 });
  device.host.answers.push(...answers);
};

describe('each request is answered once, yes or no', () => {
  // A row holds the command, its request, the name of the answer, and the data expected after a
  // yes and after a no. The differences between rows are intended: a refused payment has the text
  // '0' as its code, login answers carry no msg, and 'resume' gives 3 because it is third among
  // the recorder's actions.
  const rows: [cmd: string, data: object, answer: string, yes: object, no: object][] = [
    [
      'openPay',
      { payId: 1 },
      'payResult',
      { ...OK, payId: 1, userData: '' },
      { code: '0', msg: '模拟失败', payId: 1, userData: '' },
    ],
    ['openShare', {}, 'shareResult', { ...OK, userData: '' }, { ...FAILED, userData: '' }],
    [
      'useCdkey',
      { cdkStr: 'x' },
      'useCdkey',
      { code: 1, data: [{ goodsid: 2, count: 100 }], message: '模拟成功' },
      { code: 0, message: '模拟失败' },
    ],
    ['userLogin', MINE, 'userLoginResult', { code: 1, ...MINE }, { code: 0, ...MINE }],
    ['userLoginReport', {}, 'userLoginReportResult', { code: 1, userData: '' }, { code: 0, userData: '' }],
    ['userIsLogin', {}, 'userIsLoginResult', { code: 1 }, { code: 0 }],
    ['loginOut', {}, 'loginOutResult', { code: 1 }, { code: 0 }],
    ['saveRankData', { score: 1 }, 'saveRankDataResult', OK, FAILED],
    [
      'getRankData',
      { rankType: 3 },
      'getRankDataResult',
      { ...OK, rankType: 3, list: { 1: expect.stringContaining('"score":100'), 2: expect.any(String) } },
      { code: 0, msg: '模拟空白', list: {} },
    ],
    ['addGameToMyFavorite', MINE, 'addGameToMyFavoriteResult', { ...OK, ...MINE }, { ...FAILED, ...MINE }],
    ['installShortcut', {}, 'installShortcutResult', OK, FAILED],
    [
      'followOfficialAccount',
      { type: 0 },
      'followOfficialAccountResult',
      { ...OK, type: 1 },
      { ...FAILED, type: 1 },
    ],
    [
      'phoneVibrate',
      { type: 'short' },
      'phoneVibrateResult',
      { code: 1, msg: 'success', type: 'short' },
      { code: 0, msg: 'fail', type: 'short' },
    ],
    [
      'openUrl',
      { url: 'u' },
      'openUrlResult',
      { code: 1, msg: 'success', url: 'u' },
      { code: 0, msg: 'fail', url: 'u' },
    ],
    [
      'jumpToVideoView',
      {},
      'jumpToVideoViewResult',
      { code: 1, msg: '跳转视频成功', userData: '' },
      { code: 0, msg: '跳转视频失败', userData: '' },
    ],
    [
      'recorderGameVideo',
      { action: 'resume' },
      'recorderGameVideoResult',
      { ...OK, code: 3, action: 'resume' },
      { ...FAILED, action: 'resume' },
    ],
    ['shareGameVideo', MINE, 'shareGameVideoResult', { ...OK, ...MINE }, { ...FAILED, ...MINE }],
    [
      'jumpLeisureSubject',
      {},
      'jumpLeisureSubjectResult',
      { code: 1, msg: '打开盒子广告成功' },
      { code: 0, msg: '打开盒子广告失败' },
    ],
    ['openRecommendation', {}, 'openRecommendationResult', OK, FAILED],
    ['closeRecommendation', {}, 'closeRecommendationResult', OK, FAILED],
    ['openGridAd', {}, 'openGridAdResult', { ...OK, type: '' }, { ...FAILED, type: '' }],
    ['closeGridAd', {}, 'closeGridAdResult', { ...OK, type: '' }, { ...FAILED, type: '' }],
    [
      'setClipboardData',
      { clipboardData: 'abc' },
      'setClipboardDataResult',
      { ...OK, clipboardData: 'abc' },
      { ...FAILED, clipboardData: 'abc' },
    ],
    [
      'getClipboardData',
      {},
      'getClipboardDataResult',
      { ...OK, clipboardData: '' },
      { ...FAILED, clipboardData: '' },
    ],
    [
      'closeAdv',
      { advId: VIDEO },
      'closeAdvResult',
      { ...OK, advId: VIDEO, userData: '' },
      { ...FAILED, advId: VIDEO, userData: '' },
    ],
  ];
  // The first request is decided in mode 3 without a question, the second by a tester who says no.
  // A single message at the end therefore proves two things: mode 3 showed no box, and the refusal
  // took one question, not several.
  test.each(rows)('%s', (cmd, data, answer, yes, no) => {
    const device = startSdk();
    expect(device.ask(`/c/${cmd}`, data)).toEqual([{ cmd: `/c/${answer}`, data: yes }]);
    askTester(device, false);
    expect(device.ask(`/c/${cmd}`, data)).toEqual([{ cmd: `/c/${answer}`, data: no }]);
    expect(device.host.messages).toHaveLength(1);
  });
});

test('requests that need no decision are answered at once; a box names those that are not supported', () => {
  const { ask, host } = startSdk();
  expect(ask('/c/getShortcutState')).toEqual([
    { cmd: '/c/getShortcutStateResult', data: { state: 1, bHasPrompt: true } },
  ]);
  // The request names no type, so 1 is filled in.
  expect(ask('/c/getFollowOfficialAccountState', MINE)[0]!.data).toMatchObject({
    code: 1,
    type: 1,
    state: 2,
  });
  expect(ask('/c/closeUserInfoAccreditButton')).toHaveLength(1);
  // An unsupported command shows a box but sends the game nothing, hence the empty list of answers
  // beside the one message.
  expect([ask('/c/callPhone'), host.messages]).toEqual([[], ['h5 zusdkv6 暂不支持CallPhone']]);
});

test('a payment is reported with its price, one for unknown goods is refused and not reported', () => {
  const { ask, sdk } = startSdk();
  const asked = vi.spyOn(sdk.statisManager, 'reportPayRequest');
  const paid = vi.spyOn(sdk.statisManager, 'reportPaySuccess');
  const refusal = { code: '0', msg: '计费点未找到', userData: '' };
  // 'constructor' exists on any plain object by inheritance, so a bare lookup in the price list
  // would find something. It has to be refused just like 3, which is not in the list.
  for (const payId of [3, 'constructor'])
    expect(ask('/c/openPay', { payId })).toEqual([{ cmd: '/c/payResult', data: { ...refusal, payId } }]);
  // This has to be checked before the valid order below, which does report a request.
  expect(asked).not.toHaveBeenCalled();
  ask('/c/openPay', { payId: 2 });
  // The request is reported without arguments; the success carries the way of payment and the
  // price as the number 1800, not as text.
  expect([asked.mock.calls, paid.mock.calls]).toEqual([[[]], [['模拟', 1800]]]);
});

test("the player's data outlives a restart", () => {
  const first = startSdk();
  const read = { cmd: '/c/getUserDataResult', data: { ...OK, userData: '' } };
  expect(first.ask('/c/getUserData')).toEqual([read]);
  first.ask('/c/saveUserData', { userData: 'abc' });
  // The second SDK shares nothing with the first but a copy of its stored texts, so 'abc' can only
  // have come from the storage and not from a field of the old module.
  const second = startSdk({ storage: Object.fromEntries(first.storage.texts) });
  expect(second.ask('/c/getUserData')[0]!.data.userData).toBe('abc');
});

test('mode 2 leaves the answer to chance', () => {
  const { ask } = startSdk();
  ask('/c/setZusdkdemoDebugMode', { debugMode: 2 });
  // These two values lie on either side of the border: 0.489 leads to a draw below 50 and so to a
  // no, 0.49 to one of at least 50 and so to a yes.
  setChance(scriptedChance([0.489, 0.49]));
  expect([1, 2].map(() => ask('/c/userIsLogin')[0]!.data.code)).toEqual([0, 1]);
});

test('the tester is asked again and again until the game may start', async () => {
  const { sdk, host } = startSdk();
  const module = sdk.modules.find((m) => m instanceof ZuModuleZusdkDemo)!;
  expect(sdk.isAllowStartGame()).toBe(true);
  module.debugMode = 1;
  // The start has already been allowed at this point, so the flag is taken back by hand before the
  // questions begin.
  sdk.bAllowStartGame = false;
  host.answers.push(false, false);
  module.triggerAllowStartGameConfrim();
  // The questions come at 0, 1 and 2 seconds. After 1.5 seconds both queued refusals are used up;
  // after 2.5 the third question has met the tester's standing yes, which makes three messages.
  await advance(1.5);
  expect(sdk.isAllowStartGame()).toBe(false);
  await advance(1);
  expect([sdk.isAllowStartGame(), host.messages.length]).toEqual([true, 3]);
});

describe('ads', () => {
  const names = (answers: { cmd: string; data: { code?: number } }[]) =>
    answers.map(({ cmd, data }) => `${cmd.slice(3)} ${data.code}`);

  test('a video succeeds at once and brings a native ad', () => {
    const { ask } = startSdk();
    const request = { advId: VIDEO, userData: 'u', tag: 'free' };
    // One request brings two answers, and their order counts: the result of the video comes first,
    // the native ad second. The tag of the request comes back with the native ad.
    const [video, native] = ask('/c/openAdv', request);
    expect(video).toEqual({ cmd: '/c/openAdvResult', data: { ...OK, advId: VIDEO, userData: 'u' } });
    expect(native!.data).toMatchObject({ ...OK, tag: 'free', nativeData: { title: '原生标题' } });
  });

  test('a banner is refused while one shows', () => {
    const { ask } = startSdk();
    const open = () => names(ask('/c/openAdv', { advId: BANNER }));
    expect(open()).toEqual(['openAdvResult 1', 'openNativeAdvResult 1']);
    expect(open()).toEqual(['openAdvResult 0', 'openNativeAdvResult 0']);
    // Closing the banner is what makes the next one possible; without this step the third attempt
    // would be refused like the second.
    ask('/c/closeAdv', { advId: BANNER });
    expect(open()).toEqual(['openAdvResult 1', 'openNativeAdvResult 1']);
  });

  test('an ad of the host may be clicked, closed or fail', () => {
    const device = startSdk();
    const fail = vi.spyOn(device.sdk.statisManager, 'reportAdvFail');
    const open = (...answers: boolean[]) => {
      askTester(device, ...answers);
      return names(device.ask('/c/openAdv', { advId: VIDEO }));
    };
    // In these rows a first reply of yes brings a native answer and a first no brings none. The
    // second reply decides whether the ad succeeds, and the third, asked after a success, whether
    // a click is reported.
    expect(open(false, true, true)).toEqual(['openAdvResult 1', 'clickAdvResult 1']);
    expect(open(false, true, false)).toEqual(['openAdvResult 1']);
    expect(open(false, false)).toEqual(['openAdvResult 0']);
    expect(open(true, false)).toEqual(['openAdvResult 0', 'openNativeAdvResult 0']);
    // Two of the four rows end in a failed ad, the third and the fourth, and each of them is
    // reported once.
    expect(fail).toHaveBeenCalledTimes(2);
  });

  test('a tester can make ads slow or let them fail', async () => {
    const { ask, answers, sdk } = startSdk();
    const panel = sdk.moduleCheckerManager;
    const choose = (text: string) => {
      const pick = vi.spyOn(panel, 'showPickerDialog').mockImplementation((_title, entries, onPick) => {
        onPick(entries.find((entry) => entry.text.startsWith(text))!.value);
      });
      // The list of items is fetched anew for each choice, since its texts change with the chosen
      // mood.
      panel.collectionConfig().find((item) => item.text === '切换模拟广告..')!.onClick!();
      pick.mockRestore();
    };
    choose('总是失败');
    expect(names(ask('/c/openAdv', { advId: VIDEO }))[0]).toBe('openAdvResult 0');
    choose('很慢');
    expect(panel.collectionConfig().map(({ text }) => text)).toContain('当前模拟广告:很慢（20秒后才有结果）');
    // The list is emptied so that the checks below see the slow ad alone and not the failed one
    // from before.
    answers.length = 0;
    ask('/c/openAdv', { advId: VIDEO });
    // The label promises a result after 20 seconds, so there must be none after 19 and one after
    // 21.
    await advance(19);
    expect(answers).toEqual([]);
    await advance(2);
    expect(names(answers)[0]).toBe('openAdvResult 1');
    choose('时快时慢');
    answers.length = 0;
    for (let i = 0; i < 200; i++) ask('/c/openAdv', { advId: VIDEO });
    // This is long enough for the slow ones among the 200 ads to be answered too.
    await advance(21);
    const refused = names(answers).filter((answer) => answer === 'openAdvResult 0');
    // With one digit of precision the share may differ from 0.25 by up to 0.05, so about 40 to 60
    // refusals out of 200 pass.
    expect(refused.length / 200).toBeCloseTo(0.25, 1);
  });

  test('an icon has no native ad', () => {
    const { ask, sdk } = startSdk();
    const show = vi.spyOn(sdk.moduleCheckerManager, 'showReferenceRectFromViewPoint');
    const style = { x: 5, y: 6, width: 70, height: 80 };
    expect(names(ask('/c/openAdv', { advId: ICON, style }))).toEqual(['openAdvResult 1']);
    // The place and size come straight from the style in the request.
    expect(show).toHaveBeenCalledExactlyOnceWith('Gicon', 5, 6, 70, 80, 0, 1);
  });
});

describe('other games', () => {
  const indexes = (data: { jumpInfo: { index: string }[] }) => data.jumpInfo.map(({ index }) => index);

  test('a list has as many different games as asked for; a single one is among the first five', () => {
    const { ask } = startSdk();
    setChance(scriptedChance([0.99, 0, 0.5, 0.99]));
    const open = (data: object) => indexes(ask('/c/openJump', data)[0]!.data);
    // The list comes out in ascending order, although the first scripted value, 0.99, lies at the
    // upper end.
    expect(open({ type: 'list', count: 3 })).toEqual(['01', '06', '10']);
    // The count of 4 has no effect on a single game. The scripted 0.99 picks the last of the first
    // five, '05'.
    expect(open({ type: 'single', count: 4 })).toEqual(['05']);
    // A missing, zero or negative count means all ten games, and so does one larger than the list.
    for (const count of [undefined, 0, -1, 10, 99]) expect(open({ type: 'list', count })).toHaveLength(10);
  });

  test('the reward for a visit is paid once', () => {
    const { ask } = startSdk();
    const jump = (gameIndex: unknown) => ask('/c/jumpOtherGame', { gameIndex, type: 'reward' });
    // The first visit gives two answers: the jump itself, which names no rewards, and then the
    // reward.
    expect(jump('03').map(({ data }) => [data.code, data.rewards])).toEqual([
      [1, undefined],
      [1, [[1, 10]]],
    ]);
    // The number 3 means the same game as '03', so its reward is already gone. The text '3' below
    // gets one refusal and no answer about a reward.
    expect(jump(3)[1]!.data).toEqual({ code: 0, msg: '已领取', rewards: [] });
    expect(jump('3').map(({ data }) => data.code)).toEqual([0]);
    expect(indexes(ask('/c/openJump', {})[0]!.data)).toHaveLength(10);
    expect(ask('/c/openJump', {})[0]!.data.jumpInfo[2].bReceived).toBe(true);
  });

  test('a host without other games says so', () => {
    // The setting is changed before the SDK starts.
    const { ask } = startSdk({ prepare: () => Object.assign(cConfig, { i_sdk_jumplist_mode: 0 }) });
    expect(ask('/c/openJump', { type: 'list' })).toEqual([
      { cmd: '/c/openJumpResult', data: { code: 0, msg: 'isSupportJumpList false' } },
    ]);
  });
});

test('the game hears that there is a clipboard, and reads from it what was set', async () => {
  // The SDK is started without being opened, so that the test itself sends the version and sees
  // the first answer the game gets.
  const { ask, answers } = startSdk({ open: false });
  ask('/c/setVersion');
  await advance(1);
  expect(answers[0]!.data).toMatchObject({ isSupportClipboardData: true, isPayEnabled: true });
  ask('/c/setClipboardData', { clipboardData: 'abc' });
  expect(ask('/c/getClipboardData')[0]!.data).toEqual({ ...OK, clipboardData: 'abc' });
});
