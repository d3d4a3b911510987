/*
 * Opens stage previews, the free dressing room, the daily quests and the result screen. A result
 * is made up from a score, so no dressing up is needed first.
 */
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrCosmetic } from '#game/manager/dress/mgrCosmetic';
import { mgrStage } from '#game/manager/dress/mgrStage';
import type { TestGroup } from '../vTestDialog';

const STAGES = 10;

const preview = (stageId: number) => () =>
  mgrDirector.warpDialogWithSmallEffect('vPreviewDialog', { stageId });

/** The result of a stage as if an outfit of that score had been handed in. */
const finish = (bPassed: boolean) => () => {
  // Without a current stage, stage 1 is taken.
  const stageId = mgrStage.getStandStageId() ?? 1;
  // A pass hands in exactly the target score, and a failure hands in 0.
  const score = bPassed ? mgrCfg.get('stage_db', stageId, 'targetScore') : 0;
  mgrDirector.warpDialogWithEffect('vResultDialog', {
    stageResult: mgrStage.finishStage(stageId, score),
    structAvatar: mgrCosmetic.getLastAvatar(),
  });
};

export default {
  title: '舞台',
  tests: {
    ...Object.fromEntries(
      Array.from({ length: STAGES }, (_, i) => [`预览第${i + 1}关`, preview(i + 1)] as const),
    ),
    // This goes through the stage manager with a stage id, while the entry below opens the room
    // with an empty context.
    自由搭配: () => mgrStage.beginStage(2002),
    默认换装间: () => mgrDirector.warpDialogWithEffect('vRoomDialog', {}),
    通过当前关: finish(true),
    当前关失败: finish(false),
    通告: () => mgrDirector.warpDialogWithSmallEffect('vDailyQuestDialog'),
  },
} satisfies TestGroup;
