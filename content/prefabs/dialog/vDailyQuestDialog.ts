/*
 * A dialog with two states: a card with picture, name and button, or a text that starts hidden.
 * Code that shows the text has to hide `CC_nodeNext`, as the two overlap.
 */
import { blank, button, dialog, frame, layer, text, within } from '../../kit';

/**
 * The picture is 600 high, but its window shows 150 of it, from 246 to 396 below its upper edge.
 */
export default dialog(
  { title: '通告', y: 268, h: 456, ribbon: 300 },
  layer(
    { name: 'CC_nodeNext' },
    frame('card', 78, 356, 420, 222),
    within(88, 366, 400, 150, {}, blank(88, 120, 400, 600, { name: 'CC_spritePlace' })),
    text('', 288, 545, 'head', { name: 'CC_labelName', max: 380 }),
    button('main', 'l', '前往', 288, 652, 240, { name: 'CC_buttonGo' }),
  ),
  text('今天的通告都完成啦', 288, 500, 'body', { name: 'CC_labelNone', hidden: true }),
);
