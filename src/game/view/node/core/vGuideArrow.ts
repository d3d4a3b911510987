import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

/** The hand that slides from one target of a guide to the next. */
export class vGuideArrow extends withPrefab(ViewBase, 'node/vGuideArrow') {}
