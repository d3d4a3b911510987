/*
 * Checks that countdowns and open offers stand still while the page gets no frames. Each entry of
 * `games` brings one dialog to the point where something is running out and returns a closure that
 * reads what is left at the moment it is called. The test reads it, runs the scripted clock
 * without frames, reads it again, then lets a little visible time go by and reads it a last time.
 */
import { beforeEach, expect, test } from 'vitest';
import { clock } from '#engine/time/clock';
import type { ScriptedClock } from '#engine/time/scripted';
import { Const } from '#game/Const';
import { mgrCop } from '#game/manager/core/mgrCop';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPkMirror } from '#game/manager/duel/mgrPkMirror';
import type { vJigsawDialog } from '#game/view/dialog/activity/vJigsawDialog';
import type { vSmallGameGourdDialog } from '#game/view/dialog/smallgame/vSmallGameGourdDialog';
import { room } from './harness/duel';
import { advance, isShown, openDialog, press, startGame, tap, textOf } from './harness/game';
import { until } from './harness/player';

const HAMMER = 'vSmallGameResultOpenBoxDialog';

/** Each begins something that runs out, and returns what she has left of it. */
const games: Record<string, () => Promise<() => unknown>> = {
  'a jigsaw': async () => {
    // The timer object is taken before the start button is pressed, and the closure reads it live.
    const { countDownTimer1: left } = await openDialog<vJigsawDialog>('vJigsawDialog');
    await press('vJigsawDialog/CC_buttonStart');
    await advance(2);
    return () => left.remainTime;
  },
  'the offer of a video': async () => {
    // Set before the dialog opens, so that the offer is built under this mode.
    mgrCop.setRemoteValue('video_ad_mode', 1);
    await openDialog('vPromptAdDialog');
    return () => isShown('vPromptAdDialog') && textOf('vPromptAdDialog/CC_labelAmount');
  },
  'the treasure monster': async () => {
    await openDialog(HAMMER, { itemId: Const.ITEM_ID_GOLD, amount: 370, hits: 9 });
    await advance(2);
    await tap(`${HAMMER}/CC_buttonReceive`);
    return () => isShown('vGotCoinSgameOpenBoxResultDialog');
  },
  'a game of the town': async () => {
    const { game } = await openDialog<vSmallGameGourdDialog>('vSmallGameGourdDialog', {
      gameId: 1,
      stageId: 1,
    });
    await advance(8);
    return () => game.leftTime;
  },
  'her turn in a duel': async () => {
    mgrDirector.warpDialogWithEffect('vPkMirrorRoomDialog', {
      target: mgrPkMirror.getPkTarget()!,
      stageId: 2041,
    });
    await until(() => room()?.duel?.isOpen);
    await advance(2);
    // `room()` is asked again at each reading, so no old duel object is held on to.
    return () => room().duel.currTurnLeftTime;
  },
};

beforeEach(async () => {
  await startGame();
  await advance(3);
});

test.each(Object.keys(games))('during a phone call %s waits for her', async (name) => {
  const left = await games[name]!();
  const before = left();
  // timers go on, but a hidden page has no frames
  (clock as ScriptedClock).runFor(60_000);
  expect(left()).toEqual(before);
  await advance(0.1);
  // A number must have dropped by the visible tenth alone: 20 becomes 19.9, within 0.05. A
  // countdown that caught up on the hidden minute would fail here.
  if (typeof before === 'number') expect(left()).toBeCloseTo(before - 0.1, 1);
  else expect(left()).toEqual(before);
});
