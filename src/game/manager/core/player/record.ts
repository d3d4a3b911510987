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
  uid?: string;
  _hallowmasGamesJoinCount: number;
  limitTimeOwnItemDict: ById;
  bTakedInstallShortCut: boolean;
  rewardedSuitIdDict: ById<true>;
  bAutoInstallPoped: boolean;
  isGetWxgzhReward: boolean;
}
