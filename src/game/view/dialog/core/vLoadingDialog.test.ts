/*
 * Launches the game on a headless host and checks its loading page, from the first pictures to the
 * moment the main screen takes over. Game time moves on through advance(), so a test can stop
 * between two frames, look at the page and send it a message or a tap. Whether a dialog is open is
 * read from its reference count, and the percents are read from the labels as a player sees them.
 */
import { expect, test, vi } from 'vitest';
import { fetchFile, setFetch } from '#engine/assets/download';
import { systemEvents } from '#engine/events';
import { headlessHost } from '#engine/host/headless';
import { setHost } from '#engine/host/host';
import { nodesNamed } from '#engine/input/reach';
import { Label } from '#engine/ui/Label';
import { Sprite } from '#engine/ui/Sprite';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { whenLoadingIsLeft } from '#game/testAccess';
import { advance, dialogNamed, launchGame, startGame, tap } from '#harness/game';
import { DialogBase } from '#zuframework/view/DialogBase';
// a native build asks for this module as it starts, so it has to be loaded
import '#game/view/updater/UpdaterScript';

const page = () => dialogNamed('vLoadingDialog');
const open = (name: string) => DialogBase.getDialogReferenceCount(name);
/**
 * A label with opacity 0 counts as empty here, though its string may still be set.
 */
const digits = (): string =>
  [1, 2, 3, 4]
    .map((n) => nodesNamed(`CC_labelProgressPercent${n}`)[0]!)
    .map((node) => (node.opacity ? node.getComponent(Label)!.string : ''))
    .join('');

test('the loading page shows 苏小汐, the title and whole percents', async () => {
  launchGame();
  await advance(0.1);
  const pictures = ['CC_spriteBg', 'CC_spriteLogo'].map(
    (name) => nodesNamed(name)[0]!.getComponent(Sprite)!.spriteFrame?.path,
  );
  expect(pictures).toEqual(['2d/loadingbig/bg_face_new', '2d/loadingafter/game_logo']);
  // Percents are cut, not rounded: 0.0999 gives 9% and 0.579 gives 57%. Below one percent even the
  // sign is hidden, hence the empty text for 0.0099.
  const shown = [0.0099, 0.053, 0.0999, 0.1, 0.579, 1].map((fraction) => {
    page().updateProgressByPercent(fraction);
    return digits();
  });
  expect(shown).toEqual(['', '5%', '9%', '10%', '57%', '100%']);
});

test('the progress counts all patches, not only the one that is loading', async () => {
  launchGame();
  await advance(0.1);
  const { labelProcess, progressBar } = page();
  const show = (data?: object) => {
    page().onUiMsg('UPDATER_UI_MSG_DOWNLOAD_PROGRESS', data);
    return progressBar.progress;
  };
  expect([show({ bytePercent: 0.5, patchIdx: 1, patchCount: 4 }), digits()]).toEqual([0.375, '37%']);
  // Without data the bar keeps its 0.375, and a patch count of 0 is taken as 1, so 0.25 stays
  // 0.25.
  expect([show(), show({ bytePercent: 0.25, patchCount: 0 }), labelProcess.string]).toEqual([
    0.375,
    0.25,
    '舞台建设中',
  ]);
});

test('a native build waits for a tap before it enters', async () => {
  launchGame({ prepare: () => setHost(headlessHost({ isBrowser: false })) });
  await advance(3);
  // the platform's answer, which only a device gives
  systemEvents.emit('MSG_SDK_CHANNEL_INFO_RESULT');
  await advance(3);
  expect(open('vHudDialog')).toBe(0);
  await tap('CC_nodeMask');
  await advance(2);
  expect(open('vHudDialog')).toBe(1);
});

test.each([
  ['a browser, which enters by itself, leaves it out', true],
  ['an app, which waits for a tap, shows it', false],
])('a picture that comes after all else: %s', async (_what, isBrowser) => {
  const { loadRes } = mgrDirector;
  // Holds the latest request for the big picture until the test lets it through; whatever else
  // goes through loadRes is loaded at once.
  let come = () => {};
  vi.spyOn(mgrDirector, 'loadRes').mockImplementation((...wanted) => {
    const load = () => loadRes.apply(mgrDirector, wanted);
    if (wanted[0].endsWith('bg_face_new')) come = load;
    else load();
  });
  launchGame({ prepare: () => setHost(headlessHost({ isBrowser })) });
  await advance(0.1);
  // The page asks for the picture before it has tasks, so from here on come() has something to
  // deliver.
  while (!page().loadingTasks.length) await advance(0.05);
  systemEvents.emit('MSG_SDK_CHANNEL_INFO_RESULT');
  come();
  await advance(0.1);
  expect(!!page().spriteBg.spriteFrame).toBe(!isBrowser);
});

test('the loading steps run one after another, beginning with the tables', async () => {
  launchGame();
  await advance(0.1);
  // One frame at a time, so that the tasks are wrapped before the first of them begins; otherwise
  // its lines would be missing from the log.
  while (!page().loadingTasks.length) await advance(1 / 60);
  const { loadingTasks } = page();
  const log: string[] = [];
  for (const [i, task] of loadingTasks.entries()) {
    const { fRunCallback, fCompletedCallback } = task;
    Object.assign(task, {
      fRunCallback: (self: typeof task) => {
        log.push(`begin ${i}`);
        fRunCallback(self);
      },
    });
    // This takes the place of the page's own callback, which is therefore called from here.
    // Without that call the page would count nothing as completed and the next step would not
    // start.
    task.setCompletedCallback((seconds) => {
      log.push(`end ${i}`);
      fCompletedCallback?.(seconds);
    });
  }
  await advance(1);
  expect(log).toEqual(loadingTasks.flatMap((_task, i) => [`begin ${i}`, `end ${i}`]));
  const names = loadingTasks.map((task) => task.name);
  expect([names.length, ...names.slice(0, 3), names.at(-1)]).toEqual([
    19,
    '解析配置表',
    'processor',
    '加载',
    '加载完毕',
  ]);
});

test('the splash stays until her room stands behind it', async () => {
  launchGame();
  await advance(0.1);
  const splash = page().nodeResource!;
  const room = nodesNamed('CC_nodeHudMap')[0]!;
  let fading = 0;
  for (; splash.isValid; await advance(1 / 60)) {
    if (splash.opacity === 255) continue;
    fading++;
    expect([room.activeInScene, room.opacity]).toEqual([true, 255]);
  }
  // Guards the loop above: had no frame of the fade been seen, the check inside it would never
  // have run.
  expect(fading).toBeGreaterThan(5);
});

test('a second answer of the platform opens no second main screen', async () => {
  await startGame();
  const enter = () => systemEvents.emit('MSG_SDK_CHANNEL_INFO_RESULT');
  enter();
  await advance(2);
  expect(nodesNamed('vHudDialog').filter((node) => node instanceof DialogBase)).toHaveLength(1);

  launchGame();
  while (!page()?.bStartedGame) await advance(0.05);
  // Both answers come after the page has already taken one, so bStartedGame makes it drop them.
  enter();
  enter();
  await advance(2);
  expect(nodesNamed('vHudDialog').filter((node) => node instanceof DialogBase)).toHaveLength(1);
});

test('the game waits while a player reads the age notice, and loads the fonts for it', async () => {
  launchGame();
  let bFonts = false;
  // Not awaited, as the flag only records whether the promise has settled by a given moment.
  void whenLoadingIsLeft().then(() => {
    bFonts = true;
  });
  while (!nodesNamed('CC_buttonAgeTip')[0]?.activeInScene) await advance(1 / 60);
  expect(bFonts).toBe(false);
  await tap('CC_buttonAgeTip');
  await advance(5);
  expect({ ageTip: open('vAgeTipDialog'), hud: open('vHudDialog'), bFonts }).toEqual({
    ageTip: 1,
    hud: 0,
    bFonts: true,
  });
  await tap('CC_buttonOk');
  await advance(2);
  expect(['vAgeTipDialog', 'vLoadingDialog', 'vHudDialog'].map(open)).toEqual([0, 0, 1]);
});

test('while the network fails the page says so, tries on, and then goes on by itself', async () => {
  launchGame();
  // An import is a live binding, so the function from before the swap is kept here for the calls
  // that shall succeed.
  const files = fetchFile;
  let fails = true;
  let tries = 0;
  setFetch(async (url) => {
    if (!fails || !url.includes('cfg/tables')) return files(url);
    tries++;
    throw new Error('no network');
  });
  await advance(20);
  expect(page().labelProcess.string).toBe('网络不稳定');
  // Five to nine tries in 20 seconds: the loader neither gives up nor asks without a pause.
  expect(tries).toBeGreaterThan(4);
  expect(tries).toBeLessThan(10);
  fails = false;
  await advance(13);
  expect(open('vHudDialog')).toBe(1);
});

test('when a phone is turned while the game loads, the canvas fits at once', async () => {
  const { host } = launchGame();
  await advance(0.05);
  expect(page().isValid).toBe(true);
  host.resize(2048, 1536);
  // Read without another advance(), so the new size has to be there as soon as resize() returns.
  expect(mgrDirector.size).toEqual({ width: 768, height: 1024 });
});
