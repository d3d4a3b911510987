/*
 * Runs every possible tune through the song table, then adds rows to that table to see which one
 * wins, and loads saves with good and bad values. The outcome is read from static fields of
 * mgrConcert as well as from return values.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { startGame } from '#harness/game';
import { mgrCfg } from '../core/mgrCfg';
import { mgrRecord } from '../core/mgrRecord';
import { mgrTip } from '../core/mgrTip';
import { mgrConcert } from './mgrConcert';

beforeEach(() => startGame());

test('all 32,768 tunes have a song, in any order of their notes', () => {
  const missing = vi.spyOn(mgrTip, 'showMsgTip');
  const patterns = new Set<unknown>();
  const songIds = new Set<number>();
  const save = vi.spyOn(mgrConcert, 'saveRecord').mockImplementation(() => {});
  for (let tune = 0; tune < 8 ** 5; tune++) {
    // The base-8 digits of the number, lowest first, plus 1: tune 10 gives the notes 3, 2, 1, 1,
    // 1.
    const keys = Array.from({ length: 5 }, (_, i) => (Math.floor(tune / 8 ** i) % 8) + 1);
    const result = mgrConcert.finish(keys)!;
    patterns.add(
      `${result.maxAttrIds}/${Math.max(...keys.map((k) => keys.filter((one) => one === k).length))}`,
    );
    songIds.add(mgrCfg.get('songs_db', result.songId).id);
  }
  save.mockRestore();
  // The 116 are 8 each for a single leading note played 5, 4, 3 or 2 times, 28 for two pairs, and
  // 56 for five different notes.
  expect({ patterns: patterns.size, songs: songIds.size, missing: missing.mock.calls }).toEqual({
    patterns: 116,
    songs: 6,
    missing: [],
  });
});

test('of several fitting rows the last one is taken; four notes are refused', () => {
  // Integer keys are listed in rising order, so findLast meets 901 first and refuses it: 3 and 1
  // are played twice, not three times.
  const rows = mgrCfg.getDb('songs_result_db')!;
  rows[900] = { id: 900, songId: 5, attrMaxRatio: [2], maxAttrIds: [3, 1] };
  rows[901] = { id: 901, songId: 6, attrMaxRatio: [3], maxAttrIds: [1, 3] };
  expect(mgrConcert.finish([3, 1, 3, 5, 1])).toBe(rows[900]);
  const warned = vi.spyOn(console, 'warn').mockImplementation(() => {});
  expect([mgrConcert.finish([1, 2, 3, 4]), mgrConcert.getSelectedSongId()]).toEqual([null, 5]);
  expect(warned).toHaveBeenCalled();
});

// A null list becomes empty, the string '4' becomes 0, and loadRecord turns sound 0 into 1;
// repeated songs stay.
test.each([
  [{ bgSoundId: 0, unlockSongIds: null, selectedSongId: '4' }, [1, [], 0]],
  [{ bgSoundId: 2014, unlockSongIds: [4, 4], selectedSongId: 4 }, [2014, [4, 4], 4]],
])('reads %o', (saved, expected) => {
  mgrRecord.setData('concert', saved);
  mgrConcert.loadRecord();
  const { bgSoundId, unlockSongIds, selectedSongId } = mgrConcert;
  expect([bgSoundId, unlockSongIds, selectedSongId]).toEqual(expected);
});
