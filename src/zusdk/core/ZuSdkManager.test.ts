/*
 * Checks how the SDK answers the game: what it holds back until the game has loaded, when it lets
 * the game begin, and what it replies to failing, unhandled or malformed requests. The cases boot
 * the SDK with their own choice of modules, send commands through ask and compare the answers that
 * come back, sometimes after moving the clock. A small module that returns its input shows whether
 * answers pass, and further listeners on the event bus stand in for broken handlers.
 */
import { expect, test, vi } from 'vitest';
import { advance, expectErrors } from '#harness/engine';
import { startSdk } from '#harness/sdk';
import { ZuEventDispatcher } from '../events/ZuEventDispatcher';
import { ZuSdkMiddleware } from '../middleware/ZuSdkMiddleware';
import { ZuConsts } from './ZuConsts';
import { ZuModuleBase } from './ZuModuleBase';
import { ZuSdkManager } from './ZuSdkManager';

const listen = (type: string, fn: (data: any) => void, priority = 1) =>
  ZuEventDispatcher.getInstance().addListener(type, priority, (event) => fn(event.data));

/** Answers "/c/echo" with what it got. */
class Echo extends ZuModuleBase {
  override init(): void {
    super.init();
    listen('/c/echo', (data) => ZuSdkManager.getInstance().response('/c/echoResult', data));
  }
}

test('until the game has loaded, answers are held back, except for the channel info', async () => {
  const { ask, answers } = startSdk({ modules: [Echo], open: false });
  // Nothing comes back now, yet the three answers are not lost: they follow below.
  for (const n of [1, 2, 3]) expect(ask('/c/echo', { n })).toEqual([]);
  expect(ask('/c/getBaseChannelInfo').map(({ cmd }) => cmd)).toEqual(['/c/getBaseChannelInfoResult']);
  ask('/c/setVersion');
  await advance(3.1);
  // The channel info opens the gate, and the held answers follow in the order of asking; slice
  // drops the answer already seen above.
  expect(answers.slice(1).map(({ cmd, data }) => data.n ?? cmd)).toEqual(['/c/channelInfoResult', 1, 2, 3]);
  expect(ask('/c/echo', { n: 4 })).toHaveLength(1);
  expect(ask('/c/setVersion').map(({ cmd }) => cmd)).toEqual(['/c/channelInfoResult']);
});

test.each([
  ['as soon as everything is ready', 1.2, 1.2],
  ['without what is not ready after three seconds', 60, 3],
])('the game may begin %s', async (_name, readyAfter, begins) => {
  const { sdk, ask, answers, clock } = startSdk({ modules: [], open: false });
  await advance(1);
  sdk.channelInfo.addPreparationFlag('slow');
  expect(ask('/c/setVersion')).toEqual([]);
  clock.setTimeout(() => sdk.channelInfo.removePreparationFlag('slow'), readyAfter * 1000);
  // a changed clock of the device must not hold up the game
  clock.setWall(0);
  // Both spans run from the command above: nothing at 1.15 s or 2.95 s, an answer by 1.25 s or
  // 3.05 s.
  await advance(begins - 0.05);
  expect(answers).toEqual([]);
  await advance(0.1);
  expect(answers.map(({ cmd }) => cmd)).toEqual(['/c/channelInfoResult']);
  // In the first row the limit of 3 s passes here as well and must not bring a second answer.
  await advance(5);
  expect(answers).toHaveLength(1);
});

test('the game is answered even when a module and the ads fail to start', () => {
  class Broken extends ZuModuleBase {
    override loadSubModules = () => [new Echo()];
    override init(): void {
      throw new Error('module');
    }
  }
  const { ask, sdk } = startSdk({
    modules: [Broken],
    open: false,
    // The spy must be in place before the SDK starts, as init of the ads runs during the start.
    prepare: () => {
      expectErrors('a module does not start', 'a step failed');
      vi.spyOn(ZuSdkManager.getInstance().advManager, 'init').mockImplementation(() => {
        throw new Error('ads');
      });
    },
  });
  expect(sdk.modules).toHaveLength(2);
  // With no flags left the game need not wait, so the answer comes at once.
  sdk.channelInfo.preparationFlags.clear();
  expect(ask('/c/setVersion')).toHaveLength(1);
  expect(ask('/c/echo')).toHaveLength(1);
});

test.each([
  ['openAdv', 'openAdvResult', { advId: 4, userData: 'mine' }],
  ['openPay', 'payResult', { payId: 1, userData: 'mine' }],
  ['openShare', 'shareResult', { userData: 'mine' }],
  ['useCdkey', 'useCdkey', {}],
  ['jumpOtherGame', 'jumpOtherGameResult', { userData: 'mine' }],
])('%s is refused when no module handles it, or when its handler throws', (request, result, data) => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const { ask } = startSdk({ modules: [] });
  // The refusal gives back what was asked, with code 0, so the game can match it to its request.
  const refusal = [{ cmd: `/c/${result}`, data: expect.objectContaining({ ...data, code: 0 }) }];
  expect(ask(`/c/${request}`, data)).toEqual(refusal);
  expectErrors('broken');
  // The second round has a handler that throws; the answer must be the same.
  listen(`/c/${request}`, () => {
    throw new Error('broken');
  });
  expect(ask(`/c/${request}`, data)).toEqual(refusal);
});

test('a command whose data is null is answered like one without data', () => {
  expect(startSdk().ask('/c/openShare', null)).toMatchObject([{ cmd: '/c/shareResult', data: { code: 1 } }]);
});

test('messages without a command are refused, and commands that nobody waits for are not answered', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const refused = ['null', '0', '[]', '{}', 'no json'];
  const { answers, ask, sdk } = startSdk({ modules: [] });
  expectErrors('消息必须为json字符串类型', 'cmd为空', 'SyntaxError');
  for (const text of refused) expect(ZuSdkMiddleware.request(text)).toBe(true);
  expect(ask('/c/openAdvancedSetting')).toEqual([]);
  expect(warn).toHaveBeenCalledWith('未检测到[/c/openAdvancedSetting]监听器');
  expect(answers).toEqual([]);
  for (let i = 0; i < 120; i++) sdk.recordSdkCommunicationLog(String(i));
  // Of 120 entries the oldest, 0 to 19, make room, so the log begins with '20'.
  expect([sdk.getSdkCommunicationLog().length, sdk.getSdkCommunicationLog()[0]]).toEqual([100, '20']);
});

test('hiding the game sends a pause, showing it a resume', () => {
  const log: string[] = [];
  const { host } = startSdk({ modules: [] });
  listen(ZuConsts.CMD_SDK_ON_GAME_PAUSE, () => log.push('pause'));
  listen(ZuConsts.CMD_SDK_ON_GAME_RESUME, () => log.push('resume'));
  host.hide();
  host.show();
  expect(log).toEqual(['pause', 'resume']);
});
