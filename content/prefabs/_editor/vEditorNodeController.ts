/*
 * A dark panel of 400 x 700 with headings, value texts and named empty spots for the number boxes,
 * arranged in two columns. The exported object spreads the box first and then sets `x` and
 * `anchor`; in the other order the box's own values could win. With `x` at 400 and the anchor at
 * the right edge, the panel keeps its place while its origin moves to that edge.
 */
import { box, type Item, picture, spot, text } from '../../kit';
import { heading, shade } from './look';

/**
 * Middles of the two columns. A box 180 wide, like the editor's input box, spans 16 to 196 on the
 * left and 210 to 390 on the right, in line with the headings at 16 and 210.
 */
const [LEFT, RIGHT] = [106, 300];

/** Code puts a number box there; x and y are its middle. */
const number = (name: string, x: number, y: number): Item => spot(x, y, { name });

/** The tools for moving, turning and scaling a node. The origin is the middle of the right edge. */
export default {
  ...box(
    0,
    0,
    400,
    700,
    {},
    shade(0, 0, 400, 700),
    spot(0, 350, { name: 'CC_graphicsLine', on: [{ type: 'Graphics' }] }),
    heading('坐标调整：', 16, 26),
    text('', 150, 26, 'note', { name: 'CC_labelPosition', fill: '#FFE66A', al: 'l' }),
    box(
      340,
      6,
      44,
      40,
      { name: 'CC_nodeDrag' },
      picture('2d/default/white_dot', 340, 6, 44, 40, { color: '#F04C86' }),
      text('✥', 362, 26, 'note', { fill: '#FFFFFF' }),
    ),
    number('CC_nodeX', LEFT, 72),
    number('CC_nodeY', RIGHT, 72),
    heading('旋转度：', 16, 116),
    number('CC_nodeRotation', LEFT, 156),
    heading('排序：', 210, 116),
    number('CC_nodeOrder', RIGHT, 156),
    heading('缩放：', 16, 202),
    box(
      210,
      184,
      174,
      36,
      { name: 'CC_nodeEqualScale' },
      picture('2d/default/white_dot', 210, 184, 174, 36, { color: '#000000', a: 0.25 }),
      text('非等比缩放', 297, 202, 'note', { name: 'CC_labelEqualScale', fill: '#FFFFFF' }),
    ),
    number('CC_nodeScaleX', LEFT, 246),
    number('CC_nodeScaleY', RIGHT, 246),
    heading('斜切：', 16, 290),
    number('CC_nodeSkewX', LEFT, 330),
    number('CC_nodeSkewY', RIGHT, 330),
    heading('锚点：', 16, 374),
    number('CC_nodeAnchorX', LEFT, 414),
    number('CC_nodeAnchorY', RIGHT, 414),
    box(80, 450, 240, 240, { name: 'CC_nodeAnchors' }),
  ),
  x: 400,
  anchor: [1, 0.5],
} satisfies Item;
