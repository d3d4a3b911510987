import { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { isLeaving } from '#engine/scene/teardown';
import { clock } from '#engine/time/clock';
import { Interval } from '#engine/time/Interval';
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

/** An interval that can be bound to a node. */
export class Timer extends Interval<Timer> {
  #node: Node | null = null;
  #binding: TimerBinding | null = null;

  static callLater(span: number, callback: (timer: Timer) => void, node?: Node | null): Timer {
    const timer = new Timer(span, 1, callback);
    return node ? timer.startAndBindToNode(node) : timer.start();
  }

  /** Given a node, the loop ends with that node; otherwise it runs until it is stopped. */
  static callLoop(span: number, callback: (timer: Timer) => void, node?: Node | boolean | null): Timer {
    const timer = new Timer(span, -1, callback);
    return node && typeof node === 'object' ? timer.startAndBindToNode(node) : timer.start();
  }

  /** Seconds since the epoch, with fraction. */
  static get now(): number {
    return clock.now() / 1000;
  }

  /** A timer that was bound stays so: after the end of its node it never runs again. */
  override start(): this {
    if (this.#isOrphan()) {
      this.halt();
      return this;
    }
    super.start();
    if (this.isRunning()) this.#bind();
    return this;
  }

  override stop(): this {
    this.halt();
    const binding = this.#binding;
    this.#binding = null;
    binding?.destroy();
    return this;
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

  /** Its node has been destroyed. */
  #isOrphan(): boolean {
    return !!this.#node && isLeaving(this.#node);
  }

  protected override tick(): void {
    // destroyed nodes are taken down, and their timers stopped, only at the end of the frame
    if (this.#isOrphan()) this.stop();
    else super.tick();
  }

  protected complain(error: unknown): void {
    console.error('Timer callback has error!', messageOf(error), error);
  }
}
