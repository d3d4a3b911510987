import { type Item, picture, screen } from '../../kit';
import { colors } from '../../kit/look';

const SHADE = 0.62;

/** Code sets place and size, counted from the lower left. */
const placed = (item: Item): Item => ({ ...item, anchor: [0, 1] });

const block = (side: string): Item =>
  placed(
    picture('2d/default/white_dot', 0, 0, 0, 0, {
      name: `CC_spriteBlock${side}`,
      a: SHADE,
      color: colors.shade,
    }),
  );

const leftBottom: Item = {
  name: 'CC_nodeLeftBottom',
  x: 0,
  y: 0,
  fills: true,
  anchor: [0, 1],
  items: [
    block('Left'),
    block('Right'),
    block('Top'),
    block('Bottom'),
    // the corners of this picture are as dark as the blocks around it
    placed(picture('2d/guide/hole', 0, 0, 0, 0, { name: 'CC_spriteHole' })),
  ],
};

export default screen(leftBottom);
