import { scaleTo } from '#engine/action';
import type { Node } from '#engine/scene/Node';
import { pulse } from '#game/manager/core/effect/pulse';

const TAG = 71;

/** Beats for as long as something is waited for. `beat`: seconds of its quickest part. */
export const startPulse = (node: Node, beat: number): void => {
  node.stopActionByTag(TAG);
  const beating = pulse(beat);
  beating.tag = TAG;
  node.runAction(beating);
};

/** `time`: until it has its size again. */
export const stopPulse = (node: Node, time = 0): void => {
  node.stopActionByTag(TAG);
  if (time) node.runAction(scaleTo(time, 1));
  else node.scale = 1;
};
