/*
 * Shows the stages of one chapter at a time and leads from a tapped stage to its preview or, if it
 * is passed, to a retelling of its story. The dialog is a small state machine: init picks the
 * newest unlocked chapter, the chapter state loads the page and fades it in, and idle is the only
 * state in which stages take taps. Turning a page changes #chapterId, fades the old page out and
 * enters the chapter state again. The list and the avatar are made once and refilled for each
 * chapter.
 */
import {
  call,
  delay,
  fadeIn,
  fadeOut,
  jumpTo,
  moveBy,
  repeatForever,
  rotateBy,
  sequence,
} from '#engine/action';
import type { Node } from '#engine/scene/Node';
import { Const } from '#game/Const';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrBannerInt } from '#game/manager/ad/mgrBannerInt';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrPool } from '#game/manager/core/mgrPool';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrDebug } from '#game/manager/dev/mgrDebug';
import { mgrStage } from '#game/manager/dress/mgrStage';
import { sAvatar } from '#game/manager/dress/sAvatar';
import { chapterRow } from '#game/manager/dress/stage/chapters';
import { mgrShop } from '#game/manager/shop/mgrShop';
import { showAvatar } from '#game/view/node/dress/showAvatar';
import type { vAvatar } from '#game/view/node/dress/vAvatar';
import { isStageDone, vStageNode } from '#game/view/node/dress/vStageNode';
import type { ScleableButton } from '#zuframework/component/ScleableButton';
import { Timer } from '#zuframework/utils/Timer';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { FSMDialogBase } from '#zuframework/view/FSMDialogBase';
import { ReuseLayouterVGrid } from '#zuframework/view/list/layouters';
import { type ReuseCell, ReuseList } from '#zuframework/view/list/ReuseList';
import { withPrefab } from '#zuframework/view/withPrefab';

declare global {
  interface Messages {
    MSG_ENTER_PLANK_GAME: void;
  }
}

interface StageMapContext extends Context {
  /**
   * Set when the map is opened from the hud; it only decides whether the welcome sound may play.
   */
  bFromHud?: boolean;
}

const STATUS_INIT = 1;
const STATUS_TO_CHAPTER = 2;
const STATUS_IDLE = 4;

const NAME = 'vStageDialog';
const BUILD_DELAY = 0.3;
const CHAPTER_WAIT = 0.3;
const FADE_TIME = 0.3;
/**
 * A little under the full 255, so a fade that ends slightly short still counts as finished and
 * isn't started again.
 */
const OPAQUE = 250;
const AVATAR_SCALE = 0.8;
const SOUND_WELCOME = 200;
const GIFT = { one: 101, diamond: 105 };
/** The stage that tutorials point at. */
const FIRST_STAGE = 1;

/** The map of the stages, a page for each chapter. The heroine wears the suit that the chapter leads to. */
export class vStageDialog extends withPrefab(FSMDialogBase, 'dialog/vStageDialog', {
  CC_buttonGate: 'onTouchButtonNext',
}) {
  declare context: StageMapContext;
  #chapterId = 0;
  #wait = 0;
  /**
   * The same object for all chapters: #loadChapter refills it and the view, which was created with
   * it, is told to refresh.
   */
  #outfit = new sAvatar();
  #avatar: vAvatar | null = null;
  #list: ReuseList<number> = null!;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    this.registerListeners({
      MSG_ITEM_BUY_SUCCESSED: this.refreshGifts,
      MSG_ENTER_PLANK_GAME: () => this.closeDialog(true),
    });
    this.registerState(STATUS_INIT, 'onEnterInit');
    this.registerState(STATUS_TO_CHAPTER, 'onEnterToChapter', 'onExecuteToChapter');
    this.registerState(STATUS_IDLE, 'onEnterIdle');
    for (const holder of [this.nodeOneGiftParticel, this.nodeDiamondGiftParticel]) this.#addGlow(holder);
    this.refreshGifts();
    // Hidden until the first chapter is known; onEnterToChapter then decides for each arrow.
    this.buttonNext.node.active = this.buttonPrevious.node.active = false;
    if (mgrBannerInt.isBannerView(NAME)) this.nodeStageBase.height -= mgrAd.getBannerHeight();
    if (this.context.bFromHud && mgrStage.getStageProgress() > 1) mgrSound.play(SOUND_WELCOME);
  }

  #addGlow(holder: Node): void {
    const glow = mgrPool.get('animNode', 'jiesuan');
    // The pool may have nothing to give; the gift then simply has no glow.
    if (!glow) return;
    glow.scale = 0.5;
    holder.addChild(glow);
    glow.play();
  }

  /** Both gifts have the same place, so only one of them shows. */
  refreshGifts(): void {
    // The one gift goes first: if both can be bought only it shows, and the diamond gift follows
    // once the other is gone.
    const bOne = mgrShop.isShopItemCanBuy(GIFT.one);
    const bDiamond = !bOne && mgrShop.isShopItemCanBuy(GIFT.diamond);
    this.buttonOneGift.node.active = this.nodeOneGiftParticel.active = bOne;
    this.buttonDiamondGift.node.active = this.nodeDiamondGiftParticel.active = bDiamond;
  }

  override onOpenDialogCompleted(): void {
    super.onOpenDialogCompleted();
    Timer.callLater(BUILD_DELAY, () => this.#build(), this);
  }

  #build(): void {
    this.nodeAvatar.scale = AVATAR_SCALE;
    // The list has to be there before the first state is entered, because loading a chapter writes
    // its stage ids into it.
    this.#list = this.#createList();
    this.setNextState(STATUS_INIT);
    // builds the first page at once, as tutorials look for its stages from here on
    this.update(0);
    mgrGuide.registerGuideNode(`${NAME}.buttonBack`, this.buttonBack.node);
    this.#guidePoint('onLoadedInit', { stageProgress: mgrStage.getStageProgress() });
  }

  #createList(): ReuseList<number> {
    const list = new ReuseList<number>()
      .setLayouter(new ReuseLayouterVGrid().setCols(4).setCellSize(130, 130).setGap(6, 0))
      .setCreator((cell) => {
        // Made once for each cell; when the list reuses the cell, only fillData runs again with
        // another stage id.
        cell.item = vStageNode.with({ fOnClick: (stageId: number) => this.onClickStage(stageId) });
        cell.addChild(cell.item);
      })
      .setSetter((cell, stageId) => {
        cell.item.fillData(stageId);
        this.#nameForGuide(cell, stageId);
      });
    list.setAnchorPoint(0.5, 0);
    list.setContentSize(this.nodeList.width, this.nodeList.height);
    this.nodeList.addChild(list);
    return list;
  }

  /**
   * Cells are reused, so the one that showed stage 1 may show stage 6 on the next page and must
   * then give up the name. The comparison makes sure that a cell only removes its own
   * registration, not that of another cell which has taken over stage 1.
   */
  #nameForGuide(cell: ReuseCell<number>, stageId: number): void {
    const name = `${NAME}.nodeStage${FIRST_STAGE}`;
    if (stageId === FIRST_STAGE) mgrGuide.registerGuideNode(name, cell);
    else if (mgrGuide.getGuideNode(name) === cell) mgrGuide.unregisterGuideNode(name);
  }

  #guidePoint(id: string, more?: object): void {
    this.sendMsg('MSG_GUIDE_POINT', { id: `${NAME}.${id}`, ...more });
  }

  // ---- chapters ----

  onEnterInit(): void {
    // Falls back to chapter 1 if no chapter counts as unlocked.
    this.#chapterId = mgrStage.getMaxUnlockedChapterId(Const.STAGE_MAP_NORMAL_HARD_LEVEL) ?? 1;
    this.setNextState(STATUS_TO_CHAPTER);
  }

  onEnterToChapter(): void {
    this.buttonNext.node.active = mgrStage.hasNextChapter(this.#chapterId);
    this.buttonPrevious.node.active = mgrStage.hasPrevChapter(this.#chapterId);
    this.#loadChapter();
    this.#wait = CHAPTER_WAIT;
  }

  /**
   * After a page turn the opacity is near 0: once the 0.3 wait is over a fade-in starts, the next
   * frames return early while it runs, and then the opacity passes 250 and the map goes idle. A
   * page that is opaque from the start skips the fade.
   */
  onExecuteToChapter(dt: number): void {
    this.#wait -= dt;
    const stage = this.nodeStage;
    if (this.#wait > 0 || stage.getNumberOfRunningActions()) return;
    if (stage.opacity < OPAQUE) stage.runAction(fadeIn(FADE_TIME));
    else this.setNextState(STATUS_IDLE);
  }

  onEnterIdle(): void {
    // Removes the small rest that OPAQUE tolerates.
    this.nodeStage.opacity = 255;
    this.#guidePoint('onEnterIdle', { stageProgress: mgrStage.getStageProgress() });
  }

  #loadChapter(): void {
    const { name, pathStageIds, suitId } = chapterRow(this.#chapterId) ?? {};
    this.#list.setDatas(pathStageIds ?? []);
    this.labelChapterTitle.string = name ?? '';
    // Shown as long as at least one stage of the chapter isn't done.
    this.nodeSuitTip.active = !pathStageIds?.every(isStageDone);
    this.#outfit.fillByPartIds(mgrCfg.get('suit_db', suitId ?? 0, 'displayIds') ?? []);
    if (this.#avatar) {
      this.#avatar.refreshAll();
      mgrTip.playParticleIn(this.nodeAvatar, 'bao_2', { y: 300, scale: 0.7 });
    } else {
      this.#avatar = showAvatar(this.nodeAvatar, this.#outfit);
      this.#jumpIn();
    }
  }

  /** The heroine jumps from the left edge onto the flower, which gives way. */
  #jumpIn(): void {
    const her = this.nodeAvatar;
    // Divided by the parent's scale, as x is measured in the parent's units: a width of 1280 in a
    // parent scaled to 0.8 gives -1600.
    her.x = -this.width / her.parent!.scale;
    const land = () => {
      // The turns add up to zero (-5 + 8 - 3), and so do the moves below (-30 + 50 - 20, then 3 -
      // 6 + 3 in each round). Changing a single value would leave the flower tilted or let the
      // base drift further with each repeat.
      this.nodeAvatarFlower.runAction(sequence(rotateBy(0.3, -5), rotateBy(0.5, 8), rotateBy(0.2, -3)));
      const sway = (y: number, time: number) => moveBy(time, { x: 0, y });
      const float = () =>
        this.nodeAvatarBase.runAction(repeatForever(sequence(sway(3, 0.6), sway(-6, 1.2), sway(3, 0.6))));
      this.nodeAvatarBase.runAction(sequence(sway(-30, 0.3), sway(50, 0.5), sway(-20, 0.2), call(float)));
    };
    her.runAction(sequence(delay(0.2), jumpTo(0.5, { x: 0, y: 0 }, 200), call(land)));
  }

  #turn(by: 1 | -1, button: ScleableButton): void {
    const chapterId = this.#chapterId + by;
    // a tap may come before the first page is there
    if (!this.#chapterId || !chapterRow(chapterId)) return;
    // Changed before the fade ends, so a quick second tap counts from the new page. It also stops
    // the first fade together with its callback: two taps from chapter 1 go to 3 without loading
    // 2.
    this.#chapterId = chapterId;
    mgrTip.sparkle(button.node);
    this.nodeStage.stopAllActions();
    this.nodeStage.runAction(
      sequence(
        fadeOut(FADE_TIME),
        call(() => this.setNextState(STATUS_TO_CHAPTER)),
      ),
    );
  }

  /**
   * The gate on the map is bound to this handler as well, so a tap on it sparkles at the next
   * button.
   */
  onTouchButtonNext(event: TouchLike): void {
    if (event.isClick()) this.#turn(1, this.buttonNext);
  }
  onTouchButtonPrevious(event: TouchLike): void {
    if (event.isClick()) this.#turn(-1, this.buttonPrevious);
  }

  // ---- stages ----

  onClickStage(stageId: number): void {
    // The state alone isn't enough: it remains idle while the old page fades out, and only the
    // running action tells that a turn has begun.
    if (this.getState() !== STATUS_IDLE || this.nodeStage.getNumberOfRunningActions()) return;
    if (!mgrStage.isStageUnlocked(stageId)) {
      mgrTip.showMsgTip('关卡未解锁');
      return;
    }
    this.#guidePoint('onClickStage');
    // With the debug switch that unlocks everything, passed stages open their preview too, so they
    // can be played again.
    if (isStageDone(stageId) && !mgrDebug.bUnlockAll) this.#offerRecap(stageId);
    else mgrDirector.warpDialogWithSmallEffect('vPreviewDialog', { stageId });
  }

  #offerRecap(stageId: number): void {
    // Read before the story starts. If no music was playing, none is started afterwards.
    const music = mgrSound.getPlayingMusicSoundId();
    mgrTip.ask({
      question: '前情回顾',
      yes: '确定',
      onYes: () =>
        mgrStage.tellStory(stageId, () => {
          // a story plays its own music, which would go on here
          if (music && mgrSound.getPlayingMusicSoundId() !== music) mgrSound.play(music);
          mgrTip.showMsgTip('回顾完毕');
        }),
    });
  }

  // ---- ways out ----

  onTouchButtonBack(event: TouchLike): void {
    if (!event.isClick()) return;
    // Sent before leaving, while the map is still there for a guide that reacts to it.
    this.#guidePoint('buttonBack.click');
    mgrDirector.goHome();
  }
  onTouchButtonOneGift(event: TouchLike): void {
    if (event.isClick()) mgrDirector.warpDialogWithSmallEffect('vOneGiftDialog');
  }
  onTouchButtonDiamondGift(event: TouchLike): void {
    if (event.isClick()) mgrDirector.warpDialogWithSmallEffect('vDiamondGiftDialog');
  }
}
