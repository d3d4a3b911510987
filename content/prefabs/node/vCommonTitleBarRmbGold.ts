import { box, type Icon, money, piece, spot, tap, text } from '../../kit';

const amount = (name: string, role: Icon, string: string, x: number, w: number) =>
  money(
    role,
    string,
    x,
    0,
    w,
    { name: `CC_node${name}`, icon: `CC_node${name}Icon`, label: `CC_label${name}` },
    spot(x + 20, 21, { name: `CC_node${name}Particle` }),
    tap(box(x, 0, w, 48), { name: `CC_buttonAdd${name}`, hidden: true }),
    name === 'Energy' &&
      text('0:00', x + (w + 36) / 2, 61, 'label', { name: 'CC_labelEnergyRecoverTime', size: 20 }),
  );

export default piece(
  482,
  48,
  amount('Gold', 'gold', '0', 0, 160),
  amount('Rmb', 'gem', '0', 170, 150),
  amount('Energy', 'energy', '0/0', 330, 152),
);
