// Adds what the oldest browsers lack. Only the build for them has this, before the program.
import 'core-js/proposals/accessible-object-hasownproperty';
import 'core-js/proposals/array-find-from-last';
import 'core-js/proposals/promise-any';
import 'core-js/proposals/relative-indexing-method';
import 'core-js/proposals/string-replace-all-stage-4';
import 'core-js/stable/structured-clone';

/** A weak reference may lose its object at any time, so one that never has it will do. */
class Empty {
  deref(): void {}
  register(): void {}
  unregister(): void {}
}
const page = globalThis as Record<string, unknown>;
page.WeakRef ??= Empty;
page.FinalizationRegistry ??= Empty;

declare global {
  /** Newer than `lib` in tsconfig.json. Every browser has these, or gets them here. */
  interface Array<T> {
    findLast<S extends T>(isIt: (value: T, index: number, array: T[]) => value is S): S | undefined;
    findLast(isIt: (value: T, index: number, array: T[]) => unknown): T | undefined;
    findLastIndex(isIt: (value: T, index: number, array: T[]) => unknown): number;
  }
}
