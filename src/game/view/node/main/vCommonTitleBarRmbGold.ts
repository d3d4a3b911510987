import { vCommonTitleBar } from './vCommonTitleBar';

/** Over full screens. */
export class vCommonTitleBarRmbGold extends vCommonTitleBar {
  override _getResourceName(): string {
    return 'node/vCommonTitleBarRmbGold';
  }
}
