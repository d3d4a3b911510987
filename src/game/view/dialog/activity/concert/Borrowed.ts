import type { Node } from '#engine/scene/Node';
import { mgrPool, type PoolKind, type PoolNodes } from '#game/manager/core/mgrPool';
import type { AnimNode } from '#zuframework/view/node/AnimNode';

/** Nodes from the pool that a screen shows. The screen gives them back when it closes, at the latest. */
export class Borrowed {
  readonly #nodes = new Set<Node>();

  take<K extends PoolKind>(kind: K, id: string, holder: Node): PoolNodes[K] | null {
    const node = mgrPool.get(kind, id);
    if (!node) return null;
    holder.addChild(node);
    this.#nodes.add(node);
    return node;
  }

  /** Plays an effect and gives it back at its end. Where there is none of that id, `onEnd` runs at once. */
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
