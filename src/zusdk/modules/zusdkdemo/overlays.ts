import type { Requests } from '#zusdk/core/commands';
import { ZuConsts } from '#zusdk/core/ZuConsts';
import { ZuSdkManager } from '#zusdk/core/ZuSdkManager';
import type { ZuModuleZusdkDemo } from './ZuModuleZusdkDemo';

// What a host would lay over the game: a labelled rectangle stands for each piece.

type Data = any;
type Size = [width: number, height: number];
type Mask = [x: number, y: number, ...Size];

/**
 * What each channel's own buttons cover. x and y are fractions, from the lower left: the rectangle is placed so that its
 * own point there lies at that point of the screen.
 */
const CHANNEL_MASKS: Record<string, Mask[]> = {
  headline: [[0.97, 0.97, 140, 70]],
  weixin: [[0.97, 0.97, 140, 70]],
  kuaishou: [
    [0.97, 0.97, 140, 70],
    [0.05, 0.97, 70, 70],
  ],
  oppo: [
    [0.8, 0.98, 60, 60],
    [0.97, 0.98, 60, 60],
  ],
  vivo: [
    [0.97, 0.97, 140, 70],
    [0, 0.5, 60, 60],
    [1, 0.5, 60, 60],
  ],
};

const GRID_SIZES: Record<string, Size> = {
  '': [80, 120],
  single: [80, 120],
  single_pendant: [80, 120],
  table: [3000, 240],
  list: [80, 240],
  list_roll: [80, 240],
};

/** The recommendation button: from the corner that the style names to its middle, and its size. */
const RECOMMENDATION = { offset: 28, size: 80 };

const sdk = () => ZuSdkManager.getInstance();
const panel = () => sdk().moduleCheckerManager;

/** Shows a rectangle whose upper left corner lies where the request's `style` says. */
export const showAtStyle = (key: string, style: Data, width: number, height: number): void => {
  const { x = 0, y = 0 } = style ?? {};
  panel().showReferenceRectFromViewPoint(key, x, y, width, height, 0, 1);
};

export const openRecommendation = (
  demo: ZuModuleZusdkDemo,
  { typeId = 0, style }: Partial<Requests['/c/openRecommendation']>,
): void => {
  const result = ZuConsts.CMD_OPEN_RECOMMENDATION_RESULT;
  if (!sdk().channelInfo.isSupportRecommendationBtn) {
    sdk().response(result, { code: 0, msg: '交叉推荐不支持' });
    return;
  }
  if (!demo.answer('模拟开启交叉推荐 确定（成功） 取消（失败）', result) || !style) return;
  const key = `R${typeId}`;
  const { offset, size } = RECOMMENDATION;
  panel().showReferenceRectFromViewPoint(key, style.left + offset, style.top + offset, size, size);
  demo.openedRecommandReferenceRectKeys.add(key);
};

export const closeRecommendation = (demo: ZuModuleZusdkDemo): void => {
  const question = '模拟关闭交叉推荐 确定（成功） 取消（失败）';
  if (!demo.answer(question, ZuConsts.CMD_CLOSE_RECOMMENDATION_RESULT)) return;
  for (const key of demo.openedRecommandReferenceRectKeys) panel().hideReferenceRect(key);
};

export const openGridAd = (demo: ZuModuleZusdkDemo, { style, userData, type = '' }: Data): void => {
  const question = '模拟打开格子广告 确定（成功） 取消（失败）';
  const bOk = demo.answer(question, ZuConsts.CMD_OPEN_GRID_AD_RESULT, { userData, type });
  const size = Object.hasOwn(GRID_SIZES, type) && GRID_SIZES[type];
  if (bOk && size) showAtStyle(`G${type}`, style, ...size);
};

export const closeGridAd = (demo: ZuModuleZusdkDemo, { userData, type = '' }: Data): void => {
  const question = '模拟关闭格子广告 确定（成功） 取消（失败）';
  if (demo.answer(question, ZuConsts.CMD_CLOSE_GRID_AD_RESULT, { userData, type }))
    panel().hideReferenceRect(`G${type}`);
};

/** Where a host's own buttons will cover the game. */
export const setChannelMask = (bShow: boolean, { channel = 'all' }: Data): void => {
  const all = Object.entries(CHANNEL_MASKS);
  const chosen = all.filter(([name]) => channel === 'all' || channel === name);
  if (!chosen.length) console.debug('there is no mask of the channel', channel);
  for (const [name, masks] of chosen) {
    masks.forEach(([x, y, width, height], i) => {
      if (bShow) panel().showReferenceRect(name + i, x, y, width, height, x, y);
      else panel().hideReferenceRect(name + i);
    });
  }
};
