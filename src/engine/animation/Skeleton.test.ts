/*
 * Checks the skeleton player from the numbers of a pose up to the events a figure sends. The pose
 * tests feed a `Mix` straight to a `Rig` and compare its matrices with those of the doll's own
 * drawing code. The later ones build a `Skeleton` on a tiny rig with round numbers, let frames run
 * and look at bone values, hung nodes or a log of events. A figure from `figure` has no parent, so
 * a test has to add it to the stage before time passes for it.
 */
import { readFileSync } from 'node:fs';
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { runFrames } from '#harness/engine';
import { matrices, poseAt } from '../../../content/doll/doll.mjs';
import { Node } from '../scene/Node';
import { world } from '../scene/world';
import { Camera, StageSpace } from '../stage3d';
import type { SkeletonEvent } from './Playback';
import { Mix, Rig, type RigData } from './Rig';
import { Skeleton } from './Skeleton';
import { type FigureFile, rigOf, SkeletonData } from './SkeletonData';
import type { Sheet } from './sheets';

/**
 * The path is relative, so the tests have to run from the folder that holds `content`.
 */
const girl: RigData = JSON.parse(readFileSync('content/doll/rig.json', 'utf8'));
/**
 * Made for sums in the head: `wave` turns the arm at 90 degrees per second, `rest` holds the arm
 * at 10 degrees and the root 5 units to the side, and `still` has neither length nor keys.
 */
const small: RigData = {
  bones: [
    { name: 'root', parent: null, pivot: [0, 0] },
    { name: 'arm', parent: 'root', pivot: [10, 0] },
  ],
  moves: {
    wave: {
      time: 1,
      keys: {
        arm: {
          r: [
            [0, 0],
            [1, 90, 'lin'],
          ],
        },
      },
      events: [[0.5, 'top']],
    },
    rest: { time: 2, keys: { arm: { r: [[0, 10]] }, root: { x: [[0, 5]] } } },
    still: { time: 0, keys: {} },
  },
};
const file: FigureFile = { rig: small, pieces: [], skins: { winter: [] } };

let stage: Node;
/**
 * Each log line is the type, then the custom event or else the movement, then ' loop' if it loops:
 * 'event top' in a single `wave`, 'event top loop' in a looping one.
 */
const figure = (data = small): { skeleton: Skeleton; log: string[] } => {
  const skeleton = new Node('figure').addComponent(Skeleton);
  skeleton.skeletonData = SkeletonData.ofFigure('figure', rigOf(data), { ...file, rig: data }, new Map());
  const log: string[] = [];
  for (const type of ['start', 'end', 'complete', 'event']) {
    skeleton.events.on(type, (e: SkeletonEvent) =>
      log.push(`${type} ${e.event ?? e.animation}${e.loop ? ' loop' : ''}`),
    );
  }
  skeleton.rebuild();
  return { skeleton, log };
};
// Each test gets an empty world and a new stage, so no figure of an earlier test plays on.
beforeEach(() => {
  world.clear();
  stage = new Node('stage');
  world.run(stage);
});

describe('poses', () => {
  const rig = new Rig(girl);
  const mix = new Mix();

  test.each(Object.keys(girl.moves))('%s moves each bone as the doll was drawn', (name) => {
    const movement = rig.movements.get(name)!;
    for (let time = 0; time <= movement.duration; time += 0.07) {
      mix.clear();
      mix.add(movement, time, 1, true);
      const pose = rig.pose(mix);
      // The mix rounds times to 0.1 ms, so the drawing code is given the rounded time out of the
      // mix (its second number), not `time` itself.
      const drawn = matrices(poseAt(name, mix.numbers[1]!)) as Record<string, number[]>;
      rig.bones.forEach(({ name: bone, x, y }, i) => {
        const [a, b, c, d, tx, ty] = pose.matrices.subarray(i * 6, i * 6 + 6) as unknown as number[];
        // The rig's origin lies at (300, 900) in the frame, so a pivot at (10, 50) is drawn at
        // (310, 850).
        const [A, B, C, D, E, F] = drawn[bone]!;
        // pictures count y downwards from the top left of the frame
        const [px, py] = [300 + x, 900 - y];
        // The translations can't be compared directly, as the two systems have different origins.
        // Both matrices move the bone's pivot instead, and the drawn result is turned back into
        // rig units.
        expect(a! * x + c! * y + tx!).toBeCloseTo(A! * px + C! * py + E! - 300, 2);
        expect(b! * x + d! * y + ty!).toBeCloseTo(900 - (B! * px + D! * py + F!), 2);
        // Flipping the y axis changes the sign of b and c but leaves a and d as they are.
        [A!, -B!, -C!, D!].forEach((n, k) => expect([a, b, c, d][k]).toBeCloseTo(n, 3));
      });
    }
  });

  test('a bone pressed nearly flat disappears, so that no open eye shows over its closed lid', () => {
    const eyes = rig.boneIndex('eyes');
    // Works out the rest pose, as the mix is empty, with only the `sy` of the eyes replaced (the
    // fifth of five values). The length of the matrix's second column is then the height that is
    // left: 0.5 stays 0.5, while 0.19 is below the limit of 0.2 and becomes 0.
    const heightAt = (sy: number) => {
      const pose = rig.makePose();
      const own = new Float32Array(pose.values.length).fill(Number.NaN);
      own[eyes * 5 + 4] = sy;
      mix.clear();
      rig.work(pose, mix, own);
      return Math.hypot(pose.matrices[eyes * 6 + 2]!, pose.matrices[eyes * 6 + 3]!);
    };
    expect([heightAt(0.19), heightAt(0), heightAt(1)]).toEqual([0, 0, 1]);
    expect(heightAt(0.5)).toBeCloseTo(0.5);
  });

  test('the parts of a doll share one pose, which other dolls do not disturb', () => {
    // Refills the same mix on each call. That does no harm to kept poses, because the rig compares
    // against its own copy.
    const at = (time: number) => {
      mix.clear();
      mix.add(rig.movements.get('mov_3')!, time, 1, true);
      return mix;
    };
    const first = rig.pose(at(0.5));
    // Copied, because the rig writes later poses into the same arrays.
    const seen = [...first.matrices];
    const { stamp } = first;
    expect(rig.pose(at(0.5))).toBe(first);
    // more poses than the rig remembers
    for (let i = 0; i < 40; i++) rig.pose(at(i / 40 + 0.001));
    // The 40 poses lie at 0.001, 0.026 and so on up to 0.976. None hits 0.5, and together they
    // overwrite all 24 places, so this pose is worked out anew: equal numbers, but a new stamp.
    const again = rig.pose(at(0.5));
    expect([...again.matrices]).toEqual(seen);
    expect(again.stamp).not.toBe(stamp);
  });
});

describe('playing', () => {
  test('a queue plays each movement once, loops the last and sends events on the way', () => {
    const { skeleton, log } = figure();
    stage.addChild(skeleton.node);
    skeleton.setAnimation(0, 'wave', false);
    skeleton.addAnimation(0, 'rest', true);
    runFrames(0.99);
    expect(log).toEqual(['start wave', 'event top']);
    runFrames(0.02);
    expect(log.slice(2)).toEqual(['complete wave', 'end wave', 'start rest loop']);
    // `rest` lasts 2 seconds, so its rounds end about 2 and 4 seconds after it started.
    runFrames(4);
    expect(log.slice(5)).toEqual(['complete rest loop', 'complete rest loop']);
    skeleton.setAnimation(0, 'wave', false);
    // Three times the length of `wave`, yet it completes once. With nothing queued behind it, it
    // stays on the track and sends no 'end'.
    runFrames(3);
    expect(log.slice(7)).toEqual(['end rest loop', 'start wave', 'event top', 'complete wave']);
  });

  test('a movement queued behind a loop waits for the end of the round, then for its delay', () => {
    const { skeleton, log } = figure();
    stage.addChild(skeleton.node);
    skeleton.setAnimation(0, 'wave', true);
    runFrames(1.5);
    // At 1.5 seconds the loop is in its second round, which ends at 2; with the delay, `rest` is
    // due at 2.5. The checks at 2.45 and 2.55 lie on either side of that.
    skeleton.addAnimation(0, 'rest', false, 0.5);
    runFrames(0.95);
    expect(skeleton.getCurrent(0)!.movement.name).toBe('wave');
    runFrames(0.1);
    expect(skeleton.getCurrent(0)!.movement.name).toBe('rest');
    expect(log.filter((line) => line.startsWith('complete'))).toEqual([
      'complete wave loop',
      'complete wave loop',
    ]);
  });

  test('a listener may play something else, and a movement without length is complete at once', () => {
    const { skeleton, log } = figure();
    stage.addChild(skeleton.node);
    skeleton.events.on(
      'complete',
      (e: SkeletonEvent) => e.animation === 'wave' && skeleton.setAnimation(0, 'still', true),
    );
    // `rest` is due at 1 second, the very moment `wave` completes. The listener puts `still` on
    // the track first, which drops the queue, so `rest` never appears in the log. `still`
    // completes only once although it loops.
    skeleton.setAnimation(0, 'wave', true);
    skeleton.addAnimation(0, 'rest', true);
    runFrames(2);
    expect(log.slice(2)).toEqual([
      'complete wave loop',
      'end wave loop',
      'start still loop',
      'complete still loop',
    ]);
  });

  test('two movements blend for exactly the time set for the pair; all others change at once', () => {
    const { skeleton } = figure();
    stage.addChild(skeleton.node);
    skeleton.setMix('wave', 'rest', 0.2);
    const arm = skeleton.findBone('arm')!;
    const root = skeleton.findBone('root')!;
    skeleton.setAnimation(0, 'wave', false);
    runFrames(1);
    expect(arm.rotation).toBeCloseTo(90);
    skeleton.setAnimation(0, 'rest', true);
    // The blend has only begun: the share of `rest` is 0, so the arm still shows the end of
    // `wave`.
    expect(arm.rotation).toBeCloseTo(90);
    runFrames(0.1);
    // Halfway, the arm is at 90 + (10 - 90) * 0.5 = 50. `wave` doesn't move the root, which
    // therefore blends from its rest value: 0 + 5 * 0.5 = 2.5.
    expect([arm.rotation, root.x]).toEqual([expect.closeTo(50, 3), expect.closeTo(2.5, 3)]);
    runFrames(0.1);
    expect([arm.rotation, root.x]).toEqual([10, 5]);
    skeleton.setAnimation(0, 'wave', false);
    // The mix was set from `wave` to `rest` only. The way back has none, so the arm jumps to the
    // first key.
    expect(arm.rotation).toBe(0);
  });

  test('a skeleton stands still while it is paused, slowed to nothing or outside the scene', () => {
    const { skeleton } = figure();
    skeleton.setAnimation(0, 'wave', true);
    const arm = skeleton.findBone('arm')!;
    runFrames(0.5);
    expect(arm.rotation).toBe(0);
    stage.addChild(skeleton.node);
    // Thirty seconds at this speed come to 0.00003, which the mix rounds to 0, so the arm stays at
    // exactly 0.
    skeleton.timeScale = 0.000001;
    runFrames(30);
    expect(arm.rotation).toBe(0);
    skeleton.timeScale = 1;
    runFrames(0.5);
    skeleton.paused = true;
    runFrames(0.2);
    expect(arm.rotation).toBeCloseTo(45);
  });
});

test('a bone turned by code carries the nodes that hang on it, until setToSetupPose puts it back', () => {
  const { skeleton } = figure();
  stage.addChild(skeleton.node);
  const hung = skeleton.boneNode('arm')!;
  expect(skeleton.boneNode('arm')).toBe(hung);
  expect({ x: hung.x, y: hung.y, angle: hung.angle }).toEqual({ x: 10, y: 0, angle: 0 });
  skeleton.findBone('root')!.rotation = 90;
  skeleton.setAnimation(0, 'wave', true);
  runFrames(0.5);
  // The root's 90 degrees carry the arm's pivot from (10, 0) to (0, 10), and add to the 45 that
  // `wave` has reached by then.
  expect([hung.x, hung.y, hung.angle].map((n) => Math.round(n))).toEqual([0, 10, 135]);
  skeleton.setToSetupPose();
  runFrames(1 / 60);
  // Rounding a tiny negative number gives -0, which `toEqual` tells apart from 0; adding 0 turns
  // it into 0.
  expect([hung.x, hung.y].map((n) => Math.round(n) + 0)).toEqual([10, 0]);
  expect(skeleton.findBone('leg')).toBeNull();
});

test('unknown names throw while a skeleton is set up; later they are only reported', () => {
  const { skeleton } = figure();
  skeleton.defaultAnimation = 'fly';
  expect(() => skeleton.rebuild()).toThrow('figure has no movement "fly"');
  skeleton.defaultAnimation = '';
  skeleton.defaultSkin = 'summer';
  expect(() => skeleton.rebuild()).toThrow('figure has no skin "summer"');
  expect(() => new Node().addComponent(Skeleton).rebuild()).toThrow('no data');
  // Keeps the expected messages out of the test output and counts them.
  const report = vi.spyOn(console, 'error').mockImplementation(() => {});
  expect(skeleton.setAnimation(0, 'fly', true)).toBeNull();
  skeleton.setSkin('summer');
  expect(report).toHaveBeenCalledTimes(2);
  report.mockRestore();
});

// `put` changes the surroundings of a figure that already stands in the scene. In the nested case
// the stage is scaled by 0.5 and the holder by 2, which cancel out, so the small pictures are
// enough.
test.each<[where: string, closeUps: number, put: (holder: Node) => void]>([
  ['in its own size', 0, () => {}],
  ['in a larger node', 1, (holder) => (holder.scale = 2)],
  ['in a larger node that mirrors it', 1, (holder) => holder.setScale(-2, 2)],
  ['in a larger node within a smaller one', 0, (holder) => (holder.scale = 1 / (stage.scale = 0.5))],
  ['on the stage', 0, () => stage.addComponent(StageSpace)],
  [
    'on the stage, near the camera',
    1,
    (holder) => {
      stage.addComponent(StageSpace);
      holder.z = Camera.focalLength(null) / 2;
    },
  ],
])('a figure %s: %i with larger pictures', (_, closeUps, put) => {
  const { skeleton } = figure();
  const { path, rig, skins } = skeleton.skeletonData!;
  // Stand for pictures in normal and double size, both marked as loaded, so that there is a larger
  // set to change to.
  const sheets = [1, 2].map((scale) => ({ scale, isHere: true, texture: null }) as Sheet);
  skeleton.skeletonData = new SkeletonData(path, rig, skins, sheets);
  skeleton.rebuild();
  const holder = stage.addChild(new Node('holder'));
  holder.addChild(skeleton.node);
  expect(rig.closeUps).toBe(0);
  put(holder);
  runFrames(0.5);
  expect(rig.closeUps).toBe(closeUps);
  skeleton.node.removeFromParent();
  // The figure has to leave the count as soon as it leaves the scene; no frame runs in between.
  expect(rig.closeUps).toBe(0);
});
