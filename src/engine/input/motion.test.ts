/*
 * Tests tilting on two levels. The first test drives the shared `motion` object through the
 * harness host, while the others give `watchTilt` a fake window, send it events and compare the
 * points it reports. A watch that has ended must leave no listener behind, so the fake window
 * keeps a record of them.
 */
import { expect, test } from 'vitest';
import { startEngine } from '#harness/engine';
import { resetEngine } from '../boot/reset';
import type { Host } from '../host/host';
import { watchTilt } from '../host/tilt';
import type { Point } from '../math';
import { motion } from './motion';

test('tilting is felt between start() and stop(), and the next game begins without it', () => {
  const { host } = startEngine();
  const seen = () => [motion.x, motion.y];
  host.tilt(0.5, -1);
  expect(seen()).toEqual([0, 0]);
  motion.start();
  // The second call changes nothing, since `start` keeps a watch that is already running. One
  // `stop` is therefore enough; a second watch would replace the first one's end function and
  // leave it running.
  motion.start();
  host.tilt(0.5, -1);
  expect(seen()).toEqual([0.5, -1]);
  motion.stop();
  host.tilt(0.2, 0.2);
  expect(seen()).toEqual([0, 0]);
  motion.start();
  resetEngine();
  host.tilt(0.2, 0.2);
  expect(seen()).toEqual([0, 0]);
});

/** As much of a window as `watchTilt` uses; `listening` names the events that have a listener. */
const fakePage = (more: object = {}) => {
  const target = new EventTarget();
  const listening = new Set<string>();
  const add = (type: string, fn: EventListener) => {
    listening.add(type);
    target.addEventListener(type, fn);
  };
  const remove = (type: string, fn: EventListener) => {
    listening.delete(type);
    target.removeEventListener(type, fn);
  };
  const send = (type: string, values: object = {}) =>
    target.dispatchEvent(Object.assign(new Event(type), values));
  const listeners = { addEventListener: add, removeEventListener: remove };
  // `more` comes last so that a test can replace `screen` or `DeviceMotionEvent`.
  const page = { ...listeners, screen: {}, DeviceMotionEvent: {}, ...more } as unknown as Window;
  return { page, listening, send };
};

const near = (x: number, y: number) => ({ x: expect.closeTo(x, 5), y: expect.closeTo(y, 5) });
const G = 9.81;

// Android and iOS report opposite signs: upright, y is G on one and -G on the other, and both must
// give -1. Turned to 90 degrees the pull is felt along x, yet still has to come out as y -1.
test.each<[string, Host['system'], number, Point, Point]>([
  ['upright', 'Android', 0, { x: 0, y: G }, { x: 0, y: -1 }],
  ['upright', 'iOS', 0, { x: 0, y: -G }, { x: 0, y: -1 }],
  ['its right edge lower', 'Android', 0, { x: -G / 2, y: 0 }, { x: 0.5, y: 0 }],
  ['turned to the left', 'Android', 90, { x: G, y: 0 }, { x: 0, y: -1 }],
  ['turned to the right', 'Android', 270, { x: -G, y: 0 }, { x: 0, y: -1 }],
])('gravity on a phone held %s (%s, screen at %i degrees)', (_, system, angle, felt, down) => {
  startEngine();
  const { page, send, listening } = fakePage({ screen: { orientation: { angle } } });
  const told: Point[] = [];
  const end = watchTilt(system, (to) => told.push(to), page);
  // A reading without values must be skipped, so only the next one is told.
  send('devicemotion', { accelerationIncludingGravity: { x: null, y: null } });
  send('devicemotion', { accelerationIncludingGravity: felt });
  expect(told).toEqual([near(down.x, down.y)]);
  end();
  expect(listening.size).toBe(0);
});

test('on a desktop the pointer tilts; its place on the canvas counts, not that in the window', () => {
  startEngine({ width: 1152, height: 1024 });
  const { page, send, listening } = fakePage();
  const told: Point[] = [];
  const end = watchTilt('Windows', (to) => told.push(to), page);
  // One unit is 288 pixels from the middle at 576: 864 gives 1, and 1100 would give 1.82 but is
  // held at 1.
  for (const [clientX, clientY] of [
    [576, 512],
    [864, 0],
    [1100, 1024],
  ])
    send('pointermove', { clientX, clientY });
  expect(told).toEqual([near(0, 0), near(1, 1), near(1, -1)]);
  end();
  expect(listening.size).toBe(0);
});

test('permission for the motion sensor is asked for in a touch, again until there is an answer', async () => {
  startEngine();
  const answers = [() => Promise.reject(Error('no gesture')), () => Promise.resolve('granted')];
  const requestPermission = () => answers.shift()!();
  const { page, send, listening } = fakePage({ DeviceMotionEvent: { requestPermission } });
  const end = watchTilt('iOS', () => {}, page);
  const touch = async () => {
    send('touchend');
    // A timer runs after the promise callbacks, so the answer has been dealt with before the
    // listeners are read.
    await new Promise((next) => setTimeout(next));
    return [...listening];
  };
  // Both answers are still there: starting the watch asks for nothing by itself.
  expect(answers).toHaveLength(2);
  expect(await touch()).toEqual(['touchend']);
  expect(await touch()).toEqual(['devicemotion']);
  end();
  expect(listening.size).toBe(0);

  // no listener is left when it is switched off before the answer, nor when the answer is no
  for (const answer of ['granted', 'denied']) {
    answers.push(() => Promise.resolve(answer));
    const stop = watchTilt('iOS', () => {}, page);
    send('touchend');
    // The promise is still open here, so the late 'granted' must not add a sensor listener.
    if (answer === 'granted') stop();
    await new Promise((next) => setTimeout(next));
    expect(listening.size).toBe(0);
  }

  // a no counts for good
  watchTilt('iOS', () => {}, page);
  expect(listening.size).toBe(0);
});
