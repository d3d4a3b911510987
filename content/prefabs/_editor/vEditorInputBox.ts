/*
 * A labelled number field of 180 x 40: the label, a white field with an edit box over it, and an
 * arrow area. Nested items count from the corner of the piece, not of their box, so the arrow's
 * icon is at 163, the middle of 146 to 180.
 */
import { box, icon, picture, piece, text } from '../../kit';

const edit = { type: 'EditBox', string: '0', fontSize: 20, maxLength: 12, padding: 6 };

export default piece(
  180,
  40,
  text('x:', 0, 20, 'note', { name: 'CC_labelTitle', fill: '#FFFFFF', al: 'l' }),
  picture('2d/default/white_dot', 34, 2, 110, 36),
  box(34, 2, 110, 36, { name: 'CC_editboxValue', on: [edit] }),
  box(146, 0, 34, 40, { name: 'CC_nodeArrow' }, icon('go', 163, 20, 26)),
);
