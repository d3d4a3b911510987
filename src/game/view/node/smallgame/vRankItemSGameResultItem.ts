import { withPrefab } from '../../../../zuframework/view/withPrefab';
import { BoardRow } from './BoardRow';

/** On the result of a game: the player and those around. */
export class vRankItemSGameResultItem extends withPrefab(BoardRow, 'node/vRankItemSGameResultItem') {}
