import { mix, Tween } from '../action/Tween';
import { Color } from '../math';
import { Component } from '../scene/Component';
import { type Paint, toColor } from './color';

const between = (from: Color, to: Color, t: number): Color => {
  const part = (key: 'r' | 'g' | 'b') => Math.round(mix(from[key], to[key], t));
  return new Color(part('r'), part('g'), part('b'));
};

/** The light of a place: it tints the figures below its node. */
export class Light extends Component {
  /** How high their heads are. */
  height = 900;
  #above: Paint = '#ffffff';
  #color: Paint = '#ffffff';

  /** What falls on their heads. */
  get above(): Paint {
    return this.#above;
  }
  set above(above: Paint) {
    this.shine(this.#color, above);
  }

  /** What the ground throws back on their feet. */
  get color(): Paint {
    return this.#color;
  }
  set color(color: Paint) {
    this.shine(color, this.#above);
  }

  /** An action that lets the light turn into another one. */
  turnTo(duration: number, color: Paint, above: Paint): Tween {
    return new Tween(duration, () => {
      const [low, high] = [toColor(this.#color), toColor(this.#above)];
      return (t) => this.shine(between(low, toColor(color), t), between(high, toColor(above), t));
    });
  }

  /** Both colours at once. */
  shine(color: Paint, above: Paint): void {
    this.#color = color;
    this.#above = above;
    if (this.enabledInScene) this.onEnable();
  }

  override onEnable(): void {
    const { above, color, height } = this;
    this.node.drawNode?.light({ ground: toColor(color), above: toColor(above), height });
  }

  override onDisable(): void {
    this.node.drawNode?.light(null);
  }
}
