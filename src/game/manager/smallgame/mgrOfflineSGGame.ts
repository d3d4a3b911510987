import { Const } from '#game/Const';
import { zu } from '#zuframework/utils/zu';
import { OfflineWeeklyRank, type PvpData } from '../contest/OfflineWeeklyRank';
import { WeeklyRankManager } from '../contest/WeeklyRankManager';
import { mgrSGameStore } from './mgrSGameStore';

/** The player's place in a result, and those around it. */
const SHOWN = 11;
const FEW = 10;

/** The weekly board of small games, by wins. */
export class mgrOfflineSGGame extends WeeklyRankManager {
  static override place = 41;
  static readonly MIN_PART_COUNT = 16;
  static readonly MAX_PART_COUNT = 310;

  static override onLoad(): void {
    super.onLoad();
    this.rank = new OfflineWeeklyRank({
      recordKey: 'offline_sg_game',
      table: 'sggame_offline_db',
      rewardField: 'sgameRewardRmbAmount',
      scoreRange: [this.MIN_PART_COUNT, this.MAX_PART_COUNT],
      // also for a game whose result she did not wait for
      scorePlayer: () => {
        if (this.getPlayerSGGamePartCount()) this.updatePlayerSGGame();
      },
      onSeasonEnd: () => mgrSGameStore.resetSuccessCount(),
    });
    this.loadRecord();
  }

  /** The player stands on the board with the wins of this week. */
  static updatePlayerSGGame(): void {
    this.replacePlayerData('', this.getPlayerSGGamePartCount());
  }
  static replacePlayerData(data: string, score = 0): void {
    this.rank.placePlayer({ data, score, weight: 1 });
  }
  static getPlayerSGGamePartCount(): number {
    return mgrSGameStore.getSuccessCount();
  }

  /** Copies of the rows from the one above that rank on; near the end of the board all of them. */
  static getStoreResultData(rank: number): PvpData[] {
    const rows = this.getPvpDatas(Const.MAX_RANK_ITEM_COUNT);
    const from = Math.max(rank - 2, 0);
    return zu.clone(rows.length - from < FEW ? rows : rows.slice(from, from + SHOWN));
  }
}
