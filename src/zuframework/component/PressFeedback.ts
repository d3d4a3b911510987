import { type Action, call, ease, scaleTo, sequence } from '../../engine/action';
import type { SpriteFrame } from '../../engine/assets/types';
import type { Point } from '../../engine/math';
import type { Node } from '../../engine/scene/Node';
import { Sprite } from '../../engine/ui/Sprite';

const TAG_PRESS = 0x707265;
const DOWN_TIME = 0.08;
const PRESSED_SCALE = 0.95;
/** Released it springs a little too far, and settles. */
const SPRING_TIME = 0.1;
const SPRING_SCALE = 1.03;
const SETTLE_TIME = 0.08;
/** The face of a pressed picture lies lower, by this share of its height; what lies on it goes along. */
const SINK = 0.072;

/** A pressed button shrinks a little and shows its pressed picture; released it springs back. */
export class PressFeedback {
  readonly #node: Node;
  /** The scale to go back to, as long as it is pressed or springs. */
  #rest: Point | null = null;
  #pictures: { sprite: Sprite; ordinary: SpriteFrame | null; pressed: SpriteFrame } | null = null;
  #sunk: { node: Node; from: number; to: number }[] = [];

  constructor(node: Node) {
    this.#node = node;
  }

  down(pressed: SpriteFrame | null): void {
    this.#rest ??= { x: this.#node.scaleX, y: this.#node.scaleY };
    this.#run(this.#scale(DOWN_TIME, PRESSED_SCALE).easing(ease.sineOut()));
    const sprite = this.#node.getComponent(Sprite);
    if (!pressed || !sprite || this.#pictures) return;
    this.#pictures = { sprite, ordinary: sprite.spriteFrame, pressed };
    sprite.spriteFrame = pressed;
    this.#sunk = this.#node.children.map((node) => ({
      node,
      from: node.y,
      to: node.y - SINK * this.#node.height,
    }));
    for (const { node, to } of this.#sunk) node.y = to;
  }

  up(): void {
    if (!this.#rest) return;
    this.#showOrdinary();
    this.#run(
      sequence(
        this.#scale(SPRING_TIME, SPRING_SCALE).easing(ease.sineOut()),
        this.#scale(SETTLE_TIME, 1).easing(ease.sineInOut()),
        call(() => {
          this.#rest = null;
        }),
      ),
    );
  }

  /** At once, for a button that goes away. */
  reset(): void {
    if (!this.#rest) return;
    this.#showOrdinary();
    this.#node.stopActionByTag(TAG_PRESS);
    this.#node.setScale(this.#rest.x, this.#rest.y);
    this.#rest = null;
  }

  #showOrdinary(): void {
    if (!this.#pictures) return;
    const { sprite, ordinary, pressed } = this.#pictures;
    this.#pictures = null;
    // what the game has changed meanwhile stays so
    if (sprite.spriteFrame === pressed) sprite.spriteFrame = ordinary;
    for (const { node, from, to } of this.#sunk) if (node.y === to) node.y = from;
    this.#sunk = [];
  }

  #scale(time: number, factor: number) {
    return scaleTo(time, this.#rest!.x * factor, this.#rest!.y * factor);
  }

  #run(action: Action): void {
    this.#node.stopActionByTag(TAG_PRESS);
    action.tag = TAG_PRESS;
    this.#node.runAction(action);
  }
}
