import { mgrNativeAdSdk } from '#game/manager/ad/mgrNativeAdSdk';
import { mgrCfg } from '#game/manager/core/mgrCfg';

const EVENT = 'int_result_dialog';

/** Without an ad at hand it closes at once. */
export default () => {
  mgrNativeAdSdk.cacheNativeDatas.set(mgrCfg.get('ad_event_db', EVENT, 'advId'), {
    title: '今天也要闪闪发光',
    desc: '小汐的新歌上线啦',
    targetTitle: '查看',
    adSource: '咕咕电台',
  });
  return { adEventId: EVENT };
};
