import { Label } from '#engine/ui/Label';
import { Sprite } from '#engine/ui/Sprite';
import type { Row } from '#game/manager/core/mgrCfg';
import type { ResultContext } from '#game/manager/dress/StageRoom';
import type { sAvatar } from '#game/manager/dress/sAvatar';
import type { vAvatar } from '#game/view/node/dress/vAvatar';
import { FSMDialogBase } from '#zuframework/view/FSMDialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

/** The nodes and values of the result screen, which all its phases share. */
export abstract class ResultView extends withPrefab(FSMDialogBase, 'dialog/vResultDialog', {
  CC_buttonBack: 'onTouchButtonFinish',
  CC_buttonConfirm: 'onTouchButtonFinish',
  CC_buttonVideoShareClose: 'onTouchButtonFinish',
}) {
  declare context: ResultContext;

  stage: Row<'stage_db'> = null!;
  score = 0;
  rating = 0;
  bStagePassed = false;
  goldRewardNum = 0;
  /** The doll begins with face and hair only; the other clothes fly onto her. */
  structAvatar: sAvatar = null!;
  viewAvatar: vAvatar = null!;
  partIds: number[] = [];
  /** Parts that have left the tray. */
  dressedNum = 0;

  /** The five places of the tray. */
  spriteFlyParts: Sprite[] = [];
  /** The six numbers that rise into the total. */
  labelScoreAdds: Label[] = [];

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.spriteFlyParts = this.nodeFlyPartContent.children.map((node) => node.getComponent(Sprite)!);
    this.labelScoreAdds = this.nodeScoreAdds.children.map((node) => node.getComponent(Label)!);
  }
}
