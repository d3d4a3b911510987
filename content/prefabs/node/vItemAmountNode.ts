/*
 * An icon with its amount below, at first gold and +1.
 */
import { piece, sticker, text } from '../../kit';

export default piece(
  96,
  108,
  sticker('gold', 48, 42, 72, { name: 'CC_spriteIcon' }),
  text('+1', 48, 90, 'label', { name: 'CC_labelCount', size: 28 }),
);
