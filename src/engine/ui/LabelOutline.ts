import { Component } from '../scene/Component';
import type { Paint } from './color';

/** An edge around the letters of the label on the same node. */
export class LabelOutline extends Component {
  static override unique = true;

  #color: Paint = '#000000';
  #width = 2;

  get color(): Paint {
    return this.#color;
  }
  set color(color: Paint) {
    this.#color = color;
    this.#tell();
  }

  /** Width of the stroke; half of it lies outside the letters. */
  get width(): number {
    return this.#width;
  }
  set width(width: number) {
    this.#width = width;
    this.#tell();
  }

  override get enabled(): boolean {
    return super.enabled;
  }
  override set enabled(on: boolean) {
    super.enabled = on;
    this.#tell();
  }

  override onLoad(): void {
    this.#tell();
  }

  override onDestroy(): void {
    this.#tell();
  }

  #tell(): void {
    this.node.emit('outline-changed');
  }
}
