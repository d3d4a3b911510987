/*
 * A left-aligned heading, 460 wide, with 12 kept free at both ends.
 */
import { piece, text } from '../../kit';

export default piece(460, 56, text('标题', 12, 32, 'head', { name: 'CC_labelHeading', al: 'l', max: 436 }));
