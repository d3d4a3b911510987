/*
 * Drives the game's ads through a test host, from the request to what the player sees and what
 * goes back to the host. Remote values written by `set` decide whether and how ads appear, so
 * tests write them before opening the screen they look at. A request leaves through
 * `mgrSdk.openAdv`, while `answer` feeds a host reply straight into `mgrSdk.dispatchCmd`. Replies
 * end up in panels inside dialogs, in registered refresh functions or in the dialog
 * `vNativeDialog` over the whole screen. Because loading and closing take game time, tests call
 * `advance` before they check nodes or spies.
 */
import { describe, expect, test, vi } from 'vitest';
import type { AdEventId } from '#content';
import { nodesNamed } from '#engine/input/reach';
import { Node } from '#engine/scene/Node';
import type { vMallDialog } from '#game/view/dialog/shop/vMallDialog';
import { slowHost } from '#harness/ads';
import {
  advance,
  expectErrors,
  isShown,
  openDialog,
  openTestView,
  press,
  startGame,
  tap,
  textOf,
} from '#harness/game';
import { DialogBase } from '#zuframework/view/DialogBase';
import { mgrCfg } from '../core/mgrCfg';
import { mgrCop } from '../core/mgrCop';
import { mgrDirector } from '../core/mgrDirector';
import { mgrGuide } from '../core/mgrGuide';
import { mgrSdk } from '../core/mgrSdk';
import { mgrStage } from '../dress/mgrStage';
import { ADV_ID, mgrAd } from './mgrAd';
import { mgrAdNative } from './mgrAdNative';
import { mgrBannerInt } from './mgrBannerInt';
import { mgrNativeAdSdk } from './mgrNativeAdSdk';

const set = (values: Record<string, number>) => {
  for (const [key, value] of Object.entries(values)) mgrCop.setRemoteValue(key, value);
};

/**
 * Starts a game with host ads switched on and the banner and `int` ratios at 0. Tests that need
 * other ratios, or the state before `b_host_ads` is set, call `startGame` directly.
 */
const start = async () => {
  const device = await startGame();
  set({ b_host_ads: 1, ad_banner_ratio: 0, ad_int_ratio: 0, native_insert_show_mode: 2 });
  return device;
};

/** Some screens only go on when their rewards have been closed. */
const closeRewards = () => {
  // Looks the dialogs up on each call, since a reward may open at any moment of the wait; when
  // none is open the list is empty and nothing happens.
  for (const node of ['vGotItemDialog', 'vGotCoinDialog'].flatMap(nodesNamed))
    if (node instanceof DialogBase) node.closeDialog(true);
};

test.each([
  ['vDailyQuestDialog', 'CC_labelNativeAdTitle'],
  ['vOfflineRewardDialog', 'CC_labelNativeAdTitle'],
  ['vInputNameDialog', 'CC_labelNativeAdTitle'],
  ['vHudFreeGoldDialog', 'CC_labelNativeAdTitle'],
  ['vPromptCrazyMergeDialog', 'CC_labelNativeAdTitle'],
  ['vPkMirrorDialog', 'CC_labelNativeAdTitle'],
  ['vPkMirrorActivityDialog', 'CC_labelNativeAdTitle'],
  ['vMallDialog', 'vMallItemNative/CC_labelTitleNative'],
  ['vResultDialog', 'CC_labelTitleNative'],
])('%s shows an ad', async (view, title) => {
  await start();
  set({ ad_video_result_dobule_reward_ratio: 0 });
  await openTestView(view);
  // Polls for up to 40 steps of one second, as the screens need different times to reach their ad.
  // If the title never shows, the loop just ends and the `expect` below reports it.
  for (let i = 0; i < 40 && !isShown(`${view}/${title}`); i++) {
    closeRewards();
    await advance(1);
  }
  expect(textOf(`${view}/${title}`)).toBe('原生标题');
});

test('without real ads of the host, players are only offered videos', async () => {
  await startGame();
  // `missing` is a function because it must ask again after each change of settings or progress.
  // It returns the ids, so a failure names the events concerned.
  const others = Object.values(mgrCfg.getDb('ad_event_db')!).filter(({ advId }) => advId !== ADV_ID.video);
  const missing = () => others.filter(({ id }) => !mgrAd.isAdEventHasChanceTrigger(id)).map(({ id }) => id);
  // `b_host_ads` has not been set yet, so not one of the events outside the video kind may have a
  // chance.
  expect(missing()).toHaveLength(others.length);
  set({ b_host_ads: 1, ad_int_ratio: 100 });
  // nothing covers the first results of a new player
  expect(missing().filter((id) => !id.startsWith('int_'))).toEqual([]);
  // Even a ratio of 100 does not open this event yet; raising `stageProgress` to 3 below is what
  // removes the last missing ones.
  expect(missing()).toContain('int_result_dialog');
  mgrStage.record.stageProgress = 3;
  expect(missing()).toEqual([]);
});

test('there are no ads during a tutorial', async () => {
  await startGame({ guide: true, firstHour: true });
  set({ b_host_ads: 1, ad_int_ratio: 100, native_insert_show_mode: 2 });
  await advance(2);
  await tap({ x: 288, y: 300 });
  await advance(0.6);
  await press('CC_buttonDailyQuest');
  await advance(2);
  // `isGuiding` is checked together with the panel, so the test cannot pass merely because the
  // tutorial was already over.
  expect([mgrGuide.isGuiding(), isShown('vDailyQuestDialog/CC_nodeNativeAd')]).toEqual([true, false]);
  expect(mgrAd.triggerAdEvent('int_back_to_hud_dialog')).toBeUndefined();
});

test('a tap on a panel is reported once and brings a new ad; closing the panel is no tap', async () => {
  await start();
  // The spies are set before the dialog opens, so `asked` counts two requests: one for the first
  // ad and one for its replacement after the tap.
  const [clicked, asked] = [vi.spyOn(mgrSdk, 'clickNativeAdv'), vi.spyOn(mgrSdk, 'openAdv')];
  const closed = vi.spyOn(mgrSdk, 'closeNativeAdv');
  const dialog = await openDialog('vHudFreeGoldDialog');
  await advance(0.5);
  await tap('vHudFreeGoldDialog/CC_nodeNativeAd');
  await advance(0.5);
  expect([clicked.mock.calls.length, asked.mock.calls.length]).toEqual([1, 2]);
  // The second argument of `clickNativeAdv` is JSON text that carries the id of the event, which
  // tells the host which panel was tapped.
  expect(JSON.parse(clicked.mock.lastCall![1]!).adEventId).toBe('native_hud_free_gold_dialog');
  expect(isShown('vHudFreeGoldDialog/CC_labelNativeAdTitle')).toBe(true);
  await press('vHudFreeGoldDialog/CC_buttonNativeAdClose');
  expect([clicked.mock.calls.length, isShown('vHudFreeGoldDialog/CC_nodeNativeAd')]).toEqual([1, false]);
  // Forgets calls made so far, so that the checks below count only what closing the dialog causes.
  closed.mockClear();
  dialog.closeDialog(true);
  await advance(0.2);
  // The host is not told at once: no call after 0.2 seconds, exactly one by 0.4. Shortening the
  // first wait or lengthening it past the delay would make this pair of checks meaningless.
  expect(closed).not.toHaveBeenCalled();
  await advance(0.2);
  // Skips the second argument and compares only the ad id and the close type.
  expect(closed.mock.calls.map(([advId, , closeType]) => [advId, closeType])).toEqual([['3', false]]);
  expect(mgrNativeAdSdk.cacheNativeDatas.has('3')).toBe(false);
});

test('the ad cell of the mall opens its ad by button or tap, and stays until it is closed', async () => {
  await start();
  const clicked = vi.spyOn(mgrSdk, 'clickNativeAdv');
  const mall = await openDialog<vMallDialog>('vMallDialog');
  await advance(1);
  mall.fillGiftList();
  await advance(1);
  // The button and a tap on the cell itself each count as one click, giving 1 and then 2; the
  // close button at the end must leave the count at 2.
  await press('vMallItemNative/CC_buttonGoNative');
  expect(clicked).toHaveBeenCalledOnce();
  await advance(0.5);
  await tap('vMallItemNative');
  expect(clicked).toHaveBeenCalledTimes(2);
  await advance(0.5);
  expect(textOf('vMallItemNative/CC_labelTitleNative')).toBe('原生标题');
  await press('vMallItemNative/CC_buttonCloseNative');
  expect([clicked.mock.calls.length, isShown('vMallItemNative')]).toEqual([2, false]);
});

/** An ad that the host sends without a request. */
const answer = (adEventId: string, advId: string, data: object = {}) =>
  mgrSdk.dispatchCmd('/c/openNativeAdvResult', {
    code: 1,
    advId,
    userData: JSON.stringify({ adEventId }),
    nativeData: { title: adEventId, url: '2d/promo/ad/native.png' },
    ...data,
  });

test('one answer fills all nodes with that kind of ad; a refusal empties them', async () => {
  await start();
  const shown: Record<string, (string | undefined)[]> = { one: [], two: [] };
  const canvas = mgrDirector.getRunningSceneCanvas();
  // Adds a bare node and registers a refresh function for it. Each call records the title, or
  // undefined when there is no data, so the last entry is what the node would show now.
  const place = (name: string, adEventId: AdEventId) => {
    const node = canvas.addChild(new Node(name));
    mgrAdNative.registerNativeBannerRefreshFun(adEventId, (data) => shown[name]!.push(data?.title), node);
    return node;
  };
  set({ ad_native_ratio: 0 });
  const one = place('one', 'native_daily_quest_dialog');
  place('two', 'native_hud_free_gold_dialog');
  answer('native_daily_quest_dialog', '3');
  // The answer names only the event of `one`, yet `two` gets the same title, because both events
  // use ad id 3.
  expect([shown.one!.at(-1), shown.two!.at(-1)]).toEqual(Array(2).fill('native_daily_quest_dialog'));
  // the other one still shows it
  one.destroy();
  // Gives the game time to react to the destroyed node; the picture must survive as long as `two`
  // is still registered.
  await advance(0.5);
  expect(mgrAdNative.getNativeDataByAdEventId('native_hud_free_gold_dialog')?.spriteFrame).toBeTruthy();
  answer('native_hud_free_gold_dialog', '3', { code: 0 });
  // An empty list would also give undefined here, but the check above has proved that `two` had
  // received a title.
  expect(shown.two!.at(-1)).toBeUndefined();
});

test('pictures are only loaded if somebody would see them', async () => {
  await start();
  const load = vi.spyOn(mgrDirector, 'loadRes');
  answer('native_daily_quest_dialog', '3');
  answer('video_double_sign', '4');
  // Neither answer has a viewer: no node is registered for the panel ad, and the other is a video.
  // The next one opens over the screen, so its picture is loaded exactly once.
  expect(load).not.toHaveBeenCalled();
  answer('int_result_dialog', '1');
  expect(load).toHaveBeenCalledOnce();
});

test('answers without a request are ignored', async () => {
  await start();
  expectErrors('an answer to no request');
  for (const userData of [undefined, '', 'x', 'null'])
    for (const cmd of ['openNativeAdvResult', 'clickNativeAdvResult', 'closeNativeAdvResult'])
      mgrSdk.dispatchCmd(`/c/${cmd}`, { code: 1, advId: '1', userData, nativeData: { title: 'x' } });
  // Twelve messages were sent, four kinds of `userData` for three commands, and none may leave
  // data in the cache.
  expect(mgrNativeAdSdk.cacheNativeDatas.size).toBe(0);
});

describe('an ad over the whole screen', () => {
  const INSERT = 'vNativeDialog';
  const show = async () => {
    answer('int_result_dialog', '1');
    await advance(0.5);
  };
  // Reads the width of the first node with that name, so the ad has to be open.
  const sideOf = (name: string) => nodesNamed(`${INSERT}/${name}`)[0]!.width;

  test('gets a larger close button every few times, up to a daily limit', async () => {
    await start();
    set({ native_insert_scale_close_count: 2, native_insert_scale_close_interval: 3 });
    const sides: number[] = [];
    // With an interval of 3 and a count of 2, ads 3 and 6 get the 50 wide button and use up the
    // limit. The seventh falls outside this cycle, so it is taken off the list and checked
    // separately.
    for (let i = 0; i < 7; i++) {
      await show();
      sides.push(sideOf('CC_buttonClose'));
      await press(`${INSERT}/CC_buttonClose`);
    }
    const usual = sides.pop();
    expect(sides).toEqual([30, 30, 50, 30, 30, 50]);
    set({ native_insert_close_size_mode: 3 });
    await show();
    // In this mode the button is 80 wide while `CC_spriteButtonClose` stays at 50, so the two
    // sizes must be read separately.
    expect([sideOf('CC_buttonClose'), sideOf('CC_spriteButtonClose')]).toEqual([80, 50]);
    expect(usual).toBeGreaterThanOrEqual(50);
  });

  test.each([
    [1, null],
    [2, 'CC_buttonContent'],
    [3, 'CC_buttonFullScreen'],
    [4, 'CC_buttonContentSmall'],
  ])('can be followed in mode %d by touching %s', async (native_insert_mode, area) => {
    await start();
    set({ native_insert_mode });
    const clicked = vi.spyOn(mgrSdk, 'clickNativeAdv');
    await show();
    const areas = ['CC_buttonContent', 'CC_buttonFullScreen', 'CC_buttonContentSmall'];
    // At most one area may be active. In mode 1 there is none, and the same tap below must then
    // report no click.
    expect(areas.filter((name) => isShown(`${INSERT}/${name}`))).toEqual(area ? [area] : []);
    await tap({ x: 288, y: 600 });
    expect(clicked).toHaveBeenCalledTimes(area ? 1 : 0);
  });

  test.each([
    ['opens even if it comes late', () => {}, true],
    ['opens beside a banner', () => mgrBannerInt.showBanner('banner_sign_dialog', 'vSignDialog'), true],
    [
      'does not open on another screen',
      () => mgrDirector.warpDialogWithEffect('vSmallGameMainDialog'),
      false,
    ],
    ['does not open above what she has opened meanwhile', () => openDialog('vJigsawDialog'), false],
    ['does not open during a tutorial', () => vi.spyOn(mgrGuide, 'isGuiding').mockReturnValue(true), false],
  ])('%s', async (_, meanwhile, expected) => {
    await start();
    // `slowHost` collects the requests, so the test itself decides when the reply comes and what
    // happens before it.
    const { requests } = slowHost();
    mgrAd.triggerAdEvent('int_result_dialog', null, true);
    // Not awaited, though some of these steps are asynchronous; the three seconds that follow let
    // them finish and also make the answer late.
    meanwhile();
    await advance(3);
    // `userData` from the real request replaces the one that `answer` builds, so the game can
    // match the reply to what it asked for.
    answer('', '1', { userData: requests[0] });
    await advance(0.5);
    expect(isShown(INSERT)).toBe(expected);
  });

  test('opens once, however often the host answers', async () => {
    await start();
    const { requests } = slowHost();
    mgrAd.triggerAdEvent('int_result_dialog', null, true);
    const opened = [];
    // Sends the reply to the same request twice. The ad is closed after the first round, so a
    // second true could only mean that it had opened again.
    for (let i = 0; i < 2; i++) {
      answer('', '1', { userData: requests[0] });
      await advance(0.5);
      opened.push(isShown(INSERT));
      if (opened[i]) await press(`${INSERT}/CC_buttonClose`);
    }
    expect(opened).toEqual([true, false]);
  });

  test('does not open without its picture', async () => {
    await start();
    expectErrors('not on the list');
    // The given `nativeData` replaces the default object as a whole, including its working picture
    // path.
    answer('int_result_dialog', '1', { nativeData: { title: 'x', url: '2d/nothing.png' } });
    await advance(1);
    expect(isShown(INSERT)).toBe(false);
  });
});
