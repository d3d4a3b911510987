/*
 * An item's card for the stage. The level and the amount lie at almost the same place, 99 and 98
 * down, so filling both makes them overlap.
 */
import { blank, frame, icon, piece, spot, tap, text } from '../../kit';

export default piece(
  112,
  124,
  tap(
    frame('card', 0, 0, 112, 124),
    { name: 'CC_buttonBg' },
    frame('well', 8, 8, 96, 104, { name: 'CC_spriteBg' }),
    spot(56, 54, { name: 'CC_nodeIcon' }, blank(16, 14, 80, 80, { name: 'CC_spriteIcon' })),
    spot(56, 99, { name: 'CC_nodeLevel', scale: 0.6 }),
    text('', 56, 98, 'number', { name: 'CC_labelAmount', size: 24, max: 92 }),
    icon('tick', 96, 16, 34, { name: 'CC_spriteOwnFlag', hidden: true }),
  ),
);
