import { readFileSync } from 'node:fs';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { DRAWS_NOTHING } from '#harness/drawing';
import { bentRow, matrices, poseAt } from '../../../content/doll/doll.mjs';
import { Skeleton } from '../animation';
import { type BoneData, PER_BONE, type RigData } from '../animation/Rig';
import { rigOf, SkeletonData } from '../animation/SkeletonData';
import type { SpriteFrame } from '../assets/types';
import { type Drawer, type DrawPiece, setDrawer } from '../draw';
import { Node } from '../scene/Node';
import { world } from '../scene/world';
import { placeRow, rowsOf } from './bend';

const girl: RigData = JSON.parse(readFileSync('content/doll/rig.json', 'utf8'));
const frame = { size: { width: 50, height: 460 }, texture: {} } as SpriteFrame;
const sock = { bone: 'legR', frame: 'sock', x: 22, y: 240 };
/**
 * Reaches from 350 to 450, above the sock's bend, which ends at 240 + 52 = 292; so it stays stiff.
 */
const hem = { ...sock, y: 400, height: 100 };
const [TOP, BOTTOM] = [230, -230];

let pieces: DrawPiece[];
let shown: Float32Array;
let stage: Node;
beforeEach(() => {
  const draw = {
    ...{ pieces: (all: DrawPiece[]) => (pieces = all), pose: (all: Float32Array) => (shown = all) },
    ...{ visible() {}, box() {}, tint() {}, material() {}, free() {} },
  };
  setDrawer({ node: () => DRAWS_NOTHING, skeleton: () => draw } as unknown as Drawer);
  world.clear();
  stage = new Node('stage');
  world.run(stage);
});
afterEach(() => {
  world.clear();
  setDrawer(null);
});

const dressed = (): Skeleton => {
  // The hem comes first and takes one matrix, so the sock's two begin at float 6.
  const figure = { rig: girl, pieces: [hem, sock] };
  const skeleton = new Node('girl').addComponent(Skeleton);
  skeleton.skeletonData = SkeletonData.ofFigure('girl', rigOf(girl), figure, new Map([['sock', frame]]));
  skeleton.rebuild();
  stage.addChild(skeleton.node);
  return skeleton;
};
/** Where a point of the sock is, with the matrices of the hem before its own. */
const place = (x: number, y: number): [x: number, y: number] => {
  const row = new Float32Array(4);
  placeRow(row, shown, 6, y, pieces[1]!.bend);
  return [row[0]! + row[2]! * x, row[1]! + row[3]! * x];
};

test('only what reaches below the knee bends, and it is cut where it does', () => {
  dressed();
  expect(pieces.map(({ bend }) => bend)).toEqual([undefined, { x: -3, y: 10, reach: 42 }]);
  // Six numbers for the stiff hem and twelve for the sock, which needs thigh and shin.
  expect(shown).toHaveLength(18);
  expect(rowsOf(TOP, BOTTOM)).toEqual([TOP, BOTTOM]);
  // The bend goes from 10 + 42 to 10 - 42 in six steps of 14; the picture's own edges come first
  // and last.
  expect(rowsOf(TOP, BOTTOM, pieces[1]!.bend)).toEqual([TOP, 52, 38, 24, 10, -4, -18, -32, BOTTOM]);
  // a boot that begins within the bend
  expect(rowsOf(0, -200, pieces[1]!.bend)).toEqual([0, -4, -18, -32, -200]);
});

test('a leg that does not bend looks like one picture, however it is turned and stretched', () => {
  const skeleton = dressed();
  const leg = skeleton.findBone('legR')!;
  leg.rotation = 20;
  skeleton.puppet.set(leg.index * PER_BONE + 4, 0.9);
  skeleton.tick(0);
  // The thigh's matrix alone: while the knee is straight, mixing it with the shin's must give the
  // same points as this one does.
  const [a, b, c, d, tx, ty] = shown.subarray(6, 12) as unknown as number[];
  for (const x of [-25, 25])
    for (let y = BOTTOM; y <= TOP; y += 20) {
      const [px, py] = place(x, y);
      expect(px).toBeCloseTo(a! * x + c! * y + tx!, 3);
      expect(py).toBeCloseTo(b! * x + d! * y + ty!, 3);
    }
});

test('the bend keeps its width, and joins thigh and shin without a step', () => {
  const skeleton = dressed();
  skeleton.findBone('shinR')!.rotation = 80;
  skeleton.tick(0);
  // Going down one by one passes both ends of the bend, at 52 and -32, where a step would show.
  let last = place(0, TOP);
  for (let y = TOP - 1; y >= BOTTOM; y--) {
    const [left, middle, right] = [place(-15, y), place(0, y), place(15, y)];
    // Points 30 apart across the picture must stay so; merely mixing two turned matrices would
    // make the knee thinner.
    expect(Math.hypot(right[0] - left[0], right[1] - left[1])).toBeCloseTo(30, 2);
    // Rows 1 apart may spread a little within the bend, but no jump is let through.
    expect(Math.hypot(middle[0] - last[0], middle[1] - last[1])).toBeLessThan(1.2);
    last = middle;
  }
});

test.each(Object.keys(girl.moves))('in %s legs bend as they are drawn in still pictures', (name) => {
  const skeleton = dressed();
  skeleton.setAnimation(0, name, false);
  const knee = girl.bones.find((bone) => bone.name === 'shinR') as Required<BoneData>;
  // The first round looks at time 0, before any tick; the tick at the end of each round keeps the
  // skeleton level with `time`.
  for (let time = 0; time < girl.moves[name]!.time; time += 0.1) {
    const drawn = matrices(poseAt(name, time)) as Record<string, number[]>;
    for (let y = BOTTOM; y <= TOP; y += 23) {
      // Still pictures count heights downwards from 900: the sock's top, 240 + 230, lies at 430
      // there.
      const { at, way } = bentRow(drawn.legR, drawn.shinR, knee, 900 - (sock.y + y));
      // -3 is the bend's x, so this follows the line through the knee.
      const [x, up] = place(-3, y);
      expect(x).toBeCloseTo(at[0]! - 300, 1);
      expect(up).toBeCloseTo(900 - at[1]!, 1);
      // 97 is 100 to the right of -3, so the difference is a hundred times the row's direction.
      const [aside, rise] = place(97, y);
      expect(aside - x).toBeCloseTo(way[0]! * 100, 1);
      expect(rise - up).toBeCloseTo(-way[1]! * 100, 1);
    }
    skeleton.tick(0.1);
  }
});
