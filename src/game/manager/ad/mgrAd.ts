import { Manager } from '../../../zuframework/manager/Manager';

export class mgrAd extends Manager {
  static getBannerHeight(): number {
    return 0;
  }

  /** Whether the ad of that event can be shown now. */
  static isAdTypeValid(_adEventId: string): boolean {
    return true;
  }
}
