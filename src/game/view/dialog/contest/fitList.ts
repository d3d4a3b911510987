import type { Node } from '../../../../engine/scene/Node';
import type { ReuseList } from '../../../../zuframework/view/list/ReuseList';

/** Puts a list into an area that grows with the screen. */
export const fitList = <Data>(area: Node, list: ReuseList<Data>): ReuseList<Data> => {
  const fit = () => list.setContentSize(area.width, area.height);
  area.addChild(list);
  area.on('size-changed', fit);
  fit();
  return list;
};
