import { mgrEffect } from '../../../../manager/core/mgrEffect';
import { mgrTip } from '../../../../manager/core/mgrTip';
import type { vRoomDialog } from '../vRoomDialog';

const FILL_TIME = 0.4;

/** The stage's script sets the bar, which then moves there; its star sparkles when the target is reached. */
export const fillTargetBar = (room: vRoomDialog): void => {
  const { progressBarTarget: bar, labelTargetScore } = room;
  const shown = bar.progress;
  bar.node.stopAllActions();
  room.script.updateSubjectScoreInfo(room);
  const { progress } = bar;
  if (progress === shown) return;
  bar.progress = shown;
  const celebrate = () => {
    if (shown < 1 && progress >= 1)
      mgrTip.playParticleOnce('result_bao1', 0, 0, 0.8, 0.8, 0, labelTargetScore.node);
  };
  mgrEffect.rollProgressBarPercent(bar, FILL_TIME, shown, progress, null, celebrate);
};
