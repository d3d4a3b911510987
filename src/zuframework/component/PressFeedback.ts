import { ease, scaleTo } from '../../engine/action';
import type { SpriteFrame } from '../../engine/assets/types';
import type { Node } from '../../engine/scene/Node';
import { Sprite } from '../../engine/ui/Sprite';

const TAG_PRESS = 0x707265;
const DOWN_TIME = 0.08;
const UP_TIME = 0.18;
const PRESSED_SCALE = 0.95;

/** A pressed button shrinks a little and shows its pressed picture; released it springs back. */
export class PressFeedback {
  #node: Node;
  #rest: { x: number; y: number } | null = null;
  #ordinary: SpriteFrame | null = null;

  constructor(node: Node) {
    this.#node = node;
  }

  down(pressed: SpriteFrame | null): void {
    const node = this.#node;
    // pressed again while springing back: its rest is the old one
    if (!node.getActionByTag(TAG_PRESS) || !this.#rest) this.#rest = { x: node.scaleX, y: node.scaleY };
    this.#scale(PRESSED_SCALE, DOWN_TIME);
    const sprite = pressed && node.getComponent(Sprite);
    if (sprite && !this.#ordinary) {
      this.#ordinary = sprite.spriteFrame;
      sprite.spriteFrame = pressed;
    }
  }

  up(): void {
    this.#scale(1, UP_TIME);
    const sprite = this.#ordinary && this.#node.getComponent(Sprite);
    if (sprite) sprite.spriteFrame = this.#ordinary;
    this.#ordinary = null;
  }

  /** For a button that goes away while pressed. */
  reset(): void {
    if (!this.#rest) return;
    this.#node.stopActionByTag(TAG_PRESS);
    this.#node.setScale(this.#rest.x, this.#rest.y);
    this.#rest = null;
    this.up();
    this.#node.stopActionByTag(TAG_PRESS);
  }

  #scale(factor: number, time: number): void {
    const rest = this.#rest;
    if (!rest) return;
    this.#node.stopActionByTag(TAG_PRESS);
    const action = scaleTo(time, rest.x * factor, rest.y * factor).easing(
      factor === 1 ? ease.backOut() : ease.sineOut(),
    );
    action.tag = TAG_PRESS;
    this.#node.runAction(action);
  }
}
