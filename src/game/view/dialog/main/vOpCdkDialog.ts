/*
 * Extends the shared code dialog with an opening statistic and a choice of hint text.
 */
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrInnerCdk } from '#game/manager/main/mgrInnerCdk';
import { withPrefab } from '#zuframework/view/withPrefab';
import { CdkDialogBase } from './CdkDialogBase';

/** Takes code words for gifts, from the main screen. */
export class vOpCdkDialog extends withPrefab(CdkDialogBase, 'dialog/vOpCdkDialog') {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    mgrStatics.statisCommonEvent(106001);
    // Reads the hint before it is replaced below: a received code that appears in it means the
    // hint is spent.
    const bUsed = Object.keys(mgrInnerCdk.receiveCount).some((code) => this.labelTip.string.includes(code));
    // The remote switch wins over a spent hint.
    if (mgrSdk.getCopNumberValueByKey('b_cdk_tip_show_mini') === 1)
      this.labelTip.string = '来粉丝圈找我们，拿最新暗号！';
    else if (bUsed) this.labelTip.string = '有一套衣服，名字就是暗号，去图鉴里找找！';
  }
}
