import { ease, fadeTo, parallel, repeatForever, rotateTo, sequence } from '#engine/action';
import type { ResultView } from './ResultView';

/** The angle at which the lamps, one on each side, meet on her. */
const ON_HER = 14;
const LOOKING = { time: 1.3, inwards: 20, outwards: -16, light: 90 };
const MEETING = { time: 0.9, light: 210, hall: 160 };
const AFTERWARDS = { time: 0.6, light: 70, hall: 90 };
const CHEERING = { time: 1.6, inwards: 16, outwards: -8, light: 120 };

const lampsOf = ({ nodeSpotlight1, nodeSpotlight2 }: ResultView) =>
  [
    [nodeSpotlight1, 1],
    [nodeSpotlight2, -1],
  ] as const;

const swing = (view: ResultView, { time, inwards, outwards, light }: typeof LOOKING): void => {
  for (const [lamp, side] of lampsOf(view)) {
    const to = (turn: number) => rotateTo(time, side * (ON_HER + turn)).easing(ease.sineInOut());
    lamp.stopAllActions();
    lamp.runAction(fadeTo(0.4, light));
    lamp.runAction(repeatForever(sequence(to(inwards), to(outwards))));
  }
};

const rest = (view: ResultView, { time, light, hall }: typeof MEETING): void => {
  for (const [lamp, side] of lampsOf(view)) {
    lamp.stopAllActions();
    lamp.runAction(parallel(fadeTo(time, light), rotateTo(time, side * ON_HER).easing(ease.sineInOut())));
  }
  view.nodePool.runAction(fadeTo(time, light));
  view.nodeMask.runAction(fadeTo(time, hall));
};

/** While she is dressed, the lamps wander through the hall. */
export const wander = (view: ResultView): void => swing(view, LOOKING);
/** Before the verdict the hall goes dark, and they gather on her. */
export const gather = (view: ResultView): void => rest(view, MEETING);
export const cheer = (view: ResultView): void => swing(view, CHEERING);
/** Nobody is left in the dark after a failure. */
export const calmDown = (view: ResultView): void => rest(view, AFTERWARDS);
