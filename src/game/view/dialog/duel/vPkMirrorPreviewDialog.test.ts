/*
 * Plays through the meeting with an opponent by tapping buttons and advancing time, then checks
 * what is on screen, how many tickets are left and whether a duel room exists. Rare conditions,
 * such as a resting video or an empty board, come from messages or from mocked manager methods. In
 * the group each test starts its own game and enters the lobby before it opens the preview. The
 * waits have to outlast the entrance or the search, as the buttons do not lead to a duel before
 * that.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { systemEvents } from '#engine/events';
import { nodesNamed, reach } from '#engine/input/reach';
import { touchDown, touchUp } from '#engine/input/touch';
import type { Node } from '#engine/scene/Node';
import { Const } from '#game/Const';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrCop } from '#game/manager/core/mgrCop';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrStage } from '#game/manager/dress/mgrStage';
import { sAvatar } from '#game/manager/dress/sAvatar';
import { mgrPkMirror } from '#game/manager/duel/mgrPkMirror';
import type { vAvatar } from '#game/view/node/dress/vAvatar';
import { enterLobby, meetOpponent, room } from '#harness/duel';
import { advance, dialogNamed, isShown, press, startGame, tap, textOf, travel } from '#harness/game';
import { owned, until } from '#harness/player';

const { ITEM_ID_PKMIRROR_COUNT: TICKET } = Const;

test('where the host asks for it, the video has the mark of the host and a button to give up', async () => {
  await startGame();
  mgrPlayer.setName('小汐');
  // Without tickets the start button turns into the video offer, which is what the host's settings
  // apply to.
  mgrPlayer._setItemAmount(TICKET, 0);
  mgrCop.onReceiveSdkCop('{"b_ad_close_btn":"1","ad_flag_style":"1"}');
  mgrDirector.warpDialogWithEffect('vPkMirrorDialog');
  await advance(4);
  await press('vPkMirrorDialog/CC_buttonStart');
  await advance(5);
  const preview = dialogNamed('vPkMirrorPreviewDialog');
  const { buttonStart, spriteAdButtonFlag: mark } = preview;
  expect([mark._sprite_frame_url, mark.node.width]).toEqual(['2d/ui/ad/ad_icon_head_line', 35]);
  // 120 is the `besideX` of the dialog's video look: the start button moves aside, and the button
  // to give up stands in for "back".
  expect([buttonStart.node.x, isShown('vPkMirrorPreviewDialog/CC_buttonBack')]).toEqual([120, false]);
  await press('vPkMirrorPreviewDialog/CC_buttonAdClose');
  await advance(1);
  expect([preview.isValid, isShown('vPkMirrorDialog/CC_buttonStart')]).toEqual([false, true]);
});

describe('meeting an opponent', () => {
  beforeEach(async () => {
    await startGame({ income: true });
    mgrPlayer.setName('小汐');
    await advance(3);
  });

  test('without tickets a video brings two and the duel; without videos nothing starts', async () => {
    // Takes away exactly what she owns, so the count is 0 whatever the game started with.
    mgrPlayer.addItemAmount(TICKET, -owned(TICKET), '测试');
    await enterLobby();
    await meetOpponent();
    // The badge hangs on the node as an untyped property, hence the cast.
    const dot = () => !!(nodesNamed('vPkMirrorPreviewDialog/CC_buttonStart')[0] as any).__sprite_badge;
    const offer = () => ({
      text: textOf('CC_labelLeftFreeCount'),
      mark: isShown('CC_nodeAdButtonFlag'),
      dot: dot(),
    });
    expect(offer()).toEqual({ text: '看视频免费玩', mark: true, dot: true });
    mgrAd.onMsgSdkAdvValidCount({ video: 0 });
    // The texts are rewritten in `update`, so a little time has to pass before they can be read.
    await advance(0.1);
    // a button that can only refuse has no dot
    expect(offer()).toEqual({ text: '次数恢复中', mark: false, dot: false });
    await press('vPkMirrorPreviewDialog/CC_buttonStart');
    await advance(3);
    expect([owned(TICKET), !!room()]).toEqual([0, false]);
    mgrAd.onMsgSdkAdvValidCount({ video: 1 });
    // while the video rests the button has no mark, and asks for none
    vi.spyOn(mgrAd, 'getAdEventRemainCd').mockReturnValue(9);
    await advance(0.1);
    await press('vPkMirrorPreviewDialog/CC_buttonStart');
    await advance(3);
    expect({ mark: isShown('CC_nodeAdButtonFlag'), tickets: owned(TICKET), room: !!room() }).toEqual({
      mark: false,
      tickets: 0,
      room: false,
    });
    // Ends the pause of the video, so the next frame offers it again.
    vi.restoreAllMocks();
    await advance(0.1);
    await press('vPkMirrorPreviewDialog/CC_buttonStart');
    await until(() => room()?.duel?.isOpen);
    // Both tickets from the video are still there when the duel opens.
    expect(owned(TICKET)).toBe(2);
  });

  test('each stands there in her own clothes, and no rival has the face that she chose', async () => {
    const own = new sAvatar();
    own.fillByPartIds([12002]);
    // With a saved duel outfit the dialog dresses her in that one and not in her everyday clothes.
    mgrPkMirror.saveLastAvatar(own);
    mgrPlayer.setHeadIconIndex(3);
    await enterLobby();
    await meetOpponent();
    const preview = dialogNamed('vPkMirrorPreviewDialog');
    const worn = (holder: Node) =>
      holder.children.map((doll) => (doll as vAvatar).context.structAvatar.serializeToText());
    // Several meetings, as a single opponent could have another face by mere luck.
    for (let meeting = 0; meeting < 3; meeting++) {
      const { data, params } = preview.pkTarget!;
      // Comparing whole lists also proves that each side holds exactly one doll, so the previous
      // rival has been removed.
      expect([worn(preview.nodePlayerAvatar), worn(preview.nodeEnemyAvatar)]).toEqual([
        [own.serializeToText()],
        [data],
      ]);
      expect(params.headIconIndex).not.toBe(3);
      await press('CC_buttonChangeEnemy');
      // Outlasts the longest search: up to 5 seconds of looking and 1.2 until the new opponent
      // stands in place.
      await advance(8);
    }
  });

  test('the theme is that of the new season when the old one ends meanwhile', async () => {
    await enterLobby();
    await meetOpponent();
    // Set up only after the dialog has shown its first theme, so a recorded call can only come
    // from the change of day.
    const themes = vi.spyOn(mgrStage, 'addStageSubject');
    travel.toNextSunday();
    await advance(1);
    expect(themes.mock.lastCall?.[0]).toBe(mgrPkMirror.seasonSubjectStageId);
  });

  test('no duel starts while another opponent is looked for', async () => {
    await enterLobby();
    await meetOpponent();
    const first = textOf('CC_labelEnemyPartCount');
    expect(first).toMatch(/^可用部件数:\d+$/);
    await press('CC_buttonChangeEnemy');
    // Read right after the tap, while the search is still running.
    expect([isShown('CC_nodeSearching'), isShown('vPkMirrorPreviewDialog/CC_buttonStart')]).toEqual([
      true,
      false,
    ]);
    // The start area leads to the same handler as the hidden start button, so this tests the
    // handler's own check for a running search.
    await tap('CC_buttonStartArea');
    await advance(8);
    expect([isShown('CC_nodeSearching'), !!room()]).toEqual([false, false]);
    await press('CC_buttonStartArea');
    await until(() => room()?.duel?.isOpen);
  });

  test('a video that ends while another opponent is looked for brings its tickets, but no duel', async () => {
    mgrPlayer.addItemAmount(TICKET, -owned(TICKET), '测试');
    await enterLobby();
    await meetOpponent();
    // The request is accepted but never completed, which leaves the moment of success to the test.
    const ask = vi.spyOn(mgrAd, 'triggerAdEvent').mockReturnValue(true);
    await press('vPkMirrorPreviewDialog/CC_buttonStart');
    await press('CC_buttonChangeEnemy');
    // Success is reported with the very id and data that the dialog passed on, as an answer to its
    // own request.
    const [adEventId, userData] = ask.mock.calls.at(-1)!;
    systemEvents.emit('MSG_AD_EVENT_SUCCESSD', { adEventId, userData });
    await advance(8);
    // The start button is back after the search, so the player can use the new tickets herself.
    expect({
      tickets: owned(TICKET),
      room: !!room(),
      start: isShown('vPkMirrorPreviewDialog/CC_buttonStart'),
    }).toEqual({ tickets: 2, room: false, start: true });
  });

  test('tapping "back" and "start" with two fingers leads to the lobby, with its music', async () => {
    await enterLobby();
    const music = mgrSound.getPlayingMusicSoundId();
    await meetOpponent();
    // Makes sure that the preview changed the music; otherwise the last check would prove nothing.
    expect(mgrSound.getPlayingMusicSoundId()).not.toBe(music);
    // Both places are worked out before the first touch, while the two buttons can still be
    // reached.
    const fingers = ['CC_buttonBack', 'CC_buttonStart'].map((name) =>
      reach(`vPkMirrorPreviewDialog/${name}`),
    );
    for (const [i, finger] of fingers.entries()) touchDown(i, finger);
    await advance(0.05);
    // "Back" is lifted first, so the click on "start" reaches a dialog that is already closing.
    for (const [i, finger] of fingers.entries()) touchUp(i, finger);
    await advance(5);
    expect([!!room(), isShown('vPkMirrorDialog/CC_buttonStart')]).toEqual([false, true]);
    expect(mgrSound.getPlayingMusicSoundId()).toBe(music);
  });

  test('when the board has no opponent, no duel starts', async () => {
    // Has to come before the preview opens, as its first opponent is drawn during the opening.
    vi.spyOn(mgrPkMirror, 'getPkTarget').mockReturnValue(null);
    await enterLobby();
    await meetOpponent();
    expect(isShown('CC_nodeEnemy')).toBe(false);
    await press('vPkMirrorPreviewDialog/CC_buttonStart');
    await advance(3);
    expect(!!room()).toBe(false);
    await press('vPkMirrorPreviewDialog/CC_buttonBack');
    expect(isShown('vPkMirrorDialog/CC_buttonStart')).toBe(true);
  });
});
