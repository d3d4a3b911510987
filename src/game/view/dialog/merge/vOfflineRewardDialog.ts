/*
 * Shows the offline earnings and settles them exactly once while the dialog lives. Both the plain
 * button and the outcome of the video offer end in #pay, which marks the reward as paid, sends the
 * gold flying and closes the dialog. The #bPaid flag links the answers with the teardown: if the
 * dialog is destroyed while it is still false, the reward goes back to mgrMerge. Borrowed effects
 * are returned at the same point.
 */
import { Const } from '#game/Const';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { VideoOffer } from '#game/manager/ad/VideoOffer';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSound } from '#game/manager/core/mgrSound';
import { Winnings } from '#game/manager/core/player/Winnings';
import { mgrMerge, type OfflineRewardData } from '#game/manager/merge/mgrMerge';
import { NativeAdPanel } from '#game/view/node/ad/NativeAdPanel';
import { Borrowed } from '#game/view/node/core/Borrowed';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

const SOUND_WELCOME = 733;
/**
 * In seconds, like the time in the context: 21600. An absence of exactly this length already
 * counts as long.
 */
const LONG_ABSENCE = 6 * 3600;
const VIDEO_TIMES = 3;

/**
 * Parts that are zero are left out: 7500 gives 2小时5分钟, 3600 gives 1小时, and anything under 60 gives
 * an empty text. Hours are not folded into days.
 */
const timeAway = (seconds: number): string => {
  const hours = Math.floor(seconds / 3600);
  const minutes = Math.floor(seconds / 60) % 60;
  return `${hours ? `${hours}小时` : ''}${minutes ? `${minutes}分钟` : ''}`;
};

/** Pays what the merge boards have earned while the player was away, or three times as much for a video. */
export class vOfflineRewardDialog extends withPrefab(DialogBase, 'dialog/vOfflineRewardDialog') {
  declare context: Context & OfflineRewardData & { fOnSeen?: (bLong: boolean) => void };
  readonly AD_OFFLINE_DOUBLE_REWARD = 'video_offline_dobule_reward';
  readonly NATIVE_AD_NAME = 'native_offline_reward_dialog';

  #bPaid = false;
  readonly #prize = this.addComponent(Winnings);
  readonly #borrowed = new Borrowed();
  #nativeAd: NativeAdPanel | null = null;

  /**
   * Fields are initialised from top to bottom, so the ad id read here has to stay declared above.
   * A refused video still pays, at the single rate.
   */
  readonly #video = this.addComponent(VideoOffer, (video) => {
    video.adEventId = this.AD_OFFLINE_DOUBLE_REWARD;
    video.onPaid = () => this.#pay(VIDEO_TIMES, '离线奖励_广告');
    video.onRefused = () => this.#pay(1, '离线奖励');
  });

  override isClickShadowClose(): boolean {
    return false;
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    if (mgrAd.isAdEventHasChanceTrigger(this.NATIVE_AD_NAME))
      this.#nativeAd = new NativeAdPanel(this, this.NATIVE_AD_NAME);
    mgrSound.play(SOUND_WELCOME);
    this.#showVideo();
    const { amount, time } = this.context;
    const bLong = time >= LONG_ABSENCE;
    this.nodeTipOverEightHour.active = bLong;
    this.nodeTipNormal.active = !bLong;
    this.labelGoneTime.string = timeAway(time);
    this.labelRewardAmount.string = mgrPlayer.getFineAmountStr(amount);
    this.labelRewardVideoAmount.string = mgrPlayer.getFineAmountStr(VIDEO_TIMES * amount);
  }

  /**
   * The result of show() decides whether the button is visible. Without an offer the method stops
   * there, so nothing is reported and no particle is borrowed for a hidden button.
   */
  #showVideo(): void {
    this.#video.look = { mark: this.nodeAdButtonFlag };
    this.nodeRewardVideo.active = this.#video.show();
    if (!this.nodeRewardVideo.active) return;
    this.#video.report();
    this.#borrowed.take('particle', '47_star_loop_05', this.nodeRewardVideo)?.setPosition(88, 50);
  }

  onTouchButtonReward(event: TouchLike): void {
    if (event.isClick()) this.#pay(1, '离线奖励');
  }

  onTouchButtonVideo(event: TouchLike): void {
    // Once a payment has been made, a late click must not start a video, since #pay would ignore
    // its result.
    if (event.isClick() && !this.#bPaid) this.#video.ask();
  }

  onTouchButtonNativeAdClose(event: TouchLike): void {
    if (event.isClick()) this.#nativeAd?.close();
  }

  /** Only the first answer pays. */
  #pay(times: number, reason: string): void {
    if (this.#bPaid) return;
    // Set before anything else happens, so that a second answer is stopped above and onDestroy
    // does not return a reward that is being paid.
    this.#bPaid = true;
    const { amount, time } = this.context;
    // The manager gets the unmultiplied amount. Only the gold below is multiplied: 12,340,000 with
    // a video makes 37,020,000.
    mgrMerge.markOfflineRewardPaid({ amount, time });
    const gold = { itemId: Const.ITEM_ID_GOLD, amount: times * amount };
    const from = times > 1 ? this.nodeRewardVideo : this.labelRewardAmount.node;
    this.#prize.fly([gold], reason, [from.toWorld()], () => this.context.fOnSeen?.(time >= LONG_ABSENCE));
    this.closeDialog();
  }

  override onDestroy(): void {
    super.onDestroy();
    this.#borrowed.giveAllBack();
    if (!this.#bPaid) mgrMerge.returnOfflineReward();
  }
}
