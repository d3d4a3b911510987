// Plays the game like a curious child, by real touches, and notes what it meets:
// npm run monkey -- [--minutes 10] [--seed 1] [--width 576] [--height 1024] [--scale 1] [--slow] [--guide]
//   [--address http://localhost:5173/] [--out build/monkey]
// --slow: a weak phone on a weak network; --guide: with the tutorials of a new player.
import { mkdirSync, rmSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { parseArgs } from 'node:util';
import { launch, openGame } from '../browser.mjs';
import { openServer } from '../server.mjs';
import { giveEyes, plain, prepare, root, sheet, sleep, within } from './page.mjs';

const text = (value) => ({ type: 'string', default: value });
const { values: options } = parseArgs({
  options: {
    minutes: text('10'),
    seed: text('1'),
    width: text('576'),
    height: text('1024'),
    scale: text('1'),
    slow: { type: 'boolean', default: false },
    guide: { type: 'boolean', default: false },
    address: { type: 'string' },
    out: text('build/monkey'),
  },
});
const [minutes, seed, width, height, scale] = ['minutes', 'seed', 'width', 'height', 'scale'].map((name) => {
  const value = Number(options[name]);
  if (value > 0 || (name === 'seed' && Number.isFinite(value))) return value;
  throw Error(`--${name} wants a number, not "${options[name]}"`);
});

/** Seconds without any effect, after which a screen is suspected to be a dead end. */
const DEAD_END = 20;
/** Seconds that a view may take to open. */
const OPENING = 20;
/** Touches told with each error. */
const TRAIL = 10;
const BACK = /close|back|return|cancel|quit|exit/i;
const WORDS = ['小汐', 'abc123', '🦄🦄', ' ', '很长很长很长很长很长很长很长很长的名字', '<b>&'];

// ---- chance ----

let state = seed >>> 0;
/** mulberry32 */
const random = () => {
  state = (state + 0x6d2b79f5) | 0;
  let t = Math.imul(state ^ (state >>> 15), 1 | state);
  t = (t + Math.imul(t ^ (t >>> 7), 61 | t)) ^ t;
  return ((t ^ (t >>> 14)) >>> 0) / 2 ** 32;
};
const pick = (list) => list[Math.floor(random() * list.length)];
const pickBy = (list, weight) => {
  let rest = random() * list.reduce((sum, item) => sum + weight(item), 0);
  return list.find((item) => (rest -= weight(item)) <= 0) ?? list.at(-1);
};

// ---- what is noted ----

const out = path.resolve(root, options.out);
/** Since the game stands for the first time. */
let begin = Date.now();
const now = () => Math.round((Date.now() - begin) / 100) / 10;
const result = {
  options: { minutes, seed, width, height, scale, slow: options.slow, guide: options.guide },
  seconds: 0,
  touches: 0,
  /** By class name: { first, visits, touches, picture, ways out: by what it was left }. */
  views: {},
  /** "view > node": { touches, leadsTo }. */
  buttons: {},
  errors: [],
  deadEnds: [],
  noWayBack: [],
  restarts: [],
  videos: 0,
  memory: [],
};
const trail = [];
const note = (what) => {
  trail.push(`${now()} s ${what}`);
  if (trail.length > TRAIL) trail.shift();
};

const exact = (target) => `${target.view} > ${target.name}`;
/** Cells of a list are one kind of button: "nodePart12036" and "nodePart12037". */
const kindOf = (key) => key.replace(/\d+/g, '#');
/** Touches by kind. */
const kinds = new Map();
const isNew = (key) => !result.buttons[key].touches && !kinds.has(kindOf(key));
const buttonOf = (target) =>
  (result.buttons[exact(target)] ??= { kind: target.kind, touches: 0, leadsTo: [] });

// ---- the page ----

let server;
let browser;
let page;
let touch;
let errors = [];

const address = () => {
  const url = new URL(server.address);
  if (options.guide) url.searchParams.set('guide', 'on');
  return url.href;
};

/** A weak phone. Not while the page loads: it comes in hundreds of files while developing. */
async function slowDown(on) {
  if (!options.slow) return;
  await touch.send('Emulation.setCPUThrottlingRate', { rate: on ? 4 : 1 });
  const network = on
    ? { latency: 150, downloadThroughput: 200_000, uploadThroughput: 100_000 }
    : { latency: 0, downloadThroughput: -1, uploadThroughput: -1 };
  await touch.send('Network.emulateNetworkConditions', { offline: false, ...network });
}

/** Runs in the page: a hidden page gets no frames. */
const hideable = () => {
  const frame = requestAnimationFrame.bind(window);
  let hidden = false;
  const waiting = [];
  window.requestAnimationFrame = (fn) => (hidden ? -waiting.push(fn) : frame(fn));
  for (const [name, value] of [
    ['visibilityState', () => (hidden ? 'hidden' : 'visible')],
    ['hidden', () => hidden],
  ])
    Object.defineProperty(document, name, { get: value });
  window.__hide = (on) => {
    hidden = on;
    document.dispatchEvent(new Event('visibilitychange'));
    if (on) return;
    for (const fn of waiting.splice(0)) frame(fn);
  };
};

/** A new player in a new browser. */
async function start() {
  await browser?.close().catch(() => {});
  browser = await launch();
  const phone = { viewport: { width, height }, deviceScaleFactor: scale, isMobile: true, hasTouch: true };
  const context = await browser.newContext(phone);
  page = await context.newPage();
  context.on('page', (other) => other.close().catch(() => {}));
  page.on('dialog', answer);
  await prepare(page);
  await page.addInitScript(hideable);
  touch = await context.newCDPSession(page);
  errors = await openGame(page, address());
  await giveEyes(page);
  await slowDown(true);
}

/** Videos and all else that the host asks: mostly yes. */
function answer(dialog) {
  const yes = random() < 0.8;
  result.videos++;
  note(`answers "${dialog.message().slice(0, 40)}" with ${yes ? 'yes' : 'no'}`);
  const said = yes ? dialog.accept(dialog.type() === 'prompt' ? pick(WORDS) : undefined) : dialog.dismiss();
  said.catch(() => {});
}

async function reload() {
  await slowDown(false);
  await within(30, page.reload({ waitUntil: 'commit' }), 'reloading');
  const stands = () => window.__game?.ready.then(() => true);
  await within(90, page.waitForFunction(stands, null, { polling: 100 }), 'starting again');
  await giveEyes(page);
  await slowDown(true);
}

/** After a broken screen: the same player again, or a new one when that does not help. */
async function recover(why) {
  result.restarts.push({ at: now(), why, touches: [...trail] });
  collect();
  last = null;
  try {
    // it may hang in an endless loop
    await within(5, touch.send('Runtime.terminateExecution'), 'stopping').catch(() => {});
    await reload();
    note('the page was loaded again');
  } catch (error) {
    result.restarts.push({
      at: now(),
      why: `${plain(error.message)}; a new player begins`,
      touches: [...trail],
    });
    collect();
    await start();
    note('a new player began');
  }
}

const look = () =>
  within(
    20,
    page.evaluate(() => window.__eyes.look()),
    'looking',
  );

async function shoot(file) {
  await within(30, page.screenshot({ path: path.join(out, file), timeout: 30_000 }), 'taking a picture');
  return file;
}

/** Errors since the last time belong to the touches just before. */
function collect() {
  const fresh = errors.splice(0).map(plain);
  const found = [];
  for (const error of fresh) {
    const key = error.split('\n')[0].replace(/\d+/g, '#').slice(0, 200);
    const known = result.errors.find((e) => e.key === key);
    if (known) known.count++;
    else {
      const entry = {
        key,
        at: now(),
        view: last?.view ?? '',
        count: 1,
        text: error.slice(0, 1500),
        touches: [...trail],
      };
      result.errors.push(entry);
      found.push(entry);
    }
  }
  return found;
}

// ---- hands ----

async function finger(type, point) {
  const touchPoints = point ? [{ x: point.x, y: point.y }] : [];
  await within(20, touch.send('Input.dispatchTouchEvent', { type, touchPoints }), 'touching');
}

function count() {
  result.touches++;
  const view = result.views[last?.view];
  if (view) view.touches++;
}

async function tap(point, hold = 50) {
  count();
  await finger('touchStart', point);
  await sleep(hold);
  await finger('touchEnd');
}

async function drag(from, dx, dy) {
  count();
  const inside = (n, most) => Math.min(most - 2, Math.max(2, n));
  await finger('touchStart', from);
  for (let i = 1; i <= 8; i++) {
    await sleep(16);
    await finger('touchMove', {
      x: inside(from.x + (dx * i) / 8, width),
      y: inside(from.y + (dy * i) / 8, height),
    });
  }
  await finger('touchEnd');
}

async function type() {
  const isField = () => /^(INPUT|TEXTAREA)$/.test(document.activeElement?.tagName ?? '');
  if (!(await within(10, page.evaluate(isField), 'looking for a field'))) return;
  const word = pick(WORDS);
  note(`types "${word}"`);
  await within(10, page.keyboard.insertText(word), 'typing');
  await within(10, page.keyboard.press('Enter'), 'typing');
}

// ---- the child ----

let last = null;
/** What was touched last and where, to learn where it leads. */
let pressed = null;
/** Since when nothing has had any effect. */
let still = { since: 0, mark: '' };

const touchable = (seen) =>
  seen.targets.filter((t) => ['button', 'area', 'field'].includes(t.kind) && !t.large);
const newness = (target) => {
  const often = kinds.get(kindOf(exact(target))) ?? 0;
  const same = buttonOf(target).touches;
  return (same ? 0.3 / (1 + same) : 1) / (1 + often);
};

/** The buttons that lead, over other views, to the nearest one with something new; those back when it lies below. */
function wayToNews(seen) {
  const nexts = (view) =>
    Object.entries(result.buttons).flatMap(([key, { leadsTo }]) =>
      key.startsWith(`${view} > `) ? leadsTo.map((to) => [key, to]) : [],
    );
  const hasNews = (view) =>
    Object.keys(result.buttons).some((key) => key.startsWith(`${view} > `) && isNew(key));
  const known = new Set([seen.view]);
  let edge = nexts(seen.view).map(([first, view]) => ({ first, view }));
  while (edge.length) {
    const found = edge.filter(({ view }) => hasNews(view)).map(({ first }) => first);
    const here = touchable(seen).filter((t) => found.includes(exact(t)));
    if (here.length) return here;
    edge = edge
      .filter(({ view }) => !known.has(view) && known.add(view))
      .flatMap(({ first, view }) => nexts(view).map(([, to]) => ({ first, view: to })));
  }
  return touchable(seen).filter((t) => BACK.test(t.name));
}

async function press(target) {
  const button = buttonOf(target);
  button.touches++;
  const kind = kindOf(exact(target));
  kinds.set(kind, (kinds.get(kind) ?? 0) + 1);
  pressed = { key: exact(target), id: last.id, view: last.view };
  const mood = random();
  const how = mood < 0.1 ? 'twice at once' : mood < 0.14 ? 'for long' : '';
  note(`touches ${exact(target)} ${how}`.trim());
  await tap(target, how === 'for long' ? 1200 : 50);
  if (how === 'twice at once') {
    await sleep(60);
    await tap(target);
  }
  if (target.kind === 'field') await type();
}

async function goBack(seen) {
  const ways = touchable(seen).filter((t) => BACK.test(t.name));
  if (ways.length) return press(pick(ways));
  note('touches beside the dialog');
  pressed = { key: 'beside it', id: seen.id, view: seen.view };
  await tap({ x: width / 2, y: 12 });
}

async function act(seen) {
  const buttons = touchable(seen);
  const lists = seen.targets.filter((t) => t.kind === 'list');
  const mood = random();
  pressed = null;
  if (mood < 0.008) {
    note('loads the page again');
    await reload();
    last = null;
  } else if (mood < 0.02) {
    note('hides the page for a while');
    await within(
      10,
      page.evaluate(() => window.__hide(true)),
      'hiding',
    );
    await sleep(1000 + random() * 4000);
    await within(
      10,
      page.evaluate(() => window.__hide(false)),
      'showing',
    );
  } else if (mood < 0.06) {
    const place = { x: Math.round(random() * (width - 2)) + 1, y: Math.round(random() * (height - 2)) + 1 };
    note(`touches somewhere: ${place.x}, ${place.y}`);
    pressed = { key: 'somewhere', id: seen.id, view: seen.view };
    await tap(place);
  } else if (mood < (lists.length ? 0.18 : 0.08)) {
    const from = pick(lists) ?? { x: width / 2, y: height / 2, name: 'the screen', ways: [true, true] };
    const far = (random() < 0.7 ? -1 : 1) * (0.2 + random() * 0.4);
    const [dx, dy] = from.ways[0] && (!from.ways[1] || random() < 0.5) ? [far * width, 0] : [0, far * height];
    note(`drags ${from.name} by ${Math.round(dx)}, ${Math.round(dy)}`);
    await drag(from, dx, dy);
  } else if (mood < 0.24 || !buttons.length) {
    await goBack(seen);
  } else {
    const fresh = buttons.filter((t) => !buttonOf(t).touches && !(kinds.get(kindOf(exact(t))) > 3));
    // a way that was gone often has not led to the news
    const away = wayToNews(seen).filter((t) => random() < 3 / (3 + buttonOf(t).touches));
    const wanted = fresh.length ? fresh : away.length && random() < 0.7 ? away : buttons;
    await press(pickBy(wanted, newness));
  }
}

/** Waits for a view's entrance, then 1 s, and takes its picture. */
async function meet(seen) {
  const view = (result.views[seen.view] = { first: now(), visits: 0, touches: 0, waysOut: {} });
  const until = Date.now() + OPENING * 1000;
  let next = seen;
  // what it shows first may take a while; its buttons come at the end
  while (!(next.stands && touchable(next).length) && next.id === seen.id && Date.now() < until) {
    await sleep(200);
    next = await look();
  }
  if (next.id === seen.id && !next.stands) view.neverOpened = true;
  await sleep(1000);
  view.picture = await shoot(`views/${seen.view}.png`);
  const after = await look();
  if (after.view !== seen.view) view.pictureOf = after.view;
  return after;
}

/** Everything once, the ways out first. True as soon as something has had an effect. */
async function tryEverything(seen) {
  const all = touchable(seen).sort((a, b) => BACK.test(b.name) - BACK.test(a.name));
  const beside = [
    { x: width / 2, y: 12 },
    { x: width / 2, y: height / 2 },
    { x: width / 2, y: height - 12 },
  ];
  for (const target of [...all.slice(0, 15), ...beside]) {
    note(`tries ${target.name ? exact(target) : `${target.x}, ${target.y}`}`);
    await tap(target);
    await sleep(900);
    const after = await look();
    if (after.mark !== seen.mark) return true;
  }
  return false;
}

async function checkDeadEnd(seen) {
  if (seen.mark !== still.mark) still = { since: Date.now(), mark: seen.mark };
  const known = result.deadEnds.find((d) => d.view === seen.view && d.mark === seen.mark);
  if (Date.now() - still.since < (known ? DEAD_END / 4 : DEAD_END) * 1000) return;
  if (known) {
    known.count++;
    still = { since: Date.now(), mark: '' };
    await recover(`dead end in ${seen.view}, again`);
    return;
  }
  const before = [...trail];
  if (await tryEverything(seen)) {
    still = { since: Date.now(), mark: '' };
    return;
  }
  const picture = await shoot(`dead-end-${result.deadEnds.length + 1}.png`);
  const targets = touchable(seen).map(exact);
  const { view, open, mark } = seen;
  result.deadEnds.push({ at: now(), count: 1, view, open, mark, targets, picture, touches: before });
  still = { since: Date.now(), mark: '' };
  await recover(`dead end in ${seen.view}`);
}

/** Where the last touch has led. */
function learn(seen) {
  const before = last;
  last = seen;
  if (!before || before.id === seen.id) return;
  if (result.views[seen.view]) result.views[seen.view].visits++;
  const key = pressed?.id === before.id ? pressed.key : 'by itself';
  const button = result.buttons[key];
  // what lay below it depends on where it was opened
  const news = seen.view && !before.open.includes(seen.view);
  if (button && news && !button.leadsTo.includes(seen.view)) button.leadsTo.push(seen.view);
  // a question upon a screen may lead out of both; another dialog upon it is no way out
  for (const name of new Set(before.open)) {
    const left = !seen.open.includes(name) && result.views[name];
    if (left) left.waysOut[key] = (left.waysOut[key] ?? 0) + 1;
  }
}

async function measure() {
  await within(30, touch.send('HeapProfiler.collectGarbage'), 'measuring');
  const { usedSize } = await within(30, touch.send('Runtime.getHeapUsage'), 'measuring');
  const { nodes, all, view } = await look();
  const minute = Math.round(now() / 6) / 10;
  result.memory.push({
    minute,
    heapMB: Math.round(usedSize / 104857.6) / 10,
    nodes: all,
    active: nodes,
    view,
  });
}

async function step() {
  let seen = await look();
  if (seen.view && !result.views[seen.view]) {
    learn(seen);
    seen = await meet(seen);
    still = { since: Date.now(), mark: '' };
  }
  learn(seen);
  for (const target of touchable(seen)) buttonOf(target);
  await checkDeadEnd(seen);
  // the page may be a new one now
  if (last !== seen) return;
  if (seen.targets.length) await act(seen);
  await sleep(300 + random() * 700);
  for (const error of collect())
    if (result.errors.length <= 40)
      error.picture = await shoot(`errors/${result.errors.indexOf(error) + 1}.png`);
}

// ---- the report ----

function summary() {
  const { views, buttons, errors: faults, deadEnds, restarts, memory } = result;
  const names = Object.keys(views);
  const all = Object.values(buttons);
  const lines = [`# ${names.length} views in ${Math.round(result.seconds / 6) / 10} minutes`, ''];
  const list = (title, items) => items.length && lines.push(`## ${title}`, '', ...items, '');
  lines.push(
    `${result.touches} touches; ${all.filter((b) => b.touches).length} of ${all.length} buttons touched; seed ${seed}, ${width} x ${height}, scale ${scale}${options.slow ? ', slow' : ''}.`,
    '',
  );
  const steps = (touches) => touches.slice(-5).map((t) => `  - ${t}`);
  list(
    'Errors',
    faults.flatMap((e) => [
      `- ${e.count} x in ${e.view || 'the start'}: \`${e.text.split('\n')[0].slice(0, 300)}\``,
      ...steps(e.touches),
    ]),
  );
  list(
    'Dead ends',
    deadEnds.flatMap((d) => [`- ${d.count} x ${d.view} (${d.picture})`, ...steps(d.touches)]),
  );
  list(
    'Without a way back',
    result.noWayBack.map((v) => `- ${v.view}, after ${v.touches} touches there`),
  );
  list(
    'Never finished opening',
    names.filter((n) => views[n].neverOpened).map((n) => `- ${n}`),
  );
  const broken = restarts.filter(({ why }) => !why.startsWith('dead end'));
  list(
    'Broken, and loaded again',
    broken.flatMap((r) => [`- ${r.at} s: ${r.why}`, ...steps(r.touches)]),
  );
  list(
    'Memory',
    ['| Minute | Heap, MB | Nodes | Active | In |', '|---|---|---|---|---|'].concat(
      memory.map((m) => `| ${m.minute} | ${m.heapMB} | ${m.nodes} | ${m.active} | ${m.view} |`),
    ),
  );
  list('Views', [
    '| View | First, s | Touches | Left by |',
    '|---|---|---|---|',
    ...names.map(
      (n) =>
        `| ${n} | ${views[n].first} | ${views[n].touches} | ${Object.keys(views[n].waysOut).slice(0, 4).join(', ')} |`,
    ),
  ]);
  const never = Object.keys(buttons).filter(isNew);
  list(
    'Never touched',
    never.map((key) => `- ${key}`),
  );
  return lines.join('\n');
}

async function report() {
  result.seconds = Math.round(now());
  result.noWayBack = Object.entries(result.views)
    .filter(([name, v]) => name !== 'vHudDialog' && v.touches >= 8 && !Object.keys(v.waysOut).length)
    .map(([view, { touches }]) => ({ view, touches }));
  writeFileSync(path.join(out, 'result.json'), `${JSON.stringify(result, null, 1)}\n`);
  writeFileSync(path.join(out, 'summary.md'), summary());
  const bad = new Set([...result.errors, ...result.deadEnds, ...result.noWayBack].map((fault) => fault.view));
  const cells = Object.entries(result.views)
    .filter(([, v]) => v.picture)
    .map(([name, v]) => ({ file: path.join(out, v.picture), text: name, bad: bad.has(name) }));
  await sheet(path.join(out, 'sheet.png'), cells);
}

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
server = await openServer(options.address);
try {
  await start();
  begin = Date.now();
  await play();
} catch (error) {
  console.error(plain(error.message));
  process.exitCode = 1;
} finally {
  collect();
  await report();
  await browser?.close().catch(() => {});
  await server.close();
}
const { views, errors: faults, deadEnds, noWayBack } = result;
console.log(
  `${Object.keys(views).length} views, ${faults.length} errors, ${deadEnds.length} dead ends, ${noWayBack.length} without a way back: ${path.relative(root, path.join(out, 'summary.md'))}`,
);
process.exit();
