import type { Point } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import { CPartType, ResourceType } from '#game/Const';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import type { ResNode } from '#game/manager/dress/cosmetic/ResNode';
import { mgrCosmetic } from '#game/manager/dress/mgrCosmetic';
import type { sAvatar } from '#game/manager/dress/sAvatar';
import type { Spine } from '#zuframework/view/node/Spine';

/** A node that shows one resource of a worn part. */
export interface PartNode extends ResNode {
  /** Its place before other parts move it aside. */
  _normalPos: Point;
  /** The second one of a pair is mirrored. */
  _bFlip: boolean;
}

export interface DrawnSlot {
  /** Its place among the slots of the outfit. */
  index: number;
  partId: number;
  nodes: PartNode[];
}

export const partRow = (partId: number) => mgrCfg.get('cosmetic_part_db', partId);

const place = (node: PartNode, { x, y }: Point): void => {
  node._normalPos = { x, y };
  node.setPosition(x, y);
};

/** Which look a part with hands takes while one of them holds something: 0 for the left hand, 1 for the right one. */
export const gripLook = (avatar: sAvatar, partId: number): number | undefined => {
  const look = (partRow(avatar.getPartId(CPartType.HAND_DECO) ?? 0)?.grip ?? 0) - 1;
  return partRow(partId)?.extraResources?.[look] ? look : undefined;
};

/** The doll's clothes: a node for each resource of each part, in the order that the part types give. */
export class PartLayer {
  /** The filled slots, by part type. */
  readonly slots: Record<string, DrawnSlot[]> = {};
  /** 255 for types that are drawn, 0 for those that were drawn before. */
  readonly partTypeOpacitys: Record<string, number> = {};

  constructor(readonly node: Node) {}

  build(avatar: sAvatar): void {
    this.clear();
    for (const [type, slots] of Object.entries(avatar.allParts))
      for (const index of slots.keys()) this.buildSlot(avatar, type, index);
  }

  /** Draws one slot anew. The others stay as they are. */
  buildSlot(avatar: sAvatar, type: CPartType | string, index: number): void {
    const pair = mgrCfg.get('cosmetic_part_type_db', type)?.fixedPartCount === 2;
    const partId = avatar.getPartId(type, index);
    const slots = this.slots[type] ?? [];
    const old = slots.find((slot) => slot.index === index);
    for (const node of old?.nodes ?? []) mgrCosmetic.removeResNode(node);
    const others = slots.filter((slot) => slot !== old);
    const drawn = partId
      ? [{ index, partId, nodes: this.createNodes(partId, pair && index === 1, gripLook(avatar, partId)) }]
      : [];
    this.slots[type] = [...others, ...drawn].sort((a, b) => a.index - b.index);
    if (this.slots[type].length) return;
    delete this.slots[type];
    if (old) this.partTypeOpacitys[type] = 0;
  }

  /** With `extraIndex` the part takes one of its further looks. */
  createNodes(partId: number, bFlip = false, extraIndex?: number): PartNode[] {
    const part = partRow(partId);
    if (!part) return [];
    this.partTypeOpacitys[part.type] = 255;
    const resources: [ResourceType, string][] =
      (extraIndex === undefined ? part.resources : part.extraResources?.[extraIndex]) ?? [];
    return resources.map(([type, id], i) => {
      const node = mgrCosmetic.createResNode(type, id, true) as PartNode;
      node._bFlip = bFlip;
      if (bFlip) node.setScale(-1, 1);
      place(node, this.#home(partId, node, i));
      this.node.addChild(node, part.typeData.orders?.[i] ?? 0);
      return node;
    });
  }

  /** Moves the part after its offset has changed. */
  replace(partId: number): void {
    for (const { nodes } of this.slots[partRow(partId)?.type] ?? [])
      for (const [i, node] of nodes.entries()) place(node, this.#home(partId, node, i));
  }

  clear(): void {
    for (const [type, slots] of Object.entries(this.slots)) {
      this.partTypeOpacitys[type] = 0;
      for (const { nodes } of slots) for (const node of nodes) mgrCosmetic.removeResNode(node);
      delete this.slots[type];
    }
  }

  get nodes(): PartNode[] {
    return Object.values(this.slots).flatMap((slots) => slots.flatMap(({ nodes }) => nodes));
  }

  get spines(): Spine[] {
    return this.nodes.flatMap(({ spine }) => spine ?? []);
  }

  #home(partId: number, { _bFlip, resType }: PartNode, i: number): Point {
    const part = partRow(partId)!;
    const pose: Point = part.resourcePoses?.[i] ?? { x: 0, y: 0 };
    const [x = 0, y = 0]: number[] = part.resourceOffset ?? [];
    const at = { x: pose.x + x, y: pose.y + y };
    if (!_bFlip) return at;
    return resType === ResourceType.SPRITE ? { x: -at.x, y: at.y } : { x: 0, y: 0 };
  }
}
