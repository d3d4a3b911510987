/*
 * Takes a gift code from a text field and has one button to claim it.
 */
import { button, dialog, field, frame, sticker, text } from '../../kit';

/**
 * The limit of 8 stands both in the field and in the note below it, so change the two together.
 */
export default dialog(
  { title: '暗号礼包', y: 270, h: 484, ribbon: 340 },
  frame('well', 78, 352, 420, 84),
  sticker('gift-box', 122, 393, 56),
  // the code it names must be in inner_cdk_db
  text('初次见面，送你暗号“你好小汐”', 162, 394, 'body', {
    name: 'CC_labelTip',
    al: 'l',
    wrap: 322,
    size: 21,
    lh: 1.35,
  }),
  text('请输入兑换码', 288, 466, 'strong', { name: 'CC_labelDisplay' }),
  field(98, 492, 380, 'CC_editboxInput', '请你输入', 8),
  text('可输入中英文或数字，长度不超过8个字符', 288, 580, 'note', { max: 400 }),
  button('main', 'l', '领取', 288, 674, 240, { name: 'CC_buttonConfrim' }),
);
