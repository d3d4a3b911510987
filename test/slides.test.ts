/*
 * Goes through the dialogs one after another, presses each button it can reach, slides the finger
 * off the screen and lifts it there. A text made of the open layers, the player's items and the
 * number of calls to the usual ways out is compared before and after each slide. Buttons that
 * changed it are gathered in `done`, so one failure lists them all.
 */
import { expect, test, vi } from 'vitest';
import { reach } from '#engine/input/reach';
import { touchDown, touchMove, touchUp } from '#engine/input/touch';
import type { Point } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import { world } from '#engine/scene/world';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrTip } from '#game/manager/core/mgrTip';
import { views } from '#game/registry';
import { openView } from '#game/testAccess';
import { ScleableButton } from '#zuframework/component/ScleableButton';
import { advance, openDialog, startGame } from './harness/game';

/** Beyond every screen. */
const AWAY = { x: -300, y: -300 };

/**
 * A throw from `reach` becomes null, which the loop below takes as a button to skip.
 */
const placeOf = (node: Node): Point | null => {
  try {
    return reach(node);
  } catch {
    return null;
  }
};

const openLayers = (): string[] =>
  mgrDirector
    .getRunningSceneCanvas()
    .children.filter(({ name }) => name.startsWith('root_'))
    .map(({ name }) => name);

test('a finger that slides off a button has changed its mind', async () => {
  await startGame();
  mgrPlayer.setName('小汐');
  await advance(3);
  // These spies still call through, so the game behaves as usual while the calls are counted.
  const ways = [
    vi.spyOn(mgrDirector, 'openDialog'),
    vi.spyOn(mgrDirector, 'warpDialogWithEffect'),
    vi.spyOn(mgrDirector, 'warpDialogWithSmallEffect'),
    vi.spyOn(mgrTip, 'showMsgTip'),
  ];
  const look = () =>
    JSON.stringify([openLayers(), mgrPlayer._items, ways.map(({ mock }) => mock.calls.length)]);
  const tried = new Set<string>();
  const done: string[] = [];
  // the loading page comes once, with the program
  const names = views.names().filter((name) => /Dialog\d?$/.test(name) && name !== 'vLoadingDialog');
  for (const name of names) {
    // some open from it
    await openDialog('vHudDialog');
    void openView(name);
    await vi.dynamicImportSettled();
    await advance(1);
    // The list is fixed before the first touch, but the place is looked up for each button in
    // turn, since an earlier touch may have changed the screen.
    for (const { node } of world.scene!.getComponentsInChildren(ScleableButton)) {
      const place = placeOf(node);
      if (!place) continue;
      // Taken before the finger goes down, so an effect of the mere press counts as well.
      const before = look();
      touchDown(0, place);
      await advance(0.05);
      touchMove(0, AWAY);
      touchUp(0, AWAY);
      tried.add(`${name}/${node.name}`);
      if (look() !== before) done.push(`${name}/${node.name}`);
    }
    do {
      mgrDirector.closeAllDialog();
      await advance(0.5);
    } while (mgrDirector.hasOpenDialog());
  }
  expect(done).toEqual([]);
  // Guards against a pass in which hardly any button was reachable; buttons of one name in one
  // dialog count once.
  expect(tried.size).toBeGreaterThan(200);
});
