import { box, frame, type Items, icon, picture, row, sparkle, text } from '../../../kit';

/** A picture of what gets shared. */
export const shown = (name: string, y: number): Items => [
  picture(`2d/share/${name}`, 88, y, 400, 190),
  sparkle('twinkle', 130, y + 150),
  sparkle('twinkle', 446, y + 130),
];

/** The reward for sharing: a heading above icons with their amounts. */
export const earned = (name: string, y: number, string: string, ...items: Items[]): Items =>
  box(
    78,
    y,
    420,
    94,
    { name },
    frame('well', 78, y, 420, 94),
    text(string, 288, y + 25, 'note', { size: 21 }),
    row(88, y + 42, 400, 44, { gap: 26 }, items),
  );

/** A currency with its amount; an empty text shows the icon alone. */
export const sum = (role: 'gem' | 'gold', string: string, y: number, label?: string, name?: string): Items =>
  row(
    0,
    y,
    string ? 128 : 44,
    44,
    { name, gap: 6 },
    icon(role, 0, y + 22, 38),
    !!string && text(string, 0, y + 22, 'number', { name: label, size: 27 }),
  );
