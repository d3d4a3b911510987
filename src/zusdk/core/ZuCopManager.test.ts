/*
 * Runs the SDK against a fake parameter server with a simulated clock and follows an answer from
 * the request to the settings, to copManager and to the text the game gets. The tests in the
 * middle are about time: how soon a failed request is repeated, when the game stops waiting and
 * which failures slow the repeats down. The last two cover what a tester can do, simulating a city
 * and reading the parameters.
 */
import { expect, test, vi } from 'vitest';
import { advance } from '#harness/engine';
import { type SdkSetup, startSdk } from '#harness/sdk';
import { cConfig } from '../assets/cConfig';
import { ZuConfig } from './ZuConfig';
import { ZuConsts } from './ZuConsts';

const FILE = 'parameters.json';
const RETRY = ZuConsts.COP_RETRY_TIME_SEC;

/** The SDK with a parameter server; an answer may be a function of the number of the request. */
const startWith = async (
  answer: object | string | ((n: number) => string | object | null),
  setup: SdkSetup = {},
) => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  let n = 0;
  // An object is turned into JSON once; a function is called for each request with its number,
  // starting at 1, and its null means that the server can't be reached.
  const text = typeof answer === 'object' ? JSON.stringify(answer) : answer;
  const device = startSdk({
    ...setup,
    prepare: ({ server }) => server.on(FILE, () => (typeof text === 'function' ? text(++n) : text)),
  });
  // Long enough for the first request to be answered, so that the tests begin with its result.
  await advance(0.1);
  const { copManager, channelInfo } = device.sdk;
  // A function, because the list of requests keeps growing while the clock is advanced.
  const asked = () => device.server.requests.filter(({ url }) => url.includes(FILE)).map(({ url }) => url);
  return { ...device, copManager, channelInfo, asked };
};

test('remote parameters override defaults and settings; the prefix of a name gives the type', async () => {
  const { copManager, channelInfo, answers, asked } = await startWith({
    i_sdk_phone_vibrate: '12.5',
    t_customer_service_info: '["a","b"]',
    t_broken: 'no json',
    t_list: [1],
    b_share: '1',
    s_sdk_licence_info: 'nil',
    s_activity_choose: '1',
    s_sdk_weixin_appsecret: 'hidden',
  });
  expect(asked()).toEqual([expect.stringMatching(/\/parameters\.json\?gameid=1&qudao=0&version=101$/)]);
  // The prefix i_ makes a number of '12.5', and t_ wants a text holding JSON: both 'no json' and
  // the ready array end as ''. A b_ value stays the text '1'.
  expect(copManager.cop).toMatchObject({ i_sdk_phone_vibrate: 12.5, t_broken: '', t_list: '', b_share: '1' });
  expect(ZuConfig.get('t_customer_service_info')).toEqual(['a', 'b']);
  expect(ZuConfig.get('s_sdk_licence_info')).toBe('');
  const copInfo = JSON.parse(channelInfo.copInfo);
  // The text for the game also has values the server did not send, such as ad_h5 and cop_version,
  // but lacks the app secret.
  expect(copInfo).toMatchObject({ ad_h5: '0', s_activity_choose: '1', b_share: '1', cop_version: '101' });
  expect(channelInfo.copInfo).not.toContain('hidden');
  expect(answers).toEqual([
    { cmd: '/c/copInfoResult', data: { copInfo: channelInfo.copInfo, referenceBannerHeight: 200 } },
  ]);
});

test('each answer replaces the one before it: what it does not name has its default again', async () => {
  // Written as text on purpose: JSON.parse makes __proto__ an ordinary key, whereas in an object
  // literal it would set the prototype. Neither reader may find the a inside it.
  const { copManager } = await startWith((n) =>
    n === 1 ? '{"i_net_timeout":"7","__proto__":{"a":1}}' : '{}',
  );
  expect(ZuConfig.get('i_net_timeout')).toBe(7);
  expect([ZuConfig.get('a'), copManager.get('a')]).toEqual([undefined, undefined]);
  copManager.requestServerCop();
  await advance(0.1);
  // The second answer is empty, so the 7 of the first gives way to the default.
  expect(ZuConfig.get('i_net_timeout')).toBe(5000);
});

test('an unreachable server is asked again until it answers, no more often when a tester asks, too', async () => {
  const { copManager, channelInfo, asked } = await startWith((n) => (n < 5 ? null : '{"b_late":"1"}'));
  expect(channelInfo.getPreparationFlags()).toEqual(['cop']);
  // the game waits no longer than five seconds
  await advance(5);
  expect(channelInfo.isReady()).toBe(true);
  // Two extra calls in a row must not start extra chains of repeats: a little over one interval
  // later there are three requests in all.
  copManager.requestServerCop();
  copManager.requestServerCop();
  await advance(RETRY + 4);
  expect(asked()).toHaveLength(3);
  await advance(2 * (RETRY + 5));
  expect([asked().length, copManager.get('b_late')]).toEqual([5, '1']);
  // The fifth request was the first to be answered, and after it the asking ends.
  await advance(4 * RETRY);
  expect(asked()).toHaveLength(5);
});

// For these two failures the interval must stay short. After 1200 seconds of failing, one interval
// and five seconds are enough, which would not hold if the pauses had grown as they do for a 404.
test.each([
  ['a phone has its network again', null],
  ['the server is well again', { status: 503 }],
])('half a minute after %s the parameters are there', async (_what, fault) => {
  let bWell = false;
  const { copManager } = await startWith(() => (bWell ? '{"b_late":"1"}' : fault));
  await advance(1200);
  bWell = true;
  await advance(RETRY + 5);
  expect(copManager.get('b_late')).toBe('1');
});

test('where there is no such file, the game asks less and less, and reports it once', async () => {
  const address = () => Object.assign(cConfig, { s_sdk_statvault_url: 'https://statistics.test/up' });
  const requests: string[] = [];
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const { sdk } = startSdk({
    prepare: ({ server }) => {
      address();
      // The statistics server refuses too, and the report of the failure is then looked for among
      // the items the uploader still holds.
      server.on('statistics.test', () => ({ status: 503 }));
      server.on(FILE, ({ url }) => {
        requests.push(url);
        return { status: 404 };
      });
    },
  });
  await advance(RETRY + 1);
  // The first repeat still comes after the usual interval; the pauses grow later.
  expect(requests).toHaveLength(2);
  await advance(3600);
  expect(requests.length).toBeGreaterThan(8);
  // With both limits the hour brings 7 to 10 further requests: the game goes on asking, but far
  // apart.
  expect(requests.length).toBeLessThan(13);
  const failures = sdk.statisManager.uploader.cacheItems.filter(({ typeid }) => typeid === '61-4');
  expect(failures).toHaveLength(1);
});

// One text is no JSON and the other is JSON but no table. Both count as answered: the defaults
// apply, the game need not wait and no repeat follows.
test.each(['<html>', '[1]'])('%s is an empty answer and not asked for again', async (text) => {
  const { copManager, channelInfo, asked } = await startWith(text);
  expect([copManager.serverCop, copManager.get('ad_h5'), channelInfo.isReady()]).toEqual([{}, '0', true]);
  await advance(2 * RETRY);
  expect(asked()).toHaveLength(1);
});

test('a tester may pretend to be in another city from the next start on', async () => {
  const { copManager, storage, sdk } = await startWith({});
  copManager.setSimulateCityId(201);
  expect([...sdk.moduleCheckerManager.debugInfos.values()]).toEqual([
    '已开启COP调试模式，模拟城市：201_上海',
  ]);
  // The second start gets the stored texts of the first, which is how the chosen city reaches the
  // address of its request.
  const next = await startWith({}, { storage: Object.fromEntries(storage.texts) });
  expect(next.asked()[0]).toMatch(/&carrierid=0&zoneid=201$/);
  // An empty id ends the simulation, and the note in the panel goes with it.
  next.copManager.setSimulateCityId('');
  expect(next.sdk.moduleCheckerManager.debugInfos.size).toBe(0);
});

test('a tester reads the parameters, but no secret, and can choose a city', async () => {
  const { sdk, copManager } = await startWith({ b_share: '1', s_sdk_vivo_app_secret: 'hidden' });
  const { moduleCheckerManager: panel } = sdk;
  const shown = vi.spyOn(panel, 'setItemText').mockImplementation(() => {});
  const picker = vi.spyOn(panel, 'showPickerDialog').mockImplementation(() => {});
  const items = panel.collectionConfig();
  const press = (text: string) => items.find((item) => item.text === text)!.onClick!();
  press('远程cop');
  expect(shown).toHaveBeenLastCalledWith(
    'labelCop',
    '远程cop：\n[b_share] = [1]\n[s_sdk_vivo_app_secret] = [******]\n',
  );
  press('选择城市..');
  const [, first, choose] = picker.mock.lastCall!;
  // The short list begins with the entry that ends the simulation, followed by the unknown city.
  expect([first.length, first[0]!.text, first[1]!.text]).toEqual([16, '_关闭城市模拟', '100_未知城市']);
  // The last entry of the short list is no city: choosing it opens a second picker, whose call is
  // read next. There the last entry is a real one, with the id 3101.
  choose(first.at(-1)!.value);
  const [, all, chooseAny] = picker.mock.lastCall!;
  chooseAny(all.at(-1)!.value);
  expect(copManager.simulateCityId).toBe(3101);
});
