import { withPrefab } from '#zuframework/view/withPrefab';
import { TownBoardRow } from './TownBoardRow';

/** On the whole board, below the podium. */
export class vSmallGameRankItem extends withPrefab(TownBoardRow, 'node/vSmallGameRankItem') {}
