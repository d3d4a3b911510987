/*
 * Drives the controls through their properties and through simulated touches, and checks what
 * players and game code would notice: sizes, places, hits and events. Each test gets a new engine
 * and scene. Nodes start in the middle of the canvas, which is the point (288, 512) for touches
 * and for the mask.
 */
import { beforeEach, expect, test } from 'vitest';
import { advance, drag, runScene, startEngine, tap } from '#harness/engine';
import type { SpriteFrame } from '../assets/types';
import { keys } from '../input/keys';
import { Node } from '../scene/Node';
import { EditBox } from './EditBox';
import { Mask } from './Mask';
import { ProgressBar } from './ProgressBar';
import { Slider } from './Slider';
import { Sprite } from './Sprite';

let canvas: Node;
beforeEach(() => {
  startEngine();
  canvas = runScene();
});

const make = (name: string, width: number, height: number, parent = canvas): Node => {
  const node = new Node(name);
  node.setContentSize(width, height);
  parent.addChild(node);
  return node;
};

// A quarter of 200 is 50, whose centre lies at -100 + 25 = -75. Progress is held between 0 and 1,
// and NaN counts as 0. A tiny part of 0.2 is widened to 11 + 11 = 22, so that both round ends fit.
test.each<
  [what: string, setup: object, progress: number, x: number, y: number, width: number, height: number]
>([
  ['from the left', {}, 0.25, -75, 0, 50, 20],
  ['from the right', { reverse: true }, 0.25, 75, 0, 50, 20],
  ['upwards', { mode: 'vertical', totalLength: 40 }, 0.5, 0, 0, 200, 20],
  ['above 1', {}, 3, 0, 0, 200, 20],
  ['nothing', {}, Number.NaN, -100, 0, 0, 20],
  ['a little, with round ends', {}, 0.001, -89, 0, 22, 20],
])('progress bar: %s', (_, setup, progress, x, y, width, height) => {
  const bar = make('bar', 200, 20);
  bar.addComponent(Sprite).spriteFrame = { slice: [0, 11, 0, 11] } as unknown as SpriteFrame;
  const component = canvas.addComponent(ProgressBar);
  Object.assign(component, { barSprite: bar, ...setup });
  // The bar has already been resized once when the tested value arrives: shares must still be
  // taken of the full length, not of the current one.
  component.progress = 0.9;
  component.progress = progress;
  expect([bar.width, bar.height]).toEqual([width, height]);
  expect(bar.x).toBeCloseTo(x);
  expect(bar.y).toBeCloseTo(y);
});

test('a mask cuts outside its shape, turned with its node', () => {
  const node = make('hole', 100, 50);
  const mask = node.addComponent(Mask);
  const at = (x: number, y: number) => mask.cuts({ x: 288 + x, y: 512 + y });
  expect([at(45, 20), at(0, 40)]).toEqual([false, true]);
  mask.shape = 'ellipse';
  // The corner point lies outside the ellipse, as (45/50)² + (20/25)² = 1.45 is more than 1. After
  // the quarter turn, 45 to the side exceeds the half height of 25.
  expect([at(45, 20), at(45, 0)]).toEqual([true, false]);
  node.angle = 90;
  expect([at(45, 0), at(0, 45)]).toEqual([true, false]);
});

test('a tap begins to edit a text; the game hears each change, but no keys until it ends', async () => {
  const node = make('name', 200, 60);
  const box = node.addComponent(EditBox);
  const heard: string[] = [];
  for (const type of ['editing-began', 'text-changed', 'editing-return', 'editing-ended']) {
    node.on(type, () => heard.push(`${type} ${box.string}`));
  }
  box.maxLength = 4;
  box.string = '小汐';
  await tap(node);
  expect(keys.silent).toBe(true);
  // The typed text replaces the old one. Its line break becomes a space and counts towards the
  // four characters that are kept. Setting `string` from code, as above, sends no event.
  box.type('小汐\n小汐小汐');
  box.submit();
  expect(heard).toEqual([
    'editing-began 小汐',
    'text-changed 小汐 小',
    'editing-return 小汐 小',
    'editing-ended 小汐 小',
  ]);
  // A box destroyed during editing must give the keys back, too.
  box.focus();
  node.destroy();
  await advance(0.02);
  expect(keys.silent).toBe(false);
});

test('a slider follows the finger', async () => {
  const node = make('volume', 200, 40);
  const slider = node.addComponent(Slider);
  slider.handle = make('handle', 30, 30, node);
  slider.progress = 0.5;
  const told: number[] = [];
  node.on('slide', () => told.push(slider.progress));
  // The finger ends 212 right of the centre, beyond the half width of 100, so progress stops at 1.
  // Listeners read the new value already.
  await drag({ x: 288, y: 512 }, { x: 500, y: 512 });
  expect({ progress: slider.progress, handleX: slider.handle.x, told: told.at(-1) }).toEqual({
    progress: 1,
    handleX: 100,
    told: 1,
  });
});
