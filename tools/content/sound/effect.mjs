// Renders one effect. Its recipe is a list of lines such as
//
//   "celesta C5 E5 G5 at .1 step .07 for .3 vol .8"
//
// instrument, pitches (one after the other when there is a step, else together; "400>1800" glides), when it begins, the time
// between two notes, how long each is held, how loud.
import { loudness, peak } from './measure.mjs';
import { pitch, playNote, random, reverb } from './synth.mjs';

export const RATE = 32000;
const LOUDNESS = -17;
const CEILING = 0.89;

const notes = (line) => {
  const [, instrument, pitches, rest] = /^(\w+)((?: [A-G\d][^ ]*)+)(.*)$/.exec(line) ?? [];
  const words = rest?.trim().split(' ') ?? [];
  const options = { at: 0, step: 0, for: 0.3, vol: 1 };
  for (let i = 0; rest?.trim() && i < words.length; i += 2) {
    if (!(words[i] in options) || !(Number(words[i + 1]) >= 0))
      throw Error(`"${line}": what is "${words.slice(i, i + 2).join(' ')}"?`);
    options[words[i]] = Number(words[i + 1]);
  }
  if (!instrument) throw Error(`"${line}" is no line of a sound`);
  return pitches
    .trim()
    .split(' ')
    .map((text, i) => {
      const [from, to = from] = text.split('>').map(pitch);
      return {
        instrument,
        frequency: from,
        to,
        at: options.at + i * options.step,
        length: options.for,
        volume: options.vol,
      };
    });
};

/** `soft` lowers a sound that is heard often, in decibels; `room` is the share of echo. */
export const renderEffect = (name, { play, soft = 0, room = 0.18 }) => {
  const all = play.flatMap(notes);
  const chance = random(name);
  const dry = new Float64Array(Math.ceil((Math.max(...all.map((n) => n.at + n.length)) + 3) * RATE));
  for (const note of all) playNote(dry, RATE, chance, note);
  const wet = reverb(dry, RATE, 0.7);
  const samples = dry.map((s, i) => s + room * wet[i]);

  const gain = Math.min(10 ** ((LOUDNESS - soft - loudness(samples, RATE)) / 20), CEILING / peak(samples));
  const silent = 10 ** (-52 / 20);
  let end = samples.length;
  while (end > 1 && Math.abs(samples[end - 1] * gain) < silent) end--;
  const fade = Math.min(0.06 * RATE, end / 2);
  return samples.slice(0, end).map((s, i) => s * gain * Math.min(1, (end - i) / fade));
};
