/*
 * Describes the left-hand door to the welfare dialog, hidden under the first-review flag.
 */
import { Const } from '#game/Const';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import type { Door } from '../Door';

export default {
  icon: '2d/sticker/welfare',
  text: '福利',
  place: 'left',
  order: 2,
  open: () => mgrDirector.warpDialogWithSmallEffect('vWelfareDialog'),
  // `String` lets the number 1 pass as well as '1'.
  isShown: () => !Const.isForceFirstReviewVersion && String(mgrSdk.getCopByKey('b_welfare')) === '1',
} satisfies Door;
