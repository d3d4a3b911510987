/*
 * Keeps the like counters of the contest screen up to date: progress towards the next reward,
 * remaining tickets and the time until another one. It keeps no state, so each call reads the
 * managers afresh and writes the result into the view's nodes.
 */
import { Const } from '#game/Const';
import { mgrOfflinePvp } from '#game/manager/contest/mgrOfflinePvp';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { zu } from '#zuframework/utils/zu';
import type { vPvpPkDialog } from '../vPvpPkDialog';

/** Likes given since the last lottery, and how many bring the next one. */
export const rewardProgress = (): [likes: number, full: number] => [
  mgrPlayer.getItemAmount(Const.ITEM_ID_PVP_REWARD_CURR_NUM),
  mgrCfg.get('pvp_like_reward_db', 1, 'count'),
];

const timeToNextTicket = (): string => {
  const seconds = mgrPlayer.getRecoverRemainTime(Const.ITEM_ID_PVP_LIKE_COUNT);
  // 125 seconds give "( 2:05 )": %d has to drop the fraction of 125 / 60. With null there is no
  // time to show, and the label stays empty.
  return seconds === null ? '' : zu.format('( %d:%02d )', seconds / 60, seconds % 60);
};

/** Called every frame. */
export const showLikes = (view: vPvpPkDialog): void => {
  const [likes, full] = rewardProgress();
  const { progressBarReward: bar } = view;
  if (bar.progress !== likes / full) bar.progress = likes / full;
  view.labelProcessReward.string = `${likes}/${full}`;
  view.labelRewardAmount.string = '';

  const [tickets, most] = mgrOfflinePvp.getLikeCount();
  // The video count takes the place of the ticket count once no ticket is left and video likes
  // remain. With neither left, the ticket label stays and shows 0.
  const bOnlyVideos = tickets <= 0 && mgrOfflinePvp.getAdLikeCount() > 0;
  view.nodeFreeLikeCount.active = !bOnlyVideos;
  view.labelVideoLikeCount.node.active = bOnlyVideos;
  view.labelLikeCount.string = `${tickets}/${most}`;
  view.labelLikeCountTime.string = tickets > 0 ? '' : timeToNextTicket();
};
