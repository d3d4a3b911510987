/*
 * Builds actions out of others: function calls that take no time, chains, simultaneous runs and
 * repetitions. A group hands the seconds of a frame to its members, and a member answers with the
 * time it left unused, or -1 while it still runs; that remainder decides what else happens within
 * the same frame. Groups begin their members themselves, so `begin` has to come before `step`. A
 * called function may stop the group or destroy the node, which is why `over` is checked after a
 * member's step.
 */
import { guard } from '../report';
import type { Node } from '../scene/Node';
import { isLeaving } from '../scene/teardown';
import { type Action, NO_TAG } from './types';

/** Calls a function; takes no time. */
class Instant implements Action {
  tag = NO_TAG;
  readonly duration = 0;
  #fn: (node: Node) => void;
  #node: Node | null = null;

  constructor(fn: (node: Node) => void) {
    this.#fn = fn;
  }

  begin(node: Node): void {
    this.#node = node;
  }

  step(dt: number): number {
    // After `stop` there is no node, so a call still pending is dropped. dt comes back whole, as
    // no time was used.
    const node = this.#node;
    if (node) guard(`action on ${node.name}`, () => this.#fn(node));
    return dt;
  }

  stop(): void {
    this.#node = null;
  }

  clone(): Instant {
    const copy = new Instant(this.#fn);
    copy.tag = this.tag;
    return copy;
  }
}

/** An action made of others. It goes no further once one of them has stopped it or destroyed the node. */
abstract class Group implements Action {
  tag = NO_TAG;
  protected node: Node | null = null;

  constructor(protected readonly members: readonly Action[]) {}

  abstract readonly duration: number;
  abstract step(dt: number): number;
  abstract clone(): Action;

  begin(node: Node): void {
    this.node = node;
  }

  stop(): void {
    this.node = null;
    for (const member of this.members) member.stop();
  }

  protected get over(): boolean {
    return !this.node || isLeaving(this.node);
  }
}

class Sequence extends Group {
  #at = 0;

  get duration(): number {
    return this.members.reduce((sum, a) => sum + a.duration, 0);
  }

  override begin(node: Node): void {
    super.begin(node);
    this.#at = 0;
    this.members[0]?.begin(node);
  }

  /**
   * With delays of 0.1 and 0.2 and a dt of 0.25, the first returns about 0.15, the second begins,
   * steps by that and returns -1. An empty sequence returns dt whole.
   */
  step(dt: number): number {
    let left = dt;
    while (this.#at < this.members.length) {
      left = this.members[this.#at]!.step(left);
      // Has to come before the next `begin`: once the group is stopped, `node` is null.
      if (left < 0 || this.over) return -1;
      this.#at++;
      this.members[this.#at]?.begin(this.node!);
    }
    return left;
  }

  /**
   * Members carry the state of their run, so a copy needs members of its own.
   */
  clone(): Sequence {
    const copy = new Sequence(this.members.map((a) => a.clone()));
    copy.tag = this.tag;
    return copy;
  }
}

class Parallel extends Group {
  #running: Action[] = [];

  get duration(): number {
    // The leading 0 is for an empty group: Math.max of nothing is -Infinity.
    return Math.max(0, ...this.members.map((a) => a.duration));
  }

  override begin(node: Node): void {
    super.begin(node);
    this.#running = [...this.members];
    for (const member of this.members) member.begin(node);
  }

  /**
   * Members get the full dt, and the smallest remainder counts: 0.3 and 0.1 left over give 0.1.
   * Those that ended in earlier steps are off the list and have no say in it.
   */
  step(dt: number): number {
    let left = dt;
    const running: Action[] = [];
    for (const member of this.#running) {
      const rest = member.step(dt);
      if (this.over) return -1;
      if (rest < 0) running.push(member);
      else left = Math.min(left, rest);
    }
    this.#running = running;
    return running.length ? -1 : left;
  }

  clone(): Parallel {
    const copy = new Parallel(this.members.map((a) => a.clone()));
    copy.tag = this.tag;
    return copy;
  }
}

class Repeat extends Group {
  #times: number;
  #done = 0;

  constructor(action: Action, times: number) {
    super([action]);
    this.#times = times;
  }

  get duration(): number {
    // Zero rounds of an endless action would be Infinity * 0, which is NaN.
    return this.#times === 0 ? 0 : this.members[0]!.duration * this.#times;
  }

  override begin(node: Node): void {
    super.begin(node);
    this.#done = 0;
    this.members[0]!.begin(node);
  }

  /**
   * An action of 0.4 seconds, repeated twice and stepped by 1, leaves about 0.6, begins anew,
   * leaves 0.2 and returns that.
   */
  step(dt: number): number {
    let left = dt;
    while (this.#done < this.#times) {
      const before = left;
      left = this.members[0]!.step(left);
      if (left < 0 || this.over) return -1;
      this.#done++;
      if (this.#done < this.#times) this.members[0]!.begin(this.node!);
      // without this, something that takes no time would be repeated for ever within one frame
      if (left === before && this.#times === Infinity) return -1;
    }
    return left;
  }

  clone(): Repeat {
    const copy = new Repeat(this.members[0]!.clone(), this.#times);
    copy.tag = this.tag;
    return copy;
  }
}

/** An error in the function is logged, and the actions after it go on. */
export const call = (fn: (node: Node) => void): Action => new Instant(fn);

/** One after another; time left over is passed on to the next one. */
export const sequence = (...actions: Action[]): Action => new Sequence(actions);

/** All at once; ends with the longest. */
export const parallel = (...actions: Action[]): Action => new Parallel(actions);

export const repeat = (action: Action, times: number): Action => new Repeat(action, times);

/**
 * `#done` never reaches Infinity, so no end is reported and what follows in a sequence doesn't
 * begin.
 */
export const repeatForever = (action: Action): Action => new Repeat(action, Infinity);

export const hide = (): Action => call((node) => (node.active = false));

/** Destroys the node. */
export const removeSelf = (): Action => call((node) => node.destroy());
