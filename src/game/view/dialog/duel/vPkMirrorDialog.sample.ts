/*
 * Prepares a veteran player; the dialog needs no context values.
 */
import { becomeVeteran } from './samples/duellist';

export default () => {
  becomeVeteran();
  return {};
};
