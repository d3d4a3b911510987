import { mgrAd } from '../../manager/ad/mgrAd';
import { mgrCfg } from '../../manager/core/mgrCfg';
import { type ItemId, mgrPlayer } from '../../manager/core/mgrPlayer';

export const FREE_START = 'video_free_start_hallowmas_game';

interface HallowmasConfig {
  dailyCount: number;
  rewardItemIds: ItemId[];
  /** Of a box with gold, in minutes of income. */
  rewardOutput: number;
  /** Percent, for the first and the second box. */
  boxRewardPart1: number;
  boxRewardPart2: number;
}

const NONE: HallowmasConfig = {
  dailyCount: 0,
  rewardItemIds: [],
  rewardOutput: 0,
  boxRewardPart1: 0,
  boxRewardPart2: 0,
};

/** The season of the pumpkin boxes: its plays of the day and its clothes. */
export const hallowmas = {
  get config(): HallowmasConfig {
    return mgrCfg.quietGet('hallowmas_games_config_db', 1) ?? NONE;
  },

  missingParts: (): ItemId[] =>
    hallowmas.config.rewardItemIds.filter((itemId) => mgrPlayer.getItemAmount(itemId) <= 0),

  hasFreePlay: (): boolean => hallowmas.config.dailyCount > mgrPlayer.getHallowmasGamesJoinCount(),

  /** Those for a video count as plays. */
  remainText(): string {
    const { dailyCount } = hallowmas.config;
    const plays =
      dailyCount + mgrAd.getAdEventRemainCount(FREE_START) - mgrPlayer.getHallowmasGamesJoinCount();
    return `剩余次数：${Math.max(0, plays)}/${dailyCount}`;
  },
};
