/*
 * Shows a reward card that starts face down and can be turned over, marked as received and
 * clicked. The reward is filled in once from the context; later calls merely switch which side or
 * mark is seen. The card keeps no state of its own: whether it is received is read from the mark.
 */
import { call, ease, scaleTo, sequence } from '#engine/action';
import { Node } from '#engine/scene/Node';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import type { CardReward } from '#game/manager/quest/mgrCardLottery';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

const HALF_FLIP = 0.15;
const FLIP_RATE = 1.5;

/** A card with a reward on its face. */
export class vCardLotteryItem extends withPrefab(ViewBase, 'node/vCardLotteryItem', {
  CC_spriteReceived: Node,
}) {
  declare context: Context & { data: CardReward; fOnClick: () => void };
  static override waits = ['flip', 'markReceived'];

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.buttonBg.setActionEnable(false);
    const [itemId, amount] = this.context.data;
    const item = mgrCfg.get('item_template_db', itemId);
    // An unknown item leaves icon and amount as the prefab has them.
    if (item) {
      this.spriteIcon.loadSpriteFrameAndKeepSize(item.icon);
      this.labelAmount.string = String(amount);
    }
    this.#show(false);
  }

  /** Turns the card over. A card that is still turning starts again. */
  flip(bFaceUp: boolean, onDone?: () => void): void {
    // The opposite side is shown first, so the turn looks right whatever was seen before.
    this.#show(!bFaceUp);
    const root = this.nodeRoot;
    // Stopping also drops the old sequence with its onDone, so a caller whose flip is interrupted
    // is never called back. The width is reset because the old turn may have stopped halfway.
    root.stopAllActions();
    root.scaleX = 1;
    root.runAction(
      sequence(
        scaleTo(HALF_FLIP, 0, 1).easing(ease.powerIn(FLIP_RATE)),
        call(() => this.#show(bFaceUp)),
        scaleTo(HALF_FLIP, 1, 1).easing(ease.powerOut(FLIP_RATE)),
        call(() => onDone?.()),
      ),
    );
  }

  markReceived(): void {
    this.spriteReceived.active = true;
  }
  isReceived(): boolean {
    // False as well while the mark isn't there yet.
    return !!this.spriteReceived?.active;
  }

  onTouchButtonBg(event: TouchLike): void {
    if (event.isClick()) this.context.fOnClick();
  }

  #show(bFaceUp: boolean): void {
    this.nodeFront.active = bFaceUp;
    this.nodeBack.active = !bFaceUp;
  }
}
