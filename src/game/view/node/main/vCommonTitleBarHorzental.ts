import { withPrefab } from '#zuframework/view/withPrefab';
import { vCommonTitleBar } from './vCommonTitleBar';

/** What is hidden leaves no gap. */
export class vCommonTitleBarHorzental extends withPrefab(vCommonTitleBar, 'node/vCommonTitleBarHorzental') {}
