import type { Rect } from '../math';
import { Component } from '../scene/Component';
import type { Node } from '../scene/Node';
import { type Arranger, arrangers, Basis } from './arrange';

type Margin = number | null;

/**
 * Keeps its node at an edge of the parent, or between two of them: opposite edges stretch it. Runs when the node appears,
 * when the parent's size or a margin has changed, and immediately in `updateAlignment`; in between the node can be moved
 * freely.
 */
export class Widget extends Component implements Arranger {
  static override unique = true;

  /** Inwards from each edge; negative ones reach beyond it, null leaves the edge alone. */
  left: Margin = null;
  right: Margin = null;
  top: Margin = null;
  bottom: Margin = null;
  /** Offset between the two centres, to the right and upwards. */
  horizontalCenter: Margin = null;
  verticalCenter: Margin = null;
  /** Align to this node instead of the parent. */
  target: Node | null = null;

  readonly #basis = new Basis((into) => this.#list(into));

  /** Parents first, so that each node finds its parent in place. */
  static updateTree(node: Node): void {
    for (const one of [node, ...node.descendants()]) one.getComponent(Widget)?.updateAlignment();
  }

  get isStale(): boolean {
    return this.#basis.hasChanged && !this.#isFlat;
  }

  arrange(): void {
    this.updateAlignment();
  }

  updateAlignment(): void {
    const { node } = this;
    if (!node.parent || !this.enabled || this.#isFlat) return;
    const room = this.#room(node.parent);
    const [width, x] = align(
      node.width,
      node.x,
      node.anchorX,
      room.x,
      room.width,
      this.left,
      this.right,
      this.horizontalCenter,
    );
    const [height, y] = align(
      node.height,
      node.y,
      node.anchorY,
      room.y,
      room.height,
      this.bottom,
      this.top,
      this.verticalCenter,
    );
    node.setContentSize(width, height);
    node.setPosition(x, y);
    this.#basis.keep();
  }

  override onEnable(): void {
    arrangers.add(this);
    if (this.isStale) this.updateAlignment();
  }

  override onDisable(): void {
    arrangers.delete(this);
  }

  /** Below a scale of 0 nothing has a place relative to a node elsewhere. */
  get #isFlat(): boolean {
    const { parent } = this.node;
    return !!this.target && !!parent && !Number.isFinite(this.#room(parent).width);
  }

  #room(parent: Node): Rect {
    return this.target ? parent.worldRectToLocal(this.target.worldBox()) : parent.box;
  }

  #list(into: unknown[]): void {
    if (this.target) into.push(...Object.values(this.target.worldBox()));
    const { parent } = this.node;
    const by = this.target ?? parent;
    into.push(
      parent,
      by,
      by?.width,
      by?.height,
      by?.anchorX,
      by?.anchorY,
      this.left,
      this.right,
      this.top,
      this.bottom,
      this.horizontalCenter,
      this.verticalCenter,
    );
  }
}

/** New length and place on one axis; `low` and `high` are the margins at its two ends. */
const align = (
  length: number,
  place: number,
  anchor: number,
  start: number,
  room: number,
  low: Margin,
  high: Margin,
  middle: Margin,
): [length: number, place: number] => {
  if (low !== null && high !== null) {
    const stretched = Math.max(0, room - low - high);
    return [stretched, start + low + anchor * stretched];
  }
  if (low !== null) return [length, start + low + anchor * length];
  if (high !== null) return [length, start + room - high - (1 - anchor) * length];
  if (middle !== null) return [length, start + room / 2 + middle + (anchor - 0.5) * length];
  return [length, place];
};
