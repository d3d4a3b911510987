/*
 * Prepares a veteran player and returns what `resultOf(false)` builds.
 */
import { becomeVeteran, resultOf } from './samples/duellist';

export default () => {
  becomeVeteran();
  return resultOf(false);
};
