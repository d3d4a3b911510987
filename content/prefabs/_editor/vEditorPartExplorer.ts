/*
 * An editor with a single list of parts at the left edge.
 */
import { editor, list, TOP } from './look';

export default editor('部件偏移位置编辑器', list('选择部件', 0, TOP, 290, 'CC_nodePartList'));
