/*
 * Connects a game with the SDK running in the same page, with text going both ways. Requests go
 * straight to ZuSdkMiddleware and their results come back as JSON under "ret". Responses arrive
 * later through the callback that init registers, so init must run before the game can hear any.
 */
import { onReset } from '#engine/boot/reset';
import { host } from '#engine/host/host';
import { SDK_MODULES } from '../modules/list';
import { ZuSdkMiddleware } from './ZuSdkMiddleware';

type GameCallback = (text: string) => void;

/** What mini-game platforms put into the global scope. */
const HOST_OBJECTS = ['wx', 'qq', 'tt', 'swan', 'hbs', 'qg', 'loadRuntime'];

/** The host's controller where the SDK runs inside the page; native apps bring their own with the same methods. */
export class ZuNativeControllerHtml5 {
  static fOnGameCallback: GameCallback | null = null;

  static init(onGameCallback: GameCallback): void {
    if (!this.isEnabled(true)) {
      console.warn('ZuNativeControllerHtml5.init !isEnabled()');
      return;
    }
    // Stored before the registration, so a response finds the game's callback from the start.
    this.fOnGameCallback = onGameCallback;
    ZuSdkMiddleware.registerOnResponseCallback((text) => this.sendMsgToGame(text));
  }

  static isEnabled(bLog = false): boolean {
    // Only the presence of the name counts, whatever its value is.
    const found = HOST_OBJECTS.filter((name) => name in globalThis);
    if (host.isBrowser) found.push('browser');
    if (bLog) console.debug('ZuNativeControllerHtml5.isEnabled', found.join());
    return found.length > 0;
  }

  static initZusdk(_text: string): string {
    return JSON.stringify({ ret: ZuSdkMiddleware.initZusdk(SDK_MODULES) });
  }

  static sendMsgToSdk(text: string): string {
    return JSON.stringify({ ret: ZuSdkMiddleware.request(text) });
  }

  static sendMsgToGame(text: string): void {
    // Without a callback, before init or after a reset, the text is dropped silently.
    this.fOnGameCallback?.(text);
  }

  static isAllowStartGame(): boolean {
    return ZuSdkMiddleware.isAllowStartGame();
  }
}

onReset(() => {
  ZuNativeControllerHtml5.fOnGameCallback = null;
});
