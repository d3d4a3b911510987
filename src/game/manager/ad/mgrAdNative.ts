import { Manager } from '../../../zuframework/manager/Manager';

export class mgrAdNative extends Manager {
  /** Tells the host that its ad of that event was tapped. No native ad is shown yet. */
  static clickNative(_adEventId: string): void {}
}
