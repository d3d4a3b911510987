/*
 * Tests the statistics through a whole SDK started on the harness, with a fake service that notes
 * each request it gets. `start` sets the service addresses and returns views of the waiting
 * records, the stored record and the requests. The tests then report events, move the clock with
 * `advance` and compare what waits, what was posted and what was saved. Many expected counts
 * include records that the SDK makes by itself at its start, which is why several tests note the
 * count first or clear the lists.
 */
import { expect, test, vi } from 'vitest';
import type { HttpRequest } from '#engine/http/http';
import { advance } from '#harness/engine';
import { type SdkSetup, startSdk } from '#harness/sdk';
import { cConfig } from '../assets/cConfig';
import { ZuAdvItem } from './ZuAdvItem';
import type { StatisRecord } from './ZuStatisManager';

/**
 * The storage key under which the uploader keeps its waiting records and the test mode.
 */
const KEY = 'ZuStatisManager_record_1';
const NORMAL = 'https://statistics.test/up';
const TEST = 'https://statistics.test/v7/up';

/**
 * The body is form data whose field `updata` holds the batch as a JSON list.
 */
const recordsIn = ({ body }: HttpRequest): StatisRecord[] =>
  JSON.parse(new URLSearchParams(body).get('updata')!);

/** `answer` is what the statistics service sends back; null: it is out of order. */
const start = ({
  answer = null,
  settings,
  ...setup
}: SdkSetup & { answer?: (() => any) | null; settings?: object } = {}) => {
  const requests: HttpRequest[] = [];
  const device = startSdk({
    ...setup,
    prepare: ({ server }) => {
      // `settings` comes last, so a test can replace the two addresses as well as add other
      // settings.
      Object.assign(cConfig, { s_sdk_statvault_url: NORMAL, s_sdk_statvault_test_url: TEST }, settings);
      server.on('statistics.test', (request) => {
        requests.push(request);
        return answer ? answer() : { status: 503 };
      });
    },
  });
  const statis = device.sdk.statisManager;
  // A function, because the array may be replaced: the batch test itself assigns a new one.
  const waiting = () => statis.uploader.cacheItems;
  const last = () => waiting().at(-1);
  const stored = () => JSON.parse(device.storage.get(KEY)!);
  return { ...device, statis, requests, waiting, last, stored };
};

/**
 * Gives the address in the remote parameters and leaves the local settings alone, unlike `start`.
 */
const startSdkWith = (parameters: string) => {
  const { sdk } = startSdk({
    prepare: ({ server }) => {
      server.on('parameters.json', () => parameters);
      server.on('statistics.test', () => ({ status: 503 }));
    },
  });
  return { waiting: () => sdk.statisManager.uploader.cacheItems };
};

/**
 * Consecutive ids: `events(101, 30)` gives 101 to 130.
 */
const events = (from: number, count: number) => Array.from({ length: count }, (_, i) => from + i);

test('records go out in batches, one at a time, and stay until the service has taken them', async () => {
  // The answer reads this variable at every request, so the test can make the service refuse and
  // recover.
  let status = 200;
  const { statis, requests, waiting, stored } = start({ answer: () => ({ status, after: 100 }) });
  // Lets the records of the start go out, then clears both lists so that the counts below begin at
  // zero.
  await advance(5.1);
  requests.length = 0;
  statis.uploader.cacheItems = [];
  const report = (ids: number[]) => {
    for (const id of ids) statis.reportPointEvent(id, 0);
  };
  // 99 records do not cause a request but the hundredth does. The next 30 arrive while that batch
  // is under way and must not start a second request.
  report(events(1, 99));
  expect(requests).toHaveLength(0);
  report([100]);
  report(events(101, 30));
  expect(requests).toHaveLength(1);
  await advance(0.2);
  // `updata[2]` is the event id. The accepted 1 to 100 are gone, 101 to 130 remain in their order.
  expect(waiting().map(({ updata }) => Number(updata[2]))).toEqual(events(101, 30));
  expect(stored().cacheItems).toHaveLength(30);
  // A refused batch has to stay in the list, however often it is tried.
  status = 413;
  await advance(10);
  expect(waiting()).toHaveLength(30);
  status = 200;
  await advance(5);
  expect(waiting()).toEqual([]);
  expect(stored().cacheItems).toEqual([]);
  // Apart from the first request, each one carried the same 30 records: retries neither split the
  // batch nor add to it.
  expect(new Set(requests.slice(1).map((request) => recordsIn(request).length))).toEqual(new Set([30]));
});

test('at most 1000 records wait; they outlive a restart, and a full device does no harm', async () => {
  const first = start({ answer: () => ({ after: 3000 }) });
  // The slow answer keeps the first batch under way while later records push its members out of
  // the list.
  for (const id of events(1, 1500)) first.statis.reportPointEvent(id, 0);
  expect(first.waiting()).toHaveLength(1000);
  // the batch on its way was among the dropped ones; none of the others may go with it
  await advance(3.5);
  expect(first.waiting()).toHaveLength(1000);
  // The last 1000 of 1500 ids would begin at 501. One more record that the SDK made itself has
  // come in during the wait, so 501 has gone too.
  expect(first.waiting()[0]?.updata[2]).toBe('502');
  // From here on the device takes no more writes, yet the new record must still be kept in memory.
  first.storage.refuses = () => true;
  first.statis.reportPointEvent(2000, 0);
  expect(first.last()?.updata[2]).toBe('2000');
  const second = start({ storage: { [KEY]: first.storage.get(KEY)! } });
  // Storage still begins with 502, since the last write was refused. The second start adds its own
  // record to the full list, and that drops 502.
  expect(second.waiting()[0]?.updata[2]).toBe('503');
  // Text that is cut off, null in place of an object, and a list with an empty entry: each is
  // given up, and only the new start record waits.
  for (const text of ['{"cacheItems":', 'null', '{"cacheItems":[null]}'])
    expect(start({ storage: { [KEY]: text } }).waiting()).toHaveLength(1);
});

test('without an address everything is counted, but nothing kept or sent', async () => {
  const { statis, waiting, storage, server, host } = start({ settings: { s_sdk_statvault_url: '' } });
  statis.reportPointEvent(9, 1);
  await advance(20);
  // After 20 seconds hiding the game also reports the online time, which takes the immediate way
  // to the service and not the timed one.
  host.hide();
  expect(statis.counters.genPointEventLog()).toEqual(['9-1: 1']);
  expect([waiting(), JSON.parse(storage.get(KEY)!).cacheItems]).toEqual([[], []]);
  expect(server.requests.filter(({ method }) => method === 'POST')).toEqual([]);
});

test('a service address that comes with the remote parameters is in time for the start record', async () => {
  const { waiting } = startSdkWith(JSON.stringify({ s_sdk_statvault_url: NORMAL }));
  await advance(0.2);
  // Type 61-1 is the start of the game and 61-4 the request for the parameters.
  expect(waiting().map(({ typeid }) => typeid)).toEqual(expect.arrayContaining(['61-1', '61-4']));
});

test('records of closed or unknown types are dropped; the values of all others become texts', () => {
  const { statis, waiting, last, sdk } = start();
  const before = waiting().length;
  statis.reportUserEvent(['commonEvent', 'x']);
  // A closed type is still counted, as the log of coin changes below shows, because counting comes
  // before the uploader's check.
  statis.reportUserActionEvent(['2', '0', '150', 1], '61-5');
  statis.reportUserActionEvent(['x'], '61-99');
  expect(waiting()).toHaveLength(before);
  expect(statis.counters.getCoinChangeLog()).toEqual(['2-0-1  次数：1   货币数量：150']);
  sdk.channelInfo.copChannelId = '9';
  statis.reportUserActionEvent(['47001', null, 3], '61-7');
  const { updata, typeid } = last()!;
  expect(typeid).toBe('61-7');
  // The first three fields are the common head. The values follow with null as an empty text, then
  // both versions and the channel id.
  expect(updata.slice(3)).toEqual(['47001', '', '3', '101', expect.any(String), '9']);
  expect(updata[0]).toBe('2024-01-01 12:00:00');
});

test('a point event has the user id and two whole numbers; one with too large an id is dropped', () => {
  const { statis, sdk, waiting, last } = start();
  const before = waiting().length;
  // 22 characters between the two numbers, of which the record keeps the last 20.
  const random = 'abcdefghijklmnopqrstuv';
  sdk.channelInfo._sdkUserId = `1_${random}_0`;
  // 70000 is cut to 65535, which falls into category 65, and that category is not open.
  statis.reportPointEvent(70000, 1);
  expect(waiting()).toHaveLength(before);
  // Text without leading digits counts as 0, and `7x` as 7.
  statis.reportPointEvent('abc', '7x');
  expect(last()?.updata).toEqual([random.slice(2), cConfig.s_sdk_cop_channel_id, '0', '7']);
  // An id without the three-part form is used whole.
  sdk.channelInfo._sdkUserId = 'guest';
  for (const id of [10, 9, 9]) statis.reportPointEvent(id, 1);
  expect(last()?.updata[0]).toBe('guest');
  // The log is sorted by number: 9 comes before 10, although 10 was reported first. The dropped
  // event is not in it.
  expect(statis.counters.genPointEventLog()).toEqual(['0-7: 1', '9-1: 2', '10-1: 1']);
});

test('ads and payments are reported with their result and both versions', () => {
  const { statis, last, requests, sdk } = start();
  sdk.channelInfo.channelName = 'host';
  const item = new ZuAdvItem(4, '{}', 'tag');
  // Without the first three fields, among them the time.
  const fields = () => last()!.updata.slice(3).join();
  const versions = `${cConfig.s_sdk_cop_version},${cConfig.s_sdk_version}`;
  const ad = `${versions},${item.advGroupId},4,tag`;
  statis.reportAdvTotalRequest(item);
  expect(fields()).toBe(`,${item.advType ?? ''},totalAdvRequest,,${ad},,,`);
  item.showAdvType = 'video';
  // The provider and its unit are given here once; the later reports of this item repeat them.
  statis.reportAdvBranchRequest(item, 'provider', 'unit');
  // Ten characters go in and six are expected in the record.
  statis.reportAdvSuccess(item, '一二三四五六七八九十');
  expect(fields()).toBe(`provider,video,success,,${ad},一二三四五六,unit,`);
  statis.reportAdvFail(item, 'none');
  expect(fields()).toContain('failed,none');
  requests.length = 0;
  statis.reportAdvClose(item, '12');
  // No time has passed since the call, so the record was posted at once.
  expect(recordsIn(requests[0]!)[0]!.updata.at(-1)).toBe('12');
  // Prices are in hundredths, so 600 is 6.00; a missing price gives 0.00.
  statis.reportPaySuccess('gold', 600);
  expect(fields()).toBe(`host,gold,6.00,success,${versions}`);
  statis.reportPayFail('gold', undefined);
  expect(fields()).toBe(`host,gold,0.00,failed,${versions}`);
});

test('hiding the game reports how long it was visible', async () => {
  const { host, requests, clock } = start();
  const posted = () => requests.flatMap(recordsIn).filter(({ typeid }) => typeid === '61-6');
  await advance(3);
  // Three seconds are too short to be reported.
  host.hide();
  expect(posted()).toEqual([]);
  host.show();
  await advance(10);
  host.hide();
  expect(posted().map(({ updata }) => updata[4])).toEqual(['10']);
  host.show();
  // The clock is set back, which makes the visit negative; it must not produce a record.
  clock.setWall(0);
  host.hide();
  expect(posted()).toHaveLength(1);
});

test('the start record waits for the source of the start, but no longer than ten seconds', async () => {
  const { statis, waiting } = start();
  const starts = () => waiting().filter(({ typeid }) => typeid === '61-1');
  expect(starts()).toHaveLength(1);
  statis.addPreparationFlag('source');
  // The SDK has already reported one start. A second one is announced by hand, now with a flag in
  // its way.
  statis.onCmdSdkOnGameStart();
  await advance(1);
  expect(starts()).toHaveLength(1);
  statis.setGameStartSourceMsg('friend');
  statis.removePreparationFlag('source');
  await advance(0.1);
  expect(starts()[1]?.updata.at(-1)).toBe('friend');
  statis.addPreparationFlag('never');
  statis.onCmdSdkOnGameStart();
  // 9.9 seconds are within the limit; the further 0.2 pass it, and the record goes out although
  // the flag is still there.
  await advance(9.9);
  expect(starts()).toHaveLength(2);
  await advance(0.2);
  expect(starts()).toHaveLength(3);
});

test.each([
  ['s_sdk_statvault_legacy_host', 'none.test', ['107', '5', '']],
  ['s_sdk_statvault_legacy_host', 'statistics.test', []],
])("the SDK's own events are dropped only on the legacy host (%s: %s)", (name, value, fields) => {
  const { statis, waiting } = start({ settings: { [name]: value } });
  const count = waiting().length;
  statis.reportOpenCdk(5);
  // on the legacy host this type is closed
  expect(
    waiting()
      .slice(count)
      .flatMap(({ updata }) => updata.slice(3, 6)),
  ).toEqual(fields);
});

test('a tester switches to the test service and sees the counters', async () => {
  const { statis, sdk, last, stored, requests, answers } = start();
  const panel = sdk.moduleCheckerManager;
  sdk.channelInfo.uuid = 'player';
  const items = panel.collectionConfig();
  let userId = '';
  // The input field is read at each click, so changing `userId` below is like typing into it.
  vi.spyOn(panel, 'getItemText').mockImplementation(() => userId);
  const setItemText = vi.spyOn(panel, 'setItemText').mockImplementation(() => {});
  const alertPrompt = vi.spyOn(panel, 'alertPrompt').mockImplementation(() => {});
  const showMsgTip = vi.spyOn(panel, 'showMsgTip').mockImplementation(() => {});
  let choice: unknown = 1;
  const picker = vi
    .spyOn(panel, 'showPickerDialog')
    .mockImplementation((_title, _entries, onPick) => (onPick as (value: unknown) => void)(choice));
  const click = (text: string) =>
    items.find((item) => item.type === 'button' && item.text === text)!.onClick!();

  click('切换数据上传模式..');
  expect(alertPrompt).toHaveBeenCalledWith('提示', '请设置测试用户id', '好的');
  // Without a user id the mode stays 0 and the label is left as it was.
  expect([statis.getPostStatvaultMode(), setItemText.mock.calls.length]).toEqual([0, 0]);

  userId = 'tester';
  click('切换数据上传模式..');
  expect(showMsgTip).toHaveBeenCalledWith('已开启测试模式');
  expect(setItemText).toHaveBeenCalledWith('labelPostDataMode', '当前数据上传模式:测试模式');
  statis.reportCopFail('timeout');
  // In test mode the type number begins with 1 and not 61, and the second field is the tester's
  // id.
  expect([last()?.typeid, last()?.updata[1]]).toEqual(['1-4', 'tester']);
  expect(stored()).toMatchObject({ postStatvaultTestMode: 1, postStatvaultTestUserId: 'tester' });
  await advance(5);
  expect(requests.at(-1)?.url).toBe(TEST);

  choice = 0;
  click('切换数据上传模式..');
  // Going back restores the player's own id and removes the tester's from storage.
  expect([statis.channelInfoUuid, stored().postStatvaultTestUserId]).toEqual(['player', null]);

  for (const key of ['9', '10']) statis.reportUserActionEvent([key, '1'], '61-7');
  const listing = items.findIndex(({ text }) => text === '自定义统计记录:');
  // The button stands two places after its label in the list.
  items[listing + 2]!.onClick!();
  // This log is sorted as text, so 10 comes before 9, unlike the log of point events.
  expect(picker.mock.lastCall?.[1].map(({ text }) => text)).toEqual(['10-1: 1', '9-1: 1']);
  click('跳过新手引导');
  expect(answers.at(-1)).toEqual({ cmd: '/c/jumpNewGuide', data: {} });
});
