/*
 * Plays sounds in a running game and checks what `mgrSound` does with its one music source and its
 * lists of effect sources. Each test starts its own game and then moves the time on with
 * `advance`, which also gives sound files the time to load. The helper `play` includes such a
 * step; tests call `mgrSound.play` directly when they need the moment before it.
 */
import { expect, test, vi } from 'vitest';
import { assets } from '#engine/assets/assets';
import { advance, isShown, startGame } from '#harness/game';
import { startAgain } from '#harness/player';
import { mgrCfg } from './mgrCfg';
import { mgrSound } from './mgrSound';

const MUSIC = 1;
const CLICK = 101;
/**
 * A function, so that each use reads the source of the current game and not one from before a
 * restart.
 */
const music = () => mgrSound._musicSource;

const play = async (...args: Parameters<typeof mgrSound.play>) => {
  mgrSound.play(...args);
  // A sound begins only once its file has loaded, which this short step allows for.
  await advance(0.1);
};

test('every sound of the table exists', async () => {
  await startGame();
  // Rows may share a file. The set loads each one once.
  const files = new Set<string>();
  mgrCfg.forDb('sound_db', (_id, row) => void files.add(row.fileName));
  // With an empty table the check below would pass without testing anything.
  expect(files.size).toBeGreaterThan(30);
  const missing: string[] = [];
  for (const file of files) assets.load(file, 'audio', (error) => error && missing.push(file));
  // Failures are reported through the callbacks, so the list is complete only after they have had
  // time to run.
  await advance(0.5);
  expect(missing).toEqual([]);
});

test('the game starts without its table of sounds, and is silent', async () => {
  // Bound before the spy takes its place. Looked up later, it would be the mock, calling itself
  // without end.
  const tasks = mgrCfg.getLoadingTasks.bind(mgrCfg);
  vi.spyOn(mgrCfg, 'getLoadingTasks').mockImplementation(() => {
    delete mgrCfg.allFileDatas.sound_db;
    return tasks();
  });
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  await startGame();
  await play(MUSIC);
  expect([isShown('CC_buttonSetting'), music().isPlaying]).toEqual([true, false]);
});

test('looped music skips its last chord; music played once ends by itself', async () => {
  await startGame();
  await play(MUSIC);
  const { duration } = music();
  // The steps below need a piece long enough to be told apart by position. With 30 seconds, the
  // first check finds it at about 25.6, and 3 more seconds would bring it to 28.6, still before
  // its end. A position under 3 therefore proves an early jump back.
  expect(duration).toBeGreaterThan(20);
  await advance(duration - 4.5);
  expect(music().currentTime).toBeGreaterThan(duration - 5);
  await advance(3);
  expect(music().isPlaying).toBe(true);
  expect(music().currentTime).toBeLessThan(3);

  await play(MUSIC, true);
  // Beyond the point where looped music has already jumped back, so it is playing its last chord
  // here.
  await advance(duration - 2);
  expect(music().currentTime).toBeGreaterThan(duration - 3);
  await advance(3);
  expect(music().isPlaying).toBe(false);
  // More time passes to show that the music doesn't begin again after a break.
  await advance(5);
  expect(music().isPlaying).toBe(false);
});

test('volumes survive a reload; music that is switched on again starts from its beginning', async () => {
  const device = await startGame();
  await play(MUSIC);
  mgrSound.setMusicVomue(0);
  mgrSound.setEffectVolume(0.5);
  expect(music().isPlaying).toBe(false);
  await advance(0.2);

  await startAgain(device);
  expect([mgrSound.getMusicVolmue(), mgrSound.getEffectVolume()]).toEqual([0, 0.5]);
  // Chosen while the volume is 0, this music is only remembered. That is enough for it to start
  // when the volume goes up.
  await play(3);
  expect([mgrSound.getPlayingMusicSoundId(), music().isPlaying]).toEqual([3, false]);
  // If the position ran on in silence, it would be near 5 afterwards, and the check for less than
  // 0.2 would fail.
  await advance(5);
  mgrSound.setMusicVomue(1);
  await advance(0.1);
  expect(music().isPlaying).toBe(true);
  expect(music().currentTime).toBeLessThan(0.2);

  mgrSound.stopAll();
  // With no music remembered, raising the volume has nothing to start.
  mgrSound.clearPlayingMusicSoundId();
  mgrSound.setMusicVomue(0.7);
  await advance(0.1);
  expect(music().isPlaying).toBe(false);
});

test('sound pauses in the background and during an ad, until both are over', async () => {
  const { host } = await startGame();
  await play(MUSIC);
  await advance(2);
  const at = music().currentTime;
  // Two reasons to pause overlap. Coming back to the foreground ends only one of them, so the
  // sound must wait for the ad as well.
  mgrSound.pauseSound(mgrSound.SOUND_OPERATION_TAG_AD);
  host.hide();
  await advance(20);
  host.show();
  await play(CLICK);
  expect([music().isPlaying, music().currentTime]).toEqual([false, at]);
  // The click may have no sources at all while sound is paused, which counts as silent, too.
  expect(mgrSound._effectSources.get('101')?.some((source) => source.isPlaying) ?? false).toBe(false);
  mgrSound.resumeSound(mgrSound.SOUND_OPERATION_TAG_AD);
  expect(music().isPlaying).toBe(true);
  await advance(1);
  expect(music().currentTime).toBeCloseTo(at + 1, 1);
});

test('an effect can sound several times at once, and reuses sources that have ended', async () => {
  await startGame();
  await play(CLICK);
  // Long enough for the first click to end. The next two then need its source and one new one,
  // which makes exactly two.
  await advance(2);
  mgrSound.play(CLICK);
  mgrSound.play(CLICK);
  const sources = mgrSound._effectSources.get('101')!;
  expect(sources.map((source) => source.isPlaying)).toEqual([true, true]);
  await advance(2);
  mgrSound.play(CLICK);
  expect(sources.map((source) => source.isPlaying)).toEqual([true, false]);
  // For an effect, `true` means a loop, while for music it means playing once. That is why this
  // source still sounds after 5 seconds.
  mgrSound.play(CLICK, true);
  await advance(5);
  expect(sources.map((source) => source.isPlaying)).toEqual([false, true]);
  mgrSound.stop(CLICK);
  expect(sources.some((source) => source.isPlaying)).toBe(false);
  // An unknown id passes if it throws nothing.
  mgrSound.play(999999);
});

test('a new voice stops the one before, but no other effects', async () => {
  await startGame();
  await advance(2);
  const HELLO = 708;
  const HAPPY = 709;
  const APPLAUSE = 208;
  for (const id of [HELLO, APPLAUSE, HAPPY]) await play(id);
  // Lists an id once for each source that plays, so a voice sounding twice would show up twice.
  const sounding = () =>
    [...mgrSound._effectSources].flatMap(([id, all]) =>
      all.filter((one) => one.isPlaying).map(() => Number(id)),
    );
  expect(sounding().sort()).toEqual([APPLAUSE, HAPPY]);
  await play(HAPPY);
  expect(sounding().sort()).toEqual([APPLAUSE, HAPPY]);
});

test('a sound with bStopAllEffect stops other effects, but not the music', async () => {
  await startGame();
  // Changes the loaded row itself, before the click is played.
  mgrCfg.getDb('sound_db')![CLICK]!.bStopAllEffect = true;
  await play(MUSIC);
  // Looped, so that it can't have ended by itself when the click is checked.
  await play(208, true);
  const applause = mgrSound._effectSources.get('208')![0]!;
  expect(applause.isPlaying).toBe(true);
  await play(CLICK);
  expect([applause.isPlaying, music().isPlaying]).toEqual([false, true]);
});

test('a sound that is stopped before it has loaded stays silent', async () => {
  await startGame();
  mgrSound.play(208, true);
  // No time passes after `play`, so the file is still loading and there is no sound to stop yet.
  // The request itself has to be withdrawn.
  mgrSound.stop(208);
  mgrSound.play(MUSIC);
  mgrSound.stopAll();
  await advance(1);
  expect([music().isPlaying, mgrSound._effectSources.has('208')]).toEqual([false, false]);
  // any music id stops the music
  mgrSound.play(5);
  mgrSound.stop(MUSIC);
  await advance(1);
  expect(music().isPlaying).toBe(false);
  mgrSound.play(7);
  // Turning the volume to 0 during loading must hold back the music as well.
  mgrSound.setMusicVomue(0);
  await advance(1);
  expect(music().isPlaying).toBe(false);
});
