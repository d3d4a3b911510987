// Plays the game like a curious child, by real touches, and notes what it meets:
// npm run monkey -- [--minutes 10] [--seed 1] [--width 576] [--height 1024] [--scale 1] [--slow] [--slow-host]
//   [--guide] [--address http://localhost:5173/] [--out build/monkey]
// --slow: a weak phone on a weak network; --slow-host: videos take up to 20 s, one in four is refused;
// --guide: with the tutorials of a new player.
import { mkdirSync, rmSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { recover, step } from './child.mjs';
import { beginNow, collect, now, result } from './notes.mjs';
import { minutes, out } from './options.mjs';
import { plain, root } from './page.mjs';
import { close, connect, errors, measure, start } from './phone.mjs';
import { report } from './report.mjs';

async function play() {
  const end = Date.now() + minutes * 60_000;
  let next = Date.now();
  let troubles = 0;
  while (Date.now() < end) {
    try {
      if (Date.now() >= next) {
        next += 60_000;
        await measure();
        writeFileSync(path.join(out, 'result.json'), `${JSON.stringify(result, null, 1)}\n`);
      }
      await step();
      troubles = 0;
    } catch (error) {
      if (++troubles > 4) throw error;
      await recover(plain(error.message).split('\n')[0]).catch((again) => {
        result.restarts.push({ at: now(), why: plain(again.message), touches: [] });
      });
    }
  }
}

rmSync(out, { recursive: true, force: true });
for (const folder of ['views', 'errors']) mkdirSync(path.join(out, folder), { recursive: true });
await connect();
try {
  await start();
  beginNow();
  await play();
} catch (error) {
  console.error(plain(error.message));
  process.exitCode = 1;
} finally {
  collect(errors);
  await report();
  await close();
}
const { views, errors: faults, deadEnds, noWayBack } = result;
console.log(
  `${Object.keys(views).length} views, ${faults.length} errors, ${deadEnds.length} dead ends, ${noWayBack.length} without a way back: ${path.relative(root, path.join(out, 'summary.md'))}`,
);
process.exit();
