/*
 * Gives 18,000 gold for each of ten hammer hits.
 */
import { Const } from '#game/Const';

export default () => ({ itemId: Const.ITEM_ID_GOLD, amount: 18_000, hits: 10 });
