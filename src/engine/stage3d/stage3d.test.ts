/*
 * Checks the stage on a real node tree: where figures appear on the canvas, what rays meet, which
 * camera counts, how clips move bones and what drawing is told. Each test starts with a new scene
 * that has a root, a content node and a camera, after one frame has run. Tests about drawing put
 * in a drawer that records its calls and remove it at the end, because the drawer is shared by the
 * whole module.
 */
import { beforeEach, describe, expect, onTestFinished, test } from 'vitest';
import { DRAWS_NOTHING } from '#harness/drawing';
import { runFrames } from '#harness/engine';
import gugu from '../../../content/models/gugu.mjs';
import { runFrame } from '../loop';
import { Color, type Point3 } from '../math';
import { Node } from '../scene/Node';
import { view } from '../scene/view';
import { world } from '../scene/world';
import { Camera, ModelPlayer, rayHits, StageSpace, toStage } from '.';
import { type DrawModel, type StageCamera, setStageDrawer } from './draw';
import { type ModelFile, readModel } from './model';
import { spaceMatrix } from './space';

let root: Node;
let content: Node;
let eye: Node;
let camera: Camera;
/**
 * The default size of 0 keeps a node out of `rayHits`, which passes over nodes without width or
 * height.
 */
const put = (parent: Node, name: string, at: Partial<Point3> = {}, size = 0): Node => {
  const node = new Node(name);
  node.setPosition(at.x ?? 0, at.y ?? 0, at.z ?? 0);
  node.setContentSize(size, size);
  parent.addChild(node);
  return node;
};
/**
 * Allows each number a small error, so that a whole point or matrix can be compared with one
 * `toEqual`.
 */
const near = (p: object) => Object.fromEntries(Object.entries(p).map(([k, v]) => [k, expect.closeTo(v, 3)]));

beforeEach(() => {
  world.clear();
  view.setDesign({ width: 576, height: 1024 }, { fitWidth: true, fitHeight: true });
  view.setScreen({ width: 576, height: 1024 });
  const scene = new Node('main');
  world.run(scene);
  root = put(scene, 'Stage3DRoot');
  root.addComponent(StageSpace);
  content = put(root, 'Stage3DRootContent');
  content.addComponent(StageSpace);
  eye = put(root, 'camera');
  eye.is3D = true;
  camera = eye.addComponent(Camera);
  runFrame(0);
});

describe('a figure on the stage', () => {
  test.each([
    ['576 x 1024', 576, 1024],
    ['a tall phone', 576, 1300],
  ])('has its own size at z 0 on %s, and half of it twice as far away', (_, width, height) => {
    view.setDesign({ width: 576, height: 1024 }, { fitWidth: true, fitHeight: false });
    view.setScreen({ width, height });
    // The layout phase aligns the camera with the new screen; `eye.z` is read below.
    runFrame(0);
    const figure = put(content, 'figure', { x: 100, y: -50 });
    const hand = put(figure, 'hand', { x: 10 });
    const [x, y] = [view.width / 2, view.height / 2];
    expect(figure.worldMatrix()).toEqual(near({ a: 1, b: 0, c: 0, d: 1, tx: x + 100, ty: y - 50 }));
    expect(hand.toWorld()).toEqual(near({ x: x + 110, y: y - 50 }));
    // The figure is now 2 * `eye.z` away from the camera instead of `eye.z`. Its size and its
    // offset from the middle are both halved: 100 becomes 50 and -50 becomes -25.
    figure.z = -eye.z;
    expect(figure.worldMatrix()).toEqual(near({ a: 0.5, b: 0, c: 0, d: 0.5, tx: x + 50, ty: y - 25 }));
    // Behind the camera, and so nearer than `NEAR`: `project` then enlarges by 0 instead of
    // mirroring the figure.
    figure.z = eye.z + 1;
    expect(figure.worldMatrix().a).toBe(0);
  });

  test('faces a camera that turns and moves, and grows with what it stands on', () => {
    camera.alignWithScreen = false;
    eye.eulerAngles = { x: 0, y: 4, z: 0 };
    eye.x = 30;
    content.setScale(2);
    const figure = put(content, 'figure', { x: 15 });
    runFrame(0);
    const { a, b, c, d, tx } = figure.worldMatrix();
    // Only turns around z reach the flat matrix, so the camera's turn around y must not skew the
    // figure.
    expect([b, c]).toEqual([0, 0]);
    expect(a).toBe(d);
    // The figure's x of 15 is doubled by its parent to 30, exactly in front of the unturned
    // camera. Turned by 4 degrees, the camera measures a depth shorter by the cosine, which
    // enlarges the figure by 1 / cos on top of the scale of 2.
    expect(a).toBeCloseTo(2 / Math.cos((4 * Math.PI) / 180), 3);
    // A positive turn around y makes the camera look to the left, so the figure moves right of the
    // middle, 576 / 2 = 288.
    expect(tx).toBeGreaterThan(288);
  });
});

test.each([
  ['at rest', { x: 0, y: 0, z: 886.8 }, { x: 0, y: 0, z: 0 }, 60],
  ['over the road', { x: 182.543, y: 373.285, z: 990.177 }, { x: -20, y: 14.4, z: 0 }, 44],
])('screenPoint and ray lead to the screen and back: %s', (_, at, turn, fov) => {
  camera.alignWithScreen = false;
  camera.fov = fov;
  eye.position = at;
  eye.eulerAngles = turn;
  for (const point of [
    { x: 0, y: 0, z: 0 },
    { x: 120, y: -80, z: 200 },
    { x: -300, y: 40, z: -8000 },
  ]) {
    // The ray's direction has length 1, so the straight distance from the camera leads back to the
    // very point.
    const distance = Math.hypot(point.x - at.x, point.y - at.y, point.z - at.z);
    const ray = toStage.ray(eye, toStage.screenPoint(eye, point));
    expect(toStage.pointAt(ray, distance)).toEqual(near(point));
  }
});

test('a ray names the nodes it goes through, the nearest first, and no others', () => {
  put(content, 'far', { z: -200 }, 100);
  const plane = put(content, 'CC_node3DPlane', { z: 100 }, 100);
  put(content, 'beside', { x: 200 }, 100);
  put(content, 'off', {}, 100).active = false;
  // The camera stands at z 887 or so, which puts this node behind it: the distance is negative and
  // `cross` drops it.
  put(content, 'behind', { z: 2000 }, 100);
  // In the middle of the canvas, but directly below the scene, where no node above it makes space.
  put(world.scene!, 'screen', { x: 288, y: 512 }, 100);
  const ray = toStage.ray(eye, { x: 288, y: 512 });
  const hits = () => rayHits(ray).map(({ node, distance }) => [node.name, Math.round(distance)]);
  // Counted from the camera at z 886.8: 886.8 - 100 is rounded to 787, and 886.8 + 200 to 1087.
  expect(hits()).toEqual([
    ['CC_node3DPlane', 787],
    ['far', 1087],
  ]);
  // a floor seen from the edge is not hit
  plane.eulerAngles = { x: -90, y: 0, z: 0 };
  // The ray now runs within the rectangle's plane, so it comes no nearer to it along z and `cross`
  // answers null.
  expect(hits()).toEqual([['far', 1087]]);
});

test('the camera of the stage is the first one marked 3D', () => {
  const flat = put(root, 'capture').addComponent(Camera);
  expect([Camera.all.length, Camera.stage]).toEqual([2, camera]);
  // The camera left over isn't marked 3D, so it doesn't step in for the stage.
  eye.active = false;
  expect([Camera.all, Camera.stage]).toEqual([[flat], null]);
});

test('drawing hears of the camera when the stage is seen differently, and only then', () => {
  const told: StageCamera[] = [];
  setStageDrawer({
    model: () => DRAWS_NOTHING,
    prepare: async () => {},
    // The matrix is copied because a place keeps one array and overwrites it; a kept reference
    // would show later numbers.
    camera: (seen) => void told.push({ ...seen!, matrix: [...(seen!.matrix as Float32Array)] }),
    light: () => {},
  });
  onTestFinished(() => setStageDrawer(null));
  camera.alignWithScreen = false;
  const second = put(content, 'second', { x: 40, z: 300 });
  second.is3D = true;
  second.addComponent(Camera).alignWithScreen = false;
  // The steps build on each other, and each must be reported once in three frames: not missed, and
  // not repeated while nothing moves.
  const changes: [string, () => void][] = [
    ['at first', () => {}],
    ['moved', () => (eye.z = 500)],
    ['turned above', () => (root.eulerAngles = { x: 0, y: 20, z: 0 })],
    ['another parent', () => second.addChild(eye)],
    ['a taller screen', () => view.setScreen({ width: 576, height: 1300 })],
    ['another lens', () => (camera.fov = 40)],
    ['another camera', () => (eye.is3D = false)],
  ];
  view.setDesign({ width: 576, height: 1024 }, { fitWidth: true, fitHeight: false });
  for (const [name, change] of changes) {
    change();
    const before = told.length;
    for (let i = 0; i < 3; i++) runFrame(0);
    expect([name, told.length - before]).toEqual([name, 1]);
    const seen = told.at(-1)!;
    // `spaceMatrix` multiplies its way up through all parents afresh, so a place that missed a
    // change would show here.
    expect([name, ...(seen.matrix as number[])]).toEqual([name, ...spaceMatrix(Camera.stage!.node)]);
    // Turns the angle back into a focal length, the reverse of the formula in `showCamera`:
    // dividing by 360 instead of 180 also halves the angle.
    const far = view.height / 2 / Math.tan((seen.fov * Math.PI) / 360);
    expect([name, far]).toEqual([name, expect.closeTo(Camera.focalLength(Camera.stage!.node))]);
  }
});

test('a model moves its bones with its clips', () => {
  const model = readModel(gugu as unknown as ModelFile, new Map());
  const player = put(content, 'gugu').addComponent(ModelPlayer);
  player.model = model;
  const log: string[] = [];
  for (const type of ['lastframe', 'finished'])
    player.events.on(type, (clip: string) => log.push(`${type} ${clip}`));
  // Number 13 of a bone's 16 is its y within the model.
  const height = () => player.bones[gugu.bones.findIndex((b) => b.name === 'head') * 16 + 13]!;
  const rest = height();
  player.play('hop');
  runFrames(25 / 60);
  expect(height()).toBeGreaterThan(rest + 50);
  runFrames(30 / 60);
  expect(height()).toBeCloseTo(rest, 0);
  player.play();
  runFrames(200 / 60);
  // `hop` reports its last frame before it reports that it has finished; `idle` passes its last
  // frame here without finishing.
  expect(log).toEqual(['lastframe hop', 'finished hop', 'lastframe idle']);
});

test('a node whose class overrides eulerAngles keeps its own angles', () => {
  class Holder extends Node {
    override get eulerAngles(): Point3 {
      return { x: 0, y: 180, z: 0 };
    }
  }
  const holder = new Holder();
  content.addChild(holder);
  const figure = put(holder, 'figure', { x: 100 });
  // With the overridden angles the half turn would put the figure at x -100.
  expect(spaceMatrix(figure)[12]).toBeCloseTo(100);
});

describe('what is drawn of a model', () => {
  /** What the drawing layer was told last, and how often it got a place. */
  const watch = () => {
    const told = {
      place: [] as number[],
      places: 0,
      visible: true,
      opacity: 1,
      color: '',
      bones: [] as number[],
    };
    const drawing: DrawModel = {
      place: (matrix) => {
        // Copied, as the player passes the place's own array, which changes with the node. The
        // same goes for the bones below.
        told.place = Array.from(matrix);
        told.places++;
      },
      pose: (bones) => void (told.bones = [...bones]),
      visible: (on) => void (told.visible = on),
      opacity: (alpha) => void (told.opacity = alpha),
      tint: ({ rgb }) => void (told.color = rgb.toString(16)),
      free: () => {},
    };
    setStageDrawer({ model: () => drawing, prepare: async () => {}, camera: () => {}, light: () => {} });
    onTestFinished(() => setStageDrawer(null));
    return told;
  };
  // One bone and no clips: the pose comes from the values at rest alone.
  const BLOCK: ModelFile = {
    bones: [{ name: 'root' }],
    parts: [{ bone: 'root', solid: { kind: 'ball', radius: 1 }, color: '#ffffff' }],
  };

  test('its place is sent again only when the node or one of its parents has changed', () => {
    const told = watch();
    const holder = put(content, 'holder', { x: 5 });
    const box = put(holder, 'box', { y: 10 });
    box.addComponent(ModelPlayer).model = readModel(BLOCK, new Map());
    const other = put(root, 'other', { z: -70 });
    const changes: [string, () => void][] = [
      ['at first', () => {}],
      ['moved', () => (box.z = 3)],
      ['the root moved', () => (root.z = -400)],
      ['turned above', () => (holder.eulerAngles = { x: 10, y: 20, z: 30 })],
      ['mirrored above', () => (content.scaleX = -2)],
      ['another parent', () => other.addChild(holder)],
      ['back again', () => content.addChild(holder)],
    ];
    // Going back to an earlier parent has to count as a change, too. It does because versions are
    // never used twice, so the one remembered from the other parent can't match.
    for (const [name, change] of changes) {
      change();
      const before = told.places;
      for (let i = 0; i < 3; i++) runFrame(0);
      expect([name, told.places - before]).toEqual([name, 1]);
      expect([name, ...told.place]).toEqual([name, ...spaceMatrix(box)]);
    }
    // at rest the bone has a scale of 1
    expect([0, 5, 10].map((i) => told.bones[i])).toEqual([1, 1, 1]);
  });

  test('opacity, colour and visibility follow the node, also what changed while it was hidden', () => {
    const told = watch();
    const box = put(content, 'box');
    box.addComponent(ModelPlayer).model = readModel(BLOCK, new Map());
    const seen = () => {
      runFrame(0);
      return [told.visible, told.opacity, told.color];
    };
    // 127.5 of 255 is 0.5, which the box, itself fully opaque, takes over from its parent.
    content.opacity = 127.5;
    expect(seen()).toEqual([true, 0.5, 'ffffff']);
    box.active = false;
    // Nobody listens for the colour while the player is disabled; `onEnable` catches up by sending
    // it again.
    box.color = Color.hex('#ff0000');
    content.opacity = 255;
    // Only visibility is compared, because colour and opacity aren't sent while the box is hidden.
    expect(seen()[0]).toBe(false);
    box.active = true;
    expect(seen()).toEqual([true, 1, 'ff0000']);
    // The node stays active, but nothing above it makes space any more, so `follow` has to hide
    // the model.
    world.scene!.addChild(box);
    expect(seen()[0]).toBe(false);
    content.addChild(box);
    expect(seen()).toEqual([true, 1, 'ff0000']);
  });
});
