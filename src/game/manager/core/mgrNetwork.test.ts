/*
 * Checks the network manager against the harness's fake server and clock: waiting tasks,
 * downloads, the network check and statistics. Results are collected in a log in the order in
 * which they come, so a callback that runs twice or too early shows up as an extra entry. Each
 * test starts a new game to get its own server.
 */
import { expect, test } from 'vitest';
import { systemEvents } from '#engine/events';
import { headlessHost } from '#engine/host/headless';
import { setHost } from '#engine/host/host';
import { unchecked } from '#engine/unchecked';
import { Const } from '#game/Const';
import { advance, startGame } from '#harness/game';
import { mgrNetwork } from './mgrNetwork';

const MESSAGES = [
  'MSG_NETWORKE_CLOSE_WAITING',
  'MSG_NETWORK_CLOSE_FAILD',
  'MSG_NETWORK_STOP_TASK',
  'MSG_NETWORK_RESPONSE',
  'MSG_NETWORK_FAILD',
];

test('tasks without a server wait silently; stopping them sends a message for each', async () => {
  await startGame();
  const log: unknown[] = [];
  // Messages about a task are logged as its request data, the others by their name.
  for (const name of MESSAGES)
    systemEvents.on(unchecked(name), (data) => log.push(data?.requestData ?? name));
  mgrNetwork.send('rank', { page: 1 });
  mgrNetwork.send('like', { id: 7 });
  await advance(6);
  const tasks = [
    { cmd: 'rank', page: 1 },
    { cmd: 'like', id: 7 },
  ];
  expect([mgrNetwork.getTasks().map(({ requestData }) => requestData), log]).toEqual([tasks, []]);
  mgrNetwork.stopAllTasks();
  // The two general messages come first, then one for each task in the order of sending.
  expect(log).toEqual(['MSG_NETWORKE_CLOSE_WAITING', 'MSG_NETWORK_CLOSE_FAILD', ...tasks]);
});

test('a download is given up once, after five seconds', async () => {
  await startGame();
  const log: string[] = [];
  mgrNetwork.tryDownloadImg(
    'https://files.test/a.png',
    null,
    () => log.push('ok'),
    () => log.push('fail'),
  );
  // Nothing may have failed after 4.9 seconds. By 9.9 seconds the limit has passed, and there must
  // be exactly one 'fail'.
  await advance(4.9);
  expect(log).toEqual([]);
  await advance(5);
  expect(log).toEqual(['fail']);
});

test('a browser page has a network; a native build checks, and only the first answer counts', async () => {
  const { server } = await startGame();
  const log: string[] = [];
  const check = () =>
    mgrNetwork.tryCheckNetwork(
      () => log.push('ok'),
      () => log.push('fail'),
    );
  check();
  // In a browser the answer comes inside the call, before any time passes.
  expect(log).toEqual(['ok']);
  setHost(headlessHost({ isBrowser: false }));
  // The answer comes after 4.99 seconds, and the log shows no 'fail' following it in the rest of
  // the ten seconds.
  server.on('fake_version', () => ({ text: '1', after: 4990 }));
  check();
  await advance(10);
  server.on('fake_version', () => null);
  check();
  await advance(10);
  expect(log).toEqual(['ok', 'ok', 'fail']);
});

test('statistics are only sent if a server is set', async () => {
  const { server } = await startGame();
  const sent = () => server.requests.filter(({ url }) => url.includes('appstatusrequest'));
  mgrNetwork.sendDataToStatvault([1]);
  expect(sent()).toEqual([]);
  // `Const` is shared, so the copy is put back even if an expectation fails.
  const settings = { ...Const };
  try {
    Const.STATVAULT_HOST = 'https://statistics.test';
    mgrNetwork.sendDataToStatvault([1]);
    expect(sent()[0]!.body).toBe('updata={"typeid":"20","updata":[1]}');
  } finally {
    Object.assign(Const, settings);
  }
});
