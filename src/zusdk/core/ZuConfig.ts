import { onReset } from '../../engine/boot/reset';
import { cConfig } from '../assets/cConfig';
import { ZuTools } from '../utils/ZuTools';

type Config = typeof cConfig;

/** The settings as they hold now: those of the asset with the remote parameters over them. */
export class ZuConfig {
  static bInit = false;
  static currConfig: Config | null = null;

  /** To be read only; the next remote answer replaces it. */
  static getConfig(): Config {
    ZuConfig.currConfig ??= ZuTools.clone(cConfig);
    return ZuConfig.currConfig;
  }

  static get(name: string): Config[string] {
    return ZuConfig.getConfig()[name];
  }

  static updateValueByCop(remote: Record<string, unknown>): void {
    ZuConfig.currConfig = { ...ZuTools.clone(cConfig), ...remote };
  }
}

onReset(() => {
  ZuConfig.bInit = false;
  ZuConfig.currConfig = null;
});
