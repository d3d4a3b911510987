import { Const } from '#game/Const';
import { zu } from '#zuframework/utils/zu';
import { OfflineWeeklyRank, type PvpData } from '../contest/OfflineWeeklyRank';
import { WeeklyRankManager } from '../contest/WeeklyRankManager';
import { mgrSGameStore } from './mgrSGameStore';

/** How many rows a result shows. */
const SHOWN = 11;
/** If fewer rows are left from the player's place on, all rows are shown. */
const FEW = 10;

/** The weekly board of small games, ranked by wins. */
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
      // the wins may have changed since: the board is only updated on the result screen
      scorePlayer: () => {
        if (this.getPlayerSGGamePartCount()) this.updatePlayerSGGame();
      },
      onSeasonEnd: () => mgrSGameStore.resetSuccessCount(),
    });
    this.loadRecord();
  }

  /** Brings the player's row up to date. */
  static updatePlayerSGGame(): void {
    this.replacePlayerData('', this.getPlayerSGGamePartCount());
  }
  static replacePlayerData(data: string, score = 0): void {
    this.rank.placePlayer({ data, score, weight: 1 });
  }
  static getPlayerSGGamePartCount(): number {
    return mgrSGameStore.getSuccessCount();
  }

  /** Copies of the rows around a rank, beginning with the one above it. Near the end of the board, of all rows. */
  static getStoreResultData(rank: number): PvpData[] {
    const rows = this.getPvpDatas(Const.MAX_RANK_ITEM_COUNT);
    const from = Math.max(rank - 2, 0);
    return zu.clone(rows.length - from < FEW ? rows : rows.slice(from, from + SHOWN));
  }
}
