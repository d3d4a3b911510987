import type { Point } from '#engine/math';
import { Winnings } from '#game/manager/core/player/Winnings';
import { mgrDailyQuest } from '#game/manager/quest/mgrDailyQuest';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { showGroupReward } from './groupReward';

/** The scale of the pictures on its cards, from where they fly to the purse. */
const CARD_SCALE = 1.7;

/** The reward for a whole group of notices. `fOnLastGotTiped` runs once it has reached the purse. */
export class vDailyReceivePowerDialog extends withPrefab(DialogBase, 'dialog/vDailyReceivePowerDialog') {
  declare context: Context & { fOnLastGotTiped?: () => void };
  readonly #presents = this.addComponent(Winnings);

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    showGroupReward(this);
    this.nodeMask.active = false;
  }

  /** Claims the reward. In spite of its name the button plays no video. */
  onTouchButtonVideo(event: TouchLike): void {
    if (!event.isClick()) return;
    this.nodeMask.active = true;
    this.nodeContentBase.opacity = 0;
    const places = [this.nodeRewardItem1, this.nodeRewardItem2, this.nodeRewardItem3];
    const rewards = mgrDailyQuest.receivePower() ?? [];
    let flying = rewards.length;
    const land = () => {
      flying--;
      if (flying <= 0) this.#leave();
    };
    for (const [i, [itemId, amount]] of rewards.entries())
      this.doFlyItem(itemId, places[i]!.toWorld({ x: 0, y: 0 }), amount, land);
    if (!flying) this.#leave();
  }

  doFlyItem(itemId: number, start: Point, amount: number, onLanded: () => void): void {
    this.#presents.fly([{ itemId, amount }], '每日任务主线奖励', [start], onLanded, CARD_SCALE);
  }

  #leave(): void {
    if (!this.isValid) return;
    this.context.fOnLastGotTiped?.();
    this.closeDialog(true);
  }
}
