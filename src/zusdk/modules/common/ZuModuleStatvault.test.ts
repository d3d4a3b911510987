/*
 * Checks how posts of the game become statistics records, how levels are timed across pauses, and
 * when the older command counts events. `start` sets up the SDK with a refusing statistics
 * service, and the tests then look at the records in the uploader's cache and at the answers.
 */
import { expect, test, vi } from 'vitest';
import { advance, type Device } from '#harness/engine';
import { type SdkSetup, startSdk } from '#harness/sdk';
import { cConfig } from '#zusdk/assets/cConfig';

const start = (setup?: SdkSetup) => {
  const prepare = ({ server }: Device) => {
    cConfig.s_sdk_statvault_url = 'https://statistics.test/up';
    server.on('statistics.test', () => ({ status: 503 }));
  };
  // A `prepare` in `setup` replaces the one above as a whole, including its address and server.
  const device = startSdk({ prepare, ...setup });
  const { statisManager } = device.sdk;
  // Reduces each level record to its ID, 1 for an end or 2 for a pause, and the seconds played.
  const ends = () =>
    statisManager.uploader.cacheItems
      .filter(({ typeid }) => typeid === '61-9')
      .map(({ updata }) => [updata[3], updata[4], updata[11]].join());
  return { ...device, statisManager, ends };
};

const end = (levelId: string) => ['levelComplete', levelId, '1', 'why', '0', '0', '0', '0', '0', '0'];

test('the time of a level runs only while the game is visible', async () => {
  const { ask, clock, ends, host } = start();
  ask('/c/postStatvault', ['levelStart', '10', 'why']);
  ask('/c/postStatvault', ['levelStart', '9', 'why']);
  await advance(20);
  host.hide();
  await advance(100);
  host.show();
  await advance(7);
  for (const levelId of ['10', '10', 'never begun']) ask('/c/postStatvault', end(levelId));
  // Hiding after 20 seconds records both levels, and the 100 hidden seconds count nowhere. Level
  // 10 then ends after 7 more; its second end finds no start and gives 0, as does a level never
  // begun.
  expect(ends()).toEqual(['10,2,20', '9,2,20', '10,1,7', '10,1,0', 'never begun,1,0']);
  // 10001 seconds, just over the limit, so level 9 is reported with 0.
  clock.sleep(10_001_000);
  ask('/c/postStatvault', end('9'));
  expect(ends().at(-1)).toBe('9,1,0');
});

test.each([
  [['commonEvent', '47001', '5'], 1, 1],
  [['unknown kind'], 1, 0],
  [[], 0, 0],
  [{ a: 1 }, 0, 0],
])('the post %j is answered with %i and makes %i records', (post, code, count) => {
  const { ask, statisManager } = start();
  // Starting up may leave records of its own, so only the increase is compared.
  const before = statisManager.uploader.cacheItems.length;
  const message = code ? '上报成功' : '数据异常';
  expect(ask('/c/postStatvault', post)).toEqual([{ cmd: '/c/postStatvaultResult', data: { code, message } }]);
  expect(statisManager.uploader.cacheItems).toHaveLength(before + count);
});

test('the older command counts events, except when the service is the one of version 7', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const { ask, statisManager } = start({
    prepare: () => Object.assign(cConfig, { s_sdk_statvault_test_url: 'https://statistics.test/V7/up' }),
  });
  const points = () => statisManager.counters.genPointEventLog();
  const answer = { cmd: '/c/statvaultServer', data: { code: 1, message: '上报成功' } };
  expect(ask('/c/statvaultServer', ['pointEvent', 5, 1])).toEqual([answer]);
  expect(points()).toEqual(['5-1: 1']);
  // Mode 1 selects the test address, which contains the mark of version 7. The command is still
  // answered with success, but the count stays at 1.
  statisManager.setPostStatvaultMode(1);
  expect(ask('/c/statvaultServer', ['pointEvent', 5, 1])).toEqual([answer]);
  expect(points()).toEqual(['5-1: 1']);
  expect(warn).toHaveBeenCalledWith('应用确定使用v7版本统计，/c/statvaultServer接口数据不再进行上报');
  warn.mockRestore();
});
