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

  readonly #basis = new Basis(() => this.#list());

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
    const across = align(
      { length: node.width, place: node.x, anchor: node.anchorX },
      { start: room.x, length: room.width },
      { low: this.left, high: this.right, middle: this.horizontalCenter },
    );
    const upwards = align(
      { length: node.height, place: node.y, anchor: node.anchorY },
      { start: room.y, length: room.height },
      { low: this.bottom, high: this.top, middle: this.verticalCenter },
    );
    node.setContentSize(across.length, upwards.length);
    node.setPosition(across.place, upwards.place);
    this.#basis.keep();
  }

  override onEnable(): void {
    arrangers.add(this);
    if (this.isStale) this.updateAlignment();
  }

  override onDisable(): void {
    arrangers.delete(this);
  }

  /** Inside a parent that is scaled to 0 there is no place that would lie at the edge of a target elsewhere. */
  get #isFlat(): boolean {
    const { parent } = this.node;
    return !!this.target && !!parent && !Number.isFinite(this.#room(parent).width);
  }

  #room(parent: Node): Rect {
    return this.target ? parent.worldRectToLocal(this.target.worldBox()) : parent.box;
  }

  #list(): unknown[] {
    const { parent } = this.node;
    const by = this.target ?? parent;
    const list = [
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
    ];
    return this.target ? [...list, ...Object.values(this.target.worldBox())] : list;
  }
}

/** New length and place on one axis; `low` and `high` are the margins at its two ends. */
const align = (
  { length, place, anchor }: { length: number; place: number; anchor: number },
  room: { start: number; length: number },
  { low, high, middle }: Record<'low' | 'high' | 'middle', Margin>,
): { length: number; place: number } => {
  const end = room.start + room.length;
  if (low !== null && high !== null) {
    const stretched = Math.max(0, room.length - low - high);
    return { length: stretched, place: room.start + low + anchor * stretched };
  }
  if (low !== null) return { length, place: room.start + low + anchor * length };
  if (high !== null) return { length, place: end - high - (1 - anchor) * length };
  if (middle !== null)
    return { length, place: room.start + room.length / 2 + middle + (anchor - 0.5) * length };
  return { length, place };
};
