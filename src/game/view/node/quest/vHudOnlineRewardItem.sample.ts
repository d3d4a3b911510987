import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrOnline } from '#game/manager/quest/mgrOnline';

/** All of a day; a tap takes the next one when it is time. */
export default () =>
  Object.values(mgrCfg.get('online_reward_db', mgrOnline.getSignDay())).map(({ index }) => ({
    index,
    fOnClick: () => mgrOnline.sign(),
  }));
