export * from './basics';
export { type Item, type Items, type More, prefabOf } from './item';
export type { Frame, Icon } from './look';
export * from './parts';
