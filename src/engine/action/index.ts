export { type Ease, ease } from './ease';
export { call, hide, parallel, removeSelf, repeat, repeatForever, sequence, show } from './flow';
export * from './moves';
export { Tween } from './Tween';
export type { Action } from './types';
