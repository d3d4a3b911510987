import { Manager } from '../../../zuframework/manager/Manager';

export class mgrBannerInt extends Manager {
  /** Whether a banner stands below that view. */
  static isBannerView(_viewName: string): boolean {
    return false;
  }
}
