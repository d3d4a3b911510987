import { mgrDirector } from '../../manager/core/mgrDirector';
import { mgrStatics } from '../../manager/core/mgrStatics';
import { mgrTip } from '../../manager/core/mgrTip';
import { mgrCosmetic } from '../../manager/dress/mgrCosmetic';
import type { StageRoom } from './StageRoom';
import { StageScriptBase } from './StageScriptBase';

const PRAISE = { y: -270, shade: 40 };

/** Dressing for its own sake: no score and no result. */
export class StageScriptFree extends StageScriptBase {
  override onRoomSceneLoaded(room: StageRoom): void {
    room.nodeSubject.active = false;
    room.labelTitle.node.active = true;
    room.labelTitle.string = '自由搭配';
  }

  override onRoomSceneFinishStage(room: StageRoom): void {
    mgrCosmetic.saveLastAvatar(room.structAvatar);
    const praise = mgrTip.alertPrompt('提示', '好看，真漂亮', '好的', () =>
      mgrDirector.warpDialogWithEffect('vHudDialog'),
    );
    // below her face, which is what it is about
    praise?.setPosition(0, PRAISE.y);
    praise?.setShadowOpacity(PRAISE.shade);
    room.viewAvatar.playMovs(['mov_8', 'mov_1']);
  }

  override onTouchButtonBack(room: StageRoom): void {
    mgrTip.alertPrompt2('提示', '确定要退出么？', '取消', '退出', null, () => {
      mgrStatics.statisOnStageEnd(room.stage.id, false, '退出关卡换装_自由');
      mgrDirector.warpDialogWithEffect('vHudDialog');
    });
  }

  override isEnableRecordVideo(): boolean {
    return false;
  }

  getCommitButtonText(): string {
    return '完成';
  }
}
