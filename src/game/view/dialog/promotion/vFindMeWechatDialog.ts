import { withPrefab } from '../../../../zuframework/view/withPrefab';
import { FindMeDialog } from './FindMeDialog';

export class vFindMeWechatDialog extends withPrefab(FindMeDialog, 'dialog/vFindMeWechatDialog') {}
