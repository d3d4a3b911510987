import type { Node } from '../../../../engine/scene/Node';
import type { ScrollingList } from '../../../../zuframework/view/list/ScrollingList';

/** A list as large as the area that the prefab keeps for it. */
export const listIn = <T extends ScrollingList>(area: Node, list: T): T => {
  const fit = () => list.setContentSize(area.width, area.height);
  area.addChild(list);
  area.on('size-changed', fit);
  fit();
  return list;
};
