import { frame, type Item, picture, pin } from '../../../kit';
import type { Side } from '../../../kit/duel';

/** Where the girls of a duel stand: the discs in the picture below. */
export const STAND = { blue: 140, rose: 436, y: 782 };
export const LIGHT: Record<Side, Item['light']> = {
  blue: ['#ebe6ff', '#fafaff'],
  rose: ['#ffdfeb', '#fff8fb'],
};

/** The stage with its discs at this height. */
export const hall = (y = STAND.y): Item => picture('2d/bg/arena', -96, y - 910, 768, 1152);

export const arena = pin(0.5, 1, hall());

export const shadow = (side: Side, name?: string, y = STAND.y): Item =>
  frame('shadow', STAND[side] - 90, y - 21, 180, 42, { name, a: 0.7 });
