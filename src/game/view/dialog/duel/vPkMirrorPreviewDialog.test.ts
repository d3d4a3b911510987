import { expect, test } from 'vitest';
import { nodesNamed } from '#engine/input/reach';
import { Const } from '#game/Const';
import { mgrCop } from '#game/manager/core/mgrCop';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { advance, isShown, press, startGame } from '#harness/game';
import type { vPkMirrorPreviewDialog } from './vPkMirrorPreviewDialog';

test('where the host asks for it, a video has its mark and can be given up', async () => {
  await startGame();
  mgrPlayer.setName('小汐');
  mgrPlayer._setItemAmount(Const.ITEM_ID_PKMIRROR_COUNT, 0);
  mgrCop.onReceiveSdkCop('{"b_ad_close_btn":"1","ad_flag_style":"1"}');
  mgrDirector.warpDialogWithEffect('vPkMirrorDialog');
  await advance(4);
  await press('vPkMirrorDialog/CC_buttonStart');
  await advance(5);
  const preview = nodesNamed('vPkMirrorPreviewDialog').at(-1) as vPkMirrorPreviewDialog;
  const { buttonStart, spriteAdButtonFlag: mark } = preview;
  expect([mark._sprite_frame_url, mark.node.width]).toEqual(['2d/ui/ad/ad_icon_head_line', 35]);
  expect([buttonStart.node.x, isShown('vPkMirrorPreviewDialog/CC_buttonBack')]).toEqual([120, false]);
  await press('vPkMirrorPreviewDialog/CC_buttonAdClose');
  await advance(1);
  expect([preview.isValid, isShown('vPkMirrorDialog/CC_buttonStart')]).toEqual([false, true]);
});
