/*
 * Runs check.mjs in a Node process of its own and expects exit code 0, its line of success and an
 * empty stderr.
 */
import { spawnSync } from 'node:child_process';
import { expect, test } from 'vitest';

test('each stage fits its merge level and asks for something new', () => {
  const check = new URL('check.mjs', import.meta.url);
  const { status, stdout, stderr } = spawnSync(process.execPath, [check.pathname], { encoding: 'utf8' });
  // Lines with "tested" are dropped; any other extra line appears in the failure message.
  const faults = stdout.split('\n').filter((line) => !line.includes('tested'));
  expect([status, faults.join('\n').trim(), stderr]).toEqual([0, 'all stages and stories pass', '']);
}, 60_000);
