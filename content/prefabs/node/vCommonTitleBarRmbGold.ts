import { piece } from '../../kit';
import { amount } from './titleBar';

export default piece(
  482,
  48,
  amount('Gold', 'gold', 0, 0, 160),
  amount('Rmb', 'gem', 170, 0, 150),
  amount('Energy', 'energy', 330, 0, 152),
);
