import { Const } from '#game/Const';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { type Door, openOverHud } from '../Door';

export default {
  icon: '2d/sticker/welfare',
  text: '福利',
  place: 'left',
  order: 2,
  open: (hud) => openOverHud(hud, 'vWelfareDialog'),
  isShown: () => !Const.isForceFirstReviewVersion && String(mgrSdk.getCopByKey('b_welfare')) === '1',
} satisfies Door;
