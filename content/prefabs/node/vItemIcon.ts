/*
 * An item's card with spots for its icon and level, and a name below that lies outside the button.
 * The lock and the tick share one place and both start hidden, so show at most one of them.
 */
import { blank, box, frame, icon, piece, spot, tap, text } from '../../kit';

export default piece(
  128,
  160,
  tap(
    box(0, 0, 128, 128),
    { name: 'CC_buttonBg' },
    frame('card', 0, 0, 128, 128, { name: 'CC_spriteBg' }),
    spot(64, 54, { name: 'CC_nodeIcon' }, blank(20, 10, 88, 88, { name: 'CC_spriteIcon' })),
    spot(64, 108, { name: 'CC_nodeLevel', scale: 0.6 }),
    blank(-6, -8, 76, 40, { name: 'CC_spriteFlag', hidden: true }),
    icon('lock', 108, 20, 34, { name: 'CC_spriteLockFlag', hidden: true }),
    icon('tick', 108, 20, 34, { name: 'CC_spriteOwnFlag', hidden: true }),
  ),
  text('', 64, 146, 'note', { name: 'CC_labelName', max: 140 }),
);
