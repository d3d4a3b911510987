import { mgrChannel } from '../../../manager/core/mgrChannel';
import { mgrDirector } from '../../../manager/core/mgrDirector';
import { mgrStatics } from '../../../manager/core/mgrStatics';
import { mgrTip } from '../../../manager/core/mgrTip';

/** An outfit takes part in the contest: from its stage on to the others. */
export const afterUpload = (stageId: string | number): void => {
  mgrTip.alertPrompt('提示', '参赛提交成功！', '好的', () => {
    mgrStatics.statisOnStageEnd(stageId, true);
    if (mgrChannel.isRankEnabled())
      mgrDirector.warpDialogWithEffect('vHudRankDialog', { backSceneName: 'vPvpPkDialog' });
    else mgrDirector.warpDialogWithEffect('vPvpPkDialog');
  });
};
