/*
 * Feeds raw mouse and key input into a running scene, advances one frame and compares what the
 * listeners heard. Positions are canvas points, and deltas count from the previous pointer
 * position.
 */
import { beforeEach, expect, test } from 'vitest';
import { advance, FRAME, runScene, startEngine } from '#harness/engine';
import { Node } from '../scene/Node';
import { type Key, keys } from './keys';
import { type Mouse, mouseDown, mouseMove, mouseUp, mouseWheel } from './mouse';

let canvas: Node;

beforeEach(() => {
  startEngine();
  canvas = runScene();
});

test('mouse events go to the node under the pointer, or to that on which a held button was pressed', async () => {
  const map = new Node('map');
  map.setContentSize(100, 100);
  canvas.addChild(map);
  const heard: unknown[] = [];
  for (const type of ['mouse-down', 'mouse-move', 'mouse-up', 'mouse-wheel']) {
    map.on(type, (e: Mouse) => heard.push([type, e.button, e.delta.x, e.delta.y, e.wheel]));
  }
  mouseMove({ x: 0, y: 0 });
  mouseDown('middle', { x: 288, y: 512 });
  mouseMove({ x: 300, y: 512 });
  // This point lies off the node, which still hears it because the middle button is held. Both
  // moves arrive as one: 500 - 288 = 212 and 502 - 512 = -10.
  mouseMove({ x: 500, y: 502 });
  mouseUp('middle', { x: 500, y: 502 });
  mouseMove({ x: 510, y: 502 });
  // The move to 510 went unheard after the release but still counts: 288 - 510 = -222.
  mouseWheel(0.5, { x: 288, y: 512 });
  await advance(FRAME);
  expect(heard).toEqual([
    ['mouse-down', 'middle', 288, 512, 0],
    ['mouse-move', null, 212, -10, 0],
    ['mouse-up', 'middle', 0, 0, 0],
    ['mouse-wheel', null, -222, 10, 0.5],
  ]);
});

test('keys have names, repeat, and are silent while text is typed', async () => {
  const heard: string[] = [];
  keys.on('key-down', (key: Key) => heard.push(key.name));
  keys.on('key-up', (key: Key) => heard.push(`${key.name} up`));
  // The second 65 is a repeat and is reported again; 200 has no name and gives an empty text.
  for (const code of [65, 65, 49, 17, 27, 200]) keys.down(code);
  keys.up(65);
  await advance(FRAME);
  expect(heard).toEqual(['a', 'a', '1', 'ctrl', 'escape', '', 'a up']);
  keys.silent = true;
  keys.down(65);
  await advance(FRAME);
  expect(heard).toHaveLength(7);
});
