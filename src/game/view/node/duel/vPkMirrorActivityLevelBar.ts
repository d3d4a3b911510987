import { withPrefab } from '#zuframework/view/withPrefab';
import { StarBar } from './StarBar';

/** On the colours of the season. */
export class vPkMirrorActivityLevelBar extends withPrefab(StarBar, 'node/vPkMirrorActivityLevelBar') {}
