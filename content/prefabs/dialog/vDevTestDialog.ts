/*
 * A screen with a title, a back button and a scrolling list that holds one template button.
 */
import { bg, button, dim, layer, pin, screen, scroll, text } from '../../kit';

const list = scroll(
  48,
  120,
  480,
  890,
  { name: 'CC_scrollViewList', inner: 'CC_nodeScrollViewContent', grow: 'h' },
  button('plain', 'm', 'TemplateName', 288, 160, 440, { name: 'CC_nodeButtonItemTemplate', label: 'Label' }),
);
/**
 * The first item of the scroll area is its inner node. It gets its layout here, before the screen
 * below is put together.
 */
const content = list.items![0] as typeof list;
// Stacks the buttons 12 apart and lets the node grow with them, so that the list can scroll beyond
// its visible height.
content.on = [{ type: 'Layout', direction: 'column', spacingY: 12, resizeContainer: true }];

export default screen(
  layer({ name: 'CC_layoutBg', on: [{ type: 'TouchBlocker' }] }, bg('stage'), dim(0.5)),
  pin(0, 0, button('plain', 'm', 'Back', 79, 51, 130, { name: 'CC_buttonBack' })),
  pin(0.5, 0, text('vDevTestScene', 300, 48, 'head', { name: 'CC_labelTitle', fill: '#FFFFFF' })),
  list,
);
