/*
 * Plays through days and weeks on four boards and checks what they have in common: growth, order,
 * weekly reset, rewards and saving. Each test begins with a new game on the same Wednesday, and
 * the player is on no board until she joins, mostly through `joinAll`. Tests then move the clock
 * or set scores directly and read the boards again. The order of `BOARDS` matters, as results are
 * compared with lists in that order.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { setChance } from '#engine/time/chance';
import { Const, CPartType } from '#game/Const';
import { advance, startGame, travel } from '#harness/game';
import { startAgain } from '#harness/player';
import { mgrCfg } from '../core/mgrCfg';
import { mgrPlayer } from '../core/mgrPlayer';
import { mgrRecord } from '../core/mgrRecord';
import { mgrCosmetic } from '../dress/mgrCosmetic';
import { sAvatar } from '../dress/sAvatar';
import { mgrPkMirror } from '../duel/mgrPkMirror';
import { mgrOfflineSGGame } from '../smallgame/mgrOfflineSGGame';
import { mgrSGameStore } from '../smallgame/mgrSGameStore';
import { mgrOfflineCollection } from './mgrOfflineCollection';
import { E_PLAYER_BOX_STATE, mgrOfflinePvp } from './mgrOfflinePvp';
import type { PvpData } from './OfflineWeeklyRank';

const BOARDS = [mgrOfflinePvp, mgrPkMirror, mgrOfflineCollection, mgrOfflineSGGame];
/**
 * Months count from 0 in `Date`, so 6 is July. The season around this day runs from the Sunday
 * before to the Sunday after.
 */
const WEDNESDAY = new Date(2026, 6, 1, 10);

/**
 * `getTime` gives milliseconds, while the season times are in seconds.
 */
const seconds = (...date: [number, number, number]) => new Date(...date).getTime() / 1000;
const isPlayer = ({ uid }: PvpData) => uid === mgrPlayer.getUid();
const scores = (rows: PvpData[]) => rows.map(({ score }) => score);
/**
 * Reads the outfit text back through a new avatar and returns the table rows of its parts, so that
 * type and level can be checked.
 */
const typesWorn = ({ data }: PvpData) => {
  const avatar = new sAvatar();
  avatar.fillBySerializeText(data);
  return avatar.getPartDatas().map((id) => mgrCfg.get('cosmetic_part_db', id));
};

/**
 * Each board has its own way in. The duel board ends up with a score of 3, which the season test
 * relies on.
 */
const joinAll = () => {
  mgrPlayer.setName('小汐');
  mgrOfflinePvp.startBoxShow(1, new sAvatar(), '海边假日');
  mgrPkMirror.replacePlayerData('', 1, 3);
  mgrOfflineCollection.updatePlayerCollection();
  mgrOfflineSGGame.updatePlayerSGGame();
};

/**
 * A jump of the clock is followed either by `advance`, as here, or by a direct call of
 * `refreshDailyData`.
 */
const nextDay = async () => {
  travel.toNextDay();
  await advance(1);
};

beforeEach(async () => {
  await startGame({ time: WEDNESDAY });
});

test('a season: contestants come every day, and on Sunday the ranks are paid once', async () => {
  expect(mgrOfflinePvp.state).toMatchObject({
    seasonBeginTime: seconds(2026, 5, 28),
    seasonEndTime: seconds(2026, 6, 5),
  });
  expect(BOARDS.map((board) => board.getPlayerData())).toEqual([null, null, null, null]);
  joinAll();
  // Sets up what Sunday must clear or keep: the stars and the wins in small games go to 0, the
  // wins towards the next level stay at 3.
  mgrPlayer.addItemAmount(Const.ITEM_ID_MIRROR_STAR, 3);
  mgrPkMirror.state.currLevelWinCount = 3;
  mgrSGameStore.addSuccessCount(4);
  // Thursday to Saturday, the last days before the season ends.
  for (let day = 2; day <= 4; day++) {
    const before = BOARDS.map((board) => board.getPvpDatas().length);
    await nextDay();
    for (const [i, board] of BOARDS.entries()) {
      const rows = board.getPvpDatas();
      expect(rows.length).toBeGreaterThan(before[i]!);
      // Daily updates must neither lose the player's row nor add a second one.
      expect(rows.filter(isPlayer)).toHaveLength(1);
      expect(new Set(rows.map(({ name }) => name)).size).toBe(rows.length);
      expect(rows.map(({ rank }) => rank)).toEqual(rows.map((_, n) => n + 1));
      // `scores` builds a new array, so sorting it leaves the board's own order alone.
      expect(scores(rows)).toEqual(scores(rows).sort((a, b) => b - a));
    }
    // her score only changes with duels
    expect(mgrPkMirror.getPlayerData()!.score).toBe(3);
  }
  // what opening her rooms or the board does
  mgrOfflinePvp.refreshPlayerData();
  // Taken last before Sunday, because the ranks at the end of the season must match these.
  const ranks = BOARDS.map((board) => board.getPlayerData()!.rank);
  // Before the first season has ended, 0 stands for no rank.
  expect(BOARDS.map((board) => board.getLastWeekRank())).toEqual([0, 0, 0, 0]);

  travel.toNextSunday();
  await advance(1);
  expect(BOARDS.map((board) => board.getLastWeekRank())).toEqual(ranks);
  expect(BOARDS.map((board) => board.getPlayerData())).toEqual([null, null, null, null]);
  expect([mgrPkMirror.getStarNum(), mgrSGameStore.getSuccessCount()]).toEqual([0, 0]);
  // her wins towards the next level are kept
  expect(mgrPkMirror.currLevelWinCount).toBe(3);
  expect(mgrOfflinePvp.state.seasonBeginTime).toBe(seconds(2026, 6, 5));

  // In the same order as `BOARDS`, since a column is picked by the index of its board.
  const columns = (['pvp', 'pkmirror', 'part', 'sgame'] as const).map(
    (name) => `${name}RewardRmbAmount` as const,
  );
  const rewards = mgrCfg.getDbAndSortByField('pvp_offline_week_reward_db', 'id');
  // The first row whose `rankMax` reaches the rank is the right one, which needs the rows in
  // rising order. With rows ending at 3 and 10, rank 5 takes the second.
  const due = ranks.map((rank, i) => [1, rewards.find(({ rankMax }) => rankMax >= rank)![columns[i]!]]);
  // Looking at a reward leaves it there, receiving it takes it, and a second attempt gives null.
  expect(BOARDS.map((board) => board.tryGetLastWeekRankReward())).toEqual(due);
  expect(BOARDS.map((board) => board.tryReceiveWeekReward())).toEqual(due);
  expect(BOARDS.map((board) => board.tryReceiveWeekReward())).toEqual([null, null, null, null]);
});

test('wins in small games count for the rank even if the player never opened the board', async () => {
  // `joinAll` is left out on purpose: the wins alone must bring her onto the board before the
  // ranks are fixed.
  mgrSGameStore.addSuccessCount(300);
  travel.toNextSunday();
  await advance(1);
  expect(mgrOfflineSGGame.getLastWeekRank()).toBe(1);
});

test('on the first day the contestants in small games have different scores', () => {
  const wins = scores(mgrOfflineSGGame.getPvpDatas());
  // Both bounds sit in one array, so a failure shows which of them was broken.
  expect([Math.min(...wins) >= 16, Math.max(...wins) <= 40]).toEqual([true, true]);
  expect(new Set(wins).size).toBeGreaterThanOrEqual(10);
});

test('on the first day collectors and duellists have different scores, too', () => {
  const [collected, won] = [mgrOfflineCollection, mgrPkMirror].map(
    (board) => new Set(scores(board.getPvpDatas(12))).size,
  );
  expect([collected! >= 5, won! >= 3]).toEqual([true, true]);
});

test('boards, rooms and an unpaid rank stay the same after a reload on the same day', async () => {
  // Started again to get hold of the device, which `startAgain` needs to load the same save.
  const device = await startGame({ time: WEDNESDAY });
  joinAll();
  for (const board of BOARDS) {
    // Stands for a rank whose reward has not been collected; it must survive the reload too.
    board.rank.state.lastWeekRank = 7;
    board.saveRecord();
  }
  await advance(1);
  // Text covers the whole state, including the order of rows, and can't change along with the live
  // objects.
  const before = BOARDS.map((board) => JSON.stringify(board.rank.state));
  await startAgain(device);
  expect(BOARDS.map((board) => JSON.stringify(board.rank.state))).toEqual(before);
  expect(mgrOfflinePvp.getBox(1)!.state).toBe(E_PLAYER_BOX_STATE.showing);
});

test('the boards keep what is readable in a damaged save', () => {
  const keys = ['offline_pvp_v2', 'offline_pkmirror', 'offline_collection', 'offline_sg_game'];
  for (const key of keys)
    mgrRecord.setData(key, { pvpDatas: null, playerBoxes: 3, lastWeekRank: 7, levelAchievedDict: 'x' });
  for (const board of BOARDS) {
    // The boards had loaded their state when the game started, so the damaged record has to be
    // read explicitly.
    board.loadRecord();
    board.refreshDailyData();
  }
  expect(BOARDS.map((board) => [board.getPvpDatas().length > 10, board.getLastWeekRank()])).toEqual(
    keys.map(() => [true, 7]),
  );
  // The stored rooms were just a number, yet room 1 exists again and needs no unlocking.
  expect(mgrOfflinePvp.getBox(1)!.state).toBe(E_PLAYER_BOX_STATE.ready);
});

test.each([1, 3, 100])('place %i of last week has the diamonds of its own row', (place) => {
  mgrOfflinePvp.state.lastWeekRank = place;
  // These places are the last of their rows, where a comparison that is off by one would pick the
  // next row.
  const row = Object.values(mgrCfg.getDb('pvp_offline_week_reward_db')!).find(
    ({ rankMax }) => rankMax === place,
  )!;
  expect(mgrOfflinePvp.tryReceiveWeekReward()).toEqual([Const.ITEM_ID_RMB, row.pvpRewardRmbAmount]);
});

test('the lowest ranks get the smallest reward, and a week without the player keeps an older rank', () => {
  joinAll();
  travel.toNextSunday();
  mgrOfflinePvp.refreshDailyData();
  // Place 101 lies past the 100 rows of a board and must still be paid.
  mgrOfflinePvp.state.lastWeekRank = 101;
  expect([mgrOfflinePvp.tryGetLastWeekRankReward(), mgrOfflinePvp.isWeekRewardOld()]).toEqual([
    [1, 5],
    false,
  ]);
  // She has not joined since the first Sunday, so this week brings no new rank: 101 stays and now
  // counts as old.
  travel.toNextSunday();
  mgrOfflinePvp.refreshDailyData();
  expect([mgrOfflinePvp.getLastWeekRank(), mgrOfflinePvp.isWeekRewardOld()]).toEqual([101, true]);
});

describe('the board keeps 100 rows', () => {
  /** A board of 139 others with falling scores and the player at that place, after a day on which no score rises. */
  const board = (place: number) => {
    Object.assign(mgrCfg.get('sggame_offline_db', 1), {
      dailyCountMin: 0,
      dailyCountMax: 0,
      dailyLikeCountMin: 0,
      dailyLikeCountMax: 0,
    });
    const { state } = mgrOfflineSGGame.rank;
    state.pvpDatas = [];
    // The others score 298, 296 and so on down to 22, each named by place, so the names that are
    // left tell who was dropped.
    for (let i = 1; i < 140; i++)
      state.pvpDatas.push({ ...mgrOfflineSGGame.createRandomData(), name: `${i}`, score: 300 - 2 * i });
    // An odd score can't tie with the even ones: place 50 gives 201, between 202 and 200.
    mgrOfflineSGGame.replacePlayerData('', 300 - 2 * place + 1);
    mgrOfflineSGGame.tryUpdateRank();
    return mgrOfflineSGGame.getPvpDatas().map((row) => (isPlayer(row) ? 'me' : row.name));
  };
  const names = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, i) => `${from + i}`);

  // Of 140 rows 100 remain. A player past the end takes the last place with the rival just ahead
  // of her above: from place 130 she follows '129'.
  test.each([
    [50, [...names(1, 49), 'me', ...names(50, 99)]],
    [100, [...names(1, 99), 'me']],
    [101, [...names(1, 98), '100', 'me']],
    [130, [...names(1, 98), '129', 'me']],
  ])('with the player on place %i', (place, kept) => {
    expect(board(place)).toEqual(kept);
  });
});

test('some contestants pass a player who leads, but nobody exceeds the highest score', () => {
  mgrOfflineCollection.replacePlayerData('', 400);
  mgrOfflineCollection.tryUpdateRank();
  expect(mgrOfflineCollection.getPvpDatas()[0]!.score).toBe(400);
  // The first row is the player with her 400, so it is left out; the best of the others stops at
  // 310.
  expect(Math.max(...scores(mgrOfflineCollection.getPvpDatas(0).slice(1)))).toBe(310);

  mgrOfflineCollection.replacePlayerData('', 200);
  // All others start far behind, so whoever is near or above 200 afterwards was moved there by
  // `adaptRankScore`.
  for (const row of mgrOfflineCollection.rank.state.pvpDatas) if (!isPlayer(row)) row.score = 20;
  mgrOfflineCollection.adaptRankScore(1, 16);
  const rows = mgrOfflineCollection.getPvpDatas();
  const ahead = rows.filter(({ score }) => score > 200);
  expect(ahead.length).toBeGreaterThanOrEqual(2);
  expect(ahead.length).toBeLessThanOrEqual(3);
  // The range starts at 184, which is 200 less 16, and leaves out the player's own 200.
  expect(rows.filter(({ score }) => score >= 184 && score < 200).length).toBeGreaterThanOrEqual(11);
});

test('a player who owns everything stays first', async () => {
  vi.spyOn(mgrPlayer, 'getOwnPartCount').mockReturnValue(mgrOfflineCollection.MAX_PART_COUNT);
  for (let day = 1; day <= 3; day++) {
    // what opening the board does
    mgrOfflineCollection.updatePlayerCollection();
    await nextDay();
  }
  mgrOfflineCollection.updatePlayerCollection();
  const [first, second] = mgrOfflineCollection.getPvpDatas();
  // The second row has the same score as hers, so a tie must be settled in her favour.
  expect([isPlayer(first!), second!.score]).toEqual([true, first!.score]);
});

test('in the dress contest the first three gain nothing', () => {
  const rows = mgrOfflinePvp.getPvpDatas();
  const before = scores(rows);
  // With both bounds at 5 chance plays no part, and each row from the fourth on must gain exactly
  // 5.
  mgrOfflinePvp.doRandomLike(5, 5);
  expect(rows.map(({ score }, i) => score - before[i]!)).toEqual(rows.map((_, i) => (i < 3 ? 0 : 5)));
});

test('better ranks wear better clothes, the player wears her last outfit', async () => {
  const avatar = new sAvatar();
  avatar.fillByPartIds([12016, 13005]);
  // Saved before joining, as the boards are to show this outfit and not the bare avatar that
  // `joinAll` starts the show with.
  mgrCosmetic.saveLastAvatar(avatar);
  joinAll();
  await nextDay();
  for (const board of [mgrOfflinePvp, mgrOfflineCollection]) {
    // The player may hold one of the first three places herself, so she is filtered out.
    const [best] = board.getPvpDatas().filter((row) => !isPlayer(row) && row.rank <= 3);
    const dress = typesWorn(best!).find(({ type }) => type === CPartType.DRESS);
    expect(dress!.level).toBeGreaterThanOrEqual(5);
    expect(board.getPlayerData()!.data).toBe(avatar.serializeToText());
  }
});

test('when all names are taken, new ones get a number', () => {
  // With chance fixed, each contestant would draw the same name.
  setChance(() => 0);
  const { pvpDatas } = mgrOfflinePvp.state;
  const names = [1, 2, 3].map(() => {
    const row = mgrOfflinePvp.createRandomData();
    // The row must be on the board before the next one is made, or its name would still be free.
    pvpDatas.push(row);
    return row.name;
  });
  expect(names[1]).toBe(`${names[0]}2`);
  expect(names[2]).toBe(`${names[0]}3`);
});

test('the player keeps her ranks when the device gives her another id', () => {
  joinAll();
  const ranks = BOARDS.map((board) => board.getPlayerData()!.rank);
  mgrPlayer._setDeviceCode('device-1');
  // The player's row is found by her id, so a row left with the old id would give undefined here.
  expect(BOARDS.map((board) => board.getPlayerData()?.rank)).toEqual(ranks);
});

test('a result shows the rows around the player, near the end of the board all rows', () => {
  const ranks = (rank: number) => mgrOfflineSGGame.getStoreResultData(rank).map((row) => row.rank);
  while (mgrOfflineSGGame.getPvpDatas().length < 100)
    mgrOfflineSGGame.rank.state.pvpDatas.push(mgrOfflineSGGame.createRandomData());
  const range = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, i) => from + i);
  expect(ranks(1)).toEqual(range(1, 11));
  // Eleven rows: one above her, her own and nine below. At rank 1 there is none above, so the
  // window starts with her.
  expect(ranks(5)).toEqual(range(4, 14));
  for (const last of [99, 100]) expect(ranks(last)).toEqual(range(1, 99));
});

test('she never meets herself among the girls to visit', () => {
  mgrOfflinePvp.startBoxShow(1, new sAvatar());
  // Asks for more rows than a board keeps, so her absence can't be luck.
  const everybody = mgrOfflinePvp.getRandomPvpDatas(1000);
  expect([everybody.length > 10, everybody.some(isPlayer)]).toEqual([true, false]);
  // With her as the only row, nobody is left to visit.
  vi.spyOn(mgrOfflinePvp, 'getPvpDatas').mockReturnValue([mgrOfflinePvp.getPlayerData()!]);
  expect(mgrOfflinePvp.getPkList()).toEqual([]);
});

test('looking at the boards saves nothing', () => {
  joinAll();
  mgrOfflinePvp.refreshPlayerData();
  mgrRecord.flush();
  // The first call settled her score and `flush` wrote it. This one finds the same score and must
  // leave nothing to save.
  mgrOfflinePvp.refreshPlayerData();
  for (const board of BOARDS) board.getPvpDatas();
  expect(mgrRecord.bNeedFlush).toBe(false);
});
