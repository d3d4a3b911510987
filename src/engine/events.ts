type Listener = (...args: any[]) => void;

interface Entry {
  fn: Listener;
  owner: unknown;
  once: boolean;
  removed: boolean;
}

/**
 * Named events with owners. Listeners are called immediately, in order of subscription. A listener removed during a
 * delivery is no longer called; one that is added hears the next event.
 */
export class Emitter {
  #lists = new Map<string, Entry[]>();

  on(type: string, fn: Listener, owner?: unknown): void {
    this.#add(type, fn, owner, false);
  }

  once(type: string, fn: Listener, owner?: unknown): void {
    this.#add(type, fn, owner, true);
  }

  /** Without a function all listeners of the type go (of the owner, when one is given). */
  off(type: string, fn?: Listener, owner?: unknown): void {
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
    for (const type of [...this.#lists.keys()]) this.off(type, undefined, owner);
  }

  emit(type: string, ...args: unknown[]): void {
    const list = this.#lists.get(type);
    if (!list) return;
    for (const e of [...list]) {
      if (e.removed) continue;
      if (e.once) this.off(type, e.fn, e.owner);
      e.fn.apply(e.owner, args);
    }
  }

  has(type: string): boolean {
    return this.#lists.has(type);
  }

  clear(): void {
    for (const list of this.#lists.values()) for (const e of list) e.removed = true;
    this.#lists.clear();
  }

  #add(type: string, fn: Listener, owner: unknown, once: boolean): void {
    const entry = { fn, owner, once, removed: false };
    const list = this.#lists.get(type);
    // a new list, so that a delivery under way keeps its own
    this.#lists.set(type, list ? [...list, entry] : [entry]);
  }
}

/** The program-wide event target, over which all named messages travel. */
export const systemEvents = new Emitter();
