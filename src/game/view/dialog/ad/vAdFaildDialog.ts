/*
 * Tells the player that an ad could not be had and lets her give up or try again. Either click
 * closes the dialog and hands the decision to mgrAd, which remembers the request;
 * MSG_AD_CLOSE_FAILD closes it without a decision.
 */
import { mgrAd } from '#game/manager/ad/mgrAd';
import type { TouchLike } from '#zuframework/utils/Tools';
import { AdDialogBase } from './AdDialogBase';

/** No ad has come in time. */
export class vAdFaildDialog extends AdDialogBase {
  protected readonly content = '无法连接，请检查网络或稍后再试';

  protected isWanted(): boolean {
    return mgrAd.isShowFailding();
  }

  override onLoad(): void {
    this.registerListeners({ MSG_AD_CLOSE_FAILD: () => this.closeDialog(true) });
    super.onLoad();
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.labelButton2.string = '重试';
  }

  onTouchButton1(event: TouchLike): void {
    if (event.isClick()) this.#answer(() => mgrAd.discardLastTriggerAdEvent());
  }

  override onTouchButton2(event: TouchLike): void {
    if (event.isClick()) this.#answer(() => mgrAd.retryLastTriggerAdEvent());
  }

  #answer(then: () => void): void {
    if (this.bClosing) return;
    // Closes before mgrAd acts, so bClosing already blocks a second click.
    this.closeDialog();
    then();
  }
}
