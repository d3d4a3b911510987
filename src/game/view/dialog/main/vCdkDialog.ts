import { withPrefab } from '#zuframework/view/withPrefab';
import { CdkDialogBase } from './CdkDialogBase';

/** Redeem codes, from the settings. */
export class vCdkDialog extends withPrefab(CdkDialogBase, 'dialog/vCdkDialog') {}
