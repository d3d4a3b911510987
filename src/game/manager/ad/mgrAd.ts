import { Manager } from '../../../zuframework/manager/Manager';

export class mgrAd extends Manager {
  static getBannerHeight(): number {
    return 0;
  }
}
