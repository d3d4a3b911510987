import { DialogBase } from '../../../../../zuframework/view/DialogBase';
import { withPrefab } from '../../../../../zuframework/view/withPrefab';

/** What the prefab of the duel room holds. */
export abstract class DuelView extends withPrefab(DialogBase, 'dialog/vPkMirrorRoomDialog') {
  override isShadowEnabled(): boolean {
    return false;
  }
}
