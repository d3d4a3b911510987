/*
 * Builds the dialog that shows how to reach customer service: a warning on top, a card with a
 * heading and up to three centred lines, and a call button below. The third line starts empty, and
 * the column closes up over any line that is hidden.
 */
import { box, button, dialog, frame, sticker, text } from '../../kit';

/** Stacks the lines. Hidden ones take no room. */
const column = (spacingY: number, more?: object) => ({
  type: 'Layout',
  direction: 'column',
  spacingY,
  ...more,
});

/**
 * The y of 0 is only a start, since the column places the lines. The number goes into the node's
 * name, so line(3, '') becomes CC_labelLine3.
 */
const line = (n: number, string: string) =>
  text(string, 288, 0, 'strong', { name: `CC_labelLine${n}`, max: 380 });

export default dialog(
  { title: '提示', y: 252, h: 510 },
  text('*为了防止网络诈骗，请认准官方唯一客服电话*', 288, 370, 'note', { name: 'CC_labelTip', wrap: 444 }),
  frame('card', 72, 404, 432, 218),
  sticker('service', 206, 442, 46),
  text('联系方式', 236, 443, 'head', { al: 'l' }),
  box(
    88,
    472,
    400,
    134,
    { on: [column(8, { align: 'center' })] },
    line(1, '第1行'),
    line(2, '第2行'),
    line(3, ''),
  ),
  button('main', 'l', '拨打电话', 288, 687, 260, { name: 'CC_buttonCallPhone', label: 'CC_labelCall' }),
);
