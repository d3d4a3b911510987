import { vGotItemDialog } from './vGotItemDialog';

/** The same for currencies, tickets and everything else that is no clothing. */
export class vGotCoinDialog extends vGotItemDialog {
  override _getResourceName(): string {
    return 'dialog/vGotCoinDialog';
  }
}
