/*
 * Supplies gold and two neighbouring DRESS rows, levels 3 and 4, as the parts before and after.
 */
import { Const, CPartType } from '#game/Const';
import { mergeRow } from '#game/view/node/merge/vMergeItem';

export default () => ({
  adEventId: 'video_free_unlock_buy_level',
  itemId: Const.ITEM_ID_GOLD,
  amount: 1_280_000,
  partId1: mergeRow(CPartType.DRESS, 3).partId,
  partLevel1: 3,
  partId2: mergeRow(CPartType.DRESS, 4).partId,
  partLevel2: 4,
});
