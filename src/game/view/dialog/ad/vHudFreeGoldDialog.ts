/*
 * Offers gold for watching a video. On opening it fixes the amount, fills the label and hands its
 * buttons to the VideoOffer; a click asks for the video, and the offer's callbacks pay the gold
 * and close the dialog. A native ad is shown beside it if its event has a chance.
 */
import { Const } from '#game/Const';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { VideoOffer } from '#game/manager/ad/VideoOffer';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { grantItems } from '#game/manager/core/player/grantItems';
import { NativeAdPanel } from '#game/view/node/ad/NativeAdPanel';
import type { TouchLike } from '#zuframework/utils/Tools';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

const AD_VIDEO_FREE_GOLD_NAME = 'video_free_gold_name';
const NATIVE_AD_NAME = 'native_hud_free_gold_dialog';
const OPENED = 6014;
/** Seconds of income that it pays. */
const GOLD_TIME = 15 * 60;

/** A quarter of an hour's gold for a video. */
export class vHudFreeGoldDialog extends withPrefab(DialogBase, 'dialog/vHudFreeGoldDialog', {
  CC_buttonAdClose: 'onTouchButtonClose',
}) {
  /** Calculated when the dialog opens, so that the video pays what was promised. */
  rewardAmount = 0;
  /**
   * Stays null when no native ad is due, and then its close button does nothing.
   */
  #nativeAd: NativeAdPanel | null = null;

  readonly #video = this.addComponent(VideoOffer, (video) => {
    video.adEventId = AD_VIDEO_FREE_GOLD_NAME;
    // Reads rewardAmount only when it runs; at the time of this setup the field is still 0.
    video.pay = () =>
      grantItems([{ itemId: Const.ITEM_ID_GOLD, amount: this.rewardAmount }], '免费金币_广告');
    video.onPaid = () => this.closeDialog();
  });

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    mgrStatics.statisCommonEvent(OPENED);
    if (mgrAd.isAdEventHasChanceTrigger(NATIVE_AD_NAME))
      this.#nativeAd = new NativeAdPanel(this, NATIVE_AD_NAME);
    // With a basic income of 2, for example, 900 * 2 = 1800 gold are promised and paid, even if
    // the income changes while the video plays.
    this.rewardAmount = GOLD_TIME * mgrPlayer.getBascRewardGold();
    this.labelAmount.string = mgrPlayer.getFineAmountStr(this.rewardAmount);
    // Set here and not in the setup above, because the nodes exist only once the resource has
    // loaded.
    this.#video.look = {
      mark: this.nodeAdButtonFlag,
      close: this.buttonClose.node,
      giveUp: this.buttonAdClose.node,
    };
    this.#video.report();
    this.#video.dress();
  }

  onTouchButtonAd(event: TouchLike): void {
    if (event.isClick()) this.#video.ask();
  }

  onTouchButtonNativeAdClose(event: TouchLike): void {
    if (event.isClick()) this.#nativeAd?.close();
  }
}
