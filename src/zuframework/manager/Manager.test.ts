/*
 * Checks the order of loading and message delivery among manager classes, and the life cycle of a
 * bare MsgHandler. The helper builds two fresh manager classes that write into one shared log, so
 * each expected array is an exact call order. Managers are put in line with `init`, loaded
 * together, then driven by messages. Errors thrown on purpose show that one manager or listener
 * cannot keep the next from running.
 */
import { expect, test, vi } from 'vitest';
import { unchecked } from '#engine/unchecked';
import { advance, expectErrors, startFramework } from '#harness/framework';
import { Manager } from './Manager';
import { MsgHandler } from './MsgHandler';

/**
 * Adds two messages to the global list for these tests; `void` makes MSG_B one that is sent
 * without a payload.
 */
declare global {
  interface Messages {
    MSG_A: unknown;
    MSG_B: void;
  }
}

/** Managers that write down what happens to them. */
const managers = (log: string[]) => {
  class mgrFirst extends Manager {
    static title = 'first';
    static override onLoad(): void {
      super.onLoad();
      // Registered before the throw, so this manager still hears messages although its `onLoad`
      // fails. `onMsgA` is passed unbound and relies on `registerListeners` handing over the class
      // as `this`.
      this.registerListeners({ MSG_A: this.onMsgA, MSG_B: () => log.push('first b') });
      throw new Error('first is broken');
    }
    static override loadRecord(): void {
      log.push(`${this.title} record`);
    }
    static override onRegisterNetworkResponseListeners(): void {
      log.push(`${this.title} network`);
    }
    /**
     * Sends MSG_B before throwing, which shows both nested delivery and that the error stays
     * inside this one listener.
     */
    static onMsgA(payload: unknown): void {
      log.push(`${this.title} a${payload}`);
      this.sendMsg('MSG_B');
      throw new Error('deaf');
    }
  }
  class mgrSecond extends Manager {
    static override onLoad(): void {
      super.onLoad();
      this.registerListeners({ MSG_A: () => log.push('second a'), MSG_B: () => log.push('second b') });
    }
  }
  return [mgrFirst, mgrSecond];
};

test('managers load in order and hear messages in that order, whatever one of them throws', () => {
  startFramework();
  expectErrors('Manager.loadAllManager has error mgrFirst first is broken', 'MsgHandler.listener has error!');
  const log: string[] = [];
  for (const manager of managers(log)) manager.init();
  Manager.loadAllManagers();
  Manager.sendMsg(unchecked('MSG_NOBODY'));
  Manager.sendMsg('MSG_A', 7);
  // a message sent by a listener is delivered completely before the outer one goes on
  expect(log).toEqual(['first network', 'first a7', 'first b', 'second b', 'second a']);
  log.length = 0;
  Manager.sendMsg('MSG_RECORD_RESET');
  // Only mgrFirst writes here, because mgrSecond inherits the empty `loadRecord` of the base.
  expect(log).toEqual(['first record']);
});

test('a second game in the same process loads each manager once, network hook included', async () => {
  const log: string[] = [];
  const all = managers(log);
  for (let game = 0; game < 2; game++) {
    startFramework();
    expectErrors('first is broken', 'deaf');
    // Cleared in each round, so the final expectation sees the second game alone: the payload is
    // 1, and 'first network' appears again because the per-class state was dropped in between.
    log.length = 0;
    for (const manager of all) manager.init();
    Manager.loadAllManagers();
    Manager.sendMsg('MSG_A', game);
    await advance(0.1);
  }
  expect(log).toEqual(['first network', 'first a1', 'first b', 'second b', 'second a']);
});

test('a second listener for a message replaces the first only when the handler starts again', () => {
  startFramework();
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const log: string[] = [];
  const handler = new MsgHandler();
  handler.registerListeners({ MSG_A: () => log.push('old') });
  // Nothing is logged, since the handler has not been started yet.
  handler.sendMsg('MSG_A');
  handler.startProcMsg();
  // Warns and stores the new function, but the running subscription is kept, so the next message
  // still logs 'old'. Only stopping and starting again subscribes 'new'.
  handler.registerListeners({ MSG_A: () => log.push('new') });
  handler.sendMsg('MSG_A');
  handler.stopProcMsg();
  handler.sendMsg('MSG_A');
  handler.startProcMsg();
  handler.sendMsg('MSG_A');
  expect(log).toEqual(['old', 'new']);
  expect(warn.mock.calls).toEqual([['[警告] MsgHandler.registerListeners msg重复注册！ msgName=MSG_A']]);
  warn.mockRestore();
});

// what the types must refuse: `npm run types` tells when they don't
void ((handler: MsgHandler) => [
  // @ts-expect-error: there is no such message
  handler.sendMsg('MSG_GUIDE_PIONT', { id: 'DialogBase.openDialog' }),
  // @ts-expect-error: it carries a point
  handler.sendMsg('MSG_GUIDE_POINT'),
  // @ts-expect-error: it carries nothing
  handler.sendMsg('MSG_B', 1),
  // @ts-expect-error: there is no such message
  handler.registerListeners({ MSG_GUIDE_PIONT: () => {} }),
  // @ts-expect-error: a point has an id
  handler.registerListeners({ MSG_GUIDE_POINT: ({ id }: { id: number }) => id }),
]);
