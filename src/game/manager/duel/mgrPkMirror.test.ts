/*
 * Checks the mirror duels on a freshly started game: levels and stars, the cost of a duel,
 * rewards, the choice of a rival, the board and the save. Stars, points, tickets and currencies
 * are all player items, so many tests set amounts directly, call `mgrPkMirror` and read the
 * amounts back. The order of duels within a test matters, because the first one of a save counts
 * as won whatever is passed.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { Const } from '#game/Const';
import { startGame } from '#harness/game';
import { mgrCfg } from '../core/mgrCfg';
import { mgrPlayer } from '../core/mgrPlayer';
import { mgrRecord } from '../core/mgrRecord';
import { mgrStatics } from '../core/mgrStatics';
import { mgrMerge } from '../merge/mgrMerge';
import { mgrPkMirror } from './mgrPkMirror';

const STAGE = 2003;
const STAR = Const.ITEM_ID_MIRROR_STAR;
const POINT = Const.ITEM_ID_PKMIRROR_REWARD_PART_POINT;
const amountOf = (id: number) => mgrPlayer.getItemAmount(id);
const setStars = (n: number) => mgrPlayer._setItemAmount(STAR, n);
const duel = (bWon: boolean) => mgrPkMirror.finishStage(STAGE, bWon);

beforeEach(async () => {
  await startGame();
});
test('levels and lit stars by the number of stars', () => {
  // A level spans five stars and turns over one star late: 5 stars are still level 1 with all five
  // lit, and 6 are level 2 with one lit. Level 7 is the last, so its lit stars go on counting: 36
  // - 30 = 6. Negative amounts are treated like 0.
  const ladder = [
    { stars: -1, level: 1, lit: 0 },
    { stars: 0, level: 1, lit: 0 },
    { stars: 5, level: 1, lit: 5 },
    { stars: 6, level: 2, lit: 1 },
    { stars: 10, level: 2, lit: 5 },
    { stars: 11, level: 3, lit: 1 },
    { stars: 16, level: 4, lit: 1 },
    { stars: 21, level: 5, lit: 1 },
    { stars: 26, level: 6, lit: 1 },
    { stars: 31, level: 7, lit: 1 },
    { stars: 35, level: 7, lit: 5 },
    { stars: 36, level: 7, lit: 6 },
  ];
  const found = ladder.map(({ stars }) => ({
    stars,
    level: mgrPkMirror.getLevelTemplateByStar(stars).level,
    lit: mgrPkMirror.getBrightStar(stars),
  }));
  expect(found).toEqual(ladder);
});

test('the first duel is always won; losing a later one only costs the ticket', () => {
  const tickets = amountOf(Const.ITEM_ID_PKMIRROR_COUNT);
  // A loss is passed in, yet the duel counts as won and pays a star and a point.
  expect(duel(false).bSuccess).toBe(true);
  expect({
    stars: amountOf(STAR),
    points: amountOf(POINT),
    history: mgrPkMirror.getHistorySuccessedNum(),
  }).toEqual({ stars: 1, points: 1, history: 1 });
  expect(duel(false).bSuccess).toBe(false);
  expect({ stars: amountOf(STAR), points: amountOf(POINT), wins: mgrPkMirror.currLevelWinCount }).toEqual({
    stars: 1,
    points: 1,
    wins: 1,
  });
  // The win cost a ticket as well as the loss, hence two fewer.
  expect([amountOf(Const.ITEM_ID_PKMIRROR_COUNT), mgrPkMirror.getDailyJoinedCount()]).toEqual([
    tickets - 2,
    2,
  ]);
});

test('the fifth star completes a level, the sixth begins the next', () => {
  const events = vi.spyOn(mgrStatics, 'statisCommonEvent');
  for (let n = 1; n <= 4; n++) duel(true);
  expect([mgrPkMirror.currLevelWinCount, mgrPkMirror.canRewardLevel()]).toEqual([4, false]);
  // Five stars still belong to level 1, so the level shown does not change although it is now
  // achieved.
  expect(duel(true).templateLvNew.level).toBe(1);
  // The win count starts over as soon as the level is complete, not when the next begins.
  expect([mgrPkMirror.currLevelWinCount, mgrPkMirror.isAchieveLevel(1)]).toEqual([0, true]);
  expect([mgrPkMirror.getDailyLvupCount(), mgrPkMirror.getCurLevelStarProcessNum()]).toEqual([1, 5]);
  expect(events).toHaveBeenCalledWith(7022);
  const { templateLvOld, templateLvNew } = duel(true);
  expect([templateLvOld.level, templateLvNew.level]).toEqual([1, 2]);
  // Entering level 2 achieves nothing yet, and the daily count rises on completion only, so it
  // stays at 1.
  expect([mgrPkMirror.isAchieveLevel(2), mgrPkMirror.getDailyLvupCount()]).toEqual([false, 1]);
});

test('a win pays gold for minutes of income, and more when it leads to the next level', () => {
  // Fixes the income at 1.5 gold per second, which makes the expected payments simple multiples of
  // the config values.
  vi.spyOn(mgrMerge, '__getSettlementInfoActive').mockImplementation(
    (seconds) => ({ total: 1.5 * seconds }) as never,
  );
  const paid = (stars: number) => {
    setStars(stars);
    const before = amountOf(Const.ITEM_ID_GOLD);
    const amounts = duel(true).gold.map(({ amount }) => amount);
    // The amounts reported to the caller must add up to what was really credited.
    expect(amountOf(Const.ITEM_ID_GOLD) - before).toBe(amounts.reduce((a, b) => a + b, 0));
    return amounts;
  };
  const [win, , , nextLevel] = mgrCfg.get('pkmirror_level_db', 1).goldRewardsRatio;
  // From 4 to 5 stars the level stays the same and one payment is made. From 5 to 6 level 2
  // begins, which adds the second payment.
  expect([paid(4), paid(5)]).toEqual([[1.5 * win], [1.5 * win, 1.5 * nextLevel]]);
});

test('five wins buy the next missing part, or gold if none is missing', () => {
  const { partIds } = mgrCfg.get('pkmirror_config_db', 1);
  mgrPlayer._setItemAmount(POINT, 4);
  expect(mgrPkMirror.tryRewardStage()).toEqual({ rewardData: null, tip: '胜利次数不足' });
  // Enough for two rewards at 5 points each: 11 - 5 - 5 leaves the 1 point checked at the end.
  mgrPlayer._setItemAmount(POINT, 11);
  // The first part is owned already, so the second one in config order must be given.
  mgrPlayer._setItemAmount(partIds[0], 1);
  expect(mgrPkMirror.tryRewardStage()).toEqual({
    rewardData: { itemId: partIds[1], amount: 1 },
    tip: '领取成功',
  });
  for (const id of partIds) mgrPlayer._setItemAmount(id, 1);
  vi.spyOn(mgrPlayer, 'getBascRewardGold').mockReturnValue(2);
  // With the stubbed rate of 2, the gold is 3600 times the rate.
  expect(mgrPkMirror.tryRewardStage().rewardData).toEqual({ itemId: 2, amount: 7200 });
  expect([amountOf(POINT), mgrPkMirror.canRewardStage()]).toEqual([1, false]);
});

describe('the rival', () => {
  const others = () => mgrPkMirror.state.pvpDatas.filter(({ uid }) => uid !== mgrPlayer.getUid());

  test('has about as many stars, if there is such a contestant', () => {
    mgrPkMirror.replacePlayerData('', 1, 20);
    setStars(20);
    // The player has 20 stars. Two rivals are one star away, at 19 and 21, and the rest are two
    // away at 22, which is already too far.
    for (const [i, row] of others().entries()) row.score = i < 2 ? 19 + 2 * i : 22;
    // The rival is drawn at random, so the draw is repeated to make a wrong pick likely to show.
    for (let n = 0; n < 20; n++) expect([19, 21]).toContain(mgrPkMirror.getPkTarget()!.score);
    for (const row of others()) row.score = 5;
    // With nobody near, any other contestant will do, but never the player.
    for (let n = 0; n < 20; n++) expect(others()).toContain(mgrPkMirror.getPkTarget());
  });

  test('is not the last one again, unless nobody else is near', () => {
    mgrPkMirror.replacePlayerData('', 1, 20);
    setStars(20);
    const [last, next, ...far] = others();
    // Only these two are near. The previous rival is passed in, so the other must be picked each
    // time.
    last!.score = next!.score = 20;
    for (const row of far) row.score = 5;
    for (let n = 0; n < 20; n++) expect(mgrPkMirror.getPkTarget(last)).toBe(next);
    // Now the previous rival is the only one near and may come again.
    next!.score = 5;
    expect(mgrPkMirror.getPkTarget(last)).toBe(last);
  });

  test('is null if the player is alone on the board', () => {
    mgrPkMirror.replacePlayerData('', 1, 20);
    mgrPkMirror.state.pvpDatas = [mgrPkMirror.getPlayerData()!];
    expect(mgrPkMirror.getPkTarget()).toBeNull();
  });

  test('wears more kinds of clothes with more stars', () => {
    mgrPkMirror.state.pvpDatas = others().slice(0, 40);
    // The first twenty rows get 35 stars and the other twenty none, so the two halves can be
    // compared.
    for (const [i, row] of mgrPkMirror.state.pvpDatas.entries()) row.score = i < 20 ? 35 : 0;
    mgrPkMirror.rank.rules.dress!(mgrPkMirror.state.pvpDatas);
    // `data` lists the worn parts separated by bars. Splitting an empty text gives one empty
    // piece, which the filter removes.
    const worn = mgrPkMirror.state.pvpDatas.map(({ data }) => data.split('|').filter(Boolean).length);
    const sum = (list: number[]) => list.reduce((a, b) => a + b, 0);
    // Clothes are drawn at random, so sums are compared instead of single rows; the margin asks
    // for more than one extra part per contestant on average.
    expect(sum(worn.slice(0, 20))).toBeGreaterThan(sum(worn.slice(20)) + 20);
  });
});

test('the player has one row, the better one; a score of 0 changes nothing', () => {
  mgrPkMirror.replacePlayerData('', 1, 9);
  mgrPkMirror.replacePlayerData('', 1, 0);
  expect(mgrPkMirror.getPlayerData()!.score).toBe(9);
  // Adds a second, worse row for the player, which `getPvpDatas` must drop in favour of the 9.
  mgrPkMirror.state.pvpDatas.push({ ...mgrPkMirror.getPlayerData()!, score: 2 });
  const own = mgrPkMirror.getPvpDatas().filter(({ uid }) => uid === mgrPlayer.getUid());
  expect(own.map(({ score }) => score)).toEqual([9]);
});

// Level 2, star 1 means 5 + 1 = 6 stars. The call never adds stars, so 4 stay 4. A star number
// above 5 or a level beyond the last also leaves the amount alone.
test.each([
  [20, 2, 1, 6],
  [4, 2, 1, 4],
  [20, 2, 6, 20],
  [20, 9, 1, 20],
])('from %i stars down to level %i, star %i: %i', (stars, level, offset, left) => {
  setStars(stars);
  mgrPkMirror.tryLoseLevelTo(level, offset);
  expect(amountOf(STAR)).toBe(left);
});

test('a duel of the season costs an admission or diamonds', () => {
  vi.spyOn(mgrPkMirror, 'isLimitAcitvityEnabled').mockReturnValue(true);
  expect([mgrPkMirror.getDailyAdmissionAmount(), mgrPkMirror.refreshDailyAdmissionAmount()]).toEqual([
    1,
    false,
  ]);
  mgrPlayer._setItemAmount(Const.ITEM_ID_RMB, 200);
  mgrPkMirror.finishStage(STAGE, true);
  // The first duel used up the free admission, so the diamonds are untouched.
  expect([mgrPkMirror.getDailyAdmissionAmount(), amountOf(Const.ITEM_ID_RMB)]).toEqual([0, 200]);
  // The third argument is the price in diamonds: 200 - 150 = 50.
  mgrPkMirror.finishStage(STAGE, true, 150);
  expect(amountOf(Const.ITEM_ID_RMB)).toBe(50);
});

test('a reset of the save begins the duels anew', () => {
  duel(true);
  mgrRecord.resetRecord();
  expect(mgrPkMirror.getHistorySuccessedNum()).toBe(0);
});

test('the picture of an earlier duel is loaded with the save', async () => {
  const lastAvatarTextureData = { texData: 'eJw=', pixelFormat: 'RGBA8888', texWidth: 1, texHeight: 1 };
  // The picture has a storage entry of its own, written as JSON text.
  const storage = { record_proj47_tex_offline_pkmirror: JSON.stringify({ lastAvatarTextureData }) };
  expect(mgrPkMirror.lastAvatarTextureData).toBeNull();
  // Starts the game a second time within the test, now with the stored picture; the start in
  // `beforeEach` had none, hence the null above.
  await startGame({ storage });
  expect(mgrPkMirror.lastAvatarTextureData).toEqual(lastAvatarTextureData);
});
