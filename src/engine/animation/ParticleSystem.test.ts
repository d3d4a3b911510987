/*
 * Checks particle systems by the number of living particles, the 'finished' event and the
 * positions handed to the drawing. Most tests put a system on a running stage and let frames pass;
 * one steps an emitter by hand to get exact values. Chance is seeded before each test and reset
 * afterwards, so that random lives and directions come out the same in every run.
 */
import { readFileSync } from 'node:fs';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { DRAWS_NOTHING } from '#harness/drawing';
import { runFrames } from '#harness/engine';
import { type Drawer, setDrawer } from '../draw';
import { Node } from '../scene/Node';
import { world } from '../scene/world';
import { setChance } from '../time/chance';
import { seededChance } from '../time/scripted';
import { ParticleSystem, PositionType } from './ParticleSystem';
import { type EmitterFile, ParticleEmitter } from './particles';

/**
 * Uses `stage`, so it can be called only once `beforeEach` has run.
 */
const system = (...files: EmitterFile[]): ParticleSystem => {
  const particles = new Node('sparkle').addComponent(ParticleSystem);
  particles.file = { emitters: files.map((file) => ({ file, frame: null })) };
  stage.addChild(particles.node);
  return particles;
};
const nothing = () => {};
/**
 * A drawing that ignores everything; `points` is left for the test to supply.
 */
const empty = {
  box: nothing,
  tint: nothing,
  visible: nothing,
  material: nothing,
  look: nothing,
  free: nothing,
};

let stage: Node;
beforeEach(() => {
  setChance(seededChance(3));
  world.clear();
  stage = new Node('stage');
  world.run(stage);
});
afterEach(() => setChance(null));

test('a system that has ended says so once, and removes its node only with autoRemoveOnFinish', () => {
  const particles = system({ frame: '', duration: 0.5, rate: 20, life: 0.5, size: 10 });
  let finished = 0;
  particles.events.on('finished', () => finished++);
  runFrames(0.5);
  // 20 per second for 0.5 seconds. The last ones are born near 0.5 and live until about 1, so at
  // 0.9 emission is over but 'finished' has to wait.
  expect(particles.particleCount).toBe(10);
  runFrames(0.4);
  expect([finished, particles.particleCount > 0]).toEqual([0, true]);
  runFrames(0.2);
  expect({ finished, particleCount: particles.particleCount, isValid: particles.node.isValid }).toEqual({
    finished: 1,
    particleCount: 0,
    isValid: true,
  });
  particles.reset();
  particles.autoRemoveOnFinish = true;
  runFrames(1.1);
  expect([finished, particles.node.isValid]).toEqual([2, false]);
});

test('an endless system ends when it is stopped, and reset() starts it anew', () => {
  const particles = system({ frame: '', rate: 60, life: [0.2, 0.4], size: 10 });
  runFrames(5);
  expect(particles.duration).toBe(Infinity);
  const steady = particles.particleCount;
  // At 60 per second, lives of 0.2 to 0.4 seconds keep between 12 and 24 particles alive.
  expect(steady).toBeGreaterThan(10);
  expect(steady).toBeLessThan(26);
  particles.stop();
  // Longer than the longest life, so none can be left.
  runFrames(0.5);
  expect(particles.particleCount).toBe(0);
  particles.reset();
  runFrames(0.1);
  expect(particles.particleCount).toBe(6);
});

test('a particle moves, grows, turns and changes its colour as its file says', () => {
  const emitter = new ParticleEmitter(
    {
      frame: '',
      duration: 0.1,
      bursts: [[0, 1]],
      life: 1,
      speed: 100,
      angle: 0,
      spread: 0,
      gravity: [0, -10],
      size: 20,
      grow: 3,
      spin: 90,
      colors: [
        [0, '#ff0000'],
        [1, '#00ff0000'],
      ],
    },
    null,
  );
  const white = { r: 255, g: 255, b: 255, a: 255 } as never;
  // The particle is born in this step and ages only in the 50 after it, to 0.5 of its 1 second.
  emitter.step(0.1, white);
  for (let i = 0; i < 50; i++) emitter.step(0.01, white);
  emitter.draw();
  const [x, y, size, angle, ...color] = emitter.points;
  // y is -1.275 and not the -1.25 of the exact formula, since speed changes before place in each
  // step: 0.001 * (1 + 2 + ... + 50). Size is halfway from 20 to three times 20.
  expect([x, y, size, angle]).toEqual([50, -1.275, 40, 45].map((n) => expect.closeTo(n, 2)));
  expect(color.slice(0, 4)).toEqual([0.5, 0.5, 0, 0.5].map((n) => expect.closeTo(n, 3)));
});

test.each([
  ['free particles stay where they are', PositionType.FREE, [-40, -100]],
  ['relative particles move with the parent', PositionType.RELATIVE, [-40, 0]],
  ['grouped particles move with the node', PositionType.GROUPED, [0, 0]],
])('%s when the node and its parent move', (_, type, place) => {
  let seen: number[] = [];
  const points = (_: number, values: Float32Array) => {
    // `subarray` is only a view, so the spread keeps a copy of the first particle's x and y.
    seen = [...values.subarray(0, 2)];
  };
  // Needed only while `system` runs: the drawing made there goes on receiving points after the
  // drawer is taken away.
  setDrawer({ node: () => DRAWS_NOTHING, particles: () => ({ ...empty, points }) } as unknown as Drawer);
  const carrier = new Node('carrier');
  stage.addChild(carrier);
  const particles = system({ frame: '', duration: 0.1, bursts: [[0, 1]], life: 9, size: 1 });
  setDrawer(null);
  particles.positionType = type;
  carrier.addChild(particles.node);
  // The first frame records the place that later movement is measured from, so the nodes may move
  // only after it.
  runFrames(0.1);
  particles.node.x = 40;
  carrier.y = 100;
  runFrames(0.1);
  expect(seen).toEqual(place);
});

test('the burst effect of the game is over within two seconds', () => {
  const { emitters } = JSON.parse(readFileSync('content/particles/burst.json', 'utf8'));
  const particles = system(...emitters);
  // Makes the end visible as a destroyed node.
  particles.autoRemoveOnFinish = true;
  runFrames(0.1);
  expect(particles.particleCount).toBe(16);
  runFrames(1.9);
  expect(particles.node.isValid).toBe(false);
});
