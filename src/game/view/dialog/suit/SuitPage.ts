/*
 * Base of the pages that show suits by category, with an avatar, a list of parts and a reward for
 * the complete suit. Loading only starts the fly-in; after the opening and a short delay `#setUp`
 * builds the list, and from then on `selectCategory` fetches the suits, `showSuit` draws one and
 * `drawReward` its payment. `listSuitDataArr` and `selectedSuitIndex` together decide which suit
 * is on show, and the drawing code reads it through `suit`. A claim carries its own suit id
 * instead, because the selection may change while a video runs. Subclasses supply the suits, the
 * cells and the answer to a tap on a part.
 */
import { fadeIn, fadeOut, scaleTo, sequence } from '#engine/action';
import type { Node } from '#engine/scene/Node';
import { Widget } from '#engine/ui/Widget';
import { Const } from '#game/Const';
import { VideoOffer } from '#game/manager/ad/VideoOffer';
import { pulse } from '#game/manager/core/effect/pulse';
import type { Row } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrShader } from '#game/manager/core/mgrShader';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { grantItems } from '#game/manager/core/player/grantItems';
import { sAvatar } from '#game/manager/dress/sAvatar';
import type { PartRankCell } from '#game/view/node/dress/PartRankCell';
import { showAvatar } from '#game/view/node/dress/showAvatar';
import type { vAvatar } from '#game/view/node/dress/vAvatar';
import type { ToggleButton } from '#zuframework/component/ToggleButton';
import { Timer } from '#zuframework/utils/Timer';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import { ReuseLayouterVBox } from '#zuframework/view/list/layouters';
import { listIn } from '#zuframework/view/list/listIn';
import { ReuseList } from '#zuframework/view/list/ReuseList';
import { withPrefab } from '#zuframework/view/withPrefab';
import { offerDouble } from '../ad/offerDouble';

export interface SuitPageContext extends Context {
  /** 1 to 4. */
  category?: number;
  /** The suit to show first. If the player lacks a part of it, the details of that part open, too. */
  suitId?: number | null;
}

interface SuitPart {
  id: number;
  index: number;
}

export const AD_VIDEO_NAME = 'video_double_suit_reward';

const SET_UP_DELAY = 0.5;
const ENTER = { wait: 1, time: 0.3, distance: 500 };
const AVATAR_SCALE = 0.93;
const CELL = { size: 100, gap: 12 };
const FADE_TIME = 0.2;
const SOUND_TURN = 100;
const VOICE = { first: 716, last: 717 };

/** Suits one at a time: the girl in it, its parts, and what is paid once for all of them. */
export abstract class SuitPage extends withPrefab(DialogBase, [
  'dialog/vConcertAwardPreviewDialog',
  'dialog/vJigsawAwardPreviewDialog',
  'dialog/vSubjectSuitDressDialog',
  'dialog/vSubjectSuitDressExchangeDialog',
]) {
  declare context: SuitPageContext;
  selectedSubjectId = 0;
  listSuitDataArr: Row<'suit_db'>[] = [];
  selectedSuitIndex = 0;

  /**
   * One object for the life of the page: `showSuit` fills it anew for each suit, and the avatar
   * that was made with it is then only refreshed.
   */
  readonly #outfit = new sAvatar();
  #avatar: vAvatar | null = null;
  /** Made by `#setUp`; before that no tab answers. */
  #list: ReuseList<SuitPart> | null = null;
  readonly #video = this.addComponent(VideoOffer, (video) => {
    video.adEventId = AD_VIDEO_NAME;
    // `suitId` is the one handed to `offerDouble` at the tap, not the suit on show now.
    video.pay = ({ suitId }) => this.#claim(suitId, 2);
    video.onPaid = () => this.#onClaimed();
  });

  // ---- what the pages differ in ----

  protected abstract listSuits(): Row<'suit_db'>[];
  protected abstract createCell(fOnClick: (partId: number) => void): PartRankCell;
  /**
   * Runs for a tap on a cell, and also without one when the page was asked for a suit with a
   * missing part.
   */
  protected abstract onClickPart(partId: number): void;
  /**
   * Decides both whether the share button is visible after the set-up and whether a touch on it
   * does anything.
   */
  protected canShare(): boolean {
    return false;
  }
  /** Tutorials follow the suit page only. */
  protected tellGuide(_step: string, _more?: object): void {}

  // ---- it opens ----

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    // they fly to their places on this screen
    Widget.updateTree(this);
    // Tab index 0 stands for category 1. A tap before `#setUp` is dropped, since `showSuit` would
    // find no list to fill.
    for (const [i, tab] of this.#tabs.entries())
      tab.registerOnTouchCallback((event) => event.isClick() && this.#list && this.selectCategory(i + 1));
    this.#flyIn();
  }

  get #tabs(): ToggleButton[] {
    return [
      this.toggleButtonSubject1,
      this.toggleButtonSubject2,
      this.toggleButtonSubject3,
      this.toggleButtonSubject4,
    ];
  }

  /**
   * The starting points are offsets from where the nodes stand now, so the layout must have been
   * updated first. The top row starts 500 above its place and the parts 500 to the left, each with
   * a slightly different delay.
   */
  #flyIn(): void {
    const from = (node: Node, dx: number, dy: number) => ({
      node,
      beginPos: { x: node.x + dx, y: node.y + dy },
      delayTime: 0.01 * Tools.random(1, 5),
      dur: ENTER.time,
    });
    const top = [this.nodeTitleBar, this.buttonClose.node, this.buttonShare.node];
    // Hidden nodes are left out.
    const entries = top.filter(({ active }) => active).map((node) => from(node, 0, ENTER.distance));
    mgrEffect.playMoveToActionArr([...entries, from(this.nodeParts, -ENTER.distance, 0)], ENTER.wait);
  }

  override onOpenDialogCompleted(): void {
    super.onOpenDialogCompleted();
    Timer.callLater(SET_UP_DELAY, () => this.#setUp(), this);
  }

  /**
   * The order matters: the list must exist before `selectCategory`, which ends in filling it, and
   * the category's suits must be there before `#openSuit` can search them.
   */
  #setUp(): void {
    this.nodeUIRoot.opacity = this.nodePreNext.opacity = 255;
    this.buttonShare.node.active = this.canShare();
    this.#list = this.#createList();
    const { category = 1, suitId } = this.context;
    this.selectCategory(category);
    // Compares with null loosely, so both null and undefined mean that no particular suit was
    // asked for.
    if (suitId != null) this.#openSuit(suitId);
    mgrGuide.registerGuideNode('vSubjectSuitDressDialog.buttonRewardPower', this.buttonRewardPower.node);
    this.tellGuide('onLoadedInit', {
      bAnySuitRewardedFlag: Number(mgrPlayer.isAnySuitRewarded()),
      bCanRewardFlag: Number(!!this.suit && mgrPlayer.hasSuitCanRewardBySuitId(this.suit.id)),
    });
    // No voice line while a tutorial is running.
    if (!mgrGuide.isGuiding()) mgrSound.play(Tools.random(VOICE.first, VOICE.last));
    this.registerListeners({
      MSG_PURSE_CHANGED: ({ itemId }) => {
        // Any item but gold may be the part that completes a suit, or show that a reward has been
        // paid, so the dots are worked out again.
        if (Number(itemId) !== Const.ITEM_ID_GOLD) this.#drawDots();
      },
      MSG_SUBJECT_DRESS_REMOVED: () => {
        if (!this.selectedSubjectId) this.#drawTabs();
      },
    });
  }

  #createList(): ReuseList<SuitPart> {
    const list = new ReuseList<SuitPart>()
      .setLayouter(new ReuseLayouterVBox().setCellSize(CELL.size, CELL.size).setGap(CELL.gap))
      .setCreator((cell) => {
        // The callback looks up `onClickPart` at the time of the tap, so the subclass's version
        // answers.
        cell.item = cell.addChild(this.createCell((partId) => this.onClickPart(partId)));
      })
      .setSetter((cell, { id }) => cell.item.fillByPartId(id));
    return listIn(this.nodePartList, list);
  }

  /**
   * A suit that this category does not have leaves the choice of `selectCategory` in place and
   * opens no part.
   */
  #openSuit(suitId: number): void {
    const index = this.listSuitDataArr.findIndex(({ id }) => id === Number(suitId));
    if (index >= 0) this.selectedSuitIndex = index;
    this.showSuit();
    // Takes the last part that the player lacks: if the first and the last are missing, only the
    // last one opens. Without the index check, a part of some other suit could open.
    const missing = index >= 0 && this.#partIds.findLast((id) => mgrPlayer.getItemAmount(id) <= 0);
    if (missing) this.onClickPart(missing);
  }

  // ---- categories ----

  selectCategory(category: number): void {
    this.selectedSubjectId = category;
    this.listSuitDataArr = this.listSuits();
    // The first suit with a waiting reward is shown. If there is none, `findIndex` gives -1 and
    // `Math.max` makes it 0, the start of the list.
    const claimable = this.listSuitDataArr.findIndex(({ id }) => mgrPlayer.hasSuitCanRewardBySuitId(id));
    this.selectedSuitIndex = Math.max(0, claimable);
    this.#drawTabs();
    this.showSuit();
    this.tellGuide('toggleButtonSubject.click');
  }

  #drawTabs(): void {
    for (const [i, tab] of this.#tabs.entries()) {
      const bSelected = i + 1 === Number(this.selectedSubjectId);
      tab.setPressStatus(bSelected);
      // Only the selected tab bounces, up to 1.2 and back to 1.
      if (bSelected) tab.node.runAction(sequence(scaleTo(0.1, 1.2), scaleTo(0.1, 1)));
    }
    this.#drawDots();
  }

  #drawDots(): void {
    for (const [i, { node }] of this.#tabs.entries())
      mgrTip.setBadgeEnabled(node, mgrPlayer.hasSuitCanRewardByCategory(i + 1));
  }

  // ---- the suit on show ----

  /** There is none before the set-up, or in a category without suits. */
  get suit(): Row<'suit_db'> | undefined {
    // Reading index 0 of an empty list gives undefined, which is why callers have to allow for no
    // suit.
    return this.listSuitDataArr[this.selectedSuitIndex];
  }

  get #partIds(): number[] {
    return this.suit?.displayIds ?? [];
  }

  /**
   * Draws everything that depends on the selected suit, so it has to follow each change of the
   * index or the list. Without a suit the name is blank and the part list empty. It needs the list
   * made in `#setUp`.
   */
  showSuit(): void {
    this.labelSuitName.string = this.suit?.name ?? '';
    // The outfit has to be filled before the avatar is made or refreshed, as both draw from it.
    this.#outfit.fillByPartIds(this.#partIds);
    // The shadow appears only once the avatar has been drawn, so that it never lies there alone.
    const fOnDrawn = () => {
      this.nodeAvatarShadow.opacity = 255;
    };
    if (this.#avatar) this.#avatar.refreshAll(fOnDrawn);
    else
      this.#avatar = showAvatar(this.nodeAvatar, this.#outfit, {
        scale: AVATAR_SCALE,
        idle: ['mov_9'],
        fOnDrawn,
      });
    this.#list!.setDatas(this.#partIds.map((id, index) => ({ id, index })));
    // Quick taps on the arrows would otherwise leave an older fade running against the new one.
    this.nodePartList.stopAllActions();
    this.nodePartList.runAction(sequence(fadeOut(FADE_TIME), fadeIn(FADE_TIME)));
    this.drawReward();
  }

  onTouchButtonNext(event: TouchLike): void {
    if (event.isClick()) this.#turn(1);
  }
  onTouchButtonPrevious(event: TouchLike): void {
    if (event.isClick()) this.#turn(-1);
  }

  #turn(by: number): void {
    const count = this.listSuitDataArr.length;
    // Besides having nothing to show, an empty category would make the remainder below NaN.
    if (!count) return;
    mgrSound.play(SOUND_TURN);
    // Adding `count` keeps the sum from going negative, since a remainder in JavaScript takes the
    // sign of its left side. With 11 suits, going back from 0 gives (0 - 1 + 11) % 11 = 10, and
    // going on from 10 gives 22 % 11 = 0.
    this.selectedSuitIndex = (this.selectedSuitIndex + by + count) % count;
    this.showSuit();
  }

  /**
   * Redraws the visible cells without new data; before the set-up it does nothing.
   */
  protected refreshCells(): void {
    this.#list?.refreshActiveCells();
  }

  // ---- its reward ----

  drawReward(): void {
    const { suit, nodeReward } = this;
    // The whole panel goes away once the suit has been paid for, which is how a player sees that
    // it pays only once.
    nodeReward.active = !!suit && !mgrPlayer.isRewardedSuit(suit.id);
    nodeReward.stopAllActions();
    // A pulse that is stopped halfway leaves the node enlarged or shrunk, so the scale is set
    // back.
    nodeReward.scale = 1;
    if (!suit || !nodeReward.active) return;
    const [owned, total] = mgrPlayer.getCollectSuitProgress(suit.id);
    // Rounded down, so 100% is not reached early: 4 of 6 parts give 66%.
    this.labelProcessReward.string = `${Math.floor((owned / total) * 100)}%`;
    this.progressBarReward.progress = owned / total;
    this.labelRewardCount.string = String(suit.rewardItemAmount);
    const bComplete = mgrPlayer.isSuitPartAllCollected(suit.id);
    // Grey is only a look; the button still takes taps, and `tryRewardSuit` decides whether
    // anything is paid.
    mgrShader.setAllGray(this.buttonRewardPower.node, !bComplete);
    if (bComplete) nodeReward.runAction(pulse(0.1));
  }

  onTouchButtonRewardPower(event: TouchLike): void {
    if (!event.isClick() || !this.suit) return;
    mgrStatics.statisCommonEvent(7040);
    // Keeps the id of the suit that was tapped, for the prompt or the video may end with another
    // one on show.
    const { id } = this.suit;
    const claim = () => {
      this.#claim(id);
      this.#onClaimed();
    };
    offerDouble(this.#video, { suitId: id }, claim, mgrPlayer.hasSuitCanRewardBySuitId(id));
  }

  /** The reward of the suit that it was asked for: another one may be on show when a video ends. false: it can't be had. */
  #claim(suitId: number, times = 1): boolean {
    const { itemId, amount, tip } = mgrPlayer.tryRewardSuit(suitId);
    // `times` is 1 for a plain claim and 2 after a video: an amount of 20 becomes 40. Only the
    // plain claim lets the reward window offer a video of its own, so a doubled one is not raised
    // again.
    if (itemId && amount) grantItems([{ itemId, amount: times * amount }], '', { bOfferVideo: times === 1 });
    else mgrTip.showMsgTip(tip);
    return !!itemId;
  }

  /**
   * Runs after a payment by either way. The dots are not drawn here; the purse listener from
   * `#setUp` does that.
   */
  #onClaimed(): void {
    this.tellGuide('buttonRewardPower.click');
    this.drawReward();
  }

  // ---- sharing ----

  onTouchButtonShare(event: TouchLike): void {
    if (!event.isClick() || !this.canShare()) return;
    mgrDirector.warpDialogWithSmallEffect('vShareShowDialog', {
      fOnClickShare: () => mgrPlayer.tryNoRewardShare('2'),
    });
  }

  /** Opens a dialog that shows the part with its price and sells it. */
  protected openExchange(itemId: number, more?: Context): void {
    // `more` is spread first, so it can add fields but not replace the item, the amount or the
    // exchange flag.
    mgrDirector.openDialog('vPkMirrorActivityResultRewardDialog', {
      ...more,
      itemId,
      amount: 1,
      bExchange: true,
    });
  }
}
