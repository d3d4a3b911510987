/*
 * One wide button in a piece of 460 x 80, which leaves 10 free at either side.
 */
import { button, piece } from '../../kit';

export default piece(
  460,
  80,
  button('plain', 'm', '测试', 230, 40, 440, { name: 'CC_buttonRun', label: 'CC_labelRun' }),
);
