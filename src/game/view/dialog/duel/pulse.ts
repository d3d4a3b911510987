import { repeatForever, scaleTo, sequence } from '../../../../engine/action';
import type { Node } from '../../../../engine/scene/Node';

const TAG = 71;

/** Beats for as long as something is waited for. `beat`: seconds of its quickest part. */
export const startPulse = (node: Node, beat: number): void => {
  node.stopActionByTag(TAG);
  const pulse = repeatForever(sequence(scaleTo(beat, 1.1), scaleTo(2 * beat, 0.9), scaleTo(beat, 1)));
  pulse.tag = TAG;
  node.runAction(pulse);
};

/** `time`: until it has its size again. */
export const stopPulse = (node: Node, time = 0): void => {
  node.stopActionByTag(TAG);
  if (time) node.runAction(scaleTo(time, 1));
  else node.scale = 1;
};
