/*
 * Keeps effect nodes under one parent node in step with an outfit. `refresh` asks the outfit for
 * the finished part of each type and compares it with the record of drawn effects, so an unchanged
 * effect runs on and only a changed one is removed and created anew. That record is also what
 * `clear` goes by when it hands the nodes back to `mgrCosmetic`.
 */
import type { Point } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import type { EffectEntry } from '#game/manager/dress/cosmetic/effectLayout';
import type { ResNode } from '#game/manager/dress/cosmetic/ResNode';
import { mgrCosmetic } from '#game/manager/dress/mgrCosmetic';
import type { sAvatar } from '#game/manager/dress/sAvatar';
import { partRow } from './PartLayer';

const EFFECT_ORDER = 1000;

interface EffectNode extends ResNode {
  _normalPos: Point;
}

export interface DrawnEffect {
  partId: number;
  nodes: EffectNode[];
}

/** The sparkle of the finest clothes, above all others. It goes on without a break while its part is worn. */
export class EffectLayer {
  readonly effects: Record<string, DrawnEffect | null> = {};

  constructor(readonly node: Node) {}

  /** Only a type that wears the same part in all its slots has an effect. */
  refresh(avatar: sAvatar): void {
    for (const type of Object.keys(avatar.allParts)) {
      const partId = avatar.getFinishedPartId(type);
      if (partId && this.effects[type]?.partId === partId) continue;
      this.#remove(type);
      // A part without effect entries is recorded too, with an empty list, so the next `refresh`
      // skips it.
      if (partId) this.effects[type] = { partId, nodes: this.#create(partId) };
    }
  }

  clear(): void {
    for (const type of Object.keys(this.effects)) this.#remove(type);
  }

  #create(partId: number): EffectNode[] {
    const entries: EffectEntry[] = partRow(partId)?.effectResources ?? [];
    return entries.map(({ resType, id, order, posX = 0, posY = 0, scaleX, scaleY, rotate = 0 }) => {
      const node = mgrCosmetic.createResNode(resType, id) as EffectNode;
      node._normalPos = { x: posX, y: posY };
      node.setPosition(posX, posY);
      // `||` lets 0 count as missing: a scale of 0 becomes 1, while -2 stays and mirrors.
      node.setScale(scaleX || 1, scaleY || 1);
      node.angle = rotate;
      this.node.addChild(node, (order ?? 0) + EFFECT_ORDER);
      return node;
    });
  }

  #remove(type: string): void {
    for (const node of this.effects[type]?.nodes ?? []) mgrCosmetic.removeResNode(node);
    this.effects[type] = null;
  }
}
