/*
 * Gives dialogs about a building the same three suit places. Loading binds the buttons to
 * `onClickSuitItem`, which the subclass defines; `refreshDressedSuit` then draws the state from
 * the store. Loading doesn't call it, so a subclass has to, at first and after each change.
 */
import type { gameIdEnum } from '#game/manager/smallgame/gameIdEnum';
import { mgrSGameStore } from '#game/manager/smallgame/mgrSGameStore';
import { showSuitIcon } from '#game/view/node/smallgame/showSuitIcon';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

/**
 * The numbers are also the endings of node names, such as `spriteSuitIcon1`, so another holder
 * needs its nodes in both prefabs.
 */
export const HOLDERS = [1, 2, 3] as const;
export type Holder = (typeof HOLDERS)[number];

export interface BuildingContext extends Context {
  gameId: gameIdEnum;
}

/** Shows a building's three places for suits, each of them filled, empty or locked. */
export abstract class SuitHolderDialog extends withPrefab(DialogBase, [
  'dialog/vSmallGamePreviewDialog',
  'dialog/vSmallGameSuitDialog',
]) {
  declare context: BuildingContext;

  abstract onClickSuitItem(holder: Holder): void;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    for (const n of HOLDERS)
      this[`buttonSuitItem${n}`].registerOnTouchCallback(
        (event) => event.isClick() && this.onClickSuitItem(n),
      );
  }

  refreshDressedSuit(): void {
    const { gameId } = this.context;
    // The `gameId` in the context must belong to a registered building, or the calls on `building`
    // below throw.
    const building = mgrSGameStore.getClassManagerByGameId(gameId)!;
    for (const n of HOLDERS) {
      const suitId = mgrSGameStore.getSuitIdInHolder(gameId, n);
      const icon = this[`spriteSuitIcon${n}`];
      icon.node.active = !!suitId;
      if (suitId) showSuitIcon(icon, suitId);
      this[`nodeSuitItemPlus${n}`].active = !suitId;
      // The lock doesn't depend on the suit: a locked place without one shows both the plus and
      // the lock.
      this[`nodeSuitLocked${n}`].active = !building.isUnlockSuitHolder(n);
      this[`labelSuitUnlockCondition${n}`].string = `${building.getUnlockSuitHolderBuildingLv(n)}级`;
    }
  }
}
