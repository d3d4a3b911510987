/*
 * Puts a normal gift into cell 2 of the dress board and returns the context for its dialog.
 */
import { CPartType } from '#game/Const';
import { GIFT_IDS, mgrMerge } from '#game/manager/merge/mgrMerge';

const { DRESS } = CPartType;

export default () => {
  mgrMerge.record.maxLevel[DRESS] = 8;
  mgrMerge.record.curBuyLevel[DRESS] = 3;
  mgrMerge.record.states[DRESS]![2] = GIFT_IDS.normal;
  return { type: DRESS, index: 2, adEventId: 'video_merge_luckly_gift', adCallback: () => {} };
};
