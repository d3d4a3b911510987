/*
 * Checks the way from launch to the main screen: which dialogs are open when, the order in which
 * managers are registered, what is loaded before and after the screens stand, and how the canvas
 * fits the window. Some tests launch the game and move time by hand to look at moments in between;
 * others use `startGame` and look at the result. The loading tests hold the game's quiet moment
 * back with a promise that they settle themselves.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { assets } from '#engine/assets/assets';
import { fetchFile, setFetch } from '#engine/assets/download';
import { setQuiet } from '#engine/assets/quiet';
import { view } from '#engine/scene/view';
import { setStageDrawer } from '#engine/stage3d/draw';
import { Const } from '#game/Const';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { Manager } from '#zuframework/manager/Manager';
import { DialogBase } from '#zuframework/view/DialogBase';
import { advance, isShown, launchGame, startGame } from './harness/game';

/** As they stand in the start-up list; new features load after them, the testers' manager last. */
const ORDER = `
  mgrCfg mgrWordFilter mgrCop mgrAlu mgrPool mgrRecord mgrRecordTex mgrNative mgrGuide mgrPlayer
  mgrSubjectDress mgrSign mgrDirector mgrNetwork mgrTip mgrStage mgrShop mgrSound mgrSdk mgrAd mgrEffect
  mgrOfflinePvp mgrPkMirror mgrCosmetic mgrNativeAdSdk mgrAdNative mgrOnline mgrCountBuy mgrStatics
  mgrOfflineCollection mgrTimer mgrChannel mgrBuff mgrMerge mgrOpNcov mgrBannerInt mgrVideoRecorder
  mgrSGameGourd mgrSGameStore mgrSGameBox mgrOfflineSGGame mgrCollection mgrAchievement mgrDailyQuest
  mgrCardLottery mgrLotteryQuest mgrInnerCdk mgrConcert mgrAlertRouter mgrPlot mgrMainQuestTask mgrJigsaw
  mgrSmallGameTask mgrDebug
`
  .trim()
  .split(/\s+/);

/**
 * A count rather than a flag, so a dialog opened twice would fail as well.
 */
const open = (name: string) => DialogBase.getDialogReferenceCount(name);

test('the game goes from its first script to the main screen', async () => {
  launchGame();
  await advance(0.1);
  expect([open('vLoadingDialog'), open('vHudDialog')]).toEqual([1, 0]);
  await advance(3);
  expect([open('vLoadingDialog'), open('vHudDialog')]).toEqual([0, 1]);
  expect(Const.globalCamera3D?.is3D).toBe(true);
  expect(mgrCfg.getDb('item_template_db')).toBeDefined();
});

test('what draws models loads after the first screens, not in the first live room', async () => {
  const prepare = vi.fn();
  // Replaced by the promise's own `settle` once `prepare` has run; until `calm()` is called, the
  // quiet moment stays pending.
  let calm = () => {};
  // The drawer is shared by the module, so the mock must not stay there for the next test.
  onTestFinished(() => setStageDrawer(null));
  launchGame({
    prepare: () => {
      setQuiet(new Promise<void>((settle) => (calm = settle)));
      setStageDrawer({ prepare, model: vi.fn(), camera: () => {}, light: () => {} });
    },
  });
  // Six seconds bring the main screen, yet `prepare` must still be untouched because quiet has not
  // come.
  await advance(6);
  expect([isShown('vHudDialog'), prepare.mock.calls.length]).toEqual([true, 0]);
  calm();
  await advance(0.1);
  expect(prepare).toHaveBeenCalled();
});

test('the sounds of a touch are loaded before the first touch', async () => {
  launchGame();
  const ready = () => ['sound/click', 'sound/tap'].map((path) => assets.isReady(path, 'audio'));
  // Asked before time moves, to prove that the later readiness comes from loading during the
  // start.
  expect(ready()).toEqual([false, false]);
  await advance(3);
  expect(ready()).toEqual([true, true]);
});

test('managers start and load in the given order', async () => {
  await startGame();
  const order = Manager._managerInstances.map(({ name }) => name);
  // Managers that are not in the list are dropped first, so a new one does not fail this; a
  // missing, doubled or moved one does.
  expect(order.filter((name) => ORDER.includes(name))).toEqual(ORDER);
});

test('until the main screen stands the game asks for nothing that its short list lacks', async () => {
  // the other screens come when all is quiet
  let calm = () => {};
  // The wrapper reads `calm` when the test ends. Passing `calm` itself would hand over the empty
  // function it holds now.
  onTestFinished(() => calm());
  launchGame({ short: true, prepare: () => setQuiet(new Promise<void>((settle) => (calm = settle))) });
  // An import is a live binding, so calling `fetchFile` inside the wrapper could reach the wrapper
  // itself; this keeps the function that was in place before.
  const files = fetchFile;
  const asked: string[] = [];
  setFetch((url) => {
    asked.push(url);
    return files(url);
  });
  while (!isShown('CC_buttonSetting')) await advance(0.1);
  // Cuts at the first dot, so a name such as 'cfg/tables.abc.json' becomes 'cfg/tables' and a hash
  // in it does not matter.
  const data = asked.filter((url) => url.endsWith('.json')).map((url) => url.replace(/\..*/, ''));
  // headless, the later screens are here from the start
  expect(data).toEqual(['first', 'data', 'cfg/tables', 'cfg/laterTables', 'rig/girl']);
});

test('a second game in one process begins like the first', async () => {
  await startGame();
  await startGame();
  expect([open('vLoadingDialog'), open('vHudDialog')]).toEqual([0, 1]);
});

// Width to height stays between 1 : 2 and 3 : 4. At 1000 x 2048 the width decides: 1000 / 576
// times 1152 is 2000, which leaves 48 in height and nothing at the sides. At 2048 x 1536 the
// height decides: 1536 / 1024 times 768 is 1152, which leaves 896 in width.
test.each([
  // screen, canvas, bars at the sides and above
  ['narrower than any design', 1000, 2048, 576, 1152, false],
  ['tall', 500, 1000, 576, 1152, false],
  ['the design itself', 576, 1024, 576, 1024, false],
  ['a phone of 720 x 1280', 720, 1280, 576, 1024, false],
  ['3 : 4', 768, 1024, 768, 1024, false],
  ['a desk', 2048, 1536, 768, 1024, true],
])('the canvas fits a screen that is %s', async (_name, width, height, canvasWidth, canvasHeight, bars) => {
  await startGame({ width, height });
  // With 0 digits the values may differ by less than a half, which allows for rounding.
  expect(mgrDirector.width).toBeCloseTo(canvasWidth, 0);
  expect(mgrDirector.height).toBeCloseTo(canvasHeight, 0);
  expect(view.left > 1).toBe(bars);
});

test('the canvas fits again when the window gets another size', async () => {
  const { host } = await startGame();
  host.resize(768, 1024);
  await advance(0.1);
  expect(mgrDirector.size).toEqual({ width: 768, height: 1024 });
});
