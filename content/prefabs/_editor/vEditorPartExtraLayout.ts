/*
 * An editor with two lists: main parts at the left, sub-parts beside them and lower.
 */
import { editor, list, TOP } from './look';

export default editor(
  '部件额外位置编辑器',
  list('主类部件', 0, TOP, 290, 'CC_nodeMainPartList'),
  list('子类部件', 300, 370, 290, 'CC_nodePartList'),
);
