/*
 * Runs the weekly board on which the player competes with generated collectors by the number of
 * parts owned. `onLoad` sets up the `OfflineWeeklyRank` that holds the entries and then loads the
 * record. Likes raise an entry by one and are paid from the tickets that the dress contest uses as
 * well.
 */
import { Tools } from '#zuframework/utils/Tools';
import { mgrCfg } from '../core/mgrCfg';
import { mgrPlayer } from '../core/mgrPlayer';
import { likeTickets } from './likeTickets';
import { OfflineWeeklyRank, type PvpData, playerOutfit } from './OfflineWeeklyRank';
import { dressByRank, randomOutfit } from './outfits';
import { subjects } from './subjects';
import { WeeklyRankManager } from './WeeklyRankManager';

/** The weekly board of collectors, ranked by how many parts they own. */
export class mgrOfflineCollection extends WeeklyRankManager {
  static override place = 30;
  static readonly MIN_PART_COUNT = 16;
  /** The number of parts in the game: no collector has more. */
  static get MAX_PART_COUNT(): number {
    // Counted anew at each access; a missing table gives 0.
    return Object.keys(mgrCfg.getDb('cosmetic_part_db') ?? {}).length;
  }

  static override onLoad(): void {
    super.onLoad();
    this.rank = new OfflineWeeklyRank({
      recordKey: 'offline_collection',
      table: 'collection_offline_db',
      rewardField: 'partRewardRmbAmount',
      scoreRange: [this.MIN_PART_COUNT, this.MAX_PART_COUNT],
      dress: (rows) => dressByRank('collection_rank_part_config_db', rows),
    });
    this.setRandomDataCreator(randomOutfit);
    // Comes last, so that the rank and the creator of random outfits are in place before the
    // record is read.
    this.loadRecord();
  }

  /** Brings the player's entry up to date. */
  static updatePlayerCollection(): void {
    this.replacePlayerData(playerOutfit().data, this.getPlayerCollectionPartCount());
  }
  static replacePlayerData(data: string, score = 0): void {
    this.rank.placePlayer({ data, score, weight: 1 });
  }
  static getPlayerCollectionPartCount(): number {
    return mgrPlayer.getOwnPartCount();
  }

  /**
   * The player isn't filtered out here, unlike in `mgrOfflinePvp`.
   */
  static getPkList(): PvpData[] {
    return Tools.randomGotArrayDatas(this.getPvpDatas(), 2);
  }
  static like(uid: string): void {
    for (const row of this.rank.state.pvpDatas) if (row.uid === uid) row.score++;
    this.sortAndRankPvpDatas();
    // Takes the ticket and saves, which also stores the new score and order.
    this.onChoosedHandler();
  }
  static onChoosedHandler(): void {
    likeTickets.use();
    this.saveRecord();
  }
  static getLikeCount = likeTickets.count;
  static getAdLikeCount = likeTickets.videos;
  static addLikeCount(delta: number, reason?: string): void {
    likeTickets.add(delta, reason);
    this.saveRecord();
  }
  /**
   * Tickets in hand plus videos that can still bring more.
   */
  static getBadgeCount(): number {
    return this.getLikeCount()[0] + this.getAdLikeCount();
  }
  static getRandomSubject(): string {
    return subjects.random().name;
  }
  static getRandomSubjectId(): number {
    return subjects.random().id;
  }
}
