/*
 * Asks for a typed line and a yes or no; the two buttons with their gap take 420 of the row's 440.
 */
import { button, dialog, field, row } from '../../kit';

export default dialog(
  { title: '提示', y: 338, h: 370, ribbon: 390 },
  field(88, 466, 400, 'CC_editboxInput', '请你输入'),
  row(
    68,
    586,
    440,
    94,
    { name: 'CC_layoutBg', gap: 20 },
    button('plain', 'l', '取消', 178, 633, 200, { name: 'CC_button1', label: 'CC_labelButton1' }),
    button('main', 'l', '确定', 398, 633, 200, { name: 'CC_button2', label: 'CC_labelButton2' }),
  ),
);
