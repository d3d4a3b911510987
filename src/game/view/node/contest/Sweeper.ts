import type { Node } from '#engine/scene/Node';
import { mgrPool } from '#game/manager/core/mgrPool';
import type { AnimNode } from '#zuframework/view/node/AnimNode';
import type { Spine } from '#zuframework/view/node/Spine';

const LOOK = { scale: 0.85, y: -30 };

/** Tidies a room after its show. */
export class Sweeper {
  #bunny: Spine | null = null;
  #dust: AnimNode | null = null;

  constructor(readonly floor: Node) {}

  come(): void {
    if (this.#bunny) return;
    this.#bunny = mgrPool.get('spine', 'ui_dasao');
    this.#dust = mgrPool.get('animNode', '47_smoke_02');
    for (const node of [this.#bunny, this.#dust]) {
      if (!node) continue;
      this.floor.addChild(node);
      node.scale = LOOK.scale;
      node.setPosition(0, LOOK.y);
    }
    this.#bunny?.play('mov_1');
    this.raiseDust();
  }

  raiseDust(): void {
    this.#dust?.play();
  }

  leave(): void {
    for (const node of [this.#bunny, this.#dust]) {
      node?.removeFromParent();
      mgrPool.put(node);
    }
    this.#bunny = this.#dust = null;
  }
}
