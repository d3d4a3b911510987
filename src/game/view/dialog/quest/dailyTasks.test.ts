/*
 * Follows the daily tasks from start to prize: a finished task is claimed for 10 points, 30 points
 * open the wheel, and a draw takes them away again. Some tests go through the buttons as a player
 * would, others set points, tasks or merge boards directly to reach an edge quickly. They also
 * cover what changes at midnight, what a restart keeps, and whether the wheel stops on the drawn
 * cell at different frame lengths.
 */
import { expect, test, vi } from 'vitest';
import { nodesNamed } from '#engine/input/reach';
import { runFrame } from '#engine/loop';
import { Const, CPartType, QuestState } from '#game/Const';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrMerge } from '#game/manager/merge/mgrMerge';
import { mgrAchievement } from '#game/manager/quest/mgrAchievement';
import { mgrLotteryQuest } from '#game/manager/quest/mgrLotteryQuest';
import { vLotteryItem } from '#game/view/node/quest/vLotteryItem';
import { advance, isShown, openDialog, press, startGame, textOf, travel } from '#harness/game';
import { hasDot, SAVE, seeRewards, startAgain } from '#harness/player';

const tasks = () => Object.values(mgrAchievement.getLotteryQuestAchievementDatas());
/**
 * As large as the number of tasks only if no two tasks come from the same group.
 */
const groups = () => new Set(tasks().map(({ template }) => template!.lotteryQuestRandomGroup));
const open = async (name: string, seconds = 2) => {
  await press(name);
  await advance(seconds);
};
/** The player does everything that could be asked of her. */
const doAll = async () => {
  // The count of merges is mocked while the message is handled, so that any number asked for up to
  // 9 is reached without a real merge.
  vi.spyOn(mgrMerge, 'getDailyMergeItemCountByType').mockReturnValue(9);
  mgrMerge.sendMsg('MSG_MERGED_ONE_ITEM', { partType: CPartType.DRESS });
  // Walks through all ids between the two constants, so the ids of the task items have to lie in
  // one unbroken range.
  for (let id = Const.ITEM_ID_TASK_SHARE; id <= Const.ITEM_ID_TASK_NOTICE_QUEST; id++)
    mgrPlayer.addItemAmount(id, 9);
  // The mock has to outlast this wait, as the progress may be counted after the message and not
  // within it.
  await advance(0.2);
  // This also removes spies that the calling test has set before. Spies that are needed later are
  // therefore set after `doAll`.
  vi.restoreAllMocks();
  mgrPlayer.addItemAmount(Const.ITEM_ID_GOLD, 1);
};
/**
 * Indexes of the cells whose selected background is on, searched in the whole running scene. The
 * list is empty while no cell is lit.
 */
const lit = () =>
  [...mgrDirector.getRunningSceneCanvas().descendants()]
    .filter((node) => node instanceof vLotteryItem && node.nodeBgSelected.active)
    .map((cell) => (cell as vLotteryItem).getIndex());

test('six tasks, three claims, a spin that ends on the drawn cell, and six new ones tomorrow', async () => {
  await startGame({ income: true });
  await advance(3);
  expect({ tasks: tasks().length, groups: groups().size, reward: mgrLotteryQuest.isCanReward() }).toEqual({
    tasks: 6,
    groups: 6,
    reward: false,
  });
  await open('CC_buttonDailyTask', 3);
  expect([nodesNamed('CC_buttonGo').length, textOf('CC_labelActivity')]).toEqual([6, '0/30']);
  const tips = vi.spyOn(mgrTip, 'showMsgTip');
  // With 0 of 30 points the wheel stays shut. At 10 points a task, three tasks are missing, as the
  // tip says.
  await press('vDailyTaskDialog/CC_buttonLottery');
  const [said, at] = tips.mock.lastCall!;
  expect([isShown('vLotteryDialog'), said]).toEqual([false, '再完成3个任务就能抽奖']);
  // the tip stands beside the finger, not over the first task
  const [button] = nodesNamed('vDailyTaskDialog/CC_buttonLottery');
  expect(at!.y - button!.toWorld().y).toBeLessThan(button!.height);

  await doAll();
  // Three claims are possible now, but the open list still has a Go button. The dialog is closed
  // and opened again before the claims.
  expect([mgrLotteryQuest.isCanReward(), isShown('vDailyTaskListItem/CC_buttonGo')]).toEqual([true, true]);
  await press('vDailyTaskDialog/CC_buttonClose');
  await advance(1);
  await open('CC_buttonDailyTask', 3);
  for (const shown of ['10/30', '20/30', '30/30']) {
    await press('vDailyTaskListItem/CC_buttonReward');
    expect(textOf('CC_labelActivity')).toBe(shown);
  }
  expect(tasks().filter(({ state }) => state === QuestState.received).length).toBe(3);
  expect(hasDot('vDailyTaskDialog/CC_buttonLottery')).toBe(true);

  await open('vDailyTaskDialog/CC_buttonLottery');
  // Fixes the draw on cell 6. The cell where the light ends is compared with this number.
  vi.spyOn(mgrPlayer, 'tryRandomLottery').mockReturnValue({ id: 6, tip: '' });
  const gold = mgrPlayer.getItemAmount(Const.ITEM_ID_GOLD);
  const sounds = vi.spyOn(mgrSound, 'play');
  await press('vLotteryDialog/CC_buttonStart');
  const seen = new Set<number>();
  // Looks at each frame while the light runs: never may two cells be lit at once. The loop covers
  // 160 / 60 = 2.67 s, and the press before it takes some time, too.
  for (let i = 0; i < 160; i++) {
    const [index, ...others] = lit();
    expect(others).toEqual([]);
    seen.add(index!);
    await advance(1 / 60);
  }
  // The light stands on the drawn cell, but the last look is not over, so Close is still hidden.
  expect({ seen: seen.size, lit: lit(), close: isShown('vLotteryDialog/CC_buttonClose') }).toEqual({
    seen: 9,
    lit: [6],
    close: false,
  });
  // a tick for each cell, and a chime where the light stands still
  const heard = sounds.mock.calls.map(([id]) => id);
  // Three rounds of nine cells make 27 ticks, and the way on to the drawn cell adds more.
  expect([heard.filter((id) => id === 2061).length > 27, heard.at(-1)]).toEqual([true, 2062]);
  await advance(1.2);
  // The draw has taken the 30 points, which also puts out the dot on the button.
  expect([isShown('vLotteryDialog'), mgrLotteryQuest.curActivityNum]).toEqual([false, 0]);
  expect(hasDot('vDailyTaskDialog/CC_buttonLottery')).toBe(false);
  // the prize is the income of two hours
  const income = mgrPlayer.getBascRewardGold();
  const won = mgrPlayer.getItemAmount(Const.ITEM_ID_GOLD) - gold;
  expect(Math.abs(won - 7200 * income)).toBeLessThan(10 * income);
  await advance(2);

  // Points outlive midnight while the tasks are replaced: 45 stay 45, and all six new tasks start
  // unfinished.
  mgrLotteryQuest.setActivityNum(45);
  travel.toNextDay();
  await advance(2);
  expect({ tasks: tasks().length, groups: groups().size, points: mgrLotteryQuest.curActivityNum }).toEqual({
    tasks: 6,
    groups: 6,
    points: 45,
  });
  expect(tasks().every(({ state }) => state === QuestState.normal)).toBe(true);
});

test('the prize is paid with the tap on the wheel, and shows in the purse when the wheel has stopped', async () => {
  await startGame();
  await advance(3);
  const DIAMONDS = Const.ITEM_ID_RMB;
  // Opened directly, which skips the points that the button in the task list asks for.
  const wheel = mgrDirector.openDialog('vLotteryDialog')!;
  await advance(2);
  // Puts a known prize into the cell that the mock below will draw.
  wheel.lotteryData!.rewards[7] = [DIAMONDS, 5];
  const purse = () => [mgrPlayer.getItemAmount(DIAMONDS), textOf('vHudDialog/CC_labelRmb')];
  vi.spyOn(mgrPlayer, 'tryRandomLottery').mockReturnValue({ id: 7, tip: '' });
  await press('vLotteryDialog/CC_buttonStart');
  // other diamonds that come meanwhile show at once
  mgrPlayer.addItemAmount(DIAMONDS, 1);
  // She had 20: the prize of 5 and the extra one make 26. The label shows 21, because the prize is
  // held back until the wheel closes.
  expect(purse()).toEqual([26, '21']);
  await advance(4);
  expect(purse()).toEqual([26, '26']);
  vi.restoreAllMocks();
});

test('a task done on the merge board puts a dot on the door; at midnight the open list is new', async () => {
  await startGame();
  await advance(3);
  const TWO_DRESSES = 30003;
  mgrAchievement.addLotteryQuestAchievement(TWO_DRESSES, true);
  // Four equal dresses in cells 1 to 4 allow two merges: 1 into 2, and 3 into 4.
  Object.assign(mgrMerge.record.states[CPartType.DRESS]!, { 1: 1, 2: 1, 3: 1, 4: 1 });
  expect(hasDot('CC_buttonDailyTask')).toBe(false);
  for (const cell of [1, 3]) mgrMerge.mergeItem(CPartType.DRESS, cell, cell + 1);
  await advance(0.2);
  expect(hasDot('CC_buttonDailyTask')).toBe(true);

  await open('CC_buttonDailyTask', 3);
  const said = vi.spyOn(mgrTip, 'showMsgTip');
  expect(isShown('vDailyTaskListItem/CC_buttonReward')).toBe(true);
  travel.toNextDay();
  await advance(3);
  expect(isShown('vDailyTaskListItem/CC_buttonReward')).toBe(false);
  // Compares the whole list of calls, so a second tip at midnight would fail here.
  expect(said.mock.calls).toEqual([['新的一天，新的任务']]);
  vi.restoreAllMocks();
});

test('boards full of the last level get no merge tasks, and notices about merges count as done', async () => {
  await startGame();
  const NOTICE = 24011;
  const asked = () => {
    // Tasks are drawn at random, and one day may bring no merge task. Ten draws are made, and the
    // day with the most of them counts.
    const days = Array.from({ length: 10 }, () => {
      mgrLotteryQuest.refreshDailyData();
      return tasks().filter(({ template }) => template!.desc.startsWith('合成')).length;
    });
    mgrAchievement.addQuestAchievement(NOTICE, true);
    mgrAchievement.recountQuestAchievements();
    return [Math.max(...days) > 0, mgrAchievement.getQuestAchievement(NOTICE)!.state];
  };
  expect(asked()).toEqual([true, QuestState.normal]);
  // Fills each cell with the last level, so that nothing is left to merge. The merge tasks must
  // then be gone on all ten days, and the notice must be finished without a merge.
  for (const cells of Object.values(mgrMerge.record.states)) for (const cell in cells) cells[cell] = 16;
  expect(asked()).toEqual([false, QuestState.finished]);
});

test('the wheel ends on the drawn cell on a slow device, too', async () => {
  await startGame();
  await advance(3);
  const wheel = mgrDirector.openDialog('vLotteryDialog')!;
  await advance(0.35);
  // Pressed before the wheel is ready, so no draw begins. The next one is started directly, with a
  // known cell.
  await press('vLotteryDialog/CC_buttonStart');
  await advance(1);
  expect(wheel.bActioning).toBe(false);
  wheel.doLottery(7);
  // In frames of a whole second the light skips most cells. It still ends right, because the
  // target is a number of full rounds plus 7, which leaves 7 after the division by the number of
  // cells.
  for (let i = 0; i < 31; i++) runFrame(1);
  expect(wheel.selectedSuitItemIndex).toBe(7);
});

test('points stay between none and two draws; a save without tasks gets new ones', async () => {
  const device = await startGame();
  await advance(3);
  // Takes changes, not totals, and applies them one after another. The points shown stop at 30,
  // while the points kept can go up to 60.
  const points = (...deltas: number[]) => {
    for (const delta of deltas) mgrLotteryQuest.setActivityNum(delta);
    return {
      points: mgrLotteryQuest.curActivityNum,
      shown: mgrLotteryQuest.getActivityNum(),
      draw: mgrLotteryQuest.isCanLottery(),
    };
  };
  expect(points(25)).toEqual({ points: 25, shown: 25, draw: false });
  // 25 + 30 + 10 would be 65 and is cut to 60.
  expect(points(30, 10)).toEqual({ points: 60, shown: 30, draw: true });
  // 60 goes to 30, then 10, and then stops at 0 instead of -20.
  expect(points(-30, -20, -30)).toEqual({ points: 0, shown: 0, draw: false });

  const today = tasks().map(({ id }) => id);
  mgrLotteryQuest.setActivityNum(20);
  await startAgain(device);
  await advance(2);
  // On the same day a restart keeps both the tasks and the points.
  expect([tasks().map(({ id }) => id), mgrLotteryQuest.curActivityNum]).toEqual([today, 20]);

  // The rest of the save stays as it was; only the tasks and their progress are emptied.
  const unpicked = {
    ...JSON.parse(device.storage.get(SAVE)!),
    lottery_quest: {},
    achievement: {},
  };
  await startGame({ storage: { [SAVE]: JSON.stringify(unpicked) } });
  expect(tasks()).toHaveLength(today.length);
});

test('the bar ends at one draw, but the button says when there are two', async () => {
  await startGame();
  await advance(3);
  const words = [];
  // The points add up over the rounds: 30 in the first, 60 in the second.
  for (const points of [30, 30]) {
    mgrLotteryQuest.setActivityNum(points);
    const dialog = await openDialog('vDailyTaskDialog');
    words.push([textOf('CC_labelActivity'), textOf('CC_labelButtonLottery')]);
    dialog.closeDialog(true);
  }
  expect(words).toEqual([
    ['30/30', '抽奖'],
    ['30/30', '可抽2次'],
  ]);
});

test('the button of a task leads to its dialog', async () => {
  await startGame();
  await advance(3);
  const warp = vi.spyOn(mgrDirector, 'warpDialogWithSmallEffect').mockImplementation(() => {});
  // The column must match as text. `goToTask` cuts off two characters at each end, which leaves
  // the name of the dialog.
  const sign = Object.values(mgrCfg.getDb('achievement_db')!).find(
    ({ guideDialogData }) => guideDialogData === '["vSignDialog"]',
  )!;
  // Leaves a single task in the list, so that the Go button pressed below belongs to it.
  mgrAchievement.cleanLotteryQuestAchievement();
  mgrAchievement.addLotteryQuestAchievement(sign.id, true);
  mgrDirector.openDialog('vDailyTaskDialog');
  await advance(2);
  await press('vDailyTaskListItem/CC_buttonGo');
  expect([warp.mock.calls[0]![0], isShown('vDailyTaskDialog')]).toEqual(['vSignDialog', false]);
});

test('a task that is done keeps its points while there is no room for them', async () => {
  await startGame();
  await advance(3);
  await doAll();
  // Fills the points up to their limit of 60. The next claim is refused, and its task stays
  // unreceived instead of losing its points.
  mgrLotteryQuest.setActivityNum(60);
  await open('CC_buttonDailyTask', 3);
  const said = vi.spyOn(mgrTip, 'showMsgTip');
  await press('vDailyTaskListItem/CC_buttonReward');
  const received = () => tasks().filter(({ state }) => state === QuestState.received).length;
  expect([received(), said.mock.lastCall![0]]).toEqual([0, '活跃度满啦，先抽奖再来领取']);

  await open('vDailyTaskDialog/CC_buttonLottery');
  await press('vLotteryDialog/CC_buttonStart');
  await advance(5);
  await seeRewards();
  await press('vDailyTaskListItem/CC_buttonReward');
  // 60 less 30 for the draw, plus 10 for the task claimed afterwards.
  expect([received(), mgrLotteryQuest.curActivityNum]).toEqual([1, 40]);
});
