/*
 * Builds the item with partRank, its argument set to true.
 */
import { partRank } from './partRank';

export const prefabName = 'vPartRankExchangeItem ';

export default partRank(true);
