/*
 * Checks the game's clipboard commands from request to answer, with a channel, without one, and
 * through the SDK's own manager. `ask` sends a command and returns the answers that came back. The
 * `Channel` class stands in for a host by keeping the text in a field.
 */
import { expect, test, vi } from 'vitest';
import { startSdk } from '#harness/sdk';
import { ZuClipboardManager } from '#zusdk/core/ZuClipboardManager';
import { ZuModuleZusdkDemo } from '../zusdkdemo/ZuModuleZusdkDemo';
import { ZuChannelModuleWebmobileBase } from './ZuChannelModuleWebmobileBase';
import { ZuModuleClipboard } from './ZuModuleClipboard';

/** A channel that leaves the game's clipboard commands to the common module. */
class Channel extends ZuChannelModuleWebmobileBase {
  /**
   * Null is the empty clipboard that the first read meets.
   */
  text: string | null = null;
  override _hook_getClipboardData(callback: (text: string | null) => void): void {
    callback(this.text);
  }
  override _hook_setClipboardData(text: string, callback: (bSuccessful: boolean) => void): void {
    this.text = text;
    callback(true);
  }
  override _hook_isSupportClipboard(): boolean {
    return true;
  }
}

test('the game reads what it has set; an empty clipboard is a failure', () => {
  const { ask } = startSdk({ modules: [ZuModuleClipboard, Channel] });
  const read = () => ask('/c/getClipboardData', { userData: 'u' });
  const cmd = '/c/getClipboardDataResult';
  expect(read()).toEqual([{ cmd, data: { code: 0, msg: '获取失败', clipboardData: null, userData: 'u' } }]);
  // No `userData` was sent, so it is undefined in the answer, which `toEqual` treats like a
  // missing key.
  expect(ask('/c/setClipboardData', { clipboardData: 'abc' })).toEqual([
    { cmd: '/c/setClipboardDataResult', data: { code: 1, msg: '保存成功', clipboardData: 'abc' } },
  ]);
  expect(read()).toEqual([{ cmd, data: { code: 1, msg: '获取成功', clipboardData: 'abc', userData: 'u' } }]);
  expect(ZuClipboardManager.getInstance().isSupport()).toBe(true);
});

test('without a channel there is no clipboard, and every request is answered all the same', () => {
  const { ask, sdk } = startSdk({ modules: [ZuModuleClipboard] });
  // Asking for element 0 also shows that each request got an answer.
  const codes = ['get', 'set'].map((verb) => ask(`/c/${verb}ClipboardData`)[0]!.data.code);
  expect(codes).toEqual([0, 0]);
  // Set to true beforehand, so that the false below can only come from the handling of
  // `/c/setVersion`.
  sdk.channelInfo.isSupportClipboardData = true;
  ask('/c/setVersion');
  expect(sdk.channelInfo.isSupportClipboardData).toBe(false);
});

test('the SDK itself can read back what it has copied', () => {
  startSdk({ modules: [ZuModuleZusdkDemo] });
  const clipboard = ZuClipboardManager.getInstance();
  const heard = vi.fn();
  clipboard.setClipboardData('abc', heard);
  clipboard.getClipboardData(heard);
  // One mock hears both callbacks: true from the copying, then the text from the reading.
  expect(heard.mock.calls).toEqual([[true], ['abc']]);
});
