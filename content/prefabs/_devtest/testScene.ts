import { box, dim, type Items, layer, pin, screen, text } from '../../kit';

const ground = layer({ name: 'CC_layoutBg', on: [{ type: 'TouchBlocker' }] }, dim(1, { color: '#6B5480' }));

export const title = pin(
  0.5,
  0,
  text('title', 288, 40, 'number', { name: 'CC_labelTitle', fill: '#FFFFFF', max: 260 }),
);

/** The list on the left, below the back button and clear of the tools on the right. */
export const list = (h = 400) => pin(0, 0, box(8, 100, 280, h, { name: 'CC_layoutList' }));

export const testScene = (...items: Items[]) => screen(ground, items);

/** Shows one asset at a time. A black cover can hide everything behind the asset. */
export const previewScene = () =>
  testScene(
    layer({ name: 'CC_nodeContent' }),
    list(),
    dim(1, { name: 'CC_nodeFrontBalck', color: '#000000', hidden: true }),
    title,
  );
