import { Component } from '../scene/Component';
import type { Node } from '../scene/Node';
import { type Arranger, arrangers, Basis } from './arrange';

/**
 * Places its node's children side by side, in order. Hidden ones take no room and scales are ignored. Runs before the
 * frame is drawn if a child or the node has changed, and immediately in `updateLayout`.
 */
export class Layout extends Component implements Arranger {
  /** A 'row' leaves the children's y alone, a 'column' their x. */
  direction: 'row' | 'column' | 'grid' = 'row';
  /** Between two neighbours; negative ones overlap. */
  spacingX = 0;
  spacingY = 0;
  paddingLeft = 0;
  paddingRight = 0;
  paddingTop = 0;
  paddingBottom = 0;
  /** The node becomes as long as its children need; a grid only grows downwards. */
  resizeContainer = false;
  /** Columns of a grid; 0: as many as fit the width. */
  columns = 0;
  /** Where the children stand when the node is longer than they need, and where a short row of a grid stands. */
  align: 'start' | 'center' | 'end' = 'start';

  readonly #basis = new Basis(() => this.#list());

  get isStale(): boolean {
    return this.#basis.hasChanged;
  }

  arrange(): void {
    this.updateLayout();
  }

  updateLayout(): void {
    const children = this.node.children.filter((child) => child.active && child.isValid);
    if (this.direction === 'row') this.#row(children);
    else if (this.direction === 'column') this.#column(children);
    else this.#grid(children);
    this.#basis.keep();
  }

  override onEnable(): void {
    arrangers.add(this);
  }

  override onDisable(): void {
    arrangers.delete(this);
  }

  #list(): unknown[] {
    const { node } = this;
    const list: unknown[] = [
      this.direction,
      this.spacingX,
      this.spacingY,
      this.paddingLeft,
      this.paddingRight,
      this.paddingTop,
      this.paddingBottom,
      this.resizeContainer,
      this.columns,
      this.align,
      node.width,
      node.height,
      node.anchorX,
      node.anchorY,
    ];
    for (const child of node.children) {
      if (child.active && child.isValid)
        list.push(child, child.width, child.height, child.anchorX, child.anchorY);
    }
    return list;
  }

  #row(children: Node[]): void {
    const { node } = this;
    const length = total(children, 'width', this.spacingX);
    if (this.resizeContainer) node.width = Math.max(0, length + this.paddingLeft + this.paddingRight);
    let x =
      node.box.x + this.paddingLeft + this.#shift(node.width - this.paddingLeft - this.paddingRight - length);
    for (const child of children) {
      child.x = x + child.anchorX * child.width;
      x += child.width + this.spacingX;
    }
  }

  #column(children: Node[]): void {
    const { node } = this;
    const length = total(children, 'height', this.spacingY);
    if (this.resizeContainer) node.height = Math.max(0, length + this.paddingTop + this.paddingBottom);
    const free = node.height - this.paddingTop - this.paddingBottom - length;
    let y = node.box.y + node.height - this.paddingTop - this.#shift(free);
    for (const child of children) {
      child.y = y - (1 - child.anchorY) * child.height;
      y -= child.height + this.spacingY;
    }
  }

  #grid(children: Node[]): void {
    const { node } = this;
    const room = node.width - this.paddingLeft - this.paddingRight;
    const rows: Node[][] = [];
    for (const child of children) {
      const row = rows.at(-1);
      const full =
        row &&
        (this.columns ? row.length >= this.columns : total([...row, child], 'width', this.spacingX) > room);
      if (!row || full) rows.push([child]);
      else row.push(child);
    }
    const heights = rows.map((row) => Math.max(...row.map((child) => child.height)));
    const length =
      heights.reduce((sum, height) => sum + height, 0) + Math.max(0, rows.length - 1) * this.spacingY;
    if (this.resizeContainer) node.height = Math.max(0, length + this.paddingTop + this.paddingBottom);
    let y = node.box.y + node.height - this.paddingTop;
    rows.forEach((row, i) => {
      let x = node.box.x + this.paddingLeft + this.#shift(room - total(row, 'width', this.spacingX));
      for (const child of row) {
        child.setPosition(x + child.anchorX * child.width, y - (1 - child.anchorY) * child.height);
        x += child.width + this.spacingX;
      }
      y -= heights[i]! + this.spacingY;
    });
  }

  #shift(free: number): number {
    return this.align === 'start' ? 0 : this.align === 'center' ? free / 2 : free;
  }
}

const total = (nodes: Node[], side: 'width' | 'height', spacing: number): number =>
  nodes.reduce((sum, node) => sum + node[side], 0) + Math.max(0, nodes.length - 1) * spacing;
