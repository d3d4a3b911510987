import { scaleTo } from '#engine/action';
import type { Node } from '#engine/scene/Node';
import { pulse } from '#game/manager/core/effect/pulse';

const TAG = 71;

/** Makes a node pulse until `stopPulse`. `beat` is the length of the shortest movement, in seconds. */
export const startPulse = (node: Node, beat: number): void => {
  node.stopActionByTag(TAG);
  const beating = pulse(beat);
  beating.tag = TAG;
  node.runAction(beating);
};

/** `time`: seconds in which the node returns to its size. */
export const stopPulse = (node: Node, time = 0): void => {
  node.stopActionByTag(TAG);
  if (time) node.runAction(scaleTo(time, 1));
  else node.scale = 1;
};
