import { withPrefab } from '#zuframework/view/withPrefab';
import { TownBoardRow } from './TownBoardRow';

/** On the result of a game: the player and those around. */
export class vRankItemSGameResultItem extends withPrefab(TownBoardRow, 'node/vRankItemSGameResultItem') {}
