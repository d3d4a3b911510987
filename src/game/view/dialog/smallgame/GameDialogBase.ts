import { Widget } from '#engine/ui/Widget';
import { mgrVideoRecorder } from '#game/manager/ad/mgrVideoRecorder';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSound } from '#game/manager/core/mgrSound';
import type { gameIdEnum } from '#game/manager/smallgame/gameIdEnum';
import { mgrSGameStore } from '#game/manager/smallgame/mgrSGameStore';
import type { SmallGameBuilding } from '#game/manager/smallgame/SmallGameBuilding';
import type { SmallGameStageResult } from '#game/manager/smallgame/settle';
import type { DialogName } from '#game/registry';
import { showHead } from '#game/view/node/contest/showHead';
import type { TouchLike } from '#zuframework/utils/Tools';
import { zu } from '#zuframework/utils/zu';
import type { Context } from '#zuframework/view/Context';
import { FSMDialogBase } from '#zuframework/view/FSMDialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

declare global {
  interface Messages {
    MSG_SMALL_GAME_OVER: void;
  }
}

export interface GameContext extends Context {
  gameId: gameIdEnum;
  stageId: number;
  backSceneName?: DialogName;
}

export enum GameStatus {
  STATUS_INIT = 1,
  STATUS_BACK_COUNT = 2,
  STATUS_RUNNING = 3,
  STATUS_PAUSE = 4,
  STATUS_REWARD = 5,
  STATUS_GAME_OVER = 6,
}

const MUSIC = 5;
const RESULT = 'vSmallGameResultDialog';

/** What the games of the town have in common: their phases, the race against a rival, and an end that pays. */
export abstract class GameDialogBase extends withPrefab(FSMDialogBase, [
  'dialog/vSmallGameBoxDialog',
  'dialog/vSmallGameGourdDialog',
]) {
  declare context: GameContext;
  bInitCompleted = false;
  bGameOver = false;
  /** What the game has paid, once it is settled. */
  #result: SmallGameStageResult | null = null;
  /** The result has been shown, or the player has left without it. */
  #bResultDone = false;
  #bFaultTold = false;

  abstract readonly building: typeof SmallGameBuilding;
  /** The stage that is played, which need not be the one that was asked for. */
  abstract get stageId(): number;
  abstract get bSuccess(): boolean;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    Widget.updateTree(this);
    showHead(this.spritePlayerHead, mgrPlayer.getHeadIconIndex());
  }

  /** The game begins, which spends the ticket. */
  protected begin(): void {
    mgrSound.play(MUSIC);
    mgrVideoRecorder.tryStartRecordGameVideo();
    mgrSGameStore.beginGame(this.building.traits.ticketItemId);
  }

  protected registerStates(): void {
    const { STATUS_INIT, STATUS_BACK_COUNT, STATUS_RUNNING, STATUS_PAUSE, STATUS_REWARD, STATUS_GAME_OVER } =
      GameStatus;
    this.registerState(STATUS_INIT, 'onEnterInit');
    this.registerState(STATUS_BACK_COUNT, 'onEnterBackCount');
    this.registerState(STATUS_RUNNING, 'onEnterRunning', 'onExecuteRunning');
    this.registerState(STATUS_PAUSE);
    this.registerState(STATUS_REWARD, 'onEnterReward');
    this.registerState(STATUS_GAME_OVER, 'onEnterGameOver');
    this.setNextState(STATUS_INIT);
  }
  onEnterInit(): void {
    this.setNextState(GameStatus.STATUS_BACK_COUNT);
  }
  onEnterBackCount(): void {
    this.setNextState(GameStatus.STATUS_RUNNING);
  }
  onEnterRunning(): void {
    this.bGameOver = false;
  }
  onEnterReward(): void {
    this.setNextState(GameStatus.STATUS_GAME_OVER);
  }
  abstract onEnterGameOver(): void;

  get bRunning(): boolean {
    return this.getState() === GameStatus.STATUS_RUNNING;
  }

  override update(dt: number): void {
    super.update(dt);
    try {
      if (mgrDirector.isOnTop(this)) this.onEnterFrame(dt);
    } catch (error) {
      // only once, as it may happen again in every frame
      if (!this.#bFaultTold) console.error(`${this.name}.onEnterFrame:`, error);
      this.#bFaultTold = true;
    }
  }
  abstract onEnterFrame(dt: number): void;

  protected showProgress(player: number, enemy: number): void {
    this.progressBarPlayerHead.progress = player;
    this.progressBarEnemyHead.progress = enemy;
    this.labelProgressPlayer.string = zu.format('%s%%', Math.floor(100 * player));
    this.labelProgressEnemy.string = zu.format('%s%%', Math.floor(100 * enemy));
  }

  // ---- the end ----

  /** What was played counts from now on, also when the player doesn't wait for the result. */
  protected settle(): void {
    this.#result ??= this.building.finishStage(this.stageId, this.bSuccess);
    mgrSGameStore.endGame();
  }

  finishGame(): void {
    if (this.bGameOver) return;
    this.bGameOver = true;
    this.settle();
    this.setNextState(GameStatus.STATUS_GAME_OVER);
  }

  protected showResult(): void {
    if (!this.#result || this.#bResultDone) return;
    this.#bResultDone = true;
    // on a bad network the result may fail to open, and not every game has another way out
    const fOnDialogClose = () => {
      if (!this.bClosing) this.doClose();
    };
    mgrDirector.warpDialogWithSmallEffect(RESULT, { ...this.#result, fOnDialogClose });
    this.sendMsg('MSG_SMALL_GAME_OVER');
  }

  /** Not once the result is there: it leads on by itself. */
  override onTouchButtonClose(event: TouchLike): void {
    if (event.isClick() && !this.#bResultDone) this.doClose();
  }

  /** A player who leaves after the end sees the result first. */
  doClose(): void {
    if (this.#result && !this.#bResultDone) this.showResult();
    else if (this.context.backSceneName) mgrDirector.warpDialogWithEffect(this.context.backSceneName);
    else this.closeDialog();
  }

  override onCloseDialogStart(): void {
    super.onCloseDialogStart();
    mgrSGameStore.endGame();
    if (this.#result && !this.#bResultDone) this.sendMsg('MSG_SMALL_GAME_OVER');
    this.#bResultDone = true;
  }
}
