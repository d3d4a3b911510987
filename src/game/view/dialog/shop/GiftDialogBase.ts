/*
 * Sends a purchase request for one unit of the good that a subclass names. The request's result is
 * not awaited: the dialog closes on the success message, whichever good that message is about.
 */
import { mgrShop } from '#game/manager/shop/mgrShop';
import type { TouchLike } from '#zuframework/utils/Tools';
import { DialogBase } from '#zuframework/view/DialogBase';

/** Sells one thing, and closes as soon as anything was bought. */
export abstract class GiftDialogBase extends DialogBase {
  protected abstract readonly shopId: number;
  protected abstract readonly reason: string;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.registerListeners({ MSG_ITEM_BUY_SUCCESSED: () => this.closeDialog() });
  }

  onTouchButtonBuy(event: TouchLike): void {
    if (event.isClick()) this.buy();
  }

  protected buy(): void {
    mgrShop.requestBuy(this.shopId, 1, this.reason);
  }
}
