import './door';
import { bootScreen } from './bootScreen';
import { assets } from './engine/assets/assets';
import { Downloads } from './engine/assets/download';
import { setQuiet } from './engine/assets/quiet';
import type { AssetKind, AssetList } from './engine/assets/types';
import { startInPage } from './engine/boot/start';
import { systemEvents } from './engine/events';
import { whereOnPage } from './engine/input/reach';
import { loadFonts } from './engine/render/fonts';
import { createRenderer } from './engine/render/renderer';
import { type FontTable, setFontTable } from './engine/text/fonts';
import { enter, openFiles } from './game/launch';
import { mgrCfg } from './game/manager/core/mgrCfg';
import {
  closeGuideIfAsked,
  openTestPanelIfAsked,
  openView,
  whenEntered,
  whenLoadingIsLeft,
} from './game/testDoor';
import { NetworkNotice } from './networkNotice';

const CONTENT = './content/';
/** The loading screen is worth seeing as soon as this is there. */
const FIRST_PICTURE = '2d/loadingbig/bg_face_new';
const LOGO = '2d/loadingafter/game_logo';
/** With it come the frames of the first screens. */
const KIT = '2d/default/white_dot';

/** Bytes; a later start fetches less. */
const FIRST_START = 500_000;
/** Milliseconds without any download. */
const QUIET = 2000;
/** Milliseconds after which nothing waits any longer for such a moment. */
const LONGEST_UNREST = 20_000;
const LOOK = 250;
/** Five seconds that she looks at nothing. */
const MOST_BLANK_FRAMES = 300;

const downloads = new Downloads(assets.events);
const json = <T>(file: string): Promise<T> =>
  downloads.read(CONTENT + file, (bytes) => JSON.parse(new TextDecoder().decode(bytes)));

const pause = (ms: number) => new Promise((done) => setTimeout(done, ms));

/** Bytes of the game that have come over the line instead of from the browser's cache. */
const fetched = (): number =>
  performance
    .getEntriesByType('resource')
    .reduce((sum, entry) => sum + (entry as PerformanceResourceTiming).transferSize, 0);

/** The main screen stands and has all it needs; from the cache there is no need to wait for that. */
const untilQuiet = async (): Promise<void> => {
  await whenEntered();
  if (fetched() < FIRST_START) return;
  const end = performance.now() + LONGEST_UNREST;
  for (let calm = 0; calm < QUIET && performance.now() < end; calm += LOOK) {
    await pause(LOOK);
    if (assets.isDownloading()) calm = 0;
  }
};

/** Browsers load pages ahead that she may never look at: until then the save belongs to the one she plays. */
const untilSeen = (): Promise<void> =>
  new Promise((done) => {
    const look = () => document.visibilityState !== 'hidden' && done();
    document.addEventListener('visibilitychange', look);
    look();
  });

const whenLoadingStands = (): Promise<void> =>
  new Promise((done) => systemEvents.once('MSG_DIALOG_OPEN', () => done()));

/** All that the loading page wants: a slow line must not stand idle, as it does when each step asks for its own files. */
const askAhead = (): void => {
  const ask = (path: string, kind: AssetKind) => assets.load(path, kind, () => {});
  ask('view/dialog/vLoadingDialog', 'prefab');
  ask('view/dialog/vHudDialog', 'prefab');
  for (const picture of [KIT, FIRST_PICTURE, LOGO]) ask(picture, 'frame');
  for (const file of new Set(mgrCfg.getDownloadFileNameArr())) ask(file, 'json');
};

const fetchFonts = async (list: AssetList, quiet: Promise<void>): Promise<void> => {
  const table = await json<FontTable>(list.files['json:fonts']!);
  setFontTable(table);
  void loadFonts(table, CONTENT, { left: whenLoadingIsLeft(), later: quiet });
};

/** The page says it first, then the loading screen, then a notice. */
const watchNetwork = (): void => {
  const notice = new NetworkNotice();
  const now = { trouble: false, outdated: false, loading: true };
  const tell = () => {
    const state = now.trouble ? 'trouble' : now.outdated ? 'outdated' : '';
    if (bootScreen.isShown) bootScreen.say(state === 'outdated' ? 'failed' : state);
    else notice.say(now.loading && state === 'trouble' ? '' : state);
  };
  const note = (change: Partial<typeof now>) => {
    Object.assign(now, change);
    tell();
  };
  assets.events.on('trouble', (trouble: boolean) => note({ trouble }));
  assets.events.on('outdated', (outdated: boolean) => note({ outdated }));
  void whenLoadingIsLeft().then(() => note({ loading: false }));
};

/** A browser that took the picture away gives it back at once, or never: then a new page has one, as soon as any may. */
const watchPicture = (canvas: HTMLCanvasElement): void => {
  canvas.addEventListener('webglcontextlost', () => {
    let frames = 0;
    const look = () => {
      if (!canvas.getContext('webgl2')!.isContextLost()) return;
      if (++frames % MOST_BLANK_FRAMES || !document.createElement('canvas').getContext('webgl2'))
        requestAnimationFrame(look);
      else location.reload();
    };
    look();
  });
};

const boot = async (): Promise<void> => {
  const canvas = document.createElement('canvas');
  canvas.style.visibility = 'hidden';
  document.body.append(canvas);
  watchNetwork();
  watchPicture(canvas);
  const stands = whenLoadingStands();
  const quiet = untilQuiet();
  assets.postpone((address) => (address.startsWith('music/') ? quiet : undefined));
  setQuiet(quiet);
  try {
    const list = await json<AssetList>('start.json');
    const fonts = fetchFonts(list, quiet);
    openFiles(list, CONTENT);
    askAhead();
    // the requests go out before the main thread is busy
    await pause(0);
    await Promise.all([createRenderer(canvas), fonts, untilSeen()]);
    startInPage(canvas);
    await enter();
  } catch (error) {
    bootScreen.say(canvas.getContext('webgl2') ? 'failed' : 'browser');
    throw error;
  }
  assets.load(FIRST_PICTURE, 'frame', async () => {
    await stands;
    requestAnimationFrame(() => bootScreen.giveWayTo(canvas));
  });
};

const booted = boot();

if (import.meta.env.DEV || import.meta.env.MODE === 'test') {
  closeGuideIfAsked(location.href);
  const ready = booted.then(whenEntered);
  window.__game = { ready, open: openView, where: whereOnPage };
  void openTestPanelIfAsked(location.href, ready);
}
