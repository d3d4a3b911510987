/*
 * Makes sure that a player whose clock once ran ahead is not locked out after it is set right.
 * Before each case, a game leaves many kinds of times in the save: seasons, shows, ads, alerts,
 * sign-ins and shop stock. Then the clock goes back by a month, either under the running game or
 * between two starts. Afterwards no waiting time may be longer than its normal length.
 */
import { beforeEach, expect, test } from 'vitest';
import { storage } from '#engine/storage/storage';
import { calendar } from '#engine/time/calendar';
import { clock } from '#engine/time/clock';
import type { ScriptedClock } from '#engine/time/scripted';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrOfflineCollection } from '#game/manager/contest/mgrOfflineCollection';
import { mgrOfflinePvp } from '#game/manager/contest/mgrOfflinePvp';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrRecord } from '#game/manager/core/mgrRecord';
import { sAvatar } from '#game/manager/dress/sAvatar';
import { mgrPkMirror } from '#game/manager/duel/mgrPkMirror';
import { mgrAlertRouter } from '#game/manager/main/mgrAlertRouter';
import { mgrOnline } from '#game/manager/quest/mgrOnline';
import { mgrShop } from '#game/manager/shop/mgrShop';
import { mgrOfflineSGGame } from '#game/manager/smallgame/mgrOfflineSGGame';
import { mgrSGameBox } from '#game/manager/smallgame/mgrSGameBox';
import { advance, startGame } from './harness/game';
import { SAVE } from './harness/player';
import { Player } from './month/Player';

const HOUR = 3600;
const DAY = 24 * HOUR;
const BOARDS = [mgrOfflinePvp, mgrPkMirror, mgrOfflineCollection, mgrOfflineSGGame];
const VIDEO = 'video_merge_luckly_gift';

/** Fields that only say when something was done; nothing waits for these times. */
const HISTORY = /startSignDate|lastSignTime|receiveDailyRewardTime/;

/** Times of the save that lie more than a week ahead. */
const farAhead = (value: unknown, path = ''): string[] => {
  // Walks through the save and returns the paths of suspicious numbers. A time 30 days ahead is
  // reported, while a plain amount such as 5, read as seconds since the epoch, lies some 20,000
  // days in the past and drops out. Array positions become part of the path like any other key.
  if (typeof value === 'number') {
    const days = (value - clock.now() / 1000) / DAY;
    return days > 7 && days < 99 && !HISTORY.test(path) ? [path] : [];
  }
  if (typeof value !== 'object') return [];
  return Object.entries(value ?? {}).flatMap(([key, each]) => farAhead(each, path ? `${path}.${key}` : key));
};

/** She has played for a day with the clock a month ahead. */
beforeEach(async () => {
  await new Player().play(1, () => {});
  mgrOfflinePvp.startBoxShow(1, new sAvatar(), '海边假日');
  mgrPkMirror.replacePlayerData('', 1, 3);
  mgrAd.markFinished(VIDEO);
  mgrAlertRouter.setLastAlertTime(1, 1, clock.now() / 1000);
  mgrOnline.sign(1);
  mgrSGameBox.receiveOutputCount();
  mgrShop.tryGenMallParts(true);
  // The second case starts from the stored text, so everything done above must have been written
  // by then.
  mgrRecord.flush();
});

test.each([
  ['while the game runs', async (home: Date) => (clock as ScriptedClock).setWall(home)],
  [
    'and the game starts again',
    async (time: Date) => {
      // The stored text is read while the arguments are built, before the new game starts.
      await startGame({ time, income: true, storage: { [SAVE]: storage.get(SAVE)! } });
    },
  ],
])('when the clock is set back by a month %s, nothing waits that long', async (_, goHome) => {
  // Remembered before the jump, because her entries on the boards must outlive the correction.
  const places = BOARDS.map((board) => board.getPlayerData()?.uid);
  // Months count from zero: this is the second of December, at nine.
  await goHome(new Date(2026, 11, 2, 9));
  await advance(1.1);
  expect(farAhead(mgrRecord.record)).toEqual([]);

  // The seasons must end on the next Sunday as seen from the corrected clock, not from the one
  // that ran ahead.
  expect(BOARDS.map((board) => board.rank.state.seasonEndTime)).toEqual(
    BOARDS.map(() => calendar.nextSunday()),
  );
  expect(BOARDS.map((board) => board.getPlayerData()?.uid)).toEqual(places);
  expect(mgrOfflinePvp.getSurplusLiveTime(1)).toBeLessThanOrEqual(2 * HOUR);
  expect(mgrShop.getMallPartRefreshCompleteTime()).toBeLessThanOrEqual(4 * HOUR);
  mgrCfg.forDb('ad_event_db', (_key, { id }) =>
    expect(mgrAd.getAdEventRemainCd(id)).toBeLessThanOrEqual(mgrAd.getAdCd(id)),
  );
  // A last alert in the future would make the time since then negative.
  expect(mgrAlertRouter.getLastAlertTime(1, 1)).toBeLessThanOrEqual(clock.now() / 1000);
  // Output was collected before the jump; a few seconds later there must be some again, so
  // production has not stopped until the old time comes round.
  await advance(5);
  expect(mgrSGameBox.getOutputCount()).toBeGreaterThan(0);
});
