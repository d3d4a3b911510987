import { box, frame, type Icon, type Item, spot, sticker, tap, text } from '../../kit';

/** The middle of the icon, from the top left of the pill. It is the group's origin, to which won icons fly. */
const ICON = { x: 20, y: 21 };

/** A currency and how much of it she has; x and y are the top left. */
export const amount = (name: string, role: Icon, x: number, y: number, w: number): Item => ({
  ...box(
    x,
    y,
    w,
    48,
    { name: `CC_node${name}` },
    frame('pill', x, y, w, 48),
    text('0', x + (w + 36) / 2, y + 21.5, 'number', { name: `CC_label${name}`, max: w - 60 }),
    sticker(role, x + ICON.x, y + ICON.y, 42, { name: `CC_node${name}Icon` }),
    spot(x + ICON.x, y + ICON.y, { name: `CC_node${name}Particle` }),
    tap(box(x, y, w, 48), { name: `CC_buttonAdd${name}`, hidden: true }),
    name === 'Energy' &&
      text('0:00', x + (w + 36) / 2, y + 61, 'label', { name: 'CC_labelEnergyRecoverTime', size: 20 }),
  ),
  x: x + ICON.x,
  y: y + ICON.y,
  anchor: [ICON.x / w, ICON.y / 48],
});

/** All currencies side by side. */
export const amounts = [
  amount('Gold', 'gold', 0, 0, 160),
  amount('Rmb', 'gem', 170, 0, 150),
  amount('Energy', 'energy', 330, 0, 152),
];
