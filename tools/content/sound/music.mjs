// Renders one piece of music: a loop that closes without a seam, or a song to be played once. A recipe holds parts (chords and
// melody, bar by bar) and a band whose players follow the chords. All lines run in eighths: "." holds the note before, "-"
// rests.
//
//   melody   "E5 . G5 . C6 . B5 G5 | D5 . . G5 B5 . . ."
//   players  "0 2 3+4 ." counts the tones of the chord upwards from `low` (with `root`: from its bass note);
//            "x" and "o" strike a drum loudly and softly; "melody" or the name of another line of the part plays that line
import { loudness, peak } from './measure.mjs';
import { midi, pitch, playNote, random, reverb } from './synth.mjs';

export const RATE = 24000;
const LOUDNESS = -25;
const TONES = {
  '': [0, 4, 7],
  m: [0, 3, 7],
  7: [0, 4, 7, 10],
  m7: [0, 3, 7, 10],
  maj7: [0, 4, 7, 11],
  6: [0, 4, 7, 9],
  add9: [0, 2, 4, 7],
  sus: [0, 5, 7],
  m9: [0, 2, 3, 7, 10],
  m6: [0, 3, 7, 9],
  '7sus': [0, 5, 7, 10],
};

const number = (frequency) => Math.round(69 + 12 * Math.log2(frequency / 440));

/** The tones of a chord upwards, as note numbers. */
const chordTones = (name, low, root) => {
  const [, base, kind, bass = base] = /^([A-G][#b]?)([^/]*)(?:\/([A-G][#b]?))?$/.exec(name) ?? [];
  if (!TONES[kind]) throw Error(`"${name}" is no chord`);
  const classes = TONES[kind].map((t) => (number(pitch(`${base}4`)) + t) % 12);
  const start = number(pitch(low));
  const first = root ? start + ((((number(pitch(`${bass}4`)) - start) % 12) + 12) % 12) : start;
  return Array.from({ length: 48 }, (_, i) => first + i).filter(
    (n) => (root && n === first) || classes.includes(n % 12),
  );
};

const bars = (text, eighths) =>
  text.split('|').map((bar) => {
    const tokens = bar.trim().split(/\s+/);
    if (tokens.length !== eighths)
      throw Error(`"${bar.trim()}" has ${tokens.length} eighths, not ${eighths}`);
    return tokens;
  });

/** All notes of a line, as { at, length, text } in eighths. */
const line = (tokens) => {
  const found = [];
  tokens.forEach((text, at) => {
    if (text === '.') {
      if (found.length) found.at(-1).length++;
    } else found.push({ text, at, length: 1 });
  });
  return found.filter((n) => n.text !== '-');
};

/** Every note of the piece: { instrument, frequency, at, length } in seconds, and the volume. */
export const score = (name, { tempo, eighths, order, parts, band, lead, swing = 0 }) => {
  const eighth = 30 / tempo;
  const chance = random(name);
  const notes = [];
  /** The second eighth of each beat comes late. */
  const swung = (at) => at + swing * (1 - Math.abs((at % 2) - 1));
  const play = (player, { at, length }, frequency, volume = 1) => {
    const beat = at % eighths === 0 ? 1 : at % 2 === 0 ? 0.9 : 0.78;
    notes.push({
      instrument: player.instrument,
      frequency,
      to: player.to ?? frequency,
      at: swung(at + 0.04 * chance()) * eighth,
      length: player.length ?? (swung(at + length) - swung(at)) * eighth,
      volume: player.vol * volume * beat * (0.92 + 0.16 * chance()),
    });
  };
  let start = 0;
  for (const step of order) {
    const [part, up = 0] = step.split('+');
    const higher = 2 ** (Number(up) / 12);
    const names = parts[part].chords.split(' ');
    const sing = (player, text) => {
      const sung = bars(text, eighths);
      if (sung.length !== names.length)
        throw Error(`${name}, ${part}: ${sung.length} bars of melody for ${names.length} chords`);
      for (const note of line(sung.flat()))
        play(player, { ...note, at: start + note.at }, pitch(note.text) * higher * 2 ** (player.octave ?? 0));
    };
    if (parts[part].melody) sing(lead[part] ?? lead.all, parts[part].melody);
    for (const player of band) {
      const pattern = player.play[part] ?? player.play.all;
      if (!pattern) continue;
      if (parts[part][pattern]) {
        sing(player, parts[part][pattern]);
        continue;
      }
      const cycle = bars(pattern, eighths);
      for (const note of line(names.flatMap((_, bar) => cycle[bar % cycle.length]))) {
        const when = { ...note, at: start + note.at };
        if (player.pitch) {
          play(player, when, player.pitch, note.text === 'x' ? 1 : 0.5);
          continue;
        }
        const tones = chordTones(names[Math.floor(note.at / eighths)], player.low, player.root);
        for (const n of note.text.split('+')) play(player, when, midi(tones[Number(n)]) * higher);
      }
    }
    start += names.length * eighths;
  }
  return { notes, seconds: start * eighth };
};

/** For a piece that plays again and again: what rings on after its end sounds at its beginning. */
const closed = (long, length) => {
  // the room has heard the piece once before
  const twice = new Float64Array(2 * length);
  for (let i = 0; i < long.length; i++) twice[i % length] += long[i];
  twice.copyWithin(length, 0, length);
  const wet = reverb(twice, RATE, 1.9);
  const samples = new Float64Array(length);
  for (let i = 0; i < length; i++) samples[i] = twice[i] + 0.3 * wet[length + i];
  return samples;
};

/** For a piece that plays once: its last second fades. */
const single = (long, length) => {
  const wet = reverb(long, RATE, 1.9);
  return long.slice(0, length).map((s, i) => (s + 0.3 * wet[i]) * Math.min(1, (length - 1 - i) / RATE));
};

/** `soft` takes decibels off a piece that would seem louder than the others. */
export const renderMusic = (name, recipe) => {
  const { notes, seconds } = score(name, recipe);
  const { once, soft = 0 } = recipe;
  const length = Math.round(seconds * RATE);
  const chance = random(name);
  const long = new Float64Array(length + 6 * RATE);
  for (const note of notes) playNote(long, RATE, chance, note);
  const samples = (once ? single : closed)(long, length);
  const gain = Math.min(10 ** ((LOUDNESS - soft - loudness(samples, RATE)) / 20), 0.8 / peak(samples));
  return samples.map((s) => s * gain);
};
