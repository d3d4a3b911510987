/*
 * Fills four boards up to 100 rows each and then times a single refresh of them all, which runs
 * without a pause in between.
 */
import { mgrOfflineCollection } from '#game/manager/contest/mgrOfflineCollection';
import { mgrOfflinePvp } from '#game/manager/contest/mgrOfflinePvp';
import { mgrPkMirror } from '#game/manager/duel/mgrPkMirror';
import { mgrOfflineSGGame } from '#game/manager/smallgame/mgrOfflineSGGame';
import '../../src/boot';

const BOARDS = [mgrOfflinePvp, mgrPkMirror, mgrOfflineCollection, mgrOfflineSGGame];

/** Milliseconds of one day's change; the first one after the boards are full, as at a start. */
export const measure = async (): Promise<{ value: number; rows: number }> => {
  await window.__game!.ready;
  // Tops up what a board already holds: one with 30 rows gets 70 more. This stays ahead of the
  // clock, so only the refresh is timed.
  for (const { rank } of BOARDS)
    while (rank.state.pvpDatas.length < 100) rank.state.pvpDatas.push(rank.createRandomData());
  const start = performance.now();
  for (const { rank } of BOARDS) rank.refreshDailyData();
  const value = performance.now() - start;
  return { value, rows: BOARDS.reduce((sum, board) => sum + board.getPvpDatas().length, 0) };
};
