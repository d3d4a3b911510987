/*
 * Shows the houses of the small games with their levels and stores, along with the player's wins
 * and rank, and leads on to the previews, the rank list or home. Loading prepares the title bar
 * and the task tip, but `#setUp` waits until the dialog has opened and the player has a name. From
 * then on a timer redraws the stores every second, and a tap on a bubble collects gold from that
 * game's building. Building data is fetched by game id, and the same id picks the matching labels,
 * bars and bubbles.
 */
import { call, delay, ease, fadeIn, moveBy, moveTo, repeatForever, scaleTo, sequence } from '#engine/action';
import { Const, QuestState } from '#game/Const';
import { mgrVideoRecorder } from '#game/manager/ad/mgrVideoRecorder';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { gameIdEnum } from '#game/manager/smallgame/gameIdEnum';
import { mgrOfflineSGGame } from '#game/manager/smallgame/mgrOfflineSGGame';
import { mgrSGameBox } from '#game/manager/smallgame/mgrSGameBox';
import { mgrSGameStore } from '#game/manager/smallgame/mgrSGameStore';
import { mgrSmallGameTask } from '#game/manager/smallgame/mgrSmallGameTask';
import type { SmallGameBuilding } from '#game/manager/smallgame/SmallGameBuilding';
import { Borrowed } from '#game/view/node/core/Borrowed';
import { vCommonTitleBar } from '#game/view/node/main/vCommonTitleBar';
import { Timer } from '#zuframework/utils/Timer';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

export { gameIdEnum } from '#game/manager/smallgame/gameIdEnum';

interface TownContext extends Context {
  /** The game whose building opens at once. */
  gameId?: gameIdEnum;
  /**
   * Closing the town then goes home and on to the daily quests.
   */
  bFromQuest?: boolean;
}

const NAME = 'vSmallGameMainDialog';
/** The games that exist. The town has two more buildings. */
const GAMES = [gameIdEnum.gourd, gameIdEnum.box] as const;
/**
 * Placed in this order on `nodeSpine1` to `nodeSpine4`, so there can't be more than four.
 */
const DECORATIONS = ['cj_mini_chahu', 'cj_mini_denglong', 'cj_mini_yanchong', 'cj_mini_zhuzi'];
const MUSIC = 6;
const GREETINGS = [301, 302, 303];
const EVENT_ENTER = 100900;
const EVENT_RANK = 101055;
/**
 * This table and `PLACE_HOUSE` need an entry for each game in `GAMES`.
 */
const EVENT_GOLD = { [gameIdEnum.gourd]: 101053, [gameIdEnum.box]: 101054 };
const PLACE_TOWN = 12;
const PLACE_HOUSE = { [gameIdEnum.gourd]: 13, [gameIdEnum.box]: 14 };
/**
 * Tag of the action that runs while a collected bubble is away.
 */
const ACTION_COLLECTED = 1;
const FLOAT = 10;
/** The dot sits on the balloon, not in the corner around it. */
const ON_BALLOON = { x: -28, y: -6 };

/** The town of small games: its houses earn gold and lead to their games. */
export class vSmallGameMainDialog extends withPrefab(DialogBase, `dialog/${NAME}`, {
  CC_buttonBuildingGame3: 'onTouchButtonSoon',
  CC_buttonBuildingGame4: 'onTouchButtonSoon',
}) {
  declare context: TownContext;
  bInitCompleted = false;

  /**
   * Holds the borrowed decorations, which `onDestroy` has to give back.
   */
  readonly #borrowed = new Borrowed();

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    this.nodeTitleBar.addChild(
      vCommonTitleBar.with({ bHideRmb: true, bHideEnergy: true, bSetGoldNodePos: true }),
    );
    // Hidden until `#floatIn` brings it in.
    this.nodeRank.opacity = 0;
    mgrStatics.statisCommonEvent(EVENT_ENTER);
    mgrStatics.tryStartStatisSmallGameSysTime();
    // quests count a game only a moment after it has ended, so the list may be out of date
    mgrSmallGameTask.refreshTaskArr();
    // Created after the refresh above, so that the tip starts with the current list.
    this.nodeSmallGameTaskTip.addChild(mgrDirector.createView('vSmallGameTaskTip')!);
    mgrStatics.statisCommonEvent(mgrStatics.ENTERED, [PLACE_TOWN]);
    const { gameId } = this.context;
    if (gameId) this.#openBuilding(gameId);
  }

  override onOpenDialogCompleted(): void {
    super.onOpenDialogCompleted();
    // Without a name the player is asked for one first, and the set-up follows when that dialog
    // closes.
    if (mgrPlayer.getName()) this.#setUp();
    else mgrDirector.warpDialogWithSmallEffect('vInputNameDialog', { fOnDialogClose: () => this.#setUp() });
  }

  #setUp(): void {
    // The name dialog may close after the town has gone. A second run would also start another
    // timer and register everything twice.
    if (this.bInitCompleted || this.bClosing || !this.isValid) return;
    mgrSound.play(MUSIC);
    mgrVideoRecorder.tryStartRecordGameVideo();
    // No greeting is spoken while a tutorial is running.
    if (!mgrGuide.isGuiding()) mgrSound.play(Tools.randomGotOneArrayData(GREETINGS)!);
    this.nodeMask.active = false;
    for (const gameId of GAMES)
      this[`labelBuildingName${gameId}`].string = mgrCfg.get('game_store_show_db', gameId, 'name') ?? '';
    this.#showRank();
    this.registerListeners({ MSG_DAY_CHANGED: this.#showRank });
    // Drawn at once, as the timer's first call comes a second later.
    this.#showStores();
    Timer.callLoop(1, () => this.#showStores(), this);
    this.bInitCompleted = true;
    this.#floatIn();
    this.#decorate();
    // Both buttons are registered before the guide point is sent, so a tutorial that starts there
    // can find them.
    mgrGuide.registerGuideNode(`${NAME}.buttonBuildingGame2`, this.buttonBuildingGame2.node);
    mgrGuide.registerGuideNode(`${NAME}.buttonClose`, this.buttonClose.node);
    this.#guidePoint('onEnterTransitionFinish', {
      successCount: mgrSGameStore.getSuccessCount(),
      boxBuildingLv: mgrSGameBox.getCurrLv(),
    });
  }

  /**
   * Returns the class itself, not an instance: level, store and collection time are static. The id
   * must belong to a game that has a manager.
   */
  #building(gameId: gameIdEnum): typeof SmallGameBuilding {
    return mgrSGameStore.getClassManagerByGameId(gameId)!;
  }

  #guidePoint(id: string, more?: object): void {
    this.sendMsg('MSG_GUIDE_POINT', { id: `${NAME}.${id}`, ...more });
  }

  #showRank(): void {
    // Updated first, so that the wins and the rank read below are current.
    mgrOfflineSGGame.updatePlayerSGGame();
    const rank = mgrOfflineSGGame.getPlayerData()?.rank;
    this.labelSuccess.string = `胜场:${mgrOfflineSGGame.getPlayerSGGamePartCount()}`;
    // With a limit of 100, rank 100 is still shown as a number; rank 101, 0 or a missing rank
    // gives the text for unranked players.
    this.labelRank.string = rank && rank <= Const.MAX_RANK_ITEM_COUNT ? `排名:${rank}` : '未上榜';
  }

  /** Levels, too: a house may have been raised on its own screen, which lies over the town. */
  #showStores(): void {
    for (const gameId of GAMES) {
      const building = this.#building(gameId);
      this[`labelBuildingLv${gameId}`].string = `${building.getCurrLv()}`;
      this[`progressBarRewardGame${gameId}`].progress = building.getOutputProgress();
    }
  }

  /** The balloon comes from the right and then never rests. */
  #floatIn(): void {
    // The resting place is noted before the balloon is moved aside, by 288 on a width of 576.
    const { x, y } = this.nodeRank;
    this.nodeRank.x += mgrDirector.width / 2;
    // The three moves add up to 0, 10 - 20 + 10, so the balloon doesn't drift however often they
    // repeat.
    const float = repeatForever(
      sequence(
        moveBy(1, { x: 0, y: FLOAT }),
        moveBy(2, { x: 0, y: -2 * FLOAT }),
        moveBy(1, { x: 0, y: FLOAT }),
      ),
    );
    // The endless float begins only on arrival; alongside `moveTo`, both would change the position
    // at the same time.
    this.nodeRank.runAction(
      sequence(
        fadeIn(0.1),
        moveTo(0.6, { x, y }),
        call((node) => node.runAction(float)),
      ),
    );
  }

  #decorate(): void {
    const places = [this.nodeSpine1, this.nodeSpine2, this.nodeSpine3, this.nodeSpine4];
    for (const [i, name] of DECORATIONS.entries())
      this.#borrowed.take('spine', name, places[i]!)?.play('mov_1');
  }

  override update(): void {
    // Updates can come before the prefab is there, when `buttonRank` doesn't exist yet.
    if (!this.isResourceLoaded()) return;
    // Asked anew on each update, so the dot appears and goes with the achievement's state and
    // needs no message.
    const bClaimable = mgrSGameStore.getRankCurrentAchievement()?.state === QuestState.finished;
    mgrTip.setBadgeEnabled(this.buttonRank.node, bClaimable, ON_BALLOON.x, ON_BALLOON.y);
  }

  // ---- gold ----

  onTouchButtonRewardGame1(event: TouchLike): void {
    if (event.isClick()) this.#collect(gameIdEnum.gourd);
  }
  onTouchButtonRewardGame2(event: TouchLike): void {
    if (event.isClick()) this.#collect(gameIdEnum.box);
  }

  #collect(gameId: gameIdEnum): void {
    // Counts every tap on a bubble, even one that collects nothing.
    mgrStatics.statisCommonEvent(EVENT_GOLD[gameId]);
    const bubble = this[`nodeRewardGame${gameId}`];
    // The tagged action runs until the bubble is back at full size, so a tap in between can't
    // collect again.
    if (bubble.getActionByTag(ACTION_COLLECTED)) return;
    const amount = this.#building(gameId).receiveOutputCount();
    // The bar is redrawn even if nothing was received; the tip and the animation need an amount
    // above 0.
    this.#showStores();
    if (amount <= 0) return;
    const externalAdGotAmount = mgrPlayer.tryGotAdGotExternalAmount();
    mgrTip.addGotItemTip(Const.ITEM_ID_GOLD, amount, null, { externalAdGotAmount });
    // Shrinking, waiting 5 to 10 seconds and growing back take 5.6 to 10.6 seconds in all. The tag
    // on the returned action is what the check above looks for.
    bubble.runAction(
      sequence(scaleTo(0.3, 0), delay(Tools.random(5, 10)), scaleTo(0.3, 1).easing(ease.backOut())),
    ).tag = ACTION_COLLECTED;
  }

  // ---- ways on ----

  onTouchButtonBuildingGame1(event: TouchLike): void {
    if (event.isClick()) this.#enter(gameIdEnum.gourd);
  }
  onTouchButtonBuildingGame2(event: TouchLike): void {
    if (!event.isClick()) return;
    // Sent before the preview opens, so a tutorial waiting for this click hears of it first.
    this.#guidePoint('buttonBuildingGame2.click');
    this.#enter(gameIdEnum.box);
  }
  onTouchButtonSoon(event: TouchLike): void {
    if (event.isClick()) mgrTip.showMsgTip('敬请期待');
  }

  /**
   * Only taps on a house are counted as entering it; a building opened through `context.gameId`
   * goes straight to `#openBuilding`.
   */
  #enter(gameId: gameIdEnum): void {
    mgrStatics.statisCommonEvent(mgrStatics.ENTERED, [PLACE_HOUSE[gameId]]);
    this.#openBuilding(gameId);
  }
  #openBuilding(gameId: gameIdEnum): void {
    // `backSceneName` names the town as the place to return to.
    mgrDirector.warpDialogWithSmallEffect('vSmallGamePreviewDialog', { gameId, backSceneName: NAME });
  }

  onTouchButtonRank(event: TouchLike): void {
    if (!event.isClick()) return;
    mgrStatics.statisCommonEvent(EVENT_RANK);
    mgrDirector.warpDialogWithSmallEffect('vSmallGameRankDialog');
  }

  override onTouchButtonClose(event: TouchLike): void {
    if (!event.isClick()) return;
    this.#guidePoint('buttonClose.click');
    // Ends the time measurement that `onResourceLoaded` started.
    mgrStatics.tryEndStatisSmallGameSysTime();
    const { bFromQuest } = this.context;
    mgrDirector.goHome(bFromQuest ? { gotoNextDialogName: 'vDailyQuestDialog' } : null);
  }

  override onDestroy(): void {
    super.onDestroy();
    // The decorations are on loan, so they go back when the town is destroyed.
    this.#borrowed.giveAllBack();
  }
}
