/*
 * Opens the stage preview in a started game and checks its rewards and both ways to start. The
 * warp into the dressing room is replaced by an empty spy, so the tests read from its calls which
 * stage was started and how often.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { Const } from '#game/Const';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrStage } from '#game/manager/dress/mgrStage';
import { advance, dialogNamed, startGame, tap } from '#harness/game';
import type { vPreviewDialog } from './vPreviewDialog';

/**
 * Without an id the dialog itself falls back to stage 1.
 */
const open = async (stageId?: number) => {
  mgrDirector.warpDialogWithSmallEffect('vPreviewDialog', { stageId });
  await advance(1);
  return dialogNamed('vPreviewDialog');
};

let warp: ReturnType<typeof vi.spyOn>;
beforeEach(async () => {
  await startGame();
  warp = vi.spyOn(mgrDirector, 'warpDialogWithEffect').mockImplementation(() => {});
});

test('shows the first stage with its rewards, and starts it once', async () => {
  const dialog = await open();
  expect(dialog.labelTitle.string).toBe('煎饼摊');
  const part = mgrCfg.get('stage_db', 1, 'firstRewardPartId');
  const shown = (of: vPreviewDialog) => of.rewardItemIconArr.map(({ itemId, amount }) => [itemId, amount]);
  expect(shown(dialog)).toEqual([
    [part, 1],
    [Const.ITEM_ID_RMB, mgrCfg.get('stage_db', 1, 'rewardGoldNum')],
  ]);
  await tap('vPreviewDialog/CC_nodeContent/CC_buttonStart');
  // A second start right after the tap must be ignored, which is why exactly one warp is expected
  // below.
  dialog.startStage();
  await advance(0.5);
  await tap('CC_buttonSkip');
  expect(warp.mock.calls).toEqual([['vRoomDialog', expect.objectContaining({ stageId: 1 })]]);

  // After a pass the diamonds are no longer listed, but the part still is.
  mgrStage.finishStage(1, 1000);
  expect(shown(await open())).toEqual([[part, 1]]);
});

test('a video is offered only where a start takes energy; without a stage nothing begins', async () => {
  const report = vi.spyOn(mgrStatics, 'statisVideoPointEvent');
  const { buttonStartAd } = await open(3);
  expect([buttonStartAd.node.active, report.mock.calls]).toEqual([false, []]);
  // Stage 3 hides the button, so it is switched on by hand to reach the path behind it.
  buttonStartAd.node.active = true;
  await tap('vPreviewDialog/CC_nodeContent/CC_buttonStartAd');
  await advance(0.5);
  await tap('CC_buttonSkip');
  expect(warp.mock.calls.map(([, context]: any) => context.stageId)).toEqual([3]);

  // No such stage exists: the rewards stay empty, the start is turned down, and the one warp
  // counted is still that of stage 3.
  const dialog = await open(404);
  expect(dialog.rewardItemIconArr).toEqual([]);
  await tap('vPreviewDialog/CC_nodeContent/CC_buttonStart');
  expect({ isValid: dialog.isValid, bStarted: dialog.bStarted, warps: warp.mock.calls.length }).toEqual({
    isValid: true,
    bStarted: false,
    warps: 1,
  });
});
