/*
 * Compares the player's outfit with the rival's from the room's context, records the outcome and
 * opens the result screen in place of the room. Both outfits are valued by the same rule, and the
 * score, target and video offer of the base class play no part. The result screen and the back
 * button lead to the duel lobby instead of home.
 */
import { mgrVideoRecorder } from '../ad/mgrVideoRecorder';
import { mgrDirector } from '../core/mgrDirector';
import { mgrSound } from '../core/mgrSound';
import { mgrStatics } from '../core/mgrStatics';
import { mgrTip } from '../core/mgrTip';
import { nameFirst } from '../core/player/nameFirst';
import { mgrPkMirror } from '../duel/mgrPkMirror';
import { duelResultName, recordDuel } from '../duel/pkMirror/recordDuel';
import { mgrCosmetic } from './mgrCosmetic';
import { mgrStage } from './mgrStage';
import type { StageRoom } from './StageRoom';
import { StageScriptBase } from './StageScriptBase';
import { sAvatar } from './sAvatar';

const SOUND_OPENED = 163;
const LOBBY = 'vPkMirrorDialog';

/** A duel in the dressing room, against the outfit that the room was opened with. */
export class StageScriptPkMirror extends StageScriptBase {
  override onRoomSceneLoaded(room: StageRoom): void {
    room.labelTitle.node.active = false;
    const stageId = mgrPkMirror.seasonSubjectStageId;
    // Without a subject for the season, the area stays as it is.
    if (stageId) mgrStage.addStageSubject(stageId, room.nodeSubjectContent);
    mgrSound.play(SOUND_OPENED);
  }

  /** A player without a name gets one first. */
  override onRoomSceneFinishStage(room: StageRoom): void {
    if (room.bFinished) return;
    // Set before the name is asked for, so a second tap during that step cannot hand the outfit in
    // twice.
    room.bFinished = true;
    nameFirst(room, () => this.#finish(room));
  }

  #finish(room: StageRoom): void {
    const { stage, structAvatar, context } = room;
    // Without a rival in the context, a new avatar takes the place.
    const targetStruct = context.targetStruct ?? new sAvatar();
    // Score of the parts plus the avatar's weight: 480 and 20 make 500.
    const worth = (avatar: sAvatar) =>
      mgrCosmetic.calcPartsTotalScore(stage.gradeIds ?? [], avatar.getUsedPartIds()) + avatar.calcWeight();
    // A tie is a loss: 500 against 500 does not win.
    const bWon = worth(structAvatar) > worth(targetStruct);
    const result = recordDuel(stage.id, bWon, structAvatar, structAvatar.calcWeight());
    const resultContext = {
      result,
      enemyPartIds: targetStruct.getUsedPartIds(),
      playerPartIds: structAvatar.getUsedPartIds(),
    };
    // The room is closed in the callback of the transition, not before it starts.
    mgrDirector.warpDialogWithEffect(duelResultName(), resultContext, () => room.closeDialog(true));
  }

  override onResultSceneFinished(): void {
    mgrDirector.warpDialogWithEffect(LOBBY, { bFromGame: true });
  }

  override onTouchButtonBack(room: StageRoom): void {
    mgrTip.ask({
      question: '退出将视为放弃比赛,是否退出？',
      yes: '退出',
      onYes: () => {
        mgrStatics.statisOnStageEnd(room.stage.id, false, '退出关卡换装_镜像');
        mgrVideoRecorder.stopRecordGameVideo();
        room.closeDialog(true);
        mgrDirector.warpDialogWithEffect(LOBBY, { bFromGame: true });
      },
    });
  }

  override isUseLastSaveAvatar(): boolean {
    // She does not come in the outfit saved from her last dressing.
    return false;
  }
}
