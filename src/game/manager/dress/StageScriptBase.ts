import { Const, ResourceType } from '#game/Const';
import { Timer } from '#zuframework/utils/Timer';
import { DialogBase } from '#zuframework/view/DialogBase';
import { mgrAd } from '../ad/mgrAd';
import { mgrVideoRecorder } from '../ad/mgrVideoRecorder';
import { mgrCfg } from '../core/mgrCfg';
import { mgrDirector } from '../core/mgrDirector';
import { mgrGuide } from '../core/mgrGuide';
import { mgrPlayer } from '../core/mgrPlayer';
import { mgrSound } from '../core/mgrSound';
import { mgrStatics } from '../core/mgrStatics';
import { mgrTip } from '../core/mgrTip';
import { openPrompt } from '../core/tip/prompts';
import { mgrCosmetic } from './mgrCosmetic';
import { mgrStage } from './mgrStage';
import type { ResultContext, StageRoom } from './StageRoom';
import { getTrialLimit } from './trials';

const SOUND_ROOM_OPENED = 407;
const SUBJECT_SCALE = 0.8;
const SUBJECT_GAP = 6;

const PROMPT = 'vPromptPreResultDialog';
const RESULT = 'vResultDialog';
/** Where a prompt about her outfit lies, and how dark its shade is. */
const PRAISE = { y: -270, shade: 40 };
/** Seconds in which only the pictures of the room itself are loaded. */
const ROOM_FIRST = 5;

/** Loads the next screens early: when she is dressed, the network may be gone. */
const fetchResult = (): void => {
  for (const view of [PROMPT, RESULT]) mgrDirector.preloadRes(`view/dialog/${view}`, 'prefab', () => {});
};

/** What the outfit is worth in the stage, before any extra points. */
const outfitScore = ({ stage, structAvatar }: StageRoom): number =>
  mgrCosmetic.calcPartsTotalScore(stage.gradeIds, structAvatar.getUsedPartIds()) + (stage.scoreOffset || 0);

/** The extra points of a video would let her pass. */
const isNearlyPassed = (room: StageRoom): boolean => {
  const missing = (room.stage.targetScore || 0) - outfitScore(room);
  return missing > 0 && missing <= Const.PRE_STAGE_ADD_SCORE_NUM;
};

/** All skeletons that the outfit is drawn with. */
const skeletonsOf = ({ structAvatar }: StageRoom): ResultContext['preloadResArr'] =>
  structAvatar
    .getUsedPartIds()
    .flatMap((id): [ResourceType, string][] => mgrCfg.get('cosmetic_part_db', id).resources)
    .flatMap(([type, url]) => (type === ResourceType.SPINE ? [{ url, assetType: 'spine' }] : []));

/**
 * How a stage behaves in the dressing room and after its result. One object serves every visit of its stage, so it
 * keeps nothing; a script of its own is a file `StageScript….ts` beside this one, named in the stage's row.
 */
export class StageScriptBase {
  onRoomSceneLoaded(room: StageRoom): void {
    room.labelTitle.node.active = false;
    room.spriteSubmitNormal.node.active = true;
    room.spriteSubmitPvp.node.active = false;
    room.nodeStageTarget.active = true;
    mgrSound.play(SOUND_ROOM_OPENED);
    room.nodeSubject.active = true;
    mgrStage.addStageSubject(room.stage.id, room.nodeSubjectContent, SUBJECT_SCALE, SUBJECT_GAP);
    mgrGuide.registerGuideNode('vRoomDialog.nodeSubjectArea', room.nodeSubjectArea);
    Timer.callLater(ROOM_FIRST, fetchResult, room);
  }

  onRoomPlayedActionIn(_room: StageRoom): void {}

  /** Hands the outfit in. `forcedScore` is for developers. */
  onRoomSceneFinishStage(room: StageRoom, forcedScore?: number): void {
    if (room.bFinished || DialogBase.getDialogReferenceCount(PROMPT)) return;
    const adEventId = room.VIDEO_PRE_RESULT_ADD_SCORE;
    const bHelps = forcedScore === undefined && isNearlyPassed(room);
    if (!bHelps || !mgrAd.preCheckCanTriggerAdEvent(adEventId)) {
      this.#finish(room, forcedScore);
      return;
    }
    mgrStatics.statisVideoPointEvent(adEventId, 1);
    mgrDirector.warpDialogWithSmallEffect(PROMPT, {
      adEventId,
      structAvatar: room.structAvatar,
      fOnRefused: () => this.#finish(room),
      fOnSuccessed: () => this.#finish(room, undefined, true),
      // also when the prompt could not be loaded
      fOnDialogClose: () => room.bClosing || this.#finish(room),
    });
  }

  onResultSceneFinished(_result: DialogBase): void {
    mgrDirector.goHome({ gotoNextDialogName: 'vDailyQuestDialog' });
  }

  onMsgNetworkResponse(_room: StageRoom, _payload: unknown): void {}

  /** The list of parts scrolls to the one that she wears. */
  isAutoSelectPart(): boolean {
    return true;
  }

  onListTypeLoaded(_room: StageRoom): void {}
  onListPartLoaded(_room: StageRoom): void {}
  onPartSelected(_room: StageRoom, _partId: number): void {}

  /** true: she doesn't own the part and can't wear it now. If there is a video to watch, she may try it on after that. */
  onSelectPartAmountCheck(room: StageRoom, partId: number): boolean {
    if (mgrPlayer.getItemAmount(partId) > 0 || room.trialingPartDict[partId]) return false;
    const bLeft = room.currentTrialedCount < getTrialLimit();
    if (bLeft && mgrAd.preCheckCanTriggerAdEvent(room.AD_TRIAL_NAME)) {
      room.trialVideo.ask({ partId });
      return true;
    }
    mgrTip.showMsgTip('未解锁哦');
    if (bLeft) mgrAd.tellWhyNoVideo(room.AD_TRIAL_NAME);
    else mgrTip.showMsgTip('暂时不能试用');
    return true;
  }

  /** true: nothing is put on or taken off. */
  onBeforeSelectPart(_room: StageRoom, _partId: number): boolean {
    return false;
  }

  onTypeSelected(_room: StageRoom, _partType: number): void {}

  updateSubjectScoreInfo(room: StageRoom): void {
    if (!room.nodeStageTarget.active) return;
    const progress = (outfitScore(room) || 1) / (room.stage.targetScore || 1);
    room.progressBarTarget.progress = progress;
    const bReached = progress >= 1;
    room.labelTargetScore.node.opacity = bReached ? 255 : 0;
    room.labelTargetScoreUnArrived.node.opacity = bReached ? 0 : 255;
  }

  onTouchButtonBack(room: StageRoom): void {
    mgrTip.ask({
      question: '是否退出？',
      yes: '退出',
      onYes: () => {
        mgrVideoRecorder.stopRecordGameVideo();
        mgrStatics.statisOnStageEnd(room.stage.id, false);
        mgrDirector.goHome({ gotoNextDialogName: 'vDailyQuestDialog' });
      },
    });
  }

  /**
   * A word about her outfit, below her face, and she cheers. The room's buttons may be hidden by now, so she goes on also
   * when another prompt takes its place.
   */
  protected praise(room: StageRoom, content: string, btnText: string, goOn: () => void, gifts = 0): void {
    const prompt = openPrompt('提示', content, [btnText], [], {
      params: { rewardLikeAmount: gifts },
      fOnDialogClose: () => room.bClosing || goOn(),
    });
    prompt?.setPosition(0, PRAISE.y);
    prompt?.setShadowOpacity(PRAISE.shade);
    room.viewAvatar.playMovs(['mov_8', 'mov_1']);
  }

  /** She comes in the outfit that she wears at home, otherwise in the default one. */
  isUseLastSaveAvatar(): boolean {
    return true;
  }

  getBanPartIdDict(): Record<number, boolean> | undefined {
    return undefined;
  }

  #finish(room: StageRoom, forcedScore?: number, bVideoScore?: true): void {
    if (room.bFinished || !room.isValid) return;
    room.bFinished = true;
    const { stage, structAvatar, selectedPetId } = room;
    const extra = bVideoScore ? Const.PRE_STAGE_ADD_SCORE_NUM : 0;
    const score = forcedScore ?? outfitScore(room) + extra;
    const stageResult = mgrStage.finishStage(stage.id, score, selectedPetId);
    mgrCosmetic.saveLastAvatar(structAvatar);
    const context: ResultContext = {
      preloadResArr: skeletonsOf(room),
      structAvatar,
      stageResult,
      trialingPartDict: room.trialingPartDict,
      bVideoScore,
    };
    mgrDirector.warpDialogWithEffect(RESULT, context, () => room.closeDialog(true));
  }
}
