import { type Action, actionFloat, ease, sequence } from '#engine/action';
import type { SpriteFrame } from '#engine/assets/types';
import { onPhase } from '#engine/loop';
import type { Node } from '#engine/scene/Node';
import { Sprite } from '#engine/ui/Sprite';

const DOWN_TIME = 0.08;
const PRESSED_SCALE = 0.95;
/** Released, it grows a little too large, then settles. */
const SPRING_TIME = 0.1;
const SPRING_SCALE = 1.03;
const SETTLE_TIME = 0.08;
/** In its pressed picture a button's face lies lower by this share of its height. What lies on it sinks as far. */
const SINK = 0.072;

/** Buttons that are moving down or up. Not by actions of their nodes, which the game may stop. */
const moving = new Map<Node, Action>();

onPhase('actions', (dt) => {
  for (const [node, movement] of moving) if (movement.step(dt) >= 0) moving.delete(node);
});

/** Changes the picture without giving up the one that the sprite may still be loading. */
const swap = (sprite: Sprite, frame: SpriteFrame | null): void => {
  const url = sprite._sprite_frame_url;
  sprite.spriteFrame = frame;
  sprite._sprite_frame_url = url;
};

/** A pressed button shrinks a little and shows its pressed picture; released it springs back. */
export class PressFeedback {
  readonly #node: Node;
  #isDown = false;
  #pictures: { sprite: Sprite; ordinary: SpriteFrame | null; pressed: SpriteFrame } | null = null;
  #sunk: Node[] = [];

  constructor(node: Node) {
    this.#node = node;
  }

  down(pressed: SpriteFrame | null): void {
    const node = this.#node;
    this.#isDown = true;
    this.#run(this.#scale(DOWN_TIME, node.pressScale, PRESSED_SCALE).easing(ease.sineOut()));
    const sprite = node.getComponent(Sprite);
    if (!pressed || !sprite || this.#pictures) return;
    this.#pictures = { sprite, ordinary: sprite.spriteFrame, pressed };
    swap(sprite, pressed);
    this.#sunk = [...node.children];
    for (const child of this.#sunk) child.pressDrop = SINK * node.height;
  }

  up(): void {
    if (!this.#isDown) return;
    this.#showOrdinary();
    this.#run(
      sequence(
        this.#scale(SPRING_TIME, this.#node.pressScale, SPRING_SCALE).easing(ease.sineOut()),
        this.#scale(SETTLE_TIME, SPRING_SCALE, 1).easing(ease.sineInOut()),
      ),
    );
  }

  /** At once, for a button that goes away. */
  reset(): void {
    this.#showOrdinary();
    moving.delete(this.#node);
    this.#node.pressScale = 1;
  }

  #showOrdinary(): void {
    this.#isDown = false;
    if (!this.#pictures) return;
    const { sprite, ordinary, pressed } = this.#pictures;
    this.#pictures = null;
    // what the game has changed meanwhile stays so
    if (sprite.spriteFrame === pressed) swap(sprite, ordinary);
    for (const child of this.#sunk) child.pressDrop = 0;
    this.#sunk = [];
  }

  #scale(time: number, from: number, to: number) {
    return actionFloat(time, from, to, (scale) => (this.#node.pressScale = scale));
  }

  #run(movement: Action): void {
    moving.set(this.#node, movement);
    movement.begin(this.#node);
  }
}
