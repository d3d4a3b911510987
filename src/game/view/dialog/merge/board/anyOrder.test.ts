/*
 * Plays on the merge board at random from a seed, lets everything settle, and then compares the
 * items on screen with the board's data. Drags, purchases, auto merge, raises of the buy level and
 * changes of board follow each other with uneven pauses. This brings out what interrupted
 * animations leave behind: an item out of place, a cell still disabled, a pause still held.
 */
import { expect, test } from 'vitest';
import type { Node } from '#engine/scene/Node';
import { Const } from '#game/Const';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrMerge } from '#game/manager/merge/mgrMerge';
import type { vPromptDialog } from '#game/view/dialog/core/vPromptDialog';
import { advance, dialogNamed, drag, startGame, tap } from '#harness/game';
import { cellPlace, HER, mergeScreen } from '#harness/mergeBoard';
import { randomChoices } from '#harness/player';
import { DialogBase } from '#zuframework/view/DialogBase';

const DIALOGS = /^v(GotMerged|GotCoin|Prompt|Luckly).*Dialog$/;

const all = () => [...mgrDirector.getRunningSceneCanvas().descendants()];

/** Answers every open dialog with its first choice, or closes it. */
const closeDialogs = (): void => {
  for (const dialog of all()) {
    // A dialog that is already closing is skipped, so it isn't answered twice.
    if (!(dialog instanceof DialogBase) || !DIALOGS.test(dialog.name) || dialog.bClosing) continue;
    (dialog as vPromptDialog).context.callbacks?.[0]?.();
    dialog.closeDialog();
  }
};

test.each([0, 1, 2])(
  'in whatever order things happen, the board comes to show what it holds (%i)',
  async (seed) => {
    const { chance, pick } = randomChoices(seed);
    await startGame();
    await advance(3);
    mgrPlayer._setItemAmount(Const.ITEM_ID_GOLD, 1e14);
    mgrPlayer._setItemAmount(Const.ITEM_ID_FREE_AUTO_MERGE_COUNT, 3);
    dialogNamed('vHudDialog').mergeMove.gotoMerge();
    await advance(2);
    const screen = mergeScreen();
    const { autoMerge, board, crazy, items, tabs } = screen;
    // Gives cells 1 to 15: a chance of 0.5 makes 1 + floor(7.5) = 8.
    const anyCell = () => cellPlace(1 + Math.floor(chance() * 15));
    const press = (button: Node) => () => tap(button.toWorld());
    const merge = () => drag(anyCell(), anyCell(), chance() * 0.2);
    const buy = press(screen.buttonBuy.node);
    // Repeated entries weigh the choice: four merges and three purchases among eleven deeds.
    const deeds = [
      ...[merge, merge, merge, merge, buy, buy, buy],
      () => drag(anyCell(), HER),
      press(screen.buttonAutoMerge.node),
      press(screen.buttonUpgradeBuyLevel.node),
      async () => tabs.choose(pick(mgrMerge.typeList) as number),
    ];
    for (let i = 0; i < 250; i++) {
      await pick(deeds)();
      // A pause of 0 starts the next deed in the midst of the last one's animation.
      await advance(pick([0, 0.05, 0.2, 0.5]));
      if (chance() < 0.3) closeDialogs();
    }
    // until all that runs by itself has ended
    for (let i = 0; i < 70; i++) {
      // Dialogs can still open while the board settles, and an open one could hold things up.
      closeDialogs();
      await advance(1);
    }
    const shown = ({ x, y, scale, opacity, angle, level }: Node & { level: number }) =>
      [x, y, scale, opacity, angle, level].map(Math.round);
    for (const cell of screen.items.items.map(({ index }) => index)) {
      const { x, y } = items.placeOf(cell);
      expect(shown(items.__getItemByIndex(cell)!), `cell ${cell}`).toEqual([
        x,
        y,
        1,
        255,
        0,
        board.levelAt(cell),
      ]);
      expect(board.isMergeDisabled(cell)).toBe(false);
    }
    // Fifteen distinct indices prove that no two items claim the same cell.
    expect(new Set(items.items.map(({ index }) => index)).size).toBe(15);
    expect([board.isMerging, autoMerge.isOn, autoMerge.pauses.isPaused, crazy.layout.bOn]).toEqual(
      Array(4).fill(false),
    );
  },
);
