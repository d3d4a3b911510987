/*
 * Plays the duels, the town's games, the contest, the concert, the jigsaw and the pumpkin boxes on
 * her behalf. Most of the outcomes are drawn by the shared `Time` and then booked through the
 * game's managers, while gifts and the wheel go through real dialogs moved on by `advance`. The
 * public methods of `Games` share one pattern: give `false` when the game can't be played now,
 * otherwise spend time, settle the result and give `true`. `Player` relies on that answer to try
 * something else.
 */
import { Const, type CPartType } from '#game/Const';
import { GIFT_BOXES, GiftBoxes } from '#game/manager/activity/GiftBoxes';
import { hallowmas } from '#game/manager/activity/hallowmas';
import { mgrJigsaw } from '#game/manager/activity/mgrJigsaw';
import { E_PLAYER_BOX_STATE, mgrOfflinePvp } from '#game/manager/contest/mgrOfflinePvp';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { sAvatar } from '#game/manager/dress/sAvatar';
import { drawEnemyParts } from '#game/manager/duel/enemyParts';
import { mgrPkMirror } from '#game/manager/duel/mgrPkMirror';
import { recordDuel } from '#game/manager/duel/pkMirror/recordDuel';
import { isWon } from '#game/manager/duel/totals';
import { mgrAchievement } from '#game/manager/quest/mgrAchievement';
import { mgrMainQuestTask } from '#game/manager/quest/mgrMainQuestTask';
import { mgrShop } from '#game/manager/shop/mgrShop';
import { mgrSGameBox } from '#game/manager/smallgame/mgrSGameBox';
import type { SmallGameBuilding } from '#game/manager/smallgame/SmallGameBuilding';
import type { vPvpPkDialog } from '#game/view/dialog/contest/vPvpPkDialog';
import { advance } from '#harness/game';
import { CLICK } from '#harness/player';
import { bestOutfit, outfitOf, tabs, worth } from './dress';
import type { Kind } from './kinds';
import type { Time } from './Time';

/**
 * Seconds of her sitting that a duel takes; the two below do the same for a town game and a show.
 */
const DUEL_TIME = 110;
const GAME_TIME = 80;
const SHOW_TIME = 45;
const CONCERT_PRICE = 300;
const GIFT = 1;
const GIFTS_EACH = 3;
const BALLOONS = 5;

/** What she plays besides the boards and the stages. */
export class Games {
  constructor(
    readonly time: Time,
    readonly kind: Kind,
  ) {}

  // ---- duels ----

  async duel(): Promise<boolean> {
    if (mgrPkMirror.getJoinCount()[0] <= 0) return false;
    await this.time.pass(DUEL_TIME);
    const stage = mgrCfg.get('stage_db', mgrPkMirror.seasonSubjectStageId!);
    const types = tabs().map(({ id }) => id);
    // The other wardrobe is drawn by the number of parts that the target owns, or 0 when there is
    // no target.
    const wardrobe = drawEnemyParts(types, mgrPkMirror.getPkTarget()?.ownPartCount ?? 0);
    const enemy = new sAvatar();
    // One part per type; a type with nothing in the wardrobe adds nothing to the outfit.
    const chosen = types.flatMap((type) => this.time.pick(wardrobe[type as CPartType] ?? [])?.id ?? []);
    enemy.fillByPartIds(chosen, true);
    const player = outfitOf(stage.gradeIds, this.kind.looks, (parts) => this.time.pick(parts)!);
    // Both outfits are measured against the same grades of the stage, so the two totals can be
    // compared.
    const totals = { enemy: worth(stage.gradeIds, enemy), player: worth(stage.gradeIds, player) };
    mgrPkMirror.saveLastAvatar(player);
    recordDuel(stage.id, isWon(totals), player, 1);
    // The duel must be recorded before this, as the reward is asked for on its account. When none
    // is due, nothing is added.
    const { rewardData } = mgrPkMirror.canRewardStage() ? mgrPkMirror.tryRewardStage() : { rewardData: null };
    if (rewardData) mgrPlayer.addItemAmount(rewardData.itemId, rewardData.amount, '');
    return true;
  }

  // ---- the town ----

  async town(building: typeof SmallGameBuilding): Promise<boolean> {
    if (building.getCanPlayCount() <= 0) return false;
    const stageId = building.getStageId();
    const skill = building === mgrSGameBox ? this.kind.box : this.kind.gourd;
    // The ticket is gone whether she wins or loses.
    mgrPlayer.addItemAmount(building.traits.ticketItemId, -1, '');
    await this.time.pass(GAME_TIME);
    // Stages count from 1 and the skills from 0, so stage 3 uses `skill[2]`. The kind needs an
    // entry for each stage that can come up.
    const bWon = this.time.happens(skill[stageId - 1]!);
    building.finishStage(stageId, bWon);
    return true;
  }

  // ---- the contest ----

  /** A show in each free room; what is on air already stays there. */
  async goOnAir(): Promise<boolean> {
    mgrOfflinePvp.refreshBoxState();
    // Comes before the search, so that a room opened just now can already be found ready.
    await this.#unlockRooms();
    for (const index of [1, 2, 3, 4, 5, 6]) {
      // The first ready room gets the show and the method returns, so filling three rooms takes
      // three calls.
      if (mgrOfflinePvp.getBox(index)?.state !== E_PLAYER_BOX_STATE.ready) continue;
      await this.time.pass(SHOW_TIME);
      const subjectId = mgrOfflinePvp.getRandomSubjectId();
      const { name, stageId } = mgrCfg.get('pvp_offline_subject_db', subjectId);
      // The parts in use in the boxes are handed over, so that the choice can take them into
      // account.
      const outfit = bestOutfit(
        mgrCfg.get('stage_db', stageId).gradeIds,
        mgrOfflinePvp.getAllBoxUsedPartIdDict(),
      );
      mgrPlayer.addItemAmount(Const.ITEM_ID_TASK_LIVE_SUBMIT, 1, '');
      mgrMainQuestTask.addPvpListEndCount();
      mgrOfflinePvp.replacePlayerData(outfit.serializeToText(), outfit.calcWeight(), index, name);
      // Her data and the outfit of the room are stored before the show of that room starts.
      mgrOfflinePvp.setAvatarPartByIndex(index, outfit);
      mgrOfflinePvp.startBoxShow(index, outfit, name);
      return true;
    }
    return false;
  }

  async #unlockRooms(): Promise<void> {
    for (const [index, { bAd, unlockAchievementId }] of Object.entries(mgrCfg.getDb('pvp_avatar_box_db')!)) {
      if (mgrOfflinePvp.isBoxUnlocked(index)) continue;
      const bReached = unlockAchievementId && mgrAchievement.getAchievement(unlockAchievementId)?.state;
      // A reached achievement opens the room without a video. The video is tried only for rooms
      // that allow it, and one call may try several.
      if (bReached || (bAd && (await this.time.watch('video_unlock_pvp_position', 30))))
        mgrOfflinePvp.unlockBox(index);
    }
  }

  /** Gives lollipops to one contestant after another, and pops the balloons that come. */
  async sendGifts(): Promise<boolean> {
    if (mgrOfflinePvp.getLikeCount()[0] <= 0) return false;
    const room = mgrDirector.openDialog('vPvpPkDialog')!;
    await advance(6);
    // The cap of twelve ends the loop even if a click should not use up a like.
    for (let given = 0; mgrOfflinePvp.getLikeCount()[0] > 0 && given < 12; given++) {
      // She moves on before gifts 4, 7 and 10, so twelve gifts reach four contestants, three each.
      if (given && given % GIFTS_EACH === 0) {
        room.changePlayer();
        await advance(9);
      }
      room.gifts.click(GIFT);
      await advance(4);
      await this.#popBalloons(room);
      // Six seconds of the sitting go for each gift, 72 for the full dozen; balloons cost one
      // more.
      this.time.left -= 6;
    }
    room.closeDialog(true);
    await this.time.pass(1);
    return true;
  }

  async #popBalloons(room: vPvpPkDialog): Promise<void> {
    // An active lottery gets two seconds to bring out its balloons before they are counted.
    if (room.nodePvpLottery.active) await advance(2);
    const balloons = room.lottery?.lotteryStep1ItemArr ?? [];
    if (!balloons.length) return;
    // Calls the handler of the balloon directly; one without a handler is passed over.
    for (const balloon of balloons.slice(0, BALLOONS)) balloon.context.fOnClick?.(balloon);
    await advance(5);
    await this.time.pass(1);
    await advance(4);
  }

  // ---- concert, jigsaw and pumpkin boxes ----

  /** Pays for a song with a video, or with diamonds when there is nothing else to buy. */
  async concert(bRich = false): Promise<boolean> {
    // Diamonds are tried only when the caller says that she is rich. If that payment fails, the
    // video is still open to her.
    const bPaid = bRich && mgrShop.tryCostByItems([[Const.ITEM_ID_RMB, CONCERT_PRICE]], '');
    if (!bPaid && !(await this.time.watch('video_concert', 90))) return false;
    await this.time.pass(60);
    mgrMainQuestTask.addConcertPosterEndCount();
    // The wheel is used through the two methods of `WheelLike` alone, so the dialog's own type is
    // set aside.
    const wheel = mgrDirector.openDialog('vConcertLotteryDialog')! as unknown as WheelLike;
    await spin(wheel);
    return true;
  }

  async jigsaw(): Promise<boolean> {
    if (!mgrJigsaw.isOpEnabled() || mgrJigsaw.getRemaintCount() <= 0) return false;
    // The try is used up before the result is drawn, so a failed jigsaw counts too.
    mgrJigsaw.addRemaintCount(-1);
    await this.time.pass(80);
    if (this.time.happens(65)) mgrJigsaw.getReward();
    return true;
  }

  /** Each heart that is left opens a box. */
  async pumpkins(): Promise<boolean> {
    // The open jigsaw shuts the pumpkin boxes out, so of the two at most one can be played at a
    // time.
    if (mgrJigsaw.isOpEnabled() || !hallowmas.hasFreePlay()) return false;
    mgrPlayer.markJoinHallowmasGames();
    await this.time.pass(70);
    // Three hearts stand twice in the list, so an even draw gives them half the time.
    const hearts = this.time.pick([1, 2, 3, 3])!;
    // A video is worth it only if boxes would stay closed. With it she opens the whole row,
    // without it as many as she has hearts, from the front.
    const bVideo = hearts < GIFT_BOXES.length && (await this.time.watch('video_free_open_hallowmas_box', 50));
    const boxes = new GiftBoxes(hearts);
    for (const box of bVideo ? GIFT_BOXES : GIFT_BOXES.slice(0, hearts)) {
      const { reward } = boxes.open(box);
      mgrPlayer.addItemAmount(reward.itemId, reward.amount, '');
      // Ends the showing of this box before the next one is opened.
      boxes.endReveal();
    }
    return true;
  }
}

interface WheelLike {
  isReady(): boolean;
  onTouchButtonStart(event: { isClick(): boolean }): void;
}

/** Turns a wheel, and waits until it has paid and closed by itself. */
export const spin = async (wheel: WheelLike): Promise<void> => {
  for (let waited = 0; !wheel.isReady(); waited++) {
    // Gives up after 51 waits of 0.2, about 10 seconds, instead of hanging the run.
    if (waited > 50) throw new Error('the wheel never gets ready');
    await advance(0.2);
  }
  wheel.onTouchButtonStart(CLICK);
  await advance(6);
};
