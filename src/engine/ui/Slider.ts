/*
 * Turns a touch on the node into a progress from 0 to 1 and keeps the handle at the matching
 * place. Touches and code both go through the `progress` setter, which limits the value and moves
 * the handle, but only a touch sends "slide". A new size, direction or handle places the handle
 * again without changing the progress.
 */
import type { Touch } from '../input/touch';
import { Component } from '../scene/Component';
import type { Node } from '../scene/Node';

/** A handle on a track, the node itself. Sends "slide" when the player has moved it. */
export class Slider extends Component {
  #direction: 'horizontal' | 'vertical' = 'horizontal';
  #handle: Node | null = null;
  #progress = 0;

  get direction(): 'horizontal' | 'vertical' {
    return this.#direction;
  }
  set direction(direction: 'horizontal' | 'vertical') {
    this.#direction = direction;
    this.#place();
  }

  /** A child of the node. */
  get handle(): Node | null {
    return this.#handle;
  }
  set handle(handle: Node | null) {
    this.#handle = handle;
    this.#place();
  }

  /** 0 to 1, from the left or from below. */
  get progress(): number {
    return this.#progress;
  }
  set progress(progress: number) {
    // `|| 0` turns NaN into 0, as from 0 / 0 on a node without width.
    this.#progress = Math.min(1, Math.max(0, progress || 0));
    this.#place();
  }

  override onLoad(): void {
    this.node.on('touch-start', this.#touch, this);
    this.node.on('touch-move', this.#touch, this);
    this.node.on('size-changed', this.#place, this);
    this.#place();
  }

  #touch(event: Touch): void {
    if (!this.enabledInScene) return;
    const { width, height } = this.node;
    const p = this.node.toCorner(event.location);
    const before = this.#progress;
    this.progress = this.#direction === 'horizontal' ? p.x / width : p.y / height;
    // Compared after limiting, so dragging on beyond an end sends nothing.
    if (this.#progress !== before) this.node.emit('slide', this);
  }

  #place(): void {
    const handle = this.#handle;
    if (!handle) return;
    const { x, y, width, height } = this.node.box;
    // Only the sliding axis is set. With the box starting at -100, a width of 200 and progress
    // 0.25, x becomes -50.
    if (this.#direction === 'horizontal') handle.x = x + width * this.#progress;
    else handle.y = y + height * this.#progress;
  }
}
