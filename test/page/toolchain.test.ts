import path from 'node:path';
import { build, type Rolldown } from 'vite';
import { expect } from 'vitest';
import { expected } from '../toolchain';
import { test } from './page';

test('class fields, private fields, static lists and class names in the page as built', async ({
  browser,
}) => {
  const entry = path.resolve(import.meta.dirname, '../toolchain.ts');
  const [{ output }] = (await build({
    logLevel: 'warn',
    build: { write: false, lib: { entry, name: 'toolchain', formats: ['iife'] } },
  })) as Rolldown.RolldownOutput[];
  expect(output[0].code.trim()).not.toContain('\n');
  const page = await browser.newPage();
  expect(await page.evaluate(`${output[0].code}; toolchain.seen()`)).toEqual(expected);
});
