import type { Node } from '#engine/scene/Node';
import { mgrPool, type PoolKind, type PoolNodes } from '#game/manager/core/mgrPool';
import type { AnimNode } from '#zuframework/view/node/AnimNode';

/** Skeletons and effects that a screen borrows from the pools. Its `onDestroy` gives them all back. */
export class Borrowed {
  readonly #nodes = new Set<Node>();

  /** Hangs it into the holder; null when the tables have no such row. */
  take<K extends PoolKind>(kind: K, id: string, holder: Node, zIndex = 0): PoolNodes[K] | null {
    const node = mgrPool.get(kind, id);
    if (!node) return null;
    holder.addChild(node, zIndex);
    this.#nodes.add(node);
    return node;
  }

  /** Plays once and goes back to its pool. `onEnd` runs at once when there is no such effect. */
  playOnce(id: string, holder: Node, onEnd?: () => void): AnimNode | null {
    const effect = this.take('animNode', id, holder);
    if (!effect) {
      onEnd?.();
      return null;
    }
    effect.registerEventCallback(({ name }) => {
      if (name !== 'finished') return;
      this.giveBack(effect);
      onEnd?.();
    });
    effect.play();
    return effect;
  }

  giveBack(node: Node | null): void {
    if (!node || !this.#nodes.delete(node)) return;
    node.removeFromParent();
    mgrPool.put(node);
  }

  giveAllBack(): void {
    for (const node of [...this.#nodes]) this.giveBack(node);
  }
}
