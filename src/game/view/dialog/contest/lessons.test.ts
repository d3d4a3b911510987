/*
 * Plays the guide's lessons in a running game: the first show, an offer that opens together with
 * the room, and the first present. Each test lets the harness play up to a lesson, opens the
 * screen that the lesson belongs to, lets game time pass, and then compares the running lesson
 * with the expected one.
 */
import { expect, test } from 'vitest';
import { Const } from '#game/Const';
import { E_PLAYER_BOX_STATE, mgrOfflinePvp } from '#game/manager/contest/mgrOfflinePvp';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrStage } from '#game/manager/dress/mgrStage';
import { setOffer } from '#harness/ads';
import { advance, isShown, press, tap } from '#harness/game';
import { ANYWHERE, lesson, playUpTo } from '#harness/lessons';
import { isOpen, owned } from '#harness/player';

const DRESSING = 11;
const SLOGAN = 12;
const PRESENT = 13;

// The lesson points at one slogan but does not force it: either choice must end the guide and put
// the room on air.
test.each([
  ['the slogan that it points at', 'CC_buttonTalk3'],
  ['another one', 'CC_buttonTalk1'],
])('her first time on air is explained until she chooses %s', async (_, slogan) => {
  await playUpTo(DRESSING);
  mgrStage.beginPvp({ pvpBoxIndex: 1 });
  await advance(6);
  expect(lesson()).toEqual([`${DRESSING}`, true]);
  await tap(ANYWHERE);
  await advance(1);
  await press('vRoomDialog/CC_buttonSubmit');
  await advance(1);
  expect(lesson()).toEqual([`${SLOGAN}`, true]);
  await press(slogan);
  await advance(1);
  // The room is on air as soon as a slogan is chosen, before the prompt is answered.
  expect([mgrGuide.isGuiding(), mgrOfflinePvp.getBox(1)!.state]).toEqual([false, E_PLAYER_BOX_STATE.showing]);
  await press('vPromptDialog/CC_button2');
  await advance(4);
  expect(isOpen('vPvpBoxListDialog')).toBe(true);
});

test('the lesson waits until an offer that opened with the room is closed', async () => {
  setOffer(101, 'vOneGiftDialog');
  await playUpTo(DRESSING);
  mgrStage.beginPvp({ pvpBoxIndex: 1 });
  await advance(6);
  expect([isShown('vOneGiftDialog'), mgrGuide.isGuiding()]).toEqual([true, false]);
  await press('vOneGiftDialog/CC_buttonClose');
  // No time passes between the press and this check, so closing the offer must start the lesson at
  // once.
  expect(lesson()).toEqual([`${DRESSING}`, true]);
});

test.each([
  ['is sent', 10],
  ['leads to a video while there is no ticket', 0],
])('the first present that a lesson asks for %s', async (_, tickets) => {
  await playUpTo(PRESENT);
  mgrPlayer._setItemAmount(Const.ITEM_ID_PVP_LIKE_COUNT, tickets);
  mgrDirector.warpDialogWithEffect('vPvpPkDialog');
  await advance(6);
  expect(lesson()).toEqual([`${PRESENT}`, true]);
  await press('CC_buttonGiftItem1');
  await advance(1);
  // Without tickets the press still ends the lesson, but no gift is sent and the prompt for a
  // video opens instead.
  const bSent = tickets > 0;
  expect({
    isGuiding: mgrGuide.isGuiding(),
    likes: mgrOfflinePvp.getHistoryLikedNum(),
    prompt: isShown('vPromptAdDialog'),
  }).toEqual({ isGuiding: false, likes: +bSent, prompt: !bSent });
  if (bSent) return;
  await tap('vPromptAdDialog/CC_buttonVideo');
  await advance(2);
  // She began this case with 0 tickets, so exactly the 5 for the video are there.
  expect(owned(Const.ITEM_ID_PVP_LIKE_COUNT)).toBe(5);
});
