/*
 * Talks to the rank server about a contest and keeps what it answers. Requests go out through
 * `mgrNetwork` and return nothing; each answer arrives later as `MSG_NETWORK_RESPONSE`, is sorted
 * by its command in `onMsgNetworkResponse`, stored here and announced by a message. The players
 * and subjects of this season and the last are saved, while the number of players and the player's
 * own entry are held in memory until the next start.
 */
import { Const } from '#game/Const';
import { withRecord } from '#zuframework/manager/withRecord';
import { Base64 } from '#zuframework/utils/Base64';
import { Tools } from '#zuframework/utils/Tools';
import { mgrNetwork } from '../core/mgrNetwork';
import { mgrPlayer } from '../core/mgrPlayer';
import { likeTickets } from './likeTickets';
import { randomOutfit } from './outfits';
import { sRankPlayer } from './sRankPlayer';

declare global {
  interface Messages {
    MSG_PVP_LIKE_SUCCESS: void;
    MSG_PVP_NO_DATA: void;
    MSG_PVP_PLAYER_COUNT_CHANGED: void;
    MSG_PVP_RESPONSE_PLAYER_FROM_RANK: { players: sRankPlayer[]; requestData: Answer['requestData'] };
    MSG_PVP_SELF_DATA_CHANGED: void;
    MSG_PVP_SUBJECT_CHANGED: void;
    MSG_PVP_UPLOAD_SUCCESS: void;
  }
}

const RANK_ID = `${Const.SERVER_RANK_ID}`;
const UNKNOWN_NAME = '神秘苏小汐';
const FROM_TOP = { rankid: RANK_ID, sorttype: 'REVRANGE' };

/**
 * Sent to the server as they stand and used again to recognise the answers, so their odd spelling
 * must be kept.
 */
const CMD = {
  count: '/get/getUserNumInRank',
  subject: '/get/getRankName',
  self: '/get/getPlayerInfoByUid',
  list: '/get/getPlayerInoByRankid',
  like: '/set/modifyScoreByArry',
  upload: '/set/setPlayerInfoWithScoreArray',
};

interface Answer {
  requestData: { cmd?: string; info?: Record<string, any> };
  responseData: { code?: number; msg?: Record<string, any> } | null;
}

/**
 * The name is encoded so that a `|` in it can't be mistaken for the separator.
 */
const pack = (name: string, outfit: string): string => `${Base64.encodeForUrl(name)}|${outfit}`;

const unpack = (text: string): { name: string; data: string } => {
  // An outfit contains `|` itself, so just the first part is the name and the rest is joined
  // again: `x|1|2afa` gives the outfit `1|2afa`.
  const [coded = '', ...outfit] = text.split('|');
  let name = '';
  try {
    name = Base64.decodeForUrl(coded);
  } catch {
    // the name is not coded as ours are; only the outfit matters
  }
  return { name: name || UNKNOWN_NAME, data: outfit.join('|') };
};

/** Reads an entry of the server. null if it is damaged or has no outfit. */
const playerOf = (text: unknown, known: { uid?: string; rank?: number }): sRankPlayer | null => {
  let entry: Record<string, any> | null;
  try {
    // A missing entry becomes the text `undefined`, which isn't JSON, and so ends as null too.
    entry = JSON.parse(String(text));
  } catch {
    return null;
  }
  if (!entry?.data) return null;
  const { name, data } = unpack(String(entry.data));
  // A rank or uid that the caller knows wins over the one in the entry. An unreadable rank or
  // score becomes 0.
  const rank = known.rank ?? (Number(entry.rank) || 0);
  return new sRankPlayer(known.uid ?? String(entry.uid), rank, Number(entry.score) || 0, name, data);
};

/** A contest on the rank server. It is not in the start-up list: the game plays `mgrOfflinePvp` instead. */
export class mgrPvp extends withRecord('pvp', {
  rewardCount: 0,
  serverSubject: '',
  serverPlayersDict: {} as Record<string, sRankPlayer>,
  lastServerSubject: '',
  lastServerPlayersDict: {} as Record<string, sRankPlayer>,
}) {
  static readonly MAX_ROBOT_NUM = 10;

  /**
   * null means that no answer has come yet, whereas 0 is a valid count.
   */
  static serverPlayerCount: number | null = null;
  static selfPvpPlayer: sRankPlayer | null = null;

  static override onLoad(): void {
    super.onLoad();
    this.registerListeners({ MSG_NETWORK_RESPONSE: (answer) => this.onMsgNetworkResponse(answer as Answer) });
  }

  static get bGotServerPlayerCount(): boolean {
    return this.serverPlayerCount !== null;
  }

  // ---- requests ----

  static requestCommonData(bBackground = false, bForced = false): void {
    const ask = (cmd: string, info: object) => mgrNetwork.send(cmd, { info }, bBackground);
    if (bForced || !this.bGotServerPlayerCount) ask(CMD.count, { rankidarry: [RANK_ID] });
    if (bForced || !this.selfPvpPlayer) ask(CMD.self, { uidarry: [mgrPlayer.getUid()], ...FROM_TOP });
    if (bForced || !this.serverSubject) ask(CMD.subject, { rankidarry: [RANK_ID] });
  }

  /** Asks for `n` random players to like. */
  static requestLikeList(n = 1): void {
    const count = this.serverPlayerCount ?? 0;
    // With an unknown count, or a single player at most, there is nobody to choose from.
    if (count <= 1) this.sendMsg('MSG_PVP_NO_DATA');
    else this.#requestRanks(Tools.randomGetListArr(1, count, n));
  }

  static requestList(from: number, to: number): void {
    // Both ends are included: 3 to 5 asks for the ranks 3, 4 and 5. If `to` lies before `from`,
    // the list is empty.
    this.#requestRanks(Array.from({ length: Math.max(0, to - from + 1) }, (_, i) => from + i));
  }

  static #requestRanks(ranks: number[]): void {
    mgrNetwork.send(CMD.list, { info: { rankarry: ranks.map(String), ...FROM_TOP } });
  }

  static requestLike(uid: string): void {
    mgrNetwork.send(CMD.like, { info: { uidarry: [uid], scorearry: ['1'], rankid: RANK_ID } }, true);
  }

  /**
   * Uploads for the player unless another uid and name are given, as is done for the robots.
   */
  static requestUpload(outfit: string, uid = mgrPlayer.getUid(), name = mgrPlayer.getName() ?? ''): void {
    const info = { uidarray: [uid], dataarray: [pack(name, outfit)], scorearray: ['0'], rankid: RANK_ID };
    mgrNetwork.send(CMD.upload, { info });
  }

  // ---- answers ----

  static onMsgNetworkResponse({ requestData, responseData }: Answer): void {
    const { code, msg } = responseData ?? {};
    // Failed requests are dropped without a message, so what was known before stays.
    if (!responseData || code === -1) return;
    const { cmd, info } = requestData;
    if (cmd === CMD.count) {
      // An answer without a usable number counts as 0, and the count is known from then on.
      this.serverPlayerCount = Number.parseInt(msg?.[RANK_ID], 10) || 0;
      this.sendMsg('MSG_PVP_PLAYER_COUNT_CHANGED');
    } else if (cmd === CMD.subject) this.#takeSubject(String(msg?.[RANK_ID] || 'unknown'));
    else if (cmd === CMD.self) {
      const uid = mgrPlayer.getUid();
      this.selfPvpPlayer = playerOf(msg?.[uid], { uid });
      this.sendMsg('MSG_PVP_SELF_DATA_CHANGED');
    } else if (cmd === CMD.list) this.#takeList(msg ?? {}, requestData);
    else if (cmd === CMD.like) {
      // The stored entry may be outdated now. Without it the next `requestCommonData` asks for it
      // again.
      this.selfPvpPlayer = null;
      this.sendMsg('MSG_PVP_LIKE_SUCCESS');
    } else if (cmd === CMD.upload && info?.uidarray?.[0] === mgrPlayer.getUid()) {
      // Reached for the player's own upload only; those of the robots have another uid and stay
      // unannounced.
      this.selfPvpPlayer = null;
      this.sendMsg('MSG_PVP_UPLOAD_SUCCESS');
    }
  }

  /** A new subject begins a new season. If hardly anybody takes part yet, some robots join. */
  static #takeSubject(subject: string): void {
    // The first subject ever counts as new too, as the saved one is empty at first. The same
    // subject again just gets saved and announced.
    if (subject !== this.serverSubject) {
      this.lastServerSubject = this.serverSubject;
      this.lastServerPlayersDict = this.serverPlayersDict;
      // Needs a new object: emptying the old one would also empty the last season, which now
      // refers to it.
      this.serverPlayersDict = {};
      if (this.bGotServerPlayerCount && this.serverPlayerCount! <= this.MAX_ROBOT_NUM) {
        for (let i = 1; i <= this.MAX_ROBOT_NUM; i++)
          this.requestUpload(randomOutfit().data, `robot_uid_${i}`, mgrPlayer.createRandomName());
        // Must be forced, since the count is already known but the robots have changed it.
        this.requestCommonData(true, true);
      }
    }
    // When the forced request brings the same subject again, it equals this one and doesn't start
    // another season or more robots.
    this.serverSubject = subject;
    this.saveRecord();
    this.sendMsg('MSG_PVP_SUBJECT_CHANGED');
  }

  static #takeList(entries: Record<string, unknown>, requestData: Answer['requestData']): void {
    const players = Object.entries(entries)
      .map(([rank, text]) => playerOf(text, { rank: Number(rank) }))
      .filter((player) => player !== null)
      .sort((a, b) => a.rank - b.rank);
    // Stored by uid, so a player who is received again replaces her older entry, while those from
    // earlier lists remain.
    for (const player of players) this.serverPlayersDict[player.uid] = player;
    this.saveRecord();
    this.sendMsg('MSG_PVP_RESPONSE_PLAYER_FROM_RANK', { players, requestData });
  }

  static getLastSeasonPlayerDatas(): sRankPlayer[] {
    // The dictionary isn't ordered by rank, so the order is made here.
    return Object.values(this.lastServerPlayersDict).sort((a, b) => a.rank - b.rank);
  }

  // ---- likes ----

  static getLikeCount = likeTickets.count;
  static getAdLikeCount = likeTickets.videos;
  static addLikeCount = likeTickets.add;
  static getBadgeCount(): number {
    return this.getLikeCount()[0] + this.getAdLikeCount();
  }
  static onChoosedHandler(): void {
    // Takes a ticket directly instead of through `use`, as this contest counts in its own
    // `rewardCount` and not towards the shared lottery.
    likeTickets.add(-1);
    this.rewardCount++;
    this.saveRecord();
  }
}
