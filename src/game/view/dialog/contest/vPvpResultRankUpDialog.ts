/*
 * Shows how many gifts a new show has earned, and books them for the player when the reward button
 * is tapped. The rank is read only after that, so that it can take the new gifts into account.
 * With a rank, the same dialog switches from the reward to the rank; without one, it closes.
 */
import { scaleTo, sequence } from '#engine/action';
import { mgrOfflinePvp } from '#game/manager/contest/mgrOfflinePvp';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrTip } from '#game/manager/core/mgrTip';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

/** Gives the gifts for a new show, and shows the rank that they bring. */
export class vPvpResultRankUpDialog extends withPrefab(DialogBase, 'dialog/vPvpResultRankUpDialog') {
  declare context: Context & { rewardLikeAmount?: number };

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    this.labelRewardAmount.string = `+${this.#gifts}`;
  }

  get #gifts(): number {
    // A missing amount or 0 counts as one gift.
    return this.context.rewardLikeAmount || 1;
  }

  onTouchButtonReward(event: TouchLike): void {
    if (!event.isClick()) return;
    mgrOfflinePvp.like(mgrPlayer.getUid(), this.#gifts, true);
    const rank = mgrOfflinePvp.getPlayerData()?.rank;
    if (!rank) {
      this.closeDialog();
      return;
    }
    this.nodeReward.active = this.buttonReward.node.active = false;
    this.nodeCurrRank.active = true;
    const { node } = this.labelCurrRank;
    this.labelCurrRank.string = `${rank}`;
    // Swells to 2 and settles at 1.5, in 0.4 seconds altogether.
    node.runAction(sequence(scaleTo(0.2, 2), scaleTo(0.2, 1.5)));
    mgrTip.playParticleIn(node.parent!, 'js_xingxing');
  }
}
