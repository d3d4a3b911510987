/*
 * Opens the dialogs around name, settings and gift codes, and changes the saved state they depend
 * on.
 */
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrInnerCdk } from '#game/manager/main/mgrInnerCdk';
import type { DialogName } from '#game/registry';
import type { Context } from '#zuframework/view/Context';
import type { TestGroup } from '../vTestDialog';

const warp = (viewName: DialogName, context?: Context) => () =>
  mgrDirector.warpDialogWithSmallEffect(viewName, context);

/**
 * Also runs as the close callback of the naming dialog, to show the name held at that moment.
 */
const sayWho = (): void =>
  mgrTip.showMsgTip(`${mgrPlayer.getName() ?? '无名'}，头像${mgrPlayer.getHeadIconIndex()}`);

const forgetCodes = (): void => {
  // The counts are emptied before saving; the other way round, the old counts would be stored.
  mgrInnerCdk.receiveCount = {};
  mgrInnerCdk.saveRecord();
  mgrTip.showMsgTip('兑换码又能用了');
};

export default {
  title: '设置',
  tests: {
    设置: warp('vSettingDialog'),
    取名: warp('vInputNameDialog', { fOnDialogClose: sayWho }),
    没有名字: () => {
      mgrPlayer.setName('');
      sayWho();
    },
    兑换码: warp('vCdkDialog'),
    暗号礼包: warp('vOpCdkDialog'),
    忘掉用过的兑换码: forgetCodes,
  },
} satisfies TestGroup;
