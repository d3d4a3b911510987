/*
 * A dialog for typing in a code. The 8 given to the field and the 8 in the hint belong together.
 */
import { button, dialog, field, text } from '../../kit';

export default dialog(
  { title: '兑换码', y: 304, h: 416 },
  text('请输入兑换码', 288, 412, 'strong', { name: 'CC_labelDisplay' }),
  field(98, 444, 380, 'CC_editboxInput', '请你输入', 8),
  text('可输入中英文或数字，长度不超过8个字符', 288, 536, 'note', { max: 400 }),
  button('main', 'l', '兑换', 288, 634, 240, { name: 'CC_buttonConfrim' }),
);
