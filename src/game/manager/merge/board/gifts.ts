import { Const } from '#game/Const';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { Tools } from '#zuframework/utils/Tools';
import { mgrMerge } from '../mgrMerge';
import { getEmptyPosArr, getLevelByTypeIndex, place, setCell } from './boards';
import { type BoardType, GIFT_IDS } from './record';

const isGift = (type: BoardType, cell: number): boolean => getLevelByTypeIndex(type, cell) < 0;

/** Whether the board has a gift of that kind, or any. */
export function isHaveGift(type: BoardType, kind?: GIFT_IDS): boolean {
  return Object.values(mgrMerge.record.states[type] ?? {}).some((state) =>
    kind ? state === kind : state < 0,
  );
}

/** Draws the levels of the items in a gift. The more gifts were taken today, the lower they are. */
export function randomGift(type: BoardType, cell: number): number[] {
  if (!isGift(type, cell)) return [];
  const kind = getLevelByTypeIndex(type, cell);
  const least = mgrMerge.getBuyLevel(type);
  const taken = mgrMerge.record.dailyGiftBoughtCountDict[kind] ?? 0;
  const better = (by: number) => Tools.clampf(least + by - taken, least, mgrMerge.getLevelByType(type));
  if (kind === GIFT_IDS.special) return [better(Tools.random(2, 3))];
  const levels = [least, least, least, better(1), better(1), better(2)];
  return Tools.randomGotArrayDatas(levels, levels.length);
}

/** Puts a gift into a random free cell. */
export function generateOneGift(type: BoardType, kind: GIFT_IDS): [bPlaced: boolean, cell: number] {
  const cell = Tools.randomGotOneArrayData(getEmptyPosArr(type));
  if (!cell) return [false, 0];
  setCell(type, cell, kind);
  if (kind === GIFT_IDS.special) {
    const [level] = randomGift(type, cell);
    (mgrMerge.record.specialGiftInfoDict[type] ??= {})[cell] = { level: level!, time: Tools.time() };
  }
  mgrMerge.saveRecord();
  return [true, cell];
}

/** Returns false if the gift is gone. */
const replaceGift = (type: BoardType, cell: number, level: number): boolean => {
  if (!isGift(type, cell)) return false;
  setCell(type, cell, level);
  delete mgrMerge.record.specialGiftInfoDict[type]?.[cell];
  mgrMerge.saveRecord();
  return true;
};

export function resetGift(type: BoardType, cell: number | string): boolean {
  return replaceGift(type, Number(cell), 0);
}

/** The gift becomes the item that was in it. */
export function openSpecialGift(type: BoardType, cell: number): boolean {
  return replaceGift(type, cell, getSpecialGiftPartLevel(type, cell));
}

/** Puts the items into free cells; those left over are lost. Returns all cells that changed, the gift's first. */
export function openNormalGift(
  type: BoardType,
  cell: number,
  levels: readonly number[],
): [bOpened: boolean, cells: number[]] {
  if (!resetGift(type, cell)) return [false, []];
  const filled = levels.map((level) => place(type, level)).filter((each) => each > 0);
  mgrMerge.saveRecord();
  return [true, [...new Set([cell, ...filled])]];
}

export function getSpecialGiftPartLevel(type: BoardType, cell: number): number {
  return mgrMerge.record.specialGiftInfoDict[type]?.[cell]?.level ?? 0;
}

/** Special gifts on all boards whose time is over. */
export function getOveredTimeSpecialGift(): { type: string; index: string }[] {
  const lifetime =
    mgrSdk.getCopNumberValueByKey('merge_special_gift_over_time_second') ||
    Const.MERGE_SPECIAL_GIFT_OVER_TIME_SECOND;
  return Object.entries(mgrMerge.record.specialGiftInfoDict).flatMap(([type, gifts]) =>
    Object.entries(gifts)
      .filter(([, { time }]) => time + lifetime < Tools.time())
      .map(([index]) => ({ type, index })),
  );
}

export function cutTimes(): void {
  for (const gifts of Object.values(mgrMerge.record.specialGiftInfoDict))
    for (const gift of Object.values(gifts)) gift.time = Tools.cutTime(gift.time);
  mgrMerge.saveRecord();
}

/** Makes the next gifts of that kind smaller for today. */
export function markGiftBought(kind: GIFT_IDS): void {
  const counts = mgrMerge.record.dailyGiftBoughtCountDict;
  counts[kind] = (counts[kind] ?? 0) + 1;
  mgrMerge.saveRecord();
}
