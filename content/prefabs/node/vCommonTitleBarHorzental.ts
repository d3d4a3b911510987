/*
 * The currencies in a row: 160 + 150 + 152 and two gaps of 10 make 482.
 */
import { row } from '../../kit';
import { amounts } from './titleBar';

export default row(0, 0, 482, 48, { gap: 10 }, amounts);
