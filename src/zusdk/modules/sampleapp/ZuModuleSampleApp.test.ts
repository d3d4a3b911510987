import { expect, test, vi } from 'vitest';
import { startSdk } from '#harness/sdk';
import { SDK_MODULES } from '../list';
import { ZuModuleSampleApp } from './ZuModuleSampleApp';

test('an app gets the commands that it can carry out, and the game its answers', () => {
  const post = vi.fn();
  vi.stubGlobal('sampleApp', { post, info: { isShareEnabled: false } });
  const { ask, answers, sdk } = startSdk({ modules: [...SDK_MODULES, ZuModuleSampleApp] });
  expect(sdk.channelInfo.isShareEnabled).toBe(false);
  const order = { payId: '2', userData: '{"orderNumber":7}' };
  expect(ask('/c/openPay', order)).toEqual([]);
  expect(JSON.parse(post.mock.lastCall![0])).toEqual({ cmd: '/c/openPay', data: order });
  const answer = { cmd: '/c/payResult', data: { ...order, code: 1 } };
  (globalThis as unknown as { answerGame(text: string): void }).answerGame(JSON.stringify(answer));
  expect(answers).toEqual([answer]);
  // the development channel takes the rest
  expect(ask('/c/getShortcutState')).toHaveLength(1);
});
