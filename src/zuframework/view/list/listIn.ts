import type { Node } from '#engine/scene/Node';
import type { ScrollingList } from './ScrollingList';

/** Puts a list into the area that a prefab keeps for it; it stays as large as that. */
export const listIn = <T extends ScrollingList>(area: Node, list: T): T => {
  const fit = () => list.setContentSize(area.width, area.height);
  area.addChild(list);
  area.on('size-changed', fit);
  fit();
  return list;
};
