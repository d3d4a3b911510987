import { ZuModuleBase } from '#zusdk/core/ZuModuleBase';
import { ZuSdkManager } from '#zusdk/core/ZuSdkManager';
import { ZuEventDispatcher } from '#zusdk/events/ZuEventDispatcher';

/** What the app has put into its web view before the page opened. */
interface SampleApp {
  post(text: string): void;
  /** Fields of the channel information, such as `isShareEnabled`. */
  info: object;
}

/** What this app can do. All else is answered as without an app. */
const COMMANDS = ['/c/openAdv', '/c/closeAdv', '/c/openPay', '/c/openShare'];
/** Before the development channel. */
const FIRST = 3;

/** An example, not in the list of modules: it hands the game's commands to an app, and the app's answers to the game. */
export class ZuModuleSampleApp extends ZuModuleBase {
  override init(): void {
    super.init();
    const { sampleApp } = globalThis as { sampleApp?: SampleApp };
    if (!sampleApp) return;
    const sdk = ZuSdkManager.getInstance();
    Object.assign(sdk.channelInfo, sampleApp.info);
    for (const cmd of COMMANDS)
      ZuEventDispatcher.getInstance().addListener(cmd, FIRST, (event) => {
        event.stopImmediatePropagation();
        sampleApp.post(JSON.stringify({ cmd, data: event.data }));
      });
    const answerGame = (text: string): void => {
      const { cmd, data } = JSON.parse(text);
      sdk.response(cmd, data);
    };
    Object.assign(globalThis, { answerGame });
  }
}
