import { Manager } from '../../../zuframework/manager/Manager';

export class mgrShop extends Manager {
  /** What the host can sell; prices in yuan. */
  static onReceiveSdkPayInfo(_list: readonly { payId: string; name: string; price: number }[]): void {}

  /** Answers with `MSG_ITEM_BUY_SUCCESSED`. */
  static requestBuy(_shopId: number | string, _amount: number, _reason: string): void {}

  /** Opens the offer that fits the place, if there is one. */
  static showRouterTargetWithDialog(_routerId: number | string, _reason: string, _context?: object): boolean {
    return false;
  }
}
