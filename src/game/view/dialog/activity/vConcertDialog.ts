import { mgrConcert, type SongResult } from '#game/manager/activity/mgrConcert';
import { mgrVideoRecorder } from '#game/manager/ad/mgrVideoRecorder';
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrMainQuestTask } from '#game/manager/quest/mgrMainQuestTask';
import { Borrowed } from '#game/view/node/core/Borrowed';
import { Timer } from '#zuframework/utils/Timer';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import type { DialogBase } from '#zuframework/view/DialogBase';
import { FSMDialogBase } from '#zuframework/view/FSMDialogBase';
import type { Spine } from '#zuframework/view/node/Spine';
import { withPrefab } from '#zuframework/view/withPrefab';
import { Show } from './concert/Show';
import { Staff } from './concert/Staff';
import { throwGift } from './concert/throwGift';

declare global {
  interface Messages {
    MSG_CLOSE_CONCERT_DIALOG: void;
  }
}

/** Notes of a melody. */
const MAX_ATTR_LIMIT = 5;
const KEY_IDS = [1, 2, 3, 4, 5, 6, 7, 8] as const;
/** Seconds between two touches: a melody needs quicker keys than other buttons. */
const KEY_GAP = 0.05;
/** The tutorial asks for that many keys, chosen at random. */
const GUIDED_KEYS = 6;
const HINT_WAIT = 3;
const SOUND = { keys: 1101, price: 1102 };
const LOADED = 102000;
const STAGE = '109004';
const VISIT = '7413';
/** Seconds in which the host answers a share. */
const REWARD_TIME = 0.5;

enum State {
  INIT = 1,
  NEED_CLICK,
  CLICK_OK,
  AD,
  PRE_SING,
  SINGING,
  SETTING,
  SHARE,
  REWARD,
  FINISH,
}

/** Five notes call a song, and 小汐 sings it. */
export class vConcertDialog extends withPrefab(FSMDialogBase, 'dialog/vConcertDialog') {
  selectedIds: number[] = [];
  /** The key of the last note. */
  curSelIndex = 0;
  /** The song that the notes have called, if any. */
  resultData: SongResult | null = null;
  /** Number of the next touch on a key; the tutorial counts them. */
  keyClickCount = 1;

  /** Runs until the hand points at a gift. */
  fingerTimer2: Timer | null = null;

  readonly #borrowed = new Borrowed();
  readonly #show = new Show(this, this.#borrowed);
  #staff: Staff = null!;
  #hint: Spine | null = null;
  /** The dialog that comes next. It may still be loading when the player leaves, and must not open then. */
  #next: DialogBase | null = null;

  // ---- it opens and closes ----

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    mgrStatics.statisCommonEvent(LOADED);
    mgrStatics.statisOnStageStart(STAGE, '进入演唱会主界面');
    mgrStatics.statisOnStageStart(VISIT);
    mgrSound.stopAll();
    mgrSound.clearPlayingMusicSoundId();
    this.#registerStates();
    this.registerListeners({
      MSG_CONCERT_AD_SUCCESS: this.onMsgConcertAdSuccess,
      MSG_CLOSE_CONCERT_AD_DIALOG: () => this.setNextState(State.INIT),
      MSG_CLOSE_CONCERT_BG_MUSIC_SETTING: () =>
        mgrVideoRecorder.canShare() ? this.setNextState(State.SHARE) : this.#goToWheel(),
      MSG_CLOSE_CONCERT_VIDEO_SHARE: this.#goToWheel,
    });
    this.#prepareKeys();
    this.sendMsg('MSG_GUIDE_POINT', { id: 'vConcertDialog.beginGuidClick' });
    const { spriteNote1, spriteNote2, spriteNote3, spriteNote4, spriteNote5 } = this;
    const notes = [spriteNote1, spriteNote2, spriteNote3, spriteNote4, spriteNote5];
    this.#staff = new Staff(notes, this.nodeStaffEff, new Borrowed());
    // they rise from the keys, before the piano
    this.nodeNotes.zIndex = 1;
    this.#borrowed.take('particle', '47_star_loop_07', this.nodeNotes)?.setPosition(0, 200);
    this.setNextState(State.INIT);
  }

  #registerStates(): void {
    this.registerState(State.INIT, 'onEnterInit');
    this.registerState(State.NEED_CLICK, 'onEnterNeedClick');
    this.registerState(State.CLICK_OK, null, 'onExecuteClickOk');
    this.registerState(State.AD, 'onEnterAd');
    this.registerState(State.PRE_SING, 'onEnterPreSing');
    this.registerState(State.SINGING, 'onEnterSinging', 'onExecuteSinging', 'onLeaveSinging');
    this.registerState(State.SETTING, 'onEnterSetting');
    this.registerState(State.SHARE, 'onEnterShare');
    this.registerState(State.REWARD, 'onEnterReward');
    this.registerState(State.FINISH);
  }

  override onOpenDialogCompleted(): void {
    super.onOpenDialogCompleted();
    if (mgrConcert.getBadgeCount() > 0 && !mgrGuide.isGuiding()) this.#openWheel();
  }

  /** Nothing begins any more while it closes. */
  override update(dt: number): void {
    if (!this.bClosing) super.update(dt);
  }

  override onTouchButtonClose(event: TouchLike): void {
    if (!event.isClick() || this.bClosing) return;
    if (this.getState() === State.SINGING) {
      mgrSound.stopAll();
      mgrConcert.playBgSound();
    }
    this.closeDialog();
  }

  override onCloseDialogStart(): void {
    super.onCloseDialogStart();
    mgrStatics.statisOnStageEnd(VISIT, true);
    this.#next?.closeDialog(true);
    this.sendMsg('MSG_CLOSE_CONCERT_DIALOG');
  }

  override onDestroy(): void {
    super.onDestroy();
    this.#staff?.clear();
    this.#borrowed.giveAllBack();
    mgrStatics.statisOnStageEnd(STAGE, true, '退出演唱会主界面');
  }

  onTouchButtonRewardPreview(event: TouchLike): void {
    if (event.isClick()) this.#preview('vConcertAwardPreviewDialog');
  }
  onTouchButtonSongPreview(event: TouchLike): void {
    if (event.isClick()) this.#preview('vConcertSongsPreviewDialog');
  }

  /** Only until the song has to be paid for: later a preview would hide the show. */
  #preview(viewName: 'vConcertAwardPreviewDialog' | 'vConcertSongsPreviewDialog'): void {
    if (this.getState() < State.AD && mgrDirector.isOnTop(this)) mgrDirector.openDialog(viewName);
  }

  // ---- the notes ----

  #prepareKeys(): void {
    for (const id of KEY_IDS) {
      const button = this[`buttonKey${id}`];
      const pressed = this[`spriteKey${id}`].node;
      button.setSingleTouchGap(KEY_GAP);
      // the tone is its sound, the pressed look its movement
      button.setSoundEnable(false);
      button.setActionEnable(false);
      button.registerOnTouchCallback((event) => {
        if (event.name === 'began') pressed.active = true;
        if (event.name === 'ended' || event.name === 'cancelled') pressed.active = false;
        if (event.isClick()) this.clickKeyboard(id);
      });
    }
    for (let n = 1; n <= GUIDED_KEYS; n++) {
      const id = Tools.randomGotOneArrayData([...KEY_IDS])!;
      mgrGuide.registerGuideNode(`vConcertDialog.buttonKey${n}`, this[`buttonKey${id}`].node);
    }
    mgrGuide.registerGuideNode('vConcertDialog.buttonConfirm', this.buttonConfirm.node);
  }

  clickKeyboard(keyId: (typeof KEY_IDS)[number]): void {
    this.sendMsg('MSG_GUIDE_POINT', { id: `vConcertDialog.buttonKey${this.keyClickCount++}.click` });
    const { soundId, noteTexture } = mgrCfg.get('keyboard_db', keyId);
    if (soundId) mgrSound.play(soundId);
    if (this.selectedIds.length >= MAX_ATTR_LIMIT) {
      mgrTip.showMsgTip('最多弹5个音符哦~');
      return;
    }
    mgrVideoRecorder.tryStartRecordGameVideo();
    this.curSelIndex = keyId;
    const count = this.selectedIds.push(keyId);
    if (count === MAX_ATTR_LIMIT) {
      this.resultData = mgrConcert.finish(this.selectedIds);
      this.#praise(!!this.resultData);
      this.setNextState(State.CLICK_OK);
    }
    this.#staff.fly(count - 1, this[`buttonKey${keyId}`].node, noteTexture);
  }

  /** While the melody shines, a line of text says that it is a song. */
  #praise(bSong: boolean): void {
    this.labelAsk.node.active = !bSong;
    this.labelPraise.node.active = bSong;
  }

  onEnterInit(): void {
    this.nodeKeyboard.active = true;
    this.nodePreSing.active = this.nodeProps.active = this.nodeNotes.active = false;
    this.buttonConfirm.node.active = false;
    this.buttonRewardPreview.node.active = mgrConcert.hasWheel();
    this.buttonSongPreview.node.active = true;
    this.selectedIds = [];
    this.curSelIndex = 0;
    this.resultData = null;
    this.#praise(false);
    this.#staff.clear();
    mgrSound.play(SOUND.keys);
    this.setNextState(State.NEED_CLICK);
  }

  onEnterNeedClick(): void {
    this.nodeNotes.active = true;
  }

  /**
   * Once the melody has shone, it goes on by itself, but not beneath another dialog. In a tutorial the player confirms it by
   * a button.
   */
  onExecuteClickOk(): void {
    const bGuiding = mgrGuide.isGuiding();
    this.buttonConfirm.node.active = bGuiding;
    if (!bGuiding && this.#staff.bAllEffFinished && mgrDirector.isOnTop(this)) this.#askForPrice();
  }

  onTouchButtonConfirm(event: TouchLike): void {
    if (!event.isClick() || this.getState() !== State.CLICK_OK) return;
    this.sendMsg('MSG_GUIDE_POINT', { id: 'vConcertDialog.buttonConfirm.click' });
    this.#askForPrice();
  }

  /** Notes that have called no song cost nothing: the player tries again. */
  #askForPrice(): void {
    this.#staff.bAllEffFinished = false;
    this.buttonConfirm.node.active = false;
    this.setNextState(this.resultData ? State.AD : State.INIT);
    if (this.resultData) this.#next = mgrDirector.openDialog('vConcertAdDialog');
  }

  // ---- the show ----

  onEnterAd(): void {
    mgrSound.play(SOUND.price);
    this.#show.prepare();
  }

  onMsgConcertAdSuccess(): void {
    if (this.resultData) mgrConcert.setUnlockSongIds(this.resultData.songId);
    if (mgrConcert.hasWheel()) mgrConcert.addOwedDraws(1);
    this.setNextState(State.PRE_SING);
  }

  get #song(): Row<'songs_db'> | null {
    return this.resultData && (mgrCfg.get('songs_db', this.resultData.songId) ?? null);
  }

  onEnterPreSing(): void {
    if (!this.#song) return;
    // she has chosen a song, also when she leaves before its end
    mgrMainQuestTask.addConcertPosterEndCount();
    this.#show.reveal(this.#song, () => this.setNextState(State.SINGING));
  }

  onEnterSinging(): void {
    this.fingerTimer2 = Timer.callLater(
      HINT_WAIT,
      () => {
        this.#hint = this.#show.showHand(this.buttonFlower.node);
      },
      this,
    );
    this.#show.sing(this.#song!, () => this.setNextState(State.SETTING));
  }

  onExecuteSinging(): void {
    this.#show.keepTime();
  }

  onLeaveSinging(): void {
    mgrVideoRecorder.stopRecordGameVideo();
    this.#endHint();
  }

  #endHint(): void {
    this.fingerTimer2?.stop();
    this.#borrowed.giveBack(this.#hint);
    this.#hint = null;
  }

  onTouchButtonBalloon(event: TouchLike): void {
    if (!event.isClick()) return;
    this.#endHint();
    throwGift(this.progressBarBalloon, this.#borrowed, '47_gift_qiqiu', this.nodeBalloon);
  }
  onTouchButtonFlower(event: TouchLike): void {
    if (!event.isClick()) return;
    this.#endHint();
    throwGift(this.progressBarFlower, this.#borrowed, '47_gift_h', this.nodeFlower, { y: 50 });
  }
  onTouchButtonRibbon(event: TouchLike): void {
    if (!event.isClick()) return;
    this.#endHint();
    const look = { y: -80, scale: 0.8 };
    throwGift(this.progressBarRibbon, this.#borrowed, '47_gift_lh', this.nodeRibbon, look);
  }

  // ---- after it ----

  onEnterSetting(): void {
    this.#next = mgrDirector.openDialog('vConcertBgMusicSetttingDialog');
  }

  onEnterShare(): void {
    this.#next = mgrDirector.openDialog('vConcertVideoShareDialog');
  }

  #goToWheel(): void {
    if (mgrConcert.hasWheel()) this.setNextState(State.REWARD);
    else this.closeDialog();
  }

  /** The reward for sharing is on its way, and comes first. */
  onEnterReward(): void {
    Timer.callLoop(
      REWARD_TIME,
      (timer) => {
        if (!mgrTip.isAllGotItemTipDisplayed()) return;
        timer.stop();
        this.#openWheel();
      },
      this,
    );
  }

  #openWheel(): void {
    const fOnCloseCallBack = () => {
      // the player may have left meanwhile
      if (this.bClosing || !this.isValid) return;
      this.closeDialog(true);
      mgrDirector.openDialog('vConcertDialog', null, true);
    };
    this.#next = mgrDirector.openDialog('vConcertLotteryDialog', { fOnCloseCallBack });
  }
}
