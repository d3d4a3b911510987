/*
 * Serves the scene in drawing/scene.ts, opens it once and checks screenshots of it pixel by pixel.
 * Commands go through `window.__bench` in the page. The tests share that page, so one that scales
 * or lights something puts it back before it checks anything, and a failure does not spoil the
 * next picture.
 */
import type { Page } from 'playwright-core';
import sharp from 'sharp';
import { afterAll, beforeAll, describe, expect } from 'vitest';
import { launch, openGame } from '../../tools/browser.mjs';
import { openSite } from '../../tools/site.mjs';
import type { Drawing } from './drawing/scene';
import { test } from './page';

/**
 * The name travels as an argument, as a function run in the page cannot see the variables of the
 * test.
 */
const bench = (page: Page, step: 'lose' | 'show' | 'idle') =>
  page.evaluate(async (name): Promise<unknown> => (window.__bench as Drawing)[name](), step);

describe('one of everything, drawn in a browser', () => {
  let site: Awaited<ReturnType<typeof openSite>>;
  let browser: Awaited<ReturnType<typeof launch>>;
  let page: Page;
  let errors: string[];

  const pixels = async () => {
    const { data, info } = await sharp(await page.screenshot())
      .removeAlpha()
      .raw()
      .toBuffer({ resolveWithObject: true });
    return {
      data,
      at: (x: number, y: number) => [
        ...data.subarray((y * info.width + x) * 3, (y * info.width + x) * 3 + 3),
      ],
    };
  };

  beforeAll(async () => {
    site = await openSite('test/page/drawing/scene.ts');
    browser = await launch();
    page = await browser.newPage({ viewport: { width: 576, height: 1024 } });
    errors = await openGame(page, site.address);
    await bench(page, 'show');
  });

  afterAll(async () => {
    // `beforeAll` may have failed before these were there.
    await browser?.close();
    await site?.close();
  });

  test('a grey picture has no colour, and masks cut pictures to their shape', async () => {
    const { at } = await pixels();
    const paper = at(540 - 50, 420);
    const [r, g, b] = at(200, 190) as [number, number, number];
    expect(Math.max(r, g, b) - Math.min(r, g, b)).toBeLessThan(3);
    expect(at(100, 190)).not.toEqual(at(200, 190));
    // the head behind the window is larger than it
    expect(at(120, 285)).not.toEqual(paper);
    // The window ends at y 335 and the head behind it at 365, so 338 is white only if the mask
    // cuts.
    expect(at(120, 338).every((n) => n > 240)).toBe(true);
    // an ellipse leaves its corners free
    expect(at(218, 248).every((n) => n > 240)).toBe(true);
  });

  test('an elliptic mask is scaled together with its parent', async () => {
    const scale = (to: number) => page.evaluate((n) => (window.__bench as Drawing).scale(n), to);
    // The ellipse is 90 high around y 290. At half size it ends at 312.5, so 318 falls outside,
    // while at full size it would reach 335.
    await scale(0.5);
    const { at } = await pixels();
    await scale(1);
    // a point that only an ellipse of half the size cuts off
    expect(at(270, 318).every((n) => n > 240)).toBe(true);
    expect(at(270, 290).every((n) => n > 240)).toBe(false);
  });

  test('the ground lights the feet of a figure more than its head', async () => {
    const light = (color: string) => page.evaluate((c) => (window.__bench as Drawing).light(c), color);
    const before = await pixels();
    await light('#ff0000');
    const after = await pixels();
    await light('#ffffff');
    // how much green the lit places of each row of the screen have lost
    const lost = Array.from({ length: 1024 }, (_, y) => {
      let [was, is] = [0, 0];
      for (let i = y * 576 * 3 + 1; i < (y + 1) * 576 * 3; i += 3) {
        // The loop visits the green byte of each pixel. Places the lamp did not change are left
        // out, or the background would thin the share.
        if (after.data[i] === before.data[i]) continue;
        was += before.data[i]!;
        is += after.data[i]!;
      }
      // Gives 0 for a row without change, which also avoids dividing by 0. 1000 before and 300
      // after give 0.7.
      return was && 1 - is / was;
    });
    const rows = lost.flatMap((share, y) => (share ? [y] : []));
    const [head, feet] = [rows[0]!, rows.at(-1)!];
    expect(feet - head).toBeGreaterThan(200);
    // Measured 20 rows in from either end, past the outermost edges of the figure.
    expect(lost[head + 20]!).toBeLessThan(0.3);
    expect(lost[feet - 20]!).toBeGreaterThan(0.6);
  });

  test('what does not change is not drawn', async () => {
    expect(await bench(page, 'idle')).toBe(0);
  });

  test('a lost context comes back with everything as it was', async () => {
    const before = await pixels();
    await bench(page, 'lose');
    const after = await pixels();
    const other = after.data.filter((value, i) => Math.abs(value - before.data[i]!) > 2);
    expect(other.length).toBe(0);
    // Collected since the page was opened, so trouble in earlier tests shows here too.
    expect(errors).toEqual([]);
  });
});
