/*
 * Plays the merge boards for a stretch of simulated time. `play` tries for a gift first, then goes
 * round: raise the buy levels, choose a board, buy, merge what pairs up, and start crazy time when
 * the merge power is full. The seconds for purchases and merges pile up in `#spent` and are handed
 * to the shared `Time` by `#flush` in larger steps. Until then the true time left is `time.left -
 * #spent`, which is what the loop compares.
 */
import { Const, type CPartType } from '#game/Const';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { type BoardType, GIFT_IDS, mgrMerge } from '#game/manager/merge/mgrMerge';
import { Board } from '#game/view/dialog/merge/board/Board';
import type { Time } from './Time';

const BUY_TIME = 0.7;
const MERGE_TIME = 0.8;
const CRAZY = { waves: 6, buys: 5, rest: 3 };
/** She would rather come back later than wait longer for the next item. */
const PATIENCE = 20;
/**
 * Seconds that may pile up before they are passed on, and also how long she waits when gold is
 * short.
 */
const STEP = 5;

const gold = (): number => mgrPlayer.getItemAmount(Const.ITEM_ID_GOLD);
const levelOf = (type: BoardType): number => mgrMerge.getLevelByType(type);
const priceOf = (type: BoardType): number =>
  mgrMerge.__getBuyConsumeByTypeLevel(type, mgrMerge.getBuyLevel(type));
const isAtTop = (type: BoardType): boolean => !mgrMerge.tables.level(type, levelOf(type) + 1);

/** What the next level of the board still takes, in gold. */
const missing = (type: BoardType): number => {
  // Infinity keeps a finished board out of the choice by need.
  if (isAtTop(type)) return Infinity;
  const buyLevel = mgrMerge.getBuyLevel(type);
  const items = Object.values(mgrMerge.record.states[type]!).filter((level) => level > 0);
  // Items are counted in units of the buy level, as two of one level make one of the next. With
  // buy level 3, items of levels 5, 4 and 3 are worth 4 + 2 + 1 = 7.
  const there = items.reduce((sum, level) => sum + 2 ** (level - buyLevel), 0);
  // In that example level 6 takes 2 ** 3 = 8 units, so one purchase is missing. The floor of 1
  // keeps the cost above zero even when the items there would already do.
  const purchases = Math.max(1, 2 ** (levelOf(type) + 1 - buyLevel) - there);
  // The last factor allows for a price that climbs with the purchases: 4 more after 9 earlier ones
  // cost 1 + 4 / 20 = 1.2 times today's price.
  return priceOf(type) * purchases * (1 + purchases / (2 * (mgrMerge.getBuyCount(type, buyLevel) + 1)));
};

/** She buys and merges by hand, raises what is bought, and enjoys crazy time. */
export class Boards {
  #spent = 0;
  /**
   * Built once from `typeList`, so the game must have been started before a `Boards` is made.
   */
  readonly #boards = new Map(
    mgrMerge.typeList.map((type) => {
      const board = new Board();
      board.show(type as CPartType);
      return [type, board];
    }),
  );

  constructor(readonly time: Time) {}

  /** Plays for that many seconds, or less when there is nothing that she could buy. */
  async play(seconds: number, wanted?: BoardType): Promise<void> {
    // Never below zero: with 60 seconds left, a request for 100 ends at 0.
    const end = this.time.left - Math.min(seconds, this.time.left);
    await this.#openGift(wanted);
    while (this.time.left - this.#spent > end) {
      for (const type of mgrMerge.typeList) await this.#raise(type);
      const type = this.#choose(wanted);
      if (!type) break;
      if (gold() < priceOf(type)) {
        // The seconds still owed are passed first and the gold is counted again, before she waits
        // any longer.
        await this.#flush();
        if (gold() < priceOf(type)) await this.time.pass(STEP);
        continue;
      }
      const [, bPlaced] = mgrMerge.buy(type, mgrMerge.getBuyLevel(type));
      this.#spent += BUY_TIME;
      this.#merge(type);
      // When the item found no place even after merging, she goes on only if a locked cell can be
      // opened.
      if (!bPlaced && !this.#makeRoom(type)) break;
      if (mgrMerge.getMergeTypePower(type) >= Const.BUY_MERGE_POWER_MAX_NUM) await this.#goCrazy(type);
      if (this.#spent >= STEP) await this.#flush();
    }
    // Leaving the loop by `break` can leave seconds unpaid, and callers read `time.left` next.
    await this.#flush();
  }

  async #flush(): Promise<void> {
    const spent = this.#spent;
    this.#spent = 0;
    await this.time.pass(spent);
  }

  #choose(wanted?: BoardType): BoardType | undefined {
    const income = Math.max(1, mgrMerge.__getUnitOutput());
    // A board counts as affordable when its gap closes within PATIENCE: at an income of 50 she may
    // lack just under 1000 gold. The floor of 1 for the income lets her begin with no output.
    const affordable = mgrMerge.typeList.filter((type) => priceOf(type) - gold() < income * PATIENCE);
    // A wanted board goes first even if it is at its top level, but not if it costs too much for
    // now.
    if (wanted && affordable.includes(wanted)) return wanted;
    return affordable.filter((type) => missing(type) < Infinity).sort((a, b) => missing(a) - missing(b))[0];
  }

  #merge(type: BoardType): void {
    const board = this.#boards.get(type)!;
    // Searches afresh after each merge, because the merged item may pair up with another one. The
    // loop ends only because `mergeItem` changes what `findPair` sees.
    for (let pair = board.findPair(); pair; pair = board.findPair()) {
      mgrMerge.mergeItem(type, ...pair);
      this.#spent += MERGE_TIME;
    }
  }

  #makeRoom(type: BoardType): boolean {
    const cell = mgrMerge.findOneLockedPos(type);
    return !!cell && mgrMerge.unlockSoil(type, cell);
  }

  async #raise(type: BoardType): Promise<void> {
    if (mgrMerge.getBuyLevel(type) > levelOf(type) - mgrMerge.deltaLevelMax2Buy) return;
    const price = mgrMerge.getBuyBuyLevelConsume(type);
    // With 1000 gold a price of 301 is dear and 300 is not. Without the video she still tries to
    // pay.
    const bDear = price > gold() * 0.3;
    const bFree = bDear && (await this.time.watch('video_free_unlock_buy_level', 10));
    if (!mgrMerge.upgradeBuyLevel(type, bFree)) return;
    // Items that the new buy level has left behind are lifted, which can make new pairs, hence the
    // merge afterwards.
    for (const cell of mgrMerge.getAllNeedAutoLevelUpIndex(type)) mgrMerge.autoLevelUpIndex(type, cell);
    this.#merge(type);
  }

  async #goCrazy(type: BoardType): Promise<void> {
    // The power is taken off before the waves, so that the check in `play` doesn't start crazy
    // time again right after it.
    mgrMerge.addMergeTypePower(type, -10000);
    for (let wave = 0; wave < CRAZY.waves; wave++) {
      // Six waves of five make 30 purchases, with a merge after each wave to make room for the
      // next.
      for (let i = 0; i < CRAZY.buys; i++) mgrMerge.buy(type, mgrMerge.getBuyLevel(type), true);
      this.#merge(type);
      this.#spent += CRAZY.rest;
      await this.#flush();
    }
  }

  /** Opens a gift on the board for a video. */
  async #openGift(wanted?: BoardType): Promise<void> {
    const type = this.#choose(wanted);
    if (!type || levelOf(type) < 2 || mgrMerge.getEmptyPosArr(type).length < 6) return;
    if (!(await this.time.watch('video_merge_luckly_gift', 30))) return;
    const [bPlaced, cell] = mgrMerge.generateOneGift(type, GIFT_IDS.normal);
    if (!bPlaced) return;
    const levels = mgrMerge.randomGift(type, cell);
    mgrMerge.markGiftBought(GIFT_IDS.normal);
    mgrMerge.openNormalGift(type, cell, levels);
    this.#merge(type);
  }
}
