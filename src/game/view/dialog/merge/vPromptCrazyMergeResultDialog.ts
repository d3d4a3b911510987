/*
 * Shows the stars of a finished round and leads the player through three outcomes: repeat, share
 * or leave. Cancel, an expired countdown and a main button without a video all go through #refuse,
 * which either swaps the buttons for a share offer or closes the dialog. A share result brings the
 * main button back through #onShared. Two settings shape the way out: the countdown style from
 * mgrSdk and the close button style from mgrChannel, where the latter wins. #bShareOffered keeps
 * the share from being offered twice.
 */
import { Node } from '#engine/scene/Node';
import { mgrChannel } from '#game/manager/core/mgrChannel';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { mgrTip } from '#game/manager/core/mgrTip';
import type { Seconds } from '#zuframework/component/Seconds';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { countDown } from '../ad/countDown';
import { canOfferVideo, canSharePicture, isSharePaid, sharePicture, showRefusalLater } from '../ad/shareGame';
import { showShareReward } from '../ad/showShareReward';

interface CrazyResultContext extends Context {
  /** The stars of each row, 0 to 3. */
  starArr?: number[];
  /** The main button starts a video. Without this it only closes the dialog. */
  bAd?: boolean;
  btnStr?: string;
  fOnClickRefused?: () => void;
  fOnClickVideo?: () => void;
}

const PLACE = '超级投递员界面';
const ROWS = [1, 2, 3] as const;
const TITLES = [1, 2, 3, 4] as const;

/** The result of crazy time, with the offer to repeat it for a video. Who refuses is asked to share it. */
export class vPromptCrazyMergeResultDialog extends withPrefab(
  DialogBase,
  'dialog/vPromptCrazyMergeResultDialog',
  { CC_spriteArtNameBg: Node },
) {
  declare context: CrazyResultContext;

  /** Seconds until the dialog refuses by itself. */
  leftBackCount = 3;

  /**
   * Stays null until the countdown starts, which is why it is stopped with an optional call.
   */
  #countdown: Seconds | null = null;
  #bShareOffered = false;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    const bCountdown = this.#isCountdownStyle();
    this.buttonCancel.node.active = !bCountdown;
    this.nodeTime.active = bCountdown;
    this.buttonClose.node.active = this.nodeShare.active = this.nodeVideoShare.active = false;
    // Runs after the countdown style has set the buttons, because it may overrule it by showing
    // the cancel button and hiding the time.
    this.#dressGiveUp();
    this.#praise();
    const { bAd, btnStr } = this.context;
    mgrChannel.changeAdIcon(this.nodeAdButtonFlag);
    this.nodeAdButtonFlag.active = !!bAd;
    if (btnStr) this.labelButton2.string = btnStr;
    mgrTip.addJumpOtherGameBannerItem(this.nodeResource!);
    this.registerListeners({
      MSG_SDK_SHARE_RESULT: () => this.#onShared(this.nodeShare),
      MSG_SDK_SHARE_VIDEO_RESULT: () => this.#onShared(this.nodeVideoShare),
    });
  }

  /**
   * The countdown starts here and not on loading, so the opening itself takes nothing from the
   * player's time to answer.
   */
  override onOpenDialogCompleted(): void {
    super.onOpenDialogCompleted();
    // the player may have answered while the dialog opened
    if (this.#isCountdownStyle() && !mgrChannel.isAdCloseBtn() && !this.#bShareOffered) this.#countDown();
  }

  #praise(): void {
    const title = Tools.random(1, 4);
    for (const n of TITLES) this[`nodeResultTitle${n}`].active = n === title;
    // ROWS serves as both row numbers and star positions. A row with 2 stars lights k = 1 and 2
    // and leaves 3 dark; a row missing from starArr counts as 0 and stays dark.
    for (const row of ROWS)
      for (const k of ROWS) this[`nodeStar${row}${k}`].active = (this.context.starArr?.[row - 1] ?? 0) >= k;
    this.labelTip.string = `超越附近${Tools.random(200, 500)}位玩家`;
  }

  // ---- once more, or not ----

  #isCountdownStyle(): boolean {
    return mgrSdk.getCopNumberValueByKey('video_ad_mode') === 1;
  }

  /**
   * Does nothing unless the channel asks for a close button. It is called on loading and again
   * after a share, since #offerShare hides the cancel button in between.
   */
  #dressGiveUp(): void {
    if (!mgrChannel.isAdCloseBtn()) return;
    this.#countdown?.destroy();
    this.buttonCancel.node.active = true;
    this.labelBtnCancel.string = '放弃';
    this.nodeTime.active = this.buttonClose.node.active = false;
  }

  #countDown(): void {
    // A configured value of 0 falls back to leftBackCount, which is 3 at first. From then on
    // show() keeps that field at the seconds left.
    const seconds = mgrSdk.getCopNumberValueByKey('back_count_ad_count_value') || this.leftBackCount;
    const show = (left: number) => {
      this.leftBackCount = left;
      this.labelAmount.string = `${left}`;
    };
    this.#countdown = countDown(this.buttonVideo, seconds, show, () => this.#refuse());
  }

  onTouchButtonVideo(event: TouchLike): void {
    if (!event.isClick() || this.bClosing) return;
    // Without a video to offer, this button counts as a refusal, so a share may still be offered
    // before the dialog closes.
    if (!this.context.bAd) {
      this.#refuse();
      return;
    }
    this.context.fOnClickVideo?.();
    this.closeDialog();
  }

  onTouchButtonCancel(event: TouchLike): void {
    if (event.isClick()) this.#refuse();
  }

  /**
   * Unlike the cancel button, this one does not go through #refuse: it reports the refusal and
   * closes without offering a share.
   */
  override onTouchButtonClose(event: TouchLike): void {
    if (!event.isClick() || this.bClosing) return;
    this.context.fOnClickRefused?.();
    this.closeDialog();
  }

  #refuse(): void {
    // Stopped first, so that a click on cancel is not followed by a second refusal when the time
    // runs out. If it expires while the dialog is already closing, the check below ends the call.
    this.#countdown?.destroy();
    if (this.bClosing) return;
    this.context.fOnClickRefused?.();
    this.labelAmount.node.active = this.spriteArtNameBg.active = false;
    // A video share is preferred; the picture is the fallback when no video can be offered. If
    // neither is possible, the dialog closes at once.
    const bVideo = canOfferVideo();
    // a share is offered only once
    if (!this.#bShareOffered && (bVideo || canSharePicture())) {
      this.#offerShare(bVideo);
      return;
    }
    this.buttonClose.node.active = true;
    this.closeDialog();
  }

  // ---- the share ----

  #offerShare(bVideo: boolean): void {
    this.#bShareOffered = true;
    this.buttonVideo.node.active = this.buttonCancel.node.active = false;
    showShareReward(this);
    // The function fills labels by property name. The first call finds the picture labels on the
    // dialog itself; this one passes the video labels under the same names.
    showShareReward({
      labelShareRewardRmb: this.labelVideoShareRewardRmb,
      labelShareRewardGold: this.labelVideoShareRewardGold,
    });
    this.nodeRewardDesc.active = isSharePaid(false);
    this.nodeVideoShareRewardDesc.active = isSharePaid(true);
    // The picture offer can be closed right away with the common button. The video offer has its
    // own close button, hidden below and handed to showRefusalLater.
    this.nodeShare.active = this.buttonClose.node.active = !bVideo;
    this.nodeVideoShare.active = bVideo;
    if (!bVideo) return;
    this.buttonVideoShareClose.node.active = false;
    showRefusalLater(this, this.buttonVideoShareClose);
  }

  /** Shared or not, crazy time can still be repeated for the video. */
  #onShared(offer: Node): void {
    offer.active = false;
    this.buttonVideo.node.active = this.buttonClose.node.active = true;
    // May bring the cancel button back, so it has to run before the check below. Only when cancel
    // stays hidden does the main button move to where the offer stood.
    this.#dressGiveUp();
    // nothing stands beside it any more
    if (!this.buttonCancel.node.active) this.buttonVideo.node.x = offer.x;
  }

  onTouchButtonShare(event: TouchLike): void {
    if (event.isClick()) sharePicture(PLACE);
  }

  onTouchButtonVideoShare(event: TouchLike): void {
    if (event.isClick()) mgrSdk.shareGameVideo();
  }

  /**
   * Closes directly, because #refuse has already reported the refusal before this offer appeared.
   */
  onTouchButtonVideoShareClose(event: TouchLike): void {
    if (event.isClick()) this.closeDialog();
  }
}
