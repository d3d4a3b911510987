/*
 * Sample context in which a duel has just raised the level to 4.
 */
import { resultOf } from './samples/duellist';

export default () => ({ ...resultOf(true), level: 4, bLvUp: true });
