import { mgrOfflinePvp } from '../../../manager/contest/mgrOfflinePvp';

export default () => ({ player: mgrOfflinePvp.getPvpDatas(1)[0] });
