import { mgrAd } from '../mgrAd';

const MINUTE = 60;
const HOUR = 60 * MINUTE;

const roughly = (seconds: number): string =>
  seconds > HOUR ? `${Math.ceil(seconds / HOUR)}小时` : `${Math.ceil(seconds / MINUTE)}分钟`;

/** Why a video can't be had now, and until when. */
export const refusalText = (adEventId: string): string => {
  if (mgrAd.getDailySuccessedCount(adEventId) >= mgrAd.getAdPresetRemainCount(adEventId))
    return '今天的视频看完啦，明天再来吧~';
  const seconds = mgrAd.getAdEventRemainCd(adEventId);
  return seconds > 0 ? `冷却中,${roughly(seconds)}后再试` : '现在没有视频,请稍后再试';
};
