import { dim, type Item, picture, screen } from '../../kit';

const SHADE = 0.62;

/** Placed by code, from its lower left. */
const placed = (item: Item): Item => ({ ...item, fills: false, w: 0, h: 0, anchor: [0, 1] });

const block = (side: string): Item => placed(dim(SHADE, { name: `CC_spriteBlock${side}` }));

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
    // its corners are as dark as the blocks
    placed(picture('2d/guide/hole', 0, 0, 0, 0, { name: 'CC_spriteHole' })),
  ],
};

export default screen(leftBottom);
