/*
 * Follows the way from the end of a small game back to the preview of its house: the result
 * dialog, the monster to be hammered, the sum it leaves, and sharing. `begin` starts the game with
 * chosen remote switches; `finish` ends a stage in the manager and opens the result with what it
 * returned, so a test need not play. The tests then press buttons, compare labels and check that
 * the amounts owned rise once. The monster and its sum are also opened on their own, with an item
 * and an amount. The last test turns to the weekly board.
 */
import { expect, test, vi } from 'vitest';
import { nodesNamed } from '#engine/input/reach';
import { Label } from '#engine/ui/Label';
import { ProgressBar } from '#engine/ui/ProgressBar';
import { unchecked } from '#engine/unchecked';
import { Const, QuestState } from '#game/Const';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrVideoRecorder, RECORD_FINISH } from '#game/manager/ad/mgrVideoRecorder';
import { mgrCop } from '#game/manager/core/mgrCop';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrAchievement } from '#game/manager/quest/mgrAchievement';
import { mgrMainQuestTask } from '#game/manager/quest/mgrMainQuestTask';
import type { sAchievement } from '#game/manager/quest/sAchievement';
import { mgrSGameGourd } from '#game/manager/smallgame/mgrSGameGourd';
import { mgrSGameStore } from '#game/manager/smallgame/mgrSGameStore';
import type { Device, Setup } from '#harness/engine';
import {
  advance,
  dialogNamed,
  FRAME,
  hold,
  isShown,
  openDialog,
  press,
  startGame,
  tap,
  textOf,
} from '#harness/game';
import { hasDot, isOpen, leftBy, owned, seeRewards } from '#harness/player';

const { ITEM_ID_GOLD: GOLD, ITEM_ID_RMB: GEM, ITEM_ID_GOURD_EXP_ITEM: EXP } = Const;
const RESULT = 'vSmallGameResultDialog';
const HAMMER = 'vSmallGameResultOpenBoxDialog';
const SUM = 'vGotCoinSgameOpenBoxResultDialog';
/**
 * The result dialog has a button of the same name, hence the path.
 */
const THROW = `${HAMMER}/CC_buttonReceive`;

const begin = async (cops: Record<string, number> = {}, setup: Setup = {}): Promise<Device> => {
  const device = await startGame(setup);
  // by then the main screen has begun its recording
  await advance(4);
  mgrPlayer._playerName = '小汐';
  // Sharing is off unless a test switches it on: `cops` comes after the default and overrides it.
  for (const [key, value] of Object.entries({ b_share: 0, ...cops })) mgrCop.setRemoteValue(key, value);
  return device;
};
/**
 * Starts from what the killed device had stored; the remote switches fall back to the defaults of
 * `begin`.
 */
const restart = (killed: Device) => begin({}, leftBy(killed));

const finish = async (bSuccess: boolean) => {
  // The dialog gets this very object, so a test may still change the monster in it after `finish`.
  const result = mgrSGameGourd.finishStage(1, bSuccess);
  // clothes would bring a card of their own
  result.rewards = result.rewards.filter(({ itemId }) => mgrPlayer.getFlag(itemId) !== Const.ITEM_FLAG_PART);
  mgrDirector.warpDialogWithSmallEffect(RESULT, result);
  await advance(3);
  return result;
};
/** Taps until the monster has had enough. */
const hammer = async () => {
  await advance(2);
  // At most 13 throws, more than the nine hits that the monster is given below.
  for (let n = 0; n < 13 && !isShown(SUM); n++) {
    await tap(THROW);
    await advance(0.5);
  }
  await advance(1);
};

test('a game is won, the monster hammered, its sum doubled by a video; then the house opens', async () => {
  await begin({ sgame_gourd_bonus_ratio: 100 });
  vi.spyOn(mgrPlayer, 'tryGotAdGotExternalAmount').mockReturnValue(0);
  const count = vi.spyOn(mgrMainQuestTask, 'addSmallGameMainEndCount');
  const result = await finish(true);
  // Fixes item, amount and hits, so that the sums below are known.
  Object.assign(result, { monRewardItemId: GEM, monRewardItemAmount: 2, monHits: 9 });
  expect({
    success: isShown('CC_nodeSuccessResult'),
    failure: isShown('CC_nodeFaildResult'),
    count: count.mock.calls.length,
  }).toEqual({ success: true, failure: false, count: 1 });
  expect(textOf('CC_labelRewardItemAmount1')).toBe('10');
  expect(nodesNamed('CC_spriteOwn').filter((line) => line.activeInScene)).toHaveLength(1);
  // Noted after the game has been booked: taking the rewards in the dialog must add no more
  // experience.
  const [exp, gems] = [owned(EXP), owned(GEM)];

  await press(`${RESULT}/CC_buttonReceive`);
  // it has named the rewards, so no pop-up does
  expect(await seeRewards()).toEqual([]);
  await advance(1);
  expect([owned(EXP), isShown(HAMMER)]).toEqual([exp, true]);

  await hammer();
  expect(nodesNamed('CC_progressBar')[0]!.getComponent(ProgressBar)!.progress).toBeCloseTo(9 / 18);
  // the last hammer was still in the air
  const sum = 2 * 8;
  expect([textOf(`${SUM}/CC_labelAmount`), textOf(`${SUM}/CC_labelButtonVideo`)]).toEqual([`${sum}`, '双倍']);
  await press(`${SUM}/CC_buttonVideo`);
  expect(await seeRewards()).toEqual([`${2 * sum}`]);
  // A sum paid on opening as well would make it 48.
  expect(owned(GEM)).toBe(gems + 2 * sum);
  await advance(5);
  expect({ result: isShown(RESULT), sum: isShown(SUM), preview: isShown('vSmallGamePreviewDialog') }).toEqual(
    { result: false, sum: false, preview: true },
  );
});

test('the list of the best shows her place from its first frame on', async () => {
  await begin();
  mgrDirector.warpDialogWithSmallEffect(RESULT, mgrSGameGourd.finishStage(1, true));
  // Collects the scroll offsets of the frames in which the list can be seen. One value means that
  // it did not slide into place; above 0 means that it is scrolled away from its start.
  const places = new Set<number>();
  for (let time = 0; time < 3; time += FRAME) {
    await advance(FRAME);
    const list = dialogNamed(RESULT)?.listRank;
    if (list?.nodeContainer?.opacity) places.add(Math.round(list.scrollView!.offset.y));
  }
  expect(places.size).toBe(1);
  expect([...places][0]).toBeGreaterThan(0);
});

test('a game lost for lack of time: half the reward, no monster', async () => {
  await begin({ sgame_gourd_bonus_ratio: 100 });
  // Fixes the gold: 18万 below is 180 000, or 900 seconds at 200.
  vi.spyOn(mgrSGameGourd, 'getSecondOutputCount').mockReturnValue(200);
  // The game really opens here and nobody plays it, so its time runs out.
  mgrDirector.warpDialogWithEffect('vSmallGameGourdDialog', { gameId: 1, stageId: 1 });
  const sound = vi.spyOn(mgrSound, 'play');
  while (!isShown(RESULT)) await advance(1);
  await advance(3);
  expect([1, 2].map((n) => textOf(`CC_labelRewardItemAmount${n}`))).toEqual(['5', '18万']);
  expect([isShown('CC_nodeSuccessResult'), isShown('CC_nodeFaildResult')]).toEqual([false, true]);
  expect([1, 2, 3].map((n) => isShown(`CC_nodeRewardItem${n}`))).toEqual([true, true, false]);
  expect(sound.mock.calls.filter(([id]) => Number(id) >= 314 && Number(id) <= 316)).toHaveLength(1);
  vi.spyOn(mgrPlayer, 'getBascRewardGold').mockReturnValue(1);
  // each look at the chance draws it anew
  vi.spyOn(mgrAd, 'preCheckCanTriggerAdEvent').mockReturnValueOnce(true).mockReturnValue(false);
  // The first look says yes and later ones no, so a dialog that asked twice would lose the offer
  // it is to show.
  await press(`${RESULT}/CC_buttonReceive`);
  await advance(1);
  expect(textOf('CC_labelButtonExternalGotAmount')).toBe('600');
  expect(await seeRewards()).toHaveLength(2);
  await advance(5);
  // The ratio is 100 here too, so it is the loss that keeps the monster away.
  expect([RESULT, 'vSmallGameGourdDialog', HAMMER, 'vSmallGamePreviewDialog'].map(isShown)).toEqual([
    false,
    false,
    false,
    true,
  ]);
});

test('when the monster does not come, another tap calls it again', async () => {
  await begin({ sgame_gourd_bonus_ratio: 100 });
  Object.assign(await finish(true), { monRewardItemId: GEM, monRewardItemAmount: 2, monHits: 9 });
  // The first call opens nothing; after it the spy lets calls through again.
  const warp = vi.spyOn(mgrDirector, 'warpDialogWithSmallEffect').mockReturnValueOnce(undefined);
  await press(`${RESULT}/CC_buttonReceive`);
  await seeRewards();
  expect([warp.mock.calls.length, isShown(HAMMER)]).toEqual([1, false]);
  await press(`${RESULT}/CC_buttonReceive`);
  expect(isShown(HAMMER)).toBe(true);
  await advance(2);
  await press(`${HAMMER}/CC_buttonClose`);
  await advance(5);
  expect(isShown('vSmallGamePreviewDialog')).toBe(true);
});

test('the rewards fly and the monster comes when she has seen what sharing brings', async () => {
  await begin({ sgame_gourd_bonus_ratio: 100, b_share: 1 });
  vi.spyOn(mgrPlayer, 'tryGotAdGotExternalAmount').mockReturnValue(0);
  Object.assign(await finish(true), { monRewardItemId: GEM, monRewardItemAmount: 2, monHits: 9 });
  await press(`${RESULT}/CC_buttonShare`);
  // Read right after the press: the card is up and nothing flies yet.
  const seen = { card: isShown('vGotCoinDialog'), flying: isOpen('got item') };
  expect(seen).toEqual({ card: true, flying: false });
  await advance(3);
  // Three seconds have gone by, but the monster waits until the card has been seen.
  expect(isShown(HAMMER)).toBe(false);
  expect(await seeRewards()).toHaveLength(2);
  await advance(3);
  expect(isShown(HAMMER)).toBe(true);
});

test('another tap while the rewards fly does not send the monster away', async () => {
  await begin({ sgame_gourd_bonus_ratio: 100 });
  vi.spyOn(mgrPlayer, 'tryGotAdGotExternalAmount').mockReturnValue(0);
  Object.assign(await finish(true), { monRewardItemId: GEM, monRewardItemAmount: 2, monHits: 9 });
  await tap(`${RESULT}/CC_buttonReceive`);
  // Long enough for the first tap to work, too short for the rewards to have landed.
  await advance(0.6);
  await tap(`${RESULT}/CC_buttonReceive`);
  await advance(5);
  expect(isShown(HAMMER)).toBe(true);
});

test('when the game is killed, nothing is lost and nothing is paid twice', async () => {
  let device = await begin({ sgame_gourd_bonus_ratio: 100 });
  const look = () => [EXP, GOLD, GEM].map(owned);
  await finish(true);
  const won = look();
  // The new device replaces the old one, as the next restart must read what this one leaves.
  device = await restart(device);
  expect(look()).toEqual(won);

  await openDialog(SUM, { itemId: GEM, amount: 3 });
  await press(`${SUM}/CC_buttonVideo`);
  // The game is killed after the video but before the rewards were looked at. The 3 gems must be
  // there doubled, 6 in all.
  await advance(1);
  await restart(device);
  expect(owned(GEM)).toBe(won[2]! + 6);
});

test('tapping the last hammer and the close button together keeps the sum open', async () => {
  await begin();
  // With a single hit the one throw below is the last, and it ends the fight while another finger
  // is on the close button.
  await openDialog(HAMMER, {
    itemId: GEM,
    amount: 2,
    hits: 1,
  });
  await advance(2);
  // the hammer's finger leaves first
  await Promise.all([hold(THROW, 0.05, 0), hold(`${HAMMER}/CC_buttonClose`, 0.1, 1)]);
  await advance(3);
  expect([isShown(SUM), isShown(HAMMER)]).toEqual([true, true]);
});

test('after one tap the sum comes by itself; without any the monster waits', async () => {
  await begin();
  await openDialog(HAMMER, { itemId: GOLD, amount: 370, hits: 9 });
  await advance(20);
  expect(isShown(SUM)).toBe(false);
  await tap(THROW);
  // One throw of nine starts the wait: after 3.9 seconds there is no sum yet, 2.6 seconds later
  // there is, with 370 for the one hit.
  await advance(3.9);
  expect(isShown(SUM)).toBe(false);
  await advance(2.6);
  expect(textOf(`${SUM}/CC_labelAmount`)).toBe('370');
  await press(`${SUM}/CC_buttonClose2`);
  await advance(1);
  expect([isShown(SUM), isShown(HAMMER)]).toEqual([false, false]);
});

test.each(['CC_buttonVideo', 'CC_buttonClose2'])(
  'without a video the sum is paid as soon as it opens; %s only shows it',
  async (button) => {
    await begin();
    // With no video to double it there is nothing to wait for, so the 5 gems are paid on opening
    // and the button says 领取.
    vi.spyOn(mgrAd, 'preCheckCanTriggerAdEvent').mockReturnValue(false);
    const gems = owned(GEM);
    await openDialog(SUM, { itemId: GEM, amount: 5 });
    expect([owned(GEM) - gems, textOf(`${SUM}/CC_labelButtonVideo`)]).toEqual([5, '领取']);
    await press(`${SUM}/${button}`);
    expect({ seen: await seeRewards(), gems: owned(GEM) - gems, sum: isShown(SUM) }).toEqual({
      seen: ['5'],
      gems: 5,
      sum: false,
    });
  },
);

test('a video that fails leaves the offer open; two that succeed pay once', async () => {
  await begin();
  const gems = owned(GEM);
  const dialog = await openDialog(SUM, { itemId: GEM, amount: 5 });
  // The video is accepted but brings no answer; `answer` sends one by hand, with the user data of
  // request n.
  const trigger = vi.spyOn(mgrAd, 'triggerAdEvent').mockReturnValue(true);
  const answer = (name: string, n: number) =>
    dialog.sendMsg(unchecked(name), {
      adEventId: 'video_small_game_open_box_result',
      userData: trigger.mock.calls[n]![1],
    });
  await press(`${SUM}/CC_buttonVideo`);
  answer('MSG_AD_EVENT_FAILD', 0);
  expect([owned(GEM), isShown(`${SUM}/CC_buttonVideo`)]).toEqual([gems, true]);
  await press(`${SUM}/CC_buttonVideo`);
  // The second request is answered first and the older one after it. Together they may pay 2 * 5
  // gems once.
  answer('MSG_AD_EVENT_SUCCESSD', 1);
  answer('MSG_AD_EVENT_SUCCESSD', 0);
  expect(owned(GEM)).toBe(gems + 10);
});

test('where a video can be given up, there is a button for that beside the sum', async () => {
  await begin({ b_ad_close_btn: 1 });
  await openDialog(SUM, { itemId: GEM, amount: 5 });
  expect([isShown(`${SUM}/CC_buttonAdClose`), isShown(`${SUM}/CC_buttonClose2`)]).toEqual([true, false]);
  expect(textOf(`${SUM}/CC_labelButtonVideo`)).toBe('双倍领取');
});

/**
 * The lists of truth values in the table below follow this order.
 */
const WAYS = ['CC_nodeShare', 'CC_nodeRewardDesc', 'CC_buttonClose', 'CC_buttonReceive'];
// A row gives the remote switches, the shares left or seconds recorded, and which of WAYS are
// shown. With no shares left, sharing stays but its reward text goes.
test.each([
  ['a picture', { b_share: 1 }, {}, [true, true, true, false]],
  ['a picture, unpaid', { b_share: 1 }, { shares: 0 }, [true, false, true, false]],
  ['a recording', { video_share_mode: 1 }, { seconds: 6 }, [true, true, false, false]],
  ['a recording too short', { video_share_mode: 1 }, { seconds: 0 }, [false, false, false, true]],
  ['nothing', { video_share_mode: 2, b_share: 1 }, { seconds: 6 }, [false, false, false, true]],
])(
  'what can be shared after a game: %s',
  async (_what, cops, { shares = 3, seconds = 0 }: Record<string, number>, ways) => {
    await begin({ ...cops, video_share_delay_time: 4, sgame_gourd_bonus_ratio: 0 });
    mgrPlayer._setItemAmount(Const.ITEM_ID_SHARE_COUNT, shares);
    mgrVideoRecorder.recordStatus = RECORD_FINISH;
    mgrVideoRecorder.lastRecordVideoTime = seconds;
    await finish(true);
    expect(WAYS.map((name) => isShown(`${RESULT}/${name}`))).toEqual(ways);
    expect(isShown(`${RESULT}/CC_buttonVideoShareClose`)).toBe(false);
    await advance(4);
    // `finish` waited three of the four seconds of delay, so the button was not due before. It
    // comes where sharing is offered without a close button, as for a recording.
    expect(isShown(`${RESULT}/CC_buttonVideoShareClose`)).toBe(ways[0] && !ways[2]);
  },
);

test('a late answer to a share does not show the rewards again', async () => {
  await begin({ b_share: 1 });
  // The share is asked for but gets no answer, until one is sent by hand after the dialog's close
  // button was pressed.
  const share = vi.spyOn(mgrPlayer, 'tryShowShare').mockReturnValue(undefined);
  vi.spyOn(mgrPlayer, 'tryGotAdGotExternalAmount').mockReturnValue(100);
  const { rewards } = await finish(false);
  const tips = vi.spyOn(mgrTip, 'addGotItemTip');
  await press(`${RESULT}/CC_buttonShare`);
  expect(share).toHaveBeenCalledTimes(1);
  await press(`${RESULT}/CC_buttonClose`);
  mgrDirector.sendMsg('MSG_SDK_SHARE_RESULT', { bSuccessful: false });
  // One tip for each reward: a second showing would double the count.
  expect(tips).toHaveBeenCalledTimes(rewards.length);
  await seeRewards();
  await advance(5);
  expect(isShown('vSmallGamePreviewDialog')).toBe(true);
});

test('the board of the week shows places and goals; a goal is claimed once, or doubled by a video', async () => {
  await begin();
  // With 12 wins the goals of 5 and 10 are reached and that of 15 is not; they pay 3, 4 and 5.
  const goals = [5, 10, 15].map((maxCount, i) => ({
    id: i + 1,
    count: 12,
    maxCount,
    state: i < 2 ? QuestState.finished : QuestState.normal,
    template: { rewardAmount1: 3 + i },
  })) as unknown as sAchievement[];
  vi.spyOn(mgrAchievement, 'getAchievementsByCategory').mockReturnValue(goals);
  vi.spyOn(mgrAchievement, 'getAchievement').mockImplementation((id) => goals[Number(id) - 1]!);
  // Hands out a finished goal once and gives null after that. It adds no gems itself, so a rise
  // comes from the board.
  vi.spyOn(mgrAchievement, 'obtainReward').mockImplementation((id) => {
    const goal = goals[Number(id) - 1]!;
    if (goal.state !== QuestState.finished) return null;
    goal.state = QuestState.received;
    return [[GEM, goal.template!.rewardAmount1]];
  });
  const say = vi.spyOn(mgrTip, 'showMsgTip');
  // Cancel in the prompt takes the plain reward, the video the double one.
  const claim = async (answer: string) => {
    await press('CC_buttonRewardRank');
    await advance(0.5);
    await press(`vPromptAdDialog/${answer}`);
    await seeRewards();
  };
  const line = () => [textOf('CC_labelRewardRank'), textOf('CC_labelRewardCount')];

  mgrSGameStore.addSuccessCount(12);
  await openDialog('vSmallGameRankDialog');
  expect(textOf('CC_labelMyRank')).toBe('当前次数:12');
  const places = nodesNamed('vSmallGameRankItem/CC_labelRank').map(
    (node) => node.getComponent(Label)!.string,
  );
  // The list begins after place 3, as the first three are shown apart from it.
  expect(places).toContain('4');
  expect(places).not.toContain('3');
  const sound = vi.spyOn(mgrSound, 'play');
  for (const name of ['CC_buttonTopHuman1', 'vSmallGameRankItem/CC_buttonBg'])
    await tap(nodesNamed(name)[0]!.toWorld());
  expect(sound).not.toHaveBeenCalled();
  const gems = owned(GEM);
  expect([line(), hasDot('CC_buttonRewardRank')]).toEqual([['胜利5次 奖励:', '3'], true]);
  await claim('CC_buttonCancel');
  expect([owned(GEM) - gems, line()]).toEqual([3, ['胜利10次 奖励:', '4']]);
  await claim('CC_buttonVideo');
  // 3 + 2 * 4 = 11 gems. The last goal stands at 12 of 15, so the dot goes.
  expect({ gems: owned(GEM) - gems, line: line(), dot: hasDot('CC_buttonRewardRank') }).toEqual({
    gems: 11,
    line: ['胜利15次 奖励:', '5'],
    dot: false,
  });
  await press('CC_buttonRewardRank');
  expect(say).toHaveBeenLastCalledWith('再赢3局就能领啦');
  goals[2]!.state = QuestState.received;
  await press('CC_buttonRewardRank');
  expect([say.mock.lastCall, owned(GEM) - gems]).toEqual([['已经领取过啦'], 11]);
});
