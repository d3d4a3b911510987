/*
 * Runs the gift code and player data modules against a fake server, and compares what the game is
 * answered, what is reported and what was sent. Tables pair each kind of service answer with its
 * expected outcome. Two further tests start the SDK as the built game and check that the demo
 * module gives away neither goods nor simulated messages.
 */
import { expect, test, vi } from 'vitest';
import type { FakeAnswer } from '#engine/http/fakeHttp';
import { advance } from '#harness/engine';
import { startSdk } from '#harness/sdk';
import { cConfig } from '#zusdk/assets/cConfig';
import type { ZuModuleClass } from '#zusdk/core/ZuModuleBase';
import { ZuEvent } from '#zusdk/events/ZuEvent';
import { ZuModuleZusdkDemo } from '../zusdkdemo/ZuModuleZusdkDemo';
import { ZuModuleCdk } from './ZuModuleCdk';
import { ZuModuleUserData } from './ZuModuleUserData';

/**
 * Starts the SDK with the one module under test.
 */
const start = (module: ZuModuleClass) =>
  startSdk({
    modules: [module],
    // The addresses have to match the host names that the tests give to `server.on`.
    prepare: () =>
      Object.assign(cConfig, {
        s_sdk_cdk_url: 'https://codes.test/usecdk',
        s_sdk_user_data_save_url: 'https://saves.test/save',
        s_sdk_user_data_get_url: 'https://saves.test/get',
      }),
  });

const GOODS = [{ goodsid: 2, count: 100 }];
/**
 * What the game gets for a code that the service turned down: an empty list and the reason.
 */
const refused = (message: string) => ({ code: 0, data: [], message });

// Each row has a name, the service's answer, the data for the game and the code for the
// statistics. Codes that are passed on stay text, as in "2", while the module's own 1 and 0 are
// numbers.
test.each<[string, FakeAnswer, object, string | number]>([
  ['a list', JSON.stringify({ code: '0', message: GOODS }), { code: 1, data: GOODS, message: '兑换成功' }, 1],
  [
    'a quoted list',
    `{"code":"0","message":"${JSON.stringify(GOODS)}"}`,
    { code: 1, data: GOODS, message: '兑换成功' },
    1,
  ],
  [
    'an escaped list with amounts of 0',
    JSON.stringify({ message: '[{"goodsid":"0","count":"0"}]', code: 0 }),
    { code: 1, data: [{ goodsid: '0', count: '0' }], message: '兑换成功' },
    1,
  ],
  [
    'a list under code 1',
    JSON.stringify({ code: 1, data: GOODS }),
    { code: 1, data: GOODS, message: '兑换成功' },
    1,
  ],
  ['a refusal', '{"code":"2","message":"已使用"}', refused('已使用'), '2'],
  ['a refusal with code 1', '{"code":"1","message":"已过期","data":[]}', refused('已过期'), 0],
  ['a success without goods', '{"code":"0","message":"ok"}', refused('ok'), '0'],
  ['no JSON', '<html>', refused('数据异常'), ''],
  ['null', 'null', refused('数据异常'), ''],
  ['a fault', { status: 500 }, { code: 0, message: '请求超时' }, 0],
  ['silence', null, { code: 0, message: '请求超时' }, 0],
])('what a gift code brings when the service answers with %s', async (_name, given, data, reported) => {
  const { ask, answers, server, sdk } = start(ZuModuleCdk);
  server.on('codes.test', () => given);
  // The spy still calls the real method, so the reporting itself runs as usual.
  const reportOpenCdk = vi.spyOn(sdk.statisManager, 'reportOpenCdk');
  ask('/c/useCdkey', { userId: 'a+b', cdkStr: 'x&y z', channelId: 3 });
  // Long enough for the silent service, whose request must have ended as a failure by now.
  await advance(5.1);
  expect(answers).toEqual([{ cmd: '/c/useCdkey', data }]);
  expect(reportOpenCdk.mock.calls).toEqual([[reported]]);
  // Reading the query decodes it. A plus sign would come back as a space and an ampersand would
  // split the value, so these inputs show that both were escaped.
  const query = new URL(server.requests.at(-1)!.url).searchParams;
  expect([...query]).toEqual([
    ['userId', 'a+b'],
    ['cdkStr', 'x&y z'],
    ['appId', '0'],
    ['channelId', '3'],
  ]);
});

test('players of the built game get nothing for a code as long as there is no service', async () => {
  // Set before the SDK starts, so that it starts as the built game does.
  vi.stubEnv('DEV', false);
  vi.stubEnv('MODE', 'production');
  const { ask, answers } = startSdk({ modules: [ZuModuleCdk, ZuModuleZusdkDemo] });
  vi.unstubAllEnvs();
  ask('/c/useCdkey', { userId: 'a', cdkStr: 'x', channelId: 3 });
  await advance(0.1);
  // The single answer is the one of a failed request, so the demo module has added no goods of its
  // own.
  expect(answers).toEqual([{ cmd: '/c/useCdkey', data: { code: 0, message: '请求超时' } }]);
});

test('players of the built game read nothing of a simulation', () => {
  vi.stubEnv('DEV', false);
  vi.stubEnv('MODE', 'production');
  const { ask, answers } = startSdk({ modules: [ZuModuleZusdkDemo] });
  // The environment is restored only after this command, so the built game's settings also hold
  // while it is handled.
  ask('/c/installShortcut', { userData: '' });
  vi.unstubAllEnvs();
  expect(answers).toEqual([{ cmd: '/c/installShortcutResult', data: { code: 1, msg: '', userData: '' } }]);
});

// Each row gives the service's answer, then code and message for saving, then code, data and
// message for loading.
test.each<[FakeAnswer, [number, string], [number, unknown, string]]>([
  ['{"code":0,"data":{"gold":5}}', [1, '存档成功'], [1, { gold: 5 }, '模拟成功']],
  ['{"code":"3","data":{"gold":5}}', [0, '存档失败'], [0, {}, '读取存档失败']],
  ['<html>', [0, '存档失败'], [0, {}, '读取存档失败']],
  [{ status: 500 }, [0, '存档超时'], [0, {}, '读取存档超时']],
])('saving and loading the player data when the service answers %j', async (given, saved, loaded) => {
  const { sdk, server, answers } = start(ZuModuleUserData);
  // The handlers are called directly, since the module registers them with `PRIORITY_DISABLE`.
  const module = sdk.modules[0] as ZuModuleUserData;
  server.on('saves.test', () => given);
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  // The first save has no ID and must only warn. The answers compared below hold nothing from it.
  sdk.channelInfo.uuid = '';
  module.onCmdSaveUserData(new ZuEvent('', { userData: { gold: 5 } }));
  expect(warn).toHaveBeenCalledWith('ZuModuleUserData.onCmdSaveUserData userId not found!');
  warn.mockRestore();
  sdk.channelInfo.uuid = 'me';
  // The same data again, now with an ID, so this time a request goes out.
  module.onCmdSaveUserData(new ZuEvent('', { userData: { gold: 5 } }));
  module.onCmdGetUserData(new ZuEvent(''));
  await advance(0.1);
  const [code, userData, msg] = loaded;
  expect(answers).toEqual([
    { cmd: '/c/saveUserDataResult', data: { code: saved[0], msg: saved[1] } },
    { cmd: '/c/getUserDataResult', data: { code, userData, msg } },
  ]);
  const save = server.requests.find(({ url }) => url.includes('/save'))!;
  // The body is a form: `userId` is a plain field, and the player's data is JSON text inside
  // another one.
  expect(Object.fromEntries(new URLSearchParams(save.body))).toEqual({ userId: 'me', data: '{"gold":5}' });
});
