/*
 * Gives StarBar the prefab of the ordinary bar and adds no behaviour.
 */
import { withPrefab } from '#zuframework/view/withPrefab';
import { StarBar } from './StarBar';

export class vPkMirrorLevelBar extends withPrefab(StarBar, 'node/vPkMirrorLevelBar') {}
