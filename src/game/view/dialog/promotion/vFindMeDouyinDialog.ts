/*
 * Gives the shared behaviour of `FindMeDialog` its own prefab.
 */
import { withPrefab } from '../../../../zuframework/view/withPrefab';
import { FindMeDialog } from './FindMeDialog';

export class vFindMeDouyinDialog extends withPrefab(FindMeDialog, 'dialog/vFindMeDouyinDialog') {}
