import { mgrPlayer } from '#game/manager/core/mgrPlayer';

/** For who has a name. */
export default () => {
  if (!mgrPlayer.getName()) mgrPlayer.setName('小汐');
  return {};
};
