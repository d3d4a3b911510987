/*
 * Supplies an ad event id and 36,000,000 gold for the cell offer.
 */
import { Const } from '#game/Const';

export default () => ({
  adEventId: 'video_free_unlock_merge_pos',
  itemId: Const.ITEM_ID_GOLD,
  amount: 36_000_000,
});
