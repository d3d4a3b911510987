import { call, delay, fadeOut, jumpTo, parallel, removeSelf, scaleTo, sequence } from '#engine/action';
import type { Point } from '#engine/math';
import { Node } from '#engine/scene/Node';
import { CPartType } from '#game/Const';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';

/** How high above the doll's feet a part lands, in the doll's own units. */
const PART_TYPE_2_PART_ICON_JUMP_OFFSETY_DICT: Partial<Record<CPartType, number>> = {
  [CPartType.HAND_DECO]: 595,
  [CPartType.HAIR_DECO]: 730,
  [CPartType.SOCK]: 135,
  [CPartType.SHOE]: 20,
  [CPartType.GLOVES]: 595,
  [CPartType.NECKLACE]: 625,
};
const PART_ICON_JUMP_OFFSETY_DEFAULT = 540;

const FLY_TIME = 0.5;
const JUMP_HEIGHT = 100;
/** Cells show the icons smaller than they are drawn. */
const ICON_SCALE = 118 / 160;

/** The point of the canvas where a part of that kind lands on the doll. */
export const landingOf = (type: CPartType, doll: Node): Point =>
  doll.toWorld({ x: 0, y: PART_TYPE_2_PART_ICON_JUMP_OFFSETY_DICT[type] ?? PART_ICON_JUMP_OFFSETY_DEFAULT });

/** Makes the icon of a part jump from one point of the canvas to another, and returns the flying node. */
export const jumpPartIcon = (
  partId: number,
  from: Point,
  to: Point,
  layer: Node,
  onDone: () => void,
): Node => {
  const start = layer.toLocal(from);
  const flyer = new Node('flying part');
  const sprite = mgrDirector.createSpriteNode(mgrCfg.get('cosmetic_part_db', partId, 'icon'));
  sprite.scale = ICON_SCALE;
  flyer.addChild(sprite);
  flyer.setPosition(start.x, start.y);
  layer.addChild(flyer);
  flyer.runAction(sequence(delay(0.2), scaleTo(0.2, 1.2), parallel(scaleTo(0.1, 0.1), fadeOut(0.1))));
  flyer.runAction(sequence(jumpTo(FLY_TIME, layer.toLocal(to), JUMP_HEIGHT), call(onDone), removeSelf()));
  return flyer;
};

/** Makes the icon of a part jump from its cell onto the doll. */
export const flyPartIcon = (
  partId: number,
  from: Point,
  doll: Node,
  layer: Node,
  onDone: () => void,
): void => {
  const to = landingOf(mgrCfg.get('cosmetic_part_db', partId, 'type'), doll);
  jumpPartIcon(partId, from, to, layer, onDone);
};
