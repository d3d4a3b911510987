/*
 * Runs the skeleton loader and the figures against a made-up asset list, a fetch that answers from
 * memory and a drawing that only remembers its pieces. A test loads a file, puts a figure on the
 * stage with `wear`, lets pending loads finish with `settle`, and then looks at `pieces`. That
 * variable is shared: it holds the list handed over last, whichever figure it came from. What a
 * test expects right after `wear` is therefore the state before newly requested pictures have
 * arrived.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { DRAWS_NOTHING } from '#harness/drawing';
import { assets } from '../assets/assets';
import { setFetch } from '../assets/download';
import type { AssetList, SkeletonFile } from '../assets/types';
import { type Drawer, type DrawPiece, setDrawer } from '../draw';
import { runFrame } from '../loop';
import { Node } from '../scene/Node';
import { world } from '../scene/world';
import { Skeleton } from '.';
import type { FigureFile, SkeletonData } from './SkeletonData';

const rig = { bones: [{ name: 'root', parent: null, pivot: [0, 0] }], moves: {} };
const sheet = (part: string, size: string, scale: number) => ({
  url: `part/${part}/${size}.0a1b2c3d.webp`,
  width: 64,
  height: 64,
  scale,
});
/**
 * `rects` runs parallel to `atlases`, so the 16 wide rect belongs to the sheet of scale 1.6. Both
 * show the same 10 by 10 picture.
 */
const part = (name: string): SkeletonFile => ({
  rig: 'rig/girl',
  atlases: [sheet(name, 'small', 0.8), sheet(name, 'large', 1.6)],
  pieces: [
    {
      bone: 'root',
      rects: [
        [2, 2, 8, 8],
        [2, 2, 16, 16],
      ],
      x: 0,
      y: 0,
      width: 10,
      height: 10,
    },
  ],
});
const hand: FigureFile = {
  rig: rig as never,
  pieces: [
    { bone: 'root', frame: 'part/hat/small', x: 0, y: 5 },
    { bone: 'root', frame: 'gone', x: 0, y: 0 },
  ],
};

const files: Record<string, unknown> = { rig, hat: part('hat'), coat: part('coat'), hand };
const list: AssetList = {
  frames: {},
  atlases: {},
  files: { 'json:rig/girl': 'rig', 'skeleton:hat': 'hat', 'skeleton:coat': 'coat', 'skeleton:hand': 'hand' },
};
// These names must equal what the loader makes of the atlas urls: "part/hat/small.0a1b2c3d.webp"
// becomes "part/hat/small".
for (const name of ['hat', 'coat']) {
  for (const [size, scale] of [
    ['small', 0.8],
    ['large', 1.6],
  ] as const) {
    list.atlases[`part/${name}/${size}`] = sheet(name, size, scale);
    list.frames[`part/${name}/${size}`] = {
      atlas: `part/${name}/${size}`,
      rect: [0, 0, 64, 64],
      size: [64, 64],
    };
  }
}

/**
 * One load can lead to the next, file to rig to pictures, so waiting and delivering take turns for
 * several rounds.
 */
const settle = async () => {
  for (let i = 0; i < 5; i++) {
    await new Promise((done) => setImmediate(done));
    while (assets.deliver());
  }
};
const load = async (path: string): Promise<SkeletonData> => {
  let data: SkeletonData | null = null;
  assets.load(path, 'skeleton', (_, asset) => {
    data = asset;
  });
  await settle();
  return data!;
};
const inMemory = () => Object.keys(list.frames).filter((path) => assets.get(path, 'frame'));

let pieces: DrawPiece[];
let stage: Node;
beforeEach(() => {
  const draw = new Proxy(
    {},
    { get: (_, name) => (name === 'pieces' ? (all: DrawPiece[]) => (pieces = all) : () => {}) },
  );
  setDrawer({ node: () => DRAWS_NOTHING, skeleton: () => draw } as unknown as Drawer);
  // A picture's url is not in `files` and gives empty bytes, which is enough because the stubbed
  // decoder ignores its input.
  setFetch(async (url) => new TextEncoder().encode(JSON.stringify(files[url])));
  // with this, pictures are decoded after the call, as in a page
  vi.stubGlobal('createImageBitmap', async () => ({ width: 64, height: 64 }));
  assets.init(list, '');
  world.clear();
  stage = new Node('stage');
  world.run(stage);
});
afterEach(() => {
  world.clear();
  assets.reset();
  vi.unstubAllGlobals();
  setFetch(null);
  setDrawer(null);
});

/**
 * The scale is set before the node enters the stage, since the figure measures itself on entering
 * and then only every 20 frames.
 */
const wear = (data: SkeletonData, scale: number): Skeleton => {
  const skeleton = new Node(data.path).addComponent(Skeleton);
  skeleton.skeletonData = data;
  skeleton.rebuild();
  skeleton.node.scale = scale;
  stage.addChild(skeleton.node);
  runFrame(0);
  return skeleton;
};

test('a small figure uses small pictures; a large one gets large ones, also for later clothes', async () => {
  const hat = await load('hat');
  expect(inMemory()).toEqual(['part/hat/small']);
  wear(hat, 0.5);
  await settle();
  expect(pieces[0]!.frame.texture.scale).toBe(0.8);
  expect(inMemory()).toEqual(['part/hat/small']);

  // With view scale and pixel ratio at 1, the small sheet serves up to 0.8 * 1.25 = 1, so 1.4 asks
  // for the large one.
  const near = wear(hat, 1.4);
  expect(pieces[0]!.frame.texture.scale).toBe(0.8);
  await settle();
  expect(pieces[0]!.frame).toMatchObject({
    texture: { scale: 1.6 },
    rect: [2, 2, 16, 16],
    size: { width: 10 },
  });
  // `near` is still on the stage and counts as a close-up on the shared rig, so the coat's large
  // picture is loaded along with its small one.
  const coat = await load('coat');
  expect(inMemory()).toContain('part/coat/large');
  wear(coat, 1.4);
  expect(pieces[0]!.frame.texture.scale).toBe(1.6);
  expect(coat.rig).toBe(hat.rig);
  near.node.destroy();
});

test('a figure whose large pictures were released shows the small ones until they are back', async () => {
  const { node } = wear(await load('hat'), 1.4);
  await settle();
  expect(pieces[0]!.frame.texture.scale).toBe(1.6);
  // Leaving the scene resets the chosen size, so coming back measures again and requests the large
  // sheet anew.
  node.removeFromParent();
  assets.release('part/hat/large', 'frame');
  stage.addChild(node);
  expect(pieces[0]!.frame.texture.scale).toBe(0.8);
  await settle();
  expect(pieces[0]!.frame.texture.scale).toBe(1.6);
});

test('a figure with a rig of its own shows ordinary pictures and leaves out one that is missing', async () => {
  const error = console.error;
  const told: string[] = [];
  console.error = (...words) => told.push(words.join(' '));
  const data = await load('hand');
  console.error = error;
  expect(told).toEqual(['asset frame:gone: not on the list']);
  const skeleton = wear(data, 1);
  expect(pieces).toMatchObject([{ frame: { path: 'part/hat/small' }, width: 64, height: 64 }]);
  const other = wear(await load('coat'), 1);
  // Both slots are called "root" after their bone; the first one found, the hat's, gets the coat.
  skeleton.setAttachment('root', other.getAttachment('root'));
  expect(pieces).toMatchObject([{ frame: { path: 'coat' }, width: 10 }]);
  skeleton.setToSetupPose();
  expect(pieces).toMatchObject([{ frame: { path: 'part/hat/small' } }]);
});
