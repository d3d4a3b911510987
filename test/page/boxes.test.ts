/*
 * Bundles the scene in drawing/boxes.ts, runs it in an empty page and compares single pixels of
 * screenshots with the colours in `PLACES`. The same places are read again after a lost WebGL
 * context, and at the end, once models were added and the stage was faded by half and back. All
 * steps work on one scene, kept in `window.stage`, so each begins with what the last one left.
 */
import path from 'node:path';
import sharp from 'sharp';
import { build, type Rolldown } from 'vite';
import { expect } from 'vitest';
import type { Boxes } from './drawing/boxes';
import { test } from './page';

declare global {
  interface Window {
    boxes: { start(): Promise<Boxes> };
    stage: Boxes;
  }
}

const WHITE = '#ffffff';
const RED = '#ff0000';
const BLUE = '#0000ff';
const GREEN = '#00ff00';
/**
 * Red at half strength over white: 255 * 0.5 gives 127.5, or 80 in hex. A second half-clear red in
 * front of it leaves 40.
 */
const PALE_RED = '#ff8080';

/** What is seen at x and y. */
const PLACES: [what: string, x: number, y: number, color: string][] = [
  ['plain, left', 90, 100, RED],
  ['plain, right', 110, 100, BLUE],
  ['tinted red, left', 190, 100, RED],
  ['tinted red, right', 210, 100, '#000000'],
  ['half seen through', 290, 100, PALE_RED],
  ['mirrored, left', 390, 100, BLUE],
  ['mirrored, right', 410, 100, RED],
  ['inactive', 490, 100, WHITE],
  ['opacity 0', 90, 200, WHITE],
  ['not on the stage', 190, 200, WHITE],
  ['destroyed', 290, 200, WHITE],
  ['through one to the other', 383, 212, '#ff4040'],
  ['the one behind', 365, 240, PALE_RED],
  ['a hat at rest', 90, 470, '#ff00ff'],
  ['another one', 190, 470, '#ff00ff'],
  ['a hat that hops', 290, 430, '#ff00ff'],
  ['where it was', 290, 470, WHITE],
  ['outline, first corner', 396, 566, RED],
  ['outline, last corner', 504, 458, RED],
  ['within the outline', 410, 472, WHITE],
  ['disc', 450, 512, GREEN],
  ['circle', 482, 512, BLUE],
  ['line', 405, 592, '#000000'],
];

test('models of one shape look right although they are drawn all at once, and so do lines', async ({
  browser,
}) => {
  const entry = path.resolve(import.meta.dirname, 'drawing/boxes.ts');
  // Bundled in memory as one plain script, since the empty page has no server to load modules
  // from; the name becomes the global `boxes`.
  const [{ output }] = (await build({
    configFile: false,
    logLevel: 'warn',
    define: { 'process.env.NODE_ENV': '"production"' },
    build: { write: false, lib: { entry, name: 'boxes', formats: ['iife'] } },
  })) as Rolldown.RolldownOutput[];
  // As large as the scene's canvas, so that a pixel of the screenshot is a point in `PLACES`.
  const page = await browser.newPage({ viewport: { width: 576, height: 1024 } });
  const errors: string[] = [];
  page.on('pageerror', (error) => errors.push(String(error)));
  page.on('console', (message) => {
    // Wrong WebGL calls may be logged as mere warnings, so they are found by their text.
    if (message.type() === 'error' || message.text().includes('GL_INVALID')) errors.push(message.text());
  });
  await page.addScriptTag({ content: output[0].code });
  await page.evaluate(async () => {
    window.stage = await window.boxes.start();
    await window.stage.show();
  });

  const colors = async (places: [string, number, number, string][]) => {
    const { data, info } = await sharp(await page.screenshot())
      .removeAlpha()
      .raw()
      .toBuffer({ resolveWithObject: true });
    return places.map(([what, x, y, color]) => {
      // Three bytes a pixel, row after row: 90, 100 starts at (100 * 576 + 90) * 3 = 173070.
      const at = (y * info.width + x) * 3;
      const want = Buffer.from(color.slice(1), 'hex');
      const seen = data.subarray(at, at + 3);
      // half of 255 is rounded in one way or the other
      const alike = seen.every((n, i) => Math.abs(n - want[i]!) < 3);
      // Gives back the wanted colour if the seen one is near enough, so `toEqual` shows only the
      // places that differ.
      return [what, alike ? color : `#${seen.toString('hex')}`];
    });
  };
  const wanted = (places: typeof PLACES) => places.map(([what, , , color]) => [what, color]);
  /** Lamps light the front of a mirrored box as that of any other. */
  const dull = async () => (await colors([100, 200].map((x) => ['dull', x, 300, WHITE]))).map(([, c]) => c);

  expect(await colors(PLACES)).toEqual(wanted(PLACES));
  const [plain, mirrored] = await dull();
  expect(plain).not.toBe(WHITE);
  expect(mirrored).toBe(plain);

  await page.evaluate(() => window.stage.lose());
  expect(await colors(PLACES)).toEqual(wanted(PLACES));

  await page.evaluate(() => window.stage.add(10));
  // Each point is 10 to the left of a model's middle, on its red half.
  const row = Array.from({ length: 10 }, (_, i): (typeof PLACES)[0] => [`${i}`, 40 + i * 50, 700, RED]);
  expect(await colors(row)).toEqual(wanted(row));

  // Full opacity is 255. A model that was at half is now at a quarter, which leaves 191, or bf, of
  // the white.
  await page.evaluate(() => window.stage.fade(127.5));
  const faded: typeof PLACES = [
    ['plain', 90, 100, PALE_RED],
    ['half of a half', 290, 100, '#ffbfbf'],
    ['a hat', 90, 470, '#ff80ff'],
  ];
  expect(await colors(faded)).toEqual(wanted(faded));
  await page.evaluate(() => window.stage.fade(255));
  expect(await colors(PLACES)).toEqual(wanted(PLACES));
  expect(errors).toEqual([]);
  await page.close();
});
