/*
 * Runs a duel on screen. After the opening, each turn fills the sheet of parts, starts the clock
 * and lets the opponent choose behind a timer, while the player taps a part, borrows one or runs
 * out of time. Every outcome is handed to `duel`, which calls back into #reveal with both picks;
 * then both are dressed, the scores move and #endTurn starts the next turn or finishes. Much of
 * this happens with a delay, so steps that would carry the duel on first ask whether their turn
 * still lasts or the duel is over.
 */
import { call, delay, fadeIn, moveTo, sequence } from '#engine/action';
import type { Point } from '#engine/math';
import { CPartType } from '#game/Const';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrVideoRecorder } from '#game/manager/ad/mgrVideoRecorder';
import type { PvpData } from '#game/manager/contest/OfflineWeeklyRank';
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { nameFirst } from '#game/manager/core/player/nameFirst';
import { mgrCosmetic } from '#game/manager/dress/mgrCosmetic';
import { mgrStage } from '#game/manager/dress/mgrStage';
import {
  Duel,
  PER_TURN_TIME_WAIT_COUNT,
  PER_TURN_TIME_WAIT_COUNT_NO_PART,
  type Picks,
} from '#game/manager/duel/Duel';
import { drawEnemyParts, type PartsByType } from '#game/manager/duel/enemyParts';
import { mgrPkMirror } from '#game/manager/duel/mgrPkMirror';
import { duelLobbyName } from '#game/manager/duel/pkMirror/recordDuel';
import { beginnersBonus, type Totals } from '#game/manager/duel/totals';
import { mgrShop } from '#game/manager/shop/mgrShop';
import { showHead } from '#game/view/node/contest/showHead';
import { Borrowed } from '#game/view/node/core/Borrowed';
import { Timer } from '#zuframework/utils/Timer';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import type { AnimNode } from '#zuframework/view/node/AnimNode';
import { withPrefab } from '#zuframework/view/withPrefab';
import { afterUpload } from '../contest/afterUpload';
import { playCommentSound } from '../dress/room/commentSounds';
import { jumpPartIcon } from '../dress/room/flyPartIcon';
import type { PartIdDict } from '../dress/room/trialParts';
import { startPulse, stopPulse } from './pulse';
import { playEntrance, playOpening } from './room/opening';
import { PartSheet } from './room/PartSheet';
import { ScoreBar } from './room/ScoreBar';
import { Side } from './room/Side';
import { submit } from './room/submit';
import { TurnClock } from './room/TurnClock';
import { NAMELESS } from './vPkMirrorPreviewDialog';

interface RoomContext extends Context {
  target: PvpData;
  stageId?: number | string | null;
  /** What a duel of the season costs. */
  rmbCustAmount?: number | null;
  /** Parts that are neither listed nor offered. */
  banPartIds?: PartIdDict;
}

/**
 * Used when the context names no stage; as it is applied with `||`, a stageId of 0 or an empty
 * string also ends up here.
 */
const DEFAULT_STAGE_ID = 2003;
const START_DELAY = 0.3;
/** Seconds from the start of both parts' flights to the next turn. */
const DRESSING_TIME = 1.5;
/**
 * Bounds of the random pause before the opponent's choice. With no part to choose from she takes
 * the minimum.
 */
const ENEMY_PAUSE = { min: 1, max: 5 };
/**
 * Turn 0 reports 100405 and turn 8 reports 100413. Any later turn is held at 100413, because
 * 100414 and 100415 already stand for a won and a lost duel in the result dialog.
 */
const TURN_EVENTS = { first: 100405, last: 100413 };
/**
 * The video recording stops when this many turns are left, so the last ones are not in it.
 */
const RECORDED_UNTIL_LEFT = 3;

const BEAT = 0.1;
const SIGN_DROP = 60;
/** Measured in the doll's own units. */
const SPOTLIGHT = { id: '47_pk_gs', x: 50, y: 180, scale: 0.75 };

/**
 * A duel: turn by turn both girls choose a part of one kind and put it on. `duel` holds the rules, and makes sure that there
 * is only one end. This dialog shows what follows from them.
 */
export class vPkMirrorRoomDialog extends withPrefab(DialogBase, 'dialog/vPkMirrorRoomDialog') {
  declare context: RoomContext;
  /**
   * Fields declared with `null!` are filled in onResourceLoaded and must not be read before it.
   */
  stage: Row<'stage_db'> = null!;
  /** The kinds of clothes, one for each turn. */
  typeDatas: Row<'cosmetic_part_type_db'>[] = [];
  duel: Duel = null!;
  enemy: Side = null!;
  player: Side = null!;
  scores: ScoreBar = null!;
  sheet: PartSheet = null!;
  /**
   * Drawn once in #open for all turns. A kind without an entry counts as an empty list, and the
   * opponent then puts on nothing.
   */
  enemyPartType2PartDatasDict: PartsByType = {};
  lastPlayCommentSoundTime = 0;

  #clock: TurnClock = null!;
  readonly #borrowed = new Borrowed();
  #spotlight: AnimNode | null = null;
  /**
   * Height of the sign as the prefab has it. During a turn the sign hangs SIGN_DROP lower, and
   * #reveal brings it back up to here.
   */
  #signY = 0;
  /**
   * The question asked last, kept so that #finish can close it.
   */
  #question: DialogBase | null = null;

  override isShadowEnabled(): boolean {
    return false;
  }

  // ---- opening ----

  override onResourceLoaded(): void {
    this.fillCanvas();
    mgrStatics.statisCommonEvent(7503);
    this.stage = mgrCfg.get('stage_db', this.context.stageId || DEFAULT_STAGE_ID);
    const types = mgrCfg.getDbAndSortByField('cosmetic_part_type_db', 'listOrder');
    // Sorted by listOrder, so this is also the order of the turns; kinds with an order of zero or
    // less get no turn.
    this.typeDatas = types.filter(({ listOrder }) => listOrder > 0);
    this.duel = new Duel(
      this.typeDatas.map(({ id }) => id),
      (picks) => this.#reveal(picks),
    );
    this.enemy = new Side(this, 'Enemy');
    this.player = new Side(this, 'Player');
    this.scores = new ScoreBar(this);
    this.#clock = new TurnClock(this);
    this.#signY = this.nodePlayerType.y;
    // higher up it would lie on her shoes while the opponent is on the way
    this.nodePlayerType.y -= SIGN_DROP;
    this.buttonShare.node.active = false;
    this.buttonReset.node.active = true;
    this.enemy.holder.opacity = 0;
    this.enemy.shadow.active = this.player.shadow.active = false;
    this.enemy.undress();
    // Her shadow waits until the callback of undress, so that it does not lie on the floor without
    // her.
    this.player.undress(() => {
      this.player.shadow.active = true;
    });
    // Created after the clock: update() takes an existing sheet as the sign that the clock can be
    // stepped too.
    this.sheet = new PartSheet(this);
    this.later(START_DELAY, () => this.#open());
  }

  override onDestroy(): void {
    super.onDestroy();
    this.#borrowed.giveAllBack();
  }

  /** Runs a step later, counted by the frames, unless the room has closed by then. */
  later(seconds: number, step: () => void): void {
    this.runAction(sequence(delay(seconds), call(step)));
  }

  #open(): void {
    const { target } = this.context;
    this.registerListeners({ MSG_PVP_UPLOAD_SUCCESS: this.onMsgPvpUploadSuccess });
    // True until the player has won a duel; it is handed on to the drawing of the opponent's
    // parts.
    const bFirst = mgrPkMirror.getHistorySuccessedNum() <= 0;
    this.enemyPartType2PartDatasDict = drawEnemyParts(this.duel.types, target?.ownPartCount ?? 0, bFirst);
    this.labelPlayerName.string = mgrPlayer.getName() ?? '';
    this.labelEnemyName.string = target?.name || NAMELESS;
    showHead(this.spritePlayerHeadIcon, mgrPlayer.getHeadIconIndex());
    showHead(this.spriteEnemyHeadIcon, target?.params?.headIconIndex);
    mgrStage.addStageSubject(this.stage.id, this.nodeSubjectContent, 1, 8);
    mgrShop.showRouterTargetWithDialog(101, '主推_搭配界面');
    mgrStatics.statisOnStageStart(this.stage.id);
    this.scores.refresh();
    playOpening(this, () => {
      mgrGuide.registerGuideNode('vPkMirrorRoomDialog.nodeBackTime', this.nodeBackTime);
      const explain = () => this.sendMsg('MSG_GUIDE_POINT', { id: 'vPkMirrorRoomDialog.onLoadedInit' });
      mgrDirector.whenOnTop(this, explain);
      this.nodeMask.active = false;
      playEntrance(this, () => this.#beginTurn());
    });
  }

  // ---- a turn ----

  override update(dt: number): void {
    super.update(dt);
    // Frames can pass before the prefab has loaded, when there is neither a sheet nor a clock.
    if (!this.sheet) return;
    this.sheet.step();
    if (this.#clock.step(dt)) this.#onTimeout();
  }

  #beginTurn(): void {
    const { duel, enemy, player } = this;
    if (duel.bGameOver) return;
    // The sheet has to be filled first, as its answer decides which waiting time the turn gets:
    // the one with parts to offer or the one without.
    duel.begin(this.sheet.fillListPart() ? PER_TURN_TIME_WAIT_COUNT : PER_TURN_TIME_WAIT_COUNT_NO_PART);
    this.nodeEnemySelected.active = false;
    enemy.showWord();
    player.showWord();
    this.nodeMask.active = false;
    this.nodeEnemyMask.active = true;
    this.nodeEnemyMask.opacity = 0;
    this.nodeEnemyMask.runAction(fadeIn(0.2));
    enemy.lean(0.95, 10);
    player.lean(1.05, -10);
    this.sheet.slideIn();
    this.#moveSign(this.#signY - SIGN_DROP);
    this.#clock.begin();
    this.#showSpotlight();
    this.#letEnemyChoose();
  }

  #letEnemyChoose(): void {
    const { duel } = this;
    // The turn is remembered now because the choice comes later. If the turn has ended by then,
    // isTurn() fails and the late choice is dropped instead of counting for the next kind.
    const turn = duel.selectPartTypeIndex;
    const parts = this.enemyPartType2PartDatasDict[duel.selectedPartType!] ?? [];
    const pause = parts.length ? Tools.random(ENEMY_PAUSE.min, ENEMY_PAUSE.max) : ENEMY_PAUSE.min;
    const choose = () => {
      if (!duel.isTurn(turn)) return;
      const part = Tools.randomGotOneArrayData(parts);
      if (part) mgrCosmetic.preloadPartResources(part.id);
      this.nodeEnemySelected.active = true;
      stopPulse(this.enemy.sign, 0.1);
      duel.enemyChooses(turn, part?.id ?? null);
    };
    // a timer, not an action: neither a tutorial nor a video stops the opponent
    Timer.callLater(pause, choose, this);
  }

  #onTimeout(): void {
    const turn = this.duel.selectPartTypeIndex;
    // The mask goes up at once, while the miss is reported 0.3 seconds later with the turn noted
    // before the wait.
    this.nodeMask.active = true;
    mgrTip.showMsgTip('超时啦，切换对手选择');
    this.later(0.3, () => this.duel.miss(turn));
  }

  onClickPart(partId: number, iconPos: Point): void {
    const { duel } = this;
    if (!duel.isOpen || mgrAd.isAwaitingVideo()) return;
    // The order matters: the sheet's amount check comes before duel.choose(), so a part it stops
    // is not registered as a choice.
    if (this.sheet.onSelectPartAmountCheck(partId) || !duel.choose(partId)) return;
    const turn = duel.selectPartTypeIndex;
    mgrCosmetic.preloadPartResources(partId);
    this.sheet.putAway();
    this.#clock.hide();
    const sign = this.player.sign.toWorld({ x: 0, y: 0 });
    // The choice is already made; the flight of the icon only delays its landing. By then the turn
    // may be over, so its index travels along.
    jumpPartIcon(partId, iconPos, sign, this.nodeUIRoot, () => this.#landChoice(turn));
  }

  /** A part that was lent for a video becomes the player's choice, if the turn still lasts. */
  takeTrial(partId: number, turn: number): void {
    if (!this.duel.isTurn(turn) || !this.duel.choose(partId)) return;
    // A lent part has no icon to fly from the list, so it lands in the same call instead of after
    // a flight.
    this.duel.hold();
    this.#landChoice(turn);
  }

  #landChoice(turn: number): void {
    const { duel, player, enemy } = this;
    if (!duel.isTurn(turn)) return;
    this.#clock.calm();
    player.showPart(duel.selectedPartId);
    this.sheet.reloadListPart();
    // The pulse shows whom the turn is waiting for. It stops when the opponent's timer makes her
    // choice.
    if (!duel.bEnemySelected) startPulse(enemy.sign, BEAT);
    duel.land(turn);
  }

  // ---- both are dressed ----

  #reveal({ enemy: enemyPartId, player: playerPartId }: Picks): void {
    const { enemy, player } = this;
    this.#putAway();
    enemy.showPart(enemyPartId);
    this.nodeEnemySelected.active = false;
    this.nodeEnemyMask.active = false;
    enemy.lean(1, 0);
    // The steps are staggered: the player leans back at 0.2 seconds, the sign rises at 0.3 and
    // dressing starts at 0.4. With DRESSING_TIME of 1.5 on top, #endTurn comes about 1.9 seconds
    // after the reveal.
    this.later(0.2, () => player.lean(1, 0));
    this.later(0.3, () => this.#moveSign(this.#signY));
    this.later(0.4, () => this.#dressBoth(enemyPartId, playerPartId));
  }

  /** Nothing can be chosen now. */
  #putAway(): void {
    this.nodeMask.active = true;
    this.sheet.putAway();
    this.#clock.hide();
    this.#spotlight?.stop();
  }

  #dressBoth(enemyPartId: number | null, playerPartId: number | null): void {
    if (this.duel.bGameOver) return;
    // Taken before either part counts, as the beginner's bonus is worked out from these totals.
    const before = this.scores.refresh();
    if (enemyPartId) this.#dress(this.enemy, enemyPartId, () => 0);
    if (playerPartId)
      this.#dress(this.player, playerPartId, (points) => this.#bonus(playerPartId, points, before));
    if (!enemyPartId && !playerPartId) mgrTip.showMsgTip('本次都没有穿戴部件');
    // Runs even if neither side wears anything new, or the duel would stop here.
    this.later(DRESSING_TIME, () => this.#endTurn());
  }

  /**
   * Gives side.dress() a function that puts the part on when its flight lands and returns the
   * points gained. If the side was worth 1200 before and 1500 after, that is 300 plus the bonus,
   * even when the part alone scores more but has replaced another.
   */
  #dress(side: Side, partId: number, bonusFor: (points: number) => number): void {
    const land = (): number => {
      // after an early end only what is worn already counts
      if (this.duel.bGameOver) return 0;
      const before = this.scores.worthOf(side);
      side.wear(partId);
      playCommentSound(this, partId);
      this.sheet.reloadListPart();
      const points = Math.floor(mgrCosmetic.calcPartScore(this.stage.gradeIds ?? [], partId));
      // what it has taken the place of counts no more
      return this.scores.worthOf(side) - before + bonusFor(points);
    };
    side.dress(partId, land, () => this.scores.refresh());
  }

  /**
   * Extra points for shoes or socks, as long as the player has not won a duel; anything else gets
   * 0.
   */
  #bonus(partId: number, points: number, before: Totals): number {
    const type = mgrCfg.get('cosmetic_part_db', partId, 'type');
    if (type !== CPartType.SHOE && type !== CPartType.SOCK) return 0;
    if (mgrPkMirror.getHistorySuccessedNum() > 0) return 0;
    const bonus = beginnersBonus(before, points);
    // Clothes do not account for the bonus, so it is kept in the score bar as well. #dress reads
    // the new worth before it asks for the bonus, so this addition is not counted twice in the
    // points shown.
    this.scores.playOffsetScore += bonus;
    return bonus;
  }

  #endTurn(): void {
    const { duel } = this;
    if (duel.bGameOver) return;
    // Read before advance(), so the event belongs to the turn that has just ended.
    const event = TURN_EVENTS.first + duel.selectPartTypeIndex;
    mgrStatics.statisCommonEvent(Math.min(event, TURN_EVENTS.last));
    this.nodeMask.active = false;
    if (!duel.advance()) {
      this.#finish();
      return;
    }
    if (duel.turnsLeft === RECORDED_UNTIL_LEFT) mgrVideoRecorder.stopRecordGameVideo();
    this.#beginTurn();
  }

  #moveSign(y: number): void {
    this.nodePlayerType.runAction(moveTo(0.1, { x: this.nodePlayerType.x, y }));
  }

  #showSpotlight(): void {
    const { id, x, y, scale } = SPOTLIGHT;
    // Taken on the first turn and reused on later ones. If none can be had, the turn goes on
    // without it and the next turn tries again.
    if (!this.#spotlight) {
      this.#spotlight = this.#borrowed.take('animNode', id, this.player.holder, -1);
      if (!this.#spotlight) return;
      // The position is scaled along with the effect: 50 and 180 become 37.5 and 135.
      this.#spotlight.setPosition(x * scale, y * scale);
      this.#spotlight.scale = scale;
    }
    this.#spotlight.opacity = 255;
    this.#spotlight.play();
  }

  // ---- the end ----

  /** Ends the duel. A player without a name is asked for one first. */
  #finish(): void {
    // Reached from the last turn and from the submit button, so only the call that really ends the
    // duel goes on.
    if (!this.duel.end()) return;
    // an open question would stay below the result
    this.#question?.closeDialog();
    this.#putAway();
    this.later(0.5, () => nameFirst(this, () => submit(this)));
  }

  onTouchButtonSubmit(event: TouchLike): void {
    if (!event.isClick()) return;
    this.sendMsg('MSG_GUIDE_POINT', { id: 'vPkMirrorRoomDialog.buttonSubmit.click' });
    this.#finish();
  }

  #ask(question: string, yes: string, onYes: () => void): void {
    this.#question = mgrTip.ask({ question, yes, onYes });
  }

  /** Giving up costs nothing. */
  onTouchButtonBack(event: TouchLike): void {
    if (!event.isClick() || this.duel.bGameOver) return;
    this.#ask('退出视为认输，是否退出？', '退出', () => {
      // The duel may have ended while the question was open; then its result stands and giving up
      // does nothing.
      if (!this.duel.end()) return;
      mgrVideoRecorder.stopRecordGameVideo();
      mgrStatics.statisOnStageEnd(this.stage.id, false, '退出镜像换装');
      mgrDirector.warpDialogWithEffect(duelLobbyName(), { bFromGame: true });
    });
  }

  onTouchButtonReset(event: TouchLike): void {
    if (!event.isClick() || this.duel.bGameOver) return;
    this.#ask('要恢复默认装扮吗？', '恢复默认', () => {
      // Checked again, since the answer can come long after the tap.
      if (this.duel.bGameOver) return;
      this.player.undress();
      this.scores.refresh();
      // The list is built anew because what she wears has changed; without a kind in play there is
      // no list to build.
      if (this.duel.selectedPartType) this.sheet.fillListPart();
    });
  }

  onTouchButtonShare(event: TouchLike): void {
    if (event.isClick()) mgrTip.showMsgTip('功能开发中');
  }

  onMsgPvpUploadSuccess(): void {
    afterUpload(this.stage.id);
  }
}
