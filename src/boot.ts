import './testAccess';
import { bootScreen } from './bootScreen';
import { assets } from './engine/assets/assets';
import { Downloads } from './engine/assets/download';
import { setQuiet } from './engine/assets/quiet';
import type { AssetKind, AssetList, Texture } from './engine/assets/types';
import { startInPage } from './engine/boot/start';
import { systemEvents } from './engine/events';
import { whereOnPage } from './engine/input/reach';
import { loadFonts } from './engine/render/fonts';
import { createRenderer, type Renderer } from './engine/render/renderer';
import { type FontTable, setFontTable } from './engine/text/fonts';
import { enter, openFiles } from './game/launch';
import { mgrCfg } from './game/manager/core/mgrCfg';
import {
  closeGuideIfAsked,
  openTestPanelIfAsked,
  openView,
  whenEntered,
  whenLoadingIsLeft,
} from './game/testAccess';
import { NetworkNotice } from './networkNotice';
import { Tools } from './zuframework/utils/Tools';

const CONTENT = './content/';
/** The background of the loading screen, which appears as soon as this has come. */
const FIRST_PICTURE = '2d/loadingbig/bg_face_new';
const LOGO = '2d/loadingafter/game_logo';
/** One picture of the atlas that all first screens need. */
const KIT = '2d/default/white_dot';

/** Bytes that only the first start fetches; later ones have most files in the browser's cache. */
const FIRST_START = 500_000;
// All in milliseconds: the line is quiet after QUIET without a download. That is checked every CHECK_EVERY, and no longer
// waited for after LONGEST_WAIT.
const QUIET = 2000;
const CHECK_EVERY = 250;
const LONGEST_WAIT = 20_000;
/** Frames without a picture, about five seconds, after which the page may be loaded anew. */
const MOST_BLANK_FRAMES = 300;

const downloads = new Downloads(assets.events);
const json = <T>(file: string): Promise<T> =>
  downloads.read(CONTENT + file, (bytes) => JSON.parse(new TextDecoder().decode(bytes)));

const pause = (ms: number) => new Promise((done) => setTimeout(done, ms));

/** Bytes that have come over the network, not from the browser's cache. */
const fetched = (): number =>
  performance
    .getEntriesByType('resource')
    .reduce((sum, entry) => sum + (entry as PerformanceResourceTiming).transferSize, 0);

/** Settles when the main screen stands and the line is quiet. With most files in the cache it does not wait for the line. */
const untilQuiet = async (): Promise<void> => {
  await whenEntered();
  if (fetched() < FIRST_START) return;
  const end = performance.now() + LONGEST_WAIT;
  for (let calm = 0; calm < QUIET && performance.now() < end; calm += CHECK_EVERY) {
    await pause(CHECK_EVERY);
    if (assets.isDownloading()) calm = 0;
  }
};

/** Browsers load pages before the player opens them. Such a page must not take the save from one that she is playing. */
const untilSeen = (): Promise<void> =>
  new Promise((done) => {
    const look = () => document.visibilityState !== 'hidden' && done();
    document.addEventListener('visibilitychange', look);
    look();
  });

const whenLoadingStands = (): Promise<void> =>
  new Promise((done) => systemEvents.once('MSG_DIALOG_OPEN', () => done()));

/** Asks at once for all that the loading screen needs: if each step asked for its own files, a slow line would idle. */
const askAhead = (): void => {
  const ask = (path: string, kind: AssetKind) => assets.load(path, kind, () => {});
  ask('view/dialog/vLoadingDialog', 'prefab');
  for (const picture of [KIT, FIRST_PICTURE, LOGO]) ask(picture, 'frame');
  for (const file of new Set(mgrCfg.getDownloadFileNameArr())) ask(file, 'json');
};

/** Pictures that come before the main screen are for it. One by one they reach the GPU, not all in its first frame. */
const prepareFirstPictures = (renderer: Renderer): void => {
  const prepare = (texture: Texture) => {
    if (!texture.url.startsWith(FIRST_PICTURE)) setTimeout(() => renderer.prepare(texture));
  };
  assets.events.on('here', prepare);
  void whenEntered().then(() => assets.events.off('here', prepare));
};

/** The page then asks for what the first door needs. */
const tellEntered = async (): Promise<void> => {
  await whenEntered();
  requestAnimationFrame(() => setTimeout(() => dispatchEvent(new Event('entered'))));
};

/** Settles when all fonts have come. */
let fonts: Promise<void>;

const fetchFonts = async (list: AssetList, quiet: Promise<void>): Promise<void> => {
  const table = await json<FontTable>(list.files['json:fonts']!);
  setFontTable(table);
  // a page being developed asks for all at once: no slow line has to carry them
  fonts = loadFonts(table, CONTENT, import.meta.env.DEV ? {} : { left: whenLoadingIsLeft(), later: quiet });
};

/**
 * Tells the player when downloads fail: in the page while it shows its own picture, later by a notice over the game. The
 * loading screen tells of a bad network itself.
 */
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
  void Promise.all([whenLoadingIsLeft(), bootScreen.gone]).then(() => note({ loading: false }));
};

/**
 * Loads the page anew, as soon as a test shows that it would get a WebGL context. `isWell` makes that unnecessary. After several
 * losses browsers give none for minutes, unless the player reloads the page herself.
 */
const reloadForPicture = (isWell: () => boolean, state: 'blank' | '' = 'blank'): void => {
  const notice = new NetworkNotice();
  let frames = 0;
  const check = () => {
    if (isWell()) return notice.say('');
    if (++frames % MOST_BLANK_FRAMES === 0) {
      if (document.createElement('canvas').getContext('webgl2')) return location.reload();
      if (frames === MOST_BLANK_FRAMES) notice.say(state);
    }
    requestAnimationFrame(check);
  };
  check();
};

/** Browsers may take the WebGL context away, and give it back at once or never. */
const watchPicture = (canvas: HTMLCanvasElement): void =>
  canvas.addEventListener('webglcontextlost', () =>
    reloadForPicture(() => !canvas.getContext('webgl2')!.isContextLost()),
  );

const boot = async (): Promise<void> => {
  // the page may have given up waiting for the program
  bootScreen.say('');
  const { gameCanvas: canvas } = globalThis as unknown as { gameCanvas: HTMLCanvasElement };
  // below the page's own picture. Firefox stops a page that draws on a hidden canvas
  document.body.prepend(canvas);
  watchNetwork();
  watchPicture(canvas);
  let firstScreen = whenLoadingStands();
  const entered = whenEntered();
  const loaded = new Promise<void>((done) =>
    systemEvents.once('MSG_SDK_CHANNEL_INFO_RESULT', () => {
      // an app's player still has to tap
      if (Tools.isPlatformH5()) firstScreen = entered;
      done();
    }),
  );
  const quiet = untilQuiet();
  void tellEntered();
  assets.postpone((address) => (address.startsWith('music/') ? quiet : undefined));
  setQuiet(quiet);
  try {
    const list = await json<AssetList>('start.json');
    const fontTable = fetchFonts(list, quiet);
    openFiles(list, CONTENT);
    askAhead();
    // lets the requests go out before the main thread is busy
    await pause(0);
    const [renderer] = await Promise.all([createRenderer(canvas), fontTable, untilSeen()]);
    prepareFirstPictures(renderer);
    startInPage(canvas);
    await enter();
  } catch (error) {
    const gl = canvas.getContext('webgl2');
    // what was built on a lost context is of no use on the next one
    if (gl?.isContextLost()) return reloadForPicture(() => false);
    // after several losses a page that is opened then has to wait, too
    if (!gl) reloadForPicture(() => false, '');
    bootScreen.say(gl ? 'failed' : 'browser');
    throw error;
  }
  const picture = new Promise<void>((done) => assets.load(FIRST_PICTURE, 'frame', () => done()));
  // it may come too late for the loading screen, or never: then the page's own picture stays until the main screen
  void Promise.race([picture, loaded])
    .then(() => firstScreen)
    .then(() => requestAnimationFrame(() => bootScreen.giveWay()));
};

const booted = boot();

if (import.meta.env.DEV || import.meta.env.MODE === 'test') {
  closeGuideIfAsked(location.href);
  const ready = booted.then(whenEntered);
  window.__game = { ready, fonts: ready.then(() => fonts), open: openView, where: whereOnPage };
  void openTestPanelIfAsked(location.href, ready);
}
