import { Component } from '../../engine/scene/Component';
import type { Node } from '../../engine/scene/Node';
import { isLeaving } from '../../engine/scene/teardown';
import { clock } from '../../engine/time/clock';
import { messageOf } from './messageOf';

/** Lives on the node that a timer is bound to, as long as the timer runs. */
class TimerBinding extends Component {
  timer!: Timer;

  override onLoad(): void {
    if (!this.timer.isRunning()) this.timer.start();
  }

  override onDestroy(): void {
    this.timer.stop();
  }
}

/** Calls back every `span` seconds, `repeatCount` times or until stopped (-1). */
export class Timer {
  #interval: number | null = null;
  #count = 0;
  #node: Node | null = null;
  #binding: TimerBinding | null = null;

  constructor(
    readonly span: number,
    readonly repeatCount: number,
    readonly callback?: ((timer: Timer) => void) | null,
  ) {}

  static callLater(span: number, callback: (timer: Timer) => void, node?: Node | null): Timer {
    const timer = new Timer(span, 1, callback);
    return node ? timer.startAndBindToNode(node) : timer.start();
  }

  /** With a node the loop ends with it; with true, or nothing, it runs until stopped. */
  static callLoop(span: number, callback: (timer: Timer) => void, node?: Node | boolean | null): Timer {
    const timer = new Timer(span, -1, callback);
    return node && typeof node === 'object' ? timer.startAndBindToNode(node) : timer.start();
  }

  /** Seconds since the epoch, with fraction. */
  static get now(): number {
    return clock.now() / 1000;
  }

  /** Calls made since the last start. */
  get count(): number {
    return this.#count;
  }

  /** From the beginning. A timer that was bound stays so: after the end of its node it never runs again. */
  start(): this {
    this.#halt();
    if (!this.callback || this.#isOrphan()) return this;
    this.#count = 0;
    this.#interval = clock.setInterval(() => this.#step(), this.span * 1000);
    this.#bind();
    return this;
  }

  stop(): this {
    this.#halt();
    const binding = this.#binding;
    this.#binding = null;
    binding?.destroy();
    return this;
  }

  isRunning(): boolean {
    return this.#interval !== null;
  }

  /** Starts as soon as the node stands in the scene, and stops when it is destroyed. */
  startAndBindToNode(node: Node): this {
    this.stop();
    this.#node = node;
    this.#bind();
    return this;
  }

  #bind(): void {
    if (!this.#node || this.#binding) return;
    this.#node.addComponent(TimerBinding, (binding) => {
      binding.timer = this;
      this.#binding = binding;
    });
  }

  #isOrphan(): boolean {
    return !!this.#node && isLeaving(this.#node);
  }

  #halt(): void {
    if (this.#interval !== null) clock.clearInterval(this.#interval);
    this.#interval = null;
  }

  #step(): void {
    // the node is destroyed, but its frame has not ended
    if (this.#isOrphan()) {
      this.stop();
      return;
    }
    this.#count++;
    try {
      this.callback!(this);
    } catch (error) {
      console.error('Timer callback has error!', messageOf(error), error);
    }
    if (this.repeatCount >= 0 && this.#count >= this.repeatCount) this.stop();
  }
}
