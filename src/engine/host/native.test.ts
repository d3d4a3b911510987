import { afterEach, expect, test, vi } from 'vitest';
import { nativeInPage } from './native';

afterEach(() => void vi.unstubAllGlobals());

test('a browser has no app around the page', () => {
  expect(nativeInPage()).toBeUndefined();
});

test('whatever an app leaves out is off', () => {
  vi.stubGlobal('ZuNativeController', { sendMsgToSdk: () => {} });
  const app = nativeInPage()!;
  expect(app.call('', 'sendMsgToSdk', '{}')).toBeUndefined();
  // A missing method throws instead of returning undefined, because undefined is already the
  // normal result of methods that return nothing.
  expect(() => app.call('', 'setCallFuncName', 'x')).toThrow('setCallFuncName');
  expect({ exists: app.fileExists('a'), text: app.readFile('a'), isWritten: app.writeFile('a', '') }).toEqual(
    { exists: false, text: null, isWritten: false },
  );
  expect([app.exit, app.patches]).toEqual([undefined, undefined]);
});

test('the methods are called on the object itself, which Android insists on', () => {
  class Controller {
    /**
     * A private field can be read only through its own instance, so a method called without its
     * object would throw here.
     */
    readonly #texts = new Map([['a', 'text']]);
    sendMsgToSdk = vi.fn();
    readFile(path: string) {
      return this.#texts.get(path);
    }
    exit() {
      this.#texts.clear();
    }
  }
  const controller = new Controller();
  vi.stubGlobal('ZuNativeController', controller);
  const app = nativeInPage()!;
  app.call('ZuNativeController', 'sendMsgToSdk:', '{}');
  expect(controller.sendMsgToSdk).toHaveBeenCalledExactlyOnceWith('{}');
  // The controller has no fileExists, so the answer comes from readFile: text for 'a' means true,
  // null for 'b' means false.
  expect([app.readFile('a'), app.fileExists('a'), app.fileExists('b')]).toEqual(['text', true, false]);
  app.exit!();
  expect(app.readFile('a')).toBeNull();
});
