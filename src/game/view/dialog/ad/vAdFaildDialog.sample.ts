import { mgrAd } from '../../../manager/ad/mgrAd';

export default () => {
  mgrAd.showFaild();
  return {};
};
