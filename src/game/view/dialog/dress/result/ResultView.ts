import { Node } from '../../../../../engine/scene/Node';
import { Label } from '../../../../../engine/ui/Label';
import { Sprite } from '../../../../../engine/ui/Sprite';
import { ScleableButton } from '../../../../../zuframework/component/ScleableButton';
import { FSMDialogBase } from '../../../../../zuframework/view/FSMDialogBase';
import { withPrefab } from '../../../../../zuframework/view/withPrefab';
import type { Row } from '../../../../manager/core/mgrCfg';
import type { ResultContext } from '../../../../struct/dress/StageRoom';
import type { sAvatar } from '../../../../struct/dress/sAvatar';
import type { vAvatar } from '../../../node/dress/vAvatar';

/** What the result screen is made of, for the phases that it runs through. */
export abstract class ResultView extends withPrefab(FSMDialogBase, 'dialog/vResultDialog', {
  CC_buttonBack: [ScleableButton, 'onTouchButtonFinish'],
  CC_buttonCloseNative: [ScleableButton, 'onTouchButtonCloseNative'],
  CC_buttonConfirm: [ScleableButton, 'onTouchButtonFinish'],
  CC_buttonGoNative: [ScleableButton, 'onTouchButtonGoNative'],
  CC_buttonRetry: [ScleableButton, 'onTouchButtonRetry'],
  CC_buttonShare: [ScleableButton, 'onTouchButtonShare'],
  CC_buttonVideoShareClose: [ScleableButton, 'onTouchButtonFinish'],
  CC_labelDescNative: Label,
  CC_labelHint: Label,
  CC_labelScore: Label,
  CC_labelShareRewardGold: Label,
  CC_labelShareRewardRmb: Label,
  CC_labelTarget: Label,
  CC_labelTargetTitleNative: Label,
  CC_labelTitle: Label,
  CC_labelTitleNative: Label,
  CC_nodeAvatar: Node,
  CC_nodeAvatarContent: Node,
  CC_nodeAvatarPictureShadow: Node,
  CC_nodeConfirm: Node,
  CC_nodeConfirmPlain: Node,
  CC_nodeEvent: Node,
  CC_nodeFlyPartBase: Node,
  CC_nodeFlyPartContent: Node,
  CC_nodeHint: Node,
  CC_nodeJumpGame: Node,
  CC_nodeLights: Node,
  CC_nodeMask: Node,
  CC_nodeNativeAd: Node,
  CC_nodeNativeAdContent: Node,
  CC_nodeNativeReadying: Node,
  CC_nodePaperRain: Node,
  CC_nodeRate: Node,
  CC_nodeRays: Node,
  CC_nodeResultInfo: Node,
  CC_nodeRewardDesc: Node,
  CC_nodeScoreAdds: Node,
  CC_nodeScoreBook: Node,
  CC_nodeScoreBookLight: Node,
  /** Behind the number. */
  CC_nodeScoreSparks: Node,
  CC_nodeShare: Node,
  CC_nodeSpotlight1: Node,
  CC_nodeSpotlight2: Node,
  CC_nodeStageNo: Node,
  CC_nodeStageYes: Node,
  CC_nodeSubjectContent: Node,
  CC_nodeTargetReached: Node,
  CC_spriteIconNative: Sprite,
}) {
  declare context: ResultContext;

  stage: Row<'stage_db'> = null!;
  score = 0;
  rating = 0;
  bStagePassed = false;
  goldRewardNum = 0;
  /** The doll begins in her hair and face; the rest flies onto her. */
  structAvatar: sAvatar = null!;
  viewAvatar: vAvatar = null!;
  partIds: number[] = [];
  /** Parts that have left the tray. */
  dressedNum = 0;

  /** Five lie on the tray. */
  spriteFlyParts: Sprite[] = [];
  /** Six rise into the sum. */
  labelScoreAdds: Label[] = [];

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.spriteFlyParts = this.nodeFlyPartContent.children.map((node) => node.getComponent(Sprite)!);
    this.labelScoreAdds = this.nodeScoreAdds.children.map((node) => node.getComponent(Label)!);
  }
}
