import { ScleableButton } from '../../../../zuframework/component/ScleableButton';
import { DialogBase } from '../../../../zuframework/view/DialogBase';
import { withPrefab } from '../../../../zuframework/view/withPrefab';

/** Shows where a host keeps the games that were played lately. */
export abstract class FindMeDialog extends withPrefab(DialogBase, null, {
  CC_buttonClose: [ScleableButton, 'onTouchButtonClose'],
}) {}
