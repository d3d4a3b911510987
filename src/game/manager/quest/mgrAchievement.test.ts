/*
 * Runs the game's managers in a started game and checks how achievements, notices and daily goals
 * are counted, claimed and kept across a reload. Each test changes items, boards or stages and
 * then reads counts, states or rewards. Recounting works on a timer, so a test that relies on a
 * message first advances the clock by more than 0.1 seconds, while gained items show at once.
 * Starting again with the same device stands for a reload.
 */
import { expect, test, vi } from 'vitest';
import { Const, CPartType, QuestState } from '#game/Const';
import { advance, startGame, travel } from '#harness/game';
import { startAgain } from '#harness/player';
import { mgrCfg, type Row } from '../core/mgrCfg';
import { mgrPlayer } from '../core/mgrPlayer';
import { mgrRecord } from '../core/mgrRecord';
import { mgrStage } from '../dress/mgrStage';
import { mgrCollection } from '../merge/mgrCollection';
import { mgrMerge } from '../merge/mgrMerge';
import { mgrAchievement } from './mgrAchievement';
import { mgrDailyQuest } from './mgrDailyQuest';
import { sAchievement } from './sAchievement';

const { normal, finished, received } = QuestState;
/**
 * An item. Each change of its amount counts towards the achievement below.
 */
const DUEL_LOST_OR_WON = 912;
const TWO_DUELS = 20504;
const FIVE_DRESSES_TODAY = 24011;
const STAGE_1 = 12101;
const STAGE_2 = 12102;

/** Counts an achievement with this target. */
const counted = (targetType: number, ...data: number[]): [count: number, max: number] => {
  // Missing data become 0. Row 1 of the table is overwritten for each case, so a case must read
  // its result before the next one is set up.
  const [data1 = 0, data2 = 0, data3 = 0] = data;
  mgrCfg.getDb('achievement_db')![1] = { id: 1, targetType, data1, data2, data3 } as Row<'achievement_db'>;
  const achievement = new sAchievement(1);
  achievement.refreshState();
  return [achievement.count, achievement.maxCount];
};

test('each kind of target is counted correctly', async () => {
  await startGame();
  // Any suit with a positive category will do, so the test does not depend on a particular row of
  // the table.
  const suit = Object.values<any>(mgrCfg.getDb('suit_db')!).find(({ category }) => category > 0);
  const suitsBefore = counted(11, 9)[0];
  const partsBefore = counted(6, 999)[0];
  // Only the missing parts are added. That completes exactly this suit, so the count of suits
  // rises by 1, while the count of parts rises by however many were missing.
  for (const id of suit.displayIds) if (!mgrPlayer.getItemAmount(id)) mgrPlayer.addItemAmount(id, 1);
  expect(counted(11, 9)[0]).toBe(suitsBefore + 1);
  expect(counted(6, 999)[0]).toBeGreaterThan(partsBefore);
  expect(counted(10, suit.id)).toEqual([suit.displayIds.length, suit.displayIds.length]);

  // a new row that adds up items
  mgrCfg.getDb('achievement_target_db')![99] = {
    ...mgrCfg.get('achievement_target_db', 30),
    calcCountHandlerName: '_calcCountDynamicReceiveAchievement',
  };
  // Gains and then spends the same amount, which leaves the balance as it was but has passed
  // through the counting of gains.
  mgrPlayer.addItemAmount(Const.ITEM_ID_GOLD, 500);
  mgrPlayer.addItemAmount(Const.ITEM_ID_GOLD, -500);
  // Two wins against a target of 1 must give [1, 1] below: the count stops at its maximum.
  mgrPlayer.addItemAmount(Const.ITEM_ID_TASK_GOURD_WIN, 2);
  mgrPlayer.addItemAmount(Const.ITEM_ID_TASK_BOX_WIN, 1);
  mgrMerge.record.maxLevel[CPartType.WING] = 7;
  mgrStage.finishStage(1, 999);
  const cases: [target: number, data: number[], result: [number, number]][] = [
    [1, [1, 4], [1, 1]],
    [1, [2, 4], [0, 1]],
    [2, [1, 3, 4], [1, 3]],
    [2, [999, 3, 4], [0, 3]],
    [3, [1, 1], [0, 1]],
    [4, [Const.ITEM_ID_TASK_GOURD_WIN, 1], [1, 1]],
    [10, [99999], [0, 1]],
    [23, [400], [400, 400]],
    [26, [CPartType.WING, 9], [7, 9]],
    [30, [2], [0, 2]],
    [99, [2], [0, 2]],
    [43, [9], [7, 9]],
    [44, [5], [3, 5]],
  ];
  // The target and its data stand on both sides, so that a failure shows which case it belongs to.
  for (const [target, data, result] of cases)
    expect([target, ...data, counted(target, ...data)]).toEqual([target, ...data, result]);
});

test('there is a way to count each task', async () => {
  await startGame();
  // Handlers are looked up by name on the prototype. A row whose target names a method that does
  // not exist there would fail only when it is counted.
  const uncounted = Object.values(mgrCfg.getDb('achievement_db')!).filter(
    ({ targetType }) =>
      !(mgrCfg.get('achievement_target_db', targetType).calcCountHandlerName in sAchievement.prototype),
  );
  expect(uncounted.map(({ id, desc }) => `${id} ${desc}`)).toEqual([]);
});

test('gained items count at once, and the count survives a reload', async () => {
  const device = await startGame();
  const heard = vi.fn();
  mgrPlayer.registerListeners({ MSG_ACHIEVEMENT_STATE_CHANGED: heard });
  mgrAchievement.addQuestAchievement(TWO_DUELS);
  const state = () => {
    const { count, maxCount, state } = mgrAchievement.getQuestAchievement(TWO_DUELS)!;
    return [count, maxCount, state];
  };
  // The elements are evaluated from left to right: the state is read first, then a second add is
  // refused with undefined because the achievement is already in the set.
  expect([state(), mgrAchievement.addQuestAchievement(TWO_DUELS)]).toEqual([[0, 2, normal], undefined]);
  // The clock is not advanced, so the count has to come from the item message itself and not from
  // the timed recount.
  mgrPlayer.addItemAmount(DUEL_LOST_OR_WON, 1);
  expect(state()).toEqual([1, 2, normal]);
  await startAgain(device);
  expect(state()).toEqual([1, 2, normal]);
  // Losing an item counts as much as gaining one, because the size of the change is added: 1 + 1 =
  // 2 finishes the goal. Finishing it this way sends no state message.
  mgrPlayer.addItemAmount(DUEL_LOST_OR_WON, -1);
  expect([state(), heard.mock.calls]).toEqual([[2, 2, finished], []]);
});

test('daily goals start from 0 each day, with or without a reload', async () => {
  const device = await startGame();
  mgrAchievement.addQuestAchievement(FIVE_DRESSES_TODAY);
  const merge = async () => {
    // Puts an item of level 1 into cells 1 and 2, since only two equal items merge.
    Object.assign(mgrMerge.record.states[CPartType.DRESS]!, { 1: 1, 2: 1 });
    mgrMerge.mergeItem(CPartType.DRESS, 1, 2);
    // Gives the timed recount, which runs every 0.1 seconds, a chance to handle the message of the
    // merge.
    await advance(0.2);
  };
  const count = () => mgrAchievement.getQuestAchievement(FIVE_DRESSES_TODAY)!.count;
  await merge();
  expect(count()).toBe(1);
  travel.toNextDay();
  await advance(1);
  expect(count()).toBe(0);
  await merge();
  // Writes the record to storage before its texts are copied below; otherwise the copy might lack
  // the second merge.
  mgrRecord.flush();
  travel.toNextDay();
  // Starts a game from the copied storage with the clock already on the next day, so the day
  // changes while the game is closed.
  await startGame({ storage: Object.fromEntries(device.storage.texts), time: new Date(device.clock.now()) });
  expect(count()).toBe(0);
});

test('after several changes each message is recounted once, in order', async () => {
  await startGame();
  // Lets the messages of the start be recounted first, so that they don't appear among the calls
  // recorded below.
  await advance(1);
  const passes = vi.spyOn(mgrAchievement, 'refreshAchievement');
  mgrPlayer.addItemAmount(Const.ITEM_ID_GOLD, 1);
  mgrPlayer.sendMsg('MSG_MERGED_ONE_ITEM', { partType: CPartType.DRESS });
  mgrPlayer.addItemAmount(Const.ITEM_ID_GOLD, 1);
  // Just longer than one interval of 0.1 seconds. The gold message was sent twice, but the queue
  // keeps each name once, at the place where it first came.
  await advance(0.12);
  expect(passes.mock.calls.map(([message]) => message)).toEqual([
    'MSG_ITEM_AMOUNT_CHANGED',
    'MSG_MERGED_ONE_ITEM',
  ]);
  passes.mockRestore();
});

test('a goal is rewarded once; as a notice it gives gold by the income', async () => {
  const device = await startGame();
  // A fixed income of 7 gold a second makes the reward of the notice predictable.
  vi.spyOn(mgrPlayer, 'getBascRewardGold').mockReturnValue(7);
  expect(mgrAchievement.obtainReward(STAGE_1)).toBe(null);
  mgrStage.finishStage(1, 999);
  await advance(0.2);
  const { rewardAmount1, rewardAmount2 } = mgrAchievement.getAchievement(STAGE_1)!.template!;
  const gems = [Const.ITEM_ID_RMB, rewardAmount1];
  expect(mgrAchievement.obtainReward(STAGE_1)).toEqual([gems, [Const.ITEM_ID_GOLD, rewardAmount2]]);
  // The same id is in two sets with separate states, so it can be claimed in each. Only the second
  // amount of the notice is multiplied by the income.
  expect(mgrAchievement.obtainQuestReward(STAGE_1)).toEqual([gems, [Const.ITEM_ID_GOLD, 7 * rewardAmount2]]);
  vi.restoreAllMocks();
  await startAgain(device);
  expect([mgrAchievement.obtainReward(STAGE_1), mgrAchievement.obtainQuestReward(STAGE_1)]).toEqual([
    null,
    null,
  ]);
  // The count is not saved for a permanent achievement. A received one gets its maximum back when
  // it is restored.
  expect(mgrAchievement.getAchievement(STAGE_1)!.count).toBe(1);
});

test('a stage that was passed before its notice came can be claimed; a group pays once', async () => {
  const device = await startGame();
  mgrStage.finishStage(2, 999);
  await advance(0.2);
  // Nothing is paid while a notice of the group is still unclaimed.
  expect(mgrDailyQuest.receivePower()).toBe(undefined);
  for (const { id } of mgrDailyQuest.getDailyQuestArr())
    mgrAchievement.getQuestAchievement(id)!.setState(received);
  expect(mgrDailyQuest.receivePower()).toHaveLength(3);
  expect(mgrDailyQuest.receivePower()).toBe(undefined);
  await startAgain(device);
  // The next group begins during the start, because the reward of the first was taken before it.
  expect(mgrDailyQuest.getMainLineQuestId()).toBe(2);
  expect(mgrDailyQuest.getMainQuestStatusByAchId(1, STAGE_1)).toBe(received);
  // The stage was passed while the first group was current. The silent recount of the new group
  // finds that and finishes the notice at once.
  expect(mgrDailyQuest.getMainQuestStatusByAchId(2, STAGE_2)).toBe(finished);
  expect(mgrDailyQuest.getMainQuestStatusByAchId(3, 12103)).toBe(normal);

  // Far beyond the table: the forced step goes to 501, and the rows of the last group are used
  // again.
  mgrDailyQuest.mainLineQuestId = 500;
  mgrDailyQuest.tryGenQuests(true);
  expect(mgrDailyQuest.getDailyQuestArr().length).toBeGreaterThan(0);
  mgrRecord.resetRecord();
  expect([mgrDailyQuest.getMainLineQuestId(), mgrDailyQuest.getReceivedCount()]).toEqual([1, 0]);
});

test('the last notices, which come again and again, pay no piece that her collection can’t use', async () => {
  await startGame();
  const ALL_PIECES = 91;
  const third = () => mgrDailyQuest.getGroupReward()[2];
  // Five groups past the end of the table, where the last group repeats.
  mgrDailyQuest.mainLineQuestId = Object.keys(mgrCfg.getDb('daily_quest_main_line_db')!).length + 5;
  const [written] = third()!;
  for (const id of [501, 502, 503, 504, 505, 506]) mgrPlayer._setItemAmount(id, ALL_PIECES);
  mgrPlayer._setItemAmount(504, ALL_PIECES - 2);
  mgrPlayer._setItemAmount(505, ALL_PIECES - 1);
  // 504 lacks two pieces and 505 only one, so the piece goes to 504.
  expect(third()).toEqual([504, 1]);
  // the pieces that its first level takes are no longer missing
  mgrCollection.upgrade(504);
  expect(third()).toEqual([504, 1]);
  mgrPlayer._setItemAmount(504, ALL_PIECES);
  mgrPlayer._setItemAmount(505, ALL_PIECES);
  // When none of the six lacks a piece, gems are paid instead.
  expect(third()).toEqual([Const.ITEM_ID_RMB, 5]);
  mgrPlayer._setItemAmount(written, ALL_PIECES - 1);
  // The item that the row itself names comes first again as soon as it lacks a piece.
  expect(third()).toEqual([written, 1]);
});
