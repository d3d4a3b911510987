/*
 * Checks which music plays as the player moves between screens. The first test visits one mode
 * after the other and returns home each time, where her own choice must sound again; the second
 * makes sure that a visit to her boards doesn't restart the track.
 */
import { expect, test } from 'vitest';
import { mgrConcert } from '#game/manager/activity/mgrConcert';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSound } from '#game/manager/core/mgrSound';
import { onBackGesture } from '#game/manager/core/sdk/backKey';
import { advance, press, startGame } from './harness/game';
import { isOpen } from './harness/player';

/** The music that she has chosen at a concert. */
const HERS = 2013;
const music = () => mgrSound.getPlayingMusicSoundId();
const isHome = () => mgrDirector.topDialog()?.name === 'vHudDialog';

test('each mode has its own music; on the main screen the music that she chose plays again', async () => {
  await startGame();
  mgrPlayer.setName('小汐');
  mgrConcert.setBgSoundId(HERS);
  await advance(3);
  const heard: Record<string, unknown> = {};
  for (const door of ['Rank', 'Suit', 'PkMirror', 'SmallGame', 'Jigsaw']) {
    await press(`CC_button${door}`);
    await advance(8);
    heard[door] = music();
    // A mode may have opened more than one screen, so she goes back up to five times, until the
    // main screen is on top.
    for (let i = 0; i < 5 && !isHome(); i++) {
      onBackGesture();
      await advance(5);
    }
    // The door is compared too, so that a failure names the mode.
    expect([door, isHome(), music()]).toEqual([door, true, HERS]);
  }
  expect(heard).toEqual({ Rank: 9, Suit: 9, PkMirror: 9, SmallGame: 6, Jigsaw: 2021 });
});

test('music goes on while she looks at her boards', async () => {
  await startGame();
  await advance(10);
  // Copies the position as a number, which stays put while the music plays on.
  const { currentTime } = mgrSound._musicSource;
  await press('CC_buttonSpeed');
  await advance(3);
  onBackGesture();
  await advance(3);
  expect(isOpen('vMergeDialog')).toBe(false);
  // Two waits of three seconds have passed. A track begun anew would stand near 6, far below its
  // old position plus 6.
  expect(mgrSound._musicSource.currentTime).toBeGreaterThan(currentTime + 6);
});
