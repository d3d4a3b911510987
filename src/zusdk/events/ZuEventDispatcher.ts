import { onReset } from '#engine/boot/reset';
import type { RequestOf } from '../core/commands';
import { ZuConsts } from '../core/ZuConsts';
import { ZuEvent } from './ZuEvent';
import { type ZuEventCallback, ZuEventListener } from './ZuEventListener';

let instance: ZuEventDispatcher | null = null;
onReset(() => {
  instance = null;
});

/**
 * The command bus, on which all parts of the SDK talk to each other. Listeners are called from the highest priority
 * down until one stops the event; those of equal priority in the order in which they subscribed.
 *
 *     const bus = ZuEventDispatcher.getInstance();
 *     bus.addListener(ZuConsts.CMD_OPEN_PAY, 2, (event) => event.stopImmediatePropagation());
 *     bus.dispatch(ZuConsts.CMD_OPEN_PAY, { payId: 1 });
 */
export class ZuEventDispatcher {
  allListeners = new Map<string, ZuEventListener[]>();

  static getInstance(): ZuEventDispatcher {
    instance ??= new ZuEventDispatcher();
    return instance;
  }

  /** False when the handler listens already. A priority below `PRIORITY_NONE` removes it instead. */
  addListener<Type extends string>(
    type: Type,
    priority: number,
    callback: (event: ZuEvent<RequestOf<Type>>) => void,
  ): boolean {
    return this.#add(new ZuEventListener(type, priority, callback, false));
  }

  /** Hears only the next event that reaches it. */
  once(type: string, priority: number, callback: ZuEventCallback): boolean {
    return this.#add(new ZuEventListener(type, priority, callback, true));
  }

  removeListenerByCallback(type: string, callback: ZuEventCallback): void {
    this.#removeIf(this.allListeners.get(type), (listener) => listener.callback === callback);
  }

  removeListenersByType(type: string): void {
    this.allListeners.delete(type);
  }

  /** Whether anybody took the event: a handler ran and did not throw. */
  dispatch(type: string | ZuEvent, data?: unknown): boolean {
    return this.#walk(this.#eventOf('dispatch', type, data));
  }

  /** What a listener answered; null when nobody did. */
  dispatchWithReturn(type: string | ZuEvent, data?: unknown): any {
    const event = this.#eventOf('dispatchWithReturn', type, data);
    this.#walk(event);
    return event.getReturnValue();
  }

  #add(added: ZuEventListener): boolean {
    const { type, priority, callback } = added;
    if (priority < ZuConsts.PRIORITY_NONE) {
      this.removeListenerByCallback(type, callback);
      return false;
    }
    const list = this.allListeners.get(type) ?? [];
    this.allListeners.set(type, list);
    if (list.some((listener) => listener.callback === callback)) {
      console.warn('ZuEventDispatcher._addListener callback already exists:', type);
      return false;
    }
    const place = list.findIndex((listener) => listener.priority < priority);
    list.splice(place < 0 ? list.length : place, 0, added);
    return true;
  }

  #eventOf(operation: string, type: string | ZuEvent, data: unknown): ZuEvent {
    const event = typeof type === 'string' ? new ZuEvent(type, data) : type;
    if (ZuConsts.B_INNER_DEBUG) {
      // a record may be very long
      const bRecord = event.type === ZuConsts.CMD_SDK_SET_STORAGE;
      console.debug(`ZuEventDispatcher.${operation}`, event.type, bRecord ? event.data.key : event.data);
    }
    return event;
  }

  #walk(event: ZuEvent): boolean {
    const list = this.allListeners.get(event.type);
    if (!list) {
      if (ZuConsts.B_INNER_DEBUG) console.debug('  listeners not found');
      return false;
    }
    let bCalled = false;
    // by index, as handlers may change the list: the loop goes on with what it holds then
    for (let i = 0; i < list.length; i++) {
      const listener = list[i]!;
      if (listener.isNeedRemove()) continue;
      // marked before it runs, so that it doesn't hear an event of the same type that it sends itself
      if (listener.isDispatchOnce()) listener.markNeedRemove();
      if (listener.triggerCallback(event)) bCalled = true;
      if (event.isPropagationStoped()) break;
    }
    this.#removeIf(list, (listener) => listener.isNeedRemove());
    return bCalled;
  }

  #removeIf(list: ZuEventListener[] = [], test: (listener: ZuEventListener) => boolean): void {
    for (let i = list.length - 1; i >= 0; i--) if (test(list[i]!)) list.splice(i, 1);
  }
}
