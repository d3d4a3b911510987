import { Manager } from '#zuframework/manager/Manager';
import { Tools } from '#zuframework/utils/Tools';
import type { OfflineWeeklyRank, OutfitCreator, PvpData } from './OfflineWeeklyRank';

const HOUR = 3600;
const DAY = 24 * HOUR;

/** A manager that keeps a weekly ranking. */
export class WeeklyRankManager extends Manager {
  /** Each manager makes its own when it loads. */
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

  /** Best first; the rows themselves, without a number all of them. */
  static getPvpDatas(n?: number): PvpData[] {
    return this.rank.getPvpDatas(n);
  }
  static getPlayerData(): PvpData | null {
    return this.rank.getPlayerData();
  }
  static updatePlayerUid(oldUid: string, uid: string): void {
    this.rank.updatePlayerUid(oldUid, uid);
  }

  /** 0: none, or its reward was taken. */
  static getLastWeekRank(): number {
    return this.rank.state.lastWeekRank;
  }
  static tryGetLastWeekRankReward(): [itemId: number, amount: number] | null {
    return this.rank.tryGetLastWeekRankReward();
  }
  /** The caller grants it. */
  static tryReceiveWeekReward(): [itemId: number, amount: number] | null {
    return this.rank.tryReceiveWeekReward();
  }

  static buildRemainTimeStr(endTime: number): string {
    const left = endTime - Tools.time();
    if (left < HOUR) return '即将结束';
    const hours = Math.floor((left % DAY) / HOUR);
    return left < DAY ? `${hours}小时` : `${Math.floor(left / DAY)}天${hours}小时`;
  }
}
