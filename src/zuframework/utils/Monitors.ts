import { guard } from '#engine/report';
import { Tools } from './Tools';

type Values = Record<string, unknown>;
type Listener = (value: unknown) => void;

const present = (value: unknown): boolean => value !== null && value !== undefined;
const same = (a: unknown, b: unknown): boolean => a === b || (!present(a) && !present(b));

/** Named values, kept as fields of the container, and the callbacks that wait for them. */
class Monitor {
  readonly container: Values;
  readonly allListeners = new Map<string, Listener[]>();

  constructor(container?: object) {
    this.container = (container ?? this) as Values;
  }

  registerAsyncValue(name: string, value: unknown): void {
    this.container[name] = value;
    // an error in one callback must not keep the others waiting
    for (const listener of [...(this.allListeners.get(name) ?? [])])
      guard(`waiting for ${name}`, () => listener(value));
  }

  unregisterAsyncValue(name: string): void {
    this.registerAsyncValue(name, null);
  }

  /** `done` runs once, at the first value that passes: the present one, or one registered later. */
  protected wait(name: string, test: (value: unknown) => boolean, done: Listener): void {
    if (test(this.container[name])) {
      done(this.container[name]);
      return;
    }
    const list = this.allListeners.get(name) ?? [];
    this.allListeners.set(name, list);
    const listener: Listener = (value) => {
      const at = list.indexOf(listener);
      if (at < 0 || !test(value)) return;
      list.splice(at, 1);
      done(value);
    };
    list.push(listener);
  }
}

/** Answers waits with promises, a moment after the value has matched. */
export class AsyncMonitor extends Monitor {
  getAsyncValue<T>(name: string): Promise<T> {
    return new Promise((resolve) => {
      this.wait(name, present, (value) => Tools.triggerPromiseResolve(resolve, value as T));
    });
  }

  monitorAsyncValue(name: string, value: unknown): Promise<true> {
    const test =
      typeof value === 'function' ? (value as (v: unknown) => boolean) : (v: unknown) => same(v, value);
    return new Promise((resolve) => {
      this.wait(name, test, () => Tools.triggerPromiseResolve(resolve, true as const));
    });
  }

  monitorAsyncValueExists(name: string): Promise<true> {
    return this.monitorAsyncValue(name, present);
  }
}

/** Answers waits with callbacks, inside the call that makes the value match. */
export class SyncMonitor extends Monitor {
  getCurrentAsyncValue<T>(name: string): T | null {
    return (this.container[name] as T) ?? null;
  }

  monitorAsyncValue(name: string, value: unknown, callback: () => void): void {
    this.wait(
      name,
      (v) => same(v, value),
      () => callback(),
    );
  }

  monitorAsyncValueExists(name: string, callback: () => void): void {
    this.wait(name, present, () => callback());
  }
}
