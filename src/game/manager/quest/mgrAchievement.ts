/*
 * Keeps three sets of achievements, counts their progress and hands out their rewards as pairs of
 * item and amount. Progress comes in two ways: most messages only mark their name in a queue,
 * which a timer empties every 0.1 seconds to recount, while a changed item amount is added at once
 * to the goals that sum it up. A goal goes from normal to finished to received, and claiming works
 * only in the middle state. Changes of state are saved and, outside silent recounts, announced by
 * a message.
 */
import { Const, QuestState } from '#game/Const';
import { Manager } from '#zuframework/manager/Manager';
import { entriesLike, readRecord } from '#zuframework/utils/readRecord';
import { Timer } from '#zuframework/utils/Timer';
import { mgrCfg } from '../core/mgrCfg';
import { type ItemId, mgrPlayer } from '../core/mgrPlayer';
import { mgrRecord } from '../core/mgrRecord';
import { ownedParts } from './ownedParts';
import { sAchievement } from './sAchievement';

/**
 * Extends the global list of messages, which gives the listeners and senders of this message a
 * typed payload.
 */
declare global {
  interface Messages {
    MSG_ACHIEVEMENT_STATE_CHANGED: { achievementId: number; state: QuestState };
  }
}

const RECORD_KEY = 'achievement';
/**
 * Seconds between two recounts. Messages that come within this time share one pass.
 */
const RECOUNT_TIME = 0.1;
/** Achievements of this category only exist while they belong to the current group of notices. */
const NOTICE_CATEGORY = 1;

/** Messages after which achievements are counted again. */
const COUNTED_MESSAGES: readonly (keyof Messages)[] = [
  'MSG_ACHIEVEMENT_STATE_CHANGED',
  'MSG_STAGE_RATING_CHAGNED',
  'MSG_MERGED_ONE_ITEM',
  'MSG_GOURD_LEVEL_CHANGED',
  'MSG_BOX_LEVEL_CHANGED',
  'MSG_GOURD_DRESSED_SUIT_CHANGED',
  'MSG_BOX_DRESSED_SUIT_CHANGED',
];

/** By achievement id. */
type Achievements = Record<string, sAchievement>;
/**
 * The count is saved only while the state is normal; later it equals the maximum and can be
 * derived.
 */
interface SavedAchievement {
  count?: number;
  state: QuestState;
}
export type RewardPair = [itemId: number, amount: number];

const toSave = (achievements: Achievements): Record<string, SavedAchievement> =>
  Object.fromEntries(
    Object.values(achievements).map(({ id, count, state }) => [
      id,
      state === QuestState.normal ? { count, state } : { state },
    ]),
  );

/**
 * Rebuilds an achievement from its saved form. An unfinished one gets its saved count back, or 0
 * if none was saved.
 */
const restore = (id: ItemId, { count = 0, state }: SavedAchievement): sAchievement => {
  const achievement = new sAchievement(Number(id));
  achievement.setState(state);
  if (state === QuestState.normal) achievement.addCount(count);
  else {
    // The maximum must be known before it is copied into the count. A finished goal of 2 thus
    // comes back as 2 of 2, even though no count was saved.
    achievement.refreshMaxCount();
    achievement.count = achievement.maxCount;
  }
  return achievement;
};

/** Adds to achievements that count an item. Returns whether there were any. */
const countGain = (achievements: Achievements, itemId: ItemId, amount: number): boolean => {
  let bCounted = false;
  for (const achievement of Object.values(achievements)) {
    // Finished and received goals no longer grow.
    if (achievement.state !== QuestState.normal) continue;
    for (const id of achievement.dynamicReceiveItemIds ?? []) {
      // Item ids may arrive as strings, but the listed ids are compared as numbers.
      if (id !== Number(itemId)) continue;
      achievement.addCount(amount);
      bCounted = true;
    }
  }
  return bCounted;
};

/**
 * Counts what the player achieves. There are three sets: permanent achievements, those of the current group of notices, and
 * the tasks of today. Rewards are granted by the callers.
 */
export class mgrAchievement extends Manager {
  static override place = 43;
  static achievements: Achievements = {};
  static questAchievements: Achievements = {};
  static lotteryAchievements: Achievements = {};
  /** The messages since the last recount. */
  static cmdQueue: Record<string, true> = {};

  static override onLoad(): void {
    super.onLoad();
    this.achievements = {};
    this.questAchievements = {};
    this.lotteryAchievements = {};
    this.cmdQueue = {};
    this.loadRecord();
    // Looks up the queue when the message arrives, not when the listener is made, because each
    // recount replaces the queue with a new object.
    const mark = (name: string) => () => {
      this.cmdQueue[name] = true;
    };
    // Item changes need a handler of their own: the queue keeps only names, and the amounts would
    // be lost in it.
    this.registerListeners({
      ...Object.fromEntries(COUNTED_MESSAGES.map((name) => [name, mark(name)])),
      MSG_ITEM_AMOUNT_CHANGED: this.onMsgItemAmountChanged,
    });
    Timer.callLoop(RECOUNT_TIME, () => this.tryRefreshAchievement());
  }

  static override loadRecord(): void {
    super.loadRecord();
    // What was remembered about owned parts belongs to the record before this one and must not
    // enter the new counts.
    ownedParts.forget();
    const saved = readRecord(mgrRecord.getData(RECORD_KEY), {
      achievementDatas: entriesLike({ state: QuestState.normal }),
      questAchievementDatas: entriesLike({ count: 0, state: QuestState.normal }),
      lotteryQuestDatas: entriesLike({ count: 0, state: QuestState.normal }),
    });
    // The table decides which permanent achievements exist. A row without saved data starts as
    // normal, so new rows work with old saves.
    mgrCfg.forDb('achievement_db', (id, { category }) => {
      if (category === NOTICE_CATEGORY) return;
      this.achievements[id] = restore(id, saved.achievementDatas[id] ?? { state: QuestState.normal });
    });
    // leaves out achievements that are no longer in the table
    const known = (datas: Record<string, SavedAchievement>) =>
      Object.entries(datas).filter(([id]) => mgrCfg.get('achievement_db', id));
    for (const [id, data] of known(saved.questAchievementDatas))
      this.questAchievements[id] = restore(id, data);
    for (const [id, data] of known(saved.lotteryQuestDatas)) this.lotteryAchievements[id] = restore(id, data);
  }

  static override saveRecord(): void {
    super.saveRecord();
    // Permanent achievements are saved without their counts, as these are counted again from the
    // player's data. The other two sets keep the counts of unfinished goals, which may be sums of
    // past gains.
    mgrRecord.setData(RECORD_KEY, {
      achievementDatas: Object.fromEntries(
        Object.values(this.achievements).map(({ id, state }) => [id, { state }]),
      ),
      questAchievementDatas: toSave(this.questAchievements),
      lotteryQuestDatas: toSave(this.lotteryAchievements),
    });
  }

  // ---- counting ----

  /** Silent: nothing has been achieved just now. */
  static override refreshGoals(): void {
    this.refreshAchievement(undefined, true);
  }

  static tryRefreshAchievement(): void {
    // The names come out in the order in which they were first marked.
    const messages = Object.keys(this.cmdQueue);
    // The queue is emptied before the recount. A message that the recount itself causes, such as a
    // finished achievement, then lands in the new queue and is handled in the next pass instead of
    // being wiped.
    this.cmdQueue = {};
    for (const message of messages) this.refreshAchievement(message);
  }

  /** Counts again what the message can change; without a message, everything. */
  static refreshAchievement(message?: string, bSilent = false): void {
    // Dynamic goals of the notices and of today are left out, since they grow by the gains that
    // are added to them as items change.
    const isCounted = (achievement: sAchievement) => !achievement.isDynamicAchievement();
    this.#refresh(
      [
        ...Object.values(this.achievements),
        ...Object.values(this.questAchievements).filter(isCounted),
        ...Object.values(this.lotteryAchievements).filter(isCounted),
      ],
      message,
      bSilent,
    );
  }

  static #refresh(achievements: sAchievement[], message?: string, bSilent?: boolean): void {
    let bFinished = false;
    for (const achievement of achievements) {
      // A truthy result means that the achievement has just been finished. Plain progress is
      // neither announced nor saved here.
      if (!achievement.refreshState(message)) continue;
      bFinished = true;
      if (!bSilent) this.#sendState(achievement);
    }
    // One save after the loop covers all that were finished in it.
    if (bFinished) this.saveRecord();
  }

  static #sendState({ id, state }: sAchievement): void {
    this.sendMsg('MSG_ACHIEVEMENT_STATE_CHANGED', { achievementId: id, state });
  }

  /** Comes every second with the income, so it only touches achievements that count the item. */
  static onMsgItemAmountChanged({ itemId, amountDelta }: { itemId: ItemId; amountDelta: number }): void {
    // The queue is marked as well, because goals that are not sums of gains can also depend on
    // item amounts.
    this.cmdQueue.MSG_ITEM_AMOUNT_CHANGED = true;
    if (mgrPlayer.getFlag(itemId) === Const.ITEM_FLAG_PART) ownedParts.forget();
    // Spending counts like gaining: a change of +1 followed by one of -1 adds 2.
    const amount = Math.abs(amountDelta);
    // Both sets are counted before the results are combined. Calling the second inside the ||
    // would skip it whenever the first had counted something.
    const bQuest = countGain(this.questAchievements, itemId, amount);
    const bLottery = countGain(this.lotteryAchievements, itemId, amount);
    if (bQuest || bLottery) this.saveRecord();
  }

  // ---- permanent achievements ----

  static getAchievement(id: ItemId): sAchievement | null {
    return this.achievements[id] ?? null;
  }
  static getAchievementsByCategory(category: number): sAchievement[] {
    return Object.values(this.achievements).filter(({ template }) => template?.category === category);
  }
  /** Claims the reward, which the caller has to grant. null if there is nothing to claim. */
  static obtainReward(id: ItemId, _reason?: string): RewardPair[] | null {
    return this.#obtain(this.achievements[id], (amount) => amount);
  }

  // ---- the group of notices ----

  static getQuestAchievement(id: ItemId): sAchievement | null {
    return this.questAchievements[id] ?? null;
  }
  /**
   * Returns true if the achievement was added, undefined if it was already there. Without bReplace
   * the existing progress stays, which lets a loaded group fill in only what its save lacks; with
   * it the goal starts anew.
   */
  static addQuestAchievement(id: ItemId, bReplace = false): true | undefined {
    return this.#add(this.questAchievements, id, bReplace);
  }
  /**
   * Called before a new group begins, so that no notice of the old group stays in the set or in
   * the save.
   */
  static cleanQuestAchievement(): void {
    this.questAchievements = {};
    this.saveRecord();
  }
  /**
   * The second amount in the table is a time in seconds here, and is turned into gold at the
   * moment of claiming.
   */
  static obtainQuestReward(id: ItemId, _reason?: string): RewardPair[] | null {
    return this.#obtain(this.questAchievements[id], (amount) => this.calcAchGoldOut(amount));
  }
  /** For a new group: notices that are fulfilled already can be claimed at once. */
  static recountQuestAchievements(): void {
    // Silent, but still saved if something was finished. Dynamic goals keep their count of 0, as
    // only gains from now on matter to them.
    const counted = Object.values(this.questAchievements).filter((one) => !one.isDynamicAchievement());
    this.#refresh(counted, undefined, true);
  }

  // ---- the tasks of today ----

  static getLotteryQuestAchievement(id: ItemId): sAchievement | null {
    return this.lotteryAchievements[id] ?? null;
  }
  /** Returns the set itself. The next day replaces it. */
  static getLotteryQuestAchievementDatas(): Achievements {
    return this.lotteryAchievements;
  }
  static addLotteryQuestAchievement(id: ItemId, bReplace = false): true | undefined {
    return this.#add(this.lotteryAchievements, id, bReplace);
  }
  /**
   * Puts a new object in place of the set, so a reference to the old one no longer follows the
   * progress.
   */
  static cleanLotteryQuestAchievement(): void {
    this.lotteryAchievements = {};
    this.saveRecord();
  }
  static lotteryQuestReward(id: ItemId, _reason?: string): RewardPair[] | null {
    return this.#obtain(this.lotteryAchievements[id], (amount) => this.calcAchGoldOut(amount));
  }

  /** The gold that the merge boards earn in so many seconds. */
  static calcAchGoldOut(seconds: number): number {
    // Rounded down to whole gold: an income of 2.5 over 3 seconds gives 7.
    return Math.floor(mgrPlayer.getBascRewardGold() * seconds);
  }

  static #add(achievements: Achievements, id: ItemId, bReplace: boolean): true | undefined {
    if (achievements[id] && !bReplace) return undefined;
    const achievement = new sAchievement(Number(id));
    achievement.addCount(0);
    // Sets the maximum right away, so that a new goal can be shown as 0 of 2 before any recount.
    achievement.refreshMaxCount();
    achievements[id] = achievement;
    this.saveRecord();
    return true;
  }

  static #obtain(
    achievement: sAchievement | undefined,
    secondAmount: (amount: number) => number,
  ): RewardPair[] | null {
    // Also covers an id that is not in the set: its state is undefined, which is not finished.
    if (achievement?.state !== QuestState.finished) return null;
    const pairs: RewardPair[] = [];
    const { rewardItemId1, rewardAmount1, rewardItemId2, rewardAmount2 } = achievement.template ?? {};
    // A reward without an item or with the amount 0 is left out. The list can therefore be empty,
    // which differs from null: the claim itself succeeded.
    if (rewardItemId1 && rewardAmount1) pairs.push([rewardItemId1, rewardAmount1]);
    if (rewardItemId2 && rewardAmount2) pairs.push([rewardItemId2, secondAmount(rewardAmount2)]);
    // The state changes and is saved before the pairs are returned, so a second claim gets null. A
    // caller that drops the pairs loses the reward for the player.
    achievement.setState(QuestState.received);
    this.saveRecord();
    this.#sendState(achievement);
    return pairs;
  }
}
