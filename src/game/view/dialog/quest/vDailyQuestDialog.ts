import { Node } from '../../../../engine/scene/Node';
import { Label } from '../../../../engine/ui/Label';
import { Sprite } from '../../../../engine/ui/Sprite';
import { ScleableButton } from '../../../../zuframework/component/ScleableButton';
import type { TouchLike } from '../../../../zuframework/utils/Tools';
import { DialogBase } from '../../../../zuframework/view/DialogBase';
import { withPrefab } from '../../../../zuframework/view/withPrefab';
import { StageRate } from '../../../Const';
import type { Row } from '../../../manager/core/cfg/CfgParser';
import { mgrCfg } from '../../../manager/core/mgrCfg';
import { mgrStage } from '../../../manager/dress/mgrStage';

/** Notices: so far the next stage on the road. */
export class vDailyQuestDialog extends withPrefab(DialogBase, 'dialog/vDailyQuestDialog', {
  CC_buttonClose: [ScleableButton, 'onTouchButtonClose'],
  CC_buttonGo: [ScleableButton, 'onTouchButtonGo'],
  CC_labelName: Label,
  CC_labelNone: Label,
  CC_nodeNext: Node,
  CC_spritePlace: Sprite,
}) {
  stage: Row | undefined;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.stage = mgrCfg
      .getDbAndSortByField('stage_db', 'stageProgress')
      .find(({ id, stageProgress }) => stageProgress && mgrStage.getStageRating(id) < StageRate.rate4);
    this.nodeNext.active = !!this.stage;
    this.labelNone.node.active = !this.stage;
    if (!this.stage) return;
    this.labelName.string = this.stage.name;
    this.spritePlace.loadSpriteFrameAndKeepSize(this.stage.background);
  }

  onTouchButtonGo(event: TouchLike): void {
    if (!event.isClick() || this.bClosing) return;
    this.closeDialog();
    this.sendMsg('MSG_OPEN_STAGE_PRVIEW_DIALOG', { stageId: this.stage!.id });
  }
}
