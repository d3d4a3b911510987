/*
 * Plays the live rooms through `mgrOfflinePvp` in a started game whose clock the tests move.
 * `beforeEach` collects tips in a list and fixes the basic gold at 3, while `startShow` fixes the
 * weight of the outfit and the chance, so that a show has known numbers: 9 gifts at its start and
 * 909 at its end. `stateOf` refreshes the rooms before it reads one, because a state changes when
 * somebody refreshes it, not by the mere passing of time.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { setChance } from '#engine/time/chance';
import { Const } from '#game/Const';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrTip } from '#game/manager/core/mgrTip';
import { sAvatar } from '#game/manager/dress/sAvatar';
import { advance, startGame, travel } from '#harness/game';
import { E_PLAYER_BOX_STATE, mgrOfflinePvp } from '../mgrOfflinePvp';
import { isPlayer } from '../OfflineWeeklyRank';

const { locked, ready, showing, end, cd } = E_PLAYER_BOX_STATE;
const HOUR = 3600;

let tips: string[] = [];
const stateOf = (index: number) => {
  mgrOfflinePvp.refreshBoxState();
  return mgrOfflinePvp.getBox(index)!.state;
};
/** Starts a show with an outfit of the weight 100. */
const startShow = (index = 1, subject = '糖果工厂') => {
  const avatar = new sAvatar();
  avatar.fillByPartIds([12016, 13005]);
  vi.spyOn(avatar, 'calcWeight').mockReturnValue(100);
  // 900 gifts, with 9 of them at the start
  setChance(() => 0);
  // The lowest roll turns the weight of 100 into 900 gifts. `room.begin` then adds one percent,
  // which gives the final 900 + 9 = 909.
  mgrOfflinePvp.startBoxShow(index, avatar, subject);
  return avatar;
};
/**
 * Months count from 0, so 6 is July. Its first day is a Wednesday here, which leaves room to pass
 * a midnight without reaching Sunday.
 */
const begin = (hour: number) => startGame({ time: new Date(2026, 6, 1, hour) });

beforeEach(() => {
  tips = [];
  vi.spyOn(mgrTip, 'showMsgTip').mockImplementation((text) => tips.push(text));
  vi.spyOn(mgrPlayer, 'getBascRewardGold').mockReturnValue(3);
});
test('a show runs for two hours, pays once, and the room is free after midnight', async () => {
  await begin(10);
  Object.assign(mgrCfg.get('pvp_offline_db', 1), { boxGiftToRewardRatio: 0.8 });
  const avatar = startShow();
  const player = () => mgrOfflinePvp.getPlayerData()!;
  expect([player().data, player().subject]).toEqual([avatar.serializeToText(), '糖果工厂']);
  const counts = [mgrOfflinePvp.calcBoxCurrScore(1)];
  for (const _ of [1, 2]) {
    travel.ahead(HOUR);
    counts.push(mgrOfflinePvp.calcBoxCurrScore(1));
  }
  // Halfway through, the count is 9 + 900 / 2 = 459. After exactly two hours the show isn't over
  // yet, as `refresh` wants more than `SHOW_TIME` to have passed, hence the tip below.
  expect(counts).toEqual([9, 459, 909]);
  mgrOfflinePvp.receiveBoxReward(1);
  expect(tips).toEqual(['当前无法领取奖励']);

  // One second more takes the show past its limit, and `stateOf` can end it.
  travel.ahead(1);
  expect([stateOf(1), mgrOfflinePvp.getSurplusLiveTime(1)]).toEqual([end, 0]);
  const gold = mgrPlayer.getItemAmount(Const.ITEM_ID_GOLD);
  mgrOfflinePvp.receiveBoxReward(1);
  // The second call finds the room in `cd` and gives a tip instead of gold.
  mgrOfflinePvp.receiveBoxReward(1);
  // 909 x 0.8, rounded up
  expect(mgrPlayer.getItemAmount(Const.ITEM_ID_GOLD) - gold).toBe(3 * 728);
  expect([stateOf(1), player().score]).toEqual([cd, 909]);
  startShow();
  expect(tips.at(-1)).toBe('当前无法开启直播间');

  travel.toNextDay();
  // A closed room opens when the clock is past `nextBeginTime`, not when it is equal to it.
  travel.ahead(1);
  expect(stateOf(1)).toBe(ready);
  expect(mgrOfflinePvp.getBox(1)).toMatchObject({ avatarText: '', avatarPartIds: [], score: 0 });
});

test('after a show that passes midnight the room stays closed until the next midnight', async () => {
  await begin(23);
  startShow();
  // It is now just after one o'clock at night. The closing time is counted from the end of the
  // show, so the midnight in the middle of it doesn't open the room.
  travel.ahead(2 * HOUR + 1);
  expect(stateOf(1)).toBe(end);
  mgrOfflinePvp.receiveBoxReward(1);
  expect(stateOf(1)).toBe(cd);
  travel.ahead(22 * HOUR);
  expect(stateOf(1)).toBe(cd);
  travel.ahead(HOUR);
  expect(stateOf(1)).toBe(ready);
});

test('a show from last week counts in the week in which it is collected', async () => {
  await begin(10);
  startShow(1);
  travel.ahead(3 * HOUR);
  stateOf(1);
  mgrOfflinePvp.receiveBoxReward(1);
  startShow(2);
  travel.toNextSunday();
  await advance(1);
  // The new week starts without the player on its board, but her uncollected show is still in room
  // 2.
  expect([mgrOfflinePvp.getPlayerData(), stateOf(2)]).toEqual([null, end]);
  mgrOfflinePvp.receiveBoxReward(2);
  // The room skips the waiting time: its midnight passed long ago, so the refresh during the
  // collection opens it at once.
  expect(stateOf(2)).toBe(ready);
  startShow(1);
  mgrOfflinePvp.refreshPlayerData();
  // 909 were collected this week, and 9 come from the show that has just begun. The 909 of room 1
  // from last week no longer count.
  expect(mgrOfflinePvp.getPlayerData()!.score).toBe(909 + 9);
});

test('the gifts of the last evening count for the rank of the week', async () => {
  await startGame({ time: new Date(2026, 6, 4, 20) });
  startShow();
  // 500 lies between the 9 gifts at the start and the 909 at the end. The player comes first only
  // if her score is brought up to date when the week closes.
  for (const row of mgrOfflinePvp.state.pvpDatas) if (!isPlayer(row)) row.score = 500;
  travel.toNextSunday();
  await advance(1);
  expect(mgrOfflinePvp.getLastWeekRank()).toBe(1);
});

test('two rooms are free, the others are unlocked once; the badge counts what can be done', async () => {
  await begin(10);
  expect([1, 2, 3, 4, 5, 6].map(stateOf)).toEqual([ready, ready, locked, locked, locked, locked]);
  mgrOfflinePvp.unlockBox(3);
  mgrOfflinePvp.unlockBox(3);
  // There is no room 7, so this call does nothing and gives no tip.
  mgrOfflinePvp.unlockBox(7);
  expect([stateOf(3), tips]).toEqual([ready, ['当前直播间已解锁']]);
  startShow(2);
  // Rooms 1 and 3 are ready. Room 2 is on air and asks for no action, so it isn't counted.
  expect([stateOf(2), mgrOfflinePvp.getBoxBadgeCount()]).toEqual([showing, 2]);
  expect(mgrOfflinePvp.getBadgeCount()).toBe(mgrOfflinePvp.getAllLikeCount() + 2);
});

test('a like costs a ticket, counts towards the lottery and raises the contestant', async () => {
  await begin(10);
  const { uid, score } = mgrOfflinePvp.getPvpDatas().at(-1)!;
  const [tickets] = mgrOfflinePvp.getLikeCount();
  mgrOfflinePvp.like(uid, 1_000_000);
  // The free like raises the score too, but costs no ticket and leaves the lottery and the history
  // alone.
  mgrOfflinePvp.like(uid, 1, true);
  expect(mgrOfflinePvp.getPvpDatas(1)).toMatchObject([{ uid, score: score + 1_000_001, rank: 1 }]);
  expect(mgrOfflinePvp.getLikeCount()[0]).toBe(tickets - 1);
  expect([mgrPlayer.getItemAmount(38), mgrOfflinePvp.getHistoryLikedNum()]).toEqual([1, 1]);
});

test('random contestants are copies, at most one of each', async () => {
  await begin(10);
  const rows = mgrOfflinePvp.getPvpDatas();
  const before = JSON.stringify(rows);
  // More are asked for than exist. The player has no entry yet, so the whole board is returned.
  const shown = mgrOfflinePvp.getRandomPvpDatas(1000);
  expect(shown).toHaveLength(rows.length);
  expect(shown.map(({ score }) => score)).toEqual(shown.map(({ score }) => score).sort((a, b) => b - a));
  expect(JSON.stringify(mgrOfflinePvp.getPvpDatas())).toBe(before);
});
