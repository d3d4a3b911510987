/*
 * Runs a live show as a state machine in which contestants come and go. Nothing moves until the
 * player has a name; then #init builds the helpers, registers states and listeners, and starts the
 * loop after START_DELAY. Each change passes through ST_OUT, which makes a fresh Turn that the
 * waiting and walking steps are tied to. bShowComment tells the rest of the class that a
 * contestant is presenting, #bNextOpen that her successor can still be swapped, and #bResultDue
 * keeps a gift's result for later. Gifts leave her on stage and only move the state on towards the
 * lottery.
 */
import { fadeIn, fadeOut, hide, sequence } from '#engine/action';
import { Node } from '#engine/scene/Node';
import { Widget } from '#engine/ui/Widget';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrBannerInt } from '#game/manager/ad/mgrBannerInt';
import { mgrVideoRecorder } from '#game/manager/ad/mgrVideoRecorder';
import { mgrOfflinePvp } from '#game/manager/contest/mgrOfflinePvp';
import type { PvpData } from '#game/manager/contest/OfflineWeeklyRank';
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrChannel } from '#game/manager/core/mgrChannel';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { nameFirst } from '#game/manager/core/player/nameFirst';
import { mgrStage } from '#game/manager/dress/mgrStage';
import { showHead } from '#game/view/node/contest/showHead';
import type { vPvpPkItemLeft } from '#game/view/node/contest/vPvpPkItemLeft';
import { Timer } from '#zuframework/utils/Timer';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import { zu } from '#zuframework/utils/zu';
import type { Context } from '#zuframework/view/Context';
import { FSMDialogBase } from '#zuframework/view/FSMDialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { offerRecording } from './offerRecording';
import { Comments } from './pk/Comments';
import { Gifts } from './pk/Gifts';
import { LiveStage } from './pk/LiveStage';
import { Lottery } from './pk/Lottery';
import { nextOutfit, ownOutfit, type PartIdsByType, partIdsByType } from './pk/nextOutfit';
import { Phrases } from './pk/Phrases';
import { Presenter } from './pk/Presenter';
import { playOpening } from './pk/playOpening';
import { showLikes } from './pk/showLikes';
import { Turn } from './pk/Turn';
import { Visitors } from './pk/Visitors';

interface PkContext extends Context {
  /** The contestant. The next one takes her place here. */
  playerData?: PvpData;
}

// each contestant: OUT (the one before leaves), WAIT, IN, CHOOSE (she presents herself)
// each gift meanwhile: CHOOSE_EFF (its effect runs), RESULT, REWARD (perhaps the lottery)
const ST_REQUEST_COMMON = 1;
const ST_WAIT = 2;
const ST_IN = 3;
const ST_CHOOSE = 4;
const ST_CHOOSE_EFF = 5;
const ST_RESULT = 6;
const ST_REWARD = 7;
const ST_OUT = 8;
const ST_NO_DATA = 9;

/**
 * Also the prefix of the guide points, and the name that the rank dialog is given for the way
 * back.
 */
const NAME = 'vPvpPkDialog';
const START_DELAY = 0.6;
const SOUND = { music: 7, welcome: 1501, enter: 153, leave: 155 };
const NEXT_DELAY = 0.6;
/** How a contestant changes behind the curtain. The first one only has to come out. */
const CHANGING = { first: { shakes: 1, time: 1 }, later: { shakes: 3, time: 4 } };
const RESULT_TIME = 0.5;
const FADE_TIME = 0.3;
const FREE_DRESS = '自由搭配';
const LOADING = '加载中....';
const NO_DATA = '数据不足，暂时无法点赞';

/**
 * The live room: contestants present themselves one after the other, viewers chat, and the player gives presents and wins
 * some.
 */
export class vPvpPkDialog extends withPrefab(FSMDialogBase, 'dialog/vPvpPkDialog', {
  CC_spriteCdShadow: Node,
}) {
  declare context: PkContext;

  /**
   * Fetched again for each contestant; prepareEnterIn takes its first entry only if the context
   * names nobody.
   */
  pkPlayerArr: PvpData[] = [];
  /** The last contestant; null before the first one. */
  lastPkPlayerData: { uid: string; humanPartIds: number[] } | null = null;
  humanPartType2IdsDict: PartIdsByType = {};
  /**
   * False until the first choice, which is made without NEXT_DELAY.
   */
  bEnteredWait = false;
  /**
   * False until the first entrance, which uses CHANGING.first.
   */
  bEnteredEnterIn = false;
  /**
   * A contestant presents herself. At other times a gift doesn't change the state, as that would stop the change of
   * contestants.
   */
  bShowComment = false;
  /** 0: no lottery; 1: balloons fly; 2: the rows of wishes, which only testers see. */
  lotteryUIShowingStep = 0;
  _remainTime = 0;

  /**
   * Made in onResourceLoaded; the helpers below follow in #init and are null until then.
   */
  gifts: Gifts = null!;
  comments: Comments = null!;
  lottery: Lottery | null = null;
  #stage: LiveStage | null = null;
  #visitors: Visitors = null!;
  #presenter: Presenter = null!;
  /**
   * Starts with a turn of its own, so that #endTurn has something to mark before the first ST_OUT.
   */
  #turn = new Turn(this);
  /** The next contestant has not been chosen yet. */
  #bNextOpen = false;
  /** A gift has been given, so the lottery may follow. */
  #bResultDue = false;
  #leaving: Timer | null = null;

  /**
   * Null until #init has built the stage.
   */
  get pkItemLeft(): vPvpPkItemLeft | null {
    return this.#stage?.item ?? null;
  }

  /**
   * guidePoint('buttonStart.click') sends the id 'vPvpPkDialog.buttonStart.click'. The fields of
   * `more` are spread last, so an `id` among them would replace it.
   */
  guidePoint(step: string, more?: object): void {
    this.sendMsg('MSG_GUIDE_POINT', { id: `${NAME}.${step}`, ...more });
  }

  // ---- opening ----

  override onLoad(): void {
    this.context.bDisableDialogShadow = true;
    super.onLoad();
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    mgrStatics.statisCommonEvent(mgrStatics.ENTERED, [2]);
    mgrStatics.statisCommonEvent(100304, [1]);
    const banner = mgrBannerInt.isBannerView(NAME) ? mgrAd.getBannerHeight() : 0;
    // A banner of 100 and a surplus of 30 give a bottom margin of 70; without a banner it is -30.
    this.nodeLayoutContent.getComponent(Widget)!.bottom = banner - mgrDirector.getBottomSurplusHeight();
    mgrVideoRecorder.startRecordGameVideo();
    this.gifts = new Gifts(this);
    // the panel rises in `playOpening`, once the player has a name
    this.nodeBottomPk.active = false;
  }

  override onOpenDialogCompleted(): void {
    // #init waits for the name, so until then #stage is null and update returns early.
    nameFirst(this, () => this.#init());
  }

  #init(): void {
    this.humanPartType2IdsDict = partIdsByType();
    this.#stage = new LiveStage(this);
    this.lottery = new Lottery(this);
    this.comments = new Comments(this);
    this.#visitors = new Visitors(this);
    this.#presenter = new Presenter(this);
    new Phrases(this);
    this.buttonRank.node.active = mgrChannel.isRankEnabled();
    mgrTip.addHudJumpGameNode(this.nodeJumpGame);
    this.gifts.fill();
    // The states must be known before the listeners and the timer below can call setNextState.
    this.#registerStates();
    this.registerListeners({
      MSG_DAY_CHANGED: () => this.gifts.onNewDay(),
      MSG_AD_VIDEO_VALID_COUNT_CHANGED: () => this.gifts.onVideosChanged(),
      MSG_PVP_LIKE_SUCCESS: this.onMsgPvpLikeSuccess,
      MSG_PVP_NO_DATA: () => this.setNextState(ST_NO_DATA),
      MSG_PVP_PLAYER_COUNT_CHANGED: this.onMsgPvpPlayerCountChanged,
      MSG_PVP_SUBJECT_CHANGED: this.refreshSubject,
    });
    Timer.callLater(START_DELAY, () => this.setNextState(ST_REQUEST_COMMON), this);
    mgrSound.play(SOUND.music);
    if (!mgrGuide.isGuiding()) mgrSound.play(SOUND.welcome);
    playOpening(this);
    this.buttonStart.node.active = false;
  }

  /**
   * Each state names its methods for entering, for each update and for leaving. The states that
   * put up a tip take it down through 'hideTip' as they are left. ST_CHOOSE_EFF has no methods, as
   * it only waits for onMsgPvpLikeSuccess or a change of contestants.
   */
  #registerStates(): void {
    this.registerState(ST_REQUEST_COMMON, 'onEnterRequestCommon', null, 'hideTip');
    this.registerState(ST_WAIT, 'onEnterWait', null, 'hideTip');
    this.registerState(ST_IN, 'onEnterIn');
    this.registerState(ST_CHOOSE, 'onEnterChoose');
    this.registerState(ST_CHOOSE_EFF);
    this.registerState(ST_RESULT, 'onEnterResult', 'onExecuteResult');
    this.registerState(ST_REWARD, 'onEnterReward');
    this.registerState(ST_OUT, 'onEnterOut');
    this.registerState(ST_NO_DATA, 'onEnterNoData', null, 'hideTip');
  }

  override update(dt: number): void {
    super.update(dt);
    if (!this.#stage) return;
    showLikes(this);
    // A lottery on show pauses the chat and the visitors, while the likes and the lottery itself
    // go on.
    if (this.bShowComment && !this.lotteryUIShowingStep) {
      this.comments.update();
      this.#visitors.update();
    }
    this.lottery?.update(dt);
  }

  // ---- one contestant after another ----

  /** Lets another contestant come. If the next one has not been chosen yet, a change is under way already. */
  changePlayer(): void {
    const { playerData: last } = this.context;
    // Two are asked for, so that one can remain if the last contestant is among them: from a and
    // b, with a on stage, b is left. If nobody is left, the last one comes again.
    const others = mgrOfflinePvp.getRandomPvpDatas(2).filter(({ uid }) => uid !== last?.uid);
    this.context.playerData = Tools.randomGotOneArrayData(others) ?? last;
    // The pick above has already replaced the one who is to come, so a second tap before she is
    // chosen neither restarts the walk nor opens another turn.
    if (this.#bNextOpen) return;
    this.#endTurn();
    this.setNextState(ST_OUT);
  }

  #endTurn(): void {
    // onEnterOut replaces the object afterwards, so whoever was handed the old one, as the
    // presenter was in `begin`, can see from it that the turn is over.
    this.#turn.isOver = true;
    this.bShowComment = false;
  }

  onEnterRequestCommon(): void {
    this.#showTip(LOADING);
    this.refreshSubject();
    this.setNextState(ST_OUT);
  }

  onEnterOut(): void {
    this.#endTurn();
    // Made after the old turn is marked and before the walk below, whose callback must belong to
    // the new turn.
    this.#turn = new Turn(this);
    this.#bNextOpen = true;
    const stage = this.#stage!;
    this.lottery!.hideHint();
    if (!stage.isContestantSeen) {
      this.setNextState(ST_WAIT);
      return;
    }
    mgrSound.play(SOUND.leave);
    stage.item.playMovs('mov_7');
    stage.walkOut(this.#turn.step(() => this.setNextState(ST_WAIT)));
    this.#presenter.hideBubble();
    for (const node of this.#contestantNodes()) {
      // A fade-in from onEnterChoose may still be running and would work against this fade-out.
      node.stopAllActions();
      node.runAction(sequence(fadeOut(FADE_TIME), hide()));
    }
  }

  /** Nodes that show only while a contestant is there. */
  #contestantNodes(): Node[] {
    return [this.nodePlayerLevelName, this.buttonRefresh.node];
  }

  /**
   * The first contestant is chosen at once, later ones after NEXT_DELAY. Until `choose` runs,
   * changePlayer can still swap the candidate; clearing #bNextOpen there closes that window before
   * prepareEnterIn reads her.
   */
  onEnterWait(): void {
    this.nodeAvatarHuman.opacity = 0;
    const choose = () => {
      this.bEnteredWait = true;
      this.fillPlayers(null, null);
      this.#showTip(LOADING);
      this.pkPlayerArr = mgrOfflinePvp.getPkList();
      this.#bNextOpen = false;
      this.prepareEnterIn();
    };
    if (this.bEnteredWait) this.#turn.later(NEXT_DELAY, choose);
    else choose();
  }

  /** Introduces the contestant, and dresses her behind the curtain. */
  prepareEnterIn(): void {
    // With an empty list nothing here moves on: the state stays ST_WAIT, with its loading tip,
    // until a message changes it.
    if (!this.pkPlayerArr.length) return;
    this.gifts.testVideoGift();
    // A contestant set by the opener or by changePlayer goes first. Otherwise the context gets a
    // copy of the list's entry, not the entry itself.
    this.context.playerData ??= zu.clone(this.pkPlayerArr[0]!);
    const { playerData: player } = this.context;
    const { name, params, score, subject, uid } = player;
    this.#presenter.say(talkOf(params)?.content);
    this.labelPlayerLevelName.string = mgrOfflinePvp.getShowLevelTemplate(score)?.name ?? '';
    this.labelPlayerName.string = name || '';
    this.labelTitle.string = subject || FREE_DRESS;
    showHead(this.spritePlayerHead, params.headIconIndex);
    // Must be read before fillPlayers overwrites it with the new contestant.
    const last = this.lastPkPlayerData;
    const next = last && nextOutfit(player, last.humanPartIds, this.humanPartType2IdsDict);
    // Her own outfit serves when nobody came before her or nextOutfit yields nothing.
    const outfit = next ?? ownOutfit(player);
    this.fillPlayers(uid, outfit.getUsedPartIds());
    this.setNextState(ST_IN);
  }

  fillPlayers(uid: string | null, partIds: number[] | null): void {
    // A null uid, as passed by onEnterWait, leaves the previous outfit in place, because
    // nextOutfit still needs it.
    if (uid) this.lastPkPlayerData = { uid, humanPartIds: partIds ?? [] };
    this.pkItemLeft?.fillByPlayer(uid, partIds, this.context.playerData?.name);
  }

  onEnterIn(): void {
    mgrSound.play(SOUND.enter);
    this.nodeAvatarBase.active = true;
    // The flag is read before it is set, so the first entrance takes one shake and 1 second, and
    // later ones three shakes and 4 seconds.
    const { shakes, time } = CHANGING[this.bEnteredEnterIn ? 'later' : 'first'];
    this.bEnteredEnterIn = true;
    const stage = this.#stage!;
    stage.shakeCurtain(shakes);
    this.#turn.later(time, () => {
      stage.item.playMovs(['mov_8', 'mov_1']);
      stage.walkIn(this.#turn.step(() => this.setNextState(ST_CHOOSE)));
    });
  }

  onEnterChoose(): void {
    this.#presenter.begin(this.#turn, talkOf(this.context.playerData!.params));
    for (const node of this.#contestantNodes()) {
      node.active = true;
      // The fade-out of onEnterOut ends in hide(), which would make the node vanish again if it
      // were still pending.
      node.stopAllActions();
      node.opacity = 0;
      node.runAction(fadeIn(FADE_TIME));
    }
    // From here on a gift changes the state at once, instead of only leaving its mark in
    // #bResultDue.
    this.bShowComment = true;
    // a gift was given while she changed
    if (this.#bResultDue) this.setNextState(ST_RESULT);
  }

  // ---- gifts ----

  requestServerPvpLike(uid: string, stars = 1): void {
    mgrOfflinePvp.like(uid, stars);
  }

  onGiftSent(): void {
    if (this.bShowComment) this.setNextState(ST_CHOOSE_EFF);
  }

  /**
   * The flag outlives a change of contestants: a like that succeeds behind the curtain is answered
   * in onEnterChoose. Several such likes share one result.
   */
  onMsgPvpLikeSuccess(): void {
    this.#bResultDue = true;
    if (this.bShowComment) this.setNextState(ST_RESULT);
  }

  onEnterResult(): void {
    this._remainTime = RESULT_TIME;
  }
  /**
   * Counts down by frame time: with steps of 0.2 the rest goes 0.3, 0.1, -0.1, and the third call
   * moves on.
   */
  onExecuteResult(dt: number): void {
    this._remainTime -= dt;
    if (this._remainTime <= 0) this.setNextState(ST_REWARD);
  }

  /**
   * Clearing the flag keeps the next contestant from starting with a result that has been dealt
   * with. The state then stays ST_REWARD until another gift or a change of contestants.
   */
  onEnterReward(): void {
    this.#bResultDue = false;
    this.lottery!.tryStart();
  }

  // ---- texts ----

  onEnterNoData(): void {
    this.#endTurn();
    // If this stayed true, changePlayer would take a change to be under way and return without
    // leaving this state.
    this.#bNextOpen = false;
    this.#showTip(NO_DATA);
  }

  #showTip(text: string): void {
    this.labelTip.node.active = true;
    this.labelTip.string = text;
  }
  hideTip(): void {
    this.labelTip.node.active = false;
  }

  /** Shows the subject of the season, until a contestant brings her own. */
  refreshSubject(): void {
    this.nodeSubjectContent.removeAllChildren();
    const { seasonSubjectId: id } = mgrOfflinePvp;
    // No season id gives the weekly title; an id without a name in the table gives FREE_DRESS.
    this.labelTitle.string = id ? mgrCfg.get('pvp_offline_subject_db', id)?.name || FREE_DRESS : '周比赛';
  }

  /**
   * Matters only in ST_NO_DATA, where a new player count lets the loop start over. update(0) runs
   * a pass at once, without letting time go by.
   */
  onMsgPvpPlayerCountChanged(): void {
    if (this.getState() !== ST_NO_DATA) return;
    this.setNextState(ST_REQUEST_COMMON);
    this.update(0);
  }

  // ---- buttons ----

  override onTouchButtonClose(event: TouchLike): void {
    // #leaving covers repeated taps: while the timer of an earlier one runs, no second offer is
    // made.
    if (!event.isClick() || this.lotteryUIShowingStep || this.#leaving?.isRunning()) return;
    const goToList = () => mgrDirector.warpDialogWithEffect('vPvpListDialog');
    this.#leaving = offerRecording(this, goToList, '主播很有趣，把欢乐分享给更多人吧');
  }

  onTouchButtonRank(event: TouchLike): void {
    if (!event.isClick()) return;
    if (!mgrOfflinePvp.getPvpDatas().length) {
      mgrTip.showMsgTip('暂无数据, 请参赛!!!');
      return;
    }
    mgrDirector.warpDialogWithEffect('vHudRankDialog', {
      backSceneName: NAME,
      backSceneContext: this.context,
    });
  }

  onTouchButtonRefresh(event: TouchLike): void {
    if (event.isClick()) this.changePlayer();
  }

  onTouchButtonChange(event: TouchLike): void {
    if (!event.isClick()) return;
    this.gifts.showPanel(false);
    this.changePlayer();
  }

  onTouchButtonStart(event: TouchLike): void {
    if (!event.isClick()) return;
    this.guidePoint('buttonStart.click');
    mgrStatics.statisCommonEvent(7010);
    mgrStage.beginPvp({});
  }

  onTouchButtonCloseTips(event: TouchLike): void {
    if (event.isClick()) this.lottery?.hideHint();
  }

  // ---- only testers ask for these ----

  addChooseEffect(node: Node): void {
    for (const id of ['result_bao1', 'result_bao2']) mgrTip.playParticleIn(node, id);
  }

  onClickCollectionItem(partId: number): void {
    mgrTip.showItemDetailDialog(partId, 1, { bCanBuy: false });
  }

  // ---- the end ----

  override onDestroy(): void {
    // Both are still null if the dialog goes before #init has run.
    this.lottery?.clear();
    this.#stage?.clear();
    super.onDestroy();
  }
}

/**
 * An index of 0 or none selects row 1. The result can still be null, and callers must allow for
 * that.
 */
const talkOf = ({ selfTalkStrIndex }: PvpData['params']): Row<'pvp_offline_show_talk_db'> | null =>
  mgrCfg.get('pvp_offline_show_talk_db', selfTalkStrIndex || 1);
