import { ZuModuleBase } from '../../core/ZuModuleBase';

/** Notes which assets the game loads. */
export class ZuResLogTracer extends ZuModuleBase {
  override getCollectionModuleCheckerPriority(): number {
    return 100;
  }
}
