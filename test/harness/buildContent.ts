import { spawnSync } from 'node:child_process';
import { isBuilt } from '../../tools/content/lib/inputs.mjs';
import { ended } from '../../tools/ended.mjs';

/** Tests read the content as it is now. `npm test` has built it before. */
export default function buildContent(): void {
  if (process.env.CONTENT_IS_BUILT || isBuilt('.')) return;
  const { status, signal } = spawnSync(process.execPath, ['tools/content/build.mjs'], { stdio: 'inherit' });
  if (status !== 0) throw new Error(`The content build ${ended(status, signal)}.`);
}
