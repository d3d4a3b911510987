import { vCommonTitleBar } from './vCommonTitleBar';

/** What is hidden leaves no gap. */
export class vCommonTitleBarHorzental extends vCommonTitleBar {
  override _getResourceName(): string {
    return 'node/vCommonTitleBarHorzental';
  }
}
