/*
 * A sample set-up: unlocks songs 1 to 3, then returns an empty object.
 */
import { mgrConcert } from '#game/manager/activity/mgrConcert';

export default () => {
  for (const songId of [1, 2, 3]) mgrConcert.setUnlockSongIds(songId);
  return {};
};
