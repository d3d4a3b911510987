import { onPhase } from '../loop';
import type { Component } from './Component';
import { isLeaving } from './teardown';

const orderOf = (c: Component): number => (c.constructor as typeof Component).order;

/** The components with an `update`, in execution order. Joining or leaving during a frame takes effect immediately. */
class UpdateList {
  #list: (Component | null)[] = [];
  #places = new Map<Component, number>();
  #sorted = true;
  #highest = -Infinity;
  #holes = 0;

  add(c: Component): void {
    if (this.#places.has(c)) return;
    this.#places.set(c, this.#list.length);
    this.#list.push(c);
    // an ordinary component that joins after a late one belongs before it
    if (orderOf(c) < this.#highest) this.#sorted = false;
    else this.#highest = orderOf(c);
  }

  remove(c: Component): void {
    const at = this.#places.get(c);
    if (at === undefined) return;
    this.#places.delete(c);
    this.#list[at] = null;
    this.#holes++;
  }

  run(dt: number): void {
    this.#tidy();
    const end = this.#list.length;
    for (let i = 0; i < end; i++) {
      const c = this.#list[i];
      if (!c || isLeaving(c.node)) continue;
      try {
        c.update(dt);
      } catch (error) {
        console.error(`${c.constructor.name}.update:`, error);
      }
    }
  }

  #tidy(): void {
    if (this.#sorted && !this.#holes) return;
    const list = this.#list.filter((c) => c !== null);
    list.sort((a, b) => orderOf(a) - orderOf(b));
    this.#list = list;
    this.#places = new Map(list.map((c, i) => [c, i]));
    this.#holes = 0;
    this.#sorted = true;
    this.#highest = list.length ? orderOf(list[list.length - 1]!) : -Infinity;
  }
}

export const updating = new UpdateList();
export const startQueue = new Set<Component>();

onPhase('update', (dt) => {
  // a start may add components that start in the same frame
  for (const c of startQueue) {
    startQueue.delete(c);
    if (!isLeaving(c.node)) c.begin();
  }
  updating.run(dt);
});
