/*
 * A dialog with three framed areas, one above the other, for a row, a grid and a column, and three
 * buttons below them for the start, item 5000 and the end. The areas are empty boxes that are
 * found by name.
 */
import { box, button, dialog, frame, text } from '../../kit';

/**
 * `y` and `h` are those of the frame. The heading lies 18 above it, and the box is inset by 6 on
 * each side, so 136 high leaves 124 for the content.
 */
const part = (title: string, y: number, h: number, name: string) => [
  text(title, 52, y - 18, 'note', { al: 'l' }),
  frame('well', 38, y, 500, h),
  box(44, y + 6, 488, h - 12, { name }),
];

export default dialog(
  { title: '列表', y: 70, h: 900, w: 540, ribbon: 270 },
  part('横排', 168, 136, 'CC_nodeRow'),
  part('网格', 342, 212, 'CC_nodeGrid'),
  part('竖排', 592, 274, 'CC_nodeColumn'),
  button('plain', 'm', '开头', 118, 910, 150, { name: 'CC_buttonHead' }),
  button('main', 'm', '第5000个', 288, 910, 170, { name: 'CC_buttonMiddle' }),
  button('plain', 'm', '末尾', 458, 910, 150, { name: 'CC_buttonTail' }),
);
