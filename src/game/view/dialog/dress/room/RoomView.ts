import { Node } from '../../../../../engine/scene/Node';
import { Label } from '../../../../../engine/ui/Label';
import { ProgressBar } from '../../../../../engine/ui/ProgressBar';
import { Sprite } from '../../../../../engine/ui/Sprite';
import { ScleableButton } from '../../../../../zuframework/component/ScleableButton';
import type { BindingConfig } from '../../../../../zuframework/view/binding';
import { DialogBase } from '../../../../../zuframework/view/DialogBase';

/** What the prefab of the dressing room holds. */
export abstract class RoomView extends DialogBase {
  buttonBack: ScleableButton = null!;
  buttonReset: ScleableButton = null!;
  buttonShare: ScleableButton = null!;
  buttonSubmit: ScleableButton = null!;
  labelButtonSubmit: Label = null!;
  labelDebugTip: Label = null!;
  labelStageName: Label = null!;
  labelTargetScore: Label = null!;
  labelTargetScoreUnArrived: Label = null!;
  labelTitle: Label = null!;
  nodeAvatar: Node = null!;
  nodeAvatarArea: Node = null!;
  nodeAvatarAreaGuide: Node = null!;
  nodeAvatarBase: Node = null!;
  nodeCenterTop: Node = null!;
  nodeLayoutContent: Node = null!;
  nodeLeftBottom: Node = null!;
  nodeLeftTop: Node = null!;
  nodeListPart: Node = null!;
  nodeListType: Node = null!;
  nodeMask: Node = null!;
  nodeNoPart: Node = null!;
  nodePartRootBase: Node = null!;
  nodePartRootHideHolder: Node = null!;
  nodePartTypeRootBase: Node = null!;
  nodePartTypeRootHideHolder: Node = null!;
  nodePvpSubjects: Node = null!;
  nodeRootPart: Node = null!;
  nodeStageTarget: Node = null!;
  nodeStageTargetGuide: Node = null!;
  nodeSubject: Node = null!;
  nodeSubjectArea: Node = null!;
  nodeSubjectContent: Node = null!;
  nodeTitle: Node = null!;
  nodeUIRoot: Node = null!;
  progressBarTarget: ProgressBar = null!;
  spriteBg: Sprite = null!;
  spriteSubmitNormal: Sprite = null!;
  spriteSubmitPvp: Sprite = null!;

  override _getResourceName(): string {
    return 'dialog/vRoomDialog';
  }

  override _getResourceBindingConfig(): BindingConfig {
    return {
      CC_buttonBack: [ScleableButton, 'onTouchButtonBack'],
      CC_buttonReset: [ScleableButton, 'onTouchButtonReset'],
      CC_buttonShare: [ScleableButton, 'onTouchButtonShare'],
      CC_buttonSubmit: [ScleableButton, 'onTouchButtonSubmit'],
      CC_labelButtonSubmit: [Label],
      CC_labelDebugTip: [Label],
      CC_labelStageName: [Label],
      CC_labelTargetScore: [Label],
      CC_labelTargetScoreUnArrived: [Label],
      CC_labelTitle: [Label],
      CC_nodeAvatar: [Node],
      CC_nodeAvatarArea: [Node],
      CC_nodeAvatarAreaGuide: [Node],
      CC_nodeAvatarBase: [Node],
      CC_nodeCenterTop: [Node],
      CC_nodeLayoutContent: [Node],
      CC_nodeLeftBottom: [Node],
      CC_nodeLeftTop: [Node],
      CC_nodeListPart: [Node],
      CC_nodeListType: [Node],
      CC_nodeMask: [Node],
      CC_nodeNoPart: [Node],
      CC_nodePartRootBase: [Node],
      CC_nodePartRootHideHolder: [Node],
      CC_nodePartTypeRootBase: [Node],
      CC_nodePartTypeRootHideHolder: [Node],
      CC_nodePvpSubjects: [Node],
      CC_nodeRootPart: [Node],
      CC_nodeStageTarget: [Node],
      CC_nodeStageTargetGuide: [Node],
      CC_nodeSubject: [Node],
      CC_nodeSubjectArea: [Node],
      CC_nodeSubjectContent: [Node],
      CC_nodeTitle: [Node],
      CC_nodeUIRoot: [Node],
      CC_progressBarTarget: [ProgressBar],
      CC_spriteBg: [Sprite],
      CC_spriteSubmitNormal: [Sprite],
      CC_spriteSubmitPvp: [Sprite],
    };
  }

  override isShadowEnabled(): boolean {
    return false;
  }
}
