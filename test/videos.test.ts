/*
 * Describes every video offer of the game as data: how to get to it, what to tap and how to count
 * what it brings. The same tests then run over all of them with a host that answers only when told
 * to. They check that impatient taps ask once, that an answer pays once, and that failures, late
 * endings, free videos and used-up days are handled. In each test `open` comes first, then the
 * count is read, then `ask` taps and the host answers.
 */
import { beforeEach, expect, type MockInstance, test, vi } from 'vitest';
import { nodesNamed } from '#engine/input/reach';
import { Const, CPartType, QuestState } from '#game/Const';
import { hallowmas } from '#game/manager/activity/hallowmas';
import { ADV_ID, mgrAd } from '#game/manager/ad/mgrAd';
import { mgrOfflinePvp } from '#game/manager/contest/mgrOfflinePvp';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrCop } from '#game/manager/core/mgrCop';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { type ItemId, mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrPkMirror } from '#game/manager/duel/mgrPkMirror';
import { mgrMerge } from '#game/manager/merge/mgrMerge';
import { mgrSign } from '#game/manager/quest/mgrSign';
import { mgrShop } from '#game/manager/shop/mgrShop';
import { gameIdEnum } from '#game/manager/smallgame/gameIdEnum';
import { mgrSGameStore } from '#game/manager/smallgame/mgrSGameStore';
import type { vOpHallowmasGameResultDialog } from '#game/view/dialog/activity/vOpHallowmasGameResultDialog';
import { handIn } from '#game/view/dialog/dress/vResultDialog.sample';
import type { vCardLotteryDialog } from '#game/view/dialog/quest/vCardLotteryDialog';
import type { vLotteryPropagateDialog } from '#game/view/dialog/quest/vLotteryPropagateDialog';
import { ViewBase } from '#zuframework/view/ViewBase';
import { slowHost } from './harness/ads';
import { sleep } from './harness/engine';
import { advance, isShown, openDialog, openTestView, press, startGame, tap } from './harness/game';
import { owned } from './harness/player';

const { DRESS } = CPartType;
const { ITEM_ID_GOLD: GOLD, ITEM_ID_RMB: DIAMONDS } = Const;
/** An open view. */
const view = (name: string): any => nodesNamed(name).find((node) => node instanceof ViewBase);

interface Offer {
  /** Leads to the place where the video is offered. */
  open: () => Promise<unknown>;
  /** What she touches, at last the button for the video. */
  taps: readonly (string | (() => any))[];
  /** Counts what the video brings; `gain` is by how much, 1 by default. */
  has: () => number;
  /**
   * A function, because some amounts are known only after `open` has stored them in `prize`.
   */
  gain?: () => number;
  /** Seconds until it has come. */
  wait?: number;
}

/** A stage pays only once, so that each test takes the next one. */
let stage = 6;
/**
 * Set by `open` and read later by the same offer: mostly an amount to be doubled, in one case a
 * stock that must stay the same.
 */
let prize = 0;
let draws: MockInstance<typeof mgrShop.tryGenMallParts>;
/** What can be won on the screen that is open. */
let prizes: ItemId[] = [];
/** How often a screen has called back, where that is all it does after the video. */
let told = 0;
/**
 * Handed to a screen as its callback; `told` going up by one is then the gain.
 */
const tell = () => void told++;
const hasTold = { has: () => told };

/**
 * Has to be called before the view opens; the cleanup of `beforeEach` takes the spy away again.
 */
const openSeason = () => vi.spyOn(mgrPkMirror, 'isLimitAcitvityEnabled').mockReturnValue(true);

/** Opens a view with its sample context, and waits until it can be used. */
const testView =
  (name: string, seconds = 1.5) =>
  async () => {
    await openTestView(name);
    await advance(seconds);
  };
/**
 * Returns a function, because the board exists only after `open`; the position is looked up at the
 * moment of the tap.
 */
const cell = (n: number) => () => view('vMergeDialog').cells.node(n).toWorld();
const board = async () => {
  // With free auto merges left, the button would have no need of a video.
  mgrPlayer._setItemAmount(Const.ITEM_ID_FREE_AUTO_MERGE_COUNT, 0);
  await testView('vMergeDialog', 2)();
};
/**
 * Gives 0 while the board is closed, so it can be read at any time; a part that starts running is
 * a gain of 1.
 */
const isRunning = (part: string, field: string) => () => Number(!!view('vMergeDialog')?.[part][field]);

/**
 * Several nodes may carry the name, some of them hidden; the last visible one is taken, or nothing
 * is tapped.
 */
const shownButton = (name: string) => () => nodesNamed(name).findLast((node) => node.activeInScene);
/**
 * The small games differ only in their id: no ticket is left, the start button asks for the video,
 * and one ticket is the gain.
 */
const smallGame = (gameId: gameIdEnum): Offer => {
  // Read on each call, since the table of offers is built while the module loads, before
  // `beforeEach` has started a game.
  const ticket = () => mgrCfg.get('game_store_show_db', gameId, 'playCountCheckItemId');
  return {
    open: async () => {
      mgrPlayer._setItemAmount(ticket(), 0);
      await openDialog('vSmallGamePreviewDialog', { gameId });
      await advance(2);
    },
    taps: ['vSmallGamePreviewDialog/CC_buttonStart'],
    has: () => owned(ticket()),
  };
};

/**
 * The keys are ids of `ad_event_db`; a test below compares them with the table. Whatever needs a
 * running game stands inside a function, so building this object touches none.
 */
const offers: Record<string, Offer> = {
  video_merge_luckly_part: {
    open: board,
    taps: [cell(12)],
    // The level itself does not matter; an empty place that gets a part counts as 0 to 1.
    has: () => Number(mgrMerge.getLevelByTypeIndex(DRESS, 12) > 0),
  },
  video_merge_luckly_gift: {
    open: board,
    taps: [cell(10), 'vLucklyGiftDialog/CC_buttonOpenAd'],
    has: () => Number(mgrMerge.getLevelByTypeIndex(DRESS, 10) > 0),
  },
  video_auto_merge: {
    open: board,
    taps: ['vMergeDialog/CC_buttonAutoMerge'],
    has: isRunning('autoMerge', 'isOn'),
  },
  video_crazy_auto_merge: {
    open: board,
    taps: [() => view('vMergeDialog').crazy.offer(), 'vPromptCrazyMergeDialog/CC_button2'],
    has: isRunning('crazy', 'isCrazyModing'),
  },
  video_crazy_merge_again: {
    open: board,
    taps: [
      () => view('vMergeDialog').crazy.tryPromptCrazyResult(),
      'vPromptCrazyMergeResultDialog/CC_buttonVideo',
    ],
    has: isRunning('crazy', 'isCrazyModing'),
  },
  video_free_unlock_buy_level: {
    open: board,
    taps: ['CC_buttonUpgradeBuyLevel', 'vPromptBuyMergeLevelDialog/CC_button2'],
    has: () => mgrMerge.getBuyLevel(DRESS),
  },
  video_free_unlock_merge_pos: {
    open: board,
    taps: [cell(13), 'vPromptUnlockMergeSoilDialog/CC_button2'],
    has: () => Number(mgrMerge.isSoilUnlock(DRESS, 13)),
  },
  video_room_trail_part: {
    open: testView('vRoomDialog', 4),
    taps: [
      () => view('vRoomDialog').selectPart(Number(Object.keys(view('vRoomDialog').trialStandbyPartDict)[0])),
    ],
    // Counts the parts on trial, and 0 when the room is closed.
    has: () => Object.keys(view('vRoomDialog')?.trialingPartDict ?? {}).length,
  },
  video_per_result_add_score: {
    open: () =>
      openDialog('vPromptPreResultDialog', { adEventId: 'video_per_result_add_score', fOnSuccessed: tell }),
    taps: ['vPromptPreResultDialog/CC_buttonVideo'],
    ...hasTold,
  },
  video_pvpvote_reward: {
    open: testView('vPvpPkDialog', 8),
    taps: ['CC_buttonGiftItem4'],
    has: () => owned(Const.ITEM_ID_TASK_LIVE_GIFT),
    wait: 4,
  },
  video_pvp_like_time: {
    open: async () => {
      await testView('vPvpPkDialog', 8)();
      // Takes away exactly as many likes as there are, so the count starts at 0 and the video is
      // needed.
      mgrOfflinePvp.addLikeCount(-mgrOfflinePvp.getLikeCount()[0]);
    },
    taps: ['CC_buttonGiftItem1', 'vPromptAdDialog/CC_buttonVideo'],
    has: () => mgrOfflinePvp.getLikeCount()[0],
    gain: () => 5,
  },
  video_unlock_pvp_position: {
    open: async () => {
      await openDialog('vPvpBoxListDialog');
      await advance(2);
    },
    taps: [shownButton('CC_buttonVideo')],
    // Counts the open boxes, whichever of them the button belongs to; one more is the default
    // gain.
    has: () => [1, 2, 3, 4, 5, 6, 7, 8].filter((index) => mgrOfflinePvp.isBoxUnlocked(index)).length,
  },
  video_pvp_result_select_show_talk: {
    open: () => openDialog('vPvpSelectShowTalkDialog', { fOnSelectTalk: tell }),
    taps: ['CC_buttonTalk1'],
    ...hasTold,
  },
  video_pkmirror_time: {
    open: async () => {
      mgrPlayer._setItemAmount(Const.ITEM_ID_PKMIRROR_COUNT, 0);
      await openDialog('vPkMirrorPreviewDialog');
      await advance(5);
    },
    taps: ['vPkMirrorPreviewDialog/CC_buttonStart'],
    has: () => owned(Const.ITEM_ID_PKMIRROR_COUNT),
    gain: () => 2,
  },
  video_small_game_gourd_start_play: smallGame(gameIdEnum.gourd),
  video_small_game_box_start_play: smallGame(gameIdEnum.box),
  video_small_game_open_box_result: {
    open: () => openDialog('vGotCoinSgameOpenBoxResultDialog', { itemId: GOLD, amount: 18 }),
    taps: ['vGotCoinSgameOpenBoxResultDialog/CC_buttonVideo'],
    has: () => owned(GOLD),
    // Twice the 18 that the dialog is opened with.
    gain: () => 36,
  },
  video_double_sgame_rank_double_reward: {
    open: async () => {
      const goal = mgrSGameStore.getRankCurrentAchievement()!;
      // Marks the goal as reached, so that its reward can be taken; the amount is kept because
      // `gain` expects it twice.
      goal.state = QuestState.finished;
      prize = goal.template!.rewardAmount1;
      await openDialog('vSmallGameRankDialog');
    },
    taps: ['CC_buttonRewardRank', 'vPromptAdDialog/CC_buttonVideo'],
    has: () => owned(DIAMONDS),
    gain: () => 2 * prize,
  },
  video_double_suit_reward: {
    open: async () => {
      // Hands her every part on display in the suit, so that its reward can be taken.
      for (const id of mgrCfg.get('suit_db', 1001, 'displayIds')) mgrPlayer.addItemAmount(id, 1);
      await openDialog('vSubjectSuitDressDialog');
      await advance(2);
    },
    taps: ['vSubjectSuitDressDialog/CC_buttonRewardPower', 'vPromptAdDialog/CC_buttonVideo'],
    has: () => owned(DIAMONDS),
    gain: () => 40,
  },
  video_result_dobule_reward: {
    open: async () => {
      // Moves on before reading, so the first use is stage 7. `stage` is not reset between tests,
      // and a test that opens this twice uses two stages.
      prize = mgrCfg.get('stage_db', ++stage, 'rewardGoldNum');
      await openDialog('vResultDialog', handIn('good', 9999, stage));
      // The result plays for a while before it comes to the prompt that is tapped.
      await advance(20);
    },
    taps: ['vPromptAdDialog/CC_buttonVideo'],
    has: () => owned(DIAMONDS),
    gain: () => 2 * prize,
  },
  video_offline_dobule_reward: {
    open: () => openDialog('vOfflineRewardDialog', { amount: 1000, time: 600 }),
    taps: ['vOfflineRewardDialog/CC_buttonVideo'],
    has: () => owned(GOLD),
    // Three times the 1000 that the dialog is opened with.
    gain: () => 3000,
  },
  video_got_coin_dialog_more_coin: {
    open: () => openDialog('vGotCoinDialog', { itemId: DIAMONDS, amount: 1, externalAdGotAmount: 600 }),
    taps: ['vGotCoinDialog/CC_buttonExternalGotAd'],
    has: () => owned(GOLD),
    // The 600 of `externalAdGotAmount`, in gold; the one diamond of the dialog is not counted
    // here.
    gain: () => 600,
  },
  video_free_energy_name: {
    open: async () => {
      await openDialog('vPreviewDialog', { stageId: 1 });
      // Shown by hand, so that the tap does not depend on how much energy she has.
      view('vPreviewDialog').buttonStartAd.node.active = true;
    },
    taps: ['vPreviewDialog/CC_buttonStartAd'],
    // Nothing is counted up here: the preview closing is the sign that the video was accepted,
    // going from 0 to 1.
    has: () => Number(!isShown('vPreviewDialog')),
    wait: 0.5,
  },
  video_free_gold_name: {
    open: () => openDialog('vHudFreeGoldDialog'),
    taps: ['vHudFreeGoldDialog/CC_buttonAd'],
    has: () => owned(GOLD),
    gain: () => 900,
  },
  video_free_rmb_name: {
    open: () => openDialog('vHudFreeRmbDialog'),
    taps: ['vHudFreeRmbDialog/CC_button2'],
    has: () => owned(DIAMONDS),
    gain: () => 50,
  },
  video_welfare_free_rmb_name: {
    open: () => openDialog('vWelfareDialog'),
    taps: ['vWelfareDialog/CC_buttonVideo'],
    has: () => owned(DIAMONDS),
    gain: () => 50,
  },
  video_mall_dialog_refresh_part: {
    open: async () => {
      draws.mockClear();
      await openDialog('vMallDialog', { focusTab: 2 });
      await advance(1);
    },
    taps: ['vMallDialog/CC_buttonVideo'],
    // Counts draws of new parts, so opening the tab must be over before the first reading; `open`
    // therefore waits a second.
    has: () => draws.mock.calls.length,
  },
  video_double_sign: {
    open: async () => {
      mgrSign.signedDays[1] = { day: 1, index: 4, signTime: 0 };
      await openDialog('vSignDialog');
      await advance(2);
    },
    taps: ['vSignDialog/CC_buttonSign'],
    has: () => mgrSign.getSignIndex(),
  },
  video_card_lottery_reward: {
    open: async () => {
      const { rewards } = await openDialog<vCardLotteryDialog>('vCardLotteryDialog');
      // three different kinds in place of those that were drawn
      rewards.splice(0, 3, [DIAMONDS, 1], [GOLD, 1], [12016, 1]);
      // Leaves out the first card, so gold and 12016 remain to be won by the video; `gain` is 2
      // for these two kinds.
      prizes = rewards.slice(1).map(([itemId]) => itemId);
      // Set to 0, because `has` counts the kinds owned, and one she had already would hide a win.
      for (const itemId of prizes) mgrPlayer._setItemAmount(itemId, 0);
      await press('vCardLotteryDialog/CC_buttonStart');
      await advance(3);
      // The first pick is free. Its reward has to be closed before the button for the video can be
      // reached.
      view('vCardLotteryDialog').pick(0);
      await advance(3);
      await press('vGotCoinDialog/CC_buttonClose');
      await advance(1);
    },
    taps: ['vCardLotteryDialog/CC_buttonVideo'],
    has: () => prizes.filter((itemId) => owned(itemId)).length,
    gain: () => 2,
  },
  video_lottery_propagate: {
    open: async () => {
      const { lotteryData } = await openDialog<vLotteryPropagateDialog>('vLotteryPropagateDialog');
      // Keeps every kind on the wheel; `has` counts how many of them she owns, so one new kind is
      // a gain of 1.
      prizes = lotteryData!.rewards.map(([itemId]) => itemId);
      await advance(2);
    },
    taps: ['vLotteryPropagateDialog/CC_buttonStart'],
    has: () => prizes.filter((itemId) => owned(itemId)).length,
    wait: 8,
  },
  video_pvp_week_reward_name: {
    open: testView('vPvpDailyRewardDialog'),
    taps: ['vPvpDailyRewardDialog/CC_buttonReward'],
    has: () => owned(DIAMONDS),
    gain: () => 96,
  },
  video_pkmirror_activity_free_admission_amount: {
    open: async () => {
      openSeason();
      // No admissions are left for the day, so the start button leads to the video.
      mgrPkMirror.state.curDailyAdmissionAmount = 0;
      await testView('vPkMirrorActivityDialog', 5)();
    },
    taps: ['vPkMirrorActivityDialog/CC_buttonStart'],
    has: () => mgrPkMirror.getDailyAdmissionAmount(),
  },
  video_pkmirror_activity_more_reward: {
    open: () =>
      openDialog('vGotPkMirrorCurrencyDialog', { itemId: GOLD, amount: 1, adItemId: DIAMONDS, adAmount: 7 }),
    taps: ['vGotPkMirrorCurrencyDialog/CC_buttonVideo'],
    has: () => owned(DIAMONDS),
    gain: () => 7,
  },
  video_pkmirror_activity_relive: {
    open: async () => {
      openSeason();
      await testView('vPkMirrorActivityResultDialog', 0)();
      // The button comes at the end of an animation, so time moves in small steps until it shows.
      while (!isShown('vPkMirrorActivityResultDialog/CC_buttonReLive')) await advance(0.1);
      await advance(0.4);
      // Remembers the stars at this moment; going on with the duel must not change them.
      prize = owned(Const.ITEM_ID_MIRROR_STAR);
    },
    taps: ['vPkMirrorActivityResultDialog/CC_buttonReLive'],
    // Both must hold: she is back in the duel, and her stars are as before.
    has: () => Number(isShown('vPkMirrorActivityDialog') && owned(Const.ITEM_ID_MIRROR_STAR) === prize),
    wait: 4,
  },
  video_concert: {
    open: () => openDialog('vConcertAdDialog'),
    taps: ['vConcertAdDialog/CC_buttonAdStart'],
    has: () => Number(!isShown('vConcertAdDialog')),
    wait: 0.5,
  },
  video_jigsaw_add_time: {
    open: async () => {
      await openDialog('vJigsawDialog');
      await press('vJigsawDialog/CC_buttonStart');
      // Set low, so that more than 15 seconds afterwards can only come from added time.
      view('vJigsawDialog').countDownTimer1.remainTime = 5;
      await advance(0.1);
    },
    taps: ['vJigsawDialog/CC_buttonVideo'],
    has: () => Number(view('vJigsawDialog')?.countDownTimer1.remainTime > 15),
  },
  video_free_start_hallowmas_game: {
    open: async () => {
      // Uses up the free plays first, or the game would start without a video.
      while (hallowmas.hasFreePlay()) mgrPlayer.markJoinHallowmasGames();
      await openDialog('vOpHallowmasGameConfirmDialog');
    },
    taps: ['vOpHallowmasGameConfirmDialog/CC_buttonStartAd'],
    // Negated, so that one join fewer reads as a gain of 1.
    has: () => -mgrPlayer.getHallowmasGamesJoinCount(),
  },
  video_hallowmas_game_restart: {
    open: () => openDialog('vOpHallowmasGameRestartDialog', { fOnClickRestart: tell, fOnClickClose() {} }),
    taps: ['vOpHallowmasGameRestartDialog/CC_buttonRestart'],
    ...hasTold,
  },
  video_free_open_hallowmas_box: {
    open: async () => {
      const { boxes } = await openDialog<vOpHallowmasGameResultDialog>('vOpHallowmasGameResultDialog', {});
      await tap('vOpHallowmasGameResultDialog/CC_buttonBox1');
      await advance(5);
      prizes = boxes.adRewards.map(({ itemId }) => itemId);
      // Emptied after the first box, so that only what the video brings is counted; any one of the
      // kinds is enough.
      for (const itemId of prizes) mgrPlayer._setItemAmount(itemId, 0);
    },
    taps: ['vOpHallowmasGameResultDialog/CC_buttonReceiveAd'],
    has: () => Number(prizes.some((itemId) => owned(itemId))),
  },
};
/**
 * An offer without `gain` brings 1.
 */
const gainOf = ({ gain = () => 1 }: Offer): number => gain();

/** Rows that no screen asks for. */
const UNUSED = ['video_pkmirror_change_enemy_time', 'video_pkmirror_activity_share_reward'];

/** Asks for the video. Its button is tapped four times, as by an impatient player. */
const ask = async ({ taps }: Offer, more = 3): Promise<void> => {
  // The last tap is repeated `more` times. With two taps and `more` of 3 there are five entries: a
  // failure of the first two is an error, one of the last three is accepted.
  for (const [i, place] of [...taps, ...Array(more).fill(taps.at(-1)!)].entries()) {
    try {
      // Some functions do the work themselves and return nothing; then there is no place to tap.
      const target = typeof place === 'string' ? place : place();
      if (target) await tap(target);
    } catch (error) {
      // by now the waiting sign covers it
      if (i < taps.length) throw error;
    }
    await advance(0.6);
  }
};

const goHome = async (): Promise<void> => {
  mgrDirector.warpDialogWithEffect('vHudDialog');
  await advance(3);
};

let tips: string[] = [];
let host: ReturnType<typeof slowHost>;
beforeEach(async () => {
  await startGame();
  told = 0;
  tips = [];
  mgrPlayer.setName('小汐');
  // Every event is set to ask for a video. At 0 it is free, which a test below uses.
  for (const id of Object.keys(mgrCfg.getDb('ad_event_db')!)) mgrCop.setRemoteValue(`ad_${id}_ratio`, 100);
  // Held at 1, so that gold rewards which depend on it come out as fixed numbers.
  vi.spyOn(mgrPlayer, 'getBascRewardGold').mockReturnValue(1);
  // Tips are collected instead of shown, so their texts can be compared.
  vi.spyOn(mgrTip, 'showMsgTip').mockImplementation((text) => void tips.push(text));
  // Set up anew each time, because the cleanup below restores all mocks.
  draws = vi.spyOn(mgrShop, 'tryGenMallParts');
  host = slowHost();
  await advance(3);
  // Vitest runs a function returned from `beforeEach` after the test.
  return () => vi.restoreAllMocks();
});

test('the tests below know every video of the table', () => {
  const rows = Object.values(mgrCfg.getDb('ad_event_db')!);
  const videos = rows.filter(({ advId }) => advId === ADV_ID.video).map(({ id }) => id);
  // Fails in both directions: for a video in the table that is not described here, and for an
  // entry that the table no longer has.
  expect([...Object.keys(offers), ...UNUSED].sort()).toEqual(videos.sort());
});

test('each ad event has a tag of its own for the statistics', () => {
  const tags = Object.values(mgrCfg.getDb('ad_event_db')!).map(({ adTag }) => adTag);
  // A tag whose first position is not its own has appeared before, so the list names the repeated
  // ones.
  expect(tags.filter((tag, i) => tags.indexOf(tag) !== i)).toEqual([]);
});

test.each(Object.entries(offers))('%s: four taps ask once, and an answer pays once', async (id, offer) => {
  const points = vi.spyOn(mgrStatics, 'statisVideoPointEvent');
  await offer.open();
  // Read after `open`, because opening may itself change what is counted.
  const before = offer.has();
  await ask(offer);
  expect([host.requests.length, isShown('vAdWaitingDialog')]).toEqual([1, true]);
  // the statistics are told once that she has accepted it
  expect(points.mock.calls.filter(([of, status]) => of === id && status === 2)).toHaveLength(1);
  sleep(20);
  await advance(0.1);
  host.answer();
  await advance(offer.wait ?? 0.1);
  const gained = offer.has() - before;
  // Answers the same request a second time; both readings below must show one gain, not two.
  host.answer();
  await advance(0.1);
  // Worked out only now, when `open` has set `prize`.
  const gain = gainOf(offer);
  expect([gained, offer.has() - before, isShown('vAdWaitingDialog')]).toEqual([gain, gain, false]);
});

test.each(Object.entries(offers))(
  '%s: a failure is told; a video that ends late pays once',
  async (id, offer) => {
    await offer.open();
    await ask(offer);
    // Drops the tips that came up on the way, so that only the one about the failure is left.
    tips = [];
    host.answer(0);
    expect(tips).toEqual(['广告播放失败!']);
    await goHome();

    await offer.open();
    await ask(offer);
    // She leaves the waiting sign while the request is still open, so its answer comes when nobody
    // waits for it.
    await press('vAdWaitingDialog/CC_button1');
    await goHome();
    let before = offer.has();
    // Long after she has left, the host reports the end, and does so twice.
    sleep(130);
    await advance(0.1);
    host.answer();
    host.answer();
    // Some videos pay at once even now. The others are noted as owed and are used up by the next
    // single tap, without a new request.
    if (mgrAd.owedVideos[id]) {
      expect(tips.at(-1)).toBe('视频记下啦，下次不用再看~');
      await offer.open();
      // Read again, since opening may have set the counts back.
      before = offer.has();
      await ask(offer, 0);
    }
    await advance(offer.wait ?? 0.1);
    // Two requests in all: the failed one and the late one. The owed video must not cause a third.
    expect([host.requests.length, offer.has() - before]).toEqual([2, gainOf(offer)]);
  },
);

test.each(['video_double_sign', 'video_unlock_pvp_position'])(
  '%s: free where videos are switched off, but not while the host has none ready',
  async (id) => {
    // No video ready at the host is not the same as videos switched off: the request still goes
    // out, and its failure pays nothing.
    mgrAd.onMsgSdkAdvValidCount({ video: 0 });
    const offer = offers[id]!;
    await offer.open();
    const before = offer.has();
    await ask(offer);
    host.answer(0);
    expect([host.requests.length, offer.has() - before]).toEqual([1, 0]);

    // Now videos are off for this event: one tap pays, and the number of requests stays at 1.
    mgrCop.setRemoteValue(`ad_${id}_ratio`, 0);
    await offer.open();
    await ask(offer, 0);
    expect([host.requests.length, offer.has() - before]).toEqual([1, gainOf(offer)]);
  },
);

test.each(['video_double_sign', 'video_unlock_pvp_position'] as const)(
  '%s: neither free nor asked for when the day allows no more',
  async (id) => {
    const offer = offers[id]!;
    await offer.open();
    const before = offer.has();
    // Notes as watched as many as still remain, so the day's allowance is used up.
    mgrAd.dailyAdSuccessedCountDict[id] = mgrAd.getAdPresetRemainCount(id);
    await ask(offer, 0);
    expect([host.requests.length, offer.has() - before, tips]).toEqual([
      0,
      0,
      ['今天的视频看完啦，明天再来吧~'],
    ]);
  },
);

test('a play of the jigsaw shows its button for more time only while there are videos', async () => {
  await openDialog('vJigsawDialog');
  await press('vJigsawDialog/CC_buttonStart');
  // Waits a little over a second, so that the running play has time to look again.
  const isOffered = async () => {
    await advance(1.1);
    return isShown('vJigsawDialog/CC_buttonVideo');
  };
  const seen = [await isOffered()];
  // At 5 the day's videos are used up and the button goes; at 4 one is left and it comes back.
  // Switching the videos off hides it although one is left.
  mgrAd.dailyAdSuccessedCountDict.video_jigsaw_add_time = 5;
  seen.push(await isOffered());
  mgrAd.dailyAdSuccessedCountDict.video_jigsaw_add_time = 4;
  seen.push(await isOffered());
  mgrCop.setRemoteValue('ad_video_jigsaw_add_time_ratio', 0);
  expect([...seen, await isOffered()]).toEqual([true, false, true, false]);
});
