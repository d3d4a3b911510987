export { ease } from './ease';
export { call, hide, parallel, removeSelf, repeat, repeatForever, sequence } from './flow';
export * from './moves';
export { Tween } from './Tween';
export type { Action } from './types';
