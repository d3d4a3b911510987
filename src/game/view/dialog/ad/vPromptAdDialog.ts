import { mgrChannel } from '#game/manager/core/mgrChannel';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { mgrTip } from '#game/manager/core/mgrTip';
import type { Seconds } from '#zuframework/component/Seconds';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { countDown } from './countDown';

interface PromptAdContext extends Context {
  contentStr?: string;
  btnVideoStr?: string;
  btnRefuseStr?: string;
  /** Diamonds without and with the video. */
  gain?: readonly [plain: number, withVideo: number];
  fOnClickVideo?: () => void;
  fOnClickRefused?: () => void;
}

/** Value of "video_ad_mode": instead of a button to refuse with there is a countdown. */
const COUNTDOWN = 1;
const DEFAULT_SECONDS = 3;

/** Offers a video; the feature that asks shows it. One of its two callbacks runs, once. */
export class vPromptAdDialog extends withPrefab(DialogBase, 'dialog/vPromptAdDialog') {
  declare context: PromptAdContext;
  /** Seconds on the countdown. */
  leftBackCount = DEFAULT_SECONDS;
  #countdown: Seconds | null = null;
  #bAnswered = false;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    mgrChannel.changeAdIcon(this.nodeAdButtonFlag);
    this.fillCanvas();
    this.fillAd();
    const { contentStr, btnVideoStr, btnRefuseStr, gain } = this.context;
    if (contentStr) this.labelContent.string = contentStr;
    if (btnVideoStr) this.labelButton2.string = btnVideoStr;
    if (btnRefuseStr) this.labelButton1.string = btnRefuseStr;
    this.nodeGain.active = !!gain;
    if (gain) this.labelGain.string = gain.join(' → ');
    mgrTip.addJumpOtherGameBannerItem(this.nodeResource!);
  }

  /** Shows how the video can be refused: by a button, or by waiting. */
  fillAd(): void {
    const bCountdown = this.#isCountdown();
    this.buttonCancel.node.active = !bCountdown;
    this.nodeTime.active = bCountdown;
    if (bCountdown) this.#showSeconds(this.#seconds());
    if (mgrChannel.isAdCloseBtn()) this.labelButton1.string = '放弃';
  }

  override onOpenDialogCompleted(): void {
    super.onOpenDialogCompleted();
    this.startTimeoutTimer();
  }

  override onCloseDialogStart(): void {
    super.onCloseDialogStart();
    this.stopTimeoutTimer();
  }

  startTimeoutTimer(): void {
    this.stopTimeoutTimer();
    if (!this.#isCountdown() || this.bClosing) return;
    const show = (seconds: number) => this.#showSeconds(seconds);
    const refuse = () => this.#answer(this.context.fOnClickRefused);
    this.#countdown = countDown(this.buttonVideo, this.#seconds(), show, refuse);
  }

  stopTimeoutTimer(): void {
    this.#countdown?.destroy();
    this.#countdown = null;
  }

  onTouchButtonVideo(event: TouchLike): void {
    if (event.isClick()) this.#answer(this.context.fOnClickVideo);
  }

  onTouchButtonCancel(event: TouchLike): void {
    if (event.isClick()) this.#answer(this.context.fOnClickRefused);
  }

  override onTouchButtonClose(event: TouchLike): void {
    this.onTouchButtonCancel(event);
  }

  /** Hosts that want a button to refuse with have no countdown. */
  #isCountdown(): boolean {
    return mgrSdk.getCopNumberValueByKey('video_ad_mode') === COUNTDOWN && !mgrChannel.isAdCloseBtn();
  }

  #seconds(): number {
    return mgrSdk.getCopNumberValueByKey('back_count_ad_count_value') || DEFAULT_SECONDS;
  }

  #showSeconds(seconds: number): void {
    this.leftBackCount = seconds;
    this.labelAmount.string = `${seconds}`;
  }

  /** The dialog stays open while the callback runs, but no second answer counts. */
  #answer(callback?: () => void): void {
    if (this.bClosing || this.#bAnswered) return;
    this.#bAnswered = true;
    this.stopTimeoutTimer();
    try {
      callback?.();
    } finally {
      this.closeDialog();
    }
  }
}
