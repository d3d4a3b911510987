import { withPrefab } from '#zuframework/view/withPrefab';
import { vCommonTitleBar } from './vCommonTitleBar';

/** A title bar without gaps for hidden items. */
export class vCommonTitleBarHorzental extends withPrefab(vCommonTitleBar, 'node/vCommonTitleBarHorzental') {}
