/*
 * Drives the ad manager through a started SDK: requests go in as the game's commands, fake
 * providers take them from the event bus, and the answers sent back are compared as text. The
 * latest request taken is kept in `item`, so a test can play the provider's part by calling
 * `onAdvShow`, `onAdvClose` and the like on it. Banners and full-screen ads answer at once, while
 * videos and pasters stay open until the test speaks. `clock.sleep` takes milliseconds, `advance`
 * seconds.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { nodesNamed } from '#engine/input/reach';
import { serveContent } from '#harness/content';
import { advance, type Device, expectErrors, runScene, tap } from '#harness/engine';
import { type SdkSetup, startSdk } from '#harness/sdk';
import '#engine/ui';
import { ZuBannerView } from '../adv/ZuBannerView';
import { ZuInterView } from '../adv/ZuInterView';
import { cConfig } from '../assets/cConfig';
import type { ZuEvent } from '../events/ZuEvent';
import { ZuEventDispatcher } from '../events/ZuEventDispatcher';
import { ZuAdvBase } from './ZuAdvBase';
import type { ZuAdvItem } from './ZuAdvItem';
import { ZuConfig } from './ZuConfig';
import { ZuConsts } from './ZuConsts';
import { ZuModuleBase, type ZuModuleClass } from './ZuModuleBase';
import { ZuSdkManager } from './ZuSdkManager';

const adv = () => ZuSdkManager.getInstance().advManager;
/**
 * The settings know a type for '7' too, but no kind of ad goes with that type, so it reaches
 * 'unknown advType' and not 'advType not found'.
 */
const ID = { inter: '1', banner: '2', video: '4', paster: '6', icon: '7' };
const STYLE = { left: 0, top: 100, width: 300, height: 80 };

/** The providers that were asked, oldest first, and the latest request. */
let asked: string[] = [];
let item: ZuAdvItem;
const take = (event: ZuEvent, name: string) => {
  // Without this the dispatch would go on to the next provider. Its one-time listener stays
  // registered and is what `showNextAdv` reaches later.
  event.stopImmediatePropagation();
  item = event.data;
  asked.push(name);
};

/** A provider that draws boxes in place of ads; its videos end when the test says so. */
class ZuAdvTest1 extends ZuAdvBase {
  override name = 'ZuAdvTest1';
  readonly banner = new ZuBannerView();
  readonly inter = new ZuInterView();

  override showBannerAdv(event: ZuEvent): void {
    take(event, this.name);
    this.banner.createView(STYLE, () => adv().onAdvClicked(event.data));
    // The empty message lets the manager put in its own '播放成功'; the title goes to the statistics
    // only.
    adv().onAdvShow(event.data, '', '标题');
  }
  override closeBannerAdv(): void {
    this.banner.onAdvClose();
  }
  override showInterAdv(event: ZuEvent): void {
    take(event, this.name);
    // The box lies at -200 and the banner at 100, both 80 high, so a tap on one can't hit the
    // other.
    this.inter.createView({ ...STYLE, top: -200 }, () => adv().onAdvClose(event.data));
    adv().onAdvShow(event.data);
  }
  /**
   * Takes the request and reports nothing, so the request stays pending until the test reports a
   * stage or the time limit passes.
   */
  override showVideoAdv(event: ZuEvent): void {
    take(event, this.name);
  }
  override showPasterAdv(event: ZuEvent): void {
    take(event, this.name);
  }
}
/**
 * Differs in its name alone, which is enough: the name decides the place in the lists of the
 * settings and so the priority.
 */
class ZuAdvTest2 extends ZuAdvTest1 {
  override name = 'ZuAdvTest2';
}

/** Keeps records, as the module of a channel does. */
class Storage extends ZuModuleBase {
  /**
   * Static, so the records outlive a second `start` within one test, as they would a restart of
   * the game.
   */
  static texts = new Map<string, string>();
  override init(): void {
    const bus = ZuEventDispatcher.getInstance();
    bus.addListener(ZuConsts.CMD_SDK_GET_STORAGE, 1, (e) => e.setReturnValue(Storage.texts.get(e.data.key)));
    bus.addListener(ZuConsts.CMD_SDK_SET_STORAGE, 1, (e) => void Storage.texts.set(e.data.key, e.data.data));
  }
}

beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  // Daily counts left by one test would otherwise use up the limits of the next.
  Storage.texts.clear();
});
const start = (settings: object = {}, modules: ZuModuleClass[] = [ZuAdvTest1], setup: SdkSetup = {}) => {
  asked = [];
  const prepare = (fresh: Device) => {
    serveContent();
    Object.assign(cConfig, settings);
  };
  // `Storage` comes first, so the providers begin at index 1 of `sdk.modules`.
  const device = startSdk({ ...setup, modules: [Storage, ...modules], prepare });
  // Returns the answers that came during the call itself: an empty list means that the request is
  // still pending.
  const open = (advId: string) => device.ask('/c/openAdv', { advId, userData: `of ${advId}`, tag: '9' });
  /** "code text" of each answer to `open`. */
  const answers = () =>
    device.answers
      .filter(({ cmd }) => cmd === '/c/openAdvResult')
      .map(({ data }) => `${data.code} ${data.msg}`);
  return { ...device, open, answers };
};

test('an ad request is answered once, with its own userData; a second one is refused meanwhile', () => {
  const { open, answers, ask } = start();
  expect(open(ID.video)).toEqual([]);
  expect(open(ID.video)[0]!.data).toMatchObject({ code: 0, msg: '广告请求中，请勿重复请求' });
  expect(open(ID.inter)[0]!.data).toEqual({ code: 1, msg: '播放成功', advId: '1', userData: 'of 1' });
  expect(item.advId).toBe(ID.inter);
  const video = adv().playingAdvItems.get(ID.video)!;
  // The click already makes the video a success. The second click is dropped as a stage told
  // before, and the close finds the request answered.
  for (const tell of ['onAdvShow', 'onAdvClicked', 'onAdvClicked', 'onAdvClose'] as const) adv()[tell](video);
  // A failure after a success changes nothing, so '太晚了' must not turn up among the answers.
  adv().onAdvFailed(video, '太晚了');
  expect(answers()).toEqual(['0 广告请求中，请勿重复请求', '1 播放成功', '1 播放完成']);
  expect([open('99')[0]!.data.msg, open(ID.icon)[0]!.data.msg]).toEqual([
    'advType not found',
    'unknown advType',
  ]);
  const close = (advId: string) => ask('/c/closeAdv', { advId, userData: 'x' })[0]!.data;
  // The icon was refused, yet its request is remembered, so closing it succeeds. The paster was
  // never requested in this test.
  expect([close(ID.icon), close(ID.paster)]).toEqual([
    { code: 1, msg: '关闭成功', advId: '7', userData: 'x' },
    { code: 0, msg: 'adv not found!', advId: '6', userData: 'x' },
  ]);
});

test('a video that was never shown does not count as watched; one that plays has no time limit', async () => {
  const { open, answers } = start();
  open(ID.video);
  adv().onAdvClose(item);
  expect(adv().limits.advTypeDailyCountLog.size).toBe(0);
  open(ID.video);
  adv().onAdvShow(item);
  await advance(100);
  adv().onAdvClose(item);
  open(ID.video);
  // The limit is 30 seconds here: nothing is told at 29.9, and the next 0.2 cross it. The video
  // before ran for 100 seconds because being shown had stopped its timer.
  await advance(29.9);
  expect(answers()).toEqual(['0 未播放完成', '1 播放完成']);
  await advance(0.2);
  expect(answers()[2]).toBe('0 暂时无法播放广告，请稍后再试 -105');
  // the video comes after all and is watched to its end
  const late = item;
  // The newer request takes the place of `late` in the manager. The success of `late` is still
  // told, and once only, though it is closed twice.
  open(ID.video);
  adv().onAdvShow(late);
  for (let i = 0; i < 2; i++) adv().onAdvClose(late);
  expect(answers().slice(3)).toEqual(['1 播放完成']);
});

test('a video whose end is never reported stops barring the next one after two minutes', async () => {
  const { open, answers } = start();
  open(ID.video);
  const first = item;
  adv().onAdvShow(first);
  await advance(119);
  open(ID.video);
  // 119 + 1 reaches 120 seconds, and a request is awaited only while less than that has passed, so
  // the next one gets through.
  await advance(1);
  open(ID.video);
  expect([answers(), item === first]).toEqual([['0 广告请求中，请勿重复请求'], false]);
  adv().onAdvClose(first);
  expect(answers().at(-1)).toBe('1 播放完成');
});

test('a device clock that is set back holds up no ad and does not change how long a banner was seen', () => {
  const { open, ask, answers, clock, sdk } = start({ i_sdk_adv_type_interstitial_cd: 10000 });
  const closed = vi.spyOn(sdk.statisManager, 'reportAdvClose');
  open(ID.banner);
  open(ID.inter);
  clock.setWall(clock.now() - 3_600_000);
  // One millisecond more than the pause of 10 seconds. With the wall clock an hour back, a pause
  // measured by it would seem far from over.
  clock.sleep(10_001);
  open(ID.inter);
  open(ID.paster);
  expect(answers()).toEqual(['1 播放成功', '1 播放成功', '1 播放成功']);
  ask('/c/closeAdv', { advId: ID.banner });
  expect(closed.mock.lastCall![1]).toBe('10');
});

test('ads are refused during a pause and beyond the daily limit, which holds over a restart', async () => {
  const settings = {
    i_sdk_adv_all_launch_cd: 2000,
    i_sdk_adv_inter_launch_cd: 5000,
    i_sdk_adv_type_interstitial_cd: 10000,
    i_sdk_adv_type_interstitial_daily_limit: 2,
  };
  const { open, answers, clock } = start(settings);
  const next = (seconds: number) => {
    clock.sleep(seconds * 1000);
    open(ID.inter);
    return answers().at(-1);
  };
  // The times add up from the start: 1.9 is under the 2 seconds for all ads, 4.9 is under the 5
  // for interstitials, and 5.0 is let through.
  expect(next(1.9)).toBe('0 in all adv launch cd');
  expect(next(3)).toBe('0 in interstitial adv launch cd');
  expect(next(0.1)).toBe('1 播放成功');
  // Exactly 10 seconds after the last success still counts as within the pause; one millisecond
  // more does not.
  expect(next(10)).toBe('0 广告准备中，请稍后再试 -109');
  expect(next(0.001)).toBe('1 播放成功');
  // The pause is over after 11 seconds, so what refuses the request now is the limit of two a day.
  expect(next(11)).toBe('0 暂时无法播放广告，请稍后再试 -110');

  const items = adv()
    .limits.checkerItems()
    .flatMap(({ text }) => text ?? []);
  // Two headings with a line for each of the six kinds: 2 × (1 + 6) = 14. The second heading is
  // therefore at index 7.
  expect(items).toHaveLength(14);
  expect([items[0], items[1], items[4], items[7], items[8], items[9]]).toEqual([
    '广告cd限制:',
    expect.stringMatching(/^interstitial: CD10秒 触发时间：\d\d:\d\d:\d\d$/),
    'video: 未配置CD 未触发',
    '广告次数限制:',
    'interstitial: 日限制2次 今日已触发2次',
    'banner: 未配置次数限制 未触发',
  ]);

  const time = new Date(clock.now());
  // The pauses after launch are set to 0, as they would refuse the request before the daily limit
  // is seen.
  const again = start({ ...settings, i_sdk_adv_all_launch_cd: 0, i_sdk_adv_inter_launch_cd: 0 }, undefined, {
    time,
  });
  again.open(ID.inter);
  again.clock.sleep(24 * 3600 * 1000);
  again.open(ID.inter);
  expect(again.answers()).toEqual(['0 暂时无法播放广告，请稍后再试 -110', '1 播放成功']);
});

test('a damaged record of the daily limits is ignored', () => {
  for (const text of ['{', 'null', '[]', '{"advTypeDailyCountLog":{"video":"x"}}']) {
    // A new map for each text also drops the count saved in the round before, which would use up
    // the limit of 1.
    Storage.texts = new Map([['ZuAdvManager_record_1', text]]);
    const { open, answers } = start({ i_sdk_adv_type_banner_daily_limit: 1 });
    open(ID.banner);
    expect(answers()).toEqual(['1 播放成功']);
  }
});

describe('providers', () => {
  const BOTH = [ZuAdvTest1, ZuAdvTest2];

  test('are asked in the order of the list, each once, until one has an ad', () => {
    const { open, answers } = start({}, BOTH);
    open(ID.paster);
    expect(asked).toEqual(['ZuAdvTest2']);
    expect([item.showAdvType, item.showChannelName]).toEqual(['paster', 'ZuAdvTest2']);
    adv().showNextAdv(item, '没有', { code: 7 });
    // Both providers have had their turn, so this call ends the request, and its code 8 is the one
    // told. The call with 9 comes after the answer and is ignored.
    adv().showNextAdv(item, '没有', { code: 8 });
    adv().showNextAdv(item, '没有', { code: 9 });
    expect(asked).toEqual(['ZuAdvTest2', 'ZuAdvTest1']);
    expect(answers()).toEqual(['0 暂时无法播放广告，请稍后再试 8']);
  });

  test('are asked by the priorities that the settings have now, and once for each request', () => {
    const { open, sdk } = start({}, BOTH);
    const [one, two] = sdk.modules.slice(1) as ZuAdvBase[];
    expect({ one: one!.pasterPriority, two: two!.pasterPriority, twoAsVideo: two!.videoPriority }).toEqual({
      one: 1,
      two: 2,
      twoAsVideo: -2,
    });
    // In 'A_B_C' B is at index 1, giving 3 - 1 = 2. In 'B_A_B' the first place counts, giving 3 -
    // 0 = 3. A missing name gives -2.
    expect(['A_B_C', 'B_A_B', '', 'C'].map((list) => one!.calcPriority(list, 'B'))).toEqual([2, 3, -2, -2]);
    // after this request one provider has not had its turn yet
    open(ID.paster);
    // Answers the request while the callback of `ZuAdvTest1` is still registered. If the change of
    // settings left it there, that provider would be asked twice below.
    adv().onAdvFailed(item);
    ZuConfig.updateValueByCop({ s_sdk_adv_show_paster_list: 'ZuAdvTest1_ZuAdvTest2' });
    ZuEventDispatcher.getInstance().dispatch(ZuConsts.CMD_SDK_ON_COP_CHANGED, {});
    open(ID.paster);
    for (let i = 0; i < 3; i++) adv().showNextAdv(item);
    expect(asked.slice(1)).toEqual(['ZuAdvTest1', 'ZuAdvTest2']);
  });

  test.each([
    ['there is no provider', '', []],
    [
      'the only one is broken',
      'broken',
      [
        class extends ZuAdvTest1 {
          override showVideoAdv(_event: ZuEvent): void {
            throw new Error('broken');
          }
        },
      ],
    ],
  ])('when %s the game is told so', (_, fault, modules) => {
    const { open, answers } = start({}, modules);
    // The error thrown by the provider is expected to be reported, but the game still gets an
    // answer, the same as with no provider at all.
    if (fault) expectErrors(fault);
    open(ID.video);
    expect(answers()).toEqual(['0 无模块响应']);
  });
});

test('a box stands in for a banner and for a full-screen ad; a tap takes it away', async () => {
  const { open, ask, answers, host, clock, sdk } = start();
  runScene();
  const closed = vi.spyOn(sdk.statisManager, 'reportAdvClose');
  open(ID.inter);
  open(ID.banner);
  const shown = () => ['BannerView', 'ZuInterView'].map((name) => nodesNamed(name).length);
  expect(shown()).toEqual([1, 1]);
  await advance(0.1);
  await tap('ZuInterView/box');
  expect(shown()).toEqual([1, 0]);
  clock.sleep(14_800);
  // Hiding the game ends the first stretch, reported as 15 seconds. The 60 seconds in the
  // background are not counted, and the stretch after the return gives 25.
  host.hide();
  clock.sleep(60_000);
  host.show();
  clock.sleep(25_000);
  ask('/c/closeAdv', { advId: ID.banner, userData: '' });
  await advance(0.1);
  expect(shown()).toEqual([0, 0]);
  expect(closed.mock.calls.map(([, seconds]) => seconds)).toEqual(['15', '25']);
  expect(answers()).toEqual(['1 播放成功', '1 播放成功']);
  open(ID.banner);
  await advance(0.1);
  await tap('BannerView/box');
  // The request is remembered after the tap has taken the box away, so a click can still be
  // reported for it.
  expect(ask('/c/clickNativeAdv', { advId: ID.banner })[0]!.data.msg).toBe('汇报成功');
  expect(shown()).toEqual([0, 0]);
});
