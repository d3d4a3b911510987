import type { Node } from '#engine/scene/Node';
import type { TouchLike } from '#zuframework/utils/Tools';

/** Conversions between nodes may leave a whole number a little too small, which `floor` must not cut. */
const TINY = 1e-6;

/** Moves a node with the finger, by whole pixels of its parent. */
export class Carry {
  readonly _downX: number;
  readonly _downY: number;

  constructor(readonly node: Node) {
    this._downX = node.x;
    this._downY = node.y;
  }

  follow({ startLocation, location }: TouchLike): void {
    const { parent } = this.node;
    if (!this.node.isValid || !parent) return;
    const start = parent.toLocal(startLocation);
    const now = parent.toLocal(location);
    const x = this._downX + now.x - start.x;
    const y = this._downY + now.y - start.y;
    this.node.setPosition(Math.floor(x + TINY), Math.floor(y + TINY));
  }
}
