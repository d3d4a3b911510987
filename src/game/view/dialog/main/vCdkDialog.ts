import { CdkDialogBase } from './CdkDialogBase';

/** Redeem codes, from the settings. */
export class vCdkDialog extends CdkDialogBase {
  override _getResourceName(): string {
    return 'dialog/vCdkDialog';
  }
}
