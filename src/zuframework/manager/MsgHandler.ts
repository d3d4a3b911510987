/*
 * Connects one owner's functions to the global `systemEvents` and keeps errors from spreading
 * between listeners. Registering only stores a wrapped function; starting subscribes what is
 * stored, and stopping unsubscribes it but leaves it stored for the next start. Sending goes
 * straight to the global emitter and works whether or not this handler is started.
 */
import { type MessageName, type Payloads, systemEvents } from '#engine/events';
import { messageOf } from '../utils/messageOf';

type Listener = (payload?: any) => void;
export type Listeners = { [K in MessageName]?: (...payload: Payloads[K]) => void };

/** The message subscriptions of one owner. */
export class MsgHandler {
  registeredListeners = new Map<MessageName, Listener>();
  /**
   * The very functions given to `systemEvents`. They can differ from the registered ones after a
   * second registration, so `stopProcMsg` must unsubscribe from this map.
   */
  startedListeners = new Map<MessageName, Listener>();
  bStarted = false;

  /** `owner` is `this` to the functions. */
  registerListeners(listeners: Listeners, owner?: unknown): void {
    for (const [name, fn] of Object.entries(listeners) as [MessageName, Listener][]) {
      if (this.registeredListeners.has(name)) {
        console.warn(`[警告] MsgHandler.registerListeners msg重复注册！ msgName=${name}`);
      }
      this.registeredListeners.set(name, (payload) => {
        try {
          fn.call(owner, payload);
        } catch (error) {
          console.error('MsgHandler.listener has error!', name, messageOf(error), error);
        }
      });
    }
    // On a running handler new names take effect at once; names already started are skipped.
    if (this.bStarted) this.startProcMsg();
  }

  startProcMsg(): void {
    this.bStarted = true;
    for (const [name, listener] of this.registeredListeners) {
      if (this.startedListeners.has(name)) continue;
      systemEvents.on(name, listener, this);
      this.startedListeners.set(name, listener);
    }
  }

  stopProcMsg(): void {
    for (const [name, listener] of this.startedListeners) systemEvents.off(name, listener, this);
    this.bStarted = false;
    this.startedListeners.clear();
  }

  sendMsg<K extends MessageName>(name: K, ...payload: Payloads[K]): void {
    try {
      systemEvents.emit(name, ...payload);
    } catch (error) {
      console.error('MsgHandler.sendMsg has exception', name, messageOf(error), error);
    }
  }
}
