import { ZuModuleBase } from '#zusdk/core/ZuModuleBase';
import { ZuSdkManager } from '#zusdk/core/ZuSdkManager';

/** What this host has put into its page. Each promise tells whether the player has done it. */
interface SampleApp {
  playVideo(): Promise<boolean>;
  buy(payId: string): Promise<boolean>;
  share(): Promise<boolean>;
}

const VIDEO = '4';

/** A host that breaks down has not done it. */
const codeOf = (done: Promise<boolean>): Promise<0 | 1> =>
  done.then(
    (yes) => (yes ? 1 : 0),
    () => 0,
  );

/** An example, not in the list of modules: what the game asks for is done by the host, and the game hears how it went. */
export class ZuModuleSampleApp extends ZuModuleBase {
  override init(): void {
    super.init();
    const { sampleApp } = globalThis as { sampleApp?: SampleApp };
    if (!sampleApp) return;
    const sdk = ZuSdkManager.getInstance();
    // it sells all goods, but has no recorder, no desktop and no other games
    Object.assign(sdk.channelInfo, {
      payInfo: null,
      isSupportRecordShare: false,
      isSupportInstallShortcut: false,
      isSupportJumpList: false,
    });

    this.take('/c/openAdv', async ({ advId, userData }) => {
      const code = String(advId) === VIDEO ? await codeOf(sampleApp.playVideo()) : 0;
      sdk.response('/c/openAdvResult', { code, advId, userData });
    });
    this.take('/c/openPay', async ({ payId, userData }) => {
      const code = await codeOf(sampleApp.buy(String(payId)));
      sdk.response('/c/payResult', { code, payId, userData });
    });
    this.take('/c/openShare', async ({ userData }) => {
      const code = await codeOf(sampleApp.share());
      sdk.response('/c/shareResult', { code, userData });
    });
  }
}
