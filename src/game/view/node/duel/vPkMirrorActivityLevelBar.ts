import { withPrefab } from '#zuframework/view/withPrefab';
import { StarBar } from './StarBar';

/** The bar in the colours of the season. */
export class vPkMirrorActivityLevelBar extends withPrefab(StarBar, 'node/vPkMirrorActivityLevelBar') {}
