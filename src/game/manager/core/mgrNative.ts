import { onReset } from '#engine/boot/reset';
import { host } from '#engine/host/host';
import { Manager } from '#zuframework/manager/Manager';
import { Base64 } from '#zuframework/utils/Base64';
import { Timer } from '#zuframework/utils/Timer';
import { Tools } from '#zuframework/utils/Tools';
import { ZuNativeControllerHtml5 } from '#zusdk/middleware/ZuNativeControllerHtml5';

declare global {
  interface Messages {
    MSG_NATIVE_CALLBACK: { responseData: Answer };
  }
}

type Answer = Record<string, unknown>;

const NATIVE_CLASS = 'ZuNativeController';
const DELIVERY_SPAN = 1 / 60;

/** The only connection to the host. Answers arrive later as MSG_NATIVE_CALLBACK, never inside the call that asked. */
export class mgrNative extends Manager {
  static override place = 8;
  static nativeCallbackPending: Answer[] = [];
  static bRegisterNativeCallback = false;

  static override init(): void {
    super.init();
    // native apps answer by calling these globals
    Object.assign(globalThis, {
      JAVACALLBACK: (text: string) => this.#onNativeText('JAVACALLBACK', text),
      OCCALLBACK: (text: string) => this.#onNativeText('OCCALLBACK', text),
    });
    this.nativeCallbackPending = [];
    if (this.bRegisterNativeCallback) return;
    this.bRegisterNativeCallback = true;
    if (Tools.isPlatformH5()) {
      ZuNativeControllerHtml5.init((text) => this.#onAnswerText(text));
      this.callNative('initZusdk', null);
    } else if (Tools.isAndroidApp()) {
      try {
        host.native?.call(NATIVE_CLASS, 'setCallFuncName', 'JAVACALLBACK');
      } catch (error) {
        console.debug('the app knows by itself where to answer', error);
      }
    }
  }

  static override onLoad(): void {
    super.onLoad();
    Timer.callLoop(DELIVERY_SPAN, () => this.#deliver());
  }

  /**
   * Returns what the controller answers at once: nothing is an empty object, and null says that there is no controller.
   * `error` says that the call failed. With a `text` beside it the call was made, but that text is no JSON.
   */
  static callNative(method: string, data: unknown = {}): Answer | null {
    if (!Tools.isPlatformH5() && !host.native) return null;
    let text: unknown;
    try {
      text = this.#call(method, JSON.stringify(data));
      return text && typeof text === 'string' ? (JSON.parse(text) ?? {}) : {};
    } catch (error) {
      console.warn('mgrNative.callNative', method, error);
      return text === undefined ? { error } : { error, text };
    }
  }

  static onNativeCallback(answer: Answer | null): void {
    if (answer) this.nativeCallbackPending.push(answer);
  }

  static isAllowStartGame(): boolean {
    return !Tools.isPlatformH5() || ZuNativeControllerHtml5.isAllowStartGame();
  }

  static #call(method: string, text: string): unknown {
    if (Tools.isPlatformH5()) {
      const controller = ZuNativeControllerHtml5 as unknown as Record<string, (text: string) => string>;
      if (!Object.hasOwn(controller, method)) throw new Error(`no method ${method}`);
      return controller[method]!(text);
    }
    return host.native!.call(NATIVE_CLASS, Tools.isIosApp() ? `${method}:` : method, text);
  }

  static #onNativeText(entry: string, base64: string): void {
    console.debug(entry, base64);
    let text = base64;
    try {
      text = Base64.decode(base64);
    } catch {
      console.warn(`${entry} decode base64 faild! direct use base64JsonStr`);
    }
    this.#onAnswerText(text);
  }

  static #onAnswerText(text: string | undefined): void {
    let answer: Answer | null;
    try {
      answer = JSON.parse(text ?? '');
    } catch {
      console.warn('mgrNative: the answer is no JSON');
      answer = { text: text ?? '' };
    }
    this.onNativeCallback(answer);
  }

  /** Also delivers answers that come in while it runs. */
  static #deliver(): void {
    for (let next = this.nativeCallbackPending.shift(); next; next = this.nativeCallbackPending.shift())
      this.sendMsg('MSG_NATIVE_CALLBACK', { responseData: next });
  }
}

onReset(() => {
  mgrNative.bRegisterNativeCallback = false;
});
