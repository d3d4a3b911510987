import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

/** Shows where a host keeps the games that were played lately. */
export class vFindMeWechatDialog extends withPrefab(DialogBase, 'dialog/vFindMeWechatDialog') {}
