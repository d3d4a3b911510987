import { Color } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import { mgrPool } from '#game/manager/core/mgrPool';

const PINK = new Color(230, 59, 220, 120);

/** Adds a trail of stars behind a moving item. The returned function ends it. */
export const addTrail = (item: Node): (() => void) => {
  const trail = mgrPool.get('particle', 'cursor');
  if (!trail) return () => {};
  trail.setStartColor(PINK);
  trail.scale = 1;
  item.addChild(trail, -1);
  return () => {
    // the trail has ended with its item
    if (!trail.isValid || trail.parent !== item) return;
    trail.stop();
    trail.removeFromParent();
    mgrPool.put(trail);
  };
};
