import { mgrAd } from '../ad/mgrAd';
import { mgrCfg, type Row } from '../core/mgrCfg';
import { type ItemId, mgrPlayer } from '../core/mgrPlayer';

export const FREE_START = 'video_free_start_hallowmas_game';

/** `rewardOutput`: what a box with gold holds, in minutes of income; `boxRewardPart…`: the chance of clothes, in percent. */
type HallowmasConfig = Row<'hallowmas_games_config_db'>;

const NONE: HallowmasConfig = {
  id: 0,
  dailyCount: 0,
  rewardItemIds: [],
  rewardOutput: 0,
  boxRewardPart1: 0,
  boxRewardPart2: 0,
};

/** The season of the pumpkin boxes: its plays of the day and its clothes. */
export const hallowmas = {
  get config(): HallowmasConfig {
    return mgrCfg.get('hallowmas_games_config_db', 1) ?? NONE;
  },

  missingParts: (): ItemId[] =>
    hallowmas.config.rewardItemIds.filter((itemId) => mgrPlayer.getItemAmount(itemId) <= 0),

  hasFreePlay: (): boolean => hallowmas.config.dailyCount > mgrPlayer.getHallowmasGamesJoinCount(),

  /** Plays that are left and all of today's; those for a video are among them. */
  remainText(): string {
    const { dailyCount } = hallowmas.config;
    const videos = mgrAd.getAdEventRemainCount(FREE_START);
    const plays = dailyCount + videos - mgrPlayer.getHallowmasGamesJoinCount();
    const all = dailyCount + videos + mgrAd.getDailySuccessedCount(FREE_START);
    return `剩余次数：${Math.max(0, plays)}/${all}`;
  },
};
