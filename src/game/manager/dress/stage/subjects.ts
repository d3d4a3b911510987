import { Node } from '#engine/scene/Node';
import { Sprite } from '#engine/ui/Sprite';
import { Const } from '#game/Const';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrTip } from '#game/manager/core/mgrTip';
import { Tools } from '#zuframework/utils/Tools';

const SIZE = 44;
/** A finger needs more room than the icons take. */
const TOUCH_HEIGHT = 64;

/** Adds a centred row of tag icons, at most three. Unknown tags are left out. */
export function addSubjectNodes(
  subjectIds: readonly (number | string)[] | null | undefined,
  parent: Node,
  scale = 1,
  gap = 10,
): Node[] | undefined {
  if (!subjectIds) return undefined;
  const nodes = subjectIds
    .flatMap((id) => mgrCfg.get('cosmetic_subject_tag_db', Number.parseInt(String(id), 10)) ?? [])
    .slice(0, Const.MAX_SHOW_SUBJECT_NUM)
    .map(({ name, texture }) => {
      const node = new Node(name);
      node.setContentSize(SIZE, SIZE);
      node.setScale(scale);
      parent.addChild(node);
      node.addComponent(Sprite).loadSpriteFrameAndKeepSize(texture);
      return node;
    });
  Tools.layoutNodesHorizonCenter(nodes, gap);
  return nodes;
}

/** A tap on the row shows what the icons mean. */
export function tellNamesOnTap(tags: readonly Node[], parent: Node): void {
  if (!tags.length) return;
  const area = parent.addChild(new Node('names'));
  const ends = tags.map(({ x, width, scaleX }) => Math.abs(x) + (width * scaleX) / 2);
  area.setContentSize(2 * Math.max(...ends) + TOUCH_HEIGHT - SIZE, TOUCH_HEIGHT);
  Tools.registerTouchHandler(area, (event) => {
    if (event.isClick()) mgrTip.showMsgTip(tags.map(({ name }) => name).join(' · '));
  });
}
