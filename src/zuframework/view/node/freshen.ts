import { Color } from '#engine/math';
import type { Node } from '#engine/scene/Node';

/** Place and looks of a node that was just made; what still moves it ends. */
export const freshen = (node: Node, scaleX = 1, scaleY = scaleX, scaleZ = 1): void => {
  node.stopAllActions();
  node.active = true;
  node.zIndex = 0;
  node.eulerAngles = { x: 0, y: 0, z: 0 };
  node.angle = 0;
  node.setPosition(0, 0, 0);
  node.setScale(scaleX, scaleY, scaleZ);
  node.color = Color.WHITE;
  node.opacity = 255;
};
