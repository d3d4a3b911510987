import { Const } from '#game/Const';
import { mgrAd } from '../ad/mgrAd';
import { mgrPlayer } from '../core/mgrPlayer';

const TICKET = Const.ITEM_ID_PVP_LIKE_COUNT;

/** Tickets for likes in the live room. Each like also counts towards the next lottery. */
export const likeTickets = {
  count: (): [tickets: number, most: number] => [
    mgrPlayer.getItemAmount(TICKET),
    mgrPlayer.getRecoverMaxAmount(TICKET) ?? 0,
  ],

  /** How many videos for more tickets can be watched today. */
  videos: (): number => mgrAd.getAdEventRemainCount('video_pvp_like_time'),

  add: (delta: number, reason = '点赞'): void => mgrPlayer.addItemAmount(TICKET, delta, reason),

  use(): void {
    mgrPlayer.addItemAmount(Const.ITEM_ID_PVP_REWARD_CURR_NUM, 1, '');
    likeTickets.add(-1);
  },
};
