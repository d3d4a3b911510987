import { Manager } from '#zuframework/manager/Manager';
import type { OfflineWeeklyRank, OutfitCreator, PvpData } from './OfflineWeeklyRank';

/** The base of managers with a weekly board. It passes their operations on to the board. */
export class WeeklyRankManager extends Manager {
  /** Created by each manager when it loads. */
  static rank: OfflineWeeklyRank<any>;

  static override init(): void {
    super.init();
    this.registerListeners({
      MSG_PLAYER_UID_CHANGED: ({ oldUid, uid }: { oldUid: string; uid: string }) =>
        this.updatePlayerUid(oldUid, uid),
    });
  }

  static override loadRecord(): void {
    this.rank.load();
  }
  static override saveRecord(): void {
    this.rank.save();
  }

  static override refreshDailyData(): void {
    this.rank.refreshDailyData();
  }
  static override cutTimes(): void {
    this.rank.cutTimes();
  }
  static tryUpdateRank(): void {
    this.rank.tryUpdateRank();
  }
  static startSeason(): void {
    this.rank.startSeason();
  }
  static stopSeason(): void {
    this.rank.stopSeason();
  }
  static doRandomLike(min?: number, max?: number): void {
    this.rank.doRandomLike(min, max);
  }
  static adaptRankScore(min?: number, max?: number): void {
    this.rank.adaptRankScore(min, max);
  }
  static sortAndRankPvpDatas(): void {
    this.rank.sortAndRankPvpDatas();
  }
  static setRandomDataCreator(create: OutfitCreator): void {
    this.rank.createOutfit = create;
  }
  static createRandomData(): PvpData {
    return this.rank.createRandomData();
  }
  static createUniqueRandomName(): string {
    return this.rank.createUniqueRandomName();
  }

  /** The first `n` rows, or all. These are the rows themselves, not copies. */
  static getPvpDatas(n?: number): PvpData[] {
    return this.rank.getPvpDatas(n);
  }
  static getPlayerData(): PvpData | null {
    return this.rank.getPlayerData();
  }
  static updatePlayerUid(oldUid: string, uid: string): void {
    this.rank.updatePlayerUid(oldUid, uid);
  }

  /** 0 if there was none, or if its reward has been taken. */
  static getLastWeekRank(): number {
    return this.rank.state.lastWeekRank;
  }
  /** What last week's rank is worth; null if there is nothing to take. */
  static tryGetLastWeekRankReward(): [itemId: number, amount: number] | null {
    return this.rank.tryGetLastWeekRankReward();
  }
  static isWeekRewardOld(): boolean {
    return this.rank.isWeekRewardOld();
  }
  /** Takes the reward, which the caller has to grant. */
  static tryReceiveWeekReward(): [itemId: number, amount: number] | null {
    return this.rank.tryReceiveWeekReward();
  }
}
