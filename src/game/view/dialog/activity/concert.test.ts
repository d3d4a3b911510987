/*
 * Plays the concert the way a player does, by taps and by letting game time pass, and checks the
 * dialogs, the music and what was paid. A concert runs from five notes over the price to the show,
 * the question about the music, the offer of the recording and the wheel; the groups below test
 * these stages, mostly with helpers that bring the game to the right one. The waits are tied to
 * the lengths of animations and songs, so a change to those can break a test that looks unrelated.
 * The last test covers the two previews of activity suits.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { Skeleton } from '#engine/animation';
import { systemEvents } from '#engine/events';
import { nodesNamed, reach } from '#engine/input/reach';
import type { Node } from '#engine/scene/Node';
import { Label } from '#engine/ui/Label';
import { Const } from '#game/Const';
import { mgrConcert } from '#game/manager/activity/mgrConcert';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrVideoRecorder } from '#game/manager/ad/mgrVideoRecorder';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrCop } from '#game/manager/core/mgrCop';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrPool } from '#game/manager/core/mgrPool';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrLotteryQuest } from '#game/manager/quest/mgrLotteryQuest';
import { mgrMainQuestTask } from '#game/manager/quest/mgrMainQuestTask';
import { slowHost } from '#harness/ads';
import { type Device, sleep } from '#harness/engine';
import {
  advance,
  dialogNamed,
  isShown,
  openDialog,
  press,
  startGame,
  tap,
  textOf,
  travel,
} from '#harness/game';
import { useNetwork } from '#harness/network';
import { CLICK, hasDot, isOpen, seeRewards, startAgain, until } from '#harness/player';

const DIAMONDS = Const.ITEM_ID_RMB;

/**
 * Keys count from 1 and are tapped 0.2 s apart, so a melody of five takes at least a second.
 */
const play = async (...keys: number[]) => {
  for (const key of keys) {
    await tap(`vConcertDialog/CC_buttonKey${key}`);
    await advance(0.2);
  }
};

/** After five notes: pays for the song with diamonds, and she comes on stage. */
const payForSong = async () => {
  mgrPlayer._setItemAmount(DIAMONDS, 400);
  // The fifth note flies for 1.8 s (0.4 + 0.4 + 0.4 + 0.6), then two effects play one after the
  // other. The price is asked for after that, so a shorter wait would find no button to press.
  await advance(6);
  await press('vConcertAdDialog/CC_buttonStart');
};
/** Seconds until the player is asked about the music. */
const SHOW_TIME = 32;

const musicOf = () => mgrSound.getPlayingMusicSoundId();
const concert = () => dialogNamed('vConcertDialog');
const state = () => concert().getState();

test('a whole concert: notes, price, song and wheel; its music is still there after a reload', async () => {
  const device = await startGame();
  await advance(3);
  // The spy still lets the sounds play, which the later checks of the music need.
  const sounds = vi.spyOn(mgrSound, 'play');
  await press('CC_buttonConcert');
  await press('vConcertPosterDialog/CC_buttonGo');
  await advance(1);
  expect([isShown('vConcertDialog'), isShown('vConcertPosterDialog')]).toEqual([true, false]);

  await play(1, 1, 2, 2, 3);
  // Key n sounds as 1110 + n, so the melody 1, 1, 2, 2, 3 ends the list with these five. The slice
  // leaves out whatever sounded before the notes.
  expect(sounds.mock.calls.map(([id]) => id).slice(-5)).toEqual([1111, 1111, 1112, 1112, 1113]);
  expect(isShown('vConcertAdDialog')).toBe(false);
  await payForSong();
  // The song costs 300 of the 400 diamonds. This melody leads to song 3, while 1, 2, 3, 4, 5 leads
  // to song 1 in a later test.
  expect([mgrPlayer.getItemAmount(DIAMONDS), mgrConcert.getUnlockSongIds()]).toEqual([100, [3]]);
  expect([textOf('CC_labelPreSingName'), isShown('CC_nodePreSing')]).toEqual([
    '歌曲：《鲸鱼打了个喷嚏》',
    true,
  ]);

  // The curtain, her entrance and the first movement come before the song, so six seconds are
  // needed until its sound 2003 is the music. The hand that points at a gift follows later.
  await advance(6);
  expect([musicOf(), isShown('vConcertDialog/guide_click')]).toEqual([2003, false]);
  await advance(3);
  expect(isShown('vConcertDialog/guide_click')).toBe(true);
  await press('CC_buttonFlower');
  expect([isShown('vConcertDialog/guide_click'), isShown('47_gift_h')]).toEqual([false, true]);
  // 6 + 3 seconds of the show have been waited for already, which leaves 23 of the 32.
  await advance(SHOW_TIME - 9);
  expect(textOf('vConcertBgMusicSetttingDialog/CC_labelName')).toBe('鲸鱼打了个喷嚏');
  await press('vConcertBgMusicSetttingDialog/CC_buttonOk');
  // The song is sung as sound 2003, but what is kept as her own music is another sound, 2013.
  expect([musicOf(), mgrConcert.getBgSoundId()]).toEqual([2013, 2013]);
  // playing the notes has started a recording, which is offered now
  await press('vConcertVideoShareDialog/CC_buttonClose');

  await advance(2);
  // Set this late so that the start of the first concert is not among the recorded stages.
  const stages = vi.spyOn(mgrStatics, 'sendStatisData');
  await press('vConcertLotteryDialog/CC_buttonStart');
  await advance(5);
  const prizes: [number, number][] = mgrCfg.get('concert_lottery_db', 1, 'rewards');
  // Counts the prizes of which she now has any. The result of one relies on a new player who owns
  // none of them before the draw.
  expect(prizes.filter(([id]) => mgrPlayer.getItemAmount(id))).toHaveLength(1);
  await press('vGotItemDialog/CC_buttonClose');
  await advance(1);
  // The dialog has stayed open and is ready for another melody: the notes are cleared, and the
  // mask that the show had hidden is back. The music she chose does not play here, as the next
  // concert begins in silence.
  expect({
    state: state(),
    note: isShown('CC_spriteNote1'),
    mask: isShown('CC_spriteMask'),
    music: musicOf(),
  }).toEqual({ state: 2, note: false, mask: true, music: null });
  // the statistics end the old concert before they begin the new one
  expect(stages.mock.calls.map(([data]) => data.slice(0, 2)).filter(([, id]) => id === '109004')).toEqual([
    ['levelComplete', '109004'],
    ['levelStart', '109004'],
  ]);

  await advance(1);
  await startAgain(device);
  await advance(2);
  expect(musicOf()).toBe(2013);
});

test.each([0.05, 0.15, 0.25])('a second tap on the prize, %s s later, plays no note', async (seconds) => {
  await startGame();
  // An owed draw makes the concert open with the wheel, without a song having to be played first.
  mgrConcert.addOwedDraws(1);
  await openDialog('vConcertDialog');
  await advance(2);
  await press('vConcertLotteryDialog/CC_buttonStart');
  await advance(6);
  // The place is looked up once, so that the later taps hit the same spot even when the button is
  // no longer there.
  const place = reach('vGotItemDialog/CC_buttonClose');
  await tap(place);
  await advance(seconds);
  await tap(place);
  await advance(0.5);
  expect([isOpen('vGotItemDialog'), concert().selectedIds]).toEqual([false, []]);
  // Proves that a key lies under this spot. Without it, the check above would also pass if the
  // taps had hit nothing.
  await tap(place);
  expect(concert().selectedIds).toHaveLength(1);
});

test('without a wheel the concert shows none of its prizes', async () => {
  await startGame();
  mgrCop.setRemoteValue('b_show_lottery_dialog', 0);
  await openDialog('vConcertDialog');
  await advance(1);
  // The preview of the prizes goes together with the wheel, while the list of songs does not
  // depend on it.
  expect(['CC_buttonRewardPreview', 'CC_buttonSongPreview'].map(isShown)).toEqual([false, true]);
});

describe('the notes', () => {
  beforeEach(async () => {
    await startGame();
    await openDialog('vConcertDialog');
  });

  test('are five at most; a player who refuses the price begins a new melody', async () => {
    await play(5, 5, 5, 5, 5);
    const tip = vi.spyOn(mgrTip, 'showMsgTip');
    await play(6);
    // The sixth key gives the tip but does not enter the melody, which still holds the five notes.
    expect([tip.mock.calls, concert().selectedIds, concert().keyClickCount]).toEqual([
      [['最多弹5个音符哦~']],
      [5, 5, 5, 5, 5],
      7,
    ]);
    await advance(6);
    await press('vConcertAdDialog/CC_buttonClose');
    expect({ state: state(), notes: concert().selectedIds, note: isShown('CC_spriteNote1') }).toEqual({
      state: 2,
      notes: [],
      note: false,
    });
    expect(isShown('CC_labelAsk')).toBe(true);
    expect(mgrConcert.getUnlockSongIds()).toEqual([]);
    // the timer of the old melody must not ask for the price of the new one
    await play(1, 2, 3, 4, 5);
    await advance(1);
    expect(isShown('vConcertAdDialog')).toBe(false);
    // The new melody gets its own question, once its notes have landed and shone.
    await advance(5);
    expect(isShown('vConcertAdDialog')).toBe(true);
  });

  test('ask for their price only when she has closed the list of songs, which then stays closed', async () => {
    mgrPlayer._setItemAmount(DIAMONDS, 300);
    await play(1, 2, 3, 4);
    expect(isShown('CC_labelPraise')).toBe(false);
    await play(5);
    // the melody shines for some seconds first
    expect([isShown('CC_labelPraise'), isShown('CC_labelAsk')]).toEqual([true, false]);
    await press('vConcertDialog/CC_buttonSongPreview');
    // Six seconds are enough for the price to appear otherwise, so here it is the open list that
    // holds it back.
    await advance(6);
    expect([isShown('vConcertSongsPreviewDialog'), isShown('vConcertAdDialog')]).toEqual([true, false]);
    await press('vConcertSongsPreviewDialog/CC_buttonClose');
    // No time passes in between: closing the list is itself what brings the question.
    expect(isShown('vConcertAdDialog')).toBe(true);
    // Calls the handler directly, because a tap could be stopped by the price dialog on top. So it
    // is the handler that has to refuse.
    concert().onTouchButtonSongPreview(CLICK);
    expect(isShown('vConcertSongsPreviewDialog')).toBe(false);
  });

  test('that make no song cost nothing and can be played again', async () => {
    // With the ratios of every row emptied, no melody leads to a song any more.
    for (const row of Object.values(mgrCfg.getDb('songs_result_db')!)) row.attrMaxRatio = [];
    const tip = vi.spyOn(mgrTip, 'showMsgTip');
    await play(1, 1, 2, 3, 4);
    // The failure is told right after the fifth note, before the melody has finished shining, and
    // just once.
    expect(tip.mock.calls).toEqual([['生成歌曲失败，请退出重试~']]);
    await advance(6);
    expect({ state: state(), notes: concert().selectedIds, price: isShown('vConcertAdDialog') }).toEqual({
      state: 2,
      notes: [],
      price: false,
    });
  });

  test('are confirmed by hand in a tutorial', async () => {
    vi.spyOn(mgrGuide, 'isGuiding').mockReturnValue(true);
    await play(1, 2, 3, 4, 5);
    // Longer than the six seconds after which the price comes by itself. State 3 lasts until she
    // confirms.
    await advance(8);
    expect([state(), isShown('vConcertAdDialog')]).toEqual([3, false]);
    await press('vConcertDialog/CC_buttonConfirm');
    expect([isShown('vConcertAdDialog'), isShown('CC_buttonConfirm')]).toEqual([true, false]);
  });
});

describe('the price of a song', () => {
  test('is paid by one video; a second one that ends later changes nothing', async () => {
    await startGame();
    await openDialog('vConcertDialog');
    await play(1, 2, 3, 4, 5);
    await advance(6);
    const { answer } = slowHost();
    await press('vConcertAdDialog/CC_buttonAdStart');
    // A video that ends with 0 pays for nothing: the question stays open and no song is unlocked.
    answer(0);
    await advance(0.5);
    expect([isShown('vConcertAdDialog'), mgrConcert.getUnlockSongIds()]).toEqual([true, []]);
    // Asks for two more videos. After the first request the waiting dialog is left by its button,
    // so the price can be pressed again while that video is still pending.
    for (let i = 0; i < 2; i++) {
      await press('vConcertAdDialog/CC_buttonAdStart');
      await advance(1);
      if (!i) await press('vAdWaitingDialog/CC_button1');
    }
    // Both pending videos now end with success. The first pays and closes the question; the second
    // finds the song paid for already and must not unlock another.
    answer(1, 1);
    answer(1, 2);
    await advance(0.5);
    expect([isShown('vConcertAdDialog'), mgrConcert.getUnlockSongIds()]).toEqual([false, [1]]);
  });

  test('is not asked for when she has left before the question has loaded', async () => {
    await startGame();
    let seconds = 0;
    useNetwork(() => seconds);
    await openDialog('vConcertDialog');
    await play(1, 2, 3, 4, 5);
    // The network reads this variable anew, so the concert loads without delay but the question
    // takes five seconds. That leaves time to close the concert in between, and the ten seconds
    // below are enough for a late question to show up.
    seconds = 5;
    await until(() => isOpen('vConcertAdDialog'));
    await press('vConcertDialog/CC_buttonClose');
    await advance(10);
    expect(isOpen('vConcertAdDialog')).toBe(false);
  });

  test('can not be paid by video once those of today are used up: the poster names none, the button is grey until midnight', async () => {
    await startGame();
    const offer = async () => {
      (await openDialog('vConcertPosterDialog')).closeDialog(true);
      return textOf('CC_labelPrice');
    };
    expect(await offer()).toContain('视频');
    // Five videos of this kind use up the day.
    mgrAd.dailyAdSuccessedCountDict.video_concert = 5;
    expect(await offer()).not.toContain('视频');
    await openDialog('vConcertAdDialog');
    // Reads the material afresh on each call, since the same label has to be seen grey first and
    // normal after midnight.
    const looks = () => nodesNamed('CC_labelButtonAdStart')[0]!.getComponent(Label)!.material?.name;
    const tip = vi.spyOn(mgrTip, 'showMsgTip');
    await press('vConcertAdDialog/CC_buttonAdStart');
    expect([looks(), tip.mock.calls]).toEqual(['grey', [['今天的视频看完啦，明天再来吧~']]]);
    travel.toNextDay();
    // The dialog is not opened again, so the button has to recover by itself when the day changes.
    await advance(1.1);
    expect(looks()).toBe('normal');
  });

  test('can not be paid with too few diamonds; where that button is switched off, a video is left', async () => {
    await startGame();
    // One diamond less than the price of 300. Nothing may be taken, and the question stays open so
    // that a video can still pay.
    mgrPlayer._setItemAmount(DIAMONDS, 299);
    await openDialog('vConcertAdDialog');
    await press('vConcertAdDialog/CC_buttonStart');
    expect([mgrPlayer.getItemAmount(DIAMONDS), isShown('vConcertAdDialog')]).toEqual([299, true]);
    // Answers 0 for whatever key is asked, not just for the one of this button.
    vi.spyOn(mgrSdk, 'getCopNumberValueByKey').mockReturnValue(0);
    await openDialog('vConcertAdDialog');
    expect([isShown('CC_buttonStart'), isShown('CC_buttonAdStart')]).toEqual([false, true]);
  });
});

describe('the show', () => {
  let device: Device;
  // Each test starts at the moment the song is paid for, so the waits below count from the opening
  // of the curtain.
  beforeEach(async () => {
    device = await startGame();
    await advance(3);
    await openDialog('vConcertDialog');
    await play(1, 2, 3, 4, 5);
    await payForSong();
  });

  test('counts although she leaves early; her own music comes back, and a dot leads to the wheel', async () => {
    mgrConcert.setBgSoundId(2012);
    await advance(9);
    await press('CC_buttonBalloon');
    await press('vConcertDialog/CC_buttonClose');
    expect([musicOf(), mgrMainQuestTask.curConcertPosterEndCount]).toEqual([2012, 1]);
    // The whole length of the show passes after she has left. A timer that outlived the dialog
    // would stop her music or open the question about it within this time.
    await advance(SHOW_TIME);
    expect({
      music: musicOf(),
      concert: isShown('vConcertDialog'),
      question: isShown('vConcertBgMusicSetttingDialog'),
    }).toEqual({ music: 2012, concert: false, question: false });
    // Leaving early does not cost her the draw: the dot stays until the wheel has been used, which
    // the last check confirms.
    expect(hasDot('CC_buttonConcert')).toBe(true);
    await press('CC_buttonConcert');
    await press('vConcertPosterDialog/CC_buttonGo');
    await advance(2);
    await press('vConcertLotteryDialog/CC_buttonStart');
    await advance(5);
    await seeRewards();
    await press('vConcertDialog/CC_buttonClose');
    expect(hasDot('CC_buttonConcert')).toBe(false);
  });

  test('she opens her mouth with the notes of the song, and smiles in a rest, before it and after it', async () => {
    const singer = () => nodesNamed('01_sxxcg')[0]!.getComponent(Skeleton)!;
    // Each mouth is a bone of its own, and one scaled down to 0.2 or less counts as hidden. A list
    // of one name therefore means that no two mouths are drawn over each other.
    const mouths = () => ['mouth', 'sing', 'o'].filter((bone) => singer().boneNode(bone)!.scaleY > 0.2);
    await until(() => nodesNamed('01_sxxcg').length > 0);
    await advance(1);
    expect(mouths()).toEqual(['mouth']);
    await until(() => musicOf() === 2001);
    const heard: Record<string, string[]> = {};
    // a high note, a low one, a rest, the last note and what rings after it
    for (const time of [1.1, 4, 7.45, 20, 22]) {
      // Waits by the clock of the music, not by the time advanced, because Show.keepTime() sets
      // the lips from that clock. Steps of 0.05 s keep the overshoot small, which the short rest
      // at 7.45 needs.
      while (mgrSound.getMusicTime() < time) await advance(0.05);
      heard[time] = mouths();
    }
    expect(heard).toEqual({ 1.1: ['sing'], 4: ['o'], 7.45: ['mouth'], 20: ['o'], 22: ['mouth'] });
  });

  test('a song that she has broken off does not move her lips the next time', async () => {
    await until(() => musicOf() === 2001);
    await advance(1);
    const singer = nodesNamed('01_sxxcg')[0]!;
    // Track 1 carries what playAbove() lays over the dance, so it names the song her lips follow,
    // or nothing when she is silent.
    const song = () => singer.getComponent(Skeleton)!.getCurrent(1)?.movement.name;
    expect(song()).toBe('music/song_moon');
    await press('vConcertDialog/CC_buttonClose');
    await advance(1);
    // The pool hands out the very node that sang before. A movement left on track 1 would go on in
    // the next concert.
    expect([mgrPool.get('spine', '01_sxxcg'), song()]).toEqual([singer, undefined]);
  });

  test('waits while the phone sleeps: dance and song go on together', async () => {
    await advance(9);
    const song = musicOf();
    device.host.hide();
    // Longer than the whole show of 32 s, so anything that ran on real time would have ended the
    // song by now. Only 9 + 10 seconds of the show have passed for the player.
    sleep(60);
    device.host.show();
    await advance(10);
    expect([musicOf(), mgrSound._musicSource.isPlaying]).toEqual([song, true]);
  });

  test('a gift can be thrown again after two seconds', async () => {
    await advance(9);
    const gifts = () => nodesNamed('47_gift_lh').length;
    await press('CC_buttonRibbon');
    await press('CC_buttonRibbon');
    // The second press comes while the progress bar is still shown and throws nothing.
    expect([gifts(), isShown('CC_progressBarRibbon')]).toEqual([1, true]);
    await advance(1);
    expect(isShown('CC_progressBarRibbon')).toBe(false);
    // the first gift is still in the air
    await tap('CC_buttonRibbon');
    expect(gifts()).toBe(2);
  });

  test('is shared for a reward, and the wheel comes after it', async () => {
    vi.spyOn(mgrVideoRecorder, 'canShare').mockReturnValue(true);
    await advance(SHOW_TIME);
    await press('vConcertBgMusicSetttingDialog/CC_buttonCancel');
    await advance(1);
    await press('vConcertVideoShareDialog/CC_buttonOk');
    await advance(2);
    // The wheel has to wait for the reward dialog, or the two would lie over each other.
    expect([isShown('vGotCoinDialog'), isShown('vConcertLotteryDialog')]).toEqual([true, false]);
    await seeRewards();
    expect(isShown('vConcertLotteryDialog')).toBe(true);
  });

  test('ends after the question about the music when there is neither a recording nor a wheel', async () => {
    vi.spyOn(mgrVideoRecorder, 'canShare').mockReturnValue(false);
    // Taken before the spy replaces it. Looking it up inside the mock would find the mock itself
    // and never end, and it is called on mgrSdk so that other keys keep their real values.
    const { getCopNumberValueByKey } = mgrSdk;
    vi.spyOn(mgrSdk, 'getCopNumberValueByKey').mockImplementation((key) =>
      key === 'b_show_lottery_dialog' ? 0 : getCopNumberValueByKey.call(mgrSdk, key),
    );
    await advance(SHOW_TIME);
    await press('vConcertBgMusicSetttingDialog/CC_buttonCancel');
    await advance(1);
    // With nothing left to show, the concert closes by itself. She has kept no song as her own
    // music, so sound 1 comes back.
    expect({
      concert: isShown('vConcertDialog'),
      wheel: isShown('vConcertLotteryDialog'),
      music: musicOf(),
    }).toEqual({ concert: false, wheel: false, music: 1 });
    expect(mgrMainQuestTask.curConcertPosterEndCount).toBe(1);
  });
});

/**
 * The node itself counts too. The search climbs from parent to parent and gives false once there
 * is none left.
 */
const isBelow = (node: Node | null, name: string): boolean =>
  !!node && (node.name === name || isBelow(node.parent, name));

describe('the wheel', () => {
  const onEnd = vi.fn();
  const open = async () => {
    await openDialog('vConcertLotteryDialog', { fOnCloseCallBack: onEnd });
  };
  /** Draws the prize in the second cell. */
  const draw = async () => {
    // The id counts from 0: 1 is the second cell, which is CC_nodeItem2 on screen and prizes()[1]
    // in the table.
    vi.spyOn(mgrPlayer, 'tryRandomLottery').mockReturnValue({ id: 1, tip: '' });
    await advance(1);
    await press('vConcertLotteryDialog/CC_buttonStart');
    await advance(3);
    const lit = nodesNamed('CC_nodeBgSelected').filter((node) => node.activeInScene);
    // Exactly one cell may be lit when the wheel stands, and it must be the one that was drawn.
    // The wait after this lets the prize be paid.
    expect(lit.map((node) => isBelow(node, 'CC_nodeItem2'))).toEqual([true]);
    await advance(1.5);
  };
  const prizes = (): [number, number][] => mgrCfg.get('concert_lottery_db', 1, 'rewards');

  beforeEach(async () => {
    // The mock is shared by the whole group, so calls from the test before have to be forgotten.
    onEnd.mockClear();
    await startGame();
  });

  test('clothes that she owns already are paid in diamonds, and a draw costs 30 points, as the wheel says', async () => {
    mgrPlayer._setItemAmount(prizes()[1]![0], 1);
    mgrPlayer._setItemAmount(DIAMONDS, 0);
    mgrLotteryQuest.curActivityNum = 45;
    const tip = vi.spyOn(mgrTip, 'showMsgTip');
    await open();
    expect(textOf('vConcertLotteryDialog/CC_labelPrice')).toBe('30');
    await draw();
    // The part she owns turns into 10 diamonds, and the draw takes 30 of the 45 points, which
    // leaves 15.
    expect([mgrPlayer.getItemAmount(DIAMONDS), mgrLotteryQuest.curActivityNum]).toEqual([10, 15]);
    expect(tip.mock.calls).toEqual([['已拥有的部件会兑换成钻石']]);
    // The wheel is gone, but its callback waits until the reward has been closed. Otherwise the
    // concert would go on behind the reward.
    expect([isShown('vConcertLotteryDialog'), onEnd.mock.calls.length]).toEqual([false, 0]);
    await press('vGotCoinDialog/CC_buttonClose');
    await advance(0.5);
    expect(onEnd).toHaveBeenCalledTimes(1);
  });

  test('gold is never marked as owned, and is paid however much she has', async () => {
    // Puts 7 gold into the second cell, the one that draw() hits. It must happen before the wheel
    // opens and fills its cells.
    prizes()[1] = [Const.ITEM_ID_GOLD, 7];
    await open();
    await advance(1);
    expect(nodesNamed('CC_nodeOwnedBgCover').filter((node) => node.activeInScene)).toEqual([]);
    const before = mgrPlayer.getItemAmount(Const.ITEM_ID_GOLD);
    await draw();
    expect(mgrPlayer.getItemAmount(Const.ITEM_ID_GOLD)).toBe(before + 7);
  });

  test('nothing is drawn before the cells are filled, nor when it closes', async () => {
    const drawn = vi.spyOn(mgrPlayer, 'tryRandomLottery');
    // Opens the dialog without waiting for it to load, so that the tap after 0.1 s comes before
    // the cells are filled.
    mgrDirector.openDialog('vConcertLotteryDialog', { fOnCloseCallBack: onEnd }, true);
    await advance(0.1);
    await tap('vConcertLotteryDialog/CC_buttonStart');
    await advance(1);
    await press('vConcertLotteryDialog/CC_buttonClose');
    expect([drawn.mock.calls, onEnd.mock.calls, isShown('vConcertLotteryDialog')]).toEqual([[], [], false]);
  });
});

// The last column is how often closing the preview sends the message that resumes the jigsaw
// countdown: once from the jigsaw, not at all from the concert.
test.each([
  ['vConcertAwardPreviewDialog', 3013, 0],
  ['vJigsawAwardPreviewDialog', 1017, 1],
])('%s shows its suit in every category and rewards the full suit once', async (name, suitId, resumed) => {
  await startGame();
  const resume = vi.fn();
  systemEvents.on('MSG_RESUME_JIGSAW_COUNT_DOWN', resume);
  const { displayIds, rewardItemAmount, name: title } = mgrCfg.get('suit_db', suitId);
  // She owns all parts but the first, so one more completes the suit.
  for (const id of displayIds.slice(1)) mgrPlayer._setItemAmount(id, 1);
  await openDialog(name);
  await advance(2);
  // The percentage is rounded down: a suit of 8 parts with 7 owned would show 87%, not 88%.
  const share = Math.floor((100 * (displayIds.length - 1)) / displayIds.length);
  expect(textOf('CC_labelProcessReward')).toBe(`${share}%`);
  const tip = vi.spyOn(mgrTip, 'showMsgTip');
  await press(`${name}/CC_buttonRewardPower`);
  expect(tip.mock.calls).toEqual([['还未集齐所有部件']]);

  mgrPlayer.addItemAmount(displayIds[0], 1);
  await press('CC_toggleButtonSubject3');
  // The chosen category does not change which suit is listed, and the share has followed the part
  // added meanwhile.
  expect([textOf('CC_labelSuitName'), textOf('CC_labelProcessReward')]).toEqual([title, '100%']);
  const before = mgrPlayer.getItemAmount(DIAMONDS);
  await press(`${name}/CC_buttonRewardPower`);
  await advance(0.5);
  await press('vPromptAdDialog/CC_buttonCancel');
  await advance(1.5);
  // Declining the video in the prompt still pays the plain amount from the table.
  expect(mgrPlayer.getItemAmount(DIAMONDS)).toBe(before + rewardItemAmount);
  await press('vGotCoinDialog/CC_buttonClose');
  await advance(0.5);
  // The reward disappears once it is taken, so it cannot be claimed a second time.
  expect(isShown('CC_nodeReward')).toBe(false);
  await press(`${name}/CC_buttonClose`);
  await advance(0.5);
  expect(resume).toHaveBeenCalledTimes(resumed);
});
