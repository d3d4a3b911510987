import { CPartType } from '#game/Const';
import type { ById } from '#game/manager/core/player/record';
import { entriesLike, readRecord } from '#zuframework/utils/readRecord';

/** A part type that has a board; as text where it comes from the record's keys. */
export type BoardType = number | string;

/** What a gift's cell holds in place of a level. */
export enum GIFT_IDS {
  normal = -1,
  special = -2,
}

/** Boards by type, cells and levels by number. */
export interface MergeRecord {
  /** Of each cell: the level of its item, 0 when empty, or a gift. */
  states: ById<ById>;
  maxLevel: ById;
  soilState: ById<ById<boolean>>;
  /** Seconds, as all times here. */
  lastSettlementTime: number;
  curBuyLevel: ById;
  buyCount: ById<ById>;
  /** null until the first items have been given. */
  bFirstBuy: ById<boolean> | null;
  type2MergePower: ById;
  historyMergeItemType2Count: ById;
  dailyMergeItemType2Count: ById;
  specialGiftInfoDict: ById<ById<{ level: number; time: number }>>;
  dailyGiftBoughtCountDict: ById;
  /** Earned in absences that are not paid yet. */
  unpaidOfflineReward: SettlementInfo | null;
  /** Paid for, and still to come when the game was closed in the middle: waves of crazy time, seconds of auto merge. */
  owedWaves: ById;
  owedAutoMerge: number;
}

export interface SettlementInfo {
  /** Gold. */
  total: number;
  /** The seconds in which it was earned. */
  time: number;
}

/** The income of an absence, as it is offered. */
export interface OfflineRewardData {
  amount: number;
  /** Seconds away. */
  time: number;
}

export const BOARD_TYPES: readonly BoardType[] = [
  CPartType.SHOE,
  CPartType.DRESS,
  CPartType.HAND_DECO,
  CPartType.HAIR_DECO,
  CPartType.WING,
];
export const MAX_CELL_COUNT = 15;
const FREE_CELL_COUNT = 12;
const COUNTED_LEVELS = 36;

const numbered = <T>(count: number, make: (n: number) => T): ById<T> =>
  Object.fromEntries(Array.from({ length: count }, (_, i) => [i + 1, make(i + 1)]));

const forBoards = <T>(make: (type: BoardType) => T): ById<T> =>
  Object.fromEntries(BOARD_TYPES.map((type) => [type, make(type)]));

/** The saved boards, with everything that a save may lack. */
export const readMergeRecord = (saved?: unknown, now = 0): MergeRecord => {
  const record = readRecord<MergeRecord>(saved, {
    states: forBoards(() => numbered(MAX_CELL_COUNT, () => 0)),
    maxLevel: forBoards(() => 1),
    soilState: forBoards(() => numbered(MAX_CELL_COUNT, (cell) => cell <= FREE_CELL_COUNT)),
    lastSettlementTime: now,
    // once it was one number for all boards
    curBuyLevel: forBoards(() => 1),
    buyCount: forBoards(() => entriesLike(0)),
    bFirstBuy: null,
    type2MergePower: entriesLike(0),
    historyMergeItemType2Count: entriesLike(0),
    dailyMergeItemType2Count: entriesLike(0),
    specialGiftInfoDict: entriesLike(entriesLike({ level: 0, time: 0 })),
    dailyGiftBoughtCountDict: entriesLike(0),
    unpaidOfflineReward: null,
    owedWaves: entriesLike(0),
    owedAutoMerge: 0,
  });
  for (const type of BOARD_TYPES)
    record.buyCount[type] = { ...numbered(COUNTED_LEVELS, () => 0), ...record.buyCount[type] };
  return record;
};
