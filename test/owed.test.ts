/*
 * Plays each flow once on a new game and keeps a copy of the player's save at every write. Then it
 * starts the game again from each distinct copy, as if it had been killed right after that write,
 * and asks whether the price is gone and whether the prize is hers. The two answers must agree for
 * every copy, and both must be yes for the last one. So price and prize have to change within one
 * save, or the save must hold something that still brings the prize.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { Const } from '#game/Const';
import { mgrConcert } from '#game/manager/activity/mgrConcert';
import { mgrJigsaw } from '#game/manager/activity/mgrJigsaw';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrOfflinePvp } from '#game/manager/contest/mgrOfflinePvp';
import { type ItemId, mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrMerge } from '#game/manager/merge/mgrMerge';
import { mgrCardLottery } from '#game/manager/quest/mgrCardLottery';
import { mgrLotteryQuest } from '#game/manager/quest/mgrLotteryQuest';
import { mgrShop } from '#game/manager/shop/mgrShop';
import { gameIdEnum } from '#game/manager/smallgame/gameIdEnum';
import type { vJigsawDialog } from '#game/view/dialog/activity/vJigsawDialog';
import type { vOpHallowmasDialog } from '#game/view/dialog/activity/vOpHallowmasDialog';
import type { vPvpPkDialog } from '#game/view/dialog/contest/vPvpPkDialog';
import type { vMergeDialog } from '#game/view/dialog/merge/vMergeDialog';
import type { vCardLotteryDialog } from '#game/view/dialog/quest/vCardLotteryDialog';
import type { GameDialogBase } from '#game/view/dialog/smallgame/GameDialogBase';
import { advance, isShown, openDialog, press, startGame, tap } from './harness/game';
import { SAVE } from './harness/player';

// Takes away the spies that `before` sets, or a fixed prize in one row would also decide the next.
afterEach(() => void vi.restoreAllMocks());

const { ITEM_ID_RMB: DIAMONDS, ITEM_ID_GOLD: GOLD, ITEM_ID_FREE_AUTO_MERGE_COUNT: FREE_MERGE } = Const;
const { ITEM_ID_SGAME_GOURD_PLAY_COUNT: TICKET, ITEM_ID_TASK_GOURD_PLAY: PLAYED } = Const;
const { ITEM_ID_TASK_CARD_LOTTERY: DRAWN } = Const;
const DRESS = 12;

/**
 * Asks for the exact amount, so a prize paid twice fails as well: after two payments of 7,
 * `has(DIAMONDS, 7)` is false.
 */
const has = (itemId: ItemId, amount = 1) => mgrPlayer.getItemAmount(itemId) === amount;
const give = (itemId: ItemId, amount: number) => mgrPlayer._setItemAmount(itemId, amount);
let partsBefore = 0;
/**
 * `partsBefore` is counted once, before the play, and not again after a restart; each save is thus
 * measured against what she owned at first.
 */
const hasNewPart = () => mgrPlayer.getOwnPartCount() > partsBefore;
/** The first prize of a wheel is a piece of clothing. */
const stopAtFirst = () => vi.spyOn(mgrPlayer, 'tryRandomLottery').mockReturnValue({ id: 0, tip: '' });
const openBoard = async () => {
  const board = await openDialog<vMergeDialog>('vMergeDialog');
  await advance(2);
  return board;
};

interface Flow {
  /** Gives her the price, and decides what chance would. */
  before?: () => unknown;
  /** Plays until the prize has been seen or is on its way. */
  play: () => Promise<unknown>;
  /** Whether the price is gone. This and `isHers` are asked after a new start. */
  isPaid: () => boolean;
  /**
   * May open a dialog to find out, which can change the game; it is therefore asked after
   * `isPaid`.
   */
  isHers: () => boolean | Promise<boolean>;
}

/** All that takes a price and pays later. A new flow is a new row. */
const FLOWS: Record<string, Flow> = {
  'a concert whose wheel she closes undrawn': {
    before: () => give(DIAMONDS, 300),
    play: async () => {
      await openDialog('vConcertDialog');
      for (const key of [1, 1, 2, 2, 3]) {
        await tap(`vConcertDialog/CC_buttonKey${key}`);
        await advance(0.2);
      }
      await advance(6);
      await press('vConcertAdDialog/CC_buttonStart');
      await advance(32);
      await press('vConcertBgMusicSetttingDialog/CC_buttonOk');
      await press('vConcertVideoShareDialog/CC_buttonClose');
      await advance(2);
      await press('vConcertLotteryDialog/CC_buttonClose');
    },
    isPaid: () => has(DIAMONDS, 0),
    // The prize is the turn at the wheel, not what it gives: opening the concert again has to
    // bring the wheel back by itself.
    isHers: async () => {
      await openDialog('vConcertDialog');
      await advance(1);
      return isShown('vConcertLotteryDialog');
    },
  },
  "the concert's wheel": {
    before: () => [mgrConcert.addOwedDraws(1), stopAtFirst()],
    play: async () => {
      await openDialog('vConcertLotteryDialog');
      await advance(2);
      await press('vConcertLotteryDialog/CC_buttonStart');
      await advance(5);
    },
    // The owed draw is the price here, so it may reach 0 only in a save that has the new part too.
    isPaid: () => mgrConcert.owedDraws === 0,
    isHers: hasNewPart,
  },
  'the wheel of the day': {
    before: () => [mgrLotteryQuest.setActivityNum(30), stopAtFirst()],
    play: async () => {
      await openDialog('vLotteryDialog');
      await advance(2);
      await press('vLotteryDialog/CC_buttonStart');
      await advance(5);
    },
    isPaid: () => mgrLotteryQuest.getActivityNum() === 0,
    isHers: hasNewPart,
  },
  'the wheel of clothes': {
    play: async () => {
      await openDialog('vLotteryPropagateDialog');
      await advance(2);
      await press('vLotteryPropagateDialog/CC_buttonStart');
      await advance(5);
    },
    isPaid: () => mgrAd.getLastFinishedTime('video_lottery_propagate') > 0,
    isHers: hasNewPart,
  },
  'the pumpkin boxes': {
    play: async () => {
      const { hunt } = await openDialog<vOpHallowmasDialog>('vOpHallowmasDialog');
      hunt.remainTime = 1;
      await advance(2);
      await press('vOpHallowmasGameResultDialog/CC_buttonBox1');
      await advance(1);
    },
    isPaid: () => mgrPlayer.getHallowmasGamesJoinCount() === 1,
    isHers: hasNewPart,
  },
  'a gift in a live room': {
    before: () => [mgrPlayer.setName('小汐'), vi.spyOn(mgrPlayer, 'getBascRewardGold').mockReturnValue(1)],
    play: async () => {
      const room = await openDialog<vPvpPkDialog>('vPvpPkDialog');
      await advance(6);
      room.gifts.click(3);
      await advance(4);
    },
    // Nothing in this row gives gold, so she has the 500 of a new player; the gift costs 90 and
    // leaves 410.
    isPaid: () => has(GOLD, 500 - 90),
    isHers: () => mgrOfflinePvp.getHistoryLikedNum() === 1,
  },
  'crazy time': {
    before: () => mgrMerge.addMergeTypePower(DRESS, Const.BUY_MERGE_POWER_MAX_NUM),
    play: async () => {
      (await openBoard()).crazy.tryStartCrazyTime();
      await advance(12);
    },
    isPaid: () => mgrMerge.getMergeTypePower(DRESS) === 0,
    isHers: async () => (await openBoard()).crazy.isCrazyModing,
  },
  'machines that merge': {
    before: () => give(FREE_MERGE, 1),
    play: async () => {
      (await openBoard()).autoMerge.onTouchButton();
      await advance(12);
    },
    isPaid: () => has(FREE_MERGE, 0),
    isHers: async () => (await openBoard()).autoMerge.isOn,
  },
  'a game of the town': {
    before: () => give(TICKET, 3),
    play: async () => {
      const context = { gameId: gameIdEnum.gourd, stageId: 1 };
      const game = await openDialog<GameDialogBase>('vSmallGameGourdDialog', context);
      await advance(5);
      game.finishGame();
      await advance(1);
    },
    // One of three tickets goes, and only together with the counted game: a save made while the
    // game is still open has to show 3.
    isPaid: () => has(TICKET, 2),
    isHers: () => has(PLAYED),
  },
  'a card': {
    before: () => {
      // Starts from 0, so that exactly 7 at the end is the card's doing. All three cards hold the
      // same, and it does not matter which is picked.
      give(DIAMONDS, 0);
      const cards = [1, 2, 3].map((): [ItemId, number] => [DIAMONDS, 7]);
      vi.spyOn(mgrCardLottery, 'calcLotterRewards').mockReturnValue(cards);
    },
    play: async () => {
      const cards = await openDialog<vCardLotteryDialog>('vCardLotteryDialog');
      await press('vCardLotteryDialog/CC_buttonStart');
      await advance(5);
      cards.pick(0);
      await advance(3);
    },
    isPaid: () => mgrCardLottery.getRemainDailyCount() === 2,
    isHers: () => has(DIAMONDS, 7) && has(DRAWN),
  },
  'a jigsaw that was not ready in time': {
    before: () => vi.spyOn(mgrPlayer, 'getBascRewardGold').mockReturnValue(1),
    play: async () => {
      const { countDownTimer1: clock } = await openDialog<vJigsawDialog>('vJigsawDialog');
      await press('vJigsawDialog/CC_buttonStart');
      // Lets the time run out during the next step, with the jigsaw unfinished; the offer that
      // follows is declined, and the prize must come all the same.
      clock.remainTime = 0.1;
      await advance(1);
      await press('vPromptAdDialog/CC_buttonCancel');
      await advance(3);
    },
    isPaid: () => mgrJigsaw.getRemaintCount() === 2,
    isHers: () => has(GOLD, 500 + 300),
  },
  'something from the shop': {
    before: () => give(DIAMONDS, 1000),
    play: async () => mgrShop.requestBuy(mgrShop.getMallShopDatas()[0]!.id),
    isPaid: () => mgrPlayer.getItemAmount(DIAMONDS) < 1000,
    isHers: hasNewPart,
  },
};

/** Two saves that differ only in their times are the same one. */
const withoutTimes = (text: string): string =>
  JSON.stringify(JSON.parse(text), (_key, value) => (typeof value === 'number' && value > 1e9 ? 0 : value));

test.each(Object.entries(FLOWS))(
  '%s: whenever the game is killed, she still has the price or gets the prize',
  async (_name, flow) => {
    const { storage, clock } = await startGame();
    await advance(3);
    flow.before?.();
    partsBefore = mgrPlayer.getOwnPartCount();
    // Leaves room for saves that `before` causes, so that recording starts with the price fully
    // given.
    await advance(0.2);
    const saves = new Map<string, { text: string; time: Date }>();
    // Used only to listen: it is asked with the key and text of a write, and the answer false
    // refuses none.
    storage.refuses = (key, text) => {
      // Saves that differ only in numbers above 1e9 share a key; the later one replaces the text
      // but keeps the place of the first. An amount such as 1000 still tells two saves apart. The
      // time is kept so that the restart happens at the moment of the save.
      if (key === SAVE) saves.set(withoutTimes(text), { text, time: new Date(clock.now()) });
      return false;
    };
    await flow.play();
    await advance(0.2);
    const ends: string[] = [];
    for (const { text, time } of saves.values()) {
      await startGame({ storage: { [SAVE]: text }, time });
      const [bPaid, bHers] = [flow.isPaid(), await flow.isHers()];
      // 'paid, not hers' is a lost price, 'not paid, hers' a prize for nothing; both count as
      // unfair.
      ends.push(bPaid === bHers ? 'fair' : `${bPaid ? 'paid' : 'not paid'}, ${bHers ? 'hers' : 'not hers'}`);
      // True for the last copy only. Without it a flow that never took the price would pass, being
      // [false, false] and thus fair all the way.
      if (saves.size === ends.length) expect([bPaid, bHers]).toEqual([true, true]);
    }
    expect(ends).toEqual(ends.map(() => 'fair'));
  },
);
