/*
 * Adds a portrait to the rank rows of three prefabs. The base class fills in the texts first, then
 * showHead picks the icon, taking number 1 when the player has none.
 */
import type { PvpData } from '#game/manager/contest/OfflineWeeklyRank';
import { withPrefab } from '#zuframework/view/withPrefab';
import { RankRow } from './RankRow';
import { showHead } from './showHead';

/** A row of the rank board, with a portrait. */
export abstract class BoardRow extends withPrefab(RankRow, [
  'node/vRankItemHumanPart',
  'node/vRankItemPkMirror',
  'node/vRankItemPvp',
]) {
  static override waits = ['fillByPlayer'];

  override fillByPlayer(player: PvpData): void {
    super.fillByPlayer(player);
    showHead(this.spriteHead, player.params?.headIconIndex);
  }
}
