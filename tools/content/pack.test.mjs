/*
 * Tests how pictures find their places on sheets and how atlases are written, with small pictures
 * made in memory. The first group checks the places alone, by counting how often each pixel of a
 * sheet is taken. The second joins pictures or writes an atlas into a temporary folder, then reads
 * pixels back at and just outside the rectangles it was told. Rectangles are in pixels of the
 * sheet, while trim and size are in units of the drawing, two pixels each at the scale of 2 used
 * here.
 */
import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { describe, expect, it } from 'vitest';
import { join, writeAtlas } from './lib/atlas.mjs';
import { pack } from './lib/pack.mjs';
import { draw, paintedBox } from './lib/picture.mjs';

/** A clear picture with one painted rectangle. */
function picture(width, height, [left, top, w, h] = [0, 0, width, height], color = 200) {
  // Zeros are clear pixels. The fill sets all four channels alike, so a painted pixel has the
  // colour as its alpha, too.
  const data = Buffer.alloc(width * height * 4);
  for (let y = top; y < top + h; y++) data.fill(color, (y * width + left) * 4, (y * width + left + w) * 4);
  return { width, height, data };
}

describe('pack', () => {
  // The mixed sizes are worked out from the index, so a failure can be repeated. Of 1000 x 900 at
  // most four fit on a sheet of 2048 x 2048, so nine need at least three sheets.
  const sizes = {
    mixed: Array.from({ length: 90 }, (_, i) => [7 + ((i * 37) % 150), 5 + ((i * 61) % 190)]),
    'more than one sheet': Array.from({ length: 9 }, () => [1000, 900]),
    'one as large as a sheet': [
      [2048, 2048],
      [3, 3],
    ],
  };
  it.each(Object.entries(sizes))('%s: everything has its own place on a sheet', (_, all) => {
    const sheets = pack(all);
    // The sorted keys must be 0, 1, 2 and so on: a lost picture would leave a gap, one placed
    // twice would stand there twice.
    expect(sheets.flatMap((s) => [...s.places.keys()]).sort((a, b) => a - b)).toEqual(all.map((_, i) => i));
    for (const { width, height, places } of sheets) {
      expect(Math.max(width, height)).toBeLessThanOrEqual(2048);
      const taken = new Uint8Array(width * height);
      for (const [i, [x, y]] of places) {
        // Checked before counting, since in the flat array a piece beyond the right edge would run
        // on into the next row.
        expect(x + all[i][0]).toBeLessThanOrEqual(width);
        for (let v = y; v < y + all[i][1]; v++)
          for (let u = x; u < x + all[i][0]; u++) taken[v * width + u]++;
        expect(y + all[i][1]).toBeLessThanOrEqual(height);
      }
      // A pixel shared by two pieces has been counted twice.
      expect(taken.includes(2)).toBe(false);
    }
  });

  it('says when something is too large', () => {
    expect(() => pack([[2049, 10]])).toThrow('2049 x 10');
  });
});

describe('atlas', () => {
  it('leaves a plain drawing to the browser: each piece in its place, edges repeated, colours its own', async ({
    onTestFinished,
  }) => {
    const folder = fs.mkdtempSync(path.join(os.tmpdir(), 'atlas-'));
    onTestFinished(() => fs.rmSync(folder, { recursive: true }));
    // The gradients all have the id "a" on purpose: if the ids were not kept apart on the shared
    // sheet, the blue dot could take the red of the wall.
    const drawing = (color, body) =>
      `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 20 10"><defs><linearGradient id="a"><stop stop-color="${color}"/></linearGradient></defs>${body}</svg>`;
    const frames = await Promise.all(
      Object.entries({
        wall: drawing('#f00', '<path fill="url(#a)" d="M0 0h20v10H0z"/>'),
        dot: drawing('#00f', '<path fill="url(#a)" d="M12 2h6v6h-6z"/>'),
        mist: drawing('#0f0', '<filter id="b"/><path d="M0 0h20v10H0z"/>'),
      }).map(async ([name, svg]) => ({ path: name, size: [20, 10], picture: await draw(svg, 40, 20) })),
    );
    const made = await writeAtlas(folder, 'atlas', frames, { scale: 2 });
    // The drawing with a filter is not plain, so it stays in the atlas of pixels.
    expect(made.frames.mist.atlas).toBe('atlas');
    const { width, height, url } = made.atlases['atlas-drawn'];
    const sheet = await draw(fs.readFileSync(path.join(folder, url), 'utf8'), width, height);
    const at = (x, y) => [...sheet.data.subarray((y * width + x) * 4, (y * width + x) * 4 + 4)];
    const [x, y, w, h] = made.frames.wall.rect;
    // The corner and the pixels diagonally outside two opposite corners must all be red, as edges
    // are repeated around the rectangle.
    expect([at(x, y), at(x - 1, y - 1), at(x + w, y + h)]).toEqual(Array(3).fill([255, 0, 0, 255]));
    const [u, v] = made.frames.dot.rect;
    expect([at(u, v), at(u + 5, v + 5)]).toEqual([
      [0, 0, 0, 0],
      [0, 0, 255, 255],
    ]);
    // The dot begins at 12, 2, which is pixel 24, 4. With one clear pixel around it the box begins
    // at 23, 3, and halved that is 11.5, 1.5.
    expect(made.frames.dot.trim).toEqual([11.5, 1.5]);
  });

  it('keeps one clear pixel around what is painted', () => {
    // The clear pixel is added on both sides, so 8 x 6 becomes 10 x 8. A picture painted up to its
    // edges has no room for it and keeps its size.
    expect(paintedBox(picture(40, 30, [10, 5, 8, 6]))).toEqual({ x: 9, y: 4, width: 10, height: 8 });
    expect(paintedBox(picture(40, 30))).toEqual({ x: 0, y: 0, width: 40, height: 30 });
    expect(paintedBox(picture(40, 30, [0, 0, 0, 0]))).toBe(null);
  });

  it('repeats the edges of a picture, and draws pictures alike once', () => {
    const { images, rects } = join([picture(6, 6), picture(9, 3, undefined, 90), picture(6, 6)]);
    // The first and third pictures have the same pixels, so they share one place.
    expect(rects[2]).toEqual(rects[0]);
    for (const [n, color] of [
      [0, 200],
      [1, 90],
    ]) {
      const [x, y, w, h] = rects[n].rect;
      const at = (u, v) => images[0].data[(v * images[0].width + u) * 4];
      expect([at(x - 1, y - 1), at(x + w, y), at(x, y + h), at(x + w, y + h)]).toEqual([
        color,
        color,
        color,
        color,
      ]);
    }
  });

  it('says where a trimmed picture begins, and never trims one that stretches', async ({
    onTestFinished,
  }) => {
    const folder = fs.mkdtempSync(path.join(os.tmpdir(), 'atlas-'));
    onTestFinished(() => fs.rmSync(folder, { recursive: true }));
    const dot = picture(40, 30, [10, 5, 8, 6]);
    const frames = [
      { path: 'dot', picture: dot, size: [20, 15] },
      { path: 'beyond', picture: dot, size: [12, 7], at: [-4, -4] },
      { path: 'panel', picture: dot, size: [20, 15], slice: [4, 4, 4, 4] },
    ];
    const made = await writeAtlas(folder, 'atlas', frames, { scale: 2 });
    expect(made.frames.dot).toMatchObject({ trim: [4.5, 2], size: [20, 15] });
    expect(made.frames.dot.rect.slice(2)).toEqual([10, 8]);
    // The same box as for the dot, moved by where the picture lies: 4.5 - 4 and 2 - 4.
    expect(made.frames.beyond.trim).toEqual([0.5, -2]);
    expect(made.frames.panel).toMatchObject({ slice: [4, 4, 4, 4] });
    expect(made.frames.panel.trim).toBeUndefined();
    // The insets of a slice count from the edges of the whole picture, so all 40 x 30 pixels stay.
    expect(made.frames.panel.rect.slice(2)).toEqual([40, 30]);
  });
});
