import { CPartType } from '../../../Const';
import { mgrPlayer } from '../../../manager/core/mgrPlayer';
import { mergeRow } from '../../node/merge/vMergeItem';

export default () => ({
  icon: mgrPlayer.getIcon(mergeRow(CPartType.DRESS, 3).partId),
  btnTexts: ['手动合成', '自动合成'],
  bShowAdFlag: true,
  bImmediately: true,
});
