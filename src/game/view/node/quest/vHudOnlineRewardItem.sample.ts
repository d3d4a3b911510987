import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrOnline } from '#game/manager/quest/mgrOnline';

/** All steps of a day. A tap takes the next one when its time has come. */
export default () =>
  Object.values(mgrCfg.get('online_reward_db', mgrOnline.getSignDay())).map(({ index }) => ({
    index,
    fOnClick: () => mgrOnline.sign(),
  }));
