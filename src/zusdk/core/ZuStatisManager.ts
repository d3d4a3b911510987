import type { ZuAdvItem } from './ZuAdvItem';

export interface StatisRecord {
  typeid: string;
  updata: string[];
}

/** Records what happens and uploads it. */
export class ZuStatisManager {
  cacheItems: StatisRecord[] = [];

  init(): void {}

  setPostStatvaultMode(_mode: 0 | 1): void {}
  getPostStatvaultMode(): 0 | 1 {
    return 0;
  }

  reportGameStart(): void {}

  reportPayRequest(): void {}
  /** Prices are in hundredths of the currency unit. */
  reportPaySuccess(_name: string, _price: number): void {}
  reportPayCancel(_name: string, _price: number): void {}
  reportPayFail(_name: string, _price: number): void {}

  reportAdvTotalRequest(_item: ZuAdvItem): void {}
  reportAdvBranchRequest(_item: ZuAdvItem, _channelName: string, _sdkAdvId: string): void {}
  reportAdvSuccess(_item: ZuAdvItem, _nativeTitle?: string): void {}
  reportAdvClicked(_item: ZuAdvItem): void {}
  reportAdvFail(_item: ZuAdvItem, _message: string): void {}
  reportAdvClose(_item: ZuAdvItem, _shownSeconds: string): void {}

  reportCopSuccess(_text: string): void {}
  reportCopFail(_message: string): void {}

  reportUserEvent(_values: readonly unknown[]): void {}
  reportUserActionEvent(_values: readonly unknown[], _typeId: string): void {}
  reportPointEvent(_eventId: number | string, _paramId: number | string): void {}
  reportOpenCdk(_code: number | string): void {}
}
