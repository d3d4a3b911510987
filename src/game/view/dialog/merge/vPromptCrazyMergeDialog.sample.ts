/*
 * Supplies two answers and the ad mark, with the icon of the level 3 DRESS part.
 */
import { CPartType } from '#game/Const';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mergeRow } from '#game/view/node/merge/vMergeItem';

export default () => ({
  icon: mgrPlayer.getIcon(mergeRow(CPartType.DRESS, 3).partId),
  btnTexts: ['手动合成', '自动合成'],
  bShowAdFlag: true,
  bImmediately: true,
});
