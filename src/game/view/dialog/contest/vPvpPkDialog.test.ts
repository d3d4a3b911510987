/*
 * Plays the live room from outside: the tests start the game, open the dialog, press buttons by
 * name and move time on with advance. Most of them begin with enter, which leaves the room ready
 * for gifts, and then compare amounts, scores and states before and after an action. They cover
 * the contestant's routine, the cost and count of gifts, leaving and coming back, and the balloon
 * lottery with its payment. Tips are caught in an array that is emptied before each test. Exact
 * waits matter, because walks, talks and effects run on the game's time.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { nodeAt } from '#engine/input/hit';
import { reach } from '#engine/input/reach';
import { touchDown, touchUp } from '#engine/input/touch';
import type { Node } from '#engine/scene/Node';
import { Const } from '#game/Const';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrVideoRecorder } from '#game/manager/ad/mgrVideoRecorder';
import { mgrOfflinePvp } from '#game/manager/contest/mgrOfflinePvp';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { type ItemId, mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrRecord } from '#game/manager/core/mgrRecord';
import { mgrTip } from '#game/manager/core/mgrTip';
import { advance, dialogNamed, isShown, press, startGame, tap, textOf } from '#harness/game';
import { useNetwork } from '#harness/network';
import { CLICK, SAVE } from '#harness/player';
import { Tools } from '#zuframework/utils/Tools';
import { LiveStage } from './pk/LiveStage';

const { ITEM_ID_GOLD, ITEM_ID_PVP_LIKE_COUNT, ITEM_ID_PVP_REWARD_CURR_NUM, ITEM_ID_TASK_LIVE_GIFT } = Const;
/**
 * In state 4 the room takes gifts, and after the third gift it stands in state 7 until the next
 * contestant is called.
 */
const [ST_CHOOSE, ST_REWARD] = [4, 7];

let tips: string[] = [];
beforeEach(() => {
  tips = [];
  vi.spyOn(mgrTip, 'showMsgTip').mockImplementation((text) => tips.push(text));
});

const room = () => dialogNamed('vPvpPkDialog');
const amount = (id: ItemId) => mgrPlayer.getItemAmount(id);
/**
 * The row is looked up anew each time, so the tests see the score on the board and not a copy held
 * by the room.
 */
const scoreOf = (uid: string) => mgrOfflinePvp.getPvpDatas().find((row) => row.uid === uid)!.score;
const onStage = () => room().pkItemLeft!.palyerUid!;

/** Enters the live room, and waits until the contestant presents herself and the panel takes touches. */
const enter = async () => {
  const device = await startGame();
  // The name must be there before the room opens, or the room asks for one first and does not
  // begin.
  mgrPlayer.setName('小汐');
  mgrPlayer.addItemAmount(ITEM_ID_GOLD, 1_000_000);
  mgrDirector.warpDialogWithEffect('vPvpPkDialog');
  await advance(6);
  return device;
};
const give = async (n: number): Promise<void> => {
  await press(`CC_buttonGiftItem${n}`);
  // The wait lets the gift play out before the next press. Tests about quick taps call gifts.click
  // directly instead.
  await advance(3.5);
};

test('a contestant comes in, talks and dances, viewers chat, and the player joins in', async () => {
  await enter();
  const { playerData } = room().context;
  expect(room().getState()).toBe(ST_CHOOSE);
  expect(onStage()).toBe(playerData!.uid);
  expect(textOf('vPvpPkDialog/CC_labelPlayerName')).toBe(playerData!.name);
  expect(room().nodeAvatarHuman.opacity).toBe(255);

  const movs = vi.spyOn(room().pkItemLeft!.viewAvatar!, 'playMovs');
  expect(isShown('CC_nodeAvatarShowTalk')).toBe(true);
  await advance(40);
  const bDances = movs.mock.calls.map(([list]) => list![1] === 'mov_1');
  // Four moves take about 25 seconds, or 6.25 each, so 40 seconds hold at least six calls. In each
  // call the second move of the list must be mov_1.
  expect(bDances.length).toBeGreaterThanOrEqual(6);
  expect(bDances.every((bDance) => bDance)).toBe(true);
  // her second talk is over
  expect(isShown('CC_nodeAvatarShowTalk')).toBe(false);

  const { comments } = room();
  // The serial number goes on counting when old comments are removed, so it shows how many have
  // come, while the array below shows how many are left.
  const said = comments.loadedCommentNodeSerialNumber;
  expect(said).toBeGreaterThanOrEqual(12);
  // comments that have left at the top are gone
  expect(comments.commentNodeArr.filter((comment) => comment).length).toBeLessThan(8);

  await press('CC_buttonSendCommunicate');
  expect(tips).toEqual(['先选择你要说的话吧']);
  await press('CC_buttonSelectCommunicateWord');
  const phrase = textOf('CC_labelToggleCommunicateItem2');
  await press('CC_toggleButtonCommunicateItem2');
  expect(textOf('CC_labelSelectCommunicateWord')).toBe(phrase);
  await press('CC_buttonSendCommunicate');
  const own = comments.commentNodeArr.find((comment) => comment?.context.bSelf)!;
  // Only the first 15 characters are compared with the phrase, so whatever the comment holds after
  // them does not matter.
  expect([own.context.name, own.context.commentStr!.slice(0, 15)]).toEqual(['小汐', phrase]);
  expect(textOf('CC_labelSelectCommunicateWord')).toBe('说点什么吧');
});

test("viewers come and chat on when the device's clock has gone back", async () => {
  const { clock } = await enter();
  const [said, visitor] = [room().comments.loadedCommentNodeSerialNumber, textOf('CC_labelPersonEnterTip')];
  // The wall clock jumps back by 86,400,000 milliseconds, which is one day. A loop that waited for
  // wall time to pass its last entry would stay silent for that day.
  clock.setWall(clock.now() - 86_400_000);
  await advance(10);
  expect(room().comments.loadedCommentNodeSerialNumber).toBeGreaterThan(said + 1);
  expect(textOf('CC_labelPersonEnterTip')).not.toBe(visitor);
});

test('a contestant talks only after every fourth dance, and waves for a lollipop', async () => {
  await enter();
  const said = new Set<string>();
  // The label holds one text at a time, so it is read every second. With a round of 25 seconds,
  // 100 seconds bring four talks, and the text from the entrance makes five.
  for (let i = 0; i < 100; i++) {
    await advance(1);
    said.add(textOf('vPvpPkDialog/CC_labelAvatarShowTalk'));
  }
  // four moves and a talk take 25 seconds
  expect(said.size).toBeLessThanOrEqual(5);
  const movs = vi.spyOn(room().pkItemLeft!.viewAvatar!, 'playMovs');
  await press('CC_buttonGiftItem1');
  expect(movs.mock.calls.map(([list]) => list)).toContainEqual(['mov_7', 'mov_1']);
});

test('four kinds of gifts add their stars; after three the next contestant comes in other clothes', async () => {
  await enter();
  const uid = onStage();
  const gold = amount(ITEM_ID_GOLD);
  // Gift prices follow this base amount. Fixed at 10, it makes gifts 1, 2 and 4 cost 200 gold
  // together.
  vi.spyOn(mgrPlayer, 'getBascRewardGold').mockReturnValue(10);
  for (const [gift, stars] of [
    [1, 1],
    [2, 3],
    [4, 15],
  ] as const) {
    const before = scoreOf(uid);
    await give(gift);
    expect([gift, scoreOf(uid) - before]).toEqual([gift, stars]);
  }
  expect(gold - amount(ITEM_ID_GOLD)).toBe(200);
  // Three gifts use three of the ten tickets, which leaves 7. The same three gifts count for the
  // task and for the next lottery.
  expect([7, 3, 3].map(String)).toEqual(
    [ITEM_ID_PVP_LIKE_COUNT, ITEM_ID_TASK_LIVE_GIFT, ITEM_ID_PVP_REWARD_CURR_NUM].map(
      (id) => `${amount(id)}`,
    ),
  );
  expect([room().getState(), isShown('CC_spriteCdShadow')]).toEqual([ST_REWARD, true]);

  // In the reward state a fourth gift is not given: the panel offers the change instead, and the
  // tickets stay at 7.
  await press('CC_buttonGiftItem3');
  expect({
    change: isShown('CC_nodeChange'),
    gifts: isShown('CC_nodeGiftLayout'),
    likes: amount(ITEM_ID_PVP_LIKE_COUNT),
  }).toEqual({ change: true, gifts: false, likes: 7 });
  const worn = room().lastPkPlayerData!.humanPartIds;
  await press('CC_buttonChange');
  await advance(7);
  const next = room().lastPkPlayerData!;
  expect([isShown('CC_nodeGiftLayout'), room().getState(), next.uid]).toEqual([
    true,
    ST_CHOOSE,
    room().context.playerData!.uid,
  ]);
  const kept = next.humanPartIds.filter((id) => worn.includes(id));
  // The next contestant may lack at most three of the parts worn before. If ten were worn, at
  // least seven must come back.
  expect(kept.length).toBeGreaterThanOrEqual(worn.length - 3);
  const before = scoreOf(onStage());
  await give(3);
  expect(scoreOf(onStage()) - before).toBe(8);
});

test('a gift she can not pay for still counts, but takes no ticket; a paid one arrives at once', async () => {
  await enter();
  mgrPlayer._setItemAmount(ITEM_ID_GOLD, 0);
  vi.spyOn(mgrPlayer, 'getBascRewardGold').mockReturnValue(10);
  await press('CC_buttonGiftItem2');
  await advance(1);
  // With no gold the gift is still counted for the contestant, but all ten tickets remain.
  expect([room().context.playerData!.giftCount, amount(ITEM_ID_PVP_LIKE_COUNT)]).toEqual([1, 10]);

  mgrDirector.closeAllDialog();
  mgrPlayer._setItemAmount(ITEM_ID_GOLD, 900);
  mgrPlayer._setItemAmount(ITEM_ID_PVP_LIKE_COUNT, 1);
  // With no tickets to be had from videos, the single ticket is all there is, and the second click
  // must be refused.
  vi.spyOn(mgrOfflinePvp, 'getAdLikeCount').mockReturnValue(0);
  const [playerData] = mgrOfflinePvp.getRandomPvpDatas(1);
  mgrDirector.warpDialogWithEffect('vPvpPkDialog', { playerData });
  await advance(6);
  const before = scoreOf(playerData!.uid);
  // The clicks follow each other without a wait. Gift 3 uses up the 900 gold and the last ticket
  // at once, and its 8 stars are on the board before any effect has played.
  room().gifts.click(3);
  room().gifts.click(1);
  expect([tips.at(-1), amount(ITEM_ID_GOLD)]).toEqual(['投票次数不足，请稍后再试', 0]);
  expect([scoreOf(playerData!.uid) - before, amount(ITEM_ID_PVP_LIKE_COUNT)]).toEqual([8, 0]);
  await advance(5);
  // The end of the effect must not add the stars a second time.
  expect(scoreOf(playerData!.uid) - before).toBe(8);
});

test('when the videos of the day are used up, the gift for a video says so and does not count', async () => {
  await enter();
  mgrAd.dailyAdSuccessedCountDict.video_pvpvote_reward = 10;
  // Three counted gifts would end the round. Four presses that bring the same tip each time show
  // that none of them was counted.
  for (let i = 0; i < 4; i++) await press('CC_buttonGiftItem4');
  expect([tips, room().context.playerData!.giftCount ?? 0]).toEqual([
    Array(4).fill('今天的视频看完啦，明天再来吧~'),
    0,
  ]);
});

test('back from the ranking the same contestant is there, with the gifts that she has got', async () => {
  await enter();
  await give(1);
  // The context is kept in a variable because the room is gone after the change of screen. Passing
  // it back brings the same contestant with her gift count.
  const { context } = room();
  const uid = onStage();
  await press('CC_buttonRank');
  await advance(3);
  expect(room()).toBeFalsy();
  mgrDirector.warpDialogWithEffect('vPvpPkDialog', context);
  await advance(6);
  expect([onStage(), room().context.playerData!.giftCount]).toEqual([uid, 1]);
});

test('she can leave although the video recorder never stops', async () => {
  await enter();
  vi.spyOn(mgrVideoRecorder, 'isCanShareVideo').mockReturnValue(true);
  // The recorder claims to be recording for as long as the test runs, so leaving has to depend on
  // a time limit.
  vi.spyOn(mgrVideoRecorder, 'isRecording').mockReturnValue(true);
  const warp = vi.spyOn(mgrDirector, 'warpDialogWithEffect').mockImplementation(() => {});
  await press('CC_buttonClose');
  await press('CC_buttonClose');
  expect(warp).not.toHaveBeenCalled();
  await advance(2);
  // Two presses must lead to a single change of screen.
  expect(warp.mock.calls).toEqual([['vPvpListDialog']]);
});

test('a player without a name is asked for one before the room begins', async () => {
  await startGame();
  mgrDirector.warpDialogWithEffect('vPvpPkDialog');
  await advance(4);
  expect([isShown('vInputNameDialog'), room().pkItemLeft]).toEqual([true, null]);
  await press('vInputNameDialog/CC_buttonConfrim');
  await advance(5);
  expect([!!mgrPlayer.getName(), room().getState()]).toEqual([true, ST_CHOOSE]);
});

test('when her tickets are used up, a video brings five', async () => {
  await enter();
  mgrPlayer._setItemAmount(ITEM_ID_PVP_LIKE_COUNT, 0);
  await advance(0.1);
  expect(isShown('CC_nodeFreeLikeCount')).toBe(false);
  await press('CC_buttonGiftItem1');
  await tap('vPromptAdDialog/CC_buttonVideo');
  await advance(3);
  expect([amount(ITEM_ID_PVP_LIKE_COUNT), tips.at(-1)]).toEqual([5, '可以给它打分啦']);
  mgrPlayer._setItemAmount(ITEM_ID_PVP_LIKE_COUNT, 0);
  vi.spyOn(mgrAd, 'getAdEventRemainCount').mockReturnValue(0);
  await press('CC_buttonGiftItem1');
  expect(tips.at(-1)).toBe('投票次数不足，请稍后再试');
});

/** A balloon that no other one covers. Those in front come last in the list. */
const balloon = async () => {
  const find = () =>
    room().lottery!.lotteryStep1ItemArr.find((one) => {
      const { node } = one.buttonEvent;
      // A balloon qualifies when it is nearly opaque, not popped and low enough, and when a hit
      // test at its centre finds its own button. Otherwise the touch would land on another node.
      return (
        one.opacity > 200 && !one.bPopped && one.y < 300 && nodeAt(node.toWorld({ x: 0, y: 0 })) === node
      );
    });
  // Balloons move with the game's time, so the search is repeated after each tenth of a second.
  while (!find()) await advance(0.1);
  return find()!;
};

test('the tenth gift brings balloons; five of them are paid once, also after a reload', async () => {
  const { storage } = await enter();
  // Nine gifts are already counted, so the next one is the tenth and starts the lottery.
  mgrPlayer._setItemAmount(ITEM_ID_PVP_REWARD_CURR_NUM, 9);
  await press('CC_buttonGiftItem1');
  await advance(2.5);
  expect([room().lotteryUIShowingStep, room().lottery!.lotteryStep1ItemArr.length]).toEqual([1, 10]);
  const said = room().comments.addedCommentNodeSerialNumber;
  vi.spyOn(mgrPlayer, 'getBascRewardGold').mockReturnValue(1000);
  const add = vi.spyOn(mgrPlayer, 'addItemAmount');
  await tap('CC_buttonCloseTips');
  // Six balloons are tapped although five may be opened. The sixth must change neither the count
  // nor the payment.
  for (let i = 0; i < 6; i++) {
    const finger = reach((await balloon()).buttonEvent.node);
    touchDown(0, finger);
    touchUp(0, finger);
    await advance(0.1);
  }
  expect(room().lottery!.lotteryStep1BombBallonCount).toBe(5);
  // The player tries to leave right after the last balloon. The five rewards must still be paid,
  // once each.
  room().onTouchButtonClose(CLICK);
  await advance(2);
  const rewards = add.mock.calls.filter(([, , reason]) => reason === '直播抽奖');
  // that is worth something in the third week, too
  const gold = rewards.flatMap(([id, n]) => (id === ITEM_ID_GOLD ? n : []));
  // With a base of 1000, each gold prize must be at least 60,000. The minimum of an empty list
  // would pass as well, so the next line makes sure that there was gold.
  expect(Math.min(...gold)).toBeGreaterThanOrEqual(60 * 1000);
  expect(gold.length).toBeGreaterThan(0);
  const won = rewards.map(([id]) => id);
  expect({
    won: won.length,
    spent: amount(ITEM_ID_PVP_REWARD_CURR_NUM),
    history: mgrOfflinePvp.getHistoryLotteryNum(),
  }).toEqual({ won: 5, spent: 0, history: 1 });
  const owned = won.map(amount);
  mgrRecord.flush();
  const saved = storage.get(SAVE)!;
  // The number was noted when the balloons came, so the viewers must have been silent since then.
  expect(room().comments.addedCommentNodeSerialNumber).toBe(said);
  // all that is left to do is to close the five pop-ups
  for (let i = 0; i < 40 && room().lotteryUIShowingStep; i++) {
    const got = [...mgrDirector.getRunningSceneCanvas().descendants()].find(({ name }) =>
      /^vGot\w+Dialog$/.test(name),
    );
    // Each pop-up is found by its name and closed. The loop gives up after 40 rounds of half a
    // second, and the checks below then fail.
    (got as Node & { closeDialog?: () => void })?.closeDialog?.();
    await advance(0.5);
  }
  expect({
    step: room().lotteryUIShowingStep,
    lottery: isShown('CC_nodePvpLottery'),
    opacity: room().nodeRewardPowerTuzi.opacity,
  }).toEqual({ step: 0, lottery: false, opacity: 255 });
  // the page was killed while the first pop-up was open
  await startGame({ storage: { [SAVE]: saved } });
  // The new game starts from the save made right after the payment. The same amounts and a count
  // of 0 show that the lottery is neither lost nor paid again.
  expect([won.map(amount), amount(ITEM_ID_PVP_REWARD_CURR_NUM)]).toEqual([owned, 0]);
  expect(mgrOfflinePvp.getHistoryLotteryNum()).toBe(1);
});

test('balloons come although the network has gone, as nothing else leads on', async () => {
  await enter();
  // The network goes away only after the room has been entered, so the lottery alone has to cope
  // without it.
  useNetwork(() => null);
  mgrOfflinePvp.setRewardCount(9);
  await give(1);
  await advance(8);
  await tap((await balloon()).buttonEvent.node);
  expect(room().lottery!.lotteryStep1BombBallonCount).toBe(1);
});

test('the first clothes in a balloon are always won, later ones by chance; extra gifts are kept', async () => {
  await enter();
  const full = mgrCfg.get('pvp_like_reward_db', 1);
  const part = full.rewardPartIds.find((id: number) => !amount(id))!;
  // A ratio of 0 rules out clothes won by chance, so a part that is won must come from the rule
  // for the first time.
  full.rewardPartRatio = 0;
  // If a lottery needs 10 gifts, the count starts at 11 and the press makes it 12. The lottery
  // takes 10, and the 2 left over are checked at the end.
  mgrPlayer._setItemAmount(ITEM_ID_PVP_REWARD_CURR_NUM, full.count + 1);
  await press('CC_buttonGiftItem1');
  await advance(2.5);
  const { lotteryStep1ItemArr: balloons } = room().lottery!;
  for (const one of balloons) one.setItemId(part);
  const add = vi.spyOn(mgrPlayer, 'addItemAmount');
  for (const one of balloons.slice(0, 4)) one.context.fOnClick!(one);
  await advance(2);
  // a page that is closed now must not use them up
  expect(mgrOfflinePvp.bFirst).toBe(true);
  balloons[4]!.context.fOnClick!(balloons[4]!);
  await advance(2);
  const won = add.mock.calls.filter(([, , reason]) => reason === '直播抽奖').map(([id]) => id);
  // All ten balloons carry the same part. The first one pays it, and the other four turn into
  // gold.
  expect(won).toEqual([part, ...Array(4).fill(ITEM_ID_GOLD)]);
  expect(amount(ITEM_ID_PVP_REWARD_CURR_NUM)).toBe(2);
});

test('whatever is tapped, in the end one contestant stands there and presents herself', async () => {
  await enter();
  const ways: string[] = [];
  for (const way of ['walkIn', 'walkOut'] as const) {
    const walk = LiveStage.prototype[way];
    // A plain function is needed here, because the walk has to run on the stage that it was called
    // on. The order is noted before the real walk starts.
    vi.spyOn(LiveStage.prototype, way).mockImplementation(function (this: LiveStage, onDone) {
      ways.push(way);
      walk.call(this, onDone);
    });
  }
  const names = ['Refresh', 'Change', 'GiftItem1', 'GiftItem2', 'GiftItem3', 'GiftItem4'];
  const act = (name: string) => {
    const view = room();
    if (name === 'Refresh') view.onTouchButtonRefresh(CLICK);
    else if (name === 'Change') view.onTouchButtonChange(CLICK);
    else view.gifts.click(Number(name.at(-1)) as 1);
  };
  // Plenty of tickets keeps the gifts flowing, and a count far below zero keeps the lottery from
  // interrupting the run.
  mgrPlayer._setItemAmount(ITEM_ID_PVP_LIKE_COUNT, 10_000);
  mgrPlayer._setItemAmount(ITEM_ID_PVP_REWARD_CURR_NUM, -10_000);
  for (let time = 0; time < 120; ) {
    // Squaring makes short pauses common: 1 gives 0.03 seconds, 6 gives 1.2 and 12 gives 4.8. Some
    // taps thus fall into the middle of a walk.
    const pause = Tools.random(1, 12) ** 2 / 30;
    time += pause;
    act(Tools.randomGotOneArrayData(names)!);
    // About every third time a second action follows in the same moment.
    if (Tools.random(3) === 1) act(Tools.randomGotOneArrayData(names)!);
    await advance(pause);
  }
  await advance(12);
  expect(ways.length).toBeGreaterThan(9);
  // The contestant already stands there when recording begins, so the first walk leads out. From
  // then on the two must alternate, or two would stand on the stage or nobody would.
  expect(ways).toEqual(ways.map((_, i) => (i % 2 ? 'walkIn' : 'walkOut')));
  const { context, nodeAvatarHuman, bShowComment } = room();
  expect({ onStage: onStage(), opacity: nodeAvatarHuman.opacity, bShowComment }).toEqual({
    onStage: context.playerData!.uid,
    opacity: 255,
    bShowComment: true,
  });
  // only one loop of moves runs
  const movs = vi.spyOn(room().pkItemLeft!.viewAvatar!, 'playMovs');
  await advance(20);
  // One loop makes a move about every 6.25 seconds, so 20 seconds hold three or four calls. A
  // second loop would bring about six.
  expect(movs.mock.calls.length).toBeLessThanOrEqual(4);
});
