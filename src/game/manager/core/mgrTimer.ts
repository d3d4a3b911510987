import type { Node } from '#engine/scene/Node';
import { Manager } from '#zuframework/manager/Manager';
import { Timer } from '#zuframework/utils/Timer';
import { Tools } from '#zuframework/utils/Tools';

const POLL_TIME = 0.06;

interface Entry {
  span: number;
  callback: () => void;
  node: Node | null;
  /** 1: once; 0: for ever; -1: as long as the node lives. */
  repeatCount: number;
  bIgnoreForeverWarn: boolean;
  lastRunTime: number;
  runCount: number;
}

/** Timers in one table that is polled. `Timer`, which the game uses, runs an interval for each. */
export class mgrTimer extends Manager {
  static override place = 31;
  static #entries = new Map<number, Entry>();
  static #counter = 0;

  static override onLoad(): void {
    super.onLoad();
    this.#entries.clear();
    Timer.callLoop(POLL_TIME, () => this.#poll(), true);
  }

  static callLater(span: number, callback: () => void, node: Node | null = null): void {
    this.#add(span, callback, node, 1, false);
  }

  /** With a node the loop ends when the node does. Others run for ever, and log that unless the argument is true. */
  static callLoop(span: number, callback: () => void, third?: Node | boolean | null): void {
    const node = third && typeof third === 'object' ? third : null;
    this.#add(span, callback, node, node ? -1 : 0, third === true);
  }

  static #add(
    span: number,
    callback: () => void,
    node: Node | null,
    repeatCount: number,
    bIgnoreForeverWarn: boolean,
  ): void {
    const lastRunTime = Tools.time();
    const entry = {
      span: span || 0,
      callback,
      node,
      repeatCount,
      bIgnoreForeverWarn,
      lastRunTime,
      runCount: 0,
    };
    this.#entries.set(++this.#counter, entry);
  }

  static #poll(): void {
    const now = Tools.time();
    for (const [key, entry] of [...this.#entries]) {
      const ended = entry.repeatCount > 0 && entry.runCount >= entry.repeatCount;
      if (ended || (entry.node && !entry.node.isValid)) {
        this.#entries.delete(key);
        continue;
      }
      if (now - entry.lastRunTime < entry.span) continue;
      entry.lastRunTime = now;
      if (entry.repeatCount) entry.runCount++;
      else if (!entry.bIgnoreForeverWarn) console.debug('------Timer Repeat forever');
      entry.callback();
    }
  }
}
