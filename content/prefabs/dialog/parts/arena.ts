import { frame, type Item, picture, pin } from '../../../kit';
import type { Side } from '../../../kit/duel';

/** Where the girls of a duel stand: the discs in the picture below. */
export const STAND = { blue: 140, rose: 436, y: 782 };

export const arena = pin(0.5, 1, picture('2d/bg/arena', -96, -128, 768, 1152));

export const shadow = (side: Side, name?: string): Item =>
  frame('shadow', STAND[side] - 90, STAND.y - 21, 180, 42, { name, a: 0.7 });
