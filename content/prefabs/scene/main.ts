import { blank, frame, type Item, type Items, type More, picture, screen } from '../../kit';

/** Distance at which the stage appears in its own size: half the design's height over tan 30°. */
const FOCAL = 512 / Math.tan(Math.PI / 6);

/** A place on the 3D stage. Its children stand in space, too. */
const space = (name: string, more: More, ...items: Items[]): Item => ({
  x: 0,
  y: 0,
  name,
  ...more,
  on: [{ type: 'StageSpace' }, ...(more.on ?? [])],
  items,
});

/** What stands so far back is as much larger, to appear in its own size. */
const enlarged = (back: number): number => (FOCAL + back) / FOCAL;

/** A picture that fills the screen from further back: it moves less when the camera does. */
const layer = (name: string, bg: string, back: number, ...items: Items[]): Item => ({
  ...picture(`2d/bg/${bg}`, -384, -576, 768, 1152, {
    name,
    scale: enlarged(back),
    raw: { z: -back },
  }),
  items,
});

const middle = (x: number, y: number) => [x - 288, y - 512] as const;
const [glowX, glowY] = middle(38, 160);
const FLOOR = 120;
/** Where her feet stand on the round stage. */
const [, feetY] = middle(288, 872);

/** The one scene: the stage below, the screens above. */
export default {
  x: 0,
  y: 0,
  items: [
    space(
      'Stage3DRoot',
      {},
      { x: 0, y: 0, name: 'camera', raw: { is3D: true }, on: [{ type: 'Camera' }] },
      space(
        'Stage3DRootContent',
        {},
        space(
          'CC_nodeHudMap',
          { hidden: true },
          layer('CC_nodeHudMapWallPicture', 'room-far', 240),
          layer('floor', 'room-floor', FLOOR),
          layer('middle', 'room-middle', 60),
          frame('glow', glowX, glowY, 500, 760, { a: 0.6 }),
        ),
        space('CC_nodeMergeBg', { hidden: true }, blank(-384, -576, 768, 1152, { name: 'CC_spriteMergeBg' })),
        space('CC_nodeAvatar3D', {
          scale: enlarged(FLOOR),
          raw: { y: -feetY * enlarged(FLOOR), z: -FLOOR },
        }),
        space('CC_nodeBalloonSpine', {}),
        space('CC_nodePvpMap', { hidden: true }),
        { x: 0, y: 0, w: 4000, h: 4000, name: 'CC_node3DPlane' },
      ),
    ),
    { ...screen(), name: 'Canvas', on: [{ type: 'Canvas' }, { type: 'main' }] },
  ],
} satisfies Item;
