import { withPrefab } from '#zuframework/view/withPrefab';
import { vCommonTitleBar } from './vCommonTitleBar';

/** Over full screens. */
export class vCommonTitleBarRmbGold extends withPrefab(vCommonTitleBar, 'node/vCommonTitleBarRmbGold') {}
