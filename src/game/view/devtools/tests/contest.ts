/*
 * Offers buttons that open the contest screens directly, some with sample values in place of real
 * results. The last two open no dialog: `showRows` lays rows of the given class on a dark layer
 * and fills them from the offline collection.
 */
import { Node } from '#engine/scene/Node';
import { mgrOfflineCollection } from '#game/manager/contest/mgrOfflineCollection';
import { mgrOfflinePvp } from '#game/manager/contest/mgrOfflinePvp';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrTip } from '#game/manager/core/mgrTip';
import { vStoreRankListItem } from '#game/view/node/contest/vStoreRankListItem';
import { vStoreResultRankItem } from '#game/view/node/contest/vStoreResultRankItem';
import type { TestGroup } from '../vTestDialog';
import { DARK, openLayer } from './layer';

const ROW = 70;

const showRows = (Row: typeof vStoreRankListItem | typeof vStoreResultRankItem): void => {
  const list = openLayer(DARK).addChild(new Node('rows'));
  const player = mgrOfflineCollection.getPlayerData();
  // The player's own row comes last, and is left out if there is no data for it.
  const rows = [...mgrOfflineCollection.getPvpDatas(5), ...(player ? [player] : [])];
  for (const [i, data] of rows.entries()) {
    const row = list.addChild(new Row());
    // Row 0 is at 140, row 2 in the middle at 0, and a sixth row at -210.
    row.y = (2 - i) * ROW;
    row.fillByPlayer(data);
  }
};

/** Also pieces that no screen shows at present. */
export default {
  title: '周赛',
  tests: {
    直播广场: () => mgrDirector.warpDialogWithEffect('vPvpListDialog'),
    我的直播: () => mgrDirector.warpDialogWithEffect('vPvpBoxListDialog'),
    上周排名奖励: () => {
      // Writes 12 into the live state, but only if no rank is there; a real rank is kept.
      mgrOfflinePvp.rank.state.lastWeekRank ||= 12;
      mgrDirector.openDialog('vPvpDailyRewardDialog');
    },
    选一个直播间: () =>
      mgrDirector.openDialog('vPvpBoxDialog', {
        // Just shows the chosen index, so nothing is entered or saved here.
        fOnClickConfirm: (index: number) => mgrTip.showMsgTip(`${index}`),
      }),
    新装扮收到礼物: () => mgrDirector.openDialog('vPvpResultRankUpDialog', { rewardLikeAmount: 5 }),
    上传设计成功: () =>
      mgrDirector.openDialog('vPromptPvpUploadResultDialog', {
        title: '提示',
        content: '成功提交设计方案',
        btnTexts: ['不了', '好的'],
      }),
    收集排行的行: () => showRows(vStoreRankListItem),
    结算排行的行: () => showRows(vStoreResultRankItem),
  },
} satisfies TestGroup;
