/*
 * Runs a jigsaw play as a state machine: Init picks a picture and builds a new table, CountDown
 * lets the pieces be placed, CountDownPause offers more time and Result pays. A solved board, the
 * submit button and the end of time all lead to `#finish`, where `#bOver` allows one result. Many
 * places stop the clock, but only `#goOn` starts it, after checking that nothing forbids it.
 * `#play` numbers the plays, so that late answers to an earlier one are ignored.
 */
import { call, delay, ease, fadeIn, moveTo, scaleTo, sequence } from '#engine/action';
import type { Node } from '#engine/scene/Node';
import { view } from '#engine/scene/view';
import type { Sprite } from '#engine/ui/Sprite';
import { Const } from '#game/Const';
import { mgrJigsaw } from '#game/manager/activity/mgrJigsaw';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { VideoOffer } from '#game/manager/ad/VideoOffer';
import { pulse } from '#game/manager/core/effect/pulse';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrShader } from '#game/manager/core/mgrShader';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { type GrantedItem, giveItems } from '#game/manager/core/player/grantItems';
import { Winnings } from '#game/manager/core/player/Winnings';
import type { TouchLike } from '#zuframework/utils/Tools';
import { zu } from '#zuframework/utils/zu';
import { FSMDialogBase } from '#zuframework/view/FSMDialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { ActivityMusic } from './ActivityMusic';
import { JigsawClock } from './jigsaw/JigsawClock';
import { JigsawTable } from './jigsaw/JigsawTable';

const MAX_TIME = 30;
const LIMIT_TIME = 15;
const ADD_TIME = 15;
const AD_ID_VIDEO_JIGSAW_ADD_TIME = 'video_jigsaw_add_time';
const MUSIC = 2021;
const SOUND_WHOLE = 2042;
/** A lost play pays the income of that many minutes. */
const CONSOLATION = 5;

const EVENT = { open: 100200, start: 100201, won: 100202, lost: 100203, preview: 100204 };
const PANEL = { hidden: { x: 0, y: -700 }, shown: { x: 0, y: -289 }, time: 0.6 };
const FADE = 0.3;

/**
 * Whether time runs is told by the clock's `enabled`, not by the state: `#goOn` restarts the clock
 * without changing state.
 */
enum State {
  Init = 1,
  CountDown,
  CountDownPause,
  Result,
}

/**
 * Grows from nothing to 1.2 within `rise` seconds, then settles at 1. Actions still running on the
 * node are stopped first, as they would fight over the scale.
 */
const pop = (node: Node, rise: number): void => {
  node.stopAllActions();
  node.scale = 0;
  node.runAction(sequence(scaleTo(rise, 1.2), scaleTo(0.1, 1)));
};

/** A picture of sixteen pieces, put together against the clock. */
export class vJigsawDialog extends withPrefab(FSMDialogBase, 'dialog/vJigsawDialog', {
  CC_buttonConfirm: 'onTouchButtonClose',
}) {
  jigsawId = '';
  table: JigsawTable | null = null;
  readonly countDownTimer1 = this.addComponent(JigsawClock, (clock) => {
    // The clock must stand still until a play has begun and its picture is there.
    clock.enabled = false;
    clock.onTick = () => this.#onTick();
  });

  /** Number of the play. A picture or a video that was asked for in an earlier one is ignored. */
  #play = 0;
  /**
   * True while no play runs, so a picture that loads before the start button is touched can't
   * start the clock.
   */
  #bOver = true;
  /** The picture has loaded that the pieces are cut from. */
  #bPicture = false;
  /** The bar is red; null before it was drawn. */
  #bLate: boolean | null = null;

  /** What the last play has paid. */
  readonly #prize = this.addComponent(Winnings);
  readonly #video = this.addComponent(VideoOffer, (video) => {
    video.adEventId = AD_ID_VIDEO_JIGSAW_ADD_TIME;
    // `play` is the number that `#askForTime` passed along; the offer gets back whether the time
    // was really added.
    video.onPaid = ({ play }) => this.#addTime(play);
    video.onRefused = () => this.#goOn();
  });

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    this.registerListeners({
      MSG_RESUME_JIGSAW_COUNT_DOWN: this.#goOn,
      // A new day can change the plays and the videos left. `#showTime` is called because it also
      // shows or hides the video button.
      MSG_DAY_CHANGED: () => {
        this.#showCount();
        this.#showTime();
      },
    });
    this.registerState(State.Init, 'onEnterInit');
    this.registerState(State.CountDown, 'onEnterCountDown');
    this.registerState(State.CountDownPause, 'onEnterCountDownPause');
    this.registerState(State.Result, 'onEnterResult');
    this.setNextState(State.Init);
    this.addComponent(ActivityMusic, (music) => {
      music.soundId = MUSIC;
    });
    mgrStatics.statisCommonEvent(EVENT.open);
    mgrStatics.tryStartStatisJigsawSysTime();
  }

  /** Leaving costs no play, so nothing goes on while it closes. */
  override update(dt: number): void {
    if (!this.bClosing) super.update(dt);
  }

  override onCloseDialogStart(): void {
    super.onCloseDialogStart();
    // Set before anything else, so that a picture or video arriving during the closing can't start
    // the clock again.
    this.#bOver = true;
    this.countDownTimer1.enabled = false;
    this.table?.stop();
    // The result panel shows the prize in its last step, which may not be reached any more.
    this.#prize.showAll();
  }

  override onDestroy(): void {
    super.onDestroy();
    // another screen may have begun a play of its own
    if (this.table?.board.right === mgrJigsaw.getAllRightFragmentIds()) mgrJigsaw.cleanAllFragmentIds();
  }

  // ---- before the play ----

  onEnterInit(): void {
    // Must come before the panels' actions are stopped below: a quick "play again" would otherwise
    // cut off the step that shows the last prize.
    this.#prize.showAll();
    mgrJigsaw.cleanAllFragmentIds();
    this.jigsawId = mgrJigsaw.caclRandomJigsawId();
    // Counted up before the picture is asked for, so that requests from earlier plays no longer
    // match.
    this.#play++;
    this.#showPicture(this.spriteJigsawGray, 'grayTexture');
    this.#fetchPicture(this.#play);
    for (const panel of [this.nodeSuccess, this.nodeFail]) {
      panel.stopAllActions();
      // With a `beyond.bottom` of 60 the panel waits at y = -700 - 60 = -760.
      panel.setPosition(PANEL.hidden.x, PANEL.hidden.y - view.beyond.bottom);
    }
    const hidden = [this.nodeSuccess, this.nodeFail, this.nodeResultBtns, this.nodeList];
    for (const node of [...hidden, this.buttonSubmit.node, this.spriteJigsawOri.node]) node.active = false;
    // The pieces may have been hidden by `onTouchButtonCheckOriPic`, so their layout is switched
    // on again here.
    for (const node of [this.buttonStart.node, this.nodeProgress, this.layoutJigsaw]) node.active = true;
    this.buttonStart.node.stopAllActions();
    this.buttonStart.node.runAction(pulse(0.3, 1.05, 0.95));
    this.#showCount();
    // Must precede `#showTime`, which draws label and bars from it.
    this.countDownTimer1.remainTime = MAX_TIME;
    this.#showTime();
    this.labelBtnVideo.string = `+${ADD_TIME}s`;
    // Each play gets its own table. The callback reads `this.table`, so it relies on this
    // assignment being done when a piece lands.
    this.table = new JigsawTable(this.nodeTouchArea, this.layoutJigsaw, this.layoutList, () =>
      this.#onLanded(),
    );
  }

  #fetchPicture(play: number): void {
    this.#bPicture = false;
    mgrDirector.loadSpriteFrame(mgrCfg.get('jigsaw_full_pic_db', this.jigsawId, 'texture'), () => {
      if (play !== this.#play) return;
      this.#bPicture = true;
      // If the player has started already, the clock has waited for the picture and begins now;
      // before the start, `#bOver` holds it back.
      this.#goOn();
    });
  }

  onTouchButtonStart(event: TouchLike): void {
    if (!event.isClick() || this.getState() !== State.Init) return;
    // The button is only grey without plays left and can still be touched, hence the tip.
    if (mgrJigsaw.getRemaintCount() <= 0) {
      mgrTip.showMsgTip('今日没有次数了，明天再来吧~');
      return;
    }
    mgrStatics.statisCommonEvent(EVENT.start);
    this.setNextState(State.CountDown);
  }

  // ---- the play ----

  onEnterCountDown(): void {
    // Must come before `#goOn`, which does nothing while the play counts as over.
    this.#bOver = false;
    this.buttonStart.node.active = false;
    this.nodeList.active = true;
    this.table!.start();
    this.#goOn();
  }

  #onLanded(): void {
    const { board } = this.table!;
    // New pieces are dealt before the check, so that it judges the board as the deal has left it.
    if (board.wantsDeal) this.table!.deal();
    this.#checkBoard();
  }

  #checkBoard(): void {
    const { board } = this.table!;
    const submit = this.buttonSubmit.node;
    // The button pops up once, not at each landing on a full board. It then stays until the
    // result, even if a piece is taken off again.
    if (board.isFull && !submit.active) {
      submit.active = true;
      pop(submit, 0.2);
    }
    // A solved board wins without the submit button; submitting a board that isn't solved loses.
    if (board.isSolved) this.#finish();
  }

  /** A click on this screen. It doesn't count when the offer of more time has come up under the finger. */
  #isTapped(event: TouchLike): boolean {
    return event.isClick() && mgrDirector.isOnTop(this);
  }

  onTouchButtonSubmit(event: TouchLike): void {
    if (this.#isTapped(event)) this.#finish();
  }

  /** Several things may end a play at once; it has one result. */
  #finish(): void {
    if (this.#bOver) return;
    this.#bOver = true;
    this.setNextState(State.Result);
  }

  // ---- time ----

  #onTick(): void {
    this.#showTime();
    if (this.countDownTimer1.remainTime > 0) return;
    this.countDownTimer1.enabled = false;
    if (this.#bOver) return;
    // the last piece may be on its way
    this.table!.settle();
    this.#onLanded();
    // The settled piece may have solved the board; a play won at the last moment must not be
    // followed by an offer.
    if (this.#bOver) return;
    if (mgrAd.preCheckCanTriggerAdEvent(AD_ID_VIDEO_JIGSAW_ADD_TIME)) this.setNextState(State.CountDownPause);
    else this.#finish();
  }

  #showTime(): void {
    const { remainTime } = this.countDownTimer1;
    // Stands before the early return below, as the number of videos can change while the colour of
    // the bar doesn't.
    this.buttonVideo.node.active = mgrAd.getAdEventRemainCount(AD_ID_VIDEO_JIGSAW_ADD_TIME) > 0;
    // Rounded up, so 14.2 seconds read as 15s and 0s appears only when no time is left.
    this.labelProgress.string = zu.format('%ds', Math.ceil(remainTime));
    for (const bar of [this.progressBarGreen, this.progressBarRed]) bar.progress = remainTime / MAX_TIME;
    const bLate = remainTime <= LIMIT_TIME;
    // The bars are switched only when the limit is crossed: 15.1 is green, 15 is red. The null at
    // the start lets the first call through.
    if (bLate === this.#bLate) return;
    this.#bLate = bLate;
    this.progressBarRed.node.active = bLate;
    this.progressBarGreen.node.active = !bLate;
    mgrShader.setAllGray(this.buttonVideo.node, !bLate);
  }

  onEnterCountDownPause(): void {
    this.countDownTimer1.enabled = false;
    mgrDirector.warpDialogWithSmallEffect('vPromptAdDialog', {
      contentStr: `观看视频可以增${ADD_TIME}s游戏时间，快试试吧~`,
      btnVideoStr: '免费',
      btnRefuseStr: '放弃',
      // The close callback may follow either answer. After a video was asked for, `#goOn` waits
      // while it is awaited; after a refusal, `#bOver` makes it do nothing.
      fOnClickVideo: () => this.#askForTime(),
      fOnClickRefused: () => this.#finish(),
      // also when the offer could not be loaded
      fOnDialogClose: () => this.bClosing || this.#goOn(),
    });
  }

  onTouchButtonVideo(event: TouchLike): void {
    // The same limit that takes the grey off the button: above 15 seconds a tap has no effect.
    if (this.#isTapped(event) && this.countDownTimer1.remainTime <= LIMIT_TIME) this.#askForTime();
  }

  #askForTime(): void {
    if (this.#bOver) return;
    // Time must not run during the video; `#addTime` or `onRefused` sets it going again.
    this.countDownTimer1.enabled = false;
    this.#video.ask({ play: this.#play });
  }

  /** false: that play is over. */
  #addTime(play: number): boolean {
    if (play !== this.#play || this.#bOver) return false;
    // From 12 seconds it goes to 27, from 15 to 30. The cap keeps the bars, which show the time
    // divided by MAX_TIME, from passing 1.
    this.countDownTimer1.remainTime = Math.min(MAX_TIME, this.countDownTimer1.remainTime + ADD_TIME);
    this.#goOn();
    return true;
  }

  /** Time runs on, unless a video is awaited or the pieces can't be seen yet. */
  #goOn(): void {
    if (this.#bOver || !this.#bPicture || mgrAd.isAwaitingVideo()) return;
    // With no time left there is nothing to go on with, so a refused video or a closed offer at
    // zero ends the play here.
    if (this.countDownTimer1.remainTime > 0) this.countDownTimer1.enabled = true;
    else this.#finish();
  }

  onTouchButtonRewardPreview(event: TouchLike): void {
    if (!this.#isTapped(event)) return;
    mgrStatics.statisCommonEvent(EVENT.preview);
    // The preview sends MSG_RESUME_JIGSAW_COUNT_DOWN when it is destroyed, and that calls `#goOn`.
    this.countDownTimer1.enabled = false;
    mgrDirector.openDialog('vJigsawAwardPreviewDialog');
  }

  // ---- the result ----

  onEnterResult(): void {
    const table = this.table!;
    this.countDownTimer1.enabled = false;
    table.stop();
    // The play is taken off only at its result, so one that is left halfway stays available.
    mgrJigsaw.addRemaintCount(-1);
    this.#showCount();
    table.markWrong();
    for (const node of [this.nodeProgress, this.nodeList, this.buttonSubmit.node]) node.active = false;
    const bWon = table.board.isSolved;
    this.buttonCheckOriPic.node.active = !bWon;
    mgrStatics.statisCommonEvent(bWon ? EVENT.won : EVENT.lost);
    if (bWon) {
      this.#prize.win(() => [mgrJigsaw.getReward()]);
      this.#showOriginal();
      // The panel waits for FADE seconds, until the whole picture has faded in; after a loss no
      // picture appears, so it comes at once.
      this.#showPanel(this.nodeSuccess, this.spriteSuccess.node, FADE);
      mgrSound.play(SOUND_WHOLE);
    } else {
      this.#prize.win(() => this.#payConsolation());
      this.#showPanel(this.nodeFail, this.spriteFail.node, 0);
    }
  }

  #payConsolation(): readonly GrantedItem[] {
    // The factor 60 turns minutes into seconds: at a base reward of 2 the player gets 60 × 5 × 2 =
    // 600 gold.
    const amount = 60 * CONSOLATION * mgrPlayer.getBascRewardGold();
    return giveItems([{ itemId: Const.ITEM_ID_GOLD, amount }], '拼图失败金币奖励');
  }

  /** The panel comes up, its emblem and the buttons follow, and last comes what the play has paid. */
  #showPanel(panel: Node, emblem: Node, wait: number): void {
    const buttons = this.nodeResultBtns;
    panel.active = true;
    buttons.active = true;
    // Both would be seen at full size while the panel moves, if they weren't shrunk before `pop`
    // gets to them.
    emblem.scale = 0;
    buttons.scale = 0;
    // After a win the prize is shown after 0.3 + 0.6 + 0.6 + 0.3 = 1.8 seconds, after a loss after
    // 1.5.
    panel.runAction(
      sequence(
        delay(wait),
        moveTo(PANEL.time, PANEL.shown).easing(ease.backOut()),
        call(() => pop(emblem, 0.3)),
        delay(0.6),
        call(() => pop(buttons, 0.2)),
        delay(0.3),
        call(() => this.#prize.showAll()),
      ),
    );
  }

  #showOriginal(): void {
    const { node } = this.spriteJigsawOri;
    this.#showPicture(this.spriteJigsawOri, 'texture');
    node.active = true;
    node.opacity = 0;
    node.runAction(fadeIn(FADE));
  }

  onTouchButtonCheckOriPic(event: TouchLike): void {
    if (!event.isClick()) return;
    this.#showOriginal();
    this.buttonCheckOriPic.node.active = false;
    // The pieces give way to the whole picture; the next play brings them back.
    this.layoutJigsaw.active = false;
  }

  onTouchButtonPlayAgain(event: TouchLike): void {
    if (event.isClick()) this.setNextState(State.Init);
  }

  override onTouchButtonClose(event: TouchLike): void {
    // Serves the confirm button too, which the prefab's map ties to this handler.
    if (!this.#isTapped(event)) return;
    mgrStatics.tryEndStatisJigsawTime();
    this.closeDialog();
  }

  #showCount(): void {
    const count = mgrJigsaw.getRemaintCount();
    this.labelCount.string = `${count}`;
    mgrShader.setAllGray(this.buttonStart.node, count <= 0);
    // Exactly one of the two buttons is visible: "play again" while plays are left, "confirm" when
    // there are none.
    this.buttonPlayAgain.node.active = count > 0;
    this.buttonConfirm.node.active = count <= 0;
  }

  #showPicture(sprite: Sprite, field: 'texture' | 'grayTexture'): void {
    sprite.loadSpriteFrameAndKeepSize(mgrCfg.get('jigsaw_full_pic_db', this.jigsawId, field));
  }
}
