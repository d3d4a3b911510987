import { blank, box, frame, type Item, type Items, icon, layer, screen, spot, tap, text } from '../../../kit';

interface Place {
  x: number;
  y: number;
  w: number;
  h: number;
}

/** The ad's picture. Code loads it and fits it into this area. */
export const shownAd = ({ x, y, w, h }: Place): Items => [
  frame('card', x - 10, y - 10, w + 20, h + 24),
  frame('well', x, y, w, h),
  spot(
    x + w / 2,
    y + h / 2,
    { name: 'CC_nodeLoading' },
    icon('refresh', x + w / 2, y + h / 2 - 14, 44),
    text('正在加载...', x + w / 2, y + h / 2 + 32, 'note'),
  ),
  blank(x, y, w, h, { name: 'CC_spriteIcon', a: 0 }),
];

/** The mark "广告" and the name of the ad's source. */
export const source = (x: number, y: number): Items => [
  frame('pill-dark', x, y - 16, 60, 32, { a: 0.55 }),
  text('广告', x + 30, y - 1, 'badge'),
  text('', x + 72, y, 'note', { name: 'CC_labelAdSource', al: 'l', fill: '#B894B4', max: 180 }),
];

/**
 * An ad over the whole screen. A remote setting says what opens the ad besides its button: the `small` area, the
 * `panel` or the whole screen.
 */
export const nativeInsert = (panel: Place, small: Place, go: Item, ...items: Items[]): Item => {
  const area = (name: string, { x, y, w, h }: Place) => tap(box(x, y, w, h), { name, hidden: true });
  const corner = { x: panel.x + panel.w - 14, y: panel.y + 14 };
  return screen(
    layer({ on: [{ type: 'TouchBlocker' }] }),
    items,
    // covers the largest screen
    area('CC_buttonFullScreen', { x: -96, y: -64, w: 768, h: 1152 }),
    area('CC_buttonContent', panel),
    area('CC_buttonContentSmall', small),
    go,
    tap(frame('close', corner.x - 25, corner.y - 25, 50, 50, { name: 'CC_spriteButtonClose' }), {
      name: 'CC_buttonClose',
    }),
  );
};
