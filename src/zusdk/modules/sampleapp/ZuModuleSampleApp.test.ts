/*
 * Puts a made-up host object into the global scope, starts the SDK with the example module behind
 * the standard ones, and sends it a payment, a video and a share. The host keeps the first two
 * promises and breaks the third, so both result codes come up.
 */
import { expect, test, vi } from 'vitest';
import { startSdk } from '#harness/sdk';
import { SDK_MODULES } from '../list';
import { ZuModuleSampleApp } from './ZuModuleSampleApp';

test('the host does what the game asks for, and the game hears how it went', async () => {
  const sampleApp = {
    playVideo: () => Promise.resolve(true),
    buy: vi.fn(() => Promise.resolve(true)),
    share: () => Promise.reject(new Error('no network')),
  };
  // It must be in place before the SDK starts, because the module looks for it once, in `init`.
  vi.stubGlobal('sampleApp', sampleApp);
  const { ask, answers, sdk } = startSdk({ modules: [...SDK_MODULES, ZuModuleSampleApp] });
  const order = { payId: 'gems_10', userData: '{"orderNumber":7}' };
  const video = { advId: '4', userData: '{}' };
  expect([
    ask('/c/openPay', order),
    ask('/c/openAdv', video),
    ask('/c/openShare', { userData: 'x' }),
  ]).toEqual([[], [], []]);
  // The handlers await the host's promise before they answer, so the calls above came back empty.
  await vi.waitFor(() => expect(answers).toHaveLength(3));
  expect(sampleApp.buy).toHaveBeenCalledExactlyOnceWith('gems_10');
  expect(answers).toEqual(
    expect.arrayContaining([
      { cmd: '/c/payResult', data: { code: 1, ...order } },
      { cmd: '/c/openAdvResult', data: { code: 1, ...video } },
      { cmd: '/c/shareResult', data: { code: 0, userData: 'x' } },
    ]),
  );
  // the development channel takes the rest, but promises nothing that the host lacks
  expect(ask('/c/getShortcutState')).toMatchObject([{ data: { state: 0 } }]);
  expect(sdk.channelInfo.toResponseData()).toMatchObject({
    payInfo: null,
    isShareEnabled: true,
    isSupportRecordShare: false,
  });
});
