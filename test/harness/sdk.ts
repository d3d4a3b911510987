import { cConfig } from '#zusdk/assets/cConfig';
import type { ZuModuleClass } from '#zusdk/core/ZuModuleBase';
import { ZuSdkManager } from '#zusdk/core/ZuSdkManager';
import { ZuSdkMiddleware } from '#zusdk/middleware/ZuSdkMiddleware';
import { SDK_MODULES } from '#zusdk/modules/list';
import { type Device, type Setup, startEngine } from './engine';

export interface SdkSetup extends Setup {
  /** All of them when left out. */
  modules?: readonly ZuModuleClass[];
  /** False: the game has not loaded yet, so answers are held back. */
  open?: boolean;
}

/** The SDK alone, without the game. */
export interface SdkDevice extends Device {
  sdk: ZuSdkManager;
  /** What the game got, oldest first. `ask` takes only what the call brought. */
  answers: { cmd: string; data: any }[];
  /** Sends a command as the game does; gives the answers that came within the call. */
  ask(cmd: string, data?: unknown): SdkDevice['answers'];
}

/**
 *     const { ask } = startSdk();
 *     expect(ask('/c/openPay', { payId: 1 })).toEqual([{ cmd: '/c/payResult', data: { … } }]);
 */
export const startSdk = ({ modules = SDK_MODULES, open = true, ...setup }: SdkSetup = {}): SdkDevice => {
  const prepare = (fresh: Device): void => {
    // otherwise every command is logged
    cConfig.i_sdk_debug_mode = 2;
    setup.prepare?.(fresh);
  };
  const device = startEngine({ ...setup, prepare });
  const answers: SdkDevice['answers'] = [];
  ZuSdkMiddleware.registerOnResponseCallback((text) => answers.push(JSON.parse(text)));
  ZuSdkMiddleware.initZusdk(modules);
  const sdk = ZuSdkManager.getInstance();
  const ask = (cmd: string, data: unknown = {}) => {
    const before = answers.length;
    ZuSdkMiddleware.request(JSON.stringify({ cmd, data }));
    return answers.slice(before);
  };
  if (open) sdk._doResponseChannelInfoResult();
  answers.length = 0;
  return { ...device, sdk, answers, ask };
};
