/*
 * Reports event 6015 and triggers the `ad_h5` advertisement event. The channel's flag for the URL
 * advertisement decides whether the door shows.
 */
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrChannel } from '#game/manager/core/mgrChannel';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import type { Door } from '../Door';

export default {
  icon: '2d/sticker/offer',
  text: '活动',
  place: 'left',
  order: 1,
  open(): void {
    mgrStatics.statisCommonEvent(6015, [0]);
    mgrAd.triggerAdEvent('ad_h5', null, true);
  },
  isShown: () => mgrChannel._isShowUrlAdIcon,
} satisfies Door;
