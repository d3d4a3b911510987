import { Node } from '#engine/scene/Node';
import { Sprite } from '#engine/ui/Sprite';

/** The shadow of a tag makes it higher than the disc that the ring goes around. */
const RING = { picture: '2d/ui/ring', size: 52, y: 2 };

/** Marks a tag of a piece that the stage asks for. */
export const ringTag = (tag: Node): void => {
  const ring = tag.addChild(new Node('ring'));
  ring.setContentSize(RING.size, RING.size);
  ring.y = RING.y;
  ring.addComponent(Sprite).loadSpriteFrameAndKeepSize(RING.picture);
};
