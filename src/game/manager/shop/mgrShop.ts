import { Manager } from '../../../zuframework/manager/Manager';

export class mgrShop extends Manager {
  /** What the host can sell; prices in yuan. */
  static onReceiveSdkPayInfo(_list: readonly { payId: string; name: string; price: number }[]): void {}
}
