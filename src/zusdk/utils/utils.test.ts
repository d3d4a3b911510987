/*
 * Checks the SDK's small helpers through their public calls: timers, number and text tools, ids,
 * Base64, HTTP and JSONP requests, storage and the console level. Before each test the engine
 * starts anew at a fixed local time, so results that depend on the clock can be compared exactly.
 * Tests that wait move time on with `advance`. Where callbacks or console lines matter, they are
 * collected in a list, which shows missing, doubled and misplaced calls alike.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { advance, type Device, startEngine } from '#harness/engine';
import { cConfig } from '../assets/cConfig';
import { ZuConfig } from '../core/ZuConfig';
import { ZuConsts } from '../core/ZuConsts';
import { ZuStorageManager } from '../core/ZuStorageManager';
import { ZuBase64 } from './ZuBase64';
import { ZuTimer } from './ZuTimer';
import { ZuTools } from './ZuTools';

let device: Device;
beforeEach(() => {
  device = startEngine({ time: new Date(2024, 4, 6, 7, 8, 9) });
});

// Both timers write into one list, and the minus sign marks the entry of `callLater`. The loop
// fires at 0.5, 1 and 1.5 seconds and the single call at 1.2, hence -1 between 1 and 1.5. Without
// the `stop` at the third count, five seconds would bring more entries.
test('a timer counts, measures and can end itself', async () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const log: number[] = [];
  ZuTimer.callLoop(0.5, (timer) => {
    log.push(timer.usedTime);
    if (timer.count === 3) timer.stop();
  });
  ZuTimer.callLater(1.2, (timer) => log.push(-timer.count));
  await advance(5);
  expect(log).toEqual([0.5, 1, -1, 1.5]);
  expect(warn).not.toHaveBeenCalled();
  // A timer built from the number alone does not run after `start`, and says so with exactly one
  // warning.
  expect(new ZuTimer(1).start().isRunning()).toBe(false);
  expect(warn).toHaveBeenCalledOnce();
});

test('ZuTools scales numbers, formats texts and sorts lists', () => {
  expect(ZuTools.scaleInRange(5, 0, 10, 100, 200)).toBe(150);
  // Input outside the source range is clamped: -3 lies below 0 and gives the lower end, 100. The
  // next line turns the source range round, and 5 is still its middle.
  expect(ZuTools.scaleInRange(-3, 0, 10, 100, 200)).toBe(100);
  expect(ZuTools.scaleInRange(5, 10, 0, 100, 200)).toBe(150);
  // The text '12' passes through `leadingNumber` before "%d" prints it. The last "%s" has no value
  // left and stays as it is.
  expect(ZuTools.format('%s_%d %.2f %s', 'a', '12', 600 / 100)).toBe('a_12 6.00 %s');
  // Only number signs replace a missing value by `ADV_ERR_CODE_UNKNOWN`, here -105; "%s" prints
  // the word "undefined".
  expect(ZuTools.format('%s %d', undefined, undefined)).toBe('undefined -105');
  expect(ZuTools.formatDate(new Date(ZuTools.time() * 1000), 'yyyy-MM-dd HH:mm:ss')).toBe(
    '2024-05-06 07:08:09',
  );
  expect(ZuTools.timeInDay()).toBe(7 * 3600 + 8 * 60 + 9);
  // `null` counts as an object for `typeof`, so it goes through `JSON.stringify` and becomes the
  // text 'null'.
  expect(ZuTools.jsonValToStr({ a: 1, b: { c: 2 }, d: null, e: true })).toEqual({
    a: '1',
    b: '{"c":2}',
    d: 'null',
    e: 'true',
  });
  const rows = [
    { a: 1, b: 1 },
    { a: 2, b: 1 },
    { a: 1, b: 2 },
  ];
  // A leading minus sorts downwards: the row with `a` 2 comes first, then the two with `a` 1, the
  // one with the larger `b` ahead.
  expect(ZuTools.sortArrayByField(rows, ['-a', '-b'])).toEqual([rows[1], rows[2], rows[0]]);
  // An entry of weight 0 must not be drawn. If draws follow the weights, 50 of them miss the entry
  // of weight 1 with a chance of 0.75^50, less than one in a million.
  const picked = new Set(
    Array.from({ length: 50 }, () => ZuTools.calcWheelTarget([{ w: 1 }, { w: 0 }, { w: 3 }], 'w')?.w),
  );
  expect([...picked].sort()).toEqual([1, 3]);
});

test('a random user id has 22 letters and digits', () => {
  const ids = Array.from({ length: 100 }, () => ZuTools.createRandomUserId());
  // The length is fixed because `compressUuid` writes all 22 digits, leading zeros included. 62^22
  // is larger than 2^128, so no UUID needs more.
  expect(ids.every((id) => /^[0-9A-Za-z]{22}$/.test(id))).toBe(true);
  expect(new Set(ids).size).toBe(100);
});

test('Base64, also with an alphabet of one’s own', () => {
  const alphabet = [...ZuBase64._defaultKeyStr].reverse().join('');
  // Lengths of one, two and three bytes cover each case of padding. The byte order mark must
  // survive decoding, and the last text mixes signs of three and four UTF-8 bytes.
  for (const text of ['', 'a', 'ab', 'abc', '\uFEFFabc', '澜星绮梦 🎀 {"a":1}']) {
    expect(ZuBase64.encode(text)).toBe(Buffer.from(text).toString('base64'));
    expect(ZuBase64.decode(ZuBase64.encode(text))).toBe(text);
    expect(ZuBase64.decode(ZuBase64.encode(text, alphabet), alphabet)).toBe(text);
  }
});

describe('requests', () => {
  // Answers and failures share one list, failures with a minus in front, so a request that is
  // answered twice shows up as an extra entry.
  const calls = () => {
    const log: string[] = [];
    return {
      log,
      success: (text: string) => log.push(text),
      fail: (reason: string) => log.push(`-${reason}`),
    };
  };

  test('send all fields unchanged, and are answered once, even without an address', async () => {
    const { server } = device;
    server.on('/code', ({ url }) => new URL(url).searchParams.get('cdkStr')!);
    server.on('/post', ({ body }) => new URLSearchParams(body).get('updata')!);
    server.on('/gone', () => ({ status: 404 }));
    const { log, ...on } = calls();
    // The plus, ampersand, equals and percent signs would all change their meaning in a form if
    // they were not encoded.
    const updata = '[{"typeid":"61-7","updata":["a+b&c=100%"]}]';
    ZuTools.httpGet({ url: 'http://x/code', params: { cdkStr: 'a b&c=d' }, ...on });
    ZuTools.httpPost({ url: 'http://x/post', postData: { updata }, ...on });
    ZuTools.httpGet({ url: 'http://x/gone', ...on });
    ZuTools.httpGet({ url: '', params: { a: 1 }, ...on });
    // No callback may run inside the call itself, not even for the empty address, whose failure
    // goes through a timeout of 0.
    expect(log).toEqual([]);
    await advance(10);
    // Sorted, because the order in which the answers arrive is not part of the promise. The empty
    // address never reaches the server, so four calls leave three requests.
    expect(log.sort()).toEqual(['-http 404', '-no address', updata, 'a b&c=d']);
    expect(server.requests).toHaveLength(3);
  });

  test('a JSONP answer is read, never run as code', async () => {
    const { log, fail } = calls();
    // The callback name contains a random number, so the server has to take it from the query. The
    // closing semicolon is dropped before the wrapping is checked.
    device.server.on('/ok', ({ url }) => `${new URL(url).searchParams.get('callback')}({"a":1});`);
    // This ends with a bracket but does not begin with the callback name, so it is refused before
    // any parsing.
    device.server.on('/evil', () => 'alert(1)');
    const success = (value: unknown) => log.push(JSON.stringify(value));
    ZuTools.httpJsonp({ url: 'http://x/ok', success, fail });
    ZuTools.httpJsonp({ url: 'http://x/evil', success, fail });
    await advance(1);
    expect(log).toEqual(['{"a":1}', '-bad answer']);
  });
});

test('without a channel module the storage lasts as long as the program', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const records = ZuStorageManager.getInstance();
  expect(records.getStorage('a')).toBeNull();
  records.setStorage('a', 'text');
  expect(records.getStorage('a')).toBe('text');
  expect(warn).toHaveBeenCalledWith('ZuStorageManager.setStorage 未找到实现！');

  // the console of a tester names each record, but does not print its text
  const said = vi.spyOn(console, 'debug').mockImplementation(() => {});
  // it may be the spy of another test, with that one's calls
  said.mockClear();
  ZuConsts.B_INNER_DEBUG = true;
  records.setStorage('long', 'x'.repeat(5000));
  expect(records.getStorage('long')).toHaveLength(5000);
  expect(said.mock.calls.flat()).toContain('long');
  // The record has 5000 characters, so its text cannot be hidden in less than 1000.
  expect(JSON.stringify(said.mock.calls).length).toBeLessThan(1000);
});

test('the console says as much as the setting allows, and is itself again in the next game', () => {
  const own = { log: vi.fn(), warn: vi.fn(), error: vi.fn(), debug: vi.fn() };
  // The copy also holds `info`, which has no spy here but is silenced along with `log`.
  const real = { ...console };
  Object.assign(console, own);
  const said = (level: number) => {
    for (const fn of Object.values(own)) fn.mockClear();
    // A copy of the settings, so that `cConfig` itself keeps its value for other tests.
    ZuConfig.currConfig = { ...cConfig, i_sdk_debug_mode: level };
    ZuTools._hack_console_print_method();
    for (const name of Object.keys(own) as (keyof typeof own)[]) console[name]('x');
    return Object.entries(own).flatMap(([name, fn]) => (fn.mock.calls.length ? name : []));
  };
  try {
    // The levels go down and up in turn, so functions must be put back as well as silenced: after
    // 0 has muted everything, 2 has to bring back three of them.
    expect([3, 0, 2, 1].map(said)).toEqual([
      ['log', 'warn', 'error', 'debug'],
      [],
      ['log', 'warn', 'error'],
      ['warn', 'error'],
    ]);
    // The last level was 1, which leaves `log` silenced. Starting the engine again must restore
    // the very function that was there before.
    startEngine();
    expect(console.log).toBe(own.log);
  } finally {
    Object.assign(console, real);
  }
});
