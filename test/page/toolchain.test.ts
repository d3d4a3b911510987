/*
 * Builds one entry with Vite for two targets, runs each result in the browser, and compares what
 * it reports with the expected value.
 */
import path from 'node:path';
import { build, type Rolldown } from 'vite';
import { expect } from 'vitest';
import { OLDEST } from '../../tools/older.mjs';
import { expected } from '../toolchain';
import { test } from './page';

test('both builds of the page leave class fields, static lists and class names as they are', async ({
  browser,
}) => {
  const entry = path.resolve(import.meta.dirname, '../toolchain.ts');
  const page = await browser.newPage();
  // undefined leaves the target to Vite's default; there a # must remain in the code, while for
  // OLDEST none may.
  for (const target of [undefined, OLDEST]) {
    const [{ output }] = (await build({
      logLevel: 'warn',
      build: { target, write: false, lib: { entry, name: 'toolchain', formats: ['iife'] } },
    })) as Rolldown.RolldownOutput[];
    expect(output[0].code.trim()).not.toContain('\n');
    expect(output[0].code.includes('#')).toBe(!target);
    // The iife sets a global `toolchain`, which the end of the same string then calls.
    expect(await page.evaluate(`${output[0].code}; toolchain.seen()`)).toEqual(expected);
  }
});
