/*
 * Checks that `Graphics` keeps its shapes while it has no drawing object, replays them in order on
 * entering the scene, and draws later ones directly. A fake drawer writes each call down as a
 * string.
 */
import { afterEach, expect, test } from 'vitest';
import { DRAWS_NOTHING } from '#harness/drawing';
import { runScene, startEngine } from '#harness/engine';
import { type Drawer, setDrawer } from '../draw';
import type { Color } from '../math';
import { Node } from '../scene/Node';
import type { Graphics } from './Graphics';
import '.';

// The drawer is shared by the whole module, so the fake must not outlive its test.
afterEach(() => setDrawer(null));

test('what is drawn before the node is seen shows later, in order, until it is cleared', () => {
  startEngine();
  let seen: string[] = [];
  const shapes = {
    clear: () => void (seen = []),
    line: (points: number[], width: number, { rgb }: Color) =>
      seen.push(`${points} ${width} ${rgb.toString(16)}`),
    polygon: (points: number[], { rgb }: Color) => seen.push(`${points} full ${rgb.toString(16)}`),
  };
  setDrawer({
    node: () => DRAWS_NOTHING,
    // Calls that aren't recorded, such as `box` or `tint`, become empty functions.
    shapes: () => new Proxy(shapes, { get: (all, key) => Reflect.get(all, key) ?? (() => {}) }),
  } as unknown as Drawer);
  const canvas = runScene();
  const node = new Node();
  const graphics = node.addComponent('Graphics') as Graphics;
  graphics.color = '#ff0000';
  graphics.rect({ x: -50, y: -50, width: 100, height: 100 }, { width: 4 });
  canvas.addChild(node);
  graphics.line({ x: 0, y: 0 }, { x: 10, y: 5 });
  graphics.rect({ x: 0, y: 0, width: 2, height: 1 }, { fill: true, color: '#00ff00' });
  // Colours are printed as plain hex numbers, so #00ff00 loses its leading zeros.
  expect(seen).toEqual([
    // an outline begins and ends in the middle of an edge
    '0,-50,50,-50,50,50,-50,50,-50,-50,0,-50 4 ff0000',
    '0,0,10,5 2 ff0000',
    '0,0,2,0,2,1,0,1 full ff00',
  ]);
  graphics.clear();
  graphics.circle({ x: 10, y: 0 }, 5, { fill: true });
  expect(seen).toHaveLength(1);
  const [x, y] = seen[0]!.split(',');
  // The first corner lies at angle 0: 10 + 5 = 15.
  expect([x, y]).toEqual(['15', '0']);
});
