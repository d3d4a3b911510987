/*
 * Maps node names of the dressing room's prefab to the component types under which a concrete
 * dialog gets them. Four buttons are paired with the name of a touch handler as well, while
 * labels, sprites, the progress bar and plain nodes have a type alone. The keys are strings that
 * have to match the prefab, so a node renamed on one side must be renamed on the other too. The
 * class is abstract and keeps no state of its own; what happens on a touch is left to the class
 * that extends it.
 */
import { Node } from '../../../../../engine/scene/Node';
import { Label } from '../../../../../engine/ui/Label';
import { ProgressBar } from '../../../../../engine/ui/ProgressBar';
import { Sprite } from '../../../../../engine/ui/Sprite';
import { ScleableButton } from '../../../../../zuframework/component/ScleableButton';
import { DialogBase } from '../../../../../zuframework/view/DialogBase';
import { withPrefab } from '../../../../../zuframework/view/withPrefab';

/** What the prefab of the dressing room holds. */
export abstract class RoomView extends withPrefab(DialogBase, 'dialog/vRoomDialog', {
  CC_buttonBack: [ScleableButton, 'onTouchButtonBack'],
  CC_buttonReset: [ScleableButton, 'onTouchButtonReset'],
  CC_buttonShare: [ScleableButton, 'onTouchButtonShare'],
  CC_buttonSubmit: [ScleableButton, 'onTouchButtonSubmit'],
  CC_labelButtonSubmit: Label,
  CC_labelDebugTip: Label,
  CC_labelOutfitScore: Label,
  CC_labelStageName: Label,
  CC_labelTargetScore: Label,
  CC_labelTargetScoreUnArrived: Label,
  CC_labelTitle: Label,
  CC_nodeAvatar: Node,
  CC_nodeAvatarArea: Node,
  CC_nodeAvatarAreaGuide: Node,
  CC_nodeAvatarBase: Node,
  CC_nodeCenterTop: Node,
  CC_nodeLayoutContent: Node,
  CC_nodeLeftBottom: Node,
  CC_nodeLeftTop: Node,
  CC_nodeListPart: Node,
  CC_nodeListType: Node,
  CC_nodeMask: Node,
  CC_nodeNoPart: Node,
  CC_nodePartRootBase: Node,
  CC_nodePartRootHideHolder: Node,
  CC_nodePartTypeRootBase: Node,
  CC_nodePartTypeRootHideHolder: Node,
  CC_nodePvpSubjects: Node,
  CC_nodeRootPart: Node,
  CC_nodeStageTarget: Node,
  CC_nodeStageTargetGuide: Node,
  CC_nodeSubject: Node,
  CC_nodeSubjectArea: Node,
  CC_nodeSubjectContent: Node,
  CC_nodeSubmit: Node,
  CC_nodeTargetStar: Node,
  CC_nodeTitle: Node,
  CC_nodeUIRoot: Node,
  CC_progressBarTarget: ProgressBar,
  CC_spriteBg: Sprite,
  CC_spriteSubmitNormal: Sprite,
  CC_spriteSubmitPvp: Sprite,
}) {
  /**
   * A constant answer, so the dialog goes without the shadow whatever state it is in.
   */
  override isShadowEnabled(): boolean {
    return false;
  }
}
