import { onReset } from '#engine/boot/reset';
import type { MessageName, Payloads } from '#engine/events';
import { guard } from '#engine/report';
import { Node } from '#engine/scene/Node';
import { isLeaving } from '#engine/scene/teardown';
import { type Listeners, MsgHandler } from '../manager/MsgHandler';
import { ports } from '../ports';
import { LifeCycleMonitor } from '../utils/LifeCycleMonitor';
import { SyncMonitor } from '../utils/Monitors';
import { Timer } from '../utils/Timer';
import { Tools } from '../utils/Tools';
import { type BindingConfig, bindPrefab } from './binding';
import type { Context } from './Context';
import { holdBackMarkedMethods } from './waits';

/** Seconds after the first failure; each further one doubles them. */
const RETRY_TIME = 0.3;
const LONGEST_RETRY_TIME = 10;

/**
 * A screen element with a class of its own: built with one context, loads its prefab by name, binds the prefab's named
 * nodes to its fields, has its own messages and values that others may wait for.
 */
export class ViewBase extends Node {
  static GLOBAL_CUSTOM_UUID = 1;
  /** Methods that wait for the prefab: called earlier, they run right after `onResourceLoaded`. */
  static waits: readonly string[] = [];

  context: Context;
  nodeResource: Node | null = null;
  timeOfOnLoaded = 0;
  loadResoutceFaildNum = 0;

  #uuid = ++ViewBase.GLOBAL_CUSTOM_UUID;
  #messages = new MsgHandler();
  #values = new SyncMonitor(this);

  constructor(context?: Context | null) {
    super();
    holdBackMarkedMethods(new.target);
    this.context = context ?? {};
    this.addComponent(LifeCycleMonitor, (life) => {
      life.setOnLoadCallback(() => this.onLoad());
      life.setStartCallback(() => this.start());
      life.setUpdateCallback((dt) => this.update(dt));
    });
  }

  /** A new view with its own context; `new` takes no more of it than what all views know. */
  static with<V extends ViewBase>(this: new (context: V['context']) => V, context: V['context']): V {
    return new this(context);
  }

  // ---- what subclasses override ----

  onLoad(): void {
    this.timeOfOnLoaded = Tools.time();
    this.startProcMsg();
    this.#loadResource();
  }

  onResourceLoaded(): void {}
  /** The prefab does not exist or `onResourceLoaded` has failed, so the view stays empty or half built for good. */
  onResourceMissing(): void {}
  start(): void {}
  update(_dt: number): void {}

  onDestroy(): void {
    this.stopProcMsg();
  }

  /** Below "view/"; empty: the view is its own resource. */
  _getResourceName(): string {
    return '';
  }

  _getResourceBindingConfig(): BindingConfig {
    return {};
  }

  isLoadingFinished(): boolean {
    return this.isResourceLoaded();
  }

  waitLoadingFinished(callback: () => void): void {
    this.waitResourceLoaded(callback);
  }

  // ---- what everybody uses ----

  getNodeCustomUuid(): number {
    return this.#uuid;
  }

  getViewLoadedTime(): number {
    return this.timeOfOnLoaded;
  }

  getViewDisplayedTime(): number {
    return this.timeOfOnLoaded && Tools.time() - this.timeOfOnLoaded;
  }

  isResourceLoaded(): boolean {
    return !!this.nodeResource?.isValid;
  }

  waitResourceLoaded(callback: () => void): void {
    this.monitorAsyncValueExists('nodeResource', callback);
  }

  registerListeners(listeners: Listeners): void {
    this.#messages.registerListeners(listeners, this);
  }

  startProcMsg(): void {
    this.#messages.startProcMsg();
  }

  stopProcMsg(): void {
    this.#messages.stopProcMsg();
  }

  sendMsg<K extends MessageName>(name: K, ...payload: Payloads[K]): void {
    this.#messages.sendMsg(name, ...payload);
  }

  registerAsyncValue(name: string, value: unknown): void {
    this.#values.registerAsyncValue(name, value);
  }

  unregisterAsyncValue(name: string): void {
    this.#values.unregisterAsyncValue(name);
  }

  getCurrentAsyncValue<T>(name: string): T | null {
    return this.#values.getCurrentAsyncValue(name);
  }

  monitorAsyncValue(name: string, value: unknown, callback: () => void): void {
    this.#values.monitorAsyncValue(name, value, callback);
  }

  monitorAsyncValueExists(name: string, callback: () => void): void {
    this.#values.monitorAsyncValueExists(name, callback);
  }

  override tearDown(): void {
    guard(`${this.constructor.name}.onDestroy`, () => this.onDestroy());
    super.tearDown();
  }

  #loadResource(): void {
    const name = this._getResourceName();
    if (!name) {
      this.#useResource(this);
      return;
    }
    ports.loadNode(name, null, (instance) => {
      if (isLeaving(this)) {
        instance?.destroy();
      } else if (!instance) {
        this.onResourceMissing();
      } else if (instance.isValid) {
        this.addChild(instance);
        instance.setPosition(0, 0);
        bindPrefab(this, instance, this._getResourceBindingConfig());
        this.#useResource(instance);
      } else {
        this.loadResoutceFaildNum++;
        console.warn(`loadResourceFaild restart count,resourceName=${this.loadResoutceFaildNum},${name}`);
        const pause = Math.min(RETRY_TIME * 2 ** (this.loadResoutceFaildNum - 1), LONGEST_RETRY_TIME);
        Timer.callLater(pause, () => this.#loadResource(), this);
      }
    });
  }

  #useResource(resource: Node): void {
    this.nodeResource = resource;
    try {
      this.onResourceLoaded();
    } catch (error) {
      // those who wait for the view are never called: they would find half a screen
      console.error(`${this.constructor.name}.onResourceLoaded has error, the view stays asleep:`, error);
      this.onResourceMissing();
      return;
    }
    this.registerAsyncValue('nodeResource', resource);
  }
}

onReset(() => {
  ViewBase.GLOBAL_CUSTOM_UUID = 1;
});
