import { mgrSdk } from '#game/manager/core/mgrSdk';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrInnerCdk } from '#game/manager/main/mgrInnerCdk';
import { withPrefab } from '#zuframework/view/withPrefab';
import { CdkDialogBase } from './CdkDialogBase';

/** The code word that the prefab tells at first. */
const GREETING = '你好小汐';

/** Takes code words for gifts, from the main screen. */
export class vOpCdkDialog extends withPrefab(CdkDialogBase, 'dialog/vOpCdkDialog') {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    mgrStatics.statisCommonEvent(106001);
    if (mgrSdk.getCopNumberValueByKey('b_cdk_tip_show_mini') === 1)
      this.labelTip.string = '来粉丝圈找我们，拿最新暗号！';
    else if (mgrInnerCdk.receiveCount[GREETING])
      this.labelTip.string = '有些套装的名字也是暗号，去图鉴里找找！';
  }
}
