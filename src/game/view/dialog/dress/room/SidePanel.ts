/*
 * Slides a node between two x positions and fades it, each with an optional callback at the end.
 * Slides and fades carry different tags, so one can be replaced without stopping the other.
 */
import { call, fadeTo, moveTo, sequence } from '#engine/action';
import type { Node } from '#engine/scene/Node';

const TAG_SLIDE = 1;
const TAG_FADE = 2;
const SLIDE_TIME = 0.2;
const FADE_TIME = 0.1;
const DIMMED = 100;

/** A panel that waits beyond the edge of the screen until it is its turn. */
export class SidePanel {
  readonly homeX: number;
  readonly awayX: number;

  /** The prefab has the panel at its home; `holder` marks where it hides. */
  constructor(
    readonly node: Node,
    holder: Node,
  ) {
    // Has to be read before the node is moved below, or home and hiding place would be the same.
    this.homeX = node.x;
    this.awayX = holder.x;
    node.x = this.awayX;
  }

  get isMoving(): boolean {
    return !!this.node.getActionByTag(TAG_SLIDE);
  }

  get isHome(): boolean {
    // True at the exact home position alone, so a panel still on its way doesn't count.
    return this.node.x === this.homeX;
  }

  slideIn(onDone?: () => void): void {
    this.#slide(this.homeX, onDone);
  }

  slideOut(onDone?: () => void): void {
    this.#slide(this.awayX, onDone);
  }

  dim(): void {
    this.#fade(DIMMED);
  }

  brighten(onDone: () => void): void {
    this.#fade(255, onDone);
  }

  #slide(x: number, onDone?: () => void): void {
    const { node } = this;
    // A slide that is cut short never calls its `onDone`, because that call is the last step of
    // the stopped sequence.
    node.stopActionByTag(TAG_SLIDE);
    const slide = sequence(
      moveTo(SLIDE_TIME, { x, y: node.y }),
      call(() => onDone?.()),
    );
    slide.tag = TAG_SLIDE;
    node.runAction(slide);
  }

  #fade(opacity: number, onDone?: () => void): void {
    const { node } = this;
    node.stopActionByTag(TAG_FADE);
    const fade = sequence(
      fadeTo(FADE_TIME, opacity),
      call(() => onDone?.()),
    );
    fade.tag = TAG_FADE;
    node.runAction(fade);
  }
}
