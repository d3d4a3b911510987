import type { Unchecked } from './unchecked';

declare global {
  /**
   * Every message by its name, with what it carries; `void` is nothing. Whoever sends one adds it there, in just this way:
   * `declare global { interface Messages { MSG_GOLD: { amount: number } } }`.
   */
  interface Messages {}
}

export type MessageName = keyof Messages | Unchecked;
/** What follows the name of a message. */
export type Payloads = {
  [K in MessageName]: K extends keyof Messages
    ? [Messages[K]] extends [void]
      ? []
      : undefined extends Messages[K]
        ? [payload?: Messages[K]]
        : [payload: Messages[K]]
    : [payload?: any];
};

interface Entry {
  fn: (...args: any[]) => void;
  owner: unknown;
  once: boolean;
  removed: boolean;
}

/**
 * Named events with owners. Listeners are called immediately, in order of subscription. A listener removed during a
 * delivery is no longer called; one that is added hears the next event.
 */
export class Emitter<Events extends { [K in keyof Events]: unknown[] } = Record<string, any[]>> {
  #lists = new Map<string, Entry[]>();

  on<K extends keyof Events & string>(type: K, fn: (...args: Events[K]) => void, owner?: unknown): void {
    this.#add(type, fn, owner, false);
  }

  once<K extends keyof Events & string>(type: K, fn: (...args: Events[K]) => void, owner?: unknown): void {
    this.#add(type, fn, owner, true);
  }

  /** Without a function all listeners of the type go (of the owner, when one is given). */
  off<K extends keyof Events & string>(type: K, fn?: (...args: Events[K]) => void, owner?: unknown): void {
    const list = this.#lists.get(type);
    if (!list) return;
    const rest = list.filter((e) => {
      const gone = (!fn || e.fn === fn) && (owner === undefined || e.owner === owner);
      if (gone) e.removed = true;
      return !gone;
    });
    if (rest.length) this.#lists.set(type, rest);
    else this.#lists.delete(type);
  }

  offOwner(owner: unknown): void {
    for (const type of [...this.#lists.keys()]) this.off(type as keyof Events & string, undefined, owner);
  }

  emit<K extends keyof Events & string>(type: K, ...args: Events[K]): void {
    const list = this.#lists.get(type);
    if (!list) return;
    for (const e of [...list]) {
      if (e.removed) continue;
      if (e.once) this.off(type, e.fn, e.owner);
      e.fn.apply(e.owner, args);
    }
  }

  has(type: keyof Events & string): boolean {
    return this.#lists.has(type);
  }

  clear(): void {
    for (const list of this.#lists.values()) for (const e of list) e.removed = true;
    this.#lists.clear();
  }

  #add(type: string, fn: Entry['fn'], owner: unknown, once: boolean): void {
    const entry = { fn, owner, once, removed: false };
    const list = this.#lists.get(type);
    // a new list, so that a delivery under way keeps its own
    this.#lists.set(type, list ? [...list, entry] : [entry]);
  }
}

/** The program-wide event target, over which all named messages travel. */
export const systemEvents = new Emitter<Payloads>();
