/*
 * Steers a dressing room through hooks that are handed the room. Loading draws a subject and keeps
 * its id in the room's context; finishing checks the contest box, goes through nameFirst and opens
 * a dialog to pick a talk; that dialog's callbacks store the outfit and start the show. The id is
 * read again at that last step, so the loading hook has to run before it. The progress is held in
 * room.bFinished and in a flag local to the dialog, which together keep one outfit from going on
 * air twice.
 */
import type { Node } from '#engine/scene/Node';
import { Const } from '#game/Const';
import { mgrVideoRecorder } from '../ad/mgrVideoRecorder';
import { E_PLAYER_BOX_STATE, mgrOfflinePvp } from '../contest/mgrOfflinePvp';
import { mgrCfg } from '../core/mgrCfg';
import { mgrDirector } from '../core/mgrDirector';
import { mgrGuide } from '../core/mgrGuide';
import { mgrPlayer } from '../core/mgrPlayer';
import { mgrSound } from '../core/mgrSound';
import { mgrStatics } from '../core/mgrStatics';
import { mgrTip } from '../core/mgrTip';
import { nameFirst } from '../core/player/nameFirst';
import { mgrStage } from './mgrStage';
import type { StageRoom } from './StageRoom';
import { StageScriptBase } from './StageScriptBase';

const SOUND_ROOM_OPENED = 1502;
const SUBJECT_GAP = 6;

/** Dressing for the weekly contest: a drawn theme, and the outfit goes on air instead of being graded. */
export class StageScriptPvp extends StageScriptBase {
  override isUseLastSaveAvatar(): boolean {
    return false;
  }

  override onRoomSceneLoaded(room: StageRoom): void {
    room.spriteSubmitNormal.node.active = false;
    room.spriteSubmitPvp.node.active = true;
    const subjectId = mgrOfflinePvp.getRandomSubjectId();
    room.context.subjectId = subjectId;
    room.nodeSubject.active = true;
    room.buttonSubmit.node.active = true;
    const { name, stageId } = mgrCfg.get('pvp_offline_subject_db', subjectId);
    room.labelStageName.string = name;
    mgrStage.addStageSubject(stageId, room.nodePvpSubjects, 1, SUBJECT_GAP);
    room.labelTitle.node.active = false;
    room.nodeStageTarget.active = false;
    mgrSound.play(SOUND_ROOM_OPENED);
  }

  override onRoomPlayedActionIn(room: StageRoom): void {
    mgrGuide.registerGuideNode('vRoomDialog.nodeStageTargetGuide', room.nodeStageTargetGuide);
    mgrDirector.whenOnTop(room, () => room.sendMsg('MSG_GUIDE_POINT', { id: 'vRoomDialog.guidePvpSubject' }));
  }

  override onRoomSceneFinishStage(room: StageRoom): void {
    // #pickTalk sets this flag, not this method, so a submit that is refused below leaves the room
    // open for another try.
    if (room.bFinished) return;
    mgrVideoRecorder.stopRecordGameVideo();
    // Has to come before the check below, which reads the state of the box.
    mgrOfflinePvp.refreshBoxState();
    // she stays in the room as she is dressed, and pays for no declaration
    if (mgrOfflinePvp.getBox(room.pvpBoxIndex)?.state !== E_PLAYER_BOX_STATE.ready)
      mgrTip.showMsgTip('当前无法开启直播间');
    else nameFirst(room, () => this.#pickTalk(room));
  }

  #pickTalk(room: StageRoom): void {
    // Checked again because this runs as a callback: of two submits waiting in nameFirst, the
    // first sets bFinished and the second stops here.
    if (room.bFinished || !room.isValid) return;
    room.bFinished = true;
    mgrPlayer.addItemAmount(Const.ITEM_ID_TASK_LIVE_SUBMIT, 1, '任务物品');
    room.hideAllUI();
    const { viewAvatar } = room;
    // Remembered before the dialog receives the doll, so that #goOnAir can put it back under the
    // same parent.
    const home = viewAvatar.parent!;
    // Both dialog callbacks end in goOnAir. Without this flag, picking a talk and then closing the
    // dialog would start the show twice.
    let bOnAir = false;
    const goOnAir = () => {
      if (bOnAir || room.bClosing) return;
      bOnAir = true;
      this.#goOnAir(room, home);
    };
    mgrDirector.warpDialogWithSmallEffect('vPvpSelectShowTalkDialog', {
      viewAvatar,
      fOnSelectTalk: goOnAir,
      // also when the dialog could not be loaded: the room's own buttons are hidden by now
      fOnDialogClose: goOnAir,
    });
  }

  #goOnAir(room: StageRoom, home: Node): void {
    const { context, pvpBoxIndex, structAvatar, viewAvatar } = room;
    home.addChild(viewAvatar);
    const subject = mgrCfg.get('pvp_offline_subject_db', context.subjectId!).name;
    const text = structAvatar.serializeToText();
    mgrOfflinePvp.replacePlayerData(text, structAvatar.calcWeight(), pvpBoxIndex, subject);
    mgrOfflinePvp.setAvatarPartByIndex(pvpBoxIndex, structAvatar);
    mgrOfflinePvp.startBoxShow(pvpBoxIndex, structAvatar, subject);
    // Calculated after startBoxShow, for the show that has just begun. With gifts the change to
    // the box list waits for the praise dialog; without them it follows at once.
    const gifts = mgrOfflinePvp.calcBoxCurrScore(pvpBoxIndex);
    const toRooms = () => mgrDirector.warpDialogWithEffect('vPvpBoxListDialog');
    if (gifts > 0) this.praise(room, '收到新礼物', '确定', toRooms, gifts);
    else toRooms();
  }

  override onTouchButtonBack({ context, stage }: StageRoom): void {
    const question = '装扮好就可以参加比赛哦，\n确定要现在退出么？';
    mgrTip.ask({
      question,
      yes: '退出',
      onYes: () => {
        mgrStatics.statisOnStageEnd(stage.id, false, '退出关卡换装_周赛');
        mgrVideoRecorder.stopRecordGameVideo();
        // An empty scene name falls back to the contest list too, because of || instead of ??.
        mgrDirector.warpDialogWithEffect(context.backSceneName || 'vPvpListDialog');
      },
    });
  }

  /** Parts that are on air already. */
  override getBanPartIdDict(): Record<number, boolean> {
    return mgrOfflinePvp.getAllBoxUsedPartIdDict();
  }
}
