/*
 * Gives a component the messages and awaited values of a view, by passing calls on to its own
 * handler and monitor. Messages run from `onLoad` to `onDestroy`, so a subclass that overrides
 * either must call `super`. Waiting is done with promises here, where views take callbacks.
 */
import type { MessageName, Payloads } from '#engine/events';
import { Component } from '#engine/scene/Component';
import { type Listeners, MsgHandler } from '../manager/MsgHandler';
import { AsyncMonitor } from '../utils/Monitors';
import type { Context } from './Context';

/** The component form of a view, for prefabs whose root carries a script. */
export class ViewScript extends Component {
  context: Context = {};
  #messages = new MsgHandler();
  #values = new AsyncMonitor(this);

  get name(): string {
    return this.constructor.name;
  }

  /**
   * Node and script end up sharing one context object: the node's own if it has one, otherwise a
   * new one that is stored on the node. The initial `context` is replaced, so values put into it
   * before loading are not carried over.
   */
  override onLoad(): void {
    this.startProcMsg();
    const owner = this.node as { context?: Context };
    owner.context ??= {};
    this.context = owner.context;
  }

  override onDestroy(): void {
    this.stopProcMsg();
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
  getAsyncValue<T>(name: string): Promise<T> {
    return this.#values.getAsyncValue(name);
  }
  monitorAsyncValue(name: string, value: unknown): Promise<true> {
    return this.#values.monitorAsyncValue(name, value);
  }
  monitorAsyncValueExists(name: string): Promise<true> {
    return this.#values.monitorAsyncValueExists(name);
  }
}
