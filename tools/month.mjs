// The diary of an automatic player: npm run month -- [days] [seed]
import { spawnSync } from 'node:child_process';
import path from 'node:path';

const root = path.resolve(import.meta.dirname, '..');
const [days = '35', seed = '1'] = process.argv.slice(2);
const { status } = spawnSync(
  process.execPath,
  [
    'node_modules/vitest/vitest.mjs',
    'run',
    '--project=game',
    '--reporter=dot',
    '--silent=true',
    'test/month',
  ],
  { cwd: root, stdio: 'inherit', env: { ...process.env, MONTH_DAYS: days, MONTH_SEED: seed } },
);
process.exitCode = status ?? 1;
