/*
 * Plays the ads of a channel: the game's requests are answered as the tester chooses, or by a
 * refusal that the mood brings about. An open request waits as long as the mood wants, is counted,
 * and then becomes a native or a plain ad; native clicks and closings arrive later as requests of
 * their own. The demo module holds what these requests share, the mood and whether a banner is
 * showing. Answers repeat the ad id and user data of their request, so the game can tell which one
 * they belong to.
 */
import type { Rect } from '#engine/math';
import type { Requests } from '#zusdk/core/commands';
import { ZuAdvItem } from '#zusdk/core/ZuAdvItem';
import { ZuConsts } from '#zusdk/core/ZuConsts';
import { ZuSdkManager } from '#zusdk/core/ZuSdkManager';
import type { PanelItem, PickerEntry } from '#zusdk/modulechecker/types';
import { ZuTimer } from '#zusdk/utils/ZuTimer';
import { ZuTools } from '#zusdk/utils/ZuTools';
import { showAtStyle } from './overlays';
import { NATIVE_AD } from './samples';
import type { ZuModuleZusdkDemo } from './ZuModuleZusdkDemo';

/** A request about an ad. Icons, which other games have, also come with their kind and place. */
type Data = Requests['/c/closeAdv'] & { tag?: string; type?: string; style?: Partial<Rect> };

const NATIVE = { channelName: 'ZuSdkDemoNative', advId: 'zusdkdemo_nativeId' };
const PLAIN = { channelName: 'ZuSdkDemo', advId: 'zusdkdemo_advId' };
const ASK = '模拟广告 确定（成功） 取消（失败）';
const OK = { code: 1, msg: '模拟成功' };
const FAILED = { code: 0, msg: '模拟失败' };

const sdk = () => ZuSdkManager.getInstance();
/**
 * Opening and closing an icon must give the same type, since this key finds the rectangle again.
 * Without a type it is Gicon.
 */
const iconKey = (type: unknown): string => `G${type || 'icon'}`;

/** How the ads of this channel behave, for a tester who wants to see what the game makes of it. */
export type AdMood = 'quick' | 'slow' | 'unwilling' | 'moody';
const MOODS: readonly PickerEntry<AdMood>[] = [
  { text: '正常', value: 'quick' },
  { text: '很慢（20秒后才有结果）', value: 'slow' },
  { text: '总是失败', value: 'unwilling' },
  { text: '时快时慢（最多20秒，四次失败一次）', value: 'moody' },
];
const SLOW_TIME = 20;
const MOOD_LABEL = 'labelAdMood';

/**
 * Relies on MOODS having an entry for every AdMood; a new mood without one would make this throw.
 */
const moodText = ({ adMood }: ZuModuleZusdkDemo): string =>
  `当前模拟广告:${MOODS.find(({ value }) => value === adMood)!.text}`;

/** The switch in the checker panel. */
export const adCheckerItems = (demo: ZuModuleZusdkDemo): PanelItem[] => {
  const panel = sdk().moduleCheckerManager;
  const pick = (mood: AdMood) => {
    demo.adMood = mood;
    panel.setItemText(MOOD_LABEL, moodText(demo));
  };
  return [
    { type: 'newLine' },
    { type: 'label', text: moodText(demo), name: MOOD_LABEL },
    {
      type: 'button',
      text: '切换模拟广告..',
      onClick: () => panel.showPickerDialog('切换模拟广告:', MOODS, pick),
    },
  ];
};

/**
 * Quick and unwilling both give 0, so a refusal by the unwilling mood comes at once.
 */
const waitFor = (mood: AdMood): number => {
  if (mood === 'moody') return ZuTools.random(0, SLOW_TIME);
  return mood === 'slow' ? SLOW_TIME : 0;
};

const agrees = (demo: ZuModuleZusdkDemo): boolean => {
  // When the mood refuses, the && below skips the question, so the tester sees no dialog for that
  // decision.
  const bRefuses = demo.adMood === 'unwilling' || (demo.adMood === 'moody' && ZuTools.random(4) === 1);
  return !bRefuses && demo._confirm(ASK);
};

/** A request as all answers repeat it. */
const read = ({ advId, userData, tag }: Data) => {
  // The tag stays outside the echo because only the native result sends it back to the game.
  const echo = { advId, userData: userData || '' };
  return { item: new ZuAdvItem(advId, echo.userData, tag ?? ''), echo, tag };
};

export const openAdv = (demo: ZuModuleZusdkDemo, data: Data): void => {
  // The wait is fixed by the mood at the time of the request, but agrees reads the mood again
  // afterwards. Switching from slow to unwilling during the 20 seconds therefore still makes the
  // waiting ad fail.
  const seconds = waitFor(demo.adMood);
  // Without a wait the ad is brought directly, so its answers are sent before openAdv returns.
  if (seconds) ZuTimer.callLater(seconds, () => bringAdv(demo, data));
  else bringAdv(demo, data);
};

/** An ad of a text and a picture, which the game shows itself, or one of the host's own. */
const bringAdv = (demo: ZuModuleZusdkDemo, data: Data): void => {
  const request = read(data);
  const { statisManager } = sdk();
  statisManager.reportAdvTotalRequest(request.item);
  // The native branch is counted before the tester chooses. A plain ad adds its own branch in
  // openPlain, which makes one total request and two branch requests.
  statisManager.reportAdvBranchRequest(request.item, NATIVE.channelName, NATIVE.advId);
  if (demo._confirm('模拟广告 确定（原生） 取消（普通）')) openNative(demo, data, request);
  else openPlain(demo, request);
};

const openNative = (demo: ZuModuleZusdkDemo, data: Data, { item, echo, tag }: ReturnType<typeof read>) => {
  const { statisManager } = sdk();
  const bBanner = item.advType === 'banner';
  // The tester is asked first, even if a banner is already showing; a second banner then fails
  // whatever the answer.
  const bOk = agrees(demo) && !(bBanner && demo.bannerIsShowing);
  const result = { ...(bOk ? OK : FAILED), ...echo };
  sdk().response(ZuConsts.CMD_OPEN_ADV_RESULT, result);
  if (bOk && bBanner) demo.bannerIsShowing = true;
  // A shown icon ends here with its rectangle, without a native result or a success report. A
  // refused icon goes on to the failure answers below.
  if (bOk && item.advType === 'icon') {
    const { width = 0, height = 0 } = data.style ?? {};
    showAtStyle(iconKey(data.type), data.style, width, height);
    return;
  }
  sdk().response(ZuConsts.CMD_OPEN_NATIVE_ADV_RESULT, { ...result, tag, nativeData: NATIVE_AD });
  if (bOk) statisManager.reportAdvSuccess(item, NATIVE_AD.title);
  else statisManager.reportAdvFail(item, FAILED.msg);
};

const openPlain = (demo: ZuModuleZusdkDemo, { item, echo }: ReturnType<typeof read>) => {
  const { statisManager } = sdk();
  statisManager.reportAdvBranchRequest(item, PLAIN.channelName, PLAIN.advId);
  if (!agrees(demo)) {
    sdk().response(ZuConsts.CMD_OPEN_ADV_RESULT, { ...FAILED, ...echo });
    statisManager.reportAdvFail(item, FAILED.msg);
    return;
  }
  // Success is answered and counted before the question about the click, so an ad nobody clicks
  // still counts as shown.
  sdk().response(ZuConsts.CMD_OPEN_ADV_RESULT, { ...OK, ...echo });
  statisManager.reportAdvSuccess(item);
  if (!demo._confirm('是否点击？ 确定（点击） 取消（不点）')) return;
  sdk().response(ZuConsts.CMD_CLICK_ADV_RESULT, { ...OK, ...echo });
  statisManager.reportAdvClicked(item);
};

export const clickNativeAdv = (demo: ZuModuleZusdkDemo, data: Data): void => {
  const { item, echo } = read(data);
  // Each request builds a new item, which knows nothing of the earlier opening, so channel, id and
  // title are filled in before the click is reported.
  item.statisChannelName = NATIVE.channelName;
  item.statisSdkAdvId = NATIVE.advId;
  item.statisNativeAdTitle = NATIVE_AD.title;
  const question = '模拟原生广告点击 确定（成功） 取消（失败）';
  if (demo.answer(question, ZuConsts.CMD_CLICK_NATIVE_ADV_RESULT, echo))
    sdk().statisManager.reportAdvClicked(item);
};

export const closeAdv = (demo: ZuModuleZusdkDemo, data: Data): void => {
  const { item, echo } = read(data);
  // Cleared before the tester is asked, so another banner can open whichever way the closing is
  // answered.
  if (item.advType === 'banner') demo.bannerIsShowing = false;
  const bClosed = demo.answer('模拟关闭广告 确定（成功） 取消（失败）', ZuConsts.CMD_CLOSE_ADV_RESULT, echo);
  // The rectangle stays on the screen when the closing fails.
  if (bClosed && item.advType === 'icon') sdk().moduleCheckerManager.hideReferenceRect(iconKey(data.type));
};

export const closeNativeAdv = (demo: ZuModuleZusdkDemo, data: Data): void => {
  const { item, echo } = read(data);
  if (item.advType === 'banner') demo.bannerIsShowing = false;
  demo.answer('模拟关闭原生广告 确定（成功） 取消（失败）', ZuConsts.CMD_CLOSE_NATIVE_ADV_RESULT, echo);
};
