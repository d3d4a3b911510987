/*
 * Runs the dressing screen, in which parts are put on an avatar and the result is handed to the
 * script of the stage. onResourceLoaded picks the stage, the trial offers, the outfit and the
 * lists; #begin fills the tabs after a short delay, and #onOpened lets touches in once the opening
 * has played. A tapped part goes through selectPart, which changes structAvatar, tells viewAvatar
 * to redraw and then updates the lists and the target bar. The script is called at fixed points
 * and may stop a selection. Two side panels share the place for tabs and parts, so one slides out
 * before the other slides in.
 */
import { delay, fadeIn, sequence } from '#engine/action';
import { Light } from '#engine/ui/Light';
import { Widget } from '#engine/ui/Widget';
import { Const, type CPartType } from '#game/Const';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrVideoRecorder } from '#game/manager/ad/mgrVideoRecorder';
import { VideoOffer } from '#game/manager/ad/VideoOffer';
import type { GuidePoint } from '#game/manager/core/guide/steps';
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { type ItemId, mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrDebug } from '#game/manager/dev/mgrDebug';
import { scores } from '#game/manager/dress/cosmetic/scores';
import { mgrCosmetic } from '#game/manager/dress/mgrCosmetic';
import { mgrStage } from '#game/manager/dress/mgrStage';
import type { RoomContext, StageRoom } from '#game/manager/dress/StageRoom';
import type { StageScriptBase } from '#game/manager/dress/StageScriptBase';
import { sAvatar } from '#game/manager/dress/sAvatar';
import { placeOf } from '#game/manager/dress/stage/roomPictures';
import { isTrialLeft } from '#game/manager/dress/trials';
import { mgrShop } from '#game/manager/shop/mgrShop';
import { showAvatar } from '#game/view/node/dress/showAvatar';
import type { vAvatar } from '#game/view/node/dress/vAvatar';
import { Timer } from '#zuframework/utils/Timer';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import { DialogBase } from '#zuframework/view/DialogBase';
import type { ReuseList } from '#zuframework/view/list/ReuseList';
import { withPrefab } from '#zuframework/view/withPrefab';
import { afterUpload } from '../contest/afterUpload';
import { playCommentSound } from './room/commentSounds';
import { fillTargetBar } from './room/fillTargetBar';
import { listedParts } from './room/listedParts';
import { createPartList, createTypeList, fitPartPanel } from './room/lists';
import { playOpening } from './room/playOpening';
import { SidePanel } from './room/SidePanel';
import { type PartIdDict, pickTrialParts } from './room/trialParts';

declare global {
  interface Messages {
    MSG_ON_AVATAR_CHANGED: void;
    /**
     * The payload stays unknown here because the room doesn't read it; it is passed on to the
     * script of the stage as it is.
     */
    MSG_NETWORKE_RESPONSE: unknown;
    MSG_RELOAD_SPECIAL_STYLE: { style: number[] };
  }
}

const DEFAULT_STAGE_ID = 2003;
/**
 * Wait between building the room and #begin, where the message listeners are registered and the
 * tabs are filled.
 */
const START_DELAY = 0.3;
const SOUND_PART_ON = 105;

/** The worn part stands a little below the upper edge of the list. */
const WORN_OFFSET = { x: 0, y: -50 };

/** The dressing room, for a stage or just for fun. What is special about a stage is up to its script. */
export class vRoomDialog extends withPrefab(DialogBase, 'dialog/vRoomDialog') implements StageRoom {
  declare context: RoomContext;
  /**
   * One id for three uses: the video offer, the check whether an offer can be made at all, and the
   * statistics in fillListPart. They have to stay the same.
   */
  readonly AD_TRIAL_NAME = 'video_room_trail_part';
  readonly VIDEO_PRE_RESULT_ADD_SCORE = 'video_per_result_add_score';
  /**
   * A paid video leads to #tryOn with the part that was offered. A refused one only tries to start
   * the recording again and leaves outfit and offers as they are.
   */
  readonly trialVideo = this.addComponent(VideoOffer, (video) => {
    video.adEventId = this.AD_TRIAL_NAME;
    video.onPaid = ({ partId }) => this.#tryOn(partId);
    video.onRefused = () => mgrVideoRecorder.tryStartRecordGameVideo();
  });
  /** Parts that are offered for a video in each tab. */
  readonly TRIAL_PART_NUM = 2;

  /**
   * The fields declared with null! get their values during onResourceLoaded: stage in #takeStage,
   * the avatars in updateDefaultAvatar, the lists and panels in #build. Code that runs earlier
   * must not touch them.
   */
  stage: Row<'stage_db'> = null!;
  structAvatar: sAvatar = null!;
  viewAvatar: vAvatar = null!;
  listType: ReuseList<Row<'cosmetic_part_type_db'>> = null!;
  listPart: ReuseList<Row<'cosmetic_part_db'>> = null!;
  typeDatas: Row<'cosmetic_part_type_db'>[] = [];
  selectedPartType: CPartType | null = null;
  selectedPartId: number | null = null;
  /**
   * Set before the script is asked, so it also names a part whose selection the script then
   * stopped.
   */
  lastSelectPartId: number | null = null;
  /**
   * Part ids that are on offer for a video. It is emptied when the trials are used up or no video
   * is left.
   */
  trialStandbyPartDict: PartIdDict = {};
  /**
   * Part ids that may be worn without being owned. An id enters when its video is paid, and
   * nothing in this class takes it out again.
   */
  trialingPartDict: PartIdDict = {};
  /**
   * A second set of banned parts beside context.banPartIds; fillListPart hands both to
   * listedParts.
   */
  banPartIdDict: PartIdDict = {};
  currentTrialedCount = 0;
  pvpBoxIndex = 1;
  selectedPetId?: number;
  bFinished = false;
  lastPlayCommentSoundTime = 0;
  hoverDialog: DialogBase | null = null;

  /** The kinds of clothes and the parts of one kind take turns at the side. */
  panelType: SidePanel = null!;
  panelPart: SidePanel = null!;
  /**
   * Set by #refillListPart and cleared by fillListPart, so a direct fill also settles a refill
   * that was still waiting.
   */
  #bPartListStale = false;
  #bListsHeld = false;
  /** The recommended parts of the open tab. */
  bestPartIds: number[] = [];

  get script(): StageScriptBase {
    return this.stage.script;
  }

  // ---- opening ----

  override isShadowEnabled(): boolean {
    return false;
  }

  /**
   * The order matters: #takeStage sets the stage that genStandbyTrialParts reads for its offers
   * and updateDefaultAvatar for its default parts, and the trial dict must be filled before the
   * outfit is built with it.
   */
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.setContentSize(mgrDirector.width, mgrDirector.height);
    mgrStatics.statisCommonEvent(100700);
    this.nodeLeftBottom.getComponent(Widget)!.bottom = -mgrDirector.getBottomSurplusHeight();
    // The defaults are written back into the context, so scripts that read it see the same values.
    // Only null and undefined are replaced.
    this.context.stageId ??= DEFAULT_STAGE_ID;
    this.context.pvpBoxIndex ??= 1;
    this.pvpBoxIndex = this.context.pvpBoxIndex;
    // A copy, because #tryOn adds ids to this dict and the context of the caller should keep its
    // own.
    this.trialingPartDict = { ...this.context.trialingPartDict };
    this.#takeStage(this.context.stageId);
    this.genStandbyTrialParts();
    this.#build();
    mgrVideoRecorder.startRecordGameVideo();
    Timer.callLater(START_DELAY, () => this.#begin(), this);
  }

  #takeStage(stageId: number | string): void {
    this.stage = mgrCfg.get('stage_db', stageId);
    const { name, targetScore } = this.stage;
    this.labelTitle.string = this.labelStageName.string = name;
    // A target of 0 or none shows as empty text instead of "0"; a target of 500 shows as "500".
    this.labelTargetScore.string = this.labelTargetScoreUnArrived.string = `${targetScore || ''}`;
    this.spriteBg.loadSpriteFrame(placeOf(this.stage));
    if (this.stage.light) this.nodeAvatar.getComponent(Light)!.color = this.stage.light;
  }

  #build(): void {
    this.panelPart = new SidePanel(this.nodePartRootBase, this.nodePartRootHideHolder);
    this.panelType = new SidePanel(this.nodePartTypeRootBase, this.nodePartTypeRootHideHolder);
    // Transparent until #onOpened fades it in.
    this.buttonBack.node.opacity = 0;
    this.buttonShare.node.active = false;
    this.updateDefaultAvatar();
    this.listType = createTypeList(this);
    this.listPart = createPartList(this);
  }

  /**
   * Runs once the start delay is over. The handlers below use the lists and the avatar, which
   * #build has made by then.
   */
  #begin(): void {
    this.registerListeners({
      MSG_ITEM_AMOUNT_CHANGED: this.onMsgItemAmountChanged,
      MSG_AD_EVENT_SUCCESSD: () => mgrVideoRecorder.tryStartRecordGameVideo(),
      MSG_AD_VIDEO_VALID_COUNT_CHANGED: this.onMsgAdVideoValidCountChanged,
      MSG_DEBUG_KEY_DOWN: this.onMsgDebugKeyDown,
      // An arrow function, so the script is looked up through the current stage when the message
      // arrives, not when the listener is registered.
      MSG_NETWORKE_RESPONSE: (payload) => this.script.onMsgNetworkResponse(this, payload),
      MSG_RELOAD_SPECIAL_STYLE: this.onMsgReloadSpecialStyle,
      MSG_PVP_UPLOAD_SUCCESS: this.onMsgPvpUploadSuccess,
    });
    mgrGuide.registerGuideNode('vRoomDialog.buttonSubmit', this.buttonSubmit.node);
    mgrGuide.registerGuideNode('vRoomDialog.nodeStageTargetGuide', this.nodeStageTargetGuide);
    mgrGuide.registerGuideNode('vRoomDialog.nodeAvatarAreaGuide', this.nodeAvatarAreaGuide);
    this.guidePoint('vRoomDialog.onLoadedInit', { stageProgress: mgrStage.getStageProgress() });
    this.fillListType();
    this.listType.scrollToTail();
    this.script.onRoomSceneLoaded(this);
    // Comes after the script hook on purpose: a script that hides the label there hides the whole
    // title with it.
    this.nodeTitle.active = this.labelTitle.node.active;
    mgrShop.showRouterTargetWithDialog(101, '主推_搭配界面');
    mgrStatics.statisOnStageStart(this.stage.id);
    this.updateSubjectScoreInfo();
    this.buttonSubmit.node.active = true;
    playOpening(this, () => this.#onOpened());
  }

  #onOpened(): void {
    this.buttonBack.node.runAction(sequence(delay(0.3), fadeIn(0.3)));
    // Scrolling is locked only for a player with stage progress 0 who is being guided at this
    // moment; update unlocks it when the guide ends.
    this.#holdLists(mgrStage.getStageProgress() === 0 && mgrGuide.isGuiding());
    // Registered only now, so touches on these two nodes have no effect while the opening plays.
    Tools.registerTouchHandler(this.nodeAvatarArea, () => this.onTouchAvatarArea());
    const onTouchTarget = (event: TouchLike) =>
      event.isClick() && this.guidePoint('vRoomDialog.nodeStageTargetGuide.click');
    Tools.registerTouchHandler(this.nodeStageTargetGuide, onTouchTarget);
    this.script.onRoomPlayedActionIn(this);
    this.nodeMask.active = false;
  }

  guidePoint(id: GuidePoint['id'], more?: object): void {
    this.sendMsg('MSG_GUIDE_POINT', { id, ...more });
  }

  /** While a guide points at something, the lists can't be scrolled. */
  #holdLists(bHeld: boolean): void {
    this.#bListsHeld = bHeld;
    for (const list of [this.listType, this.listPart]) list.setTouchScrollEnabled(!bHeld);
  }

  /**
   * The end of a guide is noticed by asking in each frame. The stale list is filled here too, so
   * ten amount messages in one frame cost one refill.
   */
  override update(): void {
    if (this.#bListsHeld && !mgrGuide.isGuiding()) this.#holdLists(false);
    if (this.#bPartListStale) this.fillListPart();
  }

  /** Fills the list in the next frame, once for all parts that have changed by then. */
  #refillListPart(): void {
    this.#bPartListStale = true;
  }

  // ---- the outfit ----

  /** The outfit that the heroine comes in, and that a reset brings back. */
  updateDefaultAvatar(): void {
    // Nothing to destroy on the first call; on a reset the old view must go, or two avatars would
    // stand in the same node.
    this.viewAvatar?.destroy();
    if (this.script.isUseLastSaveAvatar()) {
      const { wornPartIds } = this.context;
      // Lent clothes go back only when the context brings no outfit of its own, and the tip shows
      // only if something was really returned.
      if (!wornPartIds && mgrCosmetic.giveBackLent()) mgrTip.showMsgTip('试穿结束，借来的衣服还回去啦');
      this.structAvatar = mgrCosmetic.getLastAvatar();
      if (wornPartIds) this.structAvatar.fillByPartIds(wornPartIds);
      this.structAvatar.removeUnownPart(this.trialingPartDict);
    } else {
      // she keeps her own face, whatever the stage dresses her in
      this.structAvatar = new sAvatar();
      this.structAvatar.fillByPartIds([mgrCosmetic.lastFaceId]);
    }
    // Comes last, so the parts that the stage prescribes are laid over the saved outfit as well as
    // over the bare face.
    this.structAvatar.fillByPartIds(this.stage.defaultPartIds ?? [], true);
    // she looks at whatever she has just put on
    this.viewAvatar = showAvatar(this.nodeAvatar, this.structAvatar, { idle: ['mov_10'] });
  }

  /** Takes the part off if it is worn, otherwise puts it on. */
  selectPart(partId: number): void {
    this.lastSelectPartId = partId;
    // A true answer from either hook ends the selection here: the outfit stays, no refresh runs
    // and onPartSelected isn't called. The amount check is asked first.
    if (this.script.onSelectPartAmountCheck(this, partId)) return;
    if (this.script.onBeforeSelectPart(this, partId)) return;
    this.selectedPartId = null;
    const part = mgrCfg.get('cosmetic_part_db', partId);
    if (this.structAvatar.isPartUsed(partId)) this.#takeOff(part);
    else this.#putOn(part);
    this.onPartChanged();
    this.script.onPartSelected(this, partId);
  }

  #takeOff({ type }: Row<'cosmetic_part_db'>): void {
    // Removal goes by type, not by id, so whatever else is worn of the same type goes too.
    this.structAvatar.removePartsByType(type);
    this.viewAvatar.onCmd('CMD_AVATAR_PART_REPLACE');
  }

  #putOn({ id }: Row<'cosmetic_part_db'>): void {
    this.structAvatar.fillByPartIds([id], true);
    this.viewAvatar.onCmd('CMD_AVATAR_PART_REPLACE');
    mgrSound.play(SOUND_PART_ON);
    this.playCommentSoundByPartId(id);
    mgrTip.playParticleIn(this.nodeAvatar, 'result_bao2', { y: 400, scale: 2 });
  }

  /**
   * Refreshes the visible cells in place. Calling fillListPart here would make the list jump after
   * every tap.
   */
  onPartChanged(): void {
    this.refreshListType();
    this.reloadListPart();
    this.updateSubjectScoreInfo();
    this.sendMsg('MSG_ON_AVATAR_CHANGED');
  }

  updateSubjectScoreInfo(): void {
    fillTargetBar(this);
  }

  playCommentSoundByPartId(partId: number): void {
    playCommentSound(this, partId);
  }

  // ---- the kinds of clothes ----

  fillListType(): void {
    const tabs = mgrCfg.getDbAndSortByField('cosmetic_part_type_db', 'listOrder');
    // Types with a listOrder of 0 or below get no tab: of the orders -1, 0, 1 and 2 only the last
    // two are shown.
    this.typeDatas = tabs.filter(({ listOrder }) => listOrder > 0);
    this.listType.setDatas(this.typeDatas);
    // Keeps the tab that is already chosen, otherwise opens the first one. Without any tab nothing
    // is clicked. The click is forced, as selectPartType would skip a type that is already
    // selected.
    const type = this.selectedPartType ?? this.typeDatas[0]?.id;
    if (type) this.onClickPartType(type, true);
    this.script.onListTypeLoaded(this);
  }

  refreshListType(): void {
    this.listType.refreshActiveCells();
  }

  /**
   * The parts are swapped in the callback, when the tabs are out, and only then does the part
   * panel come in. A tap during the movement is dropped before the guide hears of it.
   */
  onClickPartType(type: CPartType, bForced = false): void {
    if (this.panelType.isMoving) return;
    this.guidePoint(`vRoomDialog.onClickPartType.partType${type}`);
    this.panelType.slideOut(() => {
      this.selectPartType(type, bForced);
      this.panelPart.slideIn();
    });
  }

  selectPartType(type: CPartType, bForced = false): void {
    // Choosing the same tab again keeps the list and its scroll position; the caller still slides
    // the panel in.
    if (!bForced && type === this.selectedPartType) return;
    this.selectedPartType = type;
    this.refreshListType();
    this.nodeListPart.active = true;
    this.fillListPart();
    this.script.onTypeSelected(this, type);
  }

  /** A tap on the heroine brings the kinds of clothes back. */
  onTouchAvatarArea(): void {
    const { panelType, panelPart } = this;
    if (panelType.isMoving || panelPart.isMoving) return;
    this.guidePoint('vHudDialog.avatarAreaTouched');
    const tell = () => this.guidePoint('vHudDialog.nodePartTypeShowed');
    // guides are told when the panel stands, as it takes no tap before
    if (panelType.isHome) tell();
    else panelPart.slideOut(() => panelType.slideIn(tell));
  }

  // ---- the parts of one kind ----

  genStandbyTrialParts(): void {
    // Emptied first, so a stage without trials, or a failed ad check, leaves no offers behind.
    this.trialStandbyPartDict = {};
    if (this.stage.bDisableTrial || !mgrAd.preCheckCanTriggerAdEvent(this.AD_TRIAL_NAME)) return;
    const banned = this.context.banPartIds ?? {};
    this.trialStandbyPartDict = pickTrialParts(this.stage, banned, this.TRIAL_PART_NUM);
  }

  fillListPart(): void {
    // Cleared even if no type is chosen yet. Nothing is lost by that, as selectPartType fills the
    // list when the first tab opens.
    this.#bPartListStale = false;
    if (!this.selectedPartType) return;
    const parts = listedParts(this.selectedPartType, {
      banned: [this.context.banPartIds ?? {}, this.banPartIdDict],
      standby: this.trialStandbyPartDict,
      trialing: this.trialingPartDict,
    });
    const { gradeIds, bDisableSubject } = this.stage;
    this.bestPartIds = bDisableSubject ? [] : scores.bestOfTab(gradeIds ?? [], this.selectedPartType);
    this.listPart.setDatas(parts);
    this.listPart.jumpToHead();
    fitPartPanel(this);
    // Looks at the offers of the whole dict, not only at those of the open tab, and counts once
    // for each fill.
    if (Object.keys(this.trialStandbyPartDict).length)
      mgrStatics.statisVideoPointEvent(this.AD_TRIAL_NAME, 1);
    this.nodeNoPart.active = !parts.length;
    if (parts.length && this.script.isAutoSelectPart()) this.#showWornPart(parts);
    this.script.onListPartLoaded(this);
  }

  /**
   * With the worn part at index 9 and the first recommended one at 4, the list jumps to 4; with
   * the recommended one at 12 it jumps to 9. If nothing is worn, or the worn part is ignored in
   * grading, index 0 takes its place. A worn part that isn't listed gives -1 and the list stays at
   * its head. indexOf compares objects, so listedParts must hand out the very rows that mgrCfg.get
   * returns.
   */
  #showWornPart(parts: Row<'cosmetic_part_db'>[]): void {
    const wornId = this.structAvatar.getPartId(this.selectedPartType!);
    const worn = wornId && mgrCfg.get('cosmetic_part_db', wornId);
    const index = worn && !worn.bIgnoreInGrade ? parts.indexOf(worn) : 0;
    if (index < 0) return;
    // a recommended part above the worn one must stay in sight
    const best = parts.findIndex(({ id }) => this.bestPartIds.includes(id));
    this.listPart.jumpToIndex(best < 0 ? index : Math.min(index, best), WORN_OFFSET);
  }

  reloadListPart(): void {
    this.listPart.refreshActiveCells();
  }

  openHover(partId: number): void {
    this.hoverDialog = mgrTip.showItemDetailDialog(partId, 1, {
      // Forgets the dialog however it was closed, so closeHover never reaches for one that is
      // gone.
      fOnDialogClose: () => {
        this.hoverDialog = null;
      },
    });
  }

  closeHover(): void {
    this.hoverDialog?.closeDialog(true);
  }

  // ---- messages ----

  onMsgItemAmountChanged({ itemId }: { itemId: ItemId }): void {
    if (mgrPlayer.getFlag(itemId) === Const.ITEM_FLAG_PART) this.#refillListPart();
  }

  /**
   * The part is marked as on trial before selectPart runs, so the amount check of the script can
   * already see it. selectPart toggles, hence the last test: without it a part that is worn
   * already would be taken off right after its video.
   */
  #tryOn(partId: number): void {
    this.currentTrialedCount++;
    this.trialingPartDict[partId] = true;
    if (!isTrialLeft(this.currentTrialedCount)) this.trialStandbyPartDict = {};
    this.#refillListPart();
    if (!this.structAvatar.isPartUsed(partId)) this.selectPart(partId);
  }

  onMsgAdVideoValidCountChanged(): void {
    // Only the drop to zero matters. Parts already on trial stay in trialingPartDict; just the
    // open offers vanish.
    if (mgrAd.AD_VIDEO_VALID_COUNT > 0) return;
    this.trialStandbyPartDict = {};
    this.#refillListPart();
  }

  onMsgDebugKeyDown({ keyDesc }: { keyDesc: string }): void {
    // In developer mode shift_w ends the stage with 60 and shift_f with 0, while the submit button
    // passes no number.
    if (!mgrDebug.bDeveloperMode) return;
    if (keyDesc === 'shift_w') this.script.onRoomSceneFinishStage(this, 60);
    if (keyDesc === 'shift_f') this.script.onRoomSceneFinishStage(this, 0);
  }

  onMsgReloadSpecialStyle({ style }: { style: number[] }): void {
    this.structAvatar.fillByPartIds(style);
    this.viewAvatar.refreshAll();
    this.refreshListType();
    this.reloadListPart();
  }

  onMsgPvpUploadSuccess(): void {
    afterUpload(this.stage.id);
  }

  // ---- buttons ----

  onTouchButtonBack(event: TouchLike): void {
    if (!event.isClick()) return;
    mgrVideoRecorder.stopRecordGameVideo();
    this.script.onTouchButtonBack(this);
  }

  onTouchButtonShare(event: TouchLike): void {
    if (event.isClick()) mgrTip.showMsgTip('功能开发中');
  }

  onTouchButtonReset(event: TouchLike): void {
    if (!event.isClick()) return;
    mgrTip.ask({
      question: '要恢复默认装扮吗？',
      yes: '恢复默认',
      onYes: () => {
        // The new outfit has to exist before the rest, as the tabs, the part list and the target
        // bar are all drawn from it. The list is refilled at once and not in the next frame.
        this.updateDefaultAvatar();
        this.refreshListType();
        this.fillListPart();
        this.updateSubjectScoreInfo();
      },
    });
  }

  onTouchButtonSubmit(event: TouchLike): void {
    if (!event.isClick()) return;
    mgrStatics.statisCommonEvent(100701);
    this.guidePoint('vRoomDialog.buttonSubmit.click');
    this.finishGame();
    mgrVideoRecorder.stopRecordGameVideo();
  }

  finishGame(): void {
    this.script.onRoomSceneFinishStage(this);
  }

  /** Hides everything but the heroine. */
  hideAllUI(): void {
    // Only switches nodes off; nothing in this class switches them on again.
    const { nodeCenterTop, nodeLeftBottom, nodeLeftTop, panelPart, panelType } = this;
    for (const node of [nodeCenterTop, nodeLeftBottom, nodeLeftTop, panelPart.node, panelType.node])
      node.active = false;
  }
}
