/*
 * Writes a contestant's rank, name and score into a list row and keeps the player, so that a click
 * on the background hands the same object to the callback in the context. Subclasses word the
 * score through scoreText() and may override setSelected() and setNo1(), which do nothing here.
 */
import type { PvpData } from '#game/manager/contest/OfflineWeeklyRank';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

/** A contestant in a ranking. What the score means is up to the list. */
export abstract class RankRow extends withPrefab(ViewBase, [
  'node/vRankItemHumanPart',
  'node/vRankItemPkMirror',
  'node/vRankItemPvp',
  'node/vStoreRankListItem',
]) {
  declare context: Context & { fOnClick?: (player: PvpData) => void };
  static override waits = ['fillByPlayer'];

  player: PvpData | null = null;

  fillByPlayer(player: PvpData): void {
    this.player = player;
    this.buttonBg.node.active = true;
    this.labelRank.string = `${player.rank || 0}`;
    this.labelName.string = player.name || '';
    // A missing or negative score counts as 0, so scoreText() gets 0 for -5.
    this.labelScore.string = this.scoreText(Math.max(0, player.score || 0));
  }

  protected scoreText(score: number): string {
    return `${score}`;
  }

  setSelected(_bSelected: boolean): void {}
  setNo1(_bNo1: boolean): void {}

  onTouchButtonBg(event: TouchLike): void {
    // Before the first fill there is no player, and clicks are dropped.
    if (event.isClick() && this.player) this.context.fOnClick?.(this.player);
  }
}
