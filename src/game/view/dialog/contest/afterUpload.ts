import { mgrChannel } from '#game/manager/core/mgrChannel';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';

/** Tells the player that her outfit takes part in the contest, and leads to the other contestants. */
export const afterUpload = (stageId: string | number): void => {
  mgrTip.alertPrompt('提示', '参赛提交成功！', '好的', () => {
    mgrStatics.statisOnStageEnd(stageId, true);
    if (mgrChannel.isRankEnabled())
      mgrDirector.warpDialogWithEffect('vHudRankDialog', { backSceneName: 'vPvpPkDialog' });
    else mgrDirector.warpDialogWithEffect('vPvpPkDialog');
  });
};
