/*
 * Checks both directions of the connection to the host: what a call returns at once, and how later
 * answers are queued and delivered as messages. The tests without a host of their own use the
 * HTML5 controller; the others put a fake `native.call` in place. The host has to be set before
 * `init`, which chooses the platform's setup, and nothing is delivered before `onLoad` starts the
 * loop.
 */
import { expect, test, vi } from 'vitest';
import { systemEvents } from '#engine/events';
import { headlessHost } from '#engine/host/headless';
import { type Host, setHost } from '#engine/host/host';
import { advance, startEngine } from '#harness/engine';
import { mgrNative } from './mgrNative';

const delivered = () => {
  const log: unknown[] = [];
  systemEvents.on('MSG_NATIVE_CALLBACK', ({ responseData }) => log.push(responseData));
  return log;
};

const startNative = (system: Host['system']) => {
  startEngine();
  // `callNative` turns the data 'broken' into the JSON text '"broken"'. That one gets a reply that
  // can't be parsed; all other calls succeed.
  const call = vi.fn((_class: string, _method: string, text: string) =>
    text === '"broken"' ? '{' : '{"ret":true}',
  );
  setHost(
    headlessHost({ isBrowser: false, isNative: true, system, native: { call } as unknown as Host['native'] }),
  );
  mgrNative.init();
  mgrNative.onLoad();
  return call;
};

const entry = (name: string) => (globalThis as unknown as Record<string, (text: string) => void>)[name]!;
const base64 = (text: string) => Buffer.from(text).toString('base64');

// 'asked by a' is queued while 'a' is being delivered, behind 'b'. The loop runs until the queue
// is empty, so it still goes out in the same tick, but last.
test('answers are delivered in order with the next tick, including those that come in meanwhile', async () => {
  startEngine();
  mgrNative.init();
  const log = delivered();
  systemEvents.on('MSG_NATIVE_CALLBACK', ({ responseData }) => {
    if (responseData.cmd === 'a') mgrNative.onNativeCallback({ cmd: 'asked by a' });
  });
  for (const cmd of ['a', 'b']) mgrNative.onNativeCallback({ cmd });
  // A whole second passes without a delivery, and the answers are kept, not lost.
  await advance(1);
  expect(log).toEqual([]);
  mgrNative.onLoad();
  expect(log).toEqual([]);
  await advance(1 / 60);
  expect(log).toEqual([{ cmd: 'a' }, { cmd: 'b' }, { cmd: 'asked by a' }]);
});

test('calling a method that does not exist returns an error', () => {
  startEngine();
  mgrNative.init();
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  // A class inherits 'constructor' and 'toString', so a plain lookup would find them. Only methods
  // of the controller itself may be called.
  for (const method of ['fly', 'constructor', 'toString'])
    expect(mgrNative.callNative(method)).toHaveProperty('error');
  expect(warn).toHaveBeenCalledTimes(3);
  expect(mgrNative.callNative('sendMsgToSdk', { cmd: '/c/getBaseChannelInfo' })).toEqual({ ret: true });
  expect(mgrNative.isAllowStartGame()).toBe(true);
});

test('an Android app is told where to answer, and answers in Base64 or plain text', async () => {
  const call = startNative('Android');
  const log = delivered();
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  expect(call).toHaveBeenCalledWith('ZuNativeController', 'setCallFuncName', 'JAVACALLBACK');
  expect(mgrNative.callNative('sendMsgToSdk', { cmd: 'x' })).toEqual({ ret: true });
  expect(call).toHaveBeenLastCalledWith('ZuNativeController', 'sendMsgToSdk', '{"cmd":"x"}');
  // The call was made, but its reply '{' is no JSON, so the result carries an error instead of
  // throwing.
  expect(mgrNative.callNative('sendMsgToSdk', 'broken')).toHaveProperty('error');
  // Text that can't be decoded as Base64 is used as it is. A parsed null or 0 is dropped, while
  // text that is no JSON is delivered under `text`.
  const answers = [
    base64('{"cmd":"成功"}'),
    '{"cmd":"plain"}',
    base64('null'),
    base64('0'),
    base64('no json'),
    '',
  ];
  for (const text of answers) entry('JAVACALLBACK')(text);
  await advance(0.1);
  expect(log).toEqual([{ cmd: '成功' }, { cmd: 'plain' }, { text: 'no json' }, { text: '' }]);
});

test('an Android app that has no method for that knows by itself where to answer', async () => {
  startEngine();
  const call = (_class: string, method: string) => {
    // `init` has to survive this error. The later call returns undefined, which becomes an empty
    // object and not null, since null means that there is no controller.
    if (method !== 'sendMsgToSdk') throw new Error(method);
  };
  setHost(headlessHost({ isBrowser: false, native: { call } as unknown as Host['native'] }));
  mgrNative.init();
  expect(mgrNative.callNative('sendMsgToSdk')).toEqual({});
});

test('an iOS app gets method names with a colon; a desktop build has no controller', () => {
  const call = startNative('iOS');
  // Only Android is told a callback name, so `init` makes no call here.
  expect(call).not.toHaveBeenCalled();
  mgrNative.callNative('sendMsgToSdk');
  expect(call).toHaveBeenCalledWith('ZuNativeController', 'sendMsgToSdk:', '{}');
  setHost(headlessHost({ isBrowser: false, system: 'Windows' }));
  expect(mgrNative.callNative('sendMsgToSdk')).toBeNull();
});
