/*
 * A list row of 480 x 60: number, head, name and a like button with its count. The limits on the
 * texts keep the columns apart: the name starts at 142 and may be 190 wide, so it ends at 332,
 * before the button at 346.
 */
import { frame, icon, piece, portrait, tap, text } from '../../kit';

export default piece(
  480,
  60,
  frame('row', 0, 0, 480, 60),
  text('', 40, 28, 'number', { name: 'CC_labelNumber', fill: '#B8629E', max: 66 }),
  portrait('head_1', 106, 28, 46, 'CC_spriteHead'),
  text('', 142, 28, 'body', { name: 'CC_labelName', al: 'l', max: 190 }),
  tap(
    frame('chip-off', 346, 4, 124, 50),
    { name: 'CC_buttonLike' },
    icon('love-letter', 374, 28, 28),
    text('', 424, 28, 'number', { name: 'CC_labelLikes', max: 60 }),
  ),
);
