/*
 * Tests sendHttp twice over: against FakeHttp on a scripted clock, where the exact time of each
 * answer can be checked, and against a real local server through fetch. The hooks install clock
 * and transport before each test and take them out afterwards, because both are shared by the
 * whole module.
 */
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { setClock } from '../time/clock';
import { ScriptedClock } from '../time/scripted';
import { FakeHttp } from './fakeHttp';
import { type HttpAnswer, type HttpRequest, sendHttp, setTransport } from './http';

let clock: ScriptedClock;
let server: FakeHttp;

beforeEach(() => {
  clock = new ScriptedClock(0);
  server = new FakeHttp();
  setClock(clock);
  setTransport(server.transport);
});
afterEach(() => {
  setClock(null);
  setTransport(null);
});

const send = (request: HttpRequest) => {
  // Each answer is logged with its time, so a second callback would show up as an extra entry.
  const log: [number, HttpAnswer][] = [];
  return { log, ...sendHttp(request, (answer) => log.push([clock.now(), answer])) };
};

test('several requests run side by side and each is answered once', () => {
  server.on('/rank', ({ body }) => ({ text: `got ${body}`, after: 300 }));
  server.on('/full', () => ({ status: 503, text: 'busy', after: 100 }));
  server.on('/silent', () => null);
  server.on('/slow', () => ({ after: 2000 }));
  const all = [
    send({ url: 'http://a/rank', method: 'POST', body: 'x=1&y=%20' }),
    send({ url: 'http://a/full' }),
    send({ url: 'http://a/silent' }),
    send({ url: 'http://a/slow', timeout: 1000 }),
    send({ url: 'http://nobody' }),
  ];
  expect(all.every(({ log }) => log.length === 0)).toBe(true);
  // A minute is longer than every time-out. The silent route ends at the default 5000, and the
  // slow one at its own 1000, before its answer at 2000 is due.
  clock.runFor(60_000);
  expect(all.map(({ log }) => log)).toEqual([
    [[300, { status: 200, text: 'got x=1&y=%20' }]],
    [[100, { status: 503, text: 'busy' }]],
    [[5000, { status: 0, text: '', fault: 'timeout' }]],
    [[1000, { status: 0, text: '', fault: 'timeout' }]],
    [[1, { status: 0, text: '', fault: 'network' }]],
  ]);
});

test('an aborted request answers once, after the call', () => {
  server.on('', () => ({ after: 50 }));
  const request = send({ url: 'http://a' });
  request.abort();
  // The request is still open here, so this sets a second timer; when it fires, the first has
  // already finished the request and nothing more is sent.
  request.abort();
  expect(request.log).toEqual([]);
  clock.runFor(10_000);
  // After the answer, abort doesn't even set a timer.
  request.abort();
  clock.runFor(10);
  expect(request.log).toEqual([[1, { status: 0, text: '', fault: 'abort' }]]);
});

test('over the wire the method, headers and body arrive unchanged', async () => {
  setClock(null);
  setTransport(null);
  const echo = createServer(async (request, response) => {
    let body = '';
    for await (const part of request) body += part;
    response.statusCode = request.url === '/teapot' ? 418 : 200;
    response.end(`${request.method} ${request.headers['x-key'] ?? ''} ${body}`);
  });
  // Port 0 lets the system pick a free port, which is read back on the next line.
  await new Promise<void>((done) => void echo.listen(0, '127.0.0.1', done));
  const at = `http://127.0.0.1:${(echo.address() as AddressInfo).port}`;
  const ask = (request: HttpRequest) => new Promise<HttpAnswer>((done) => void sendHttp(request, done));
  try {
    expect(
      await ask({ url: `${at}/`, method: 'POST', headers: { 'X-Key': 'k' }, body: 'a=1&b=星+' }),
    ).toEqual({ status: 200, text: 'POST k a=1&b=星+' });
    // The body is dropped because the method defaults to GET, and status 418 comes back as an
    // ordinary answer without a fault.
    expect(await ask({ url: `${at}/teapot`, body: 'never sent' })).toEqual({ status: 418, text: 'GET  ' });
  } finally {
    echo.close();
  }
  // Nobody listens on the port any more, so fetch rejects and the answer is a network fault.
  expect(await ask({ url: at })).toEqual({ status: 0, text: '', fault: 'network' });
});
