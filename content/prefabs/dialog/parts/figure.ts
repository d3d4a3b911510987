import { type Item, type More, spot } from '../../../kit';

/** A skeleton that repeats a movement; x and y are its origin. */
export const figure = (name: string, movement: string, x: number, y: number, more: More = {}): Item =>
  spot(x, y, {
    ...more,
    on: [{ type: 'Skeleton', skeletonData: `skeleton:skeleton/${name}`, defaultAnimation: movement }],
  });
