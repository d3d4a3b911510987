/*
 * Drives the asset store through a scripted clock and a fake network, so that retries, time limits
 * and the life of pictures in memory can be checked to the millisecond. Before each test a small
 * list is installed under the prefix "base/", and clock, network and store are put back
 * afterwards. A test starts loads, then calls `frame` to let promises settle and to run the
 * callbacks; time moves only when the test advances the clock. The fake network writes down each
 * address asked for and the console is captured, so tests can compare how often something was
 * fetched or reported.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { endGame } from '../boot/reset';
import { pause, setClock } from '../time/clock';
import { ScriptedClock } from '../time/scripted';
import { assets } from './assets';
import { type Bytes, setFetch } from './download';
import { loaderOf, registerLoader } from './loaders';
import { setQuiet, whenQuiet } from './quiet';
import type { AssetKind, AssetList, Texture } from './types';

/**
 * 20 by 20 pixels in an atlas of scale 2, hence the size of 10 by 10 in the frames below.
 */
const rect: [number, number, number, number] = [0, 0, 20, 20];
/**
 * Files are keyed by "kind:path", frames by path alone. `cfg/a.b` has a dot in its own name on
 * purpose: `find` has to try the exact path before it strips an extension, or it would look for
 * `cfg/a`.
 */
const list: AssetList = {
  frames: {
    'ui/panel': { atlas: 'ui', rect, size: [10, 10], slice: [3, 3, 3, 3] },
    'ui/close': { atlas: 'ui', rect, size: [12, 14], trim: [1, 2] },
    'part/dress': { atlas: 'dress', rect, size: [10, 10] },
  },
  atlases: {
    ui: { url: 'ui.webp', width: 64, height: 64, scale: 2 },
    dress: { url: 'dress.webp', width: 64, height: 64, scale: 2 },
  },
  files: {
    'json:cfg/a.b': 'a.json',
    'json:cfg/c': 'c.json',
    'json:other/d': 'd.json',
    'prefab:node/vRow': 'row.json',
    'clip:jump': 'jump.json',
  },
};
/**
 * Keyed by full address, prefix included. Tests add entries and nobody removes them, so a test has
 * to set whatever it depends on itself.
 */
const files: Record<string, unknown> = {
  'base/a.json': { a: 1 },
  'base/c.json': { c: 1 },
  'base/d.json': { d: 1 },
  'base/row.json': {
    components: [{ type: 'Sprite', frame: 'frame:ui/panel' }],
    children: [{ components: [{ type: 'Clips', all: ['clip:jump', 'frame:gone'] }] }],
  },
  'base/jump.json': { length: 2 },
};

let clock: ScriptedClock;
let asked: string[];
let offline: boolean;
let console_: { error: string[]; warn: string[] };

beforeEach(() => {
  clock = new ScriptedClock(0);
  setClock(clock);
  asked = [];
  offline = false;
  console_ = { error: [], warn: [] };
  vi.spyOn(console, 'error').mockImplementation((...all) => void console_.error.push(all.join(' ')));
  vi.spyOn(console, 'warn').mockImplementation((...all) => void console_.warn.push(all.join(' ')));
  setFetch(async (url) => {
    // Noted before the failure below, so attempts that fail count too.
    asked.push(url);
    if (offline || !(url in files)) throw new Error('offline');
    return new TextEncoder().encode(JSON.stringify(files[url]));
  });
  // Clips are read as plain JSON here, which lets `jump` be compared with its file. The loader
  // registry isn't part of what `assets.reset` restores, so the former loader is put back by hand.
  const readClip = loaderOf('clip');
  registerLoader('clip', (source) => source.json());
  onTestFinished(() => readClip && registerLoader('clip', readClip));
  assets.init(list, 'base/');
});
afterEach(() => {
  setClock(null);
  setFetch(null);
  assets.reset();
});

/** A frame: what has arrived is handed out again and again until nothing is left. */
const frame = async () => {
  await clock.settle();
  // The last call, which finds nothing to hand out, is also the one that runs `tidy`. Spare
  // pictures can therefore leave memory at the end of each frame, after the callbacks had their
  // chance to hold them.
  while (assets.deliver());
};

test('an asset missing on the short list waits for the full one, which is loaded only when needed', async () => {
  files['base/all.json'] = list;
  assets.init({ frames: {}, atlases: {}, files: { 'json:other/d': 'd.json' }, more: 'all.json' }, 'base/');
  const answers: unknown[] = [];
  const ask = (path: string, kind: AssetKind) =>
    assets.load(path, kind, (error, asset) => answers.push(error ? null : asset));
  ask('other/d', 'json');
  await frame();
  expect(asked).toEqual(['base/d.json']);
  // Neither path is on the short list, so both wait for the same `completing` promise; that is why
  // the full list is fetched once.
  for (const path of ['cfg/c', 'cfg/gone']) ask(path, 'json');
  await frame();
  // `cfg/gone` is answered first: it fails as soon as the full list is in, while `cfg/c` still has
  // a download of its own ahead.
  expect(answers).toEqual([{ d: 1 }, null, { c: 1 }]);
  expect(asked.filter((url) => url === 'base/all.json')).toHaveLength(1);
  // Only now can `has` say no. While `more` is set it returns true for every path, since the full
  // list might still name it.
  expect([assets.has('cfg/c', 'json'), assets.has('cfg/gone', 'json')]).toEqual([true, false]);
});

test('a full list that comes damaged for a while does not close the way to its assets for good', async () => {
  let answer: unknown = new TextEncoder().encode('<!doctype html>');
  setFetch(async () => answer as Bytes);
  assets.init({ frames: {}, atlases: {}, files: { 'json:cfg/c': 'c.json' }, more: 'all.json' }, 'base/');
  const answers: unknown[] = [];
  const ask = async () => {
    assets.load('other/d', 'json', (_error, asset) => answers.push(asset));
    // Six seconds in steps of 100 ms, enough for the repeated attempts at a damaged file to run
    // out.
    for (let i = 0; i < 60; i++, clock.runFor(100)) await frame();
  };
  await ask();
  answer = new TextEncoder().encode(JSON.stringify(list));
  await ask();
  // The first failure sets `completing` back to null, so the second request fetches the list anew.
  // The asset equals the list because this network gives the same bytes for every address,
  // `d.json` included.
  expect(answers).toEqual([null, list]);
});

test('assets that share a file are cut out of one download', async () => {
  files['base/all.json'] = [{ a: 1 }, { text: '国' }];
  // The numbers are offset and length in bytes, not characters. In [{"a":1},{"text":"国"}] the
  // first object takes bytes 1 to 7 and the second starts at 9; it has 12 characters but 14 bytes,
  // as 国 takes three in UTF-8.
  assets.init({ ...list, files: { 'json:a': 'all.json#1,7', 'json:b': 'all.json#9,14' } }, 'base/');
  const seen: unknown[] = [];
  assets.loadList(['a', 'b'], 'json', (_error, all) => void seen.push(...all!));
  await frame();
  // Drops the parsed asset only. The next load must parse it again, yet the shared file isn't
  // fetched a second time.
  assets.release('a', 'json');
  assets.load('a', 'json', (_error, asset) => void seen.push(asset));
  await frame();
  expect([seen, asked]).toEqual([[{ a: 1 }, { text: '国' }, { a: 1 }], ['base/all.json']]);
});

test('an atlas without frames on the list is one picture of the same name', () => {
  const whole = { url: 'whole.webp', width: 40, height: 60, scale: 2 };
  assets.init({ ...list, atlases: { ...list.atlases, whole } }, 'base/');
  // `ui` gets no frame of its own because other frames are cut from it.
  expect(['whole', 'ui'].map((path) => assets.has(path, 'frame'))).toEqual([true, false]);
});

test('two loads at once share one download and are both answered, never inside the call', async () => {
  const log: unknown[] = [];
  assets.load('cfg/a.b', 'json', (error, asset) => log.push(error, asset));
  // With the extension stripped this is the same path, so it ends up under the same key in
  // `loading`.
  assets.load('cfg/a.b.json', 'json', (error, asset) => log.push(error, asset));
  expect([log, assets.get('cfg/a.b', 'json')]).toEqual([[], undefined]);
  await frame();
  expect([log, asked]).toEqual([[null, { a: 1 }, null, { a: 1 }], ['base/a.json']]);

  // cached: known at once, and still answered later
  const kept = assets.get('cfg/a.b.json', 'json');
  assets.load('cfg/a.b', 'json', () => log.push('again'));
  expect(log).toHaveLength(4);
  // The answer to the load above is already queued when the asset is forgotten. `hand` looks it up
  // again on delivery, finds nothing and requests it anew, so the callback never gets a missing
  // asset without an error. That is why two frames follow: one to run `hand`, one for the new
  // download.
  assets.release('cfg/a.b', 'json');
  expect([assets.get('cfg/a.b', 'json'), kept]).toEqual([undefined, { a: 1 }]);
  await frame();
  await frame();
  expect(log[4]).toBe('again');
});

test('an asset that is not on the list is answered with an error and reported once', async () => {
  const errors: (Error | null)[] = [];
  for (let i = 0; i < 2; i++) assets.load('cfg/none', 'json', (error) => errors.push(error));
  assets.load('cfg/c', 'frame', (error) => errors.push(error));
  await frame();
  expect(errors.map(Boolean)).toEqual([true, true, true]);
  // Three answers but two reports: `report` speaks once for each "kind:path", and `cfg/c` asked
  // for as a frame is another key than `cfg/c` as JSON.
  expect({
    errors: console_.error.length,
    asked,
    none: assets.has('cfg/none', 'json'),
    other: assets.has('cfg/c.json', 'json'),
  }).toEqual({ errors: 2, asked: [], none: false, other: true });
});

test('a failed download is tried again until it succeeds; "trouble" says when that begins and ends', async () => {
  const log: unknown[] = [];
  assets.events.on('trouble', (on) => log.push([clock.now(), on]));
  offline = true;
  assets.load('cfg/c', 'json', (_, asset) => log.push(asset));
  const times: number[] = [];
  for (let seen = 0; clock.now() < 40_000; clock.runFor(100)) {
    await frame();
    for (; seen < asked.length; seen++) times.push(clock.now());
  }
  // The pause starts at 300 ms and doubles after each failure: 300, 600, 1200, 2400, 4800, 9600.
  // From then on it stays at 10 seconds, so the attempt after 38900 is due at 48900.
  expect(times).toEqual([0, 300, 900, 2100, 4500, 9300, 18900, 28900, 38900]);
  offline = false;
  clock.runTo(48_900);
  await frame();
  // "trouble" ends before the asset is handed out, because callbacks wait for `deliver`.
  expect(log).toEqual([[0, true], [48_900, false], { c: 1 }]);
  expect(console_.warn).toHaveLength(1);
});

test('a download without an answer is tried again after ten seconds; a slow one goes on', async () => {
  const signals: AbortSignal[] = [];
  setFetch(async (url, watch) => {
    signals.push(watch!.signal);
    if (signals.length === 1) return new Promise(() => {});
    // Six silences of 8 seconds make 48 seconds in all, but each is shorter than the limit of ten
    // and `onBytes` starts the count again.
    for (let i = 0; i < 6; i++) {
      await pause(8000);
      watch!.onBytes();
    }
    return new TextEncoder().encode(JSON.stringify(files[url]));
  });
  const log: unknown[] = [];
  assets.events.on('trouble', (on) => log.push([clock.now(), on, assets.isFailing()]));
  assets.load('cfg/c', 'json', (_, asset) => log.push(asset));
  for (; clock.now() < 70_000; clock.runFor(100)) await frame();
  // The silent request is given up at 10000 and the next begins 300 ms later; 10300 + 48000 =
  // 58300. `isFailing` already agrees with the event when the listeners run.
  expect(log).toEqual([[10_000, true, true], [58_300, false, false], { c: 1 }]);
  expect(signals.map(({ aborted }) => aborted)).toEqual([true, false]);
});

test('a file that stays silent is asked for past the cache: another tab may hold the dead request', async () => {
  setFetch(async (url, watch) => {
    if (!watch!.bFresh) return new Promise(() => {});
    return new TextEncoder().encode(JSON.stringify(files[url]));
  });
  const log: unknown[] = [];
  assets.load('cfg/c', 'json', (_, asset) => log.push(asset));
  // Eleven seconds cover the ten of silence and the pause of 300 ms, but no second time limit.
  for (; clock.now() < 11_000; clock.runFor(100)) await frame();
  expect(log).toEqual([{ c: 1 }]);
});

test('a damaged file is downloaded again past the cache; if it stays damaged, the load fails', async () => {
  const loginPage = new TextEncoder().encode('<!doctype html>');
  const good = new TextEncoder().encode('[{"a":1}]');
  // In order of use: `a` gets a wrong page, a file cut off inside its piece, then a good one. `b`
  // gets five wrong pages and fails; its second load gets the good file.
  const answers = [loginPage, good.slice(0, 5), good, ...Array(5).fill(loginPage), good];
  const fresh: boolean[] = [];
  setFetch(async (_url, watch) => {
    fresh.push(watch!.bFresh);
    return answers.shift()!;
  });
  assets.init({ ...list, files: { 'json:a': 'all.json#1,7', 'json:b': 'b.json' } }, '');
  const seen: unknown[] = [];
  const ask = async (path: string) => {
    assets.load(path, 'json', (error, asset) => seen.push(asset ?? !!error));
    for (let i = 0; i < 50; i++, clock.runFor(100)) await frame();
  };
  await ask('a');
  await ask('b');
  await ask('b');
  expect(seen).toEqual([{ a: 1 }, true, [{ a: 1 }]]);
  // Each load begins with an ordinary request and goes past the cache only after damage. The last
  // false shows that a failed load leaves no mark on the next one.
  expect(fresh).toEqual([false, true, true, false, true, true, true, true, false]);
  expect([assets.isFailing(), console_.error.length]).toEqual([false, 1]);
});

test('a file that is gone from the server makes the page "outdated" until it is back', async () => {
  vi.stubGlobal('fetch', async () => new Response('', { status: 404 }));
  // Takes the fake network away, so that requests reach the stubbed global `fetch` and its status
  // is seen.
  setFetch(null);
  const told: unknown[] = [];
  for (const state of ['trouble', 'outdated']) assets.events.on(state, (on) => told.push([state, on]));
  assets.load('cfg/c', 'json', () => {});
  for (; clock.now() < 600; clock.runFor(100)) await frame();
  expect(told.splice(0)).toEqual([['trouble', true]]);
  for (; clock.now() < 20_000; clock.runFor(100)) await frame();
  // The two states replace each other: "trouble" is withdrawn before "outdated" is raised.
  expect(told.splice(0)).toEqual([
    ['trouble', false],
    ['outdated', true],
  ]);
  vi.stubGlobal('fetch', async () => new Response('{}'));
  for (; clock.now() < 40_000; clock.runFor(100)) await frame();
  expect(told).toEqual([['outdated', false]]);
  vi.unstubAllGlobals();
});

test('a postponed file is loaded when it is let go, all others at once', async () => {
  let free = () => {};
  const later = new Promise<void>((done) => (free = done));
  // The address comes as it stands on the list, without "base/": `postponed` is asked before the
  // prefix is added.
  assets.postpone((address) => (address === 'c.json' ? later : undefined));
  const seen: unknown[] = [];
  for (const path of ['cfg/c', 'cfg/a.b']) assets.load(path, 'json', (_, asset) => seen.push(asset));
  await frame();
  expect(seen).toEqual([{ a: 1 }]);
  free();
  await frame();
  expect(seen).toEqual([{ a: 1 }, { c: 1 }]);
});

test('pictures that nobody shows leave memory, the oldest first, and come back when needed', async () => {
  const changes: string[] = [];
  const note = (what: string) => (texture: Texture) => changes.push(`${what} ${texture.url}`);
  assets.events.on('gone', note('gone'));
  assets.events.on('here', note('here'));
  // With mipmaps each takes 2048 × 1024 × 16 / 3, about 11.2 million bytes. Two fit into the 24
  // million of `SPARE`, three don't.
  const large = ['a', 'b', 'c'].map((name) => [name, { url: name, width: 2048, height: 1024, scale: 2 }]);
  const frames = large.map(([name]) => [name, { atlas: name, rect, size: [10, 10] }]);
  // Two paths for one file: `node/vOther` is later loaded for the first time, though its picture
  // `b` is in memory already.
  const prefab = { 'prefab:node/vRow': 'b.json', 'prefab:node/vOther': 'b.json' };
  assets.init(
    { frames: Object.fromEntries(frames), atlases: Object.fromEntries(large), files: prefab },
    'base/',
  );
  files['base/b.json'] = { components: [{ type: 'Sprite', frame: 'frame:b' }] };
  const load = async (path: string, kind: AssetKind = 'frame') => {
    assets.load(path, kind, () => changes.push(`got ${path}`));
    await frame();
    return assets.get(path, 'frame')!;
  };
  const a = await load('a');
  assets.hold(a.texture);
  await load('node/vRow', 'prefab');
  const c = await load('c');
  expect(changes.splice(0)).toEqual(['here a', 'got a', 'here b', 'got node/vRow', 'here c', 'got c']);
  // All three are spare now, in the order b, c, a, since `a` joins only when it is let go. That is
  // too much, but none has been spare for 10 seconds.
  assets.letGo(a.texture);
  await frame();
  // not at once: the next screen may want it
  expect(changes).toEqual([]);
  clock.runFor(10_000);
  await frame();
  // only the pixels are gone, the frame stays
  expect([changes.splice(0), assets.get('b', 'frame')?.path]).toEqual([['gone b'], 'b']);
  expect(['a', 'b'].map((path) => assets.isReady(path, 'frame'))).toEqual([true, false]);
  expect(assets.isReady('node/vRow', 'prefab')).toBe(false);
  await load('node/vRow', 'prefab');
  // `b` returns as the youngest and makes it three again, so `c`, now the oldest, goes. It goes
  // last because `tidy` runs after the callbacks.
  expect(changes.splice(0)).toEqual(['here b', 'got node/vRow', 'gone c']);
  assets.hold(c.texture);
  await frame();
  expect([changes.splice(0), assets.get('c', 'frame') === c]).toEqual([['here c'], true]);
  // a prefab that has just asked for a picture keeps it in memory
  clock.runFor(5000);
  assets.hold(a.texture);
  assets.letGo(a.texture);
  clock.runFor(4000);
  // Asking for `b` renews its time from 10000 to 19000 and moves it behind `a`, spare since 15000.
  // At 21000 the oldest is thus 6 seconds old and all three stay; without the renewal `b` would be
  // 11 seconds old and leave.
  await load('node/vOther', 'prefab');
  assets.letGo(c.texture);
  clock.runFor(2000);
  await frame();
  expect(changes).toEqual(['got node/vOther']);
});

test('a prefab does not wait for pictures marked as late; a second load does', async () => {
  const frames = Object.fromEntries(
    ['near', 'far', 'both'].map((name) => [name, { atlas: name, rect, size: [10, 10] as [number, number] }]),
  );
  const atlas = (url: string) => ({ url, width: 8, height: 8, scale: 1 });
  const atlases = { near: atlas('near'), far: atlas('far'), both: atlas('both') };
  assets.init({ frames, atlases, files: { 'prefab:room': 'room.json' } }, '');
  const sprite = (name: string) => ({ components: [{ type: 'Sprite', frame: `frame:${name}` }] });
  // `both` is named in the late branch and outside it; being needed outside is enough to make the
  // prefab wait for it.
  files['room.json'] = {
    children: [{ late: true, children: [sprite('far'), sprite('both')] }, sprite('near'), sprite('both')],
  };
  const ready = () => ['near', 'both', 'far'].map((name) => assets.isReady(name, 'frame'));
  const seen: unknown[] = [];
  const load = () => assets.load('room', 'prefab', () => seen.push(ready()));
  load();
  await frame();
  // the late frame is known already, its pixels are still to come
  expect([seen, assets.get('far', 'frame')?.texture.width]).toEqual([[[true, true, false]], 8]);
  // The prefab is cached, but `far` is among its needs, so `isReady` is false and `bringBack`
  // fetches the picture before the answer.
  load();
  await frame();
  expect(seen[1]).toEqual([true, true, true]);
});

test('whenQuiet waits until all is quiet, and forgets what an ended game has asked for', async () => {
  const done: string[] = [];
  whenQuiet(() => done.push('at once'));
  let calm = () => {};
  const begin = () => setQuiet(new Promise<void>((settle) => (calm = settle)));
  begin();
  whenQuiet(() => done.push('never'));
  // Drops the callback waiting so far, but not the wait itself: the one added next still has to
  // sit out the same promise.
  endGame();
  whenQuiet(() => done.push('later'));
  expect(done).toEqual(['at once']);
  calm();
  await frame();
  whenQuiet(() => done.push('at once again'));
  expect(done).toEqual(['at once', 'later', 'at once again']);
});

test('a prefab loads with all assets that it names; a missing one does not hold it up', async () => {
  let done = false;
  assets.load('node/vRow', 'prefab', (error, prefab) => {
    done = !error && prefab!.children!.length === 1;
    expect([assets.get('ui/panel', 'frame')?.path, assets.get('jump', 'clip')]).toEqual([
      'ui/panel',
      { length: 2 },
    ]);
  });
  await frame();
  // The missing frame is reported under its own key, while the prefab comes without an error,
  // because `need` turns the failure into null.
  expect([done, console_.error]).toEqual([true, ['asset frame:gone: not on the list']]);
});

test('loadDir and loadList can be replaced from outside, and call no replaced load themselves', async () => {
  const seen: unknown[] = [];
  for (const name of ['load', 'loadDir', 'loadList'] as const) {
    const inner = assets[name] as (...all: unknown[]) => void;
    (assets as Record<string, unknown>)[name] = (...all: unknown[]) => {
      seen.push(all[0]);
      inner(...all);
    };
  }
  const got: unknown[] = [];
  const progress: string[] = [];
  assets.loadDir(
    'cfg',
    'json',
    (error, all) => got.push(error, all),
    (n, of) => progress.push(`${n}/${of}`),
  );
  assets.loadList(['other/d', 'other/none'], 'json', (error, all) => got.push(error?.message, all));
  assets.loadList([], 'json', (error, all) => got.push(error, all));
  await frame();
  // The empty list is answered first although it was asked last: its answer is queued within the
  // call, the others wait for downloads. A failed entry keeps its place as null, so results still
  // line up with the paths.
  expect(got).toEqual([null, [], null, [{ a: 1 }, { c: 1 }], 'not on the list', [{ d: 1 }, null]]);
  // `loadDir` goes on to the inner `loadList`, not to the replaced one, so a watcher counts each
  // outside call once.
  expect([seen, progress]).toEqual([
    ['cfg', ['other/d', 'other/none'], []],
    ['1/2', '2/2'],
  ]);
  // `init` puts the three functions back, so the load below is no longer noted.
  assets.reset();
  assets.load('x', 'json', () => {});
  expect(seen).toHaveLength(3);
});

test('the caller learns whether a remote picture has come or failed', async () => {
  const got: unknown[] = [];
  assets.loadRemote('http://faces/1.png', (error, texture) => got.push(error?.message, texture));
  files['http://faces/2.png'] = '';
  assets.loadRemote('http://faces/2.png', (error, texture) => got.push(error, texture?.url));
  await frame();
  expect(got).toEqual(['offline', null, null, 'http://faces/2.png']);
});

test('a picture that the browser never finishes is fetched again; one from elsewhere counts as failed', async () => {
  // The first two decodings never end, one for each load, so it doesn't matter which load comes
  // first. Only the third succeeds, and only the listed picture asks for it.
  const made = [new Promise(() => {}), new Promise(() => {}), {}];
  vi.stubGlobal('createImageBitmap', () => made.shift());
  onTestFinished(() => void vi.unstubAllGlobals());
  setFetch(async () => new Uint8Array());
  const got: unknown[] = [];
  assets.loadRemote('http://faces/1.png', (error) => got.push(error?.message));
  assets.load('ui/panel', 'frame', (_, panel) => got.push(panel?.path));
  for (; clock.now() < 21_000; clock.runFor(100)) await frame();
  expect(got).toEqual(['no answer', 'ui/panel']);
});
