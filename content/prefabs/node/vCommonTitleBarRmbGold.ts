/*
 * The currencies at their fixed places, without a layout to close gaps.
 */
import { piece } from '../../kit';
import { amounts } from './titleBar';

export default piece(482, 48, amounts);
