// Draws all pictures that show her or her friends anew, from the doll's clothes and poses. `--check` only names those that
// are old.
import { spawnSync } from 'node:child_process';
import { cpSync, existsSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import path from 'node:path';
import sharp from 'sharp';

/** Later ones use what earlier ones have drawn. */
const PROGRAMS = [
  'art/ui/heads/make.mjs',
  'art/ui/page/make.mjs',
  'art/2d/people/make.mjs',
  'art/2d/singer/make.mjs',
  'art/2d/story/make.mjs',
  'art/2d/album/make.mjs',
];
/** Other machines round colours in another way. Steps of 255, on average over a picture. */
const SAME = 0.5;

const root = path.resolve(import.meta.dirname, '..');
const copy = path.join(root, 'build/portraits');
const contentOf = (folder) => path.join(folder, 'content');

function drawAll(folder) {
  for (const program of PROGRAMS) {
    const file = path.join(contentOf(folder), program);
    const { status } = spawnSync(process.execPath, [file], { stdio: ['ignore', 'ignore', 'inherit'] });
    if (status !== 0) throw Error(`content/${program} fails`);
  }
}

async function isSame(a, b) {
  if (!existsSync(a)) return false;
  if (readFileSync(a).equals(readFileSync(b))) return true;
  if (!/\.(webp|png)$/.test(a)) return false;
  const [one, other] = await Promise.all([a, b].map((file) => sharp(file).ensureAlpha().raw().toBuffer()));
  if (one.length !== other.length) return false;
  const off = one.reduce((sum, value, i) => sum + Math.abs(value - other[i]), 0);
  return off / one.length < SAME;
}

async function oldPictures() {
  rmSync(copy, { recursive: true, force: true });
  for (const folder of ['content', 'tools/content'])
    cpSync(path.join(root, folder), path.join(copy, folder), { recursive: true });
  drawAll(copy);
  const old = [];
  for (const entry of readdirSync(contentOf(copy), { recursive: true, withFileTypes: true })) {
    const drawn = path.join(entry.parentPath, entry.name);
    const file = path.relative(copy, drawn);
    if (entry.isFile() && !(await isSame(path.join(root, file), drawn))) old.push(file);
  }
  rmSync(copy, { recursive: true });
  return old;
}

if (process.argv.includes('--check')) {
  const old = await oldPictures();
  for (const file of old) console.error(`${file} is older than the doll: npm run portraits`);
  process.exitCode = old.length ? 1 : 0;
} else drawAll(root);
