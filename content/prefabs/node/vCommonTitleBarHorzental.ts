import { row } from '../../kit';
import { amount } from './titleBar';

export default row(
  0,
  0,
  482,
  48,
  { gap: 10 },
  amount('Gold', 'gold', 0, 0, 160),
  amount('Rmb', 'gem', 170, 0, 150),
  amount('Energy', 'energy', 330, 0, 152),
);
