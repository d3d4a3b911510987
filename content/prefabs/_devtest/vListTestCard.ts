/*
 * A tappable card of 104 x 118 with an icon area centred above a number; both start empty.
 */
import { blank, frame, piece, tap, text } from '../../kit';

export default piece(
  104,
  118,
  tap(
    frame('card', 0, 0, 104, 118),
    { name: 'CC_buttonCard' },
    blank(20, 10, 64, 64, { name: 'CC_spriteIcon' }),
    text('', 52, 90, 'number', { name: 'CC_labelNumber', max: 88 }),
  ),
);
