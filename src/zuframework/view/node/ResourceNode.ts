/*
 * Creates one child from a type and an id, and disposes of it according to its origin: pictures
 * are destroyed, pooled nodes go back to their pool. The constructor loads at once; a later
 * `loadRes` first clears the old content, so no more than one of the three content fields is set.
 */
import { Node } from '#engine/scene/Node';
import { ports } from '#zuframework/ports';
import type { AnimNode } from './AnimNode';
import type { Particle } from './Particle';
import { ResourceType } from './ResourceType';
import type { Spine } from './Spine';

/** Shows whatever a type and an id name: a picture or one of the pooled nodes. */
export class ResourceNode extends Node {
  readonly resType: ResourceType;
  readonly resId: string;
  nodeSprite: Node | null = null;
  spine: Spine | null = null;
  particle: Particle | AnimNode | null = null;

  constructor(
    resType: ResourceType | readonly [type: ResourceType, id: string],
    resId = '',
    /** Names the table column that says what a skeleton plays. */
    readonly movName?: string,
  ) {
    super('resource');
    // The enum is numeric, so anything that is not a number is a pair; `resId` is then ignored.
    [this.resType, this.resId] = typeof resType === 'number' ? [resType, resId] : resType;
    this.loadRes();
  }

  loadRes(): void {
    this.unloadRes();
    const { resType, resId } = this;
    if (resType === ResourceType.SPRITE) this.nodeSprite = ports.createSpriteNode(resId);
    if (resType === ResourceType.SPINE) this.spine = ports.getPooled('spine', resId);
    if (resType === ResourceType.PARTICLE) this.particle = ports.getPooled('particle', resId);
    if (resType === ResourceType.ANINODE) {
      const node = ports.getPooled('animNode', resId);
      // May come before the prefab has loaded: the node remembers the request.
      node?.play();
      this.particle = node;
    }
    const content = this.nodeSprite ?? this.spine ?? this.particle;
    if (content) this.addChild(content);
    if (this.movName) this.tryPlaySpineMov(this.movName, true);
  }

  unloadRes(): void {
    this.nodeSprite?.destroy();
    const pooled = this.spine ?? this.particle;
    if (pooled?.isValid) {
      // Detached first, so that the pool receives a node without a parent.
      pooled.removeFromParent();
      ports.putPooled(pooled);
    }
    this.nodeSprite = null;
    this.spine = null;
    this.particle = null;
  }

  tryPlaySpineMov(movKey: string, bLoop: boolean): void {
    this.spine?.play(movKey, bLoop);
  }

  override tearDown(): void {
    // Must precede the base class's teardown, while the pooled child can still be taken out and
    // kept for reuse.
    this.unloadRes();
    super.tearDown();
  }
}
