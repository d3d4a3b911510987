import { Const, CPartType } from '../../../Const';
import { mergeRow } from '../../node/merge/vMergeItem';

export default () => ({
  adEventId: 'video_free_unlock_buy_level',
  itemId: Const.ITEM_ID_GOLD,
  amount: 1_280_000,
  partId1: mergeRow(CPartType.DRESS, 3).partId,
  partLevel1: 3,
  partId2: mergeRow(CPartType.DRESS, 4).partId,
  partLevel2: 4,
});
