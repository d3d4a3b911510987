/*
 * Covers the screen while mgrAd waits for an ad, at first unseen. After a second the content and
 * the shadow appear, unless the dialog is closing by then. It goes when mgrAd sends
 * MSG_AD_CLOSE_WAITING or when the player cancels.
 */
import { fadeTo } from '#engine/action';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { Timer } from '#zuframework/utils/Timer';
import type { TouchLike } from '#zuframework/utils/Tools';
import { AdDialogBase } from './AdDialogBase';

/** Seconds. Most ads are there sooner, and then the dialog is never seen. */
const HIDDEN_TIME = 1;
const FADE_TIME = 0.2;

/** An ad is on its way. Nothing can be touched meanwhile. */
export class vAdWaitingDialog extends AdDialogBase {
  protected readonly content = '连接中...';
  #bHidden = true;

  protected isWanted(): boolean {
    return mgrAd.isShowWaiting();
  }

  override getShadowOpacity(): number {
    // Without this the screen would darken at once, even for an ad that comes in time.
    return this.#bHidden ? 0 : super.getShadowOpacity();
  }

  override onLoad(): void {
    this.registerListeners({ MSG_AD_CLOSE_WAITING: () => this.closeDialog(true) });
    super.onLoad();
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.button2.node.active = false;
    this.nodeResource!.active = false;
    Timer.callLater(HIDDEN_TIME, () => this.#appear(), this);
  }

  #appear(): void {
    if (this.bClosing) return;
    this.#bHidden = false;
    this.nodeResource!.active = true;
    // #bHidden is false by now, so this fades to the usual opacity and not to 0.
    this.layerShadow?.runAction(fadeTo(FADE_TIME, this.getShadowOpacity()));
  }

  onTouchButton1(event: TouchLike): void {
    if (!event.isClick() || this.bClosing) return;
    this.closeDialog();
    mgrAd.discardLastTriggerAdEvent();
  }
}
