import { Const } from '#game/Const';
import { mgrAd } from '../ad/mgrAd';
import { mgrPlayer } from '../core/mgrPlayer';

const TICKET = Const.ITEM_ID_PVP_LIKE_COUNT;

/** A like in the live room costs a ticket and brings the lottery nearer. */
export const likeTickets = {
  count: (): [tickets: number, most: number] => [
    mgrPlayer.getItemAmount(TICKET),
    mgrPlayer.getRecoverMaxAmount(TICKET) ?? 0,
  ],

  /** Of videos that bring some. */
  videos: (): number => mgrAd.getAdEventRemainCount('video_pvp_like_time'),

  add: (delta: number, reason = '点赞'): void => mgrPlayer.addItemAmount(TICKET, delta, reason),

  use(): void {
    mgrPlayer.addItemAmount(Const.ITEM_ID_PVP_REWARD_CURR_NUM, 1, '');
    likeTickets.add(-1);
  },
};
