/*
 * Plays the part of a girl who collects what the game owes her, by calling the managers directly
 * where she would tap a button. The managers keep what is claimed and what is due; the class
 * itself holds nothing but the shared Time, which it charges for taps and videos. A claim is asked
 * from its manager first and then either credited through grant or paid by the manager itself.
 * takeAll runs the claims in a fixed order, and since Time caps the videos of a day, an early
 * claim can use up the video that would have doubled a later one.
 */
import { Const, QuestState, SignState } from '#game/Const';
import { mgrOfflineCollection } from '#game/manager/contest/mgrOfflineCollection';
import { E_PLAYER_BOX_STATE, mgrOfflinePvp } from '#game/manager/contest/mgrOfflinePvp';
import { mgrCfg, type Row, type TableName } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { type ItemId, mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrPkMirror } from '#game/manager/duel/mgrPkMirror';
import { mgrInnerCdk } from '#game/manager/main/mgrInnerCdk';
import { mgrCollection } from '#game/manager/merge/mgrCollection';
import { mgrMerge } from '#game/manager/merge/mgrMerge';
import { mgrAchievement } from '#game/manager/quest/mgrAchievement';
import { mgrCardLottery } from '#game/manager/quest/mgrCardLottery';
import { mgrDailyQuest } from '#game/manager/quest/mgrDailyQuest';
import { mgrLotteryQuest } from '#game/manager/quest/mgrLotteryQuest';
import { mgrMainQuestTask } from '#game/manager/quest/mgrMainQuestTask';
import { mgrOpNcov } from '#game/manager/quest/mgrOpNcov';
import { mgrSign } from '#game/manager/quest/mgrSign';
import { mgrOfflineSGGame } from '#game/manager/smallgame/mgrOfflineSGGame';
import { mgrSGameStore } from '#game/manager/smallgame/mgrSGameStore';
import { spin } from './Games';
import type { Time } from './Time';

/**
 * Seconds that a tap costs her sitting.
 */
const TAP = 5;
const OFFLINE_TIMES = 3;
/** The place of the suit card that begins with a code word. */
const CODE_CARD = 2;
/**
 * Boards that answer the same two questions about last week's reward, so that takeRanks can treat
 * them alike.
 */
const RANKS = [mgrOfflinePvp, mgrPkMirror, mgrOfflineCollection, mgrOfflineSGGame];

/**
 * Each pair is an item and its amount, and the factor applies to every pair: gold of 100 with
 * `times` 3 adds 300.
 */
const grant = (items: readonly (readonly [ItemId, number])[], times = 1): void => {
  for (const [itemId, amount] of items) mgrPlayer.addItemAmount(itemId, amount * times, '');
};
/**
 * A table that isn't loaded counts as empty. The rows keep the key order of the table, and sayCode
 * depends on it when it takes a row by its position.
 */
const rows = <T extends TableName>(table: T): Row<T>[] => Object.values(mgrCfg.allDbs[table] ?? {});

/** Wherever a dot calls her, she takes what is there. */
export class Rewards {
  constructor(readonly time: Time) {}

  /** Takes the gold that was earned while she was away. */
  async welcome(): Promise<void> {
    await this.time.pass(1);
    // the main screen has opened its card, which nobody taps here
    mgrMerge.returnOfflineReward();
    const waiting = mgrMerge.tryGetOfflineRewardData();
    if (!waiting) return;
    // The video decides about the factor alone: a waiting amount of 1000 pays 3000 with it and
    // 1000 without, and in both cases the reward is marked as paid.
    const times = (await this.time.watch('video_offline_dobule_reward', 75)) ? OFFLINE_TIMES : 1;
    mgrMerge.markOfflineRewardPaid(waiting);
    grant([[Const.ITEM_ID_GOLD, waiting.amount]], times);
  }

  async takeAll(): Promise<void> {
    await this.#sign();
    this.#takeNotices();
    this.#takeQuest();
    await this.#takeTasks();
    this.#takeGoals();
    this.#takeShows();
    await this.#takeRanks();
    for (const id of Object.keys(mgrCfg.getDb('collection_item_level_db')!)) mgrCollection.upgrade(id);
    for (const { id } of rows('suit_db')) {
      // tryRewardSuit is asked only for a suit that has something to claim; the null item makes
      // the others fall through without a grant.
      const { itemId, amount } = mgrPlayer.hasSuitCanRewardBySuitId(id)
        ? mgrPlayer.tryRewardSuit(id)
        : { itemId: null, amount: 0 };
      if (itemId) grant([[itemId, amount!]]);
    }
    mgrOpNcov.tryReceive();
    await this.time.pass(TAP);
  }

  async #sign(): Promise<void> {
    // Several sign-ins can be due at once. Each pass has to move the state on, or the loop
    // wouldn't end.
    while (mgrSign.getState() === SignState.canSign) {
      // Without the video she must leave the loop: nothing was signed, so the state would still be
      // canSign, and once her videos are used up watch answers false each time.
      if (mgrSign.isAdSign() && !(await this.time.watch('video_double_sign'))) return;
      const { rewardItemId, rewardAmount } = mgrSign.sign();
      grant([[rewardItemId!, rewardAmount!]]);
      mgrPlayer.addItemAmount(Const.ITEM_ID_TASK_SIGN, 1, '');
    }
  }

  #takeNotices(): void {
    for (const { id } of mgrDailyQuest.getDailyQuestArr()) {
      const rewards = mgrAchievement.obtainQuestReward(id);
      if (!rewards) continue;
      // Shortens the sitting without moving the game's clock, unlike time.pass, so this method
      // needs no await.
      this.time.left -= TAP;
      mgrPlayer.addItemAmount(Const.ITEM_ID_TASK_NOTICE_QUEST, 1, '');
      grant(rewards);
    }
    // Asked after the loop, so that the notices claimed just now are already counted. New quests
    // are requested only when this reward was paid.
    const rewards = mgrDailyQuest.receivePower();
    if (!rewards) return;
    grant(rewards);
    mgrDailyQuest.tryGenQuests();
  }

  /**
   * Pays one main quest at most in each round. Its gold is the merge income for the quest's
   * rewardTime, rounded down, so a total of 120.7 gives 120; then the next quest takes its place.
   */
  #takeQuest(): void {
    const quest = mgrMainQuestTask.getQuest();
    if (!quest || !mgrMainQuestTask.getQuestState()) return;
    grant([[Const.ITEM_ID_GOLD, Math.floor(mgrMerge.__getSettlementInfoActive(quest.rewardTime).total)]]);
    mgrMainQuestTask.addQuestId();
  }

  async #takeTasks(): Promise<void> {
    for (const { id } of Object.values(mgrAchievement.getLotteryQuestAchievementDatas())) {
      const rewards = mgrAchievement.lotteryQuestReward(id);
      if (!rewards) continue;
      grant(rewards);
      // Passes on the amount of the first reward, not its item: a first pair of [7, 20] hands over
      // 20.
      mgrLotteryQuest.setActivityNum(rewards[0]![1]);
    }
    // Runs after the tasks are claimed, since their activity may allow another spin. Every spin
    // has to use up what allows it, or the loop goes on.
    while (mgrLotteryQuest.isCanLottery()) {
      await spin(mgrDirector.openDialog('vLotteryDialog') as never);
      await this.time.pass(TAP);
    }
  }

  /** Claims the goals for won small games. */
  #takeGoals(): void {
    // Claiming a goal should bring up the next one, so the current goal is read anew each time. No
    // goal at all ends the loop as well.
    for (;;) {
      const goal = mgrSGameStore.getRankCurrentAchievement();
      if (goal?.state !== QuestState.finished) return;
      grant(mgrAchievement.obtainReward(goal.id)!);
    }
  }

  /**
   * The boxes are refreshed before their states are read. Places are counted from 1 to 6, and a
   * place without a box is skipped.
   */
  #takeShows(): void {
    mgrOfflinePvp.refreshBoxState();
    for (const index of [1, 2, 3, 4, 5, 6])
      if (mgrOfflinePvp.getBox(index)?.state === E_PLAYER_BOX_STATE.end)
        mgrOfflinePvp.receiveBoxReward(index);
  }

  async #takeRanks(): Promise<void> {
    mgrOfflineCollection.updatePlayerCollection();
    mgrOfflineSGGame.updatePlayerSGGame();
    // Checked before the video is offered, so that a week without rewards costs her none of the
    // day's videos. One video then doubles the rewards of all boards together.
    if (!RANKS.some((board) => board.tryGetLastWeekRankReward())) return;
    const times = (await this.time.watch('video_pvp_week_reward_name', 50)) ? 2 : 1;
    grant(
      RANKS.flatMap((board) => [board.tryReceiveWeekReward() ?? []] as never),
      times,
    );
  }

  /**
   * False when no draw is left today. She gets the picked card in any case; the video brings her
   * the other cards too, so of three cards she would receive one without it and three with it.
   */
  async drawCard(): Promise<boolean> {
    if (mgrCardLottery.getRemainDailyCount() <= 0) return false;
    await this.time.pass(15);
    const cards = mgrCardLottery.calcLotterRewards();
    const picked = this.time.pick(cards)!;
    mgrCardLottery.receiveNormalReward([picked]);
    mgrPlayer.addItemAmount(Const.ITEM_ID_TASK_CARD_LOTTERY, 1, '');
    if (await this.time.watch('video_card_lottery_reward', 20))
      for (const card of cards) if (card !== picked) mgrCardLottery.receiveNormalReward([card], true);
    return true;
  }

  /** Turns the wheel of clothes that she doesn't have, for a video. */
  async drawClothes(): Promise<boolean> {
    // The index counts from zero in the rows sorted by id, so this is the seventh row, whatever
    // its id is.
    const prizes: [number, number][] = mgrCfg.getDbAndSortByField('lottery_db', 'id')[6]!.rewards;
    const missing = prizes.filter(([id]) => !mgrPlayer.getItemAmount(id));
    // The order matters: with nothing missing, watch isn't called, and neither a draw of chance
    // nor a video is spent.
    if (!missing.length || !(await this.time.watch('video_lottery_propagate', 90))) return false;
    grant([this.time.pick(missing)!]);
    return true;
  }

  /** Types a code word: the suit card tells the first one, each part that she wins the next. */
  async sayCode(): Promise<boolean> {
    // The suit's name comes first, followed by the names of those parts of it that she owns. With
    // the name already used, part A owned and part B not, only A's name is left to try.
    const { displayIds, name } = mgrCfg.get('suit_db', rows('suit_propagate_db')[CODE_CARD]!.suitid);
    const won = displayIds.filter((id: number) => mgrPlayer.getItemAmount(id));
    const words = [name, ...won.map((id: number) => mgrCfg.get('cosmetic_part_db', id, 'name'))];
    // Takes one word per call: the first that is a code and hasn't been received yet.
    const word = words.find((one) => mgrInnerCdk.isInnerCdk(one) && !mgrInnerCdk.receiveCount[one]);
    if (!word) return false;
    mgrInnerCdk.receiveInnerCdk(word);
    await this.time.pass(20);
    return true;
  }

  /**
   * canShare is asked first, so a day without sharing doesn't use up a draw of chance.
   */
  async share(): Promise<boolean> {
    if (!mgrPlayer.canShare() || !this.time.happens(70)) return false;
    mgrPlayer.tryShowShare();
    await this.time.pass(20);
    return true;
  }
}
