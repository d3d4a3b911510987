/*
 * Plays the small game town from outside: what its houses earn, how its doors lead into shops,
 * games and ranks, and how its quest tip picks and counts a task. Most tests open the town with
 * goToTown, press buttons by name and compare labels, shown dialogs and the managers' own numbers.
 * Time has two ways to pass: sleep for long absences and advance for the seconds in which the
 * screen plays. Quests are mostly replaced by spies on the managers, so that a test decides itself
 * which ones exist.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { nodesNamed } from '#engine/input/reach';
import { ProgressBar } from '#engine/ui/ProgressBar';
import { Const, QuestState, QuestType } from '#game/Const';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrAlertRouter } from '#game/manager/main/mgrAlertRouter';
import { mgrAchievement } from '#game/manager/quest/mgrAchievement';
import { mgrDailyQuest } from '#game/manager/quest/mgrDailyQuest';
import { mgrMainQuestTask } from '#game/manager/quest/mgrMainQuestTask';
import { mgrOfflineSGGame } from '#game/manager/smallgame/mgrOfflineSGGame';
import { mgrSGameGourd } from '#game/manager/smallgame/mgrSGameGourd';
import { mgrSGameStore } from '#game/manager/smallgame/mgrSGameStore';
import { mgrSmallGameTask } from '#game/manager/smallgame/mgrSmallGameTask';
import { sleep } from '#harness/engine';
import { advance, isShown, openDialog, press, startGame, tapBoth, textOf } from '#harness/game';
import { hasDot } from '#harness/player';

const GOLD = Const.ITEM_ID_GOLD;
/**
 * In seconds, as sleep takes them: 32,400, enough to fill both stores.
 */
const NIGHT = 9 * 3600;
const BUBBLE = 'vSmallGameMainDialog/CC_buttonRewardGame1';
const gold = () => mgrPlayer.getItemAmount(GOLD);
const bar = (n: number) => nodesNamed(`CC_progressBarRewardGame${n}`)[0]!.getComponent(ProgressBar)!.progress;

/**
 * The context decides what else happens: a gameId opens that house at once, bFromQuest makes
 * closing lead back to the quests. The five seconds let the change of dialogs finish before
 * anything is read.
 */
const goToTown = async (context?: object) => {
  mgrDirector.warpDialogWithEffect('vSmallGameMainDialog', context);
  await advance(5);
};

beforeEach(async () => {
  await startGame();
  await advance(3);
  // Without a name the way to the town stops at vInputNameDialog, which has a test of its own.
  mgrPlayer._playerName = '小汐';
});
test('the houses earn gold while she is away; a bubble pays it and rests', async () => {
  mgrSGameStore.addSuccessCount(3);
  await goToTown();
  expect([textOf('CC_labelBuildingName1'), textOf('CC_labelBuildingLv2')]).toEqual(['古镇小食', '1']);
  expect(textOf('CC_labelSuccess')).toBe('胜场:3');
  // Either a number or the text for a player who is not on the list will do.
  expect(textOf('CC_labelRank')).toMatch(/^排名:\d+$|^未上榜$/);

  // Empties the store first, so that only what comes in from here on is measured.
  mgrSGameGourd.receiveOutputCount();
  sleep(100);
  await advance(1.1);
  const before = gold();
  await press(BUBBLE);
  const earned = gold() - before;
  // 100 seconds at 21 coins make 2100. The moments that advance adds can only raise this, hence no
  // exact number.
  expect(earned).toBeGreaterThanOrEqual(2100);
  await advance(1);
  expect(textOf('vGotCoinDialog/CC_labelAmount')).toBe(`${earned}`);
  await press('vGotCoinDialog/CC_nodeContent/CC_buttonClose');
  // A paid bubble rests at scale 0.
  expect(nodesNamed('CC_nodeRewardGame1')[0]!.scale).toBe(0);

  sleep(NIGHT);
  await advance(12);
  expect([bar(1), bar(2)]).toEqual([1, 1]);
  const evening = gold();
  await press(BUBBLE);
  // An exact sum is possible because a full store no longer grows: 32,400 seconds at 21 coins
  // would be 680,400, but the store stops at 380,000.
  expect(gold() - evening).toBe(380_000);
  expect(bar(1)).toBeLessThan(0.01);
});

test('a tap on an empty store pays nothing, and its clock begins anew', async () => {
  await goToTown();
  // Pushes the time of the last payment forward, so that nothing has come in since.
  mgrSGameGourd.lastReceiveRewardTime += 3600;
  const tip = vi.spyOn(mgrTip, 'addGotItemTip');
  await press(BUBBLE);
  // No tip for gained items appears, and the bubble stays at full size instead of resting as it
  // does after a payment.
  expect([tip.mock.calls, nodesNamed('CC_nodeRewardGame1')[0]!.scale]).toEqual([[], 1]);
  sleep(10);
  // Ten seconds at 21 coins make 210. Had the tap left the shifted time as it was, those ten
  // seconds would not make up for it.
  expect(mgrSGameGourd.getOutputCount()).toBeGreaterThan(200);
});

test('coming back from a game opens its house, which leads into the next game', async () => {
  await goToTown({ gameId: 1 });
  // The house opens above the town, so both are shown; starting the game then takes the town away.
  expect([isShown('vSmallGameMainDialog'), textOf('vSmallGamePreviewDialog/CC_labelTitle')]).toEqual([
    true,
    '古镇小食',
  ]);
  await press('vSmallGamePreviewDialog/CC_buttonStart');
  await advance(6);
  expect([isShown('vSmallGameMainDialog'), isShown('vSmallGameGourdDialog')]).toEqual([false, true]);
  expect(mgrSGameGourd.getCanPlayCount()).toBe(4);
});

test('the town shows the new level of a house', async () => {
  await goToTown({ gameId: 1 });
  // Both the item and the gold are at hand before the press. The button that raises the level here
  // is the one named CC_buttonLvUpDisable.
  mgrPlayer._setItemAmount(Const.ITEM_ID_GOURD_EXP_ITEM, 10);
  mgrPlayer._setItemAmount(GOLD, 100_000);
  await press('CC_buttonLvUpDisable');
  await press('vSmallGamePreviewDialog/CC_buttonClose');
  await advance(1);
  expect([isShown('vSmallGamePreviewDialog'), textOf('CC_labelBuildingLv1')]).toEqual([false, '2']);
});

test('a player without a name is asked for it first', async () => {
  // Takes back the name that beforeEach has given.
  mgrPlayer._playerName = '';
  await press('CC_buttonSmallGame');
  await advance(1);
  expect(isShown('vInputNameDialog')).toBe(true);
  // The test types nothing before it confirms, and the town has to open nonetheless, with no mask
  // left over it.
  await press('vInputNameDialog/CC_buttonConfrim');
  await advance(10);
  expect([isShown('vSmallGameMainDialog'), isShown('vSmallGameMainDialog/CC_nodeMask')]).toEqual([
    true,
    false,
  ]);
});

test('the dot on the balloon stands for a goal that can be claimed', async () => {
  const goal = (id: number, state: QuestState) => ({ id, state, count: 1, maxCount: 1, template: null });
  const goals = vi.spyOn(mgrAchievement, 'getAchievementsByCategory');
  const { received, finished, normal } = QuestState;
  await goToTown();
  // The current goal is the first one not yet received, or the last when all are received; the dot
  // needs a finished one. Ids count from 1, so received, finished, normal gives goal 2 with a dot,
  // while three received ones stay at goal 3 without.
  for (const [states, dot, current] of [
    [[received, finished, normal], true, 2],
    [[received, received, normal], false, 3],
    [[received, received, received], false, 3],
  ] as const) {
    goals.mockReturnValue(states.map((state, i) => goal(i + 1, state)) as never);
    await advance(0.1);
    expect([hasDot('CC_buttonRank'), mgrSGameStore.getRankCurrentAchievement()!.id]).toEqual([dot, current]);
  }
});

/** Notice 20301 is what sent her, 20101 has a lower number; the lottery task leads elsewhere. */
const spyOnQuests = () => {
  // An empty scene gives no guideSceneData, so 20101 belongs to the town by its guideDialogData
  // alone. The lottery task has the same guideDialogData but names another scene, and that keeps
  // it out of the list.
  const achievement = (id: number, desc: string, count: number, scene = 'vSmallGameMainDialog') => ({
    id,
    state: QuestState.normal,
    count,
    maxCount: 2,
    template: { desc, guideSceneData: scene ? [scene] : null, guideDialogData: '["vSmallGameMainDialog"]' },
  });
  const notices = { 20101: achievement(20101, '串一次', 0, ''), 20301: achievement(20301, '串满2次', 1) };
  const entry = { type: QuestType.achievement, mainQuestId: 1, mainQuestIndex: 1 };
  vi.spyOn(mgrDailyQuest, 'getDailyQuestArr').mockReturnValue(
    Object.keys(notices).map((id) => ({ ...entry, id: Number(id) })),
  );
  // Hands out the very objects that spyOnQuests returns, so a test can change a count or state
  // later and the managers will read the new value.
  vi.spyOn(mgrAchievement, 'getQuestAchievement').mockImplementation(
    (id) => notices[id as keyof typeof notices] as never,
  );
  const lottery = { 30001: achievement(30001, '直播', 0, 'vPvpListDialog') };
  vi.spyOn(mgrAchievement, 'getLotteryQuestAchievementDatas').mockReturnValue(lottery as never);
  vi.spyOn(mgrMainQuestTask, 'getQuest').mockReturnValue({
    id: 5,
    desc: '玩',
    countDelat: 1,
    jumpName: 'vSmallGameMainDialog',
  } as never);
  vi.spyOn(mgrMainQuestTask, 'getQuestState').mockReturnValue(true);
  return notices;
};

test('a notice leads to the town, and "完成" there leads back to its reward', async () => {
  const notices = spyOnQuests();
  // Both are set before the town opens. With neither, the main quest 5 would head the list and the
  // tip would show that one.
  mgrSmallGameTask.setPriorityTaskType(QuestType.achievement);
  mgrSmallGameTask.setPriorityTaskId(20301);
  await goToTown({ bFromQuest: true });
  const tip = () => [textOf('vSmallGameTaskTip/CC_labelDesc'), textOf('vSmallGameTaskTip/CC_labelProgress')];
  expect([...tip(), isShown('vSmallGameTaskTip/CC_buttonConfirm')]).toEqual(['串满2次', '1/2', false]);
  notices[20301].count = 2;
  // Changing the count alone is silent; after this message the tip is expected to show 2/2.
  mgrSmallGameTask.sendMsg('MSG_SMALL_GAME_OVER');
  await advance(1.1);
  expect(tip()).toEqual(['串满2次', '2/2']);
  const queue = vi.spyOn(mgrAlertRouter, 'addForceTopAlertToQueue');
  await press('vSmallGameTaskTip/CC_buttonConfirm');
  await advance(5);
  // The notices are queued to open on top, and the town gives way to the main screen.
  expect(queue.mock.calls).toEqual([['vDailyQuestDialog']]);
  expect([isShown('vHudDialog'), isShown('vSmallGameMainDialog')]).toEqual([true, false]);
});

test('a notice about what the houses earn follows their suits, in whole coins', async () => {
  const EARN_1800 = 21201;
  mgrAchievement.addQuestAchievement(EARN_1800, true);
  vi.spyOn(mgrDailyQuest, 'getDailyQuestArr').mockReturnValue([
    { type: QuestType.achievement, mainQuestId: 1, mainQuestIndex: 1, id: EARN_1800 },
  ]);
  mgrSmallGameTask.setPriorityTaskId(EARN_1800);
  // The suit adds the twentieth: 21 × 1.05 is 22.05, with 23 from the other house 45.05, and the
  // tip shows 45.
  mgrSGameStore.addDressedSuitId(1, 1, 1001);
  await goToTown();
  // 21 and a twentieth of it in one, 23 in the other
  expect(textOf('vSmallGameTaskTip/CC_labelProgress')).toBe('45/1800');
});

test('the quest that has sent her to the town comes first, and finished ones are left out', () => {
  const notices = spyOnQuests();
  // Read straight after the setters, so a new priority has to show in the order at once.
  const ids = () => mgrSmallGameTask.taskArr!.map(({ id }) => id);
  const first = (type: QuestType | null, id: number | null) => {
    mgrSmallGameTask.setPriorityTaskType(type);
    mgrSmallGameTask.setPriorityTaskId(id);
    return ids();
  };
  expect(first(null, null)).toEqual([5, 20101, 20301]);
  expect(mgrSmallGameTask.getCurTask()).toMatchObject({ targetJump: 'vHudDialog', progressCurNum: 1 });
  expect(first(QuestType.achievement, 20301)).toEqual([20301, 5, 20101]);
  notices[20301].state = QuestState.received;
  // A received quest drops out even if it has the priority. Its type still counts, though: 20101,
  // also an achievement, stays ahead of the main quest.
  expect(first(QuestType.achievement, 20301)).toEqual([20101, 5]);
  vi.spyOn(mgrMainQuestTask, 'getQuest').mockReturnValue(undefined);
  notices[20101].state = QuestState.received;
  expect([first(null, null), mgrSmallGameTask.getCurTask()]).toEqual([[], null]);
});

test('the tip counts the games of the main quest', () => {
  // Goes through the real quests until the one about three games is reached, so it relies on that
  // wording being in the quest data.
  while (mgrMainQuestTask.getQuest()!.desc !== '在小镇玩满三局') mgrMainQuestTask.addQuestId();
  mgrSmallGameTask.setPriorityTaskType(QuestType.trigger);
  const progress = () => {
    mgrSmallGameTask.refreshTaskArr();
    const { progressCurNum, progressMaxNum } = mgrSmallGameTask.getCurTask()!;
    return `${progressCurNum}/${progressMaxNum}`;
  };
  expect(progress()).toBe('0/3');
  mgrMainQuestTask.addSmallGameMainEndCount(2);
  expect(progress()).toBe('2/3');
  // Two and two are four, but the tip stops at the three that are asked for.
  mgrMainQuestTask.addSmallGameMainEndCount(2);
  expect(progress()).toBe('3/3');
});

test('without a quest there is no tip; back from quests the notices open', async () => {
  // All three sources of tasks are emptied, as a single one left over would bring the tip back.
  vi.spyOn(mgrDailyQuest, 'getDailyQuestArr').mockReturnValue([]);
  vi.spyOn(mgrAchievement, 'getLotteryQuestAchievementDatas').mockReturnValue({});
  vi.spyOn(mgrMainQuestTask, 'getQuest').mockReturnValue(undefined);
  await goToTown({ bFromQuest: true });
  expect(isShown('vSmallGameTaskTip/CC_nodeBg')).toBe(false);
  await press('vSmallGameMainDialog/CC_buttonClose');
  await advance(6);
  expect([isShown('vSmallGameMainDialog'), isShown('vDailyQuestDialog')]).toEqual([false, true]);
});

// The same two doors in both orders: the one touched first has to win, whichever it is.
test.each([
  ['CC_buttonRank', 'CC_buttonBuildingGame1', 'vSmallGameRankDialog'],
  ['CC_buttonBuildingGame1', 'CC_buttonRank', 'vSmallGamePreviewDialog'],
])('with two fingers on two doors of the town %s opens alone, not %s', async (first, second, dialog) => {
  await goToTown();
  await tapBoth(first, second);
  await advance(2);
  expect(['vSmallGameRankDialog', 'vSmallGamePreviewDialog'].filter(isShown)).toEqual([dialog]);
});

test('the three best of the week have their places on the podium', async () => {
  // Names are compared place by place, so the order on the podium counts too.
  await openDialog('vSmallGameRankDialog');
  const places = [1, 2, 3].map((n) => textOf(`vSmallGameRankDialog/CC_labelHumanAvatrName${n}`));
  expect(places).toEqual(mgrOfflineSGGame.getPvpDatas(3).map(({ name }) => name));
});
