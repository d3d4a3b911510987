/*
 * Plays warps between screens in a running game and checks what the player would notice: the
 * cover, the open dialogs, the blocked touches and the tips. A full warp replaces the open
 * screens, while a small one stacks a dialog on top of them. Each test starts a fresh game,
 * triggers warps and moves time on with `advance`, so the expectations hold for a certain moment
 * and depend on the waits before them. `useNetwork` sets how slowly resources arrive, or that they
 * don't arrive at all.
 */
import { describe, expect, test, vi } from 'vitest';
import { systemEvents } from '#engine/events';
import { nodeAt } from '#engine/input/hit';
import { nodesNamed } from '#engine/input/reach';
import { Camera } from '#engine/stage3d/Camera';
import { unchecked } from '#engine/unchecked';
import { Const } from '#game/Const';
import { views } from '#game/registry';
import aResult from '#game/view/dialog/dress/vResultDialog.sample';
import type { vWarpSceneNode } from '#game/view/node/core/vWarpSceneNode';
import { sleep } from '#harness/engine';
import { advance, expectErrors, startGame, textOf } from '#harness/game';
import { useNetwork } from '#harness/network';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import { mgrCfg } from '../mgrCfg';
import { mgrDirector } from '../mgrDirector';
import { mgrTip } from '../mgrTip';

/**
 * In seconds, the unit that `advance` takes.
 */
const FRAME = 1 / 60;
const HOME = 'vHudDialog';
const PROMPT = 'vPromptDialog';
/**
 * The cover of a small warp. `isCovered` without a name asks about the cover of a full one.
 */
const SIGN = 'vWarpSmallDialogNode';

const CODE = 'vCdkDialog';
const INPUT = 'vPromptInputConfirmDialog';
/** A screen with pictures of its own, which have to be loaded. */
const RESULT = 'vResultDialog';

/**
 * Bound, as the tests call it without the director in front.
 */
const warp = mgrDirector.warpDialogWithEffect.bind(mgrDirector);
const stack = mgrDirector.warpDialogWithSmallEffect.bind(mgrDirector);

/**
 * Dialogs that are on their way out don't count, even while their nodes are still in the tree. The
 * names come in tree order, so the expected lists check the stacking, too.
 */
const dialogs = (): string[] =>
  [...mgrDirector.getRunningSceneCanvas().descendants()]
    .filter((node): node is DialogBase => node instanceof DialogBase && node.isValid && !node.bClosing)
    .map((dialog) => dialog.name);
const cover = (name = 'vWarpSceneNode') =>
  mgrDirector.getRunningSceneCanvas().getChildByName(name) as vWarpSceneNode | null;
/**
 * The cover's node can exist while it is hidden, so its container decides.
 */
const isCovered = (name?: string): boolean => !!cover(name)?.nodeContainer?.activeInScene;
/** Whether a touch in the middle of the screen gets through to the screens. */
const isFree = (): boolean => nodeAt({ x: 288, y: 512 })?.name !== 'CC_nodeFront';
/**
 * Needs the cover in the tree, since a missing icon would throw here.
 */
const litIcons = (): number =>
  [1, 2, 3, 4, 5, 6].filter((n) => nodesNamed(`CC_nodeProgressIcon${n}`)[0]!.opacity).length;

/**
 * Returns a function instead of a number, so that the count can be read at a later moment.
 */
const hear = (message: string): (() => number) => {
  let count = 0;
  systemEvents.on(unchecked(message), () => count++);
  return () => count;
};

describe('a full warp', () => {
  test('hides everything, closes the old screens, and opens the new one below the cover', async () => {
    await startGame();
    mgrDirector.openDialog(PROMPT);
    await advance(0.5);
    const started = hear('MSG_WARP_SCENE_START');
    const log: string[] = [];
    // This callback must not run: the one passed as third argument takes its place, and "replaced"
    // stays out of the log to the end.
    const context: Context = { bImmediately: false, fWarpDialogOpenCompleted: () => log.push('replaced') };
    warp(INPUT, context, () => log.push(`covered, open: ${dialogs()}`));
    // The call itself closes nothing yet. The old screens are there until the cover is up.
    expect(dialogs()).toEqual([HOME, PROMPT]);
    await advance(4 * FRAME);
    expect({ log, started: started(), covered: isCovered(), free: isFree() }).toEqual({
      log: ['covered, open: '],
      started: 1,
      covered: true,
      free: false,
    });
    expect((mgrCfg.getDb('warp_tip_db') as { word: string }[]).map(({ word }) => word)).toContain(
      textOf('CC_nodeLabelTips'),
    );
    // All icons are lit before the target shows up in the list of open dialogs.
    await advance(0.4);
    expect([dialogs(), litIcons()]).toEqual([[], 6]);
    // The cover is gone and the target stands at full size, but touches are held back a little
    // longer. They get through after the next half second.
    await advance(0.2);
    const target = nodesNamed(INPUT).find((node) => node instanceof DialogBase)!;
    expect({
      completed: target.isOpenCompleted(),
      scale: target.scale,
      covered: isCovered(),
      free: isFree(),
    }).toEqual({ completed: true, scale: 1, covered: false, free: false });
    await advance(0.5);
    expect([isFree(), log, dialogs()]).toEqual([true, ['covered, open: '], [INPUT]]);
  });

  // The first warp has already begun and still gets its callback. The second is displaced by the
  // third before its turn, so its callback is dropped: two starts and two callbacks, but only one
  // screen that opens.
  test('of three warps in one frame the last one counts, under one cover', async () => {
    await startGame();
    const started = hear('MSG_WARP_SCENE_START');
    const opened: string[] = [];
    systemEvents.on('MSG_DIALOG_OPEN', ({ viewName }) => opened.push(viewName!));
    const covered: string[] = [];
    for (const name of [PROMPT, HOME, INPUT] as const) warp(name, null, () => covered.push(name));
    // Counts the frames without a cover before the first dialog opens. The change from one warp to
    // the next must not let the scene show through.
    let gaps = 0;
    await advance(4 * FRAME);
    while (!opened.length) {
      if (!isCovered()) gaps++;
      await advance(FRAME);
    }
    await advance(1);
    expect([covered, opened, dialogs(), gaps]).toEqual([[PROMPT, INPUT], [INPUT], [INPUT], 0]);
    expect({ started: started(), covered: isCovered(), free: isFree() }).toEqual({
      started: 2,
      covered: false,
      free: true,
    });
  });

  test('a warp that begins while the target opens keeps the cover up', async () => {
    await startGame();
    warp(PROMPT);
    await advance(4 * FRAME);
    // Steps of a quarter frame catch the target soon after its node appears, while it is still
    // opening.
    while (!nodesNamed(PROMPT).length) await advance(FRAME / 4);
    warp(INPUT);
    await advance(0.4);
    expect([isCovered(), dialogs()]).toEqual([true, []]);
    await advance(0.6);
    expect([isCovered(), dialogs()]).toEqual([false, [INPUT]]);
  });

  test('can leave dialogs open, and resets the camera of the stage', async () => {
    await startGame();
    const camera = Const.globalCamera3D!;
    const place = camera.position;
    // Place, rotation and field of view are all changed, so that the test would notice if one of
    // them were not reset.
    camera.setPosition(100, 200, 300);
    camera.eulerAngles = { x: 10, y: 20, z: 30 };
    camera.getComponent(Camera)!.fov = 30;
    warp(PROMPT, { bDisableCloseDialog: true });
    await advance(1);
    expect(dialogs()).toEqual([HOME, PROMPT]);
    expect([camera.position, camera.eulerAngles, camera.getComponent(Camera)!.fov]).toEqual([
      place,
      { x: 0, y: 0, z: 0 },
      60,
    ]);
  });

  // The callback adds one more reward in the middle of the warp. Nothing may pop up under the
  // cover, and the coin dialog has to come back on top of the new screen.
  test('holds rewards back until the new screen is open', async () => {
    await startGame();
    mgrTip.addGotItemTipGroup([
      { itemId: 1, amount: 5 },
      { itemId: 2, amount: 70 },
      { itemId: 2, amount: 80 },
    ]);
    await advance(0.5);
    expect(dialogs()).toEqual([HOME, 'vGotCoinDialog']);
    warp(HOME, null, () => mgrTip.addGotItemTip(1, 9));
    await advance(0.5);
    expect(dialogs()).toEqual([]);
    await advance(0.5);
    // Checks just the bottom and the top of the stack, with rewards still waiting to be shown.
    expect(dialogs()[0]).toBe(HOME);
    expect(dialogs().at(-1)).toBe('vGotCoinDialog');
    expect(mgrTip.isAllGotItemTipDisplayed()).toBe(false);
  });

  test('closes dialogs that open while the old ones close', async () => {
    await startGame();
    let n = 0;
    // The calls with `n` at 0, 1 and 2 each open another dialog, and the fourth opens none. `n`
    // ends at 4 only if the prompt and all three followers were closed.
    const follow = (): void => void (n++ < 3 && mgrDirector.openDialog(INPUT, { fOnDialogClose: follow }));
    mgrDirector.openDialog(PROMPT, { fOnDialogClose: follow });
    await advance(0.5);
    warp(PROMPT);
    await advance(1);
    expect([dialogs(), n]).toEqual([[PROMPT], 4]);
  });

  test('waits for a slow network, and says so after half a minute', async () => {
    await startGame();
    // built ahead, as it could not load without a network
    expect(cover()!.isResourceLoaded()).toBe(true);
    const tip = () => cover()!.labelLoadTip.string;
    // Each request takes 35 seconds, longer than the half minute after which the tip appears.
    useNetwork(() => 35);
    const preloadResArr = Array(15).fill({ url: 'music/dressing', assetType: 'audio' });
    warp(RESULT, { ...aResult(), preloadResArr });
    await advance(0.2);
    // The icons follow the wait: one is lit after 0.2 seconds, four after 15.2 and all six after
    // 30.2. The target opens once the 35 seconds are over, and the tip is cleared with it.
    expect(litIcons()).toBe(1);
    await advance(15);
    expect([litIcons(), tip()]).toEqual([4, '']);
    await advance(15);
    expect({ litIcons: litIcons(), tip: tip(), covered: isCovered() }).toEqual({
      litIcons: 6,
      tip: '网络不稳定',
      covered: true,
    });
    await advance(11);
    expect([isCovered(), dialogs(), tip()]).toEqual([false, [RESULT], '']);
  });

  test('waits only some seconds for sounds and clothes', async () => {
    await startGame();
    // Requests for music and parts never end, while the others are answered at once. So only the
    // limit for these kinds can let the warp go on, and it lies between 7.5 and 8.5 seconds.
    useNetwork((url) => (/music|part/.test(url) ? Infinity : 0));
    const clothes = ['12036_front', '12036_back'].map((url) => ({ url, assetType: 'spine' as const }));
    warp(PROMPT, { preloadResArr: [{ url: 'music/dressing', assetType: 'audio' }, ...clothes] });
    await advance(7.5);
    expect([isCovered(), dialogs()]).toEqual([true, []]);
    await advance(1);
    expect([isCovered(), dialogs()]).toEqual([false, [PROMPT]]);
  });

  test('leads back to the main screen without a network', async () => {
    await startGame();
    // The network function reads this flag at each request, so the test can go online later
    // without setting a new one.
    let bOnline = false;
    useNetwork(() => (bOnline ? 0 : null));
    warp(RESULT, aResult());
    await advance(14);
    expect([isCovered(), dialogs()]).toEqual([true, []]);
    // the room and its doors have left memory, so they are waited for
    while (isCovered()) await advance(0.1);
    await advance(0.1);
    expect(textOf('vMsgTip/CC_labelContent')).toContain('去不了');
    await advance(1);
    // what she has won is not lost
    expect([isCovered(), dialogs()]).toEqual([false, [HOME, 'vGotCoinDialog']]);
    // Clears the reward away, so that the main screen is the only dialog for the next part.
    mgrDirector.getRunningSceneCanvas().find('root_vGotCoinDialog')!.destroy();
    await advance(0.1);
    // a screen that follows right after one that was given up is given up sooner
    stack(RESULT, { ...aResult(), fOnDialogClose: () => stack(RESULT, aResult()) });
    await advance(16);
    // The first attempt and its follower are both over within 19 seconds, although the full warp
    // above alone was still waiting after 14.
    expect(isFree()).toBe(false);
    await advance(3);
    expect({ covered: isCovered(SIGN), free: isFree(), dialogs: dialogs() }).toEqual({
      covered: false,
      free: true,
      dialogs: [HOME],
    });
    bOnline = true;
    // Being online again must not bring up a screen that was given up. It takes a new warp, which
    // then works at once.
    await advance(11);
    expect(dialogs()).toEqual([HOME]);
    warp(RESULT, aResult());
    await advance(1);
    expect([isCovered(), dialogs()]).toEqual([false, [RESULT]]);
  });

  test('never gives up the main screen, even if the phone has slept while it opened', async () => {
    await startGame();
    useNetwork(() => null);
    warp(RESULT, aResult());
    await advance(14);
    while (!dialogs().includes(HOME)) await advance(0.1);
    expect(isCovered()).toBe(true);
    // A minute passes in one go, more than the waits after which other screens are given up. The
    // main screen has to open all the same.
    sleep(60);
    await advance(1);
    expect([isCovered(), dialogs().includes(HOME)]).toEqual([false, true]);
  });

  test('shows a picture that fits the target', async () => {
    await startGame();
    mgrDirector.playFadeIn();
    await advance(0.1);
    // Sets the target on the cover by hand and returns every flag that is visible, so a second
    // picture would fail the test, too.
    const shown = async (viewName: string) => {
      cover()!.context = { viewName };
      cover()!.playEffectIn();
      await advance(0.1);
      const flags = ['Pkmirror', 'Room', 'Sgame', 'Pvp', 'Suit'];
      return flags.filter((flag) => nodesNamed(`CC_node${flag}Flag`)[0]!.opacity);
    };
    // This name contains both "PkMirror" and "Room", and the first has to win.
    expect(await shown('vPkMirrorRoomDialog')).toEqual(['Pkmirror']);
    expect(await shown('vSmallGameGourdDialog')).toEqual(['Sgame']);
    expect(await shown('vHudRankDialog')).toEqual(['Pvp']);
    expect(await shown('vSubjectSuitDressDialog')).toEqual(['Suit']);
    expect(await shown('vMallDialog')).toEqual(['Room']);
  });
});

describe('a target that does not open', () => {
  // Uses the prefab of an existing dialog, so that its resources load and only the behaviour of
  // the class ends the opening.
  class ClosesItself extends DialogBase {
    override _getResourceName = () => 'dialog/vPromptDialog';
    override onResourceLoaded(): void {
      this.closeDialog(true);
    }
  }
  class FailsToLoad extends ClosesItself {
    override onResourceLoaded(): void {
      throw new Error('broken screen');
    }
  }
  class FailsToBegin extends ClosesItself {
    constructor() {
      super();
      throw new Error('broken screen');
    }
  }
  const broken = { vClosesItself: ClosesItself, vFailsToLoad: FailsToLoad, vFailsToBegin: FailsToBegin };

  test.each([
    ['vNowhereDialog', 'there is no view'],
    ['vClosesItself', ''],
    ['vFailsToBegin', 'broken screen'],
    ['vFailsToLoad', 'broken screen'],
  ])('%s: the cover goes, and the player is told and back on the main screen', async (name, error) => {
    // The registry may still hold the classes from an earlier case, so each is added only if it is
    // missing. `vNowhereDialog` is left out on purpose of this list, as it must stay unknown.
    for (const [key, type] of Object.entries(broken)) if (!views.get(key)) views.add(key, type);
    await startGame();
    if (error) expectErrors(error);
    warp(unchecked(name));
    await advance(1);
    expect([isCovered(), dialogs()]).toEqual([false, [HOME]]);
    expect(textOf('vMsgTip/CC_labelContent')).toContain('去不了');
    await advance(0.5);
    expect(isFree()).toBe(true);
    // A second warp shows that the failed one left nothing behind that blocks the next.
    warp(INPUT);
    await advance(1);
    expect([isCovered(), dialogs()]).toEqual([false, [INPUT]]);
  });

  test('the main screen stays even if it fails, as there is no other place to go', async () => {
    await startGame();
    expectErrors('broken screen');
    // Replaced only after the start, so that the game comes up with a working main screen and the
    // failure hits the warp.
    vi.spyOn(views.get(HOME)!.prototype, 'onResourceLoaded').mockImplementation(() => {
      throw new Error('broken screen');
    });
    warp(HOME);
    await advance(12);
    expect([isCovered(), dialogs()]).toEqual([false, [HOME]]);
  });

  test('the cover of a small warp goes, too', async () => {
    for (const [key, type] of Object.entries(broken)) if (!views.get(key)) views.add(key, type);
    await startGame();
    expectErrors('broken screen');
    const log: string[] = [];
    // A dialog that closes itself is no failure for a small warp: its close callback runs and the
    // player gets no message. The screen below is still there, unlike after a full warp.
    stack(unchecked('vClosesItself'), { fOnDialogClose: () => log.push('closed itself') });
    await advance(0.5);
    expect({ log, covered: isCovered(SIGN), free: isFree(), told: nodesNamed('vMsgTip').length }).toEqual({
      log: ['closed itself'],
      covered: false,
      free: true,
      told: 0,
    });
    // Here the opening fails, so the dialog is removed and the message appears. The close callback
    // runs in this case as well.
    stack(unchecked('vFailsToLoad'), { fOnDialogClose: () => log.push('given up') });
    await advance(0.5);
    expect({ covered: isCovered(SIGN), free: isFree(), dialogs: dialogs() }).toEqual({
      covered: false,
      free: true,
      dialogs: [HOME],
    });
    expect([log[1], textOf('vMsgTip/CC_labelContent')]).toEqual([
      'given up',
      expect.stringContaining('去不了'),
    ]);
  });

  test('a small warp tells the player, too, and goes on with the next one', async () => {
    await startGame();
    expectErrors('there is no view');
    const log: string[] = [];
    // as if it had been closed: others may wait for that
    stack(unchecked('vNowhereDialog'), { fOnDialogClose: () => log.push('closed') }, () =>
      log.push('nowhere'),
    );
    // Waits behind the failed one. The log shows that the failed dialog's own third argument is
    // not called, while the queue moves on.
    stack(PROMPT, null, () => log.push(PROMPT));
    await advance(1);
    expect({ log, dialogs: dialogs(), covered: isCovered(SIGN), free: isFree() }).toEqual({
      log: ['closed', PROMPT],
      dialogs: [HOME, PROMPT],
      covered: false,
      free: true,
    });
  });
});

describe('a small warp', () => {
  test('shows its cover only while a dialog loads for the first time; several open one after another', async () => {
    await startGame();
    const log: string[] = [];
    stack(CODE, null, () => log.push(CODE));
    stack(INPUT, null, () => log.push(INPUT));
    await advance(2 * FRAME);
    expect({ covered: isCovered(SIGN), free: isFree(), log }).toEqual({
      covered: true,
      free: false,
      log: [],
    });
    expect(textOf('vWarpSmallDialogNode/CC_nodeRoot/CC_nodeContainer/CC_labelLoadTip')).toBe('资源准备中');
    // Stops at the first callback, which must be that of the dialog asked for first, with the
    // second still to come.
    while (!log.length) await advance(FRAME);
    expect(log).toEqual([CODE]);
    await advance(1);
    expect([log, dialogs()]).toEqual([
      [CODE, INPUT],
      [HOME, CODE, INPUT],
    ]);

    // Closes the main screen as well, so it is absent from the list below.
    mgrDirector.closeAllDialog();
    await advance(0.1);
    stack(INPUT, null, () => log.push('again'));
    stack(CODE, { bImmediately: true }, () => log.push('and again'));
    // No time has passed since the two calls. Dialogs that were loaded before open within the call
    // itself, without a cover.
    expect([log.slice(2), dialogs(), isCovered(SIGN)]).toEqual([
      ['again', 'and again'],
      [INPUT, CODE],
      false,
    ]);
  });

  test('keeps its cover until the dialog has loaded, even if another warp begins', async () => {
    // so slow that the mall's first pictures leave memory again, and come back when it opens
    const openMall = async () => {
      await startGame();
      useNetwork(() => 9);
      stack('vMallDialog');
      while (!dialogs().includes('vMallDialog')) await advance(FRAME);
    };
    // Being in the tree is not enough: the dialog must have its resources, too.
    const isThere = (name: string) =>
      nodesNamed(name).some((node) => node instanceof DialogBase && node.isResourceLoaded());
    await openMall();
    // The preload is at 100% and the dialog is in the tree, but its own resources are still on
    // their way. The cover must last through this gap.
    expect([isThere('vMallDialog'), textOf(`${SIGN}/CC_labelProcess`)]).toEqual([false, '100%']);
    while (!isThere('vMallDialog')) {
      expect([isCovered(SIGN), isFree()]).toEqual([true, false]);
      await advance(FRAME);
    }
    await advance(0.2);
    expect(isCovered(SIGN)).toBe(false);

    // In the second round another small warp starts during this gap. The same cover has to stay
    // until that dialog has loaded, and both end up open.
    await openMall();
    stack('vSignDialog');
    while (!isThere('vSignDialog')) {
      expect([isCovered(SIGN), isFree()]).toEqual([true, false]);
      await advance(FRAME);
    }
    await advance(2);
    expect([isCovered(SIGN), dialogs()]).toEqual([false, [HOME, 'vMallDialog', 'vSignDialog']]);

    // In the third round a full warp takes over: the small cover goes and the large one is up
    // within four frames.
    await openMall();
    warp(INPUT);
    await advance(4 * FRAME);
    expect([isCovered(SIGN), isCovered()]).toEqual([false, true]);
    await advance(5);
    expect([isFree(), dialogs()]).toEqual([true, [INPUT]]);
  });

  // Neither the dialog that is loading nor the one queued behind it may turn up on the new screen.
  // The last part shows that small warps still work afterwards.
  test('is dropped if a full warp replaces the screen', async () => {
    await startGame();
    stack(CODE);
    stack(INPUT);
    warp(HOME);
    await advance(5);
    expect(dialogs()).toEqual([HOME]);
    stack(INPUT);
    await advance(1);
    expect(dialogs()).toEqual([HOME, INPUT]);
  });
});

describe('the cover alone', () => {
  test('a dialog opens and closes behind it', async () => {
    await startGame();
    const dialog = mgrDirector.openDialog(PROMPT, null, true, true)!;
    // The dialog is returned at once but joins the tree later, behind the cover, so it has no
    // parent yet.
    expect(dialog.parent).toBeNull();
    await advance(0.2);
    expect([dialogs(), isCovered()]).toEqual([[HOME, PROMPT], false]);
    dialog.closeDialog(true, true);
    await advance(0.7);
    expect({ dialogs: dialogs(), covered: isCovered(), free: isFree() }).toEqual({
      dialogs: [HOME],
      covered: false,
      free: true,
    });
  });

  test('does not disturb a warp, whichever comes first', async () => {
    await startGame();
    const log: string[] = [];
    mgrDirector.playFadeIn(() => log.push('before'));
    warp(PROMPT);
    // A call to fade out during a warp gets its callback, but it must not take the cover away, as
    // the check after 0.3 seconds shows.
    mgrDirector.playFadeOut(() => log.push('after'));
    await advance(0.3);
    expect(isCovered()).toBe(true);
    expectErrors('broken callback');
    // An error in one callback must not keep the others from running or the warp from finishing.
    mgrDirector.playFadeIn(() => {
      throw new Error('broken callback');
    });
    mgrDirector.playFadeIn(() => log.push('meanwhile'));
    await advance(1);
    // Sorted, since the test asks only that each callback ran once, not in which order.
    expect([log.sort(), dialogs(), isCovered()]).toEqual([['after', 'before', 'meanwhile'], [PROMPT], false]);
  });

  test('does not end the wait of a warp that begins at the same time', async () => {
    // Tries each frame from 28 to 39, about 0.47 to 0.65 seconds after the cover begins, to hit
    // the moment when its own wait ends. The frame is part of the expected value, so a failure
    // names it.
    for (let frames = 28; frames < 40; frames++) {
      await startGame();
      mgrDirector.playFadeIn();
      await advance(frames * FRAME);
      warp(PROMPT);
      await advance(1.5);
      expect([frames, ...dialogs()]).toEqual([frames, PROMPT]);
    }
  });
});

test('the list of what a screen needs begins with its own prefab', () => {
  const urls = (name: string) => mgrDirector.getPreloadResByViewName(name).map(({ url }) => url);
  // A name without "Dialog" is looked up among the nodes. The prefixes for tests and editors are
  // checked before that, which is why `vEditorStageDialog` gives an empty list in spite of its
  // ending.
  expect(urls('vGoldUp')).toEqual(['view/node/vGoldUp']);
  expect([urls('TestSpine'), urls('vEditorStageDialog')]).toEqual([[], []]);
  expect(urls('vPkMirrorDialog')).toEqual([
    'view/dialog/vPkMirrorDialog',
    'view/node/vPkMirrorLevelItem',
    'view/dialog/vPkMirrorPreviewDialog',
  ]);
  // Skeletons come last and are given by their id, without a path.
  expect(mgrDirector.getPreloadResByViewName('vSmallGameMainDialog').at(-1)).toEqual({
    url: 'mon_01',
    assetType: 'spine',
  });
});
