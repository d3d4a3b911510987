/*
 * An editor with a list of parts and, beside it, a shorter list of effects that starts lower.
 */
import { editor, list, TOP } from './look';

export default editor(
  '部件特效编辑器',
  list('选择部件', 0, TOP, 290, 'CC_nodePartList'),
  list('选择特效', 300, 330, 220, 'CC_nodeEffectList'),
);
