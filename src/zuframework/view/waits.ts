/*
 * Rewrites methods on the prototypes in place, so that a call made before the view's resource has
 * loaded is handed with its arguments to `waitResourceLoaded` and returns undefined at once.
 */
import type { ViewBase } from './ViewBase';

type ViewClass = { waits: readonly string[]; prototype: ViewBase; name: string };
type Method = (this: ViewBase, ...args: unknown[]) => unknown;

const prepared = new Set<ViewClass>();

/** Wraps the methods that a class and its bases list in `static waits`, once for each class. */
export const holdBackMarkedMethods = (type: ViewClass): void => {
  for (let c = type; 'waits' in c && !prepared.has(c); c = Object.getPrototypeOf(c)) {
    prepared.add(c);
    // A class that merely inherits `waits` is skipped, or its base's methods would be wrapped a
    // second time on its own prototype.
    if (!Object.hasOwn(c, 'waits')) continue;
    const methods = c.prototype as unknown as Record<string, Method>;
    for (const name of c.waits) {
      const method = methods[name];
      if (typeof method !== 'function') throw new Error(`${c.name} has no method ${name} that could wait`);
      methods[name] = function (...args) {
        if (this.isResourceLoaded()) return method.apply(this, args);
        this.waitResourceLoaded(() => method.apply(this, args));
        return undefined;
      };
    }
  }
};
