import { blank, box, close, frame, type Items, icon, text, within } from '../../../kit';

/** A native ad in a dialog, 440 x 150; x and y are its top left. Code shows it when the host has ads. */
export const nativeAd = (x: number, y: number): Items =>
  box(
    x,
    y,
    440,
    150,
    { name: 'CC_nodeNativeAd', hidden: true },
    frame('card', x, y + 6, 440, 128),
    box(
      x,
      y + 6,
      440,
      128,
      { name: 'CC_nodeNativeAdContent', hidden: true },
      within(x + 18, y + 22, 92, 92, {}, blank(x + 18, y + 22, 92, 92, { name: 'CC_spriteNativeAdIcon' })),
      text('', x + 124, y + 38, 'strong', { name: 'CC_labelNativeAdTitle', al: 'l', max: 250 }),
      text('', x + 124, y + 68, 'note', { name: 'CC_labelNativeAdDesc', al: 'l', max: 290 }),
      text('广告', x + 124, y + 102, 'note', { al: 'l', fill: '#B894B4' }),
      text('', x + 172, y + 102, 'note', {
        name: 'CC_labelAdSource',
        al: 'l',
        fill: '#B894B4',
        max: 110,
      }),
      frame('chip-on', x + 290, y + 82, 132, 44),
      text('查看详情', x + 356, y + 102, 'badge', { name: 'CC_labelNativeAdTargetTitle', max: 104 }),
    ),
    box(
      x,
      y + 6,
      440,
      128,
      { name: 'CC_nodeNativeAdReadying' },
      icon('waiting', x + 108, y + 68, 40, { name: 'CC_nodeNativeAdReadyingIcon' }),
      text('广告数据准备中', x + 142, y + 68, 'body', { al: 'l' }),
    ),
    close(x + 436, y + 10, { name: 'CC_buttonNativeAdClose' }),
  );
