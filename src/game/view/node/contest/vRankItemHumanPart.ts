import { withPrefab } from '#zuframework/view/withPrefab';
import { BoardRow } from './BoardRow';

/** By the parts that somebody owns. */
export class vRankItemHumanPart extends withPrefab(BoardRow, 'node/vRankItemHumanPart') {}
