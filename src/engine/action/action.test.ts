import { beforeEach, describe, expect, test } from 'vitest';
import { advance, expectErrors, FRAME, runScene, startEngine } from '#harness/engine';
import { Node } from '../scene/Node';
import {
  type Action,
  actionFloat,
  bezierTo,
  call,
  delay,
  ease,
  fadeOut,
  hide,
  jumpTo,
  moveBy,
  moveTo,
  parallel,
  removeSelf,
  repeat,
  repeatForever,
  rotate3DTo,
  rotateBy,
  scaleTo,
  sequence,
} from '.';

let canvas: Node;
let node: Node;
let log: string[];
const note = (text: string) => call(() => log.push(text));

beforeEach(() => {
  startEngine();
  canvas = runScene();
  node = new Node('node');
  canvas.addChild(node);
  log = [];
});

describe('an action is half way after half its time and ends exactly on its goal', () => {
  const to = { x: 0.1, y: 0.7 };
  const place = () => [node.x, node.y, node.z];
  const cases: [name: string, action: () => Action, read: () => number[], middle: number[], end: number[]][] =
    [
      ['moveTo', () => moveTo(1, to), place, [0.05, 0.35, 5], [0.1, 0.7, 5]],
      ['moveTo in space', () => moveTo(1, { ...to, z: 9 }), place, [0.05, 0.35, 7], [0.1, 0.7, 9]],
      ['moveBy', () => moveBy(1, { x: 10, y: 4 }), place, [5, 2, 5], [10, 4, 5]],
      ['a jump', () => jumpTo(1, to, 100), place, [0.05, 100.35, 5], [0.1, 0.7, 5]],
      ['a jump downwards', () => jumpTo(1, to, -50), place, [0.05, -49.65, 5], [0.1, 0.7, 5]],
      ['two jumps', () => jumpTo(1, to, 100, 2), place, [0.05, 0.35, 5], [0.1, 0.7, 5]],
      [
        'bezierTo',
        () => bezierTo(1, { x: 0, y: 80 }, { x: 80, y: 80 }, { x: 80, y: 0 }),
        place,
        [40, 60, 5],
        [80, 0, 5],
      ],
      [
        'scaleTo, sides apart',
        () => scaleTo(1, 1.2, 0),
        () => [node.scaleX, node.scaleY, node.scaleZ],
        [1.1, 0.5, 1],
        [1.2, 0, 1],
      ],
      ['scaleTo', () => scaleTo(1, 3), () => [node.scaleX, node.scaleY, node.scaleZ], [2, 2, 2], [3, 3, 3]],
      ['rotateBy', () => rotateBy(1, 90), () => [node.angle], [45], [90]],
      [
        'rotate3DTo',
        () => rotate3DTo(1, { x: -20, y: 14.4, z: 0 }),
        () => Object.values(node.eulerAngles),
        [-10, 7.2, 0],
        [-20, 14.4, 0],
      ],
      ['fadeOut', () => fadeOut(1), () => [node.opacity], [127.5], [0]],
    ];
  test.each(cases)('%s', async (_name, action, read, middle, end) => {
    node.z = 5;
    node.runAction(action());
    await advance(0.5);
    for (const [i, value] of read().entries()) expect(value).toBeCloseTo(middle[i]!, 5);
    await advance(0.5);
    expect(read()).toEqual(end);
    expect(node.getNumberOfRunningActions()).toBe(0);
  });
});

test('moveBy and rotateBy add up with other movements of the same node', async () => {
  node.runAction(moveBy(0.2, { x: 100, y: 0 }));
  node.runAction(moveBy(0.4, { x: 0, y: 50 }));
  for (const [seconds, angle] of [
    [0.2, 90],
    [0.4, -30],
  ] as const)
    node.runAction(rotateBy(seconds, angle));
  await advance(0.1);
  // a layout may move the node meanwhile
  node.y += 1000;
  await advance(0.4);
  expect([node.x, node.y, node.angle].map((n) => Math.round(n * 1e6) / 1e6)).toEqual([100, 1050, 60]);
});

test('each easing starts at 0 and ends at 1; only back and elastic overshoot', () => {
  const ways = {
    sineIn: ease.sineIn(),
    sineOut: ease.sineOut(),
    powerIn: ease.powerIn(1.2),
    powerOut: ease.powerOut(2),
    powerInOut: ease.powerInOut(1.5),
    backIn: ease.backIn(),
    backOut: ease.backOut(),
    backInOut: ease.backInOut(),
    elasticOut: ease.elasticOut(0.8),
  };
  const span = Object.entries(ways).map(([name, way]) => {
    expect(way(0), name).toBeCloseTo(0, 3);
    expect(way(1), name).toBeCloseTo(1, 2);
    const all = Array.from({ length: 101 }, (_, i) => way(i / 100));
    return [name, Math.min(...all) < -0.01, Math.max(...all) > 1.01];
  });
  expect(span.filter(([, below]) => below).map(([name]) => name)).toEqual(['backIn', 'backInOut']);
  expect(span.filter(([, , above]) => above).map(([name]) => name)).toEqual([
    'backOut',
    'backInOut',
    'elasticOut',
  ]);
  expect(ways.powerOut(0.5)).toBeCloseTo(0.75);
});

test('an eased action ends exactly on its goal', async () => {
  const values: number[] = [];
  node.runAction(actionFloat(0.1, 3, 0.7, (v) => values.push(v)).easing(ease.elasticOut(0.8)));
  await advance(0.2);
  expect(values).toHaveLength(6);
  expect(values.at(-1)).toBe(0.7);
});

test('a zero delay fires in the next step, never inside the call that started it', async () => {
  node.runAction(
    sequence(
      call(() => {
        node.runAction(sequence(delay(0), note('inner')));
        log.push('outer');
      }),
      note('after'),
    ),
  );
  expect(log).toEqual([]);
  await advance(FRAME);
  expect(log).toEqual(['outer', 'after']);
  await advance(FRAME);
  expect(log).toEqual(['outer', 'after', 'inner']);
});

test('time that one step of a sequence leaves over counts for the next, so long chains do not drift', async () => {
  const chain = repeat(sequence(delay(0.01), note('tick')), 100);
  node.runAction(sequence(chain, parallel(delay(0.5), delay(0.2)), note('end')));
  await advance(1);
  expect(log.length).toBe(100);
  await advance(0.5);
  expect(log.at(-1)).toBe('end');
});

test('an action without duration repeats once a frame', async () => {
  node.runAction(repeatForever(note('round')));
  await advance(3 * FRAME);
  expect(log).toHaveLength(3);
});

describe('stopping a sequence drops its pending calls', () => {
  const cases: [string, () => void][] = [
    ['stopAllActions', () => node.stopAllActions()],
    ['stopActionByTag', () => node.stopActionByTag(7)],
    ['destroy', () => node.destroy()],
    ['destroying the parent', () => canvas.destroy()],
  ];
  test.each(cases)('%s inside its own call', async (_name, end) => {
    const inner = sequence(call(end), note('inner'));
    const all = sequence(parallel(inner, note('beside')), repeat(note('next'), 2));
    node.runAction(all).tag = 7;
    await advance(1);
    expect(log).toEqual([]);
  });
  test.each(cases)('%s from outside', async (_name, end) => {
    node.runAction(sequence(delay(0.5), note('late'))).tag = 7;
    await advance(0.4);
    end();
    await advance(1);
    expect(log).toEqual([]);
  });
});

test('an action may stop all actions of its node and start a new one in the same step', async () => {
  node.runAction(
    sequence(
      delay(0.1),
      call(() => {
        node.stopAllActions();
        node.runAction(sequence(delay(0.1), note('new')));
      }),
    ),
  );
  node.runAction(repeatForever(note('old')));
  await advance(0.1);
  const before = log.length;
  await advance(0.1);
  expect(log.slice(before)).toEqual(['new']);
  expect(node.getNumberOfRunningActions()).toBe(0);
});

test('stopActionByTag stops every action with that tag', () => {
  for (const tag of [1, 1, 2]) node.runAction(delay(1)).tag = tag;
  expect([node.getActionByTag(1) !== null, node.getActionByTag(3)]).toEqual([true, null]);
  node.stopActionByTag(1);
  expect([node.getActionByTag(1), node.getNumberOfRunningActions()]).toEqual([null, 1]);
});

test('a pause keeps the remaining time; so does leaving the scene', async () => {
  const waits: [stop: () => void, goOn: () => void][] = [
    [() => node.pauseAllActions(), () => node.resumeAllActions()],
    [() => (node.active = false), () => (node.active = true)],
    [() => node.removeFromParent(), () => canvas.addChild(node)],
  ];
  for (const [stop, goOn] of waits) {
    log = [];
    node.runAction(sequence(delay(0.5), repeat(delay(0.25), 2), note('end')));
    await advance(0.7);
    stop();
    await advance(5);
    goOn();
    await advance(0.25);
    expect(log).toEqual([]);
    await advance(0.05);
    expect(log).toEqual(['end']);
  }
});

test('an action started outside the scene begins when its node comes in', async () => {
  const guest = new Node();
  guest.runAction(moveBy(0.5, { x: 50, y: 0 }));
  await advance(1);
  expect(guest.x).toBe(0);
  canvas.addChild(guest);
  await advance(0.25);
  expect(guest.x).toBeCloseTo(25);
});

test('re-parenting keeps actions running', async () => {
  const other = new Node();
  canvas.addChild(other);
  node.runAction(moveBy(1, { x: 60, y: 0 }));
  await advance(0.5);
  other.addChild(node);
  await advance(0.5);
  expect(node.x).toBe(60);
});

test('a sequence goes on after hide, but not after removeSelf', async () => {
  node.runAction(sequence(hide(), note('hidden')));
  await advance(FRAME);
  expect([node.active, log]).toEqual([false, ['hidden']]);
  node.active = true;
  node.runAction(sequence(removeSelf(), note('gone')));
  await advance(FRAME);
  expect({ isValid: node.isValid, children: canvas.childrenCount, log }).toEqual({
    isValid: false,
    children: 0,
    log: ['hidden'],
  });
});

test('an error in a call is reported, and the sequence goes on', async () => {
  expectErrors('broken');
  node.runAction(
    sequence(
      call(() => {
        throw new Error('broken');
      }),
      note('next'),
    ),
  );
  await advance(FRAME);
  expect(log).toEqual(['next']);
});

test('a running action can not be started again, but a clone of it can', async () => {
  const action = sequence(moveBy(0.1, { x: 1, y: 0 }), note('end'));
  node.runAction(action);
  expect(() => node.runAction(action)).toThrow('clone');
  canvas.runAction(action.clone());
  await advance(0.1);
  node.runAction(action);
  await advance(0.1);
  expect([node.x, log.length]).toEqual([2, 3]);
});
