import { Const, CPartType } from '#game/Const';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import type { ById } from '#game/manager/core/player/record';
import { mgrMainQuestTask } from '#game/manager/quest/mgrMainQuestTask';
import { mgrMerge } from '../mgrMerge';
import { type BoardType, MAX_CELL_COUNT } from './record';

declare global {
  interface Messages {
    MSG_MERGED_ONE_ITEM: { partType: CPartType };
  }
}

const GAINED_EVENT = 47023;
const LEVEL_EVENTS: ById = {
  [CPartType.DRESS]: 100803,
  [CPartType.SHOE]: 100804,
  [CPartType.HAIR_DECO]: 100805,
  [CPartType.HAND_DECO]: 100806,
  [CPartType.WING]: 100807,
};

const CELLS = Array.from({ length: MAX_CELL_COUNT }, (_, i) => i + 1);

// ---- cells ----

/** The level of the item there, 0 for none, or one of `GIFT_IDS`. */
export function getLevelByTypeIndex(type: BoardType, cell: number): number {
  return mgrMerge.record.states[type]?.[cell] ?? 0;
}

export function isSoilUnlock(type: BoardType, cell: number): boolean {
  return !!mgrMerge.record.soilState[type]?.[cell];
}

export function setCell(type: BoardType, cell: number, state: number): void {
  mgrMerge.record.states[type]![cell] = state;
  mgrMerge.keptOutputs = null;
}

/** Highest cell first. */
export function getEmptyPosArr(type: BoardType): number[] {
  return CELLS.filter((cell) => isSoilUnlock(type, cell) && !getLevelByTypeIndex(type, cell)).reverse();
}

/** Puts an item into the lowest free cell and returns the cell; 0 if the board is full. */
export function place(type: BoardType, level: number): number {
  const cell = getEmptyPosArr(type).at(-1) ?? 0;
  if (cell) setCell(type, cell, level);
  return cell;
}

export function findOneLockedPos(type: BoardType): number {
  return CELLS.find((cell) => !isSoilUnlock(type, cell)) ?? 0;
}

export function swapItem(type: BoardType, cellA: number, cellB: number): void {
  const [a, b] = [getLevelByTypeIndex(type, cellA), getLevelByTypeIndex(type, cellB)];
  setCell(type, cellA, b);
  setCell(type, cellB, a);
  mgrMerge.saveRecord();
}

// ---- levels ----

/** The board with the lowest level; of equal ones that with the lowest number. As text, because quests save it so. */
export function getAllSuitMinLevelType(): string {
  return Object.entries(mgrMerge.record.maxLevel).reduce((least, each) =>
    each[1] < least[1] ? each : least,
  )[0];
}

/** The board with the highest level. */
export function getBestType(): CPartType {
  const { maxLevel } = mgrMerge.record;
  return Number([...mgrMerge.typeList].sort((a, b) => maxLevel[b]! - maxLevel[a]!)[0]);
}

export function getMergeId(type: BoardType, level: number): [id: number | undefined, firstId: number] {
  const first = mgrMerge.tables.level(type, 1);
  return first ? [mgrMerge.tables.level(type, level)?.id, first.id] : [0, 0];
}

const reportLevel = (type: BoardType, level: number): void => {
  const { maxLevel } = mgrMerge.record;
  if (level <= maxLevel[type]!) return;
  mgrStatics.statisCommonEvent(LEVEL_EVENTS[type]!, [level]);
  maxLevel[type] = level;
};

const countMerge = (partType: number): void => {
  const { historyMergeItemType2Count: ever, dailyMergeItemType2Count: today } = mgrMerge.record;
  for (const counts of [ever, today]) counts[partType] = (counts[partType] ?? 0) + 1;
  mgrMerge.sendMsg('MSG_MERGED_ONE_ITEM', { partType });
};

export function countOf(counts: ById, partType?: BoardType): number {
  return partType ? (counts[partType] ?? 0) : Object.values(counts).reduce((sum, n) => sum + n, 0);
}

/** Merges two items of a level into one of the next. Returns whether the player got a new part by it. */
export function mergeItem(type: BoardType, source: number, target: number): boolean {
  const level = Math.min(getLevelByTypeIndex(type, source), getLevelByTypeIndex(type, target)) + 1;
  const row = mgrMerge.tables.level(type, level);
  if (!row) {
    mgrTip.showMsgTip('你真是太厉害了, 顶天了!');
    return false;
  }
  setCell(type, target, level);
  setCell(type, source, 0);
  reportLevel(type, level);
  if (row.partData?.type) countMerge(row.partData.type);
  mgrMerge.saveRecord();
  const bNew = mgrPlayer.getItemAmount(row.partId) <= 0;
  if (bNew) {
    const levels = mgrMerge.STATICS_PARTY_TYPE_ORDER_ARR.map((each) => mgrMerge.getLevelByType(each));
    mgrStatics.statisCommonEvent(GAINED_EVENT, levels);
    mgrPlayer.addItemAmount(row.partId, 1, '合成');
  }
  mgrMainQuestTask.refreshMainQuest();
  return bNew;
}

/**
 * How many merges are still possible on the board, counted up to `most`, if the player buys whatever she can. 0 once no two
 * items can merge any more.
 */
export function mergesLeft(type: BoardType, most: number): number {
  const highestBought = mgrMerge.getLevelByType(type) - mgrMerge.deltaLevelMax2Buy + 1;
  const bought = Math.max(mgrMerge.getBuyLevel(type), highestBought);
  // as if all cells were open, with a bought item in each that is free or holds less
  const levels = CELLS.map((cell) => Math.max(bought, getLevelByTypeIndex(type, cell)));
  for (let count = 0; count < most; count++) {
    const second = levels.findIndex(
      (level, i) => levels.indexOf(level) < i && mgrMerge.tables.level(type, level + 1),
    );
    if (second < 0) return count;
    const first = levels.indexOf(levels[second]!);
    levels[first] = bought;
    levels[second]!++;
  }
  return most;
}

// ---- what gold buys ----

const pay = (price: number, reason: string): boolean => {
  if (mgrPlayer.getItemAmount(Const.ITEM_ID_GOLD) < price) return false;
  mgrPlayer.addItemAmount(Const.ITEM_ID_GOLD, -price, reason);
  return true;
};

/** Puts an item into the lowest free cell. Without enough gold or a free cell nothing is paid. */
export function buy(
  type: BoardType,
  level: number,
  bFree = false,
): [bEnoughGold: boolean, bPlaced: boolean, cell: number] {
  const price = bFree ? 0 : mgrMerge.__getBuyConsumeByTypeLevel(type, level);
  if (mgrPlayer.getItemAmount(Const.ITEM_ID_GOLD) < price) return [false, false, 0];
  const cell = place(type, level);
  if (!cell) return [true, false, 0];
  if (price > 0) {
    pay(price, '合成购买部件');
    mgrMerge.addMergeTypePower(type, 1);
    mgrMerge.autoAddBuyCount(type, level);
  }
  mgrMerge.saveRecord();
  return [true, true, cell];
}

/** Returns false if the player lacks gold. The caller has to check that the board's level allows it. */
export function upgradeBuyLevel(type: BoardType, bFree = false): boolean {
  if (!bFree && !pay(mgrMerge.getBuyBuyLevelConsume(type), '合成提升等级')) return false;
  mgrMerge.record.curBuyLevel[type] = mgrMerge.getBuyLevel(type) + 1;
  mgrMerge.saveRecord();
  return true;
}

/** Cells with items. When the buy level rises, lower items rise with it. */
export function getAllNeedAutoLevelUpIndex(type: BoardType): number[] {
  return CELLS.filter((cell) => getLevelByTypeIndex(type, cell) > 0);
}

export function autoLevelUpIndex(type: BoardType, cell: number): void {
  const level = getLevelByTypeIndex(type, cell);
  // it may have been merged meanwhile
  if (level > 0) setCell(type, cell, Math.max(level, mgrMerge.getBuyLevel(type)));
  mgrMerge.saveRecord();
}

/** Returns false if the player lacks gold. */
export function unlockSoil(type: BoardType, cell: number, bFree = false): boolean {
  if (!bFree && !pay(mgrMerge.getUnlockSoilConsume(type, cell), '合成解锁格子')) return false;
  mgrMerge.record.soilState[type]![cell] = true;
  mgrMerge.saveRecord();
  return true;
}
