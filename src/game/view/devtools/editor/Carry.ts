import type { Node } from '#engine/scene/Node';
import type { TouchLike } from '#zuframework/utils/Tools';

/** What is left of whole numbers after turning and scaling there and back. */
const TINY = 1e-6;

/** Takes a node along with the finger, over whole pixels of what it lies in. */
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
