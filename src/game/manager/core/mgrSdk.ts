import { Manager } from '../../../zuframework/manager/Manager';
import { Timer } from '../../../zuframework/utils/Timer';

/** The game's side of the platform SDK. Until the SDK is there, the start is answered at once. */
export class mgrSdk extends Manager {
  static onLoadingComplete(): void {
    Timer.callLater(0.001, () => this.sendMsg('MSG_SDK_CHANNEL_INFO_RESULT'));
  }

  static getBaseChannelInfo(): { isShowAgeLevelInfo?: boolean } | null {
    return null;
  }

  /** A missing remote parameter reads 0. */
  static getCopNumberValueByKey(_key: string): number {
    return 0;
  }

  static getCopByKey(_key: string): string | undefined {
    return undefined;
  }
}
