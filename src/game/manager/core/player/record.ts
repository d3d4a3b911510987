import { entriesLike } from '#zuframework/utils/readRecord';

/** Amounts, times or marks by an id written as text. */
export type ById<T = number> = Record<string, T>;

/** What the save keeps of the player; `mgrPlayer` has all of it. Times are in seconds. */
export const PLAYER = {
  _playerName: '',
  _playerHeadIconIndex: 1,
  _items: entriesLike(0),
  _historyGotItems: entriesLike(0),
  _historyUsedItems: entriesLike(0),
  _dailyGotItems: entriesLike(0),
  _dailyUsedItems: entriesLike(0),
  /** Today's largest gain; cleared with the day. That of losses stays. */
  _historyDailyMaxGotItems: entriesLike(0),
  _historyDailyMaxUsedItems: entriesLike(0),
  _dailyRecoveredAmounts: entriesLike(0),
  _dailyBoughtShopIds: entriesLike(true as const),
  _lastDailyRefreshTime: 0,
  _recoverCostTimes: entriesLike(0),
  uid: '',
  _hallowmasGamesJoinCount: 0,
  _limitTimeOwnItemDict: entriesLike(0),
  bTakedInstallShortCut: false,
  rewardedSuitIdDict: entriesLike(true as const),
  bAutoInstallPoped: false,
  isGetWxgzhReward: false,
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
