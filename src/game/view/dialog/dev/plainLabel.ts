import { Color } from '#engine/math';
import { Node } from '#engine/scene/Node';
import { Label } from '#engine/ui/Label';
import type { TouchLike } from '#zuframework/utils/Tools';

const PRESSED = new Color(0, 255, 0);

/** A text in the middle of a tool's button or cell; a long one breaks and shrinks. */
export const plainLabel = (width: number, height: number): Label => {
  const node = new Node('Label');
  const label = node.addComponent(Label);
  label.fontSize = 20;
  label.verticalAlign = 'center';
  label.overflow = 'shrink';
  label.minScale = 0.5;
  node.setContentSize(width, height);
  return label;
};

/** Green while it is touched. Without `bCancelEnds` a cancelled touch leaves it green. */
export const showPress = (label: Label, { name }: TouchLike, bCancelEnds = true): void => {
  if (name === 'began') label.node.color = PRESSED;
  if (name === 'ended' || (name === 'cancelled' && bCancelEnds)) label.node.color = Color.WHITE;
};
