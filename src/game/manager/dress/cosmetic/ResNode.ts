/*
 * Wraps one resource in a node: the constructor picks the source by type and keeps the child in
 * the matching field. Sprites are created through mgrDirector, while the other kinds are borrowed
 * from mgrPool. Only release() hands a borrowed child back, so calling destroy() alone would lose
 * it to the pool.
 */
import { Node } from '#engine/scene/Node';
import { ResourceType } from '#game/Const';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPool } from '#game/manager/core/mgrPool';
import type { AnimNode } from '#zuframework/view/node/AnimNode';
import type { Particle } from '#zuframework/view/node/Particle';
import type { Spine } from '#zuframework/view/node/Spine';

const IDLE = 'mov_1';

/** Shows one resource of a part or an effect. The node is empty if the resource doesn't exist. */
export class ResNode extends Node {
  sprite: Node | null = null;
  spine: Spine | null = null;
  particle: Particle | null = null;
  animNode: AnimNode | null = null;

  /**
   * Type 0 matches no case below, so it gives an empty node without a warning.
   */
  constructor(
    readonly resType: ResourceType | 0,
    readonly resId: string,
    bDisableAutoPlay = false,
  ) {
    super('resource');
    switch (resType) {
      case ResourceType.SPRITE:
        this.sprite = this.#show(mgrDirector.createSpriteNode(resId));
        break;
      case ResourceType.SPINE:
        this.spine = this.#show(mgrPool.get('spine', resId));
        // The flag holds back skeletons only; an animNode plays regardless.
        if (!bDisableAutoPlay) this.spine?.play(IDLE);
        break;
      case ResourceType.PARTICLE:
        this.particle = this.#show(mgrPool.get('particle', resId));
        break;
      case ResourceType.ANINODE:
        this.animNode = this.#show(mgrPool.get('animNode', resId));
        this.animNode?.play();
        break;
    }
  }

  /** Destroys the node. Nodes from the pool go back there. */
  release(): void {
    // At most one of these is set. A sprite is left out, as it didn't come from the pool.
    const pooled = this.spine ?? this.particle ?? this.animNode;
    if (pooled?.isValid) {
      // Detached first, so that the pool doesn't keep a child of a destroyed node.
      pooled.removeFromParent();
      mgrPool.put(pooled);
    }
    this.destroy();
  }

  #show<T extends Node>(node: T | null): T | null {
    if (node) this.addChild(node);
    else
      console.warn(
        `[warn] mgrCosmetic.createResNode ${ResourceType[this.resType]?.toLowerCase()} !found!`,
        this.resId,
      );
    return node;
  }
}
