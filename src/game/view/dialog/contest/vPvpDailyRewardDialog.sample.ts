import { mgrOfflineCollection } from '#game/manager/contest/mgrOfflineCollection';
import { mgrOfflinePvp } from '#game/manager/contest/mgrOfflinePvp';

/** After a good week on two boards. */
export default () => {
  mgrOfflinePvp.rank.state.lastWeekRank = 12;
  mgrOfflineCollection.rank.state.lastWeekRank = 48;
  return {};
};
