/*
 * Stacks the currencies 58 apart; the energy timer, centred at 177, needs the height of 182.
 */
import { piece } from '../../kit';
import { amount } from './titleBar';

export default piece(
  160,
  182,
  amount('Gold', 'gold', 0, 0, 160),
  amount('Rmb', 'gem', 0, 58, 160),
  amount('Energy', 'energy', 0, 116, 160),
);
