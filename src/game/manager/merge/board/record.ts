import { CPartType } from '#game/Const';
import type { ById } from '#game/manager/core/player/record';
import { entriesLike, readRecord } from '#zuframework/utils/readRecord';

/** A board is named by the part type that it gives; as text where it comes from a key of the record. */
export type BoardType = number | string;

/** A cell with a gift holds one of these in place of a level. */
export enum GIFT_IDS {
  normal = -1,
  special = -2,
}

/** The saved state of the boards. The outer key is the board, the inner one a cell or level. */
export interface MergeRecord {
  /** What each cell holds: the level of its item, 0 if it is empty, or a gift. */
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
  /** The gold of absences that the player has not taken yet. */
  unpaidOfflineReward: SettlementInfo | null;
  /** What was paid for and still to come when the game was closed: waves of crazy time, and seconds of auto merge. */
  owedWaves: ById;
  owedAutoMerge: number;
}

export interface SettlementInfo {
  /** Gold. */
  total: number;
  /** The seconds in which it was earned. */
  time: number;
}

/** The gold of an absence, as the dialog gets it. */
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

/** Reads the save. Missing values get those of a new game. */
export const readMergeRecord = (saved?: unknown, now = 0): MergeRecord => {
  const record = readRecord<MergeRecord>(saved, {
    states: forBoards(() => numbered(MAX_CELL_COUNT, () => 0)),
    maxLevel: forBoards(() => 1),
    soilState: forBoards(() => numbered(MAX_CELL_COUNT, (cell) => cell <= FREE_CELL_COUNT)),
    lastSettlementTime: now,
    // old saves have one number for all boards here, which is ignored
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
