import type { ZuEvent } from '../events/ZuEvent';
import { ZuEventDispatcher } from '../events/ZuEventDispatcher';
import type { PanelItem } from '../modulechecker/types';
import { ZuConsts } from './ZuConsts';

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
