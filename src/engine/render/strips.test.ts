/*
 * Checks `strips` with numbers that can be followed by hand: continuing by `mirror` and `repeat`,
 * pictures that are trimmed or larger than their node, and frames with fixed edges.
 */
import { expect, test } from 'vitest';
import { mirror, repeat, strips } from './strips';

/**
 * 100 picture pixels on a room of 200: without edges, each covers two design pixels.
 */
const PICTURE = { size: 100, edges: [0, 0] as [number, number], room: 200 };
const WHOLE = { from: 0, to: 100 };

test('beyond its sides a picture goes on with its mirror image, stretched where that is too short', () => {
  // 50 before the node need 25 pixels of the picture; 500 after it are more than the 200
  // available, so the whole picture is stretched over them.
  expect(strips(PICTURE, WHOLE, { before: 50, after: 500, goOn: mirror })).toEqual([
    { from: 0, to: 100, start: 0, end: 200 },
    { from: 25, to: 0, start: -50, end: 0 },
    { from: 100, to: 0, start: 200, end: 700 },
  ]);
});

test('above and below a picture its last row is repeated, except where the picture ends transparent', () => {
  const seen = { from: 10, to: 100 };
  expect(strips(PICTURE, seen, { before: 50, after: 50, goOn: repeat(0.5) })).toEqual([
    { from: 10, to: 100, start: 20, end: 200 },
    { from: 99.5, to: 99.5, start: 200, end: 250 },
  ]);
});

test('what a picture has around its size lies around the node', () => {
  const sticker = { from: -8, to: 105 };
  expect(strips(PICTURE, sticker, { before: 0, after: 0, goOn: mirror })).toEqual([
    { from: -8, to: 105, start: -16, end: 210 },
  ]);
});

test('a frame with fixed edges is stretched in its middle instead', () => {
  const frame = { ...PICTURE, edges: [10, 20] as [number, number] };
  // The frame itself covers the 50 beyond the node, so `goOn` isn't used and the middle takes 220
  // of the 250.
  expect(strips(frame, WHOLE, { before: 0, after: 50, goOn: mirror })).toEqual([
    { from: 0, to: 10, start: 0, end: 10 },
    { from: 10, to: 80, start: 10, end: 230 },
    { from: 80, to: 100, start: 230, end: 250 },
  ]);
});
