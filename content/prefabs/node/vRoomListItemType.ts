/*
 * A category in the room's list, with icon and name in one button. The card for the selected state
 * has the size of the normal one and lies above it, so showing it is enough to cover the other.
 */
import { blank, box, frame, icon, piece, tap, text } from '../../kit';

export default piece(
  104,
  107,
  tap(
    box(0, 0, 104, 107),
    { name: 'CC_buttonBg' },
    box(
      0,
      0,
      104,
      107,
      { name: 'nodeContent' },
      frame('card', 0, 0, 104, 107, { name: 'CC_spriteBgNormal' }),
      frame('card-on', 0, 0, 104, 107, { name: 'CC_spriteBgSelected', hidden: true }),
      blank(15, 13, 74, 74, { name: 'CC_spriteIcon' }),
      text('', 52, 88, 'label', { name: 'CC_labelName', max: 92 }),
      {
        ...frame('round-rose', 72, 1, 31, 34, { name: 'CC_spriteUsed', hidden: true }),
        items: [icon('tick-white', 87.5, 16.5, 21)],
      },
    ),
  ),
);
