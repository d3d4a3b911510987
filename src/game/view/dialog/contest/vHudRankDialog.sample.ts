import { mgrPlayer } from '#game/manager/core/mgrPlayer';

/** The screen of a player who has a name. */
export default () => {
  if (!mgrPlayer.getName()) mgrPlayer.setName('小汐');
  return {};
};
