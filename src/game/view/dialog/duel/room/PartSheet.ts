import { fadeIn, fadeOut, hide, moveTo, parallel, sequence } from '#engine/action';
import { assets } from '#engine/assets/assets';
import type { Point } from '#engine/math';
import { Const } from '#game/Const';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrVideoRecorder } from '#game/manager/ad/mgrVideoRecorder';
import { VideoOffer } from '#game/manager/ad/VideoOffer';
import type { Row } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { scores } from '#game/manager/dress/cosmetic/scores';
import { getTrialLimit, isTrialLeft } from '#game/manager/dress/trials';
import { listedParts } from '#game/view/dialog/dress/room/listedParts';
import { nameForGuide } from '#game/view/dialog/dress/room/lists';
import { type PartIdDict, pickTrialParts } from '#game/view/dialog/dress/room/trialParts';
import { vPkMirrorRoomListItemPart } from '#game/view/node/duel/vPkMirrorRoomListItemPart';
import { Tools } from '#zuframework/utils/Tools';
import type { DialogBase } from '#zuframework/view/DialogBase';
import { ReuseLayouterHBox } from '#zuframework/view/list/layouters';
import { listIn } from '#zuframework/view/list/listIn';
import { ReuseList } from '#zuframework/view/list/ReuseList';
import type { vPkMirrorRoomDialog } from '../vPkMirrorRoomDialog';

const CELL = 120;
const GAP = 10;
/** So few parts stand in the middle, and larger. */
const FEW = { most: 3, scale: 1.16 };
/** Cells of the row that can be seen without scrolling. */
const SEEN_CELLS = 4;
const ORDER = ['-__b_trial_standby', '-__b_special_flag', '-level', 'id'] as const;

/** The row of parts that the player can choose from in a turn. Others are lent for a video, until the duel ends. */
export class PartSheet {
  readonly TRIAL_PART_NUM = 2;
  readonly AD_TRIAL_NAME = 'video_room_trail_part';
  trialStandbyPartDict: PartIdDict = {};
  trialingPartDict: PartIdDict = {};
  currentTrialedCount = 0;
  /** The pictures of the first parts have loaded, so the player can choose. */
  bSeen = false;
  readonly listPlayerPart: ReuseList<Row<'cosmetic_part_db'>>;

  readonly #video: VideoOffer;
  readonly #home: Point;
  #hoverDialog: DialogBase | null = null;
  #bStale = false;
  /** Stands for the latest request for pictures: an older one must not answer for it. */
  #asked = {};

  constructor(private readonly room: vPkMirrorRoomDialog) {
    const { x, y } = room.nodePlayerPart;
    this.#home = { x, y };
    this.#video = room.addComponent(VideoOffer, (video) => {
      video.adEventId = this.AD_TRIAL_NAME;
      video.onPaid = ({ partId, turn }) => this.#lend(partId, turn);
      video.onRefused = () => mgrVideoRecorder.tryStartRecordGameVideo();
    });
    this.genStandbyTrialParts();
    this.listPlayerPart = this.#createList();
    room.registerListeners({
      MSG_ITEM_AMOUNT_CHANGED: ({ itemId }) => {
        if (mgrPlayer.getFlag(itemId) === Const.ITEM_FLAG_PART) this.#bStale = true;
      },
      MSG_AD_VIDEO_VALID_COUNT_CHANGED: () => {
        if (mgrAd.AD_VIDEO_VALID_COUNT > 0) return;
        this.trialStandbyPartDict = {};
        this.#bStale = true;
      },
    });
  }

  /** The player looks at the details of a part. */
  get bDetails(): boolean {
    return !!this.#hoverDialog;
  }

  /** Called every frame. Fills the row once, however many parts have changed. */
  step(): void {
    if (this.#bStale && this.room.duel.selectedPartType) this.fillListPart();
  }

  slideIn(): void {
    const { nodePlayerPart: sheet } = this.room;
    sheet.stopAllActions();
    sheet.active = true;
    sheet.opacity = 0;
    sheet.setPosition(this.#home.x + mgrDirector.width, this.#home.y);
    sheet.runAction(parallel(moveTo(0.3, this.#home), fadeIn(0.3)));
  }

  /** Fades the row out. It can't be touched any more. */
  putAway(): void {
    const { nodePlayerPart: sheet } = this.room;
    this.onCloseHoverPart();
    sheet.stopAllActions();
    sheet.runAction(sequence(fadeOut(0.1), hide()));
  }

  // ---- the list ----

  genStandbyTrialParts(): void {
    const { stage, context } = this.room;
    if (stage.bDisableTrial || !mgrAd.preCheckCanTriggerAdEvent(this.AD_TRIAL_NAME)) return;
    this.trialStandbyPartDict = pickTrialParts(stage, context.banPartIds ?? {}, this.TRIAL_PART_NUM);
  }

  /** False when the player owns none of the parts. */
  fillListPart(): boolean {
    this.#bStale = false;
    const type = this.room.duel.selectedPartType!;
    const listed = listedParts(type, {
      banned: [this.room.context.banPartIds ?? {}],
      standby: this.trialStandbyPartDict,
      trialing: this.trialingPartDict,
    });
    // there is no time to look for what suits the theme
    const best = scores.bestOfTab(this.room.stage.gradeIds ?? [], type);
    for (const part of listed) part.__b_special_flag = best.includes(part.id) ? 1 : 0;
    const parts = Tools.sortArrayByField(listed, ORDER);
    this.listPlayerPart.setDatas(parts);
    this.#fitList();
    this.#awaitPictures(parts.slice(0, SEEN_CELLS).map(({ icon }) => icon));
    this.listPlayerPart.jumpToHead();
    if (Object.keys(this.trialStandbyPartDict).length)
      mgrStatics.statisVideoPointEvent(this.AD_TRIAL_NAME, 1);
    this.room.nodePlayerNoPart.active = !parts.length;
    return parts.some(({ __b_owned }) => __b_owned);
  }

  #fitList(): void {
    const { listPlayerPart: list } = this;
    const { x, width, height } = this.room.nodeListPlayerPart;
    const count = list.getDatas().length;
    const bFew = count > 0 && count <= FEW.most;
    list.scale = bFew ? FEW.scale : 1;
    list.x = bFew ? -x : 0;
    list.setContentSize(bFew ? count * (CELL + GAP) - GAP : width, height / list.scale);
  }

  #awaitPictures(icons: string[]): void {
    const asked = (this.#asked = {});
    this.bSeen = false;
    assets.loadList(icons, 'frame', () => {
      if (asked === this.#asked) this.bSeen = true;
    });
  }

  reloadListPart(): void {
    this.listPlayerPart.refreshActiveCells();
  }

  #createList(): ReuseList<Row<'cosmetic_part_db'>> {
    const { room } = this;
    const wantedTagIds = (room.stage.gradeIds ?? []).map(Number);
    const list = new ReuseList<Row<'cosmetic_part_db'>>()
      .setLayouter(new ReuseLayouterHBox().setCellSize(CELL, CELL).setGap(GAP).setPending(0))
      .setCreator((cell) => {
        cell.item = vPkMirrorRoomListItemPart.with({
          fOnClick: (partId: number, iconPos: Point) => room.onClickPart(partId, iconPos),
          fOnOpenHover: (partId: number) => this.onOpenHoverPart(partId),
          fOnCloseHover: () => this.onCloseHoverPart(),
          wantedTagIds,
        });
        cell.addChild(cell.item);
      })
      .setSetter((cell, { id, type, __b_trial_using }) => {
        cell.item.fillByPartId(id, __b_trial_using);
        cell.item.setSelected(id === room.duel.selectedPartId);
        cell.item.setUsed(Number(room.player.avatar.getPartId(type)) === id);
        nameForGuide(cell, `vPkMirrorRoomDialog.nodePart${id}`);
      });
    listIn(room.nodeListPlayerPart, list);
    room.nodeListPlayerPart.on('size-changed', this.#fitList, this);
    return list;
  }

  onOpenHoverPart(partId: number): void {
    this.#hoverDialog = mgrTip.showItemDetailDialog(partId, 1, {
      fOnDialogClose: () => {
        this.#hoverDialog = null;
      },
    });
  }

  onCloseHoverPart(): void {
    this.#hoverDialog?.closeDialog(true);
  }

  // ---- trials ----

  /** True when the player neither owns nor has borrowed the part. A video is offered, if there is one. */
  onSelectPartAmountCheck(partId: number): boolean {
    if (mgrPlayer.getItemAmount(partId) > 0 || this.trialingPartDict[partId]) return false;
    if (mgrAd.preCheckCanTriggerAdEvent(this.AD_TRIAL_NAME) && this.currentTrialedCount < getTrialLimit()) {
      mgrVideoRecorder.stopRecordGameVideo();
      this.#video.ask({ partId, turn: this.room.duel.selectPartTypeIndex });
    } else for (const text of ['未解锁哦', '暂时不能试用']) mgrTip.showMsgTip(text);
    return true;
  }

  #lend(partId: number, turn: number): void {
    this.currentTrialedCount++;
    this.trialingPartDict[partId] = true;
    // each tap on an offer that can't be had would cost her time
    if (!isTrialLeft(this.currentTrialedCount)) this.trialStandbyPartDict = {};
    this.#bStale = true;
    this.room.takeTrial(partId, turn);
  }
}
