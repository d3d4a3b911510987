import { type DrawMask, drawer } from '../draw';
import { contains, type Point } from '../math';
import { Component } from '../scene/Component';

/** Shows only what lies inside the node's rectangle, or the ellipse in it; touches outside it are cut off too. */
export class Mask extends Component {
  #shape: 'rect' | 'ellipse' = 'rect';
  #drawing: DrawMask | null = null;

  get shape(): 'rect' | 'ellipse' {
    return this.#shape;
  }
  set shape(shape: 'rect' | 'ellipse') {
    this.#shape = shape;
    this.#place();
  }

  /** Whether the point is hidden from whatever lies below the node. */
  cuts(world: Point): boolean {
    if (!this.enabled) return false;
    const { box } = this.node;
    const p = this.node.toLocal(world);
    if (this.#shape === 'rect') return !contains(box, p);
    const x = (p.x - box.x) / box.width - 0.5;
    const y = (p.y - box.y) / box.height - 0.5;
    return !(x * x + y * y <= 0.25);
  }

  override onEnable(): void {
    const { node } = this;
    if (!drawer || !node.drawNode) return;
    this.#drawing = drawer.mask(node.drawNode);
    node.on('size-changed', this.#place, this);
    node.on('anchor-changed', this.#place, this);
    this.#place();
  }

  override onDisable(): void {
    this.node.off('size-changed', undefined, this);
    this.node.off('anchor-changed', undefined, this);
    this.#drawing?.free();
    this.#drawing = null;
  }

  #place(): void {
    this.#drawing?.[this.#shape](this.node.box);
  }
}
