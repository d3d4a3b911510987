import { entriesLike, readRecord } from '../../../../zuframework/utils/readRecord';

/** Amounts, times or marks by an id written as text. */
export type ById<T = number> = Record<string, T>;

/** What the save keeps of the player. */
export interface PlayerRecord {
  playerName: string;
  playerHeadIconIndex: number;
  items: ById;
  historyGotItems: ById;
  historyUsedItems: ById;
  dailyGotItems: ById;
  dailyUsedItems: ById;
  historyDailyMaxGotItems: ById;
  historyDailyMaxUsedItems: ById;
  dailyRecoveredAmounts: ById;
  dailyBoughtShopIds: ById<true>;
  /** Seconds, as all times here. */
  lastDailyRefreshTime: number;
  recoverCostTimes: ById;
  uid: string;
  _hallowmasGamesJoinCount: number;
  limitTimeOwnItemDict: ById;
  bTakedInstallShortCut: boolean;
  rewardedSuitIdDict: ById<true>;
  bAutoInstallPoped: boolean;
  isGetWxgzhReward: boolean;
}

export const readPlayerRecord = (saved: unknown): PlayerRecord =>
  readRecord<PlayerRecord>(saved, {
    playerName: '',
    playerHeadIconIndex: 1,
    items: entriesLike(0),
    historyGotItems: entriesLike(0),
    historyUsedItems: entriesLike(0),
    dailyGotItems: entriesLike(0),
    dailyUsedItems: entriesLike(0),
    historyDailyMaxGotItems: entriesLike(0),
    historyDailyMaxUsedItems: entriesLike(0),
    dailyRecoveredAmounts: entriesLike(0),
    dailyBoughtShopIds: entriesLike(true as const),
    lastDailyRefreshTime: 0,
    recoverCostTimes: entriesLike(0),
    uid: '',
    _hallowmasGamesJoinCount: 0,
    limitTimeOwnItemDict: entriesLike(0),
    bTakedInstallShortCut: false,
    rewardedSuitIdDict: entriesLike(true as const),
    bAutoInstallPoped: false,
    isGetWxgzhReward: false,
  });
