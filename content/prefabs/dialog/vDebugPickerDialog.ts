import { box, frame, text } from '../../kit';

/** The layout keeps the title above the list when code changes the size. */
export default {
  ...frame('card', 114, 172, 348, 680, {
    color: '#8A5F9C',
    on: [{ type: 'TouchBlocker' }, { type: 'Layout', direction: 'column', paddingTop: 10 }],
  }),
  items: [
    text('', 288, 207, 'head', { name: 'CC_labelTitle', fill: '#FFFFFF', max: 300, lh: 1.7 }),
    box(114, 233, 348, 609, { name: 'CC_layoutList', on: [{ type: 'Layout', direction: 'column' }] }),
  ],
};
