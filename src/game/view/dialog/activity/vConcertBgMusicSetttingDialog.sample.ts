/*
 * A sample set-up: finishes a five-note melody, then returns an empty object.
 */
import { mgrConcert } from '#game/manager/activity/mgrConcert';

export default () => {
  mgrConcert.finish([1, 1, 2, 2, 3]);
  return {};
};
