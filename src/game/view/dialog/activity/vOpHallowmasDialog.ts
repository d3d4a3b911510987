/*
 * Runs one play of the box game as a state machine. INIT fills the hearts and shows a wish, GAME
 * lets items look out of boxes until time or hearts run out, and RESULT picks the dialog that
 * follows. Rules and counts live in the shared hunt object, while this class turns them into
 * nodes, sounds and timers. A tap goes to the item in the box, and the item's end comes back
 * through a callback that may cost hearts and change the wish. A paid revive leads from RESULT
 * back to INIT with the same hunt.
 */
import { call, ease, fadeOut, moveBy, parallel, removeSelf, scaleTo, sequence } from '#engine/action';
import { copyNode } from '#engine/scene/copy';
import type { Node } from '#engine/scene/Node';
import { BOXES, type Box, BoxHunt, HEARTS } from '#game/manager/activity/BoxHunt';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { vOpHallowmasGameItem, WAITS } from '#game/view/node/activity/vOpHallowmasGameItem';
import type { ScleableButton } from '#zuframework/component/ScleableButton';
import { Seconds } from '#zuframework/component/Seconds';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import type { DialogBase } from '#zuframework/view/DialogBase';
import { FSMDialogBase } from '#zuframework/view/FSMDialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { ActivityMusic } from './ActivityMusic';
import { REVIVE } from './vOpHallowmasGameRestartDialog';

declare global {
  interface Messages {
    MSG_DAILY_GAME_FINISHED: void;
  }
}

const BOX_SPRITE = {
  close: '2d/ui/version120/duanwu_art_close',
  open: '2d/ui/version120/duanwu_art_open',
};
const TUTORIAL = 273;
const LAST_STAGE = 2;
const MUSIC = 2022;
const SOUND_HEART_LOST = 2053;
const TIP_TIME = 0.3;
/**
 * The end event carries 0 for a win and 1 for a play that was lost or left.
 */
const EVENT = { open: 100208, end: 8002, revived: 8003, result: 100206, lost: 100207 };

enum State {
  ST_INIT = 1,
  ST_GAME,
  ST_RESULT,
}

/** Things look out of nine pumpkin boxes; she wants one of them. */
export class vOpHallowmasDialog extends withPrefab(FSMDialogBase, 'dialog/vOpHallowmasDialog') {
  /**
   * Created once the prefab has loaded and a stage was found. It is kept over a revive, so the
   * remaining time goes on from where it stopped.
   */
  hunt!: BoxHunt;
  /** What looks out of each box that is not empty. */
  readonly datas = new Map<Box, vOpHallowmasGameItem>();
  /** The time of the game's clock at which the next item comes. */
  nextRanTime = 0;
  /** False until the tutorial's first tap. */
  bStart = false;
  /** From the end of the game on; a revive takes it back. */
  bResult = false;
  /** Offers the revive. */
  resultDialog: DialogBase | null = null;
  /** The item that the tutorial points at. */
  guidNode: vOpHallowmasGameItem | null = null;

  /**
   * Not cleared when the prompt closes, which is why bPause asks whether it is still valid and not
   * closing.
   */
  #quitPrompt: DialogBase | null = null;

  /** While the player thinks about leaving. */
  get bPause(): boolean {
    return !!this.#quitPrompt?.isValid && !this.#quitPrompt.bClosing;
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    mgrStatics.statisCommonEvent(EVENT.open);
    mgrStatics.tryStartStatisHallowmasSysTime();
    // a play given back for a video takes the count below 0
    const stageId = Tools.clampf(mgrPlayer.getHallowmasGamesJoinCount() + 1, 1, LAST_STAGE);
    // The first play (count 0) gets stage 1 and the second gets stage 2. A count of 5 gives 6, cut
    // to 2, and a count of -1 gives 0, raised to 1.
    const stage = mgrCfg.get('hallowmas_games_stage_db', stageId);
    if (!stage) {
      this.closeDialog(true);
      return;
    }
    this.hunt = new BoxHunt(stage);
    this.registerListeners({ MSG_DAILY_GAME_FINISHED: this.#end });
    for (const box of BOXES) {
      this.#showBox(box, false);
      this.#button(box).registerOnTouchCallback((event) => event.isClick() && this.#onTouchBox(box));
    }
    // Players who have done the tutorial, or have guides closed, skip the waiting in INIT.
    this.bStart = mgrGuide.isGuided(TUTORIAL) || mgrGuide.isClosedGuide();
    this.registerState(State.ST_INIT, 'onEnterInit', 'onExecuteInit');
    this.registerState(State.ST_GAME, null, 'onExecuteGame');
    this.registerState(State.ST_RESULT, 'onEnterResult');
    this.setNextState(State.ST_INIT);
    this.addComponent(Seconds, (clock) => {
      clock.onSecond = () => this.#onSecond();
    });
    this.addComponent(ActivityMusic, (music) => {
      music.soundId = MUSIC;
    });
  }

  override update(dt: number): void {
    // Stops the state machine once the dialog is closing, so no item is spawned into a dialog on
    // its way out.
    if (!this.bClosing) super.update(dt);
  }

  // ---- the game ----

  /** Also after a revive, which keeps the time and what looks out of the boxes. */
  onEnterInit(): void {
    this.bResult = false;
    // Must come before #refreshHeart. After a revive the old count of 0 would make that method
    // call #end again, and bResult no longer holds it back.
    this.hunt.remainHeart = HEARTS;
    // Reset before #wish, because during the tutorial #teach puts a later time here.
    this.nextRanTime = 0;
    this.#showTime();
    this.#refreshHeart();
    this.#wish();
  }

  onExecuteInit(): void {
    // During the tutorial the machine stays in INIT until #onTouchBox sets bStart, so no real item
    // comes before the first tap.
    if (this.bStart) this.setNextState(State.ST_GAME);
  }

  onExecuteGame(): void {
    const { displayTime, displayGap } = this.hunt.stage;
    if (!mgrDirector.isOnTop(this) || Tools.time() < Tools.cutTime(this.nextRanTime, displayGap)) return;
    const spawned = this.hunt.spawn();
    // When the hunt has nothing to place, nextRanTime stays as it is and the next update tries
    // again.
    if (!spawned) return;
    const { box, itemId } = spawned;
    const item = vOpHallowmasGameItem.with({
      index: box,
      itemId,
      displayTime,
      // The quit prompt is left out on purpose of this test: while it is open the item is told
      // that it is not covered, though this dialog is not on top.
      isCovered: () => !this.bPause && !mgrDirector.isOnTop(this),
      onDestroyCallFuc: (bTapped: boolean) => this.#onItemEnd(box, bTapped),
    });
    this.datas.set(box, item);
    this.#button(box).node.addChild(item);
    this.#showBox(box, true);
    // The gap runs from one appearance to the next, not from the moment an item leaves its box.
    this.nextRanTime = Tools.time() + displayGap;
  }

  #onSecond(): void {
    // The countdown stands still in the tutorial, after the end, and while another dialog lies on
    // top.
    if (!this.bStart || this.bResult || !mgrDirector.isOnTop(this)) return;
    this.hunt.remainTime--;
    this.#showTime();
    if (this.hunt.remainTime <= 0) this.#end();
  }

  #onTouchBox(box: Box): void {
    this.sendMsg('MSG_GUIDE_POINT', { id: 'vOpHallowmasDialog.buttonBox.click' });
    // In the tutorial a tap on any box counts, not just on the one pointed at. The guide item is
    // not in datas and has no end callback, so destroying it costs no heart and changes no wish.
    if (this.guidNode) {
      this.guidNode.destroy();
      this.guidNode = null;
      this.bStart = true;
    }
    // An empty box has no entry, so tapping it does nothing here. The item is told which id is
    // wanted now, and the outcome arrives later in #onItemEnd.
    this.datas.get(box)?.clickItem(this.hunt.curItemId);
  }

  /**
   * Called by the item when it goes, tapped or not. The box is freed and closed first, then the
   * hunt settles the hearts and says whether the wish has to change.
   */
  #onItemEnd(box: Box, bTapped: boolean): void {
    this.datas.delete(box);
    this.#showBox(box, false);
    const { bWanted, lost } = this.hunt.leave(box, bTapped);
    if (lost) {
      mgrSound.play(SOUND_HEART_LOST);
      this.#refreshHeart(lost);
    }
    if (!bWanted) return;
    // Ends a growing animation that may still run, so that it doesn't pull against the shrinking.
    // The new wish is drawn when the bubble has reached scale 0, which hides the change of icon.
    this.nodeTips.stopAllActions();
    this.nodeTips.runAction(
      sequence(
        scaleTo(TIP_TIME, 0),
        call(() => this.#wish()),
      ),
    );
  }

  #wish(): void {
    const icon = mgrCfg.get('item_template_db', this.hunt.wishNext(), 'icon');
    this.spriteTipsIcon.loadSpriteFrameAndKeepSize(icon);
    this.nodeTips.stopAllActions();
    this.nodeTips.scale = 0;
    this.nodeTips.runAction(scaleTo(TIP_TIME, 1));
    if (!this.bStart) this.#teach();
  }

  /** What she wants looks out of the first box, and all waits until a box is tapped. */
  #teach(): void {
    const { node } = this.#button(1);
    // Takes away an earlier guide item, so that a repeated call leaves one in the box.
    this.guidNode?.destroy();
    this.guidNode = node.addChild(
      vOpHallowmasGameItem.with({ index: 0, itemId: this.hunt.curItemId, displayTime: WAITS }),
    );
    mgrGuide.registerGuideNode('vOpHallowmasDialog.buttonBox', node);
    this.sendMsg('MSG_GUIDE_POINT', { id: 'vOpHallowmasDialog.buttonBoxStart' });
    this.nextRanTime = Tools.time() + this.hunt.stage.displayGap;
  }

  /**
   * Expects the hunt to have taken the lost hearts already. With 2 remaining and 1 lost, the heart
   * at index 2 flies away while 0 and 1 stay lit. Without an argument nothing flies and the row is
   * just redrawn.
   */
  #refreshHeart(lost = 0): void {
    const { remainHeart } = this.hunt;
    for (const [i, heart] of [this.nodeHeart1, this.nodeHeart2, this.nodeHeart3].entries()) {
      if (i >= remainHeart && i < remainHeart + lost) this.#flyAway(heart);
      heart.active = i < remainHeart;
    }
    if (remainHeart <= 0) this.#end();
  }

  /**
   * Animates a copy that removes itself at the end. The real heart is merely switched off, so a
   * revive can show it again.
   */
  #flyAway(heart: Node): void {
    const copy = heart.parent!.addChild(copyNode(heart));
    copy.name = 'lostHeart';
    copy.active = true;
    copy.runAction(
      sequence(
        scaleTo(0.2, 1.2 * heart.scale).easing(ease.backOut()),
        parallel(moveBy(0.3, { x: 0, y: 100 }), fadeOut(0.3)),
        removeSelf(),
      ),
    );
  }

  // ---- the end ----

  override onTouchButtonClose(event: TouchLike): void {
    if (!event.isClick() || this.bPause || this.bResult) return;
    this.#quitPrompt = mgrTip.ask({
      question: '退出将不会获得奖励哦，确定退出吗？',
      no: '继续游戏',
      yes: '确定退出',
      // Leaving uses the same path as losing. With hearts left and time on the clock,
      // onEnterResult goes straight to the fail dialog and offers no revive.
      onYes: () => this.#end(),
    });
  }

  /** Once: items that still leave their boxes afterwards must not end a game that goes on after a revive. */
  #end(): void {
    // bResult is set on entering RESULT, not here, so further calls before that just ask for the
    // same state.
    if (!this.bResult) this.setNextState(State.ST_RESULT);
  }

  onEnterResult(): void {
    this.bResult = true;
    if (this.bPause) this.#quitPrompt!.closeDialog();
    mgrPlayer.markJoinHallowmasGames();
    const { remainHeart, remainTime } = this.hunt;
    // A win needs both a heart left and no time left. If the last heart goes as the clock reaches
    // 0, the play is lost.
    if (remainHeart > 0 && remainTime <= 0) {
      mgrStatics.statisCommonEvent(EVENT.end, [0]);
      mgrDirector.openDialog('vOpHallowmasGameResultDialog', { remainHeart });
      this.closeDialog(true);
      mgrStatics.statisCommonEvent(EVENT.result);
      return;
    }
    mgrStatics.statisCommonEvent(EVENT.end, [1]);
    if (remainHeart <= 0 && mgrAd.preCheckCanTriggerAdEvent(REVIVE)) {
      this.resultDialog = mgrDirector.openDialog('vOpHallowmasGameRestartDialog', {
        fOnClickRestart: () => this.#revive(),
        fOnClickClose: () => this.#fail(),
      });
    } else {
      this.#fail();
    }
    // Sent for each end that is not a win, also when a revive is on offer, so one play can report
    // it more than once.
    mgrStatics.statisCommonEvent(EVENT.lost);
  }

  #fail(): void {
    mgrDirector.openDialog('vOpHallowmasGameFailDialog');
    this.closeDialog(true);
  }

  /** The same play goes on, and its end counts it again. */
  #revive(): void {
    mgrStatics.statisCommonEvent(EVENT.revived);
    // Makes up for the play that onEnterResult has already marked. Without it the next end would
    // count the same play twice.
    mgrPlayer.addJoinHallowmasGames();
    this.setNextState(State.ST_INIT);
    this.resultDialog?.closeDialog();
    this.resultDialog = null;
  }

  // ---- looks ----

  #button(box: Box): ScleableButton {
    // The prefab's fields are found by number, so it needs a buttonItem and a spriteBox for each
    // entry of BOXES.
    return this[`buttonItem${box}`];
  }

  #showBox(box: Box, bOpen: boolean): void {
    this[`spriteBox${box}`].loadSpriteFrame(bOpen ? BOX_SPRITE.open : BOX_SPRITE.close);
  }

  #showTime(): void {
    this.labelRemainTime.string = Tools.formatTime(this.hunt.remainTime, '%M:%S');
  }
}
