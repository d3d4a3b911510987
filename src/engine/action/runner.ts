import { onPhase } from '../loop';
import type { Node } from '../scene/Node';
import { isLeaving } from '../scene/teardown';
import type { Action } from './types';

interface Entry {
  node: Node;
  action: Action;
  paused: boolean;
  over: boolean;
  /** Whether it has yet to make its first step. */
  fresh: boolean;
  /** Whether it is in the list that is stepped each frame. */
  listed: boolean;
}

/** An action started in a slow frame, such as one that built a dialog, still begins smoothly. */
const LONGEST_FIRST_STEP = 1 / 60;

/** All running actions, stepped in the order they were started. Those of nodes outside the scene wait. */
class Runner {
  #list: Entry[] = [];
  #byNode = new WeakMap<Node, Entry[]>();

  run(node: Node, action: Action): void {
    const all = this.#of(node);
    if (all.some((e) => e.action === action))
      throw new Error(`${node.name}: this action runs already, clone it`);
    const entry = { node, action, paused: false, over: false, fresh: true, listed: false };
    this.#byNode.set(node, [...all, entry]);
    if (node.activeInScene) this.#enlist(entry);
    action.begin(node);
  }

  stopAll(node: Node): void {
    this.#end(node, () => true);
  }

  stopByTag(node: Node, tag: number): void {
    this.#end(node, (e) => e.action.tag === tag);
  }

  byTag(node: Node, tag: number): Action | null {
    return this.#of(node).find((e) => e.action.tag === tag)?.action ?? null;
  }

  count(node: Node): number {
    return this.#of(node).length;
  }

  /** Pauses the current actions only; later ones run. */
  pause(node: Node): void {
    for (const e of this.#of(node)) e.paused = true;
  }

  resume(node: Node): void {
    for (const e of this.#of(node)) e.paused = false;
  }

  /** Called by the node when it enters the scene. */
  wake(node: Node): void {
    for (const e of this.#of(node)) if (!e.listed) this.#enlist(e);
  }

  step(dt: number): void {
    const list = this.#list;
    const end = list.length;
    let kept = 0;
    for (let i = 0; i < end; i++) {
      const entry = list[i]!;
      if (!entry.over && !entry.node.activeInScene) entry.listed = false;
      else if (!entry.over) this.#advance(entry, dt);
      if (!entry.over && entry.listed) list[kept++] = entry;
    }
    // actions started during this step begin with the next one
    list.splice(kept, end - kept);
  }

  /** Stops everything. */
  clear(): void {
    for (const e of this.#list) this.stopAll(e.node);
    this.#list = [];
  }

  #of(node: Node): Entry[] {
    return this.#byNode.get(node) ?? [];
  }

  #enlist(entry: Entry): void {
    entry.listed = true;
    this.#list.push(entry);
  }

  #advance(entry: Entry, dt: number): void {
    if (entry.paused || isLeaving(entry.node)) return;
    const span = entry.fresh ? Math.min(dt, LONGEST_FIRST_STEP) : dt;
    entry.fresh = false;
    let ended = true;
    try {
      ended = entry.action.step(span) >= 0;
    } catch (error) {
      console.error(`action on ${entry.node.name}:`, error);
    }
    if (ended) this.#end(entry.node, (e) => e === entry);
  }

  #end(node: Node, which: (e: Entry) => boolean): void {
    const all = this.#of(node);
    const gone = all.filter(which);
    if (!gone.length) return;
    const rest = all.filter((e) => !gone.includes(e));
    if (rest.length) this.#byNode.set(node, rest);
    else this.#byNode.delete(node);
    for (const e of gone) {
      e.over = true;
      e.action.stop();
    }
  }
}

export const runner = new Runner();

onPhase('actions', (dt) => runner.step(dt));
