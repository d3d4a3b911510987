import { Component } from '../scene/Component';
import { type Paint, toColor } from './color';

/** The light of a place: it tints the figures below its node. */
export class Light extends Component {
  /** What falls on their heads. */
  above: Paint = '#ffffff';
  /** How high their heads are. */
  height = 900;
  #color: Paint = '#ffffff';

  /** What the ground throws back on their feet. */
  get color(): Paint {
    return this.#color;
  }
  set color(color: Paint) {
    this.#color = color;
    if (this.enabledInScene) this.onEnable();
  }

  override onEnable(): void {
    const { above, height } = this;
    this.node.drawNode?.light({ ground: toColor(this.#color), above: toColor(above), height });
  }

  override onDisable(): void {
    this.node.drawNode?.light(null);
  }
}
