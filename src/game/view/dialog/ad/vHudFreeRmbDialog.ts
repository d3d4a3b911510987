/*
 * Offers a fixed number of diamonds for a video. The click asks the VideoOffer, whose callbacks
 * grant the diamonds and then close this dialog.
 */
import { Const } from '#game/Const';
import { VideoOffer } from '#game/manager/ad/VideoOffer';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrTip } from '#game/manager/core/mgrTip';
import { grantItems } from '#game/manager/core/player/grantItems';
import type { TouchLike } from '#zuframework/utils/Tools';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

const AD_VIDEO_FREE_RMB_NAME = 'video_free_rmb_name';
/**
 * Used for the label as well as for the payment, so the two cannot differ.
 */
const DIAMONDS = 50;

/** Diamonds for a video. */
export class vHudFreeRmbDialog extends withPrefab(DialogBase, 'dialog/vHudFreeRmbDialog', {
  CC_button1: 'onTouchButtonClose',
  CC_button2: 'onTouchButtonVideo',
}) {
  readonly #video = this.addComponent(VideoOffer, (video) => {
    video.adEventId = AD_VIDEO_FREE_RMB_NAME;
    // Needs nothing from the dialog, so a video that ends after the dialog has closed can still
    // pay.
    video.pay = () => grantItems([{ itemId: Const.ITEM_ID_RMB, amount: DIAMONDS }], '免费钻石_广告');
    // Closes the dialog that asked, not another of the same name opened since.
    video.onPaid = () => this.closeDialog();
  });

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.labelAmount.string = mgrPlayer.getFineAmountStr(DIAMONDS);
  }

  override onOpenDialogCompleted(): void {
    super.onOpenDialogCompleted();
    mgrTip.addJumpOtherGameBannerItem(this);
  }

  onTouchButtonVideo(event: TouchLike): void {
    if (event.isClick()) this.#video.ask();
  }
}
