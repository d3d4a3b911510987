// How she sings the songs of the concert. Each is a movement of mouth and eyes, named like its sound, that plays above a dance.
import fs from 'node:fs';
import path from 'node:path';
import { readJson } from '../../tools/content/lib/files.mjs';
import { score } from '../../tools/content/sound/music.mjs';
import { lids, mouths } from './face.mjs';

const folder = path.join(import.meta.dirname, '../sounds/music');
/** A rest of so many seconds closes her mouth. */
const REST = 0.2;
/** She closes her eyes for a note that is held for so many seconds. */
const HELD = 1.2;
/** Her mouth is nearly closed for a moment between two syllables. */
const SYLLABLE = { high: 0.5, time: 0.1 };
const BLINK = { first: 1.3, every: 2.3, time: 0.12 };

const rounded = (keys) => {
  const round = (value) => Math.round(value * 100) / 100;
  for (const { sy } of Object.values(keys))
    for (const key of sy) [key[0], key[1]] = [round(key[0]), round(key[1])];
  return keys;
};
const closed = (times) =>
  lids(
    times
      .sort(([a], [b]) => a - b)
      .flatMap(([from, until]) => [
        [from, 'shut'],
        [until, 'open'],
      ]),
  );

const blinkTimes = (seconds) => {
  const times = [];
  for (let at = BLINK.first; at < seconds - 0.4; at += BLINK.every) times.push([at, at + BLINK.time]);
  return times;
};
/** She blinks now and then. */
export const blinks = (seconds) => rounded(closed(blinkTimes(seconds)));

/** She opens her mouth with each note: the higher, the wider, and round for the low ones. */
function sing({ notes, seconds }) {
  const pitches = notes.map(({ frequency }) => Math.log2(frequency));
  const [low, high] = [Math.min(...pitches), Math.max(...pitches)];
  const lips = notes.flatMap(({ at, length }, i) => {
    const share = (pitches[i] - low) / (high - low);
    const shape = share < 0.4 ? 'o' : 'sing';
    const end = at + length;
    const bRest = (notes[i + 1]?.at ?? seconds) - end > REST;
    return [
      [at, shape, 0.85 + 0.35 * share],
      bRest ? [end, 'mouth'] : [end - SYLLABLE.time, shape, SYLLABLE.high],
    ];
  });
  const held = notes
    .filter(({ length }) => length > HELD)
    .map(({ at, length }) => [at + SYLLABLE.time, at + length]);
  const isFree = ([at]) => held.every(([from, until]) => at < from - REST || at > until + REST);
  return rounded({ ...mouths(lips), ...closed([...held, ...blinkTimes(seconds).filter(isFree)]) });
}

/** The notes that she sings herself: a band may have further voices. */
export function sungNotes(name) {
  const { notes, seconds } = score(name, { ...readJson(folder, `${name}.json`), band: [] });
  return { notes: notes.filter(({ instrument }) => instrument === 'voice'), seconds };
}

export const songs = () =>
  Object.fromEntries(
    fs
      .readdirSync(folder)
      .map((file) => path.parse(file).name)
      .map((name) => [`music/${name}`, sungNotes(name)])
      .filter(([, { notes }]) => notes.length)
      .map(([name, song]) => [name, { time: song.seconds, loop: false, keys: sing(song) }]),
  );
