import { Const } from '#game/Const';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrCosmetic } from '#game/manager/dress/mgrCosmetic';
import { mgrStage } from '#game/manager/dress/mgrStage';
import { bestOutfit, worth } from './dress';
import type { Time } from './Time';

/** Seconds, with the story before the stage and all that follows the dance. */
const STAGE_TIME = 240;

/** Plays the stages to which the notices send her. */
export class Stages {
  constructor(readonly time: Time) {}

  /** False when her best clothes don't fill the bar: she has to merge first. */
  async tryPass(stageId: number): Promise<boolean> {
    const stage = mgrCfg.get('stage_db', stageId);
    const avatar = bestOutfit(stage.gradeIds);
    let score = worth(stage.gradeIds, avatar) + (stage.scoreOffset || 0);
    const missing = stage.targetScore - score;
    if (missing > Const.PRE_STAGE_ADD_SCORE_NUM) return false;
    if (missing > 0) {
      if (!(await this.time.watch('video_per_result_add_score', 100))) return false;
      score += Const.PRE_STAGE_ADD_SCORE_NUM;
    }
    await this.time.pass(STAGE_TIME);
    const { goldRewardNum } = mgrStage.finishStage(stageId, score);
    mgrCosmetic.saveLastAvatar(avatar);
    const times = (await this.time.watch('video_result_dobule_reward', 25)) ? 2 : 1;
    mgrStage.payReward(stageId, Const.ITEM_ID_RMB, goldRewardNum * times);
    if (stage.firstRewardPartId) mgrStage.payReward(stageId, stage.firstRewardPartId, 1);
    return true;
  }
}
