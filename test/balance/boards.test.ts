/*
 * Measures whether the four offline boards are worth climbing. For each board, many seasons are
 * run with the daily scores of a diligent and of a lazy player, and `above` notes after each day
 * how much of the board stands over her. `mean` averages this over the seasons, `tell` reports it,
 * and the expectations set loose bounds, since single seasons may differ.
 */
import { expect, test } from 'vitest';
import { mgrOfflineCollection } from '#game/manager/contest/mgrOfflineCollection';
import { mgrOfflinePvp } from '#game/manager/contest/mgrOfflinePvp';
import { isPlayer, type OfflineWeeklyRank } from '#game/manager/contest/OfflineWeeklyRank';
import { mgrPkMirror } from '#game/manager/duel/mgrPkMirror';
import { mgrOfflineSGGame } from '#game/manager/smallgame/mgrOfflineSGGame';
import { startGame } from '#harness/game';
import { tell } from './tell';

const SEASONS = 40;
const DAYS = 7;

const BOARDS = {
  contest: mgrOfflinePvp,
  duels: mgrPkMirror,
  collection: mgrOfflineCollection,
  'small games': mgrOfflineSGGame,
};
type Name = keyof typeof BOARDS;

/** Scores at the end of each day. Those for parts and gifts come from the diary of a month, wins from using all tickets. */
const WEEKS: Record<Name, Record<string, number[]>> = {
  contest: {
    diligent: [550, 1460, 3132, 4205, 6196, 7155, 8269],
    lazy: [450, 450, 900, 900, 1350, 1350, 1800],
  },
  duels: { diligent: [3, 6, 9, 12, 16, 20, 23], lazy: [1, 1, 2, 2, 3, 3, 4] },
  collection: { diligent: [50, 59, 72, 83, 92, 98, 104], lazy: [24, 24, 28, 28, 31, 31, 33] },
  'small games': { diligent: [12, 24, 36, 48, 60, 72, 84], lazy: [2, 3, 5, 6, 8, 9, 11] },
};

/** Share of the board that stands above her, by day, in percent. */
const above = (rank: OfflineWeeklyRank, week: readonly number[]): number[] => {
  // Each run begins a season of its own. Within a day the order matters: the board is updated
  // first, then she is placed, and only then is her rank read. Rank 1 means nobody above her, so
  // rank 21 among 100 rows gives 20 percent.
  rank.startSeason();
  return week.map((score) => {
    rank.tryUpdateRank();
    rank.placePlayer({ score });
    return (100 * (rank.getPlayerData()!.rank - 1)) / rank.state.pvpDatas.length;
  });
};

/**
 * Averages day by day, not list by list: two seasons with 10 and 21 percent on the first day give
 * 15.5, rounded to 16.
 */
const mean = (lists: readonly number[][]): number[] =>
  Array.from({ length: DAYS }, (_, day) =>
    Math.round(lists.reduce((sum, list) => sum + list[day]!, 0) / lists.length),
  );

test.each(Object.keys(BOARDS) as Name[])(
  'the board of the %s is busy from the first day on, and a diligent player ends above a lazy one',
  async (name) => {
    await startGame();
    const rank: OfflineWeeklyRank = BOARDS[name].rank;
    // making outfits would only take time
    rank.createOutfit = () => ({ data: '', weight: 1 });
    rank.rules.dress = undefined;

    rank.startSeason();
    rank.tryUpdateRank();
    // Taken before she is placed with any score of the test, and without her own row, so it shows
    // only what the board brings by itself.
    const first: number[] = rank.state.pvpDatas.filter((row) => !isPlayer(row)).map(({ score }) => score);
    // Counts different scores among the first ten rows; 1 would mean that they are all level.
    const podium = new Set(rank.state.pvpDatas.slice(0, 10).map(({ score }) => score)).size;
    const [diligent, lazy] = ['diligent', 'lazy'].map((who) =>
      mean(Array.from({ length: SEASONS }, () => above(rank, WEEKS[name][who]!))),
    );
    tell(
      `${name}: first day ${new Set(first).size} scores among ${first.length}, ${podium} among the first ten`,
    );
    tell(`  percent of the board above her: diligent ${diligent}, lazy ${lazy}`);

    expect(new Set(first).size).toBeGreaterThanOrEqual(5);
    expect(podium).toBeGreaterThanOrEqual(2);
    // Looks at the rows left by the last simulated season, that of the lazy player.
    expect(Math.min(...rank.state.pvpDatas.map(({ score }) => score))).toBeGreaterThanOrEqual(0);
    // A smaller share is better. If 60 percent stand above the lazy player on the last day, fewer
    // than 45 may stand above the diligent one.
    expect(diligent!.at(-1)!).toBeLessThan(lazy!.at(-1)! - 15);
  },
);
