/*
 * Holds one handler with its type and priority, and keeps its exceptions away from the caller.
 * Removal takes two steps: marking only sets a flag, and the dispatcher skips marked entries and
 * takes them out after its walk.
 */
import type { ZuEvent } from './ZuEvent';

export type ZuEventCallback = (event: ZuEvent) => void;

/** One subscription on the command bus. */
export class ZuEventListener {
  bNeedRemove = false;

  constructor(
    readonly type: string,
    readonly priority: number,
    readonly callback: ZuEventCallback,
    readonly bDispatchOnce: boolean,
  ) {}

  isDispatchOnce(): boolean {
    return this.bDispatchOnce;
  }

  isNeedRemove(): boolean {
    return this.bNeedRemove;
  }

  markNeedRemove(): void {
    this.bNeedRemove = true;
  }

  /** False when the handler threw. */
  triggerCallback(event: ZuEvent): boolean {
    if (typeof this.callback !== 'function') return false;
    try {
      this.callback(event);
      return true;
    } catch (error) {
      // Logged and not thrown again, so the handlers after this one still get the event.
      console.error('ZuEventListener.triggerCallback has exception!', this.type, error);
      return false;
    }
  }
}
