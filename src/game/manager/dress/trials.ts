import { Const } from '#game/Const';
import { mgrAd } from '../ad/mgrAd';
import { mgrSdk } from '../core/mgrSdk';

/** How many parts a room lends, each for a video. */
export const getTrialLimit = (): number =>
  mgrSdk.getCopNumberValueByKey('per_room_trial_part_count') || Const.PER_ROOM_TRIAL_PART_COUNT;

/** Whether a room that has lent so many parts may lend another one today. */
export const isTrialLeft = (lent: number): boolean =>
  lent < getTrialLimit() && mgrAd.getAdEventRemainCount('video_room_trail_part') > 0;
