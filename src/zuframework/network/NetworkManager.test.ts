/*
 * Exercises the adapters and the task queue on a simulated engine, where time moves only through
 * `advance` or `update`. Each adapter test gathers answers, failures and time-outs in one log, so
 * both their kind and their order are checked.
 */
import { expect, test } from 'vitest';
import { advance, startEngine } from '#harness/engine';
import { NetworkAdapterBase, NetworkAdapterHttp, NetworkAdapterHttpZuServer } from './adapters';
import { NetworkManager } from './NetworkManager';

const listen = (adapter: NetworkAdapterBase): unknown[] => {
  const log: unknown[] = [];
  adapter
    .setReceiveCallback((data) => log.push(data))
    .setFaildCallback((text) => log.push(text))
    .setTimeOutCallback(() => log.push('time-out'));
  return log;
};

test('the simulated server answers after 0.1 s, and CMD_2 only about half of the time', async () => {
  // The two draws serve the two CMD_2 requests: 0.1 falls in the half that is answered, 0.9 in the
  // half that fails. CMD_1 uses no draw.
  startEngine({ draws: [0.1, 0.9] });
  const adapter = new NetworkAdapterBase();
  const log = listen(adapter);
  adapter.send({ cmd: 'CMD_1', info: 'a' });
  // An unknown command triggers no callback at all, so it leaves no trace in the log.
  adapter.send({ cmd: 'CMD_9', info: 'x' });
  await advance(0.05);
  expect(log).toEqual([]);
  await advance(0.06);
  for (const info of ['b', 'c']) adapter.send({ cmd: 'CMD_2', info });
  await advance(0.2);
  expect(log).toEqual([
    { cmd: 'CMD_1', info: 'response.a' },
    { cmd: 'CMD_2', info: 'response.b' },
    'random faild',
  ]);
});

test('a command goes to the rank server as a form, and every answer arrives as an object', async () => {
  const { server } = startEngine();
  const adapter = new NetworkAdapterHttpZuServer();
  const log = listen(adapter);
  adapter.setHost('https://rank.test');
  adapter.setUrlFormat('%s/vantorel/');
  adapter.setZuServerArg('key', 'pc', '7', 'vantorel');
  adapter.setTimeout(5);
  // One answer for each way of reading: an object, two values that are falsy once parsed, an empty
  // text, text that is not JSON, an error status, and null for a server that stays silent.
  const answers = ['{"rank":3}', '0', 'null', '', 'busy', { status: 502 }, null];
  for (const answer of answers) {
    server.on('/vantorel/', () => answer);
    adapter.send({ cmd: 'get', name: '小汐&1' });
    await advance(0.1);
  }
  // The `&` inside the name must arrive encoded, or it would end the `data` field of the form.
  expect(server.requests[0]).toMatchObject({
    url: 'https://rank.test/vantorel/',
    method: 'POST',
    body: `signkey=key&platform=pc&appid=7&channel=vantorel&data=${encodeURIComponent('{"cmd":"get","name":"小汐&1"}')}`,
  });
  const text = 'http error: readyState=[4], status=[502]';
  expect(log).toEqual([{ rank: 3 }, { str: '0' }, { str: 'null' }, {}, { str: 'busy' }, text]);
  // The silent request is still open after the loop; 5 more seconds carry it past its limit.
  await advance(5);
  expect(log.at(-1)).toBe('time-out');
});

test('a request without an address is not sent; a failed one tells its status', async () => {
  const { server } = startEngine();
  server.on('/picture', () => 'data');
  const adapter = new NetworkAdapterHttp();
  const log = listen(adapter);
  adapter.send({});
  adapter.send({ url: 'https://files.test/picture' });
  adapter.send({ url: 'https://nobody.test/' });
  await advance(0.1);
  // Two requests reached the server for three sends, because the one without `url` stopped early.
  // The address that nobody serves reports status 0.
  expect([log, server.requests.length]).toEqual([
    [{ response: 'data' }, 'http error: readyState=[4], status=[0]'],
    2,
  ]);
});

test('tasks wait in their order until they are stopped', () => {
  startEngine();
  const network = new NetworkManager(new NetworkAdapterBase());
  network.addTask(null);
  for (const cmd of ['a', 'b']) network.addTask({ cmd });
  for (let i = 0; i < 5; i++) network.update(0.1);
  // Five updates leave both tasks in place, and the null task was never queued.
  expect([network.getTasks().length, network.getCurrentTask()?.requestData]).toEqual([2, { cmd: 'a' }]);
  network.stopAllTasks();
  expect(network.getTasks()).toEqual([]);
});
