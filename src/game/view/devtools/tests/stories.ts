/*
 * Builds its entries from the story and plot tables, one button for each id, next to two fixed
 * ones for the stage map and a stage's prize. The tables are read in a getter, not on import.
 */
import { mgrCfg, type TableName } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrStage } from '#game/manager/dress/mgrStage';
import type { TestGroup } from '../vTestDialog';

/**
 * A table that isn't there gives an empty list, so the panel still opens. Object keys are strings,
 * which is why `talk` turns its id back into a number.
 */
const idsOf = (table: TableName): string[] => Object.keys(mgrCfg.getDb(table) ?? {});

const tell = (stageId: string) => () => mgrStage.tellStory(stageId, () => mgrTip.showMsgTip('讲完了'));
const talk = (plotId: string) => () => mgrDirector.openDialog('vPlotDialog', { plotId: Number(plotId) });

/** Like the details of clothes that are won in a stage. */
const showPrize = (): void => {
  // Without a current stage, the prize of stage 1 is shown.
  const itemId = mgrCfg.get('stage_db', mgrStage.getStandStageId() ?? 1, 'firstRewardPartId');
  const showJump = mgrCfg.get('cosmetic_part_db', itemId, 'gotJumpViewName');
  mgrTip.showItemDetailDialog(itemId, 1, { showJump });
};

export default {
  title: '剧情',
  /** Read when the panel opens: the tables are there by then. */
  get tests() {
    return {
      关卡地图: () => mgrDirector.warpDialogWithEffect('vStageDialog', { bFromHud: true }),
      关卡奖励从哪来: showPrize,
      ...Object.fromEntries(idsOf('story_db').map((id) => [`第${id}关的故事`, tell(id)])),
      ...Object.fromEntries(idsOf('plot_db').map((id) => [`对话${id}`, talk(id)])),
    };
  },
} satisfies TestGroup;
