/*
 * Shows how a season duel ended and moves through the states shared with `DuelResult`. The rating
 * is animated on timers, which then lead on to the rewards. These are paid one after another
 * through callbacks before the gift state follows. Every way out shown here, be it confirming,
 * giving up, sharing or the video, ends in the finish state, where the level is taken away and the
 * season's dialog opens. `bUseRelive` carries the outcome of the video to that state, so it has to
 * be set before the state changes.
 */
import { delay, fadeIn, fadeOut, moveTo, parallel, scaleTo, sequence } from '#engine/action';
import type { Node } from '#engine/scene/Node';
import { VideoOffer } from '#game/manager/ad/VideoOffer';
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { grantItems } from '#game/manager/core/player/grantItems';
import { mgrPkMirror, pkMirrorActivityAdEventIds } from '#game/manager/duel/mgrPkMirror';
import type { TouchLike } from '#zuframework/utils/Tools';
import { withPrefab } from '#zuframework/view/withPrefab';
import { canOfferVideo } from '../ad/shareGame';
import { DuelResult, ST_FINISH, ST_GIFT, ST_RATING, ST_REWARD } from './result/DuelResult';

/**
 * Higher levels share the last picture: level 9 loads `art_modal_7`.
 */
const MAX_PICTURE = 7;
/** Where the player falls to by losing: the first star of the second level. */
const FALL = { levelId: 2, star: 1 };
/** Places in the lists of rewards. */
const WON = 0;
/**
 * A loss reads the third entry of each reward list; this dialog does not read the second.
 */
const LOST = 2;
/** Seconds from the rating to the rewards, and to the buttons after a loss. */
const TIMES = {
  highest: { end: 3.55 },
  won: { end: 1.55 },
  falling: { end: 4.9, buttons: 3.1 },
  lost: { end: 1.8, buttons: 1 },
};
/**
 * Seconds that the stamp waits for the sign of the highest level. The sign's actions take 0.3 +
 * 0.1 + 1.1 + 0.3 = 1.8, so it has faded by then.
 */
const HIGHEST_TIME = 2;

/** The result of a season's duel. It pays the season's currency. A loss may cost the level, unless a video saves it. */
export class vPkMirrorActivityResultDialog extends withPrefab(
  DuelResult,
  'dialog/vPkMirrorActivityResultDialog',
) {
  readonly AD_RELIVE_ID = pkMirrorActivityAdEventIds.RE_LIVE;
  readonly NATIVE_AD_NAME = 'native_pkmirror_activity_result_dialog';
  protected readonly intAdEventId = 'int_pkmirror_activity_result_dialog';
  bCanRelive = false;
  bUseRelive = false;
  bShareVideo = false;

  /**
   * Both answers lead to the finish state. Only a paid video sets `bUseRelive` first, as
   * `onEnterFinish` reads it to decide whether the level is lost.
   */
  readonly #video = this.addComponent(VideoOffer, (video) => {
    video.adEventId = this.AD_RELIVE_ID;
    video.onPaid = () => {
      this.bUseRelive = true;
      this.setNextState(ST_FINISH);
    };
    video.onRefused = () => this.setNextState(ST_FINISH);
  });
  /**
   * Set by the first entry into the finish state and never cleared, so the level is lost and the
   * next dialog opened at most once.
   */
  #bLeaving = false;

  /**
   * Compares levels only: another star within the same level is no level-up and brings no extra
   * reward.
   */
  get bLvUp(): boolean {
    const { templateLvOld, templateLvNew } = this.context.result;
    return templateLvOld.level !== templateLvNew.level;
  }
  /** This loss costs the level, unless a video saves it. */
  get bFalling(): boolean {
    // Asked anew on each read, so layout, timing and finish agree only as long as the level stays
    // untouched until `onEnterFinish`.
    return !this.bWon && mgrPkMirror.isCanLevelFailDown();
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.bCanRelive = mgrPkMirror.isCanTriggerPkRelive();
    const { bWon, bFalling } = this;
    // A fall replaces the single badge with the row of old level, arrow and new level.
    this.nodeLevel.active = !bFalling;
    for (const node of [this.nodeLevelBefore, this.nodeArrow, this.nodeLevelAfter, this.nodeFailDownTip])
      node.active = bFalling;
    this.nodeFailTip.active = !bWon && !bFalling;
    this.buttonReLive.node.active = bFalling && this.bCanRelive;
    // The same button gives up the level when it is at stake, and otherwise merely confirms the
    // loss.
    this.labelButtonGiveUp.string = bFalling ? '放弃' : '确定';
    // inactive, as transparent buttons would still take touches
    this.nodeFailButtons.active = this.nodeConfirm.active = false;
  }

  override onEnterInit(): void {
    this.showBadge(true, mgrPkMirror.getCurLevelStarProcessNum());
    const level = Math.min(this.context.result.templateLvOld.level, MAX_PICTURE);
    this.spriteLevelBefore.loadSpriteFrame(`2d/ui/pkmirror/art_modal_${level}`);
    // Relies on `onResourceLoaded` having decided about this button; the offer counts as shown
    // only if a fall can be averted.
    if (this.buttonReLive.node.active) this.#video.report();
    super.onEnterInit();
  }

  // ---- the rating ----

  override onEnterRating(): void {
    const { bWon, bFalling } = this;
    const bHighest = bWon && mgrPkMirror.isReachMaxLevel();
    // The delay shifts the whole rating. At the highest level the stamp comes at 2, the badge at
    // 2.3 and the rewards at 2 + 1.55 = 3.55; an ordinary win has 0, 0.3 and 1.55.
    const stampTime = bHighest ? HIGHEST_TIME : 0;
    if (bHighest) this.#showHighest();
    this.later(stampTime, () => this.stamp(0));
    if (bFalling) this.#showFall();
    else this.later(stampTime + 0.3, () => this.#slideBadgeIn());
    const won = bHighest ? TIMES.highest : TIMES.won;
    const lost = bFalling ? TIMES.falling : TIMES.lost;
    // After a loss the buttons appear before the rewards begin, at 1 against 1.8 seconds, or at
    // 3.1 against 4.9 when falling. Whoever taps early is in another state by the time the rewards
    // would be paid.
    if (!bWon) this.later(lost.buttons, () => this.#fadeIn(this.nodeFailButtons));
    if (!bWon && !bFalling) this.later(0.6, () => this.#fadeIn(this.nodeFailTip));
    this.later(bWon ? won.end : lost.end, () => this.goOn(ST_RATING, ST_REWARD));
  }

  #fadeIn(node: Node): void {
    node.active = true;
    node.runAction(fadeIn(0.3));
  }

  #showHighest(): void {
    this.nodeMaxLevel.scale = 0.3;
    this.nodeMaxLevel.runAction(
      sequence(
        parallel(fadeIn(0.2), scaleTo(0.3, 1.1)),
        scaleTo(0.1, 1),
        delay(1.1),
        parallel(fadeOut(0.3), scaleTo(0.3, 1.3)),
      ),
    );
  }

  #slideBadgeIn(): void {
    // The place is read before the badge is moved one dialog width to the left, as it is also
    // where the slide ends.
    const { x, y } = this.nodeLevel;
    this.nodeLevel.x = x - this.width;
    this.nodeLevel.opacity = 255;
    this.nodeLevel.runAction(moveTo(0.4, { x, y }));
  }

  #showFall(): void {
    const steps = [this.nodeLevelBefore, this.nodeArrow, this.nodeLevelAfter, this.nodeFailDownTip];
    // The four nodes start to appear at 0.5, 1.1, 1.7 and 2.3 seconds, so the last is fully
    // visible at 2.6, before the buttons at 3.1.
    for (const [i, node] of steps.entries()) this.later(0.5 + 0.6 * i, () => this.#fadeIn(node));
  }

  // ---- rewards, one after another; whoever leaves misses the rest, but for the gold ----

  override onEnterReward(): void {
    const { templateLvNew } = this.context.result;
    // The row is that of the level after the duel, so a level-up pays the reward of the level just
    // reached.
    const row = mgrCfg.get('pkmirror_activity_reward_db', templateLvNew.level);
    // The check runs when the step is due, not when it is wrapped, since the player may have left
    // while a reward was on display.
    const next = (step: () => void) => () => {
      if (this.isValid && this.getState() === ST_REWARD) step();
    };
    // The chain is built from its end: the level-up reward calls `currency`, which calls `gold`,
    // which moves on to the gift state. Without a row both earlier steps are skipped and the gold
    // comes at once.
    const gold = next(() => this.showGold(() => this.goOn(ST_REWARD, ST_GIFT)));
    const currency = next(() => (row ? this.#payCurrency(row, gold) : gold()));
    if (!row || !this.bLvUp) currency();
    else {
      const reward = { itemId: row.upLevelRewardId, amount: row.upLevelRewardAmount };
      grantItems([reward], '镜像pk活动升阶奖励', { onEnd: currency });
    }
  }

  #payCurrency(row: Row<'pkmirror_activity_reward_db'>, onEnd: () => void): void {
    // One index serves all four lists, so they must be of matching order: a loss takes
    // `rewardIds[2]`, `rewardAmounts[2]` and the two entries for the video at 2.
    const n = this.bWon ? WON : LOST;
    const itemId = row.rewardIds[n];
    const amount = row.rewardAmounts[n];
    // Credited before the dialog opens, so the reward does not depend on how that dialog is
    // closed. Closing it only continues the chain.
    mgrPlayer.addItemAmount(itemId, amount, '镜像pk活动');
    mgrDirector.openDialog('vGotPkMirrorCurrencyDialog', {
      itemId,
      amount,
      adItemId: row.adRewardIds[n],
      adAmount: row.adRewardAmounts[n],
      bSuccess: this.bWon,
      fOnDialogClose: onEnd,
    });
  }

  // ---- the ways out ----

  override onEnterShare(): void {
    // Decides what the confirm button does later: open the share dialog first, or finish directly.
    this.bShareVideo = canOfferVideo();
    this.buttonConfirm.node.active = true;
    this.#fadeIn(this.bWon ? this.nodeConfirm : this.nodeFailButtons);
  }

  override onEnterFinish(): void {
    if (this.#bLeaving) return;
    this.#bLeaving = true;
    // The level is taken only here and not at the rating, as until now a video could still save
    // it. `bFalling` has to be read before the call changes the level.
    if (this.bFalling && !this.bUseRelive) mgrPkMirror.tryLoseLevelTo(FALL.levelId, FALL.star);
    mgrDirector.warpDialogWithEffect('vPkMirrorActivityDialog');
  }

  onTouchButtonConfirm(event: TouchLike): void {
    if (!event.isClick()) return;
    if (!this.bShareVideo) {
      this.setNextState(ST_FINISH);
      return;
    }
    const { enemyName, enemyPartIds, playerPartIds, result } = this.context;
    mgrDirector.warpDialogWithSmallEffect('vPkMirrorShareDialog', {
      enemyName,
      enemyPartIds,
      playerPartIds,
      level: result.templateLvNew.level,
      bLvUp: this.bLvUp,
      // This dialog may be gone by the time the share dialog closes, so it is checked before the
      // state changes.
      fOnDialogClose: () => this.isValid && this.setNextState(ST_FINISH),
    });
  }

  onTouchButtonGiveUp(event: TouchLike): void {
    // `bUseRelive` stays false on this way, so a fall that was at stake takes effect.
    if (event.isClick()) this.setNextState(ST_FINISH);
  }

  onTouchButtonReLive(event: TouchLike): void {
    if (!event.isClick()) return;
    if (!this.bCanRelive) {
      console.warn('vPkMirrorActivityResultDialog: there is no video to revive with');
      return;
    }
    // Nothing changes yet; the state moves on when `onPaid` or `onRefused` of the offer is called.
    this.#video.ask();
  }
}
