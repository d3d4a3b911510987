import type { PvpData } from '#game/manager/contest/OfflineWeeklyRank';
import { withPrefab } from '#zuframework/view/withPrefab';
import { RankRow } from './RankRow';
import { showHead } from './showHead';

/** On the rank board everybody has a face. */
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
