import { withPrefab } from '#zuframework/view/withPrefab';
import { BoardRow } from './BoardRow';

/** A row of the ranking by owned parts. */
export class vRankItemHumanPart extends withPrefab(BoardRow, 'node/vRankItemHumanPart') {}
