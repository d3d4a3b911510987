import { box, type Item, type Items, picture, pin, text } from '../../kit';

/** The editors run on a canvas wider than the game's. */
const [W, H] = [2048, 768];

export const shade = (x: number, y: number, w: number, h: number, grow?: 'h'): Item =>
  picture('2d/default/white_dot', x, y, w, h, { color: '#3A1740', a: 0.75, grow });

export const heading = (string: string, x: number, y: number): Item =>
  text(string, x, y, 'note', { fill: '#FFFFFF', al: 'l' });

/** Keeps lists clear of the button that leads back to the test scenes. */
export const TOP = 90;

/** A panel from `y` down to the lower edge: a heading, and below it an area that code fills. */
export const list = (string: string, x: number, y: number, w: number, name: string): Items => [
  shade(x, y, w, H - y, 'h'),
  heading(string, x + 10, y + 20),
  box(x, y + 40, w, H - y - 40, { name, grow: 'h' }),
];

/** An editor: its lists on the left, the title in the middle, the transform tools on the right. */
export const editor = (string: string, ...left: Items[]): Item =>
  box(
    0,
    0,
    W,
    H,
    { on: [{ type: 'Canvas' }] },
    { x: 0, y: 0, fills: true, name: 'CC_nodeContent' },
    pin(0.5, 0, text(string, W / 2 + 340, 40, 'label')),
    pin(0, 0, left),
    { x: 0, y: 0, fills: true, name: 'CC_nodeTools' },
  );
