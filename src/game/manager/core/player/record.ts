import { entriesLike, listLike } from '#zuframework/utils/readRecord';

/** Amounts, times or marks by an id written as text. */
export type ById<T = number> = Record<string, T>;

/** Adds to the amount of an id, and returns the sum. */
export const addTo = (amounts: ById, id: number | string, delta: number): number => {
  const sum = (amounts[id] ?? 0) + delta;
  amounts[id] = sum;
  return sum;
};

/** The fields of `mgrPlayer` that are saved. Times are in seconds. */
export const PLAYER = {
  _playerName: '',
  _playerHeadIconIndex: 1,
  _items: entriesLike(0),
  _historyGotItems: entriesLike(0),
  _historyUsedItems: entriesLike(0),
  _dailyGotItems: entriesLike(0),
  _dailyUsedItems: entriesLike(0),
  /** Cleared each day, in spite of its name. */
  _historyDailyMaxGotItems: entriesLike(0),
  /** The most that was ever used in one day. */
  _historyDailyMaxUsedItems: entriesLike(0),
  _dailyRecoveredAmounts: entriesLike(0),
  _dailyBoughtShopIds: entriesLike(true as const),
  _lastDailyRefreshTime: 0,
  /** Since when an item waits for its next refill; 0 while it doesn't. */
  _recoverCostTimes: entriesLike(0),
  uid: '',
  _hallowmasGamesJoinCount: 0,
  _limitTimeOwnItemDict: entriesLike(0),
  bTakedInstallShortCut: false,
  rewardedSuitIdDict: entriesLike(true as const),
  bAutoInstallPoped: false,
  isGetWxgzhReward: false,
  /** Answers of the host that will pay. */
  openRequests: listLike(''),
};

export const NAMES_IN_SAVE = {
  _playerName: 'playerName',
  _playerHeadIconIndex: 'playerHeadIconIndex',
  _items: 'items',
  _historyGotItems: 'historyGotItems',
  _historyUsedItems: 'historyUsedItems',
  _dailyGotItems: 'dailyGotItems',
  _dailyUsedItems: 'dailyUsedItems',
  _historyDailyMaxGotItems: 'historyDailyMaxGotItems',
  _historyDailyMaxUsedItems: 'historyDailyMaxUsedItems',
  _dailyRecoveredAmounts: 'dailyRecoveredAmounts',
  _dailyBoughtShopIds: 'dailyBoughtShopIds',
  _lastDailyRefreshTime: 'lastDailyRefreshTime',
  _recoverCostTimes: 'recoverCostTimes',
  _limitTimeOwnItemDict: 'limitTimeOwnItemDict',
};
