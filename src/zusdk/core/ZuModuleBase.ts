import type { ZuEvent } from '../events/ZuEvent';
import { ZuEventDispatcher } from '../events/ZuEventDispatcher';
import type { PanelItem } from '../modulechecker/types';
import type { RequestOf, Requests } from './commands';
import { ZuConsts } from './ZuConsts';

/** Before the development channel, which answers whatever no other module takes. */
const FIRST = 3;

export type ZuModuleClass = new () => ZuModuleBase;

/** The base of all modules: each answers some commands of the bus and may add items to the checker panel. */
export class ZuModuleBase {
  /** `getModuleByName` finds the module by this name. */
  name: string = this.constructor.name;

  /** Subclasses call it first, then subscribe their own commands. */
  init(): void {
    ZuEventDispatcher.getInstance().addListener(
      ZuConsts.CMD_SDK_COLLECTION_MODULE_CHECKER_CONFIG,
      this.getCollectionModuleCheckerPriority(),
      (event) => this.onCmdSdkCollectionModuleCheckerConfig(event),
    );
  }

  /** For modules of a host: carries out a command of the game. Nobody else hears it. */
  take<Cmd extends keyof Requests>(cmd: Cmd, carryOut: (data: RequestOf<Cmd>) => void): void {
    ZuEventDispatcher.getInstance().addListener(cmd, FIRST, (event) => {
      event.stopImmediatePropagation();
      carryOut(event.data);
    });
  }

  /** Modules that start right after this one. */
  loadSubModules(): ZuModuleBase[] {
    return [];
  }

  loadModuleCheckerConfig(): PanelItem[] {
    return [];
  }

  onCmdSdkCollectionModuleCheckerConfig(event: ZuEvent): void {
    event.collect(this.loadModuleCheckerConfig());
  }

  /** A higher one stands further up in the panel. */
  getCollectionModuleCheckerPriority(): number {
    return ZuConsts.PRIORITY_NONE;
  }
}
