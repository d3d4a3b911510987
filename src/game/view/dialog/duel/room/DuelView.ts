import { Node } from '../../../../../engine/scene/Node';
import { Label } from '../../../../../engine/ui/Label';
import { ProgressBar } from '../../../../../engine/ui/ProgressBar';
import { Sprite } from '../../../../../engine/ui/Sprite';
import { ScleableButton } from '../../../../../zuframework/component/ScleableButton';
import { DialogBase } from '../../../../../zuframework/view/DialogBase';
import { withPrefab } from '../../../../../zuframework/view/withPrefab';

/** What the prefab of the duel room holds. */
export abstract class DuelView extends withPrefab(DialogBase, 'dialog/vPkMirrorRoomDialog', {
  CC_buttonBack: [ScleableButton, 'onTouchButtonBack'],
  CC_buttonReset: [ScleableButton, 'onTouchButtonReset'],
  CC_buttonShare: [ScleableButton, 'onTouchButtonShare'],
  CC_buttonSubmit: [ScleableButton, 'onTouchButtonSubmit'],
  CC_labelBackTime: Label,
  CC_labelEnemyName: Label,
  CC_labelEnemyScore: Label,
  CC_labelEnemyScoreAdd: Label,
  CC_labelPlayerName: Label,
  CC_labelPlayerScore: Label,
  CC_labelPlayerScoreAdd: Label,
  CC_nodeAvatarEnemy: Node,
  CC_nodeAvatarEnemyBase: Node,
  CC_nodeAvatarPlayer: Node,
  CC_nodeAvatarPlayerBase: Node,
  CC_nodeBackTime: Node,
  CC_nodeCenterTop: Node,
  CC_nodeEnemyMask: Node,
  CC_nodeEnemyReadying: Node,
  CC_nodeEnemyScoreAdd: Node,
  CC_nodeEnemySelected: Node,
  CC_nodeEnemyShadow: Node,
  CC_nodeEnemyType: Node,
  CC_nodeEnemyTypeWord: Node,
  CC_nodeListPlayerPart: Node,
  CC_nodeMask: Node,
  CC_nodePlayerNoPart: Node,
  CC_nodePlayerPart: Node,
  CC_nodePlayerScoreAdd: Node,
  CC_nodePlayerShadow: Node,
  CC_nodePlayerType: Node,
  CC_nodePlayerTypeWord: Node,
  CC_nodeReadyingFlag: Node,
  CC_nodeSplit: Node,
  CC_nodeSubjectContent: Node,
  CC_nodeUIRoot: Node,
  CC_progressBarEnemy: ProgressBar,
  CC_progressBarPlayer: ProgressBar,
  CC_spriteEnemyHeadIcon: Sprite,
  CC_spriteEnemyTypeIcon: Sprite,
  CC_spritePlayerHeadIcon: Sprite,
  CC_spritePlayerTypeIcon: Sprite,
}) {
  override isShadowEnabled(): boolean {
    return false;
  }
}
