import type { Node } from './Node';
import { startQueue, updating } from './updates';

/** Behaviour or content of a node. Hooks run in this order: onLoad, onEnable, start, update …, onDisable, onDestroy. */
export class Component {
  /** At most one per node: adding another returns the existing one. */
  static unique = false;
  /** Higher ones update later; 0 is ordinary. */
  static order = 0;

  #node: Node | null = null;
  #enabled = true;
  #loaded = false;
  #running = false;
  #started = false;
  #valid = true;

  get node(): Node {
    return this.#node!;
  }

  get isValid(): boolean {
    return this.#valid;
  }

  get enabled(): boolean {
    return this.#enabled;
  }

  set enabled(on: boolean) {
    if (on === this.#enabled) return;
    this.#enabled = on;
    if (this.#node?.activeInScene) this.refresh();
  }

  /** True while the hooks `update` and touch handlers may run. */
  get enabledInScene(): boolean {
    return this.#running;
  }

  onLoad(): void {}
  onEnable(): void {}
  start(): void {}
  update(_dt: number): void {}
  onDisable(): void {}
  onDestroy(): void {}

  destroy(): void {
    if (this.#valid) this.#node?.removeComponent(this);
  }

  /** Called by the node only. */
  attach(node: Node): void {
    this.#node = node;
  }

  /** Called by the node only: the component starts or stops running with its node's place in the scene. */
  refresh(): void {
    const live = this.#valid && !!this.#node?.activeInScene;
    if (live && !this.#loaded) {
      this.#loaded = true;
      this.#run('onLoad');
    }
    // `onLoad` may have destroyed or disabled it
    const run = live && this.#valid && this.#enabled && this.#node!.activeInScene;
    if (run === this.#running) return;
    this.#running = run;
    if (run) {
      if (!this.#started && this.start !== Component.prototype.start) startQueue.add(this);
      if (this.update !== Component.prototype.update) updating.add(this);
      this.#run('onEnable');
    } else {
      updating.remove(this);
      this.#run('onDisable');
    }
  }

  /** Called by the frame only. */
  begin(): void {
    if (this.#started || !this.#running) return;
    this.#started = true;
    this.#run('start');
  }

  /** Called by the node only. */
  tearDown(): void {
    if (!this.#valid) return;
    this.#valid = false;
    this.refresh();
    if (this.#loaded) this.#run('onDestroy');
  }

  #run(hook: 'onLoad' | 'onEnable' | 'start' | 'onDisable' | 'onDestroy'): void {
    try {
      this[hook]();
    } catch (error) {
      console.error(`${this.constructor.name}.${hook}:`, error);
    }
  }
}
