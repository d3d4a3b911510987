import { spawnSync } from 'node:child_process';
import path from 'node:path';
import { ended } from '../../ended.mjs';
import { isBuilt } from './inputs.mjs';

const root = path.resolve(import.meta.dirname, '../../..');

/** Whoever reads build/content finds the content as it is now. `npm test` has built it before. */
export default function buildWhatChanged() {
  if (process.env.CONTENT_IS_BUILT || isBuilt(root)) return;
  const options = { cwd: root, stdio: 'inherit' };
  const { status, signal } = spawnSync(process.execPath, ['tools/content/build.mjs'], options);
  if (status !== 0) throw Error(`The content build ${ended(status, signal)}.`);
}
