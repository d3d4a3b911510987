/*
 * A stage for dressing freely: handing in saves the outfit, shows some praise and then leads home.
 * The room setup replaces that of the base class without calling it, so no subject is added and no
 * result screen is loaded early.
 */
import { mgrDirector } from '../core/mgrDirector';
import { mgrStatics } from '../core/mgrStatics';
import { mgrTip } from '../core/mgrTip';
import { mgrCosmetic } from './mgrCosmetic';
import type { StageRoom } from './StageRoom';
import { StageScriptBase } from './StageScriptBase';

/** Dressing for its own sake: no score and no result. */
export class StageScriptFree extends StageScriptBase {
  override onRoomSceneLoaded(room: StageRoom): void {
    room.nodeSubject.active = false;
    room.labelTitle.node.active = true;
    room.labelTitle.string = '自由搭配';
  }

  override onRoomSceneFinishStage(room: StageRoom): void {
    // Saved before the praise, so the outfit is kept however the prompt ends.
    mgrCosmetic.saveLastAvatar(room.structAvatar);
    this.praise(room, '好看，真漂亮', '好的', () => mgrDirector.goHome());
  }

  override onTouchButtonBack(room: StageRoom): void {
    mgrTip.ask({
      question: '确定要退出么？',
      yes: '退出',
      onYes: () => {
        mgrStatics.statisOnStageEnd(room.stage.id, false, '退出关卡换装_自由');
        mgrDirector.goHome();
      },
    });
  }
}
