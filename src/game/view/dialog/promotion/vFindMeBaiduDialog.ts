/*
 * Adds only the prefab; the close button binding is inherited from FindMeDialog.
 */
import { withPrefab } from '../../../../zuframework/view/withPrefab';
import { FindMeDialog } from './FindMeDialog';

export class vFindMeBaiduDialog extends withPrefab(FindMeDialog, 'dialog/vFindMeBaiduDialog') {}
