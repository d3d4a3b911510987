import { ease, scaleTo, sequence } from '#engine/action';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { mgrTip } from '#game/manager/core/mgrTip';
import type { vRoomDialog } from '../vRoomDialog';

const FILL_TIME = 0.4;
const JUMP = { scale: 1.4, up: 0.12, down: 0.4 };
const PULSE = { period: 0.6, amplitude: 0.04 };

/** The button that ends the dressing pulses as soon as the score is enough. */
const callForSubmit = ({ nodeSubmit }: vRoomDialog, bReached: boolean): void => {
  nodeSubmit.stopAllActions();
  nodeSubmit.scale = 1;
  if (bReached) mgrEffect.scaleForever(nodeSubmit, PULSE.period, PULSE.amplitude);
};

const celebrate = ({ nodeTargetStar }: vRoomDialog): void => {
  const { scale, up, down } = JUMP;
  nodeTargetStar.stopAllActions();
  nodeTargetStar.runAction(sequence(scaleTo(up, scale), scaleTo(down, 1).easing(ease.backOut())));
  mgrTip.playParticleIn(nodeTargetStar, 'result_bao1', { scale: 0.8 });
};

/** The target's number turns gold, but not before the bar has reached it. */
const gild = ({ labelTargetScore, labelTargetScoreUnArrived }: vRoomDialog, on: boolean): void => {
  labelTargetScore.node.opacity = on ? 255 : 0;
  labelTargetScoreUnArrived.node.opacity = on ? 0 : 255;
};

/** The stage's script works out the new score, and the bar moves there. Its star jumps when the target is reached. */
export const fillTargetBar = (room: vRoomDialog): void => {
  const { progressBarTarget: bar, labelOutfitScore, stage } = room;
  const shown = bar.progress;
  bar.node.stopAllActions();
  room.script.updateSubjectScoreInfo(room);
  const { progress } = bar;
  if (progress === shown) return;
  bar.progress = shown;
  const count = (part: number) => {
    labelOutfitScore.string = `${Math.round(part * (stage.targetScore || 1))}`;
  };
  const bJustReached = shown < 1 && progress >= 1;
  if (bJustReached) gild(room, false);
  const end = () => {
    if (bJustReached) {
      gild(room, true);
      celebrate(room);
    }
    callForSubmit(room, progress >= 1);
  };
  mgrEffect.rollProgressBarPercent(bar, FILL_TIME, shown, progress, count, end);
};
