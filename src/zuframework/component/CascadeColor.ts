import type { Color } from '#engine/math';
import { Component } from '#engine/scene/Component';
import { Tools } from '../utils/Tools';

/** Passes the colour of its node on to everything below it, whenever it changes. */
export class CascadeColor extends Component {
  #last: Color | null = null;

  override update(): void {
    const { color } = this.node;
    if (this.#last?.equals(color)) return;
    this.#last = color;
    Tools.recursionChildren(this.node, (child) => (child.color = color));
  }
}
