/*
 * Compares the mouth movement of each concert song with the notes it is made from: the tables name
 * the sounds, the test puts the song into the shared rig.moves, where poseAt() looks it up, and
 * samples the middle of notes and rests.
 */
import { expect, test } from 'vitest';
import { readTables } from '../../tools/content/lib/tables.mjs';
import { poseAt, rig } from './doll.mjs';
import { songs, sungNotes } from './songs.mjs';

const { songs_db, sound_db } = readTables('content');
const soundIds = songs_db.values.map((row) => row[songs_db.fields.indexOf('soundId')]);
const sounds = sound_db.values
  .filter(([id]) => soundIds.includes(id))
  .map((row) => row[sound_db.fields.indexOf('fileName')]);

test.each(sounds)('%s: her mouth is open while a note is sung, and smiles in each rest', (sound) => {
  rig.moves[sound] = songs()[sound];
  const open = (time) => ['sing', 'o'].filter((mouth) => poseAt(sound, time)[mouth]?.sy > 0.4).length;
  const { notes, seconds } = sungNotes(sound.replace('music/', ''));
  expect(notes.length).toBeGreaterThan(20);
  let silence = 0;
  notes.forEach(({ at, length }, i) => {
    expect(open(at + length / 2), `note ${i} at ${at}`).toBe(1);
    const end = at + length;
    const next = notes[i + 1]?.at ?? seconds;
    // Shorter gaps are not judged; the mouth closes for those above 0.2.
    if (next - end < 0.3) return;
    silence++;
    expect([open((end + next) / 2), poseAt(sound, (end + next) / 2).mouth.sy], `after ${end}`).toEqual([
      0, 1,
    ]);
  });
  // Without a counted rest the smile would never have been tested.
  expect(silence).toBeGreaterThan(0);
  delete rig.moves[sound];
});
