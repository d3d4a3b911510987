/*
 * Leads the player through the end of a game as a chain of states: rewards and ranking are filled
 * in, the verdict is stamped on, and a share is offered. There the chain waits for the player. A
 * share result and the closing buttons all lead to receive(), which shows the rewards once and
 * then calls #goOn(). That opens the monster's dialog if there is a bonus, and afterwards the
 * finish state returns to the town.
 */
import { call, delay, fadeIn, parallel, scaleTo, sequence } from '#engine/action';
import type { Node } from '#engine/scene/Node';
import { mgrAdNative } from '#game/manager/ad/mgrAdNative';
import { mgrVideoRecorder } from '#game/manager/ad/mgrVideoRecorder';
import type { PvpData } from '#game/manager/contest/OfflineWeeklyRank';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { showGrantedItems } from '#game/manager/core/player/grantItems';
import { Winnings } from '#game/manager/core/player/Winnings';
import { mgrOfflineSGGame } from '#game/manager/smallgame/mgrOfflineSGGame';
import type { SmallGameStageResult } from '#game/manager/smallgame/settle';
import { Borrowed } from '#game/view/node/core/Borrowed';
import { addBoard } from '#game/view/node/smallgame/TownBoardRow';
import { vRankItemSGameResultItem } from '#game/view/node/smallgame/vRankItemSGameResultItem';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { FSMDialogBase } from '#zuframework/view/FSMDialogBase';
import type { ReuseList } from '#zuframework/view/list/ReuseList';
import type { Particle } from '#zuframework/view/node/Particle';
import { withPrefab } from '#zuframework/view/withPrefab';
import {
  canOfferVideo,
  canSharePicture,
  canShareVideo,
  isSharePaid,
  shareGame,
  showRefusalLater,
} from '../ad/shareGame';
import { showShareReward } from '../ad/showShareReward';

/**
 * The numbers are only names and not the order. The path is 1, 2, 3, 8, 4, 5, 6, 9 and then 7.
 */
const ST_INIT = 1;
const ST_FADE_IN = 2;
const ST_ADD_SCORE = 3;
const ST_RATING = 4;
const ST_REWARD = 5;
const ST_GIFT = 6;
const ST_FINISH = 7;
const ST_LIGHT = 8;
const ST_SHARE = 9;
/** Phases in which nothing happens, each with the one that follows. */
const PASSING: Record<number, number> = {
  [ST_ADD_SCORE]: ST_LIGHT,
  [ST_LIGHT]: ST_RATING,
  [ST_REWARD]: ST_GIFT,
  [ST_GIFT]: ST_SHARE,
};

/**
 * Slots count from 1 as in the node names, so slot n shows the reward at index n - 1.
 */
const SLOTS = [1, 2, 3] as const;
const SOUNDS_WON = [311, 312, 313];
const SOUNDS_LOST = [314, 315, 316];
/**
 * The verdict shrinks from three times its size to 1.3 within 0.15 seconds, then rests for 2
 * seconds before the next state.
 */
const STAMP = { from: 3, to: 1.3, time: 0.15, opacity: 127.5, rest: 2 };
const GLOW = { id: 'juese_lizi_glow', scale: 0.4 };
const BURST = { id: 'result_bao2', scale: 1.2 };
/**
 * Reported when the game's config row has no share point of its own.
 */
const SHARE_POINT = 5;
const SHARE_PLACE = '娃娃制作完成界面';
const NATIVE_AD = 'native_pkmirror_result_dialog';

/** The end of every small game. The player owns the rewards already; here they are shown. */
export class vSmallGameResultDialog extends withPrefab(FSMDialogBase, 'dialog/vSmallGameResultDialog') {
  declare context: SmallGameStageResult & Context;
  listRank: ReuseList<PvpData> = null!;
  particlePassed: Particle | null = null;
  readonly #borrowed = new Borrowed();
  readonly #prize = this.addComponent(Winnings);
  /**
   * Set by this dialog's share button. Until then, share results are ignored as belonging to
   * something else.
   */
  #bShared = false;
  #bReceived = false;
  /** She has seen the rewards. */
  #bRewarded = false;
  /**
   * Keeps the finish state from opening the town more than once.
   */
  #bLeaving = false;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    // No way out is shown until the share state picks the buttons that fit.
    for (const { node } of [this.buttonClose, this.buttonVideoShareClose, this.buttonReceive])
      node.active = false;
    this.nodeShare.active = this.nodeExpProgress.active = false;
    mgrVideoRecorder.stopRecordGameVideo();
    mgrTip.addHudJumpGameNode(this.nodeJumpGame);
    this.nodeJumpGame.opacity = 0;
    showShareReward(this);
    this.listRank = addBoard(this.nodeList, () => new vRankItemSGameResultItem());
    // Comes after the list is built, because this starts the first state, which fills the list.
    this.#registerStates();
    const onShared = ({ bSuccessful }: { bSuccessful: boolean }) => this.#onShared(bSuccessful);
    this.registerListeners({ MSG_SDK_SHARE_RESULT: onShared, MSG_SDK_SHARE_VIDEO_RESULT: onShared });
  }

  override onDestroy(): void {
    // The borrowed particles go back before the base class takes the dialog down.
    this.#borrowed.giveAllBack();
    super.onDestroy();
  }

  #registerStates(): void {
    this.registerState(ST_INIT, 'onEnterInit');
    this.registerState(ST_FADE_IN, 'onEnterFadeIn');
    // Object keys are strings, so '3' has to become the number 3 again to match the state.
    for (const state of Object.keys(PASSING)) this.registerState(Number(state), 'onEnterPassing');
    this.registerState(ST_RATING, 'onEnterRating');
    this.registerState(ST_SHARE, 'onEnterShare');
    // Has no enter step. Its handler is an execute step, so it can keep waiting for open reward
    // tips.
    this.registerState(ST_FINISH, null, 'onExecuteFinish');
    this.setNextState(ST_INIT);
  }
  onEnterPassing(): void {
    this.setNextState(PASSING[this.getState()]!);
  }

  // ---- what came of it ----

  onEnterInit(): void {
    for (const n of SLOTS) {
      const reward = this.context.rewards[n - 1];
      this[`nodeRewardItem${n}`].active = !!reward;
      if (!reward) continue;
      const { itemId, amount } = reward;
      this[`spriteRewardItem${n}`].loadSpriteFrameAndKeepSize(mgrPlayer.getIcon(itemId));
      // A single item shows just its icon, without a number.
      this[`labelRewardItemAmount${n}`].string = amount > 1 ? mgrPlayer.getFineAmountStr(amount) : '';
    }
    mgrOfflineSGGame.updatePlayerSGGame();
    const rank = mgrOfflineSGGame.getPlayerData()?.rank ?? 1;
    const rows = mgrOfflineSGGame.getStoreResultData(rank);
    this.listRank.setDatas(rows);
    // Starts one row above the player: with rank 5 the list jumps to the first row of rank 4 or
    // more. With rank 1 it is simply the first row.
    this.listRank.jumpToIndex(rows.findIndex((row) => row.rank >= rank - 1));
    this.setNextState(ST_FADE_IN);
  }

  onEnterFadeIn(): void {
    this.nodeJumpGame.runAction(sequence(delay(0.5), fadeIn(0.5)));
    // The fade isn't waited for; the next states run while the node is still appearing.
    this.setNextState(ST_ADD_SCORE);
  }

  onEnterRating(): void {
    const { nodeResult, nodeSuccessResult, nodeFaildResult } = this;
    const { bSuccess } = this.context;
    nodeResult.active = true;
    nodeSuccessResult.active = bSuccess;
    nodeFaildResult.active = !bSuccess;
    if (bSuccess) this.particlePassed = this.#addParticle(GLOW, nodeSuccessResult);
    // Size and opacity are set before the action starts, since it runs from the current values to
    // the final ones.
    nodeResult.scale = STAMP.from;
    nodeResult.opacity = STAMP.opacity;
    nodeResult.runAction(
      sequence(
        parallel(scaleTo(STAMP.time, STAMP.to), fadeIn(STAMP.time)),
        call(() => {
          // The burst removes itself when it has played, while the glow of a win stays.
          this.#addParticle(BURST, nodeResult)?.setAutoRemoveOnFinish(true);
          mgrSound.play(Tools.randomGotOneArrayData(bSuccess ? SOUNDS_WON : SOUNDS_LOST)!);
        }),
        delay(STAMP.rest),
        call(() => this.setNextState(ST_REWARD)),
      ),
    );
  }

  /** Shows an effect behind the words. */
  #addParticle({ id, scale }: typeof GLOW, parent: Node): Particle | null {
    // The order of -1 puts the effect below its siblings. The result can be null, so callers must
    // do without the effect.
    const particle = this.#borrowed.take('particle', id, parent, -1);
    if (particle) particle.scale = scale;
    return particle;
  }

  // ---- the share ----

  onEnterShare(): void {
    const bVideo = canOfferVideo();
    // With nothing to share, the receive button is the only way on.
    if (!bVideo && !canSharePicture()) {
      const { node } = this.buttonReceive;
      node.active = true;
      node.opacity = 0;
      node.runAction(fadeIn(0.1));
      return;
    }
    this.nodeRewardDesc.active = isSharePaid(bVideo);
    this.nodeShare.active = this.buttonShare.node.active = true;
    this.nodeShare.runAction(sequence(scaleTo(0.15, 1.3), scaleTo(0.15, 1)));
    this.labelButtonShare.string = bVideo ? '录屏分享' : '分享';
    // With a picture the player can close at once. With a video, the button for refusing is left
    // to showRefusalLater().
    this.buttonClose.node.active = !bVideo;
    if (bVideo) showRefusalLater(this, this.buttonVideoShareClose);
  }

  onTouchButtonShare(event: TouchLike): void {
    if (!event.isClick()) return;
    // Asked again at the tap, because what could be shared when the button appeared may no longer
    // be possible. In that case the dialog goes straight to its finish.
    const bVideo = canShareVideo();
    if (!bVideo && !canSharePicture()) {
      this.setNextState(ST_FINISH);
      return;
    }
    // Set before the share begins, so that even an immediate answer is accepted.
    this.#bShared = true;
    // Shrunk to nothing while the share is running; #onShared() brings it back if the share fails.
    this.nodeShare.scale = 0;
    const game = mgrCfg.get('game_store_show_db', this.context.gameId);
    if (game) mgrStatics.statisCommonEvent(mgrStatics.SHARED, [game.sharePointId || SHARE_POINT]);
    shareGame(bVideo, SHARE_PLACE);
  }

  #onShared(bSuccessful: boolean): void {
    if (!this.#bShared || !this.isValid) return;
    if (bSuccessful) this.nodeShare.active = false;
    else this.nodeShare.scale = 1;
    // A failed share goes on as well, so the player gets to the rewards either way.
    this.receive();
  }

  // ---- the ways on ----

  onTouchButtonReceive(event: TouchLike): void {
    if (!event.isClick()) return;
    // The first tap shows the rewards. Later taps do nothing while these are on their way, and
    // continue only once #goOn() has run without the state having moved on.
    if (!this.#bReceived) this.receive();
    // the monster's dialog could not be loaded
    else if (this.#bRewarded && this.getState() === ST_SHARE) this.#goOn();
  }
  override onTouchButtonClose(event: TouchLike): void {
    this.onTouchButtonReceive(event);
  }
  onTouchButtonVideoShareClose(event: TouchLike): void {
    this.onTouchButtonReceive(event);
  }
  onTouchButtonGoNative(event: TouchLike): void {
    if (event.isClick()) mgrAdNative.clickNative(NATIVE_AD);
  }

  /**
   * Once: a late answer to a share must not bring the rewards again. They stand here already, so they only get their pop-ups
   * where a video offers more.
   */
  receive(): void {
    if (this.#bReceived) return;
    this.#bReceived = true;
    const { rewards } = this.context;
    const onEnd = () => mgrDirector.whenOnTop(this, () => this.#goOn());
    // The rewards fly from where their slots stand on the screen at this moment.
    const places = SLOTS.map((n) => this[`nodeRewardItem${n}`].toWorld());
    // drawn once: another draw might not offer it
    const externalAdGotAmount = mgrPlayer.tryGotAdGotExternalAmount();
    // An amount means that a video can add something, which needs the pop-ups. Otherwise the
    // rewards just fly, and both ways end in onEnd.
    if (externalAdGotAmount) showGrantedItems(rewards, { externalAdGotAmount, onEnd });
    // the reward for a share may still lie above
    else mgrDirector.whenOnTop(this, () => this.#prize.fly(rewards, null, places, onEnd));
  }

  #goOn(): void {
    if (this.bClosing) return;
    // Set before the monster's dialog is requested, so a tap can try again if it doesn't open.
    this.#bRewarded = true;
    const { monRewardItemId: itemId, monRewardItemAmount: amount, monHits: hits } = this.context;
    const fOnDialogClose = () => this.setNextState(ST_FINISH);
    // The bonus needs both an item and an amount above zero. Without them the closing callback is
    // called directly, and the finish follows at once.
    if (itemId && amount)
      mgrDirector.warpDialogWithSmallEffect('vSmallGameResultOpenBoxDialog', {
        itemId,
        amount,
        hits,
        fOnDialogClose,
      });
    else fOnDialogClose();
  }

  onExecuteFinish(): void {
    // going to the town closes every dialog, also a reward that the player hasn't seen yet
    if (this.#bLeaving || !mgrTip.isAllGotItemTipDisplayed()) return;
    // The finish state is executed repeatedly, so this has to be set before the change to the town
    // is requested.
    this.#bLeaving = true;
    mgrDirector.warpDialogWithEffect('vSmallGameMainDialog', { gameId: this.context.gameId });
  }
}
