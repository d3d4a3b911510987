/*
 * Offers two ways to pay for a song, a video through the `VideoOffer` component or PRICE diamonds,
 * and reports the outcome by messages. Both ways of paying end in `#pass`, which sends
 * MSG_CONCERT_AD_SUCCESS; the close button sends MSG_CLOSE_CONCERT_AD_DIALOG instead. The touch
 * handlers and `#pass` return once `bClosing` is set, so a second tap or a late video can't report
 * a second outcome.
 */
import { Const } from '#game/Const';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { VideoOffer } from '#game/manager/ad/VideoOffer';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { mgrShader } from '#game/manager/core/mgrShader';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrShop } from '#game/manager/shop/mgrShop';
import type { TouchLike } from '#zuframework/utils/Tools';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

declare global {
  interface Messages {
    MSG_CONCERT_AD_SUCCESS: void;
    MSG_CLOSE_CONCERT_AD_DIALOG: void;
  }
}

/** Statistics: she leaves (0), pays with diamonds (1) or with a video (2). */
const EVENT_ANSWER = 102007;
const EVENT_VIDEO = 7402;
const PRICE = 300;
const DISC_TURN = 20;

/** What the song costs: a video or diamonds. */
export class vConcertAdDialog extends withPrefab(DialogBase, 'dialog/vConcertAdDialog', {
  CC_buttonAdClose: 'onTouchButtonClose',
}) {
  readonly #video = this.addComponent(VideoOffer, (video) => {
    // The grey check and both video calls read the id back from here, so they all refer to the
    // same quota.
    video.adEventId = 'video_concert';
    video.onPaid = () => this.#pass();
  });

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    // Only a configured value of exactly 1 shows the diamond button.
    this.buttonStart.node.active = mgrSdk.getCopNumberValueByKey('b_show_concert_diamod_btn') === 1;
    this.#video.look = {
      mark: this.spriteAdFlag.node,
      close: this.buttonClose.node,
      giveUp: this.buttonAdClose.node,
    };
    this.#video.dress();
    this.#greyVideoButton();
    this.registerListeners({ MSG_DAY_CHANGED: this.#greyVideoButton });
    mgrEffect.rotateForever(this.spriteCd.node, DISC_TURN);
  }

  /** Grey when today's videos are used up. A tap then says why there is none. */
  #greyVideoButton(): void {
    // With 0 videos left the second argument is true and the button turns grey; with 3 left it is
    // false, which also takes the grey away after a change of day.
    mgrShader.setAllGray(this.buttonAdStart.node, !mgrAd.getAdEventRemainCount(this.#video.adEventId));
  }

  #pass(): void {
    // A video can be paid for after the dialog has begun to close; success must not follow then.
    if (this.bClosing) return;
    this.sendMsg('MSG_CONCERT_AD_SUCCESS');
    this.closeDialog();
  }

  onTouchButtonAdStart(event: TouchLike): void {
    if (!event.isClick() || this.bClosing) return;
    mgrStatics.statisCommonEvent(EVENT_ANSWER, [2]);
    if (mgrAd.preCheckCanTriggerAdEvent(this.#video.adEventId)) this.#video.ask();
    else mgrAd.tellWhyNoVideo(this.#video.adEventId);
    // Sent for each accepted tap, also when no video could be asked for: it counts choices, not
    // paid videos.
    mgrStatics.statisCommonEvent(EVENT_VIDEO);
  }

  onTouchButtonStart(event: TouchLike): void {
    if (!event.isClick() || this.bClosing) return;
    mgrStatics.statisCommonEvent(EVENT_ANSWER, [1]);
    // When the cost can't be taken the dialog stays open, so the video can still be chosen.
    if (mgrShop.tryCostByItems([[Const.ITEM_ID_RMB, PRICE]], '演唱会-演唱')) this.#pass();
    else mgrTip.showMsgTip('钻石不足哦~');
  }

  override onTouchButtonClose(event: TouchLike): void {
    if (!event.isClick() || this.bClosing) return;
    mgrStatics.statisCommonEvent(EVENT_ANSWER, [0]);
    // The concert dialog goes back to its first state on this message, which drops the melody, so
    // it belongs only to leaving without payment.
    this.sendMsg('MSG_CLOSE_CONCERT_AD_DIALOG');
    this.closeDialog();
  }
}
