/*
 * Plays through the ranking dialog and the dialog that pays for last week's places, in a game
 * started anew by each test. The tests press buttons by node name, let time pass with advance, and
 * then read labels, dialogs and the diamond count. Managers are shared with the running game, so
 * some tests write straight into their state to set up a rank, or replace a single method to feign
 * an advert or a banner.
 */
import { expect, test, vi } from 'vitest';
import { Label } from '#engine/ui/Label';
import { Sprite } from '#engine/ui/Sprite';
import { Const } from '#game/Const';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrBannerInt } from '#game/manager/ad/mgrBannerInt';
import { mgrOfflineCollection } from '#game/manager/contest/mgrOfflineCollection';
import { mgrOfflinePvp } from '#game/manager/contest/mgrOfflinePvp';
import { isPlayer } from '#game/manager/contest/OfflineWeeklyRank';
import { mgrChannel } from '#game/manager/core/mgrChannel';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrTip } from '#game/manager/core/mgrTip';
import { sAvatar } from '#game/manager/dress/sAvatar';
import { mgrPkMirror } from '#game/manager/duel/mgrPkMirror';
import {
  advance,
  dialogNamed,
  hold,
  isShown,
  openDialog,
  press,
  startGame,
  textOf,
  travel,
} from '#harness/game';
import { find } from '#harness/look';

const HOST_ICON = '2d/ui/ad/ad_icon_head_line';
const diamonds = () => mgrPlayer.getItemAmount(Const.ITEM_ID_RMB);

test('there are three boards of dressed players; a tap shows what a player wears, piece by piece', async () => {
  await startGame();
  mgrPlayer.setName('小汐');
  await advance(3);
  await press('CC_buttonRank');
  await advance(2);
  for (const [tab, manager] of [
    ['Pvp', mgrOfflinePvp],
    ['PkMirror', mgrPkMirror],
    ['Human', mgrOfflineCollection],
  ] as const) {
    await press(`CC_toggleButton${tab}`);
    // The first three stand on the podium, so the fourth player is the first one to look for among
    // the list's rows.
    const [first, , , fourth] = manager.getPvpDatas(99);
    expect(textOf('CC_labelHumanAvatrName1')).toBe(first!.name);
    const rows = find(`CC_nodeRank${tab}List`)!.getComponentsInChildren(Label);
    expect(rows.map(({ string }) => string)).toContain(fourth!.name);
  }
  expect(textOf('CC_labelRankHuman')).toBe(`排名:${mgrOfflineCollection.getPlayerData()!.rank}`);
  expect([isShown('CC_nodeTitlePart'), isShown('CC_nodeTitlePvp')]).toEqual([true, false]);

  // The outfit is written into the manager's own row while the board is open. The tap finds it
  // because the podium holds that same object and not a copy.
  const first = mgrOfflineCollection.rank.state.pvpDatas[0]!;
  const outfit = new sAvatar();
  outfit.fillByPartIds([12036]);
  first.data = outfit.serializeToText();
  await press('CC_buttonTopHuman1');
  await advance(1);
  expect(textOf('vRankCollectionPlayerPartDialog/CC_labelTitle')).toBe(first.name);
  expect([isShown('CC_nodeTypeBg12'), isShown('CC_nodeTypeBg13')]).toEqual([false, true]);
  const detail = vi.spyOn(mgrTip, 'showItemDetailDialog').mockReturnValue(null);
  await press('CC_buttonType12');
  await press('CC_buttonType13');
  // Two presses but one call: part 12036 fills type 12, while type 13 is empty and opens nothing.
  expect(detail.mock.calls).toEqual([[12036, 1, expect.objectContaining({ bCanBuy: false })]]);
});

test('a strip with other games stands in the corner, above the banner, and hides no rank', async () => {
  const { host } = await startGame();
  mgrPlayer.setName('小汐');
  vi.spyOn(mgrChannel, 'canGameInterPush3').mockReturnValue(true);
  vi.spyOn(mgrBannerInt, 'isBannerView').mockReturnValue(true);
  vi.spyOn(mgrAd, 'getBannerHeight').mockReturnValue(110);
  await openDialog('vHudRankDialog');
  await advance(2);
  const strip = () => find('vJumpOtherGameBannerItemVertical')!.worldBox();
  expect(strip()).toMatchObject({ x: 0, y: 110, width: 97 });
  const ranks = find('CC_nodeRankPvpList')!
    .getComponentsInChildren(Label)
    .filter(({ node }) => node.name === 'CC_labelRank');
  expect(ranks.length).toBeGreaterThan(4);
  // The strip is 97 wide and starts at x 0, so a rank label further left than 97 would lie beneath
  // it.
  for (const { node } of ranks) expect(node.worldBox().x).toBeGreaterThanOrEqual(97);

  host.resize(700, 1024);
  await advance(0.1);
  expect(strip()).toMatchObject({ x: 0, y: 110 });
  // Half of the new width of 700 is 350, and the podium keeps its shift of 43 to the right after
  // the resize.
  expect(find('CC_nodeTopHuman3')!.toWorld({ x: 0, y: 0 }).x).toBe(350 + 43);
});

test('a player who is not on the board is led to a free room, or to all her rooms when none is free', async () => {
  await startGame();
  mgrPlayer.setName('小汐');
  const onAir = (index: number) => mgrOfflinePvp.startBoxShow(index, new sAvatar());
  // With room 1 taken, the first free one is room 2. The new week then leaves the player without a
  // rank, which brings up the button that leads to a room.
  onAir(1);
  travel.toNextSunday();
  await advance(1);
  const goOnAir = async () => {
    mgrDirector.warpDialogWithEffect('vHudRankDialog');
    await advance(5);
    await press('CC_buttonGoPvp');
    await advance(5);
  };
  await goOnAir();
  expect(dialogNamed('vRoomDialog').pvpBoxIndex).toBe(2);
  onAir(2);
  // Her own row is taken out again, since a ranked player would see her place instead of the
  // button.
  mgrOfflinePvp.state.pvpDatas = mgrOfflinePvp.getPvpDatas().filter((row) => !isPlayer(row));
  await goOnAir();
  expect([isShown('vRoomDialog'), isShown('vPvpBoxListDialog')]).toEqual([false, true]);
});

test('two fingers on the tabs choose one of them, which then looks pressed', async () => {
  await startGame();
  mgrPlayer.setName('小汐');
  await openDialog('vHudRankDialog');
  await advance(2);
  const first = hold('CC_toggleButtonPkMirror', 0.5);
  // The second finger is down for 0.1 seconds and lifts before the first, which is held for 0.5.
  // The late release of the first must not make its own tab look pressed again.
  await hold('CC_toggleButtonHuman', 0.1, 1);
  await first;
  const board = dialogNamed('vHudRankDialog');
  const tabs = [board.toggleButtonPvp, board.toggleButtonPkMirror, board.toggleButtonHuman];
  expect(tabs.map((tab) => tab.isPressed())).toEqual([false, false, true]);
});

test('the way back from the board leads to the same contestant', async () => {
  await startGame();
  mgrPlayer.setName('小汐');
  const [playerData] = mgrOfflinePvp.getRandomPvpDatas(1);
  mgrDirector.warpDialogWithEffect('vPvpPkDialog', { playerData });
  await advance(6);
  await press('vPvpPkDialog/CC_buttonRank');
  await advance(4);
  // The contest screen is really gone here, so the contestant can come back only through the
  // context that was handed to the board.
  expect(find('vPvpPkDialog')).toBeUndefined();
  await press('vHudRankDialog/CC_buttonClose');
  await advance(4);
  expect(dialogNamed('vPvpPkDialog')).toMatchObject({
    context: { playerData: { uid: playerData!.uid } },
  });
});

test('the diamonds for last week are paid once', async () => {
  await startGame();
  mgrPlayer.setName('小汐');
  // The player gets a place on two of the boards before the week ends. The duel board is left out
  // and therefore reads as unranked.
  mgrOfflineCollection.updatePlayerCollection();
  mgrOfflinePvp.replacePlayerData('', 1);
  travel.toNextSunday();
  await advance(1);
  const won = [mgrOfflinePvp, mgrOfflineCollection].map((board) => board.tryGetLastWeekRankReward()![1]);
  const sum = won[0]! + won[1]!;
  const before = diamonds();
  await openDialog('vPvpDailyRewardDialog');
  expect([textOf('CC_labelRankPkMirror'), textOf('CC_labelRewardAmount')]).toEqual(['未上榜', `+${sum}`]);
  // closed before it has paid, it still owes the reward
  mgrDirector.closeAllDialog();
  // Enough time for a payment to show up if closing the dialogs had wrongly caused one.
  await advance(1);
  expect([diamonds(), mgrOfflinePvp.getLastWeekRank() > 0]).toEqual([before, true]);

  await openDialog('vPvpDailyRewardDialog');
  await press('CC_buttonReward');
  await advance(1);
  // Pressed before the countdown ends, the button pays double.
  expect(diamonds()).toBe(before + 2 * sum);
  vi.spyOn(mgrAd, 'preCheckCanTriggerAdEvent').mockReturnValue(false);
  // Opened once more with nothing owed, the dialog offers +0, and a press leaves the diamonds as
  // they were.
  await openDialog('vPvpDailyRewardDialog');
  expect([textOf('CC_labelRewardAmount'), textOf('CC_labelButtonReward')]).toEqual(['+0', '领取']);
  await press('CC_buttonReward');
  expect(diamonds()).toBe(before + 2 * sum);
});

test('a finger that goes down before the countdown ends still gets the double reward', async () => {
  await startGame();
  mgrOfflinePvp.rank.state.lastWeekRank = 12;
  const before = diamonds();
  await openDialog('vPvpDailyRewardDialog');
  const sum = Number(textOf('CC_labelRewardAmount'));
  await advance(2);
  // Two seconds have passed and the finger stays down for one more, so the countdown of three runs
  // out under it. What counts is when the finger went down.
  await hold('CC_buttonReward', 1);
  await advance(1);
  expect(diamonds()).toBe(before + 2 * sum);
});

test('the reward for last week is paid once when she lets the video pass, closes it or is refused it', async () => {
  await startGame({
    prepare: ({ server }) => server.on('parameters.json', () => '{"ad_flag_style":"1"}'),
  });
  vi.spyOn(mgrAd, 'preCheckCanTriggerAdEvent').mockReturnValue(true);
  // The advert claims to have started but reports no end by itself, so the test decides how each
  // round goes on.
  vi.spyOn(mgrAd, 'triggerAdEvent').mockReturnValue(true);
  const open = async () => {
    mgrOfflinePvp.rank.state.lastWeekRank = 12;
    await openDialog('vPvpDailyRewardDialog');
    return Number(textOf('CC_labelRewardAmount'));
  };
  const before = diamonds();
  const sum = await open();
  expect([textOf('CC_labelButtonReward'), textOf('CC_labelBackTime')]).toEqual(['双倍领取', '3']);
  const mark = find('CC_spriteAdButtonFlag')!.getComponent(Sprite)!;
  expect([isShown('CC_spriteAdButtonFlag'), mark._sprite_frame_url]).toEqual([true, HOST_ICON]);
  // Once the three seconds are over, the button offers the single reward and a press pays it
  // without a video.
  await advance(3);
  expect(textOf('CC_labelButtonReward')).toBe('单倍领取');
  await press('CC_buttonReward');
  expect([diamonds(), mgrOfflinePvp.getLastWeekRank()]).toEqual([before + sum, 0]);
  await advance(1);

  await open();
  await press('CC_buttonReward');
  // While the video should be starting there is no way to close. The close button comes within
  // three seconds, and until it is used the rank of 12 shows that the reward is still owed.
  expect(isShown('vPvpDailyRewardDialog/CC_nodeClose')).toBe(false);
  await advance(3);
  expect(mgrOfflinePvp.getLastWeekRank()).toBe(12);
  await press('vPvpDailyRewardDialog/CC_buttonClose');
  expect([diamonds(), mgrOfflinePvp.getLastWeekRank()]).toEqual([before + 2 * sum, 0]);
  await advance(1);

  await open();
  await press('CC_buttonReward');
  // The refusal is sent by hand under the id of this advert. It turns the button back to the
  // single reward, which the next press pays.
  mgrAd.sendMsg('MSG_AD_EVENT_FAILD', { adEventId: 'video_pvp_week_reward_name' });
  expect(textOf('CC_labelButtonReward')).toBe('单倍领取');
  await press('CC_buttonReward');
  // Rank 12 was set before each of the three rounds, so the sum read in the first holds for all:
  // three single payments.
  expect(diamonds()).toBe(before + 3 * sum);
});
