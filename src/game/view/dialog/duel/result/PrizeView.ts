/*
 * Shows a prize that is already paid and offers an extra one for watching a video. A subclass
 * calls `showPrize()` and `offerMore()` to fill the screen. A click on the button goes through
 * `VideoOffer`, whose `pay` callback grants the extra items, and the dialog closes when these have
 * been seen.
 */
import type { Node } from '#engine/scene/Node';
import type { Label } from '#engine/ui/Label';
import type { Sprite } from '#engine/ui/Sprite';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { VideoOffer } from '#game/manager/ad/VideoOffer';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { grantItems } from '#game/manager/core/player/grantItems';
import { mgrPkMirror, pkMirrorActivityAdEventIds } from '#game/manager/duel/mgrPkMirror';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

export interface PrizeContext extends Context {
  itemId: number;
  /** The prize has been paid already. */
  amount: number;
  /** What the video brings in addition. */
  adItemId?: number;
  /**
   * Missing or 0, like a missing `adItemId`, means that the video pays nothing.
   */
  adAmount?: number;
  /**
   * Chooses between the texts for a doubled prize and an extra one, on the button and in the
   * reason for the payment.
   */
  bSuccess?: boolean;
}

const { MORE_REWARD } = pkMirrorActivityAdEventIds;
const RAYS_TURN = 14;
const REASONS = { won: '镜像pk活动奖励 看视频翻倍', lost: '镜像pk互动奖励 看视频额外奖励' };

/** Shows the prize of a season's duel, and offers more for a video. */
export abstract class PrizeView extends withPrefab(DialogBase, [
  'dialog/vGotPkMirrorCurrencyDialog',
  'dialog/vPkMirrorActivityResultRewardDialog',
]) {
  declare context: PrizeContext;

  readonly #video = this.addComponent(VideoOffer, (video) => {
    video.adEventId = MORE_REWARD;
    video.pay = () => this.#receiveMore();
    video.onPaid = () => {
      // Only hides the dialog. It has to live on until the granted items have been shown, and
      // `#receiveMore` closes it then.
      this.opacity = 0;
    };
  });

  /**
   * Grants nothing, so it can't pay the prize a second time.
   */
  protected showPrize(): void {
    const { itemId } = this.context;
    this.fillCanvas();
    mgrEffect.rotateForever(this.nodeRays, RAYS_TURN);
    this.spriteIcon.loadSpriteFrameAndKeepSize(mgrPlayer.getIcon(itemId));
    this.labelDesc.string = mgrCfg.get('item_template_db', itemId, 'desc') || '';
  }

  protected amountText(amount = 0, prefix = ''): string {
    // A single item needs no number: 1, 0 or no amount gives an empty text, while 5 with the
    // prefix x gives x5, as far as `getFineAmountStr` leaves 5 as it is.
    return amount > 1 ? `${prefix}${mgrPlayer.getFineAmountStr(amount)}` : '';
  }

  /** Offers the video. Without one its whole line is hidden. */
  protected offerMore(button: Node, label: Label, icon: Sprite): void {
    const { adItemId, bSuccess } = this.context;
    const bOffered = mgrPkMirror.isCanTriggerPkMoreReward();
    this.nodeAdReward.active = button.active = bOffered;
    // Reported only when the player can really see the offer.
    if (bOffered) this.#video.report();
    label.string = bSuccess ? '双倍领取' : '额外奖励';
    if (adItemId) icon.loadSpriteFrameAndKeepSize(mgrPlayer.getIcon(adItemId));
  }

  onTouchButtonMore(event: TouchLike): void {
    // A click during closing would otherwise start a video for a dialog that is going away.
    if (!event.isClick() || this.bClosing) return;
    // Asked again at the click, because the chance may have gone since `offerMore` drew the
    // button.
    if (mgrPkMirror.isCanTriggerPkMoreReward()) this.#video.ask();
    else mgrAd.tellWhyNoVideo(MORE_REWARD);
  }

  #receiveMore(): boolean {
    const { adItemId, adAmount, bSuccess } = this.context;
    // False tells `VideoOffer` that nothing was granted.
    if (!adItemId || !adAmount) return false;
    const reason = bSuccess ? REASONS.won : REASONS.lost;
    grantItems([{ itemId: adItemId, amount: adAmount }], reason, { onEnd: () => this.closeDialog() });
    return true;
  }
}
