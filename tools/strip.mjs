// Plays effects by their ids in the running page and writes one picture with a row of moments for each:
// node tools/strip.mjs result_bao1 47_dianji [--frames 8] [--every 0.1] [--from 0] [--size 360] [--play mov_1]
// [--dark] [--move] [--out FILE.png]
import { mkdirSync } from 'node:fs';
import path from 'node:path';
import { parseArgs } from 'node:util';
import sharp from 'sharp';
import { openStill, withBrowser } from './pictures.mjs';

const root = path.resolve(import.meta.dirname, '..');
const text = (value) => ({ type: 'string', default: value });
const { values: options, positionals: ids } = parseArgs({
  allowPositionals: true,
  options: {
    frames: text('8'),
    every: text('0.1'),
    from: text('0'),
    size: text('360'),
    /** Movement of a skeleton. */
    play: text('mov_1'),
    /** On the shade behind dialogs. */
    dark: { type: 'boolean' },
    /** Led along a curve, as trails are. */
    move: { type: 'boolean' },
    out: text('build/shots/strip.png'),
  },
});

/** Runs in the page: the clock stands still from here on, `window.step(seconds)` moves it. */
async function prepare({ dark, move, play }) {
  // Playwright sends only the source of this function into the page, so nothing from the top of
  // this module is in reach and the game's modules are imported here.
  const [{ runFrame }, { mgrPool }, { mgrCfg }, { mgrDirector }, { LayerColor }, { Color }, { Node }] =
    await Promise.all(
      [
        'engine/loop',
        'game/manager/core/mgrPool',
        'game/manager/core/mgrCfg',
        'game/manager/core/mgrDirector',
        'zuframework/view/LayerColor',
        'engine/math',
        'engine/scene/Node',
      ].map((name) => import(/* @vite-ignore */ `/src/${name}.ts`)),
    );
  const canvas = mgrDirector.getRunningSceneCanvas();
  // A frame already asked for still comes; the wait below lets it pass. After that frames run only
  // through `step` and `show`.
  window.requestAnimationFrame = () => 0;
  await new Promise((done) => setTimeout(done, 100));
  const tables = {
    particle: 'particle_db',
    animNode: 'anim_node_db',
    spine: 'spine_db',
    anim3D: 'animation3d_db',
  };
  if (dark) {
    const shade = new LayerColor(Color.hex('#3A1740'));
    shade.setContentSize(2000, 2000);
    shade.opacity = 190;
    canvas.addChild(shade, 20000);
  }
  const holder = new Node('holder');
  canvas.addChild(holder, 30000);
  let time = 0;
  // With `--move` a lying figure eight, 120 to each side and 70 up and down, which starts in the
  // middle.
  const at = (t) => (move ? { x: Math.sin(t * 5) * 120, y: Math.sin(t * 10) * 70 } : { x: 0, y: 0 });
  window.step = (seconds) => {
    // Whole frames only, rounded up: 0.1 s makes 6 frames, 0.11 s makes 7. The small tolerance
    // keeps a rounding error in `left` from adding one more.
    for (let left = seconds; left > 1e-6; left -= 1 / 60) {
      time += 1 / 60;
      // Moved before the frame runs, so that the frame already sees the new place.
      holder.position = at(time);
      runFrame(1 / 60);
    }
  };
  // Replaces the effect in the holder by another and sets the time back, so each row starts alike.
  // The first table that knows the id decides the kind.
  window.show = async (id) => {
    const [kind] = Object.entries(tables).find(([, table]) => mgrCfg.get(table, id)) ?? [];
    if (!kind) throw Error(`no table has the effect ${id}`);
    holder.destroyAllChildren();
    await new Promise((done) => {
      // The game's loop stands still, so frames of no length are run until the pool reports that
      // the effect is loaded; no time passes for it.
      const poll = setInterval(() => runFrame(0), 10);
      mgrPool.preload(kind, id, () => {
        clearInterval(poll);
        done();
      });
    });
    time = 0;
    holder.position = at(0);
    const node = mgrPool.get(kind, id);
    holder.addChild(node);
    // Only a skeleton is told which movement to play; a particle effect gets no call at all.
    if (kind === 'spine') node.play(play);
    else if (kind !== 'particle') node.play();
    runFrame(0);
  };
}

async function main() {
  if (!ids.length) throw Error('Which effect? node tools/strip.mjs result_bao1');
  const [frames, every, from, size] = ['frames', 'every', 'from', 'size'].map((name) =>
    Number(options[name]),
  );
  await withBrowser(async (browser, address) => {
    const page = await browser.newPage({ viewport: { width: 576, height: 1024 } });
    const errors = await openStill(page, address);
    // Must come before the loop, which calls the `show` and `step` it leaves on the window.
    await page.evaluate(prepare, options);
    // A square around the middle of the 576 by 1024 view: size 360 starts at x 108 and y 332.
    const clip = { x: 288 - size / 2, y: 512 - size / 2, width: size, height: size };
    const cells = [];
    for (const [row, id] of ids.entries()) {
      await page.evaluate((name) => window.show(name), id);
      await page.evaluate((seconds) => window.step(seconds), from);
      for (let i = 0; i < frames; i++) {
        // The first picture is taken one frame after `--from`, the others `--every` seconds apart:
        // by default at 0.017, 0.117, 0.217 and so on.
        await page.evaluate((seconds) => window.step(seconds), i ? every : 1 / 60);
        // Moments go to the right and effects downwards: at size 360 the third moment of the
        // second effect lies at 720, 360.
        cells.push({ input: await page.screenshot({ clip }), left: i * size, top: row * size });
      }
    }
    // A relative `--out` counts from the root of the project, not from where the tool was called.
    const file = path.resolve(root, options.out);
    mkdirSync(path.dirname(file), { recursive: true });
    await sharp({
      create: { width: frames * size, height: ids.length * size, channels: 3, background: '#fff' },
    })
      .composite(cells)
      .png()
      .toFile(file);
    console.log(path.relative(process.cwd(), file));
    // Thrown only after the picture is written, so it is there to look at even when the page had
    // errors.
    if (errors.length) throw Error(errors.join('\n'));
  });
}

main().catch((error) => {
  console.error(error.message);
  process.exitCode = 1;
});
