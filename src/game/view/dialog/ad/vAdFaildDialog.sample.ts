/*
 * Puts mgrAd into the failed state, which the dialog's isWanted asks for.
 */
import { mgrAd } from '#game/manager/ad/mgrAd';

export default () => {
  mgrAd.showFaild();
  return {};
};
