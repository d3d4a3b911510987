/*
 * A dialog that is filled by one scroll area; its inner node `CC_nodeTests` starts empty.
 */
import { dialog, scroll } from '../../kit';

export default dialog(
  { title: '测试', y: 90, h: 860, ribbon: 270 },
  scroll(58, 168, 460, 752, { name: 'CC_scrollTests', inner: 'CC_nodeTests' }),
);
