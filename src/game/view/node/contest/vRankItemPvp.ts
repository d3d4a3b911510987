import { withPrefab } from '#zuframework/view/withPrefab';
import { BoardRow } from './BoardRow';

/** A row of the ranking by gifts. */
export class vRankItemPvp extends withPrefab(BoardRow, 'node/vRankItemPvp') {}
