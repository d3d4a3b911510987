// Writes pictures of prefabs as they stand, without the game:
// node tools/content/prefab-picture.mjs dialog/vPromptDialog [more names] [--width 576] [--height 1024] [--over room-far,room-floor,room-middle] [--dim] [--show CC_a,CC_b]
// --over puts backgrounds below, --dim the shadow of a dialog, --show switches on what is hidden at first.
import { mkdirSync } from 'node:fs';
import path from 'node:path';
import { parseArgs } from 'node:util';
import { openStill, withBrowser } from '../pictures.mjs';
import { assetOf } from './steps/prefabs.mjs';

const root = path.resolve(import.meta.dirname, '../..');
const { values: options, positionals: names } = parseArgs({
  allowPositionals: true,
  options: {
    width: { type: 'string', default: '576' },
    height: { type: 'string', default: '1024' },
    over: { type: 'string' },
    dim: { type: 'boolean' },
    show: { type: 'string' },
  },
});

await withBrowser(async (browser, address) => {
  for (const name of names) {
    const query = new URLSearchParams({ name: assetOf(name) });
    for (const option of ['over', 'show']) if (options[option]) query.set(option, options[option]);
    if (options.dim) query.set('dim', '');
    const page = await browser.newPage({
      viewport: { width: Number(options.width), height: Number(options.height) },
    });
    const errors = await openStill(page, `${address}tools/content/prefab-page.html?${query}`);
    const file = path.join(
      root,
      `build/shots/${name.replaceAll('/', '-')}-${options.width}x${options.height}.png`,
    );
    mkdirSync(path.dirname(file), { recursive: true });
    await page.screenshot({ path: file });
    await page.close();
    console.log(path.relative(process.cwd(), file));
    for (const error of errors) console.error(`${name}: ${error}`);
    if (errors.length) process.exitCode = 1;
  }
});
