import { withPrefab } from '#zuframework/view/withPrefab';
import { CdkDialogBase } from './CdkDialogBase';

/** Takes redeem codes, from the settings. */
export class vCdkDialog extends withPrefab(CdkDialogBase, 'dialog/vCdkDialog') {}
