/*
 * Supplies the first contest record as the player to show.
 */
import { mgrOfflinePvp } from '#game/manager/contest/mgrOfflinePvp';

export default () => ({ player: mgrOfflinePvp.getPvpDatas(1)[0] });
