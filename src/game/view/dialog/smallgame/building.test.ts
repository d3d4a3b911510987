/*
 * Drives the preview dialog of the small game houses in a started game: levels, experience bar,
 * suits, tickets and the gold store. Amounts are written straight into mgrPlayer with `own`,
 * buttons are pressed as a player would, and labels, tips and the managers' numbers are read back.
 * The managers hold their state outside the dialog, so the game is started anew before each test.
 * Some tests replace the warp or the advert manager to stop the flow at the point they look at.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { nodesNamed } from '#engine/input/reach';
import { ProgressBar } from '#engine/ui/ProgressBar';
import { Const } from '#game/Const';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { gameIdEnum } from '#game/manager/smallgame/gameIdEnum';
import { mgrSGameBox } from '#game/manager/smallgame/mgrSGameBox';
import { mgrSGameGourd } from '#game/manager/smallgame/mgrSGameGourd';
import { mgrSGameStore } from '#game/manager/smallgame/mgrSGameStore';
import type { vSmallGameSuitListItem } from '#game/view/node/smallgame/vSmallGameSuitListItem';
import { sleep } from '#harness/engine';
import { advance, isShown, openDialog, press, startGame, tap, textOf } from '#harness/game';
import type { vSmallGamePreviewDialog } from './vSmallGamePreviewDialog';

const { gourd, box } = gameIdEnum;
const GOLD = Const.ITEM_ID_GOLD;
const EXP = Const.ITEM_ID_GOURD_EXP_ITEM;
const TICKET = Const.ITEM_ID_SGAME_GOURD_PLAY_COUNT;
const [CHEERING, SAILOR, WHALE, CAROUSEL] = [1001, 4001, 4002, 1017];
const own = (itemId: number, amount: number) => mgrPlayer._setItemAmount(itemId, amount);
const progress = () => nodesNamed('CC_progressBarPower')[0]!.getComponent(ProgressBar)!.progress;
/**
 * The text of the latest tip; undefined as long as none was shown.
 */
const said = () => vi.mocked(mgrTip.showMsgTip).mock.lastCall?.[0];

const open = async (gameId = gourd) => {
  const context = { gameId, backSceneName: 'vSmallGameMainDialog' };
  const dialog = await openDialog<vSmallGamePreviewDialog>('vSmallGamePreviewDialog', context);
  await advance(2);
  return dialog;
};
const complete = (...suitIds: number[]) => {
  // A suit is complete when its displayIds are all owned, so one of each will do.
  for (const id of suitIds) for (const part of mgrCfg.get('suit_db', id, 'displayIds')) own(part, 1);
};
const tapSuit = async (suitId: number) => {
  const items = nodesNamed('vSmallGameSuitListItem').map(({ parent }) => parent as vSmallGameSuitListItem);
  const cell = items.find((item) => item.suitId === suitId)!;
  await tap(cell.buttonBg.node);
  await advance(0.6);
};

beforeEach(async () => {
  await startGame();
  await advance(3);
  vi.spyOn(mgrTip, 'showMsgTip');
});
test('a house rises in level when experience and gold suffice, and says what is short', async () => {
  own(GOLD, 0);
  const dialog = await open();
  // Level 2 needs 10 experience and 89 000 gold. The steps are one short each: first 9 of 10, then
  // 88 999 of 89 000.
  const steps: [exp: number, gold: number, answer: string][] = [
    [9, 100_000, '经验值不足'],
    [10, 88_999, '升级消耗不足'],
  ];
  for (const [exp, gold, answer] of steps) {
    own(EXP, exp);
    own(GOLD, gold);
    await press('CC_buttonLvUpDisable');
    expect(said()).toBe(answer);
  }
  own(GOLD, 90_000);
  dialog.updateLvUpButtonState();
  await press('CC_buttonLvup');
  await advance(1);
  expect([textOf('CC_labelLv'), textOf('CC_labelProfit'), mgrPlayer.getItemAmount(GOLD)]).toEqual([
    '2',
    '75万/小时',
    1000,
  ]);
  // Experience is measured, not spent: the 10 stay and now count towards 40.
  expect([textOf('CC_labelProcessPower'), isShown('CC_buttonLvUpDisable')]).toEqual(['10/40', true]);

  // gold keeps coming in while she looks at the grey button
  own(EXP, 40);
  // The grey button checks again when it is pressed and raises the level itself, with 12 000 000 -
  // 12 000 000 = 0 left.
  own(GOLD, 12_000_000);
  await press('CC_buttonLvUpDisable');
  expect([textOf('CC_labelLv'), mgrPlayer.getItemAmount(GOLD)]).toEqual(['3', 0]);

  // At the top level no experience is asked for, so the bar shows a text and the gold price is
  // hidden.
  mgrSGameGourd.level = 10;
  expect([mgrSGameGourd.canUpgrade().tipStr, mgrSGameGourd.getExp()[2]]).toEqual(['已经是最高级了', 0]);
  dialog.refreshLvInfo();
  expect([textOf('CC_labelProcessPower'), isShown('CC_nodeLvupGold')]).toEqual(['已满级', false]);
  // what is played there, too
  expect(mgrSGameGourd.getCurrLvTempalte()!.stageIdArr).toContain(mgrSGameGourd.getStageId());
});

test('the experience bar grows by what the last game has brought', async () => {
  own(EXP, 2);
  // The start of a game notes the 2 experience owned. With 7 now and 10 needed, the bar runs from
  // 0.2 to 0.7, and the bounds below catch it on the way.
  mgrSGameStore.sendMsg('MSG_SMALL_GAME_BEGIN', { gameId: gourd });
  own(EXP, 7);
  const dialog = await openDialog<vSmallGamePreviewDialog>('vSmallGamePreviewDialog', { gameId: gourd });
  expect(progress()).toBeGreaterThan(0.2);
  expect(progress()).toBeLessThan(0.65);
  // a new run of the bar ends the one before
  dialog.refreshLvInfo();
  await advance(1.1);
  expect(progress()).toBeCloseTo(0.7);
  // 25 of 10 is shown as a full bar, not beyond 1.
  own(EXP, 25);
  dialog.refreshLvInfo();
  await advance(1.1);
  expect([textOf('CC_labelProcessPower'), progress()]).toEqual(['10/10', 1]);
});

test('complete suits make a house earn more', async () => {
  complete(CHEERING, SAILOR);
  await open();
  await press('CC_buttonSuitItem2');
  expect(said()).toBe('等级还不够呢');
  await press('CC_buttonSuitItem1');
  await advance(1);
  const events = vi.spyOn(mgrStatics, 'statisCommonEvent');
  await tapSuit(CHEERING);
  // One suit adds five percent: 21 becomes 22.05 gold a second.
  expect([mgrSGameGourd.getSecondOutputCount(), events.mock.calls]).toEqual([21 * 1.05, [[101050, [1]]]]);
  await tapSuit(CHEERING);
  expect(said()).toBe('该套装已选择');
  await tapSuit(SAILOR);
  expect(said()).toBe('装备套装达到上限了');
  // The place is still taken, yet the answer speaks of the incomplete suit: completeness is
  // checked before room.
  await tapSuit(CAROUSEL);
  expect(said()).toBe('还没有收集齐的呢');
  await press('vSmallGameSuitDialog/CC_buttonConfirm');
  await advance(1);
  expect(textOf('CC_labelSuitAdddition')).toBe('+5%');

  await press('vSmallGamePreviewDialog/CC_buttonSuitItem1');
  await advance(1);
  // The first press takes the suit out, the second finds an empty place.
  await press('vSmallGameSuitDialog/CC_buttonSuitItem1');
  await press('vSmallGameSuitDialog/CC_buttonSuitItem1');
  expect([said(), mgrSGameGourd.getSecondOutputCount()]).toEqual(['没有选中的套装，无法卸下', 21]);
});

test('suits move up when one is taken out; a fourth has no place and no event', async () => {
  mgrSGameBox.level = 10;
  complete(CHEERING, SAILOR, WHALE, 2001);
  const heard: string[] = [];
  for (const name of ['MSG_SMALL_GAME_SUIT_CHANGED', 'MSG_BOX_DRESSED_SUIT_CHANGED'])
    mgrTip.registerListeners({ [name]: () => heard.push(name) });
  await openDialog('vSmallGameSuitDialog', { gameId: box, index: 3 });
  const events = vi.spyOn(mgrStatics, 'statisCommonEvent');
  // Level 10 offers three places, so three events are sent and the fourth tap gets the tip.
  for (const suitId of [CHEERING, SAILOR, WHALE, 2001]) await tapSuit(suitId);
  expect([said(), events.mock.calls.map(([id]) => id)]).toEqual([
    '装备套装达到上限了',
    [101003, 101004, 101005],
  ]);
  expect(heard.slice(0, 2)).toEqual(['MSG_SMALL_GAME_SUIT_CHANGED', 'MSG_BOX_DRESSED_SUIT_CHANGED']);
  await press('vSmallGameSuitDialog/CC_buttonSuitItem1');
  // With the first gone, SAILOR moves from 2 to 1 and WHALE from 3 to 2, without a gap.
  expect(mgrSGameStore.getDressedSuitInfoArr(box)).toEqual([
    { suitId: SAILOR, index: 1 },
    { suitId: WHALE, index: 2 },
  ]);
  // one suit may help both houses
  mgrSGameStore.addDressedSuitId(gourd, 1, SAILOR);
  // Reads the suits back from the record, so they must have been saved for both houses.
  mgrSGameStore.loadRecord();
  expect([mgrSGameStore.isSuitBeUsed(gourd, SAILOR), mgrSGameStore.isSuitBeUsed(box, SAILOR)]).toEqual([
    true,
    true,
  ]);
});

test('the start button opens the game once, and leaves it to the game to take the ticket', async () => {
  await open(box);
  // Nothing opens, so the preview stays and the second press can reach the same button.
  const warp = vi.spyOn(mgrDirector, 'warpDialogWithEffect').mockReturnValue(undefined);
  own(Const.ITEM_ID_BOX_EXP_ITEM, 4);
  await press('CC_buttonStart');
  await press('CC_buttonStart');
  expect(warp).toHaveBeenCalledTimes(1);
  const [view, context] = warp.mock.lastCall!;
  expect([view, context]).toMatchObject([
    'vSmallGameBoxDialog',
    { gameId: box, stageId: 1, backSceneName: 'vSmallGameMainDialog' },
  ]);
  expect(context!.preloadResArr[0]).toEqual({ url: 'view/gamebox/stage01', assetType: 'prefab' });
  expect(mgrSGameBox.getCanPlayCount()).toBe(5);
  // The start noted 4 experience, so 10 now means a gain of 6.
  own(Const.ITEM_ID_BOX_EXP_ITEM, 10);
  expect(mgrSGameStore.getLastExpIncrement(box)).toBe(6);
});

test('without plays a video gives one; whether it is offered is drawn once, and its pause may end', async () => {
  // All five tickets go. The next one comes after 20 minutes, of which a few seconds have passed
  // when the label is read.
  mgrPlayer.addItemAmount(TICKET, -5, '');
  const draw = vi.spyOn(mgrAd, 'preCheckCanTriggerAdEvent').mockReturnValue(false);
  const pause = vi.spyOn(mgrAd, 'getAdEventRemainCd').mockReturnValue(30);
  const warp = vi.spyOn(mgrDirector, 'warpDialogWithEffect').mockReturnValue(undefined);
  await open();
  expect(textOf('CC_labelBaadgeRecoverTime')).toMatch(/^19:5\d$/);
  await press('CC_buttonStart');
  // While the pause of 30 runs, the chance is not even drawn.
  expect([said(), draw.mock.calls]).toEqual(['先去玩下其它的吧', []]);
  draw.mockReturnValue(true);
  pause.mockReturnValue(0);
  await advance(1);
  // Many frames go by, yet the draw is asked once and its answer kept.
  expect([isShown('CC_nodeAdButtonFlag'), draw.mock.calls.length]).toEqual([true, 1]);
  await press('CC_buttonStart');
  await advance(1);
  expect([warp.mock.lastCall?.[0], mgrSGameGourd.getCanPlayCount()]).toEqual(['vSmallGameGourdDialog', 1]);
});

test('a video that was drawn as not offered stays away until there are plays again', async () => {
  own(TICKET, 0);
  const draw = vi.spyOn(mgrAd, 'preCheckCanTriggerAdEvent').mockReturnValue(false);
  await open();
  draw.mockReturnValue(true);
  await advance(1);
  expect([isShown('CC_nodeAdButtonFlag'), draw.mock.calls.length]).toEqual([false, 1]);
  // A ticket ends the wait and with it the old draw; at 0 again a new one is made, which now says
  // yes.
  own(TICKET, 1);
  await advance(0.1);
  expect(isShown('CC_nodeBadgeRecoverBase')).toBe(false);
  own(TICKET, 0);
  await advance(0.1);
  expect(isShown('CC_nodeAdButtonFlag')).toBe(true);
});

test('the gold store of a house fills from the first start on, up to its capacity', () => {
  const since = mgrSGameGourd.lastReceiveRewardTime;
  sleep(1000);
  mgrSGameGourd.loadRecord();
  expect(mgrSGameGourd.lastReceiveRewardTime).toBe(since);
  expect(mgrSGameGourd.getOutputCount()).toBeGreaterThanOrEqual(21_000);
  sleep(1e6);
  // 21 a second would make 21 million; the store stops at 380 000, full after about five hours.
  expect([mgrSGameGourd.getOutputCount(), mgrSGameGourd.getOutputProgress()]).toEqual([380_000, 1]);
  // Now the last receipt lies in the future; the count is then 0, not negative.
  mgrSGameGourd.lastReceiveRewardTime += 1e7;
  expect(mgrSGameGourd.getOutputCount()).toBe(0);
});
