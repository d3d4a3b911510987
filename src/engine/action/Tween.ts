import { ALMOST } from '../loop';
import type { Node } from '../scene/Node';
import type { Ease } from './ease';
import { type Action, NO_TAG } from './types';

/** Applies the change up to a share of 0 to 1; the last call gets exactly 1. */
export type Mover = (t: number) => void;

/**
 * An action that changes something over a given time. `start` reads the node's current state and returns the function
 * that changes it.
 */
export class Tween implements Action {
  tag = NO_TAG;
  readonly duration: number;
  #start: (node: Node) => Mover;
  #move: Mover | null = null;
  #ease: Ease | null = null;
  #passed = 0;

  constructor(duration: number, start: (node: Node) => Mover) {
    this.duration = Math.max(0, duration);
    this.#start = start;
  }

  easing(way: Ease): this {
    this.#ease = way;
    return this;
  }

  begin(node: Node): void {
    this.#passed = 0;
    this.#move = this.#start(node);
  }

  step(dt: number): number {
    this.#passed += dt;
    const left = this.#passed - this.duration;
    if (left >= -ALMOST) {
      this.#move?.(1);
      return Math.max(0, left);
    }
    const t = this.#passed / this.duration;
    this.#move?.(this.#ease ? this.#ease(t) : t);
    return -1;
  }

  stop(): void {
    this.#move = null;
  }

  clone(): Tween {
    const copy = new Tween(this.duration, this.#start);
    copy.tag = this.tag;
    copy.#ease = this.#ease;
    return copy;
  }
}

export const mix = (from: number, to: number, t: number): number => (t === 1 ? to : from + (to - from) * t);
