/*
 * A small badge with a count in its middle, at first 2.
 */
import { frame, piece, text } from '../../kit';

export default piece(
  36,
  38,
  frame('badge', 0, 0, 36, 38, { name: 'CC_nodeBg' }),
  text('2', 18, 17.5, 'badge', { name: 'CC_labelCount' }),
);
