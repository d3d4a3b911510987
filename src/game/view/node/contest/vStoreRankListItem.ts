/*
 * Fills a ranking row through `RankRow` and then picks one of four backgrounds by the player's
 * rank.
 */
import type { PvpData } from '#game/manager/contest/OfflineWeeklyRank';
import { withPrefab } from '#zuframework/view/withPrefab';
import { RankRow } from './RankRow';

/** A row whose first three places shine. No list shows it. */
export class vStoreRankListItem extends withPrefab(RankRow, 'node/vStoreRankListItem') {
  static override waits = ['fillByPlayer'];

  override fillByPlayer(player: PvpData): void {
    super.fillByPlayer(player);
    // Rank 2 turns on `nodeBgRank2` and turns off the other two, so a row filled again keeps no
    // old background.
    for (const k of [1, 2, 3] as const) this[`nodeBgRank${k}`].active = player.rank === k;
    this.nodeBgNormal.active = player.rank > 3;
  }

  protected override scoreText(score: number): string {
    return `收集件数：${score}`;
  }
}
