import { withPrefab } from '#zuframework/view/withPrefab';
import { vCommonTitleBar } from './vCommonTitleBar';

/** The title bar of full screens. */
export class vCommonTitleBarRmbGold extends withPrefab(vCommonTitleBar, 'node/vCommonTitleBarRmbGold') {}
