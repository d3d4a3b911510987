/*
 * Plays the notices through the real screens: each test starts its own game, opens the dialog,
 * presses buttons of its rows and compares what is shown with what the player owns. Most of the
 * helpers work on a notice id, from which the name of its row follows. Game time moves only where
 * a test advances it, so the waits decide whether a reward is still flying or has landed. Some
 * tests set a notice to finished directly instead of playing for it.
 */
import { expect, test, vi } from 'vitest';
import { assets } from '#engine/assets/assets';
import { systemEvents } from '#engine/events';
import { nodesNamed, reach } from '#engine/input/reach';
import { touchDown, touchUp } from '#engine/input/touch';
import { Label } from '#engine/ui/Label';
import { Const, QuestState, QuestType } from '#game/Const';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { grantItems } from '#game/manager/core/player/grantItems';
import { mgrStage } from '#game/manager/dress/mgrStage';
import { mgrAchievement } from '#game/manager/quest/mgrAchievement';
import { mgrDailyQuest } from '#game/manager/quest/mgrDailyQuest';
import type { AchievementRow } from '#game/manager/quest/sAchievement';
import { mgrSGameBox } from '#game/manager/smallgame/mgrSGameBox';
import { views } from '#game/registry';
import type { vDailyQuestListItem } from '#game/view/node/quest/vDailyQuestListItem';
import { withoutVideos } from '#harness/ads';
import type { Device } from '#harness/engine';
import { advance, drag, FRAME, isShown, openDialog, press, startGame, tap, textOf } from '#harness/game';
import { BESIDE_BOARD, cellPlace, mergeScreen } from '#harness/mergeBoard';
import { owned, seeRewards, startAgain } from '#harness/player';

const TWO_SHOES = 24001;
const FIRST_STAGE = 12101;

/**
 * Takes the last node of that name. The cast hides a missing row, so the notice must be in the
 * list when this is used.
 */
const row = (id: number) => nodesNamed(`vDailyQuestListItem${id}`).at(-1) as vDailyQuestListItem;
/**
 * Names the button that the row shows now, or gives undefined if it shows neither, as after a
 * claim.
 */
const buttonOf = (id: number): string | undefined =>
  ['CC_buttonGo', 'CC_buttonReward'].find((name) => isShown(`${row(id).name}/${name}`));
/**
 * Taps whichever button is shown, so the state of the notice decides whether this goes to the task
 * or claims its reward.
 */
const touch = (id: number): Promise<void> => tap(`${row(id).name}/${buttonOf(id)}`);
/**
 * Restarts the game from what the device holds. The result stands for the restarted game, so the
 * caller must keep it if it wants to restart once more.
 */
const reload = async (device: Device) => {
  const next = await startAgain(device, { income: true });
  await advance(2);
  return next;
};
const openNotices = async () => {
  await press('CC_buttonDailyQuest');
  await advance(2);
};

test('the first stage loads while she reads the notices, and opens at once', async () => {
  await startGame();
  const { background, firstRewardPartId } = mgrCfg.get('stage_db', 1)!;
  const pictures = [background, mgrPlayer.getIcon(firstRewardPartId)];
  // Asks anew on each call, so the same check serves before and after the dialog has opened.
  const ready = () => pictures.map((url) => assets.isReady(url, 'frame'));
  expect(ready()).toEqual([false, false]);
  await openNotices();
  expect(ready()).toEqual([true, true]);
  await touch(FIRST_STAGE);
  // One frame is all the preview gets: it must not wait for pictures, as they were loaded while
  // the notices were open.
  await advance(FRAME);
  expect(isShown('vPreviewDialog')).toBe(true);
});

test('merges finish a notice; claiming it pays, claiming all pays a prize and brings the next group', async () => {
  withoutVideos();
  let device = await startGame({ income: true });
  await advance(3);
  // otherwise a desktop shortcut is offered when she leaves the board
  mgrPlayer.bAutoInstallPoped = true;
  mgrPlayer.addItemAmount(Const.ITEM_ID_GOLD, 1e6);
  await openNotices();
  expect([buttonOf(TWO_SHOES), buttonOf(FIRST_STAGE)]).toEqual(['CC_buttonGo', 'CC_buttonGo']);

  await touch(TWO_SHOES);
  await advance(3);
  // "Go" has closed the notices and opened the merge board with the type that the task needs
  // already selected.
  expect([isShown('vDailyQuestDialog'), mergeScreen().selectedType]).toEqual([false, 17]);
  for (let i = 0; i < 3; i++) {
    await tap('CC_buttonBuy');
    await advance(0.2);
  }
  // Two merges, cell 1 onto 2 and cell 3 onto 4, make up the 2/2 that the notice shows below.
  await drag(cellPlace(1), cellPlace(2));
  await drag(cellPlace(3), cellPlace(4));
  await advance(1);
  await tap(BESIDE_BOARD);
  await advance(2);

  // The restart comes before the check, so the progress must have been saved and not just be held
  // in memory.
  device = await reload(device);
  await openNotices();
  expect([buttonOf(TWO_SHOES), row(TWO_SHOES).labelProgress.string]).toEqual(['CC_buttonReward', '2/2']);
  const [gems, gold] = [owned(Const.ITEM_ID_RMB), Number(row(TWO_SHOES).labelRewardAmount2.string)];
  // The table holds a factor for the gold, not an amount: the row shows it multiplied by the
  // player's basic reward gold.
  expect(gold).toBe(mgrPlayer.getBascRewardGold() * mgrCfg.get('achievement_db', TWO_SHOES, 'rewardAmount2'));
  await touch(TWO_SHOES);
  await advance(1);
  // The gem is owned before the rewards have been looked at, so the payment does not depend on the
  // player closing anything.
  expect(owned(Const.ITEM_ID_RMB)).toBe(gems + 1);
  await seeRewards();
  // A claimed row has no button left, and one claim has paid one point of quest power.
  expect([buttonOf(TWO_SHOES), owned(Const.ITEM_ID_QUEST_POWER)]).toEqual([undefined, 1]);
  expect(textOf('CC_labelProcessPower')).toBe(`1/${mgrDailyQuest.getDailyQuestArr().length}`);

  // the other notices of the group
  mgrStage.finishStage(1, 999);
  await advance(0.2);
  // Finishing the stage makes the notice claimable in the open dialog, without opening it again.
  expect(buttonOf(FIRST_STAGE)).toBe('CC_buttonReward');
  for (const { id } of mgrDailyQuest.getDailyQuestArr()) {
    const notice = mgrAchievement.getQuestAchievement(id)!;
    // The notice claimed above is passed over, since its row has no button that could be touched.
    if (notice.state === QuestState.received) continue;
    notice.setState(QuestState.finished);
    // The state was changed behind the back of the row, so it is filled again to show the reward
    // button that touch looks for.
    row(id).fillAchievement(id);
    await touch(id);
    await advance(1);
    await seeRewards();
  }
  await advance(1);
  expect(isShown('vDailyReceivePowerDialog')).toBe(true);

  // Restarting with the prize still unclaimed checks that the notices offer it again when they are
  // next opened.
  device = await reload(device);
  // the rewards that the stage still owes her
  await seeRewards();
  await openNotices();
  const before = owned(Const.ITEM_ID_RMB);
  // Takes the amount of the first pair in the group's reward, which is paid in the same currency
  // as the gems counted before.
  const [[, present]] = mgrDailyQuest.getGroupReward() as [[number, number]];
  await press('vDailyReceivePowerDialog/CC_buttonVideo');
  expect(owned(Const.ITEM_ID_RMB)).toBe(before + present);
  await advance(2);
  // Two seconds are enough for the reward to land and for the slide to the next group, which takes
  // 0.7 seconds by itself.
  expect([isShown('vDailyReceivePowerDialog'), mgrDailyQuest.getMainLineQuestId()]).toEqual([false, 2]);
  expect([row(12102).labelTitle.string, row(12102).questType]).toEqual([
    '通关“天台练歌”',
    QuestType.achievement,
  ]);
  await touch(12102);
  await advance(1);
  expect(textOf('vPreviewDialog/CC_labelTitle')).toBe('天台练歌');
  // The new group must outlast a restart too, and not fall back to the first.
  await reload(device);
  expect(mgrDailyQuest.getMainLineQuestId()).toBe(2);
});

test('rewards of notices fly into the purse; the prize for all comes when the last has landed', async () => {
  await startGame();
  await advance(3);
  const ids = mgrDailyQuest.getDailyQuestArr().map(({ id }) => id);
  for (const id of ids) mgrAchievement.getQuestAchievement(id)!.setState(QuestState.finished);
  await openNotices();
  const purse = () => textOf('vDailyQuestDialog/CC_labelRmb');
  const before = purse();
  // Nothing is advanced between the claims here, so several rewards are in the air together. This
  // is the case for which the dialog counts its claims.
  for (const id of ids) await press(`${row(id).name}/CC_buttonReward`);
  const state = () => [
    owned(Const.ITEM_ID_QUEST_POWER),
    isShown('vGotCoinDialog'),
    isShown('vDailyReceivePowerDialog'),
  ];
  // Three notices with one gem and one point of power each give 3 and 3 at once, while no dialog
  // may open yet.
  expect([owned(Const.ITEM_ID_RMB) - Number(before), ...state()]).toEqual([3, 3, false, false]);
  // what the tasks of the day count
  expect(owned(Const.ITEM_ID_TASK_NOTICE_QUEST)).toBe(3);
  // The purse lags behind what is owned until the flying gems arrive.
  expect(Number(purse())).toBeLessThan(owned(Const.ITEM_ID_RMB));
  await advance(2);
  expect([purse(), ...state()]).toEqual([`${owned(Const.ITEM_ID_RMB)}`, 3, false, true]);
});

test('a tap on "go" counts while the reward of another notice lands', async () => {
  await startGame();
  await advance(3);
  mgrAchievement.getQuestAchievement(TWO_SHOES)!.setState(QuestState.finished);
  await openNotices();
  let bLanded = false;
  systemEvents.on('MSG_GUIDE_POINT', ({ id }) => {
    // Once true it stays true, whatever guide messages follow.
    bLanded ||= id === 'vDailyQuestDialog.rewardCompleted';
  });
  await touch(TWO_SHOES);
  const finger = reach(`${row(FIRST_STAGE).name}/CC_buttonGo`);
  // The finger goes down before the reward lands and is lifted after it. The landing asks for the
  // rows to be filled again, and that must not cost the player her tap.
  touchDown(0, finger);
  while (!bLanded) await advance(FRAME);
  touchUp(0, finger);
  await advance(2);
  expect(isShown('vDailyQuestDialog')).toBe(false);
});

test('clothes that a notice pays are hers once, and have their card after the rest', async () => {
  await startGame();
  await advance(3);
  const DAISY = 12005;
  // Changes the loaded table row itself, so the first reward is one piece of clothing instead of
  // gems. That is why the gems may not grow below.
  Object.assign(mgrCfg.get('achievement_db', FIRST_STAGE)!, { rewardItemId1: DAISY, rewardAmount1: 1 });
  mgrAchievement.getQuestAchievement(FIRST_STAGE)!.setState(QuestState.finished);
  await openNotices();
  const diamonds = owned(Const.ITEM_ID_RMB);
  await touch(FIRST_STAGE);
  await advance(3);
  // Exactly one piece: paying it and showing its card must not add it twice.
  expect([owned(DAISY), owned(Const.ITEM_ID_RMB) - diamonds]).toEqual([1, 0]);
  expect([isShown('vGotItemDialog'), isShown('CC_nodeNewFlag')]).toEqual([true, true]);
});

test('a reward that lies below the notices does not bar them', async () => {
  await startGame();
  await advance(2);
  grantItems([{ itemId: Const.ITEM_ID_GOLD, amount: 5 }], '测试');
  await advance(1);
  mgrAchievement.getQuestAchievement(FIRST_STAGE)!.setState(QuestState.finished);
  // Opened directly, so that the notices come to lie above the coin reward that is already on the
  // screen.
  await openDialog('vDailyQuestDialog');
  await advance(2);
  await touch(FIRST_STAGE);
  await advance(3);
  await press('vDailyQuestDialog/CC_buttonClose');
  // Closing the notices works after the claim, and the older reward is still there beneath them.
  expect([isShown('vDailyQuestDialog'), isShown('vGotCoinDialog')]).toEqual([false, true]);
});

test('a reward is paid and shows in the purse although the notices close while it flies', async () => {
  await startGame();
  await advance(3);
  mgrAchievement.getQuestAchievement(FIRST_STAGE)!.setState(QuestState.finished);
  await openNotices();
  await touch(FIRST_STAGE);
  // Closes everything right after the claim, while the reward is still on its way.
  mgrDirector.closeAllDialog();
  await advance(1);
  // The shown amount has to catch up with the owned one even though the dialog that started the
  // flight is gone.
  expect(mgrPlayer.getShownAmount(Const.ITEM_ID_RMB)).toBe(owned(Const.ITEM_ID_RMB));
});

test('the door says when something can be claimed, also when no message tells of it', async () => {
  withoutVideos();
  await startGame();
  await advance(3);
  const SHOPS = 21201;
  // Replaces the whole group by this one notice, so nothing else can make the door change its
  // text.
  mgrDailyQuest.dailyQuestDict = {
    [SHOPS]: { type: QuestType.achievement, mainQuestId: 1, mainQuestIndex: 1, id: SHOPS },
  };
  mgrAchievement.addQuestAchievement(SHOPS, true);
  // as when a shop gets another suit: the income grows without a message
  vi.spyOn(mgrSGameBox, 'getSecondOutputCount').mockReturnValue(5000);
  const door = () => nodesNamed('CC_buttonDailyQuest')[0]!.getComponentInChildren(Label)!.string;
  await advance(1);
  // The income has grown, but nothing has counted it yet. The count is made when the notices open,
  // and then row and door both change.
  expect(door()).toBe('通告');
  await openNotices();
  expect([buttonOf(SHOPS), door()]).toEqual(['CC_buttonReward', '可领取']);
  await touch(SHOPS);
  await advance(1);
  await seeRewards();
});

test('each kind of "go" button leads to its screen', async () => {
  withoutVideos();
  await startGame();
  await advance(3);
  mgrPlayer.setName('小汐');
  const rows: AchievementRow[] = Object.values(mgrCfg.getDb('achievement_db')!);
  const seen = new Set<string>();
  const waiting = new Set<string>();
  for (const { id, guideSceneData, guideDialogData, guideMsgData } of rows) {
    const [scene] = Array.isArray(guideSceneData) ? guideSceneData : [];
    const view = scene ?? (guideDialogData && JSON.parse(guideDialogData)[0]);
    // Rows with the same view and the same message lead the same way, so just the first of them is
    // played.
    const way = JSON.stringify([view, guideMsgData]);
    if (seen.has(way) || (!view && !guideMsgData?.msgName)) continue;
    seen.add(way);
    // A view that is not registered cannot be opened. Its name is kept for the check at the end.
    if (view && !views.get(view)) {
      waiting.add(view);
      continue;
    }
    await openDialog('vHudDialog');
    await advance(1);
    // Rows that lead to a dialog are tried in the tasks of the day, because the notices do not
    // follow guideDialogData.
    const bDaily = !!guideDialogData;
    // Both lists are emptied first, so the dialog holds a single task and "CC_buttonGo" can mean
    // no other row.
    mgrAchievement.cleanQuestAchievement();
    mgrAchievement.cleanLotteryQuestAchievement();
    mgrAchievement.addQuestAchievement(id);
    mgrAchievement.addLotteryQuestAchievement(id);
    mgrDailyQuest.dailyQuestDict = {
      [id]: { type: QuestType.achievement, mainQuestId: 1, mainQuestIndex: 1, id },
    };
    await openDialog(bDaily ? 'vDailyTaskDialog' : 'vDailyQuestDialog');
    await advance(0.5);
    await tap('CC_buttonGo');
    await advance(3);
    const stageId = guideMsgData?.msgContext?.stageId;
    // Without a view of its own a message leads to the preview if it names a stage, otherwise to
    // the merge board.
    const place = view || (stageId ? 'vPreviewDialog' : 'vMergeDialog');
    // The id and the place stand on both sides so that a failure tells which row went wrong.
    expect([id, place, isShown(place)]).toEqual([id, place, true]);
    if (stageId)
      expect(textOf('vPreviewDialog/CC_labelTitle')).toBe(mgrCfg.get('stage_db', stageId as number, 'name'));
  }
  // nothing that the player gets to see leads to a screen that does not exist
  const asked = Object.values(mgrCfg.getDb('daily_quest_main_line_db')!)
    .flatMap((group) => Object.values(group))
    .map(({ achId }) => mgrCfg.get('achievement_db', achId, 'guideSceneData'));
  expect(asked.filter((views) => Array.isArray(views) && waiting.has(views[0]!))).toEqual([]);
});
