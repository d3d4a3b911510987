import { systemEvents } from '../../engine/events';

// biome-ignore lint/suspicious/noExplicitAny: each message has a payload of its own
export type Payload = any;
export type Listener = (payload: Payload) => void;
export type Listeners = Record<string, Listener>;

const text = (error: unknown): string => (error instanceof Error && error.message) || 'unknown';

/** The message subscriptions of one owner. */
export class MsgHandler {
  registeredListeners = new Map<string, Listener>();
  startedListeners = new Map<string, Listener>();
  bStarted = false;

  registerListeners(listeners: Listeners): void {
    for (const [name, fn] of Object.entries(listeners)) {
      if (this.registeredListeners.has(name)) {
        console.warn(`[警告] MsgHandler.registerListeners msg重复注册！ msgName=${name}`);
      }
      this.registeredListeners.set(name, (payload) => {
        try {
          fn(payload);
        } catch (error) {
          console.error('MsgHandler.listener has error!', name, text(error), error);
        }
      });
    }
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

  sendMsg(name: string, payload?: Payload): void {
    try {
      systemEvents.emit(name, payload);
    } catch (error) {
      console.error('MsgHandler.sendMsg has exception', name, text(error), error);
    }
  }
}
