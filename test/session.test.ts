/*
 * Looks for what a long session leaves behind: views still in memory, nodes still in the scene,
 * and canvas layers, intervals and system listeners that outlive their dialog. The tests share one
 * pattern: bring the game to rest, measure, open and leave screens, and measure again. The last
 * test lets long sleeps pass instead and checks that the main screen still answers.
 */
import { setFlagsFromString } from 'node:v8';
import { runInNewContext } from 'node:vm';
import { expect, test, vi } from 'vitest';
import { systemEvents } from '#engine/events';
import { nodesNamed } from '#engine/input/reach';
import { world } from '#engine/scene/world';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrStage } from '#game/manager/dress/mgrStage';
import { views } from '#game/registry';
import { openView } from '#game/testAccess';
import { sleep } from './harness/engine';
import { advance, isShown, openDialog, startGame, tap } from './harness/game';

const HOUR = 3600;

// The flag has to come first: V8 puts `gc` only into contexts made after it is set, hence the
// fresh context on the next line.
setFlagsFromString('--expose-gc');
const collectGarbage: () => void = runInNewContext('gc');

const countNodes = (): number => [...world.scene!.descendants()].length;

const goHome = async (): Promise<void> => {
  mgrDirector.warpDialogWithEffect('vHudDialog');
  await advance(5);
};

test('a dressing room that she has left leaves memory, and so does all that was opened from it', async () => {
  await startGame();
  // Hands out only weak references, so that this test itself keeps neither view alive. `at(-1)`
  // takes the last node of that name.
  const enter = async () => {
    mgrStage.beginStage(3, { bRetry: true });
    await advance(6);
    await tap('vRoomDialog/CC_buttonBack');
    await advance(2);
    expect(isShown('vPromptDialog')).toBe(true);
    return ['vRoomDialog', 'vPromptDialog'].map((name) => new WeakRef(nodesNamed(name).at(-1)!));
  };
  const left = await enter();
  await goHome();
  const gone = () => {
    collectGarbage();
    expect(left.map((view) => view.deref()?.name)).toEqual([undefined, undefined]);
  };
  // One try is not enough: `deref` keeps its target alive until the current job ends, so a view
  // that is still there can only go between two tries.
  await vi.waitFor(gone, { timeout: 60_000, interval: 20 });
});

test('screens that come and go leave no nodes behind', async () => {
  await startGame();
  const round = async () => {
    mgrStage.beginStage(2002);
    await advance(6);
    await goHome();
    mgrDirector.warpDialogWithSmallEffect('vSettingDialog');
    await advance(1);
    await tap('CC_buttonClose');
    await advance(1);
    return countNodes();
  };
  // The baseline is a full round, not the fresh start, so nodes that are made once and then kept
  // do not count as left behind.
  const first = await round();
  for (let i = 0; i < 3; i++) expect(await round()).toBe(first);
});

test('no dialog leaves a layer, a timer or a listener behind', async () => {
  const { clock } = await startGame();
  const closeAll = async () => {
    // closing a dialog may open a reward
    do {
      mgrDirector.closeAllDialog();
      await advance(1);
    } while (mgrDirector.hasOpenDialog());
  };
  // Everything is closed before the spies go on, so the baseline below has no dialog open and
  // counts only what begins later.
  await closeAll();
  const [begin, end] = [vi.spyOn(clock, 'setInterval'), vi.spyOn(clock, 'clearInterval')];
  const [hear, leave] = [vi.spyOn(systemEvents, 'on'), vi.spyOn(systemEvents, 'off')];
  // Intervals begun and not cleared, matched by id; the set makes clearing one id twice count
  // once.
  const countTimers = () => {
    const ended = new Set(end.mock.calls.map(([id]) => id));
    return begin.mock.results.filter(({ value }) => !ended.has(value)).length;
  };
  const left = () => ({
    layers: mgrDirector.getRunningSceneCanvas().children.filter(({ name }) => name.startsWith('root_'))
      .length,
    timers: countTimers(),
    listeners: hear.mock.calls.length - leave.mock.calls.length,
  });
  const before = left();
  // the loading page opens only when the program starts
  const names = views.names().filter((name) => /Dialog\d?$/.test(name) && name !== 'vLoadingDialog');
  // Without this, a filter that matches nothing would let the loop pass unseen.
  expect(names.length).toBeGreaterThan(100);
  for (const name of names) {
    // some dialogs open from the main screen only
    await openDialog('vHudDialog');
    // not all of them stay open
    void openView(name);
    // The opening was not awaited, so its dynamic imports must settle before game time moves on.
    await vi.dynamicImportSettled();
    await advance(0.5);
    await closeAll();
    expect(left(), name).toEqual(before);
  }
});

test('after an hour or many days of sleep the main screen is still there and works', async () => {
  await startGame();
  await advance(2);
  const before = countNodes();
  // The sleeps add up: after the third one 1 + 24 + 960 = 985 hours have passed.
  for (const hours of [1, 24, 24 * 40]) {
    sleep(hours * HOUR);
    await advance(1);
    expect(isShown('vHudDialog')).toBe(true);
    expect(countNodes()).toBe(before);
  }
  await tap('CC_buttonSetting');
  await advance(1);
  expect(isShown('vSettingDialog')).toBe(true);
});
