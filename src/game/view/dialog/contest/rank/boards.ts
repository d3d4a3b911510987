/*
 * Describes the three ranking boards as data, so that the ranking dialog can treat its tabs alike.
 * An entry joins a manager, which supplies the players, with the row that draws them and the
 * texts, icon and event of its tab.
 */
import { Const } from '#game/Const';
import { mgrOfflineCollection } from '#game/manager/contest/mgrOfflineCollection';
import { mgrOfflinePvp } from '#game/manager/contest/mgrOfflinePvp';
import type { PvpData } from '#game/manager/contest/OfflineWeeklyRank';
import type { WeeklyRankManager } from '#game/manager/contest/WeeklyRankManager';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrPkMirror } from '#game/manager/duel/mgrPkMirror';
import type { RankRow } from '#game/view/node/contest/RankRow';
import { vRankItemHumanPart } from '#game/view/node/contest/vRankItemHumanPart';
import { vRankItemPkMirror } from '#game/view/node/contest/vRankItemPkMirror';
import { vRankItemPvp } from '#game/view/node/contest/vRankItemPvp';

/**
 * The name is spliced into node names, as in nodeRankPvpList, so it has to match the prefab's
 * nodes.
 */
export interface Board {
  /** The name in the nodes of the board's tab. */
  name: 'Pvp' | 'PkMirror' | 'Human';
  manager: typeof WeeklyRankManager;
  Row: { with(context: RankRow['context']): RankRow };
  /** The icon of what counts on this board. */
  coin: string;
  /** The player's own score in words. */
  scoreOf: (player: PvpData) => string;
  /** The player's rank is shown up to this one. */
  lastRank: number;
  /**
   * Reported when the tab is chosen; a board without a sound changes silently.
   */
  event: number;
  sound?: number;
}

/**
 * A score below zero counts as none: -1 is shown as 0.
 */
const count = ({ score }: PvpData): number => Math.max(0, score);

/**
 * The order is that of the tabs: the dialog uses the index here as its tab number.
 */
export const boards: readonly Board[] = [
  {
    name: 'Pvp',
    manager: mgrOfflinePvp,
    Row: vRankItemPvp,
    coin: '2d/icon/like-gift',
    scoreOf: (player) => `礼物:${count(player)}`,
    lastRank: Const.MAX_RANK_ITEM_COUNT,
    event: 7071,
  },
  {
    name: 'PkMirror',
    manager: mgrPkMirror,
    Row: vRankItemPkMirror,
    coin: '2d/icon/duel-star',
    // The stars come from the duel manager, so the player's row is not needed.
    scoreOf: () => `星:${mgrPkMirror.getCurLevelStarProcessNum()}`,
    lastRank: Const.MAX_RANK_ITEM_COUNT,
    event: 7072,
    sound: 165,
  },
  {
    name: 'Human',
    manager: mgrOfflineCollection,
    Row: vRankItemHumanPart,
    coin: '2d/icon/part-dress',
    scoreOf: (player) => `件数:${mgrPlayer.getFineAmountStr(count(player))}`,
    lastRank: Number.POSITIVE_INFINITY,
    event: 7073,
  },
];
