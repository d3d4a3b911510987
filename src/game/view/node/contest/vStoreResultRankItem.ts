/*
 * Writes a player's rank, name and score into two versions of the same row, and shows the version
 * that tells whether the player is the user.
 */
import { isPlayer, type PvpData } from '#game/manager/contest/OfflineWeeklyRank';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

/** A row that stands out when it is the player's. No list shows it. */
export class vStoreResultRankItem extends withPrefab(ViewBase, 'node/vStoreResultRankItem') {
  static override waits = ['fillByPlayer', 'setSelected'];

  fillByPlayer(player: PvpData): void {
    this.nodeRank1.active = false;
    // Both versions are filled, so `setSelected` can switch between them later without the
    // player's data.
    for (const look of ['Normal', 'Selected'] as const) {
      this[`labelRank${look}`].string = `${player.rank || 0}`;
      this[`labelName${look}`].string = player.name;
      // A missing or negative score is shown as 0.
      this[`labelScore${look}`].string = mgrPlayer.getFineAmountStr(Math.max(0, player.score || 0));
    }
    this.setSelected(isPlayer(player));
  }

  setSelected(bSelected: boolean): void {
    this.nodeSelected.active = bSelected;
    this.nodeNormal.active = !bSelected;
  }
}
