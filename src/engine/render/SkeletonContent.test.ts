/*
 * Poses a bending leg and a stiff hat through SkeletonContent and reads their corners back from
 * the view. Freshly set pieces must be placed even when the pose is the same as before, while
 * repeating a pose for the same pieces must cause no repaint.
 */
import { expect, test, vi } from 'vitest';
import type { SpriteFrame, Texture } from '../assets/types';
import type { DrawPiece } from '../draw';
import { NodeView } from './NodeView';
import { CORNERS } from './Quads';
import { SkeletonContent } from './SkeletonContent';

// PixiJS asks for the browser while it loads
vi.hoisted(() => vi.stubGlobal('navigator', { userAgent: '' }));
vi.unstubAllGlobals();

const texture = { width: 10, height: 10, scale: 1, version: 0, source: null } as unknown as Texture;
const size = { width: 10, height: 10 };
const frame = { texture, size, rect: [0, 0, 10, 10], trim: { x: 0, y: 0 } } as unknown as SpriteFrame;
const leg: DrawPiece = { frame, ...size, bend: { x: 0, y: 0, reach: 3 } };
const hat: DrawPiece = { frame, ...size };
const at = (x: number, y: number) => [1, 0, 0, 1, x, y];

test('only what has moved is placed anew, but new pieces always are', () => {
  const view = new NodeView();
  const content = new SkeletonContent(view);
  /** The upper left corners of leg and hat, y upwards. */
  const places = () => {
    const { corners } = view.contents[0]!;
    // The hat is a single quad, so its corners are the last ones, however many quads the leg is
    // cut into.
    return [0, corners.length - CORNERS].map((i) => [corners[i], -corners[i + 1]!]);
  };
  const repaint = vi.spyOn(view, 'repaint');
  // The bending leg takes two matrices, floats 0 to 11; the hat's begins at 12.
  const pose = Float32Array.from([...at(0, 0), ...at(0, 0), ...at(50, 20)]);
  for (let i = 0; i < 2; i++) {
    content.pieces([leg, hat]);
    content.pose(pose);
    expect(places()).toEqual([
      [-5, 5],
      [45, 25],
    ]);
  }
  repaint.mockClear();
  content.pose(pose);
  expect(repaint).not.toHaveBeenCalled();
  // 12 + 4 is the hat's x: going from 50 to 60 moves its left edge from 45 to 55.
  pose[16] = 60;
  content.pose(pose);
  expect(repaint).toHaveBeenCalled();
  expect(places()).toEqual([
    [-5, 5],
    [55, 25],
  ]);
});
