import { ZuConsts } from '../ZuConsts';

/** Where the base fields stand in each type of record; the values of the post fill the other places. */
const BASE_PLACES = new Map<string, readonly number[]>([
  [ZuConsts.STATIS_TYPE_COIN_CHANGE_EVENT, [0, 1, 2, 7, 8, 9]],
  [ZuConsts.STATIS_TYPE_COMMON_EVENT, [0, 1, 2, 6, 7, 8]],
  [ZuConsts.STATIS_TYPE_LEVEL_START_EVENT, [0, 1, 2, 5, 6, 7]],
  [ZuConsts.STATIS_TYPE_LEVEL_COMPLETE_EVENT, [0, 1, 2, 11, 12, 13, 14]],
  [ZuConsts.STATIS_TYPE_ITEM_BUY, [0, 1, 2, 6, 7, 8]],
  [ZuConsts.STATIS_TYPE_BUY_ACTION, [0, 1, 2, 6, 7, 8]],
  [ZuConsts.STATIS_TYPE_VIDEO_POINT_EVENT, [0, 1, 2, 5, 6, 7]],
]);

/** Puts the base fields at their places and the values around them, with "" where no value is left. */
export const rebuildData = (
  places: readonly number[],
  base: readonly unknown[],
  values: readonly unknown[],
): unknown[] => {
  const result: unknown[] = [];
  let [taken, used] = [0, 0];
  while (taken < places.length || used < values.length)
    result.push((result.length === places[taken] ? base[taken++] : values[used++]) ?? '');
  return result;
};

/** The fields of one thing that the player did; none for an unknown type. */
export const layoutUserAction = (
  type: string,
  base: readonly unknown[],
  values: readonly unknown[],
): unknown[] => {
  const places = BASE_PLACES.get(type);
  if (!places) return [];
  if (type !== ZuConsts.STATIS_TYPE_LEVEL_COMPLETE_EVENT) return rebuildData(places, base, values);
  // the time that a level took comes last and stands among the base fields
  return rebuildData(places, [...base.slice(0, 3), values.at(-1), ...base.slice(3)], values.slice(0, -1));
};
