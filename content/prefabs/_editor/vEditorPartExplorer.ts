import { editor, list } from './look';

export default editor('部件偏移位置编辑器', list('选择部件', 0, 0, 290, 'CC_nodePartList'));
