import type { AdEventId } from '#content';
import { calendar } from '#engine/time/calendar';
import { Tools } from '#zuframework/utils/Tools';
import { mgrAd } from '../mgrAd';

const MINUTE = 60;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

const roughly = (seconds: number): string => {
  if (seconds > 2 * DAY) return `${Math.ceil(seconds / DAY)}天`;
  return seconds > HOUR ? `${Math.ceil(seconds / HOUR)}小时` : `${Math.ceil(seconds / MINUTE)}分钟`;
};

/** Tells the player why a video isn't available, and for how long. */
export const refusalText = (adEventId: AdEventId): string => {
  const seconds = mgrAd.getAdEventRemainCd(adEventId);
  const now = Tools.time();
  // some cool-downs last longer than until midnight
  if (mgrAd.isUsedUp(adEventId) && now + seconds <= calendar.nextMidnight(now))
    return '今天的视频看完啦，明天再来吧~';
  return seconds > 0 ? `冷却中,${roughly(seconds)}后再试` : '现在没有视频,请稍后再试';
};
