import { withPrefab } from '../../../../zuframework/view/withPrefab';
import { BoardRow } from './BoardRow';

/** On the whole board, below the podium. */
export class vSmallGameRankItem extends withPrefab(BoardRow, 'node/vSmallGameRankItem') {}
