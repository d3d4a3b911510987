/*
 * A speech bubble for the guide, with a spot at its lower left for a figure. The text wraps at 380
 * and starts empty; the hint row below it can be hidden, and the column then centres the text
 * alone.
 */
import { box, frame, icon, piece, row, spot, text } from '../../kit';

/** Centres the text, together with "点一下继续" below it when that shows. */
const column = { type: 'Layout', direction: 'column', align: 'center', spacingY: 4 };

export default piece(
  548,
  224,
  frame('bubble-left', 112, 0, 436, 202),
  box(
    130,
    10,
    400,
    158,
    { on: [column] },
    text('', 330, 70, 'body', { name: 'CC_labelContent', wrap: 380, size: 26 }),
    row(
      130,
      135,
      400,
      30,
      { name: 'CC_nodeArrow', gap: 4, align: 'end' },
      text('点一下继续', 0, 150, 'note'),
      icon('hand', 0, 150, 26),
    ),
  ),
  spot(64, 222, { name: 'CC_nodeSpine' }),
);
