import { withPrefab } from '#zuframework/view/withPrefab';
import { BoardRow } from './BoardRow';

/** By gifts. */
export class vRankItemPvp extends withPrefab(BoardRow, 'node/vRankItemPvp') {}
