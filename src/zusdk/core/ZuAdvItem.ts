import { onReset } from '../../engine/boot/reset';
import { ZuAdvManager } from './ZuAdvManager';

let serial = 0;
onReset(() => {
  serial = 0;
});

/** One request for an ad. */
export class ZuAdvItem {
  readonly serialId = serial++;
  readonly advType: string | null;
  readonly advGroupId: string | number;
  /** The type of the ad that came, known once it shows. */
  showAdvType: string | null = null;
  bOpenAdvResultResponsed = false;
  bClickAdvResultResponsed = false;
  lifeCycleLog: string[] = [];
  bRequesting = true;

  // what the statistics say about it
  statisChannelName = '';
  statisSdkAdvId = '';
  statisNativeAdTitle = '';

  constructor(
    readonly advId: string | number,
    readonly userData: string,
    readonly tag: string,
  ) {
    this.advType = ZuAdvManager.searchAdvTypeByAdvId(advId);
    this.advGroupId = ZuAdvManager.searchAdvGroupIdByAdvId(advId);
  }
}
