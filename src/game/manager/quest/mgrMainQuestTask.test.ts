/*
 * These tests start a whole game, swap the table of main tasks for a few rows of their own, and
 * check which task is current and whether it is done. Progress comes from real actions such as
 * merges, won stages and shows, or from the counters of the manager. Rows put into the table count
 * only once the chain is begun again, so every swap is followed by that step.
 */
import { expect, test } from 'vitest';
import { Const, CPartType } from '#game/Const';
import { advance, isShown, press, startGame, textOf, travel } from '#harness/game';
import { layItems } from '#harness/mergeBoard';
import { mgrOfflinePvp } from '../contest/mgrOfflinePvp';
import { mgrCfg } from '../core/mgrCfg';
import { mgrCop } from '../core/mgrCop';
import { mgrPlayer } from '../core/mgrPlayer';
import { sAvatar } from '../dress/sAvatar';
import { mgrPkMirror } from '../duel/mgrPkMirror';
import { mgrMerge } from '../merge/mgrMerge';
import { mgrLotteryQuest } from './mgrLotteryQuest';
import { mgrMainQuestTask } from './mgrMainQuestTask';

const MERGE = { id: 1, hudDesc: '合件新的', curFunCount: 'calcMergeSuitMaxLevel', jumpName: 'vMergeDialog' };
/**
 * This jumpName is none of the views that can make a task unreachable, so the task is never
 * skipped, unless a test overrides the field.
 */
const SHOUT = { id: 2, hudDesc: '喊宣言', curFunCount: 'calcPvpListEndCount', jumpName: 'vSignDialog' };
const BUTTON = 'CC_buttonMainQuestPlot';

/** What the next start of the program does. */
const restart = () => {
  // Loading also rebuilds questList from the table, which is how replaced rows reach the manager.
  mgrMainQuestTask.loadRecord();
  mgrMainQuestTask.refreshGoals();
};
/** As on a new day. */
const beginChain = () => {
  // The reset record is saved here, so the load in restart brings back the first task and
  // baselines not yet taken.
  mgrMainQuestTask.refreshDailyData();
  restart();
};
/** Begins the chain with these tasks. */
const begin = async (...rows: object[]) => {
  await startGame();
  await advance(3);
  // A task is done at its baseline plus countDelat, so 2 steps by default; fields given by a test
  // win over these.
  const common = { icon: '2d/sticker/merge', rewardTime: 1800, countDelat: 2 };
  mgrCfg.allDbs.daily_quest_main_task_db = rows.map((row) => ({ ...common, ...row }));
  beginChain();
};
const state = () => [mgrMainQuestTask.getQuestId(), mgrMainQuestTask.getQuestState()];

test('a merge task asks for the lowest board; its button pays, and goes after the last task', async () => {
  await startGame({ income: true });
  // Boards 13 and 14 tie at level 3, and 13 is the one expected. The goal is then level 5, from 3
  // + 2.
  const levels = { 12: 5, 13: 3, 14: 3, 17: 6, 20: 4 };
  Object.assign(mgrMerge.record.maxLevel, levels);
  await advance(3);
  mgrCfg.allDbs.daily_quest_main_task_db = [
    { ...MERGE, icon: '2d/sticker/merge', rewardTime: 1800, countDelat: 2 },
  ];
  beginChain();
  expect([mgrMainQuestTask.getMergeType(), textOf('CC_labelMainQuestPlotGo')]).toEqual(['13', '合件新的']);
  // The task keeps the board chosen at its first check, so level 5 on another board doesn't finish
  // it.
  mgrMerge.record.maxLevel[CPartType.HAIR_DECO] = 5;
  mgrMainQuestTask.refreshMainQuest();
  expect(state()).toEqual([1, false]);
  // the part of the new level is hers already
  mgrPlayer._setItemAmount(13005, 1);
  layItems(CPartType.WING, 4, 4);
  // Two items of level 4 make one of level 5, which meets the goal. The test calls no refresh, so
  // the merge itself must lead to the check.
  mgrMerge.mergeItem(CPartType.WING, 1, 2);
  expect([state(), isShown('CC_labelMainQuestPlotGo')]).toEqual([[1, true], false]);
  // it stays done after a restart
  restart();
  expect(state()).toEqual([1, true]);

  const gold = mgrPlayer.getItemAmount(Const.ITEM_ID_GOLD);
  // 1800 is the rewardTime of the task, so this is the sum that the button should pay at least.
  const { total } = mgrMerge.__getSettlementInfoActive(1800);
  await press(BUTTON);
  expect(mgrPlayer.getItemAmount(Const.ITEM_ID_GOLD)).toBeGreaterThanOrEqual(gold + Math.floor(total));
  // With a total of 0 the gold check above would pass even if nothing were paid, so earning is
  // checked too.
  expect({ earning: total > 0, card: isShown('vGotCoinDialog'), button: isShown(BUTTON) }).toEqual({
    earning: true,
    card: true,
    button: false,
  });

  // the page is still open on the next day
  travel.toNextDay();
  await advance(1);
  expect([state(), isShown(BUTTON), textOf('CC_labelMainQuestPlotGo')]).toEqual([
    [1, false],
    true,
    '合件新的',
  ]);
});

test('tasks of one kind share a baseline; a new day begins with the first task', async () => {
  await begin(SHOUT, { ...SHOUT, countDelat: 3 });
  mgrMainQuestTask.addPvpListEndCount(2);
  expect(state()).toEqual([1, true]);
  // The baseline stays 0 for the second task, which needs 3. The 2 shouts already made count for
  // it, and one more finishes it.
  mgrMainQuestTask.addQuestId();
  expect(state()).toEqual([2, false]);
  mgrMainQuestTask.addPvpListEndCount();
  expect(state()).toEqual([2, true]);
  restart();
  expect(state()).toEqual([2, true]);
  travel.toNextDay();
  await advance(1);
  expect([...state(), mgrMainQuestTask.curPvpListEndCount]).toEqual([1, false, 0]);
});

test('progress survives a reload; when the stars are reset on Sunday they count from 0', async () => {
  await begin(SHOUT);
  // One shout before the reload and one after it reach 2 only if both the count and its baseline
  // were saved.
  mgrMainQuestTask.addPvpListEndCount();
  restart();
  mgrMainQuestTask.addPvpListEndCount();
  expect(state()).toEqual([1, true]);

  mgrPlayer.addItemAmount(Const.ITEM_ID_MIRROR_STAR, 8);
  mgrCfg.allDbs.daily_quest_main_task_db = [{ ...SHOUT, curFunCount: 'calcPkMirrorEndCount', countDelat: 1 }];
  beginChain();
  // A baseline left at 8 would ask for 9 stars after the reset; it has to fall with the stars, so
  // that one won stage is enough.
  travel.toNextSunday();
  await advance(1);
  expect(state()).toEqual([1, false]);
  mgrPkMirror.finishStage(1, true);
  expect(state()).toEqual([1, true]);
});

test('stars lost in a season duel need not be won again for a task', async () => {
  await begin({ ...SHOUT, curFunCount: 'calcPkMirrorEndCount', countDelat: 1 });
  mgrPlayer.addItemAmount(Const.ITEM_ID_MIRROR_STAR, 20);
  // Beginning again takes a baseline that includes the 20 stars, so the loss below brings the
  // count under it.
  beginChain();
  mgrPkMirror.tryLoseLevelTo(2, 1);
  expect(state()).toEqual([1, false]);
  mgrPkMirror.finishStage(1, true);
  expect(state()).toEqual([1, true]);
});

test('a merge task is skipped once all boards have reached their last level, unless it is done', async () => {
  await begin(MERGE, SHOUT);
  const top = (type: number | string) =>
    Math.max(
      ...Object.values<any>(mgrCfg.getDb('merge_db')!).map((row) =>
        row.type === Number(type) ? row.level : 0,
      ),
    );
  for (const type of mgrMerge.typeList) mgrMerge.record.maxLevel[type] = top(type);
  expect(mgrMainQuestTask.getQuest()).toBe(undefined);
  // The check runs before the skip: the levels have risen far enough since the baseline, so the
  // task is marked done and stays.
  mgrMainQuestTask.refreshMainQuest();
  expect(mgrMainQuestTask.getQuest()?.id).toBe(1);
  // The new baseline is already the top level, so no progress is possible and the second task
  // takes over.
  beginChain();
  expect([mgrMainQuestTask.getQuest()?.id, textOf('CC_labelMainQuestPlotGo')]).toEqual([2, '喊宣言']);
});

test('the concert is the last task, because it costs diamonds or a video', async () => {
  await startGame();
  expect(mgrMainQuestTask.questList.findIndex(({ jumpName }) => jumpName === 'vConcertPosterDialog')).toBe(
    mgrMainQuestTask.questList.length - 1,
  );
});

test('the concert task is hidden while the concert is closed, but paid if it was done before', async () => {
  await begin({ ...SHOUT, curFunCount: 'calcConcertPosterEndCount', jumpName: 'vConcertPosterDialog' });
  const close = async (bClosed: boolean) => {
    mgrCop.setRemoteValue('b_show_concert', Number(!bClosed));
    await advance(1.5);
    return [isShown(BUTTON), isShown('CC_buttonConcert')];
  };
  // Closing only hides the task, as getQuest returns undefined while the id stays 1. A
  // refreshMainQuest in the meantime would move on to id 2, and the button would not come back.
  expect([await close(true), await close(false)]).toEqual([
    [false, false],
    [true, true],
  ]);
  // A done task is never out of reach, so its button stays for the claim while the concert's own
  // button goes.
  mgrMainQuestTask.addConcertPosterEndCount(2);
  expect([state(), await close(true)]).toEqual([
    [1, true],
    [true, false],
  ]);
});

test('a live show is only asked for while a room is free', async () => {
  await begin({ ...SHOUT, jumpName: 'vPvpBoxListDialog' }, MERGE);
  expect(mgrMainQuestTask.getQuest()?.id).toBe(SHOUT.id);
  for (const room of [1, 2]) mgrOfflinePvp.startBoxShow(room, new sAvatar());
  beginChain();
  expect(mgrMainQuestTask.getQuest()?.id).toBe(MERGE.id);
  // tomorrow these rooms only wait for her to collect their gifts
  travel.toNextDay();
  await advance(1);
  expect(mgrMainQuestTask.getQuest()?.id).toBe(SHOUT.id);
});

test('after shows late in the evening no task of the next day asks for one', async () => {
  await startGame({ time: new Date(2027, 4, 11, 22, 30) });
  for (const room of [1, 2]) mgrOfflinePvp.startBoxShow(room, new sAvatar());
  travel.toNextDay();
  await advance(1);
  // The tasks are drawn at random, so a single draw could lack a show task by luck; 20 draws make
  // that unlikely.
  const tasks = Array.from({ length: 20 }, () => {
    mgrLotteryQuest.refreshDailyData();
    return Object.values(mgrLotteryQuest.lotteryQuestDict).map(({ desc }) => desc);
  });
  expect(tasks.flat().filter((desc) => desc.startsWith('参加我的直播'))).toEqual([]);
});
