// The synthesiser of the game: a few soft instruments, all of one family. Pitches are names such as "F#5", or hertz.

const TAU = 2 * Math.PI;
/**
 * Semitones above the C of the same octave.
 */
const STEPS = { C: 0, D: 2, E: 4, F: 5, G: 7, A: 9, B: 11 };

/**
 * A number is taken as hertz: "400" gives 400. A name goes through its note number: A4 is 9 + 12 *
 * 5 = 69 and gives 440, F#5 is 78 and gives 740. Zero counts as neither and throws.
 */
export const pitch = (name) => {
  if (Number(name)) return Number(name);
  const [, letter, sign, octave] = /^([A-G])([#b]?)(-?\d)$/.exec(name) ?? [];
  if (!letter) throw Error(`"${name}" is no pitch`);
  return midi(STEPS[letter] + { '#': 1, b: -1, '': 0 }[sign] + 12 * (Number(octave) + 1));
};
/**
 * Note 69 is 440 hertz, and 12 notes up double it; 60 gives 261.6.
 */
export const midi = (n) => 440 * 2 ** ((n - 69) / 12);

/** The same noise in every build. */
export const random = (seed) => {
  // Folds the name into the 32-bit starting state. Equal names give equal sequences, and callers
  // share one generator, so an extra draw in one note changes the noise of the notes after it.
  let state = [...seed].reduce((sum, c) => (Math.imul(sum, 31) + c.codePointAt(0)) | 0, 7);
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let t = Math.imul(state ^ (state >>> 15), 1 | state);
    t = (t + Math.imul(t ^ (t >>> 7), 61 | t)) ^ t;
    // Made unsigned first, so the result runs from 0 to just below 1.
    return ((t ^ (t >>> 14)) >>> 0) / 2 ** 32;
  };
};

/** Struck and plucked instruments: partials as [multiple of the pitch, loudness, seconds until it has faded at A4]. */
const STRUCK = {
  marimba: {
    attack: 0.002,
    partials: [
      [1, 1, 0.55],
      [3.93, 0.2, 0.12],
      [9.2, 0.05, 0.04],
    ],
  },
  celesta: {
    attack: 0.003,
    partials: [
      [1, 1, 1.2],
      [2.001, 0.16, 0.7],
      [4.02, 0.14, 0.3],
      [6.8, 0.03, 0.1],
    ],
  },
  bell: {
    attack: 0.004,
    partials: [
      [1, 1, 2.2],
      [1.003, 0.35, 2],
      [2.76, 0.2, 0.8],
      [5.4, 0.07, 0.3],
    ],
  },
  harp: {
    attack: 0.003,
    partials: [1, 2, 3, 4, 5, 6, 7].map((n) => [n * (1 + 0.0002 * n * n), 0.9 / n ** 1.5, 1.7 / n ** 0.8]),
  },
  bass: {
    attack: 0.008,
    partials: [
      [1, 1, 1.1],
      [2, 0.35, 0.6],
      [3, 0.1, 0.25],
    ],
  },
  wood: {
    attack: 0.001,
    partials: [
      [1, 1, 0.07],
      [2.6, 0.4, 0.03],
    ],
  },
  piano: {
    attack: 0.003,
    partials: [
      [1, 0.65, 0.6],
      [1.0006, 0.5, 2.2],
      [2.001, 0.42, 1],
      [3.004, 0.17, 0.6],
      [4.01, 0.09, 0.4],
      [5.02, 0.05, 0.25],
      [6.03, 0.025, 0.15],
    ],
  },
  epiano: {
    attack: 0.004,
    partials: [
      [1, 1, 1.3],
      [2, 0.22, 0.5],
      [3, 0.06, 0.3],
      [7.1, 0.04, 0.09],
    ],
  },
  ukulele: {
    attack: 0.002,
    partials: [1, 2, 3, 4, 5, 6].map((n) => [
      n * (1 + 0.0003 * n * n),
      [1, 0.6, 0.32, 0.18, 0.09, 0.04][n - 1],
      0.6 / n ** 0.7,
    ]),
  },
  zither: {
    attack: 0.002,
    partials: [1, 2, 3, 4, 5, 6, 7].map((n) => [n * (1 + 0.0003 * n * n), 0.9 / n ** 1.15, 1.5 / n ** 0.65]),
  },
  pluck: {
    attack: 0.003,
    partials: [
      [1, 1, 0.24],
      [2, 0.5, 0.17],
      [3, 0.26, 0.11],
      [4, 0.1, 0.07],
    ],
  },
  // small loudspeakers play its overtones, and the ear adds the rest
  bassguitar: {
    attack: 0.005,
    partials: [
      [1, 1, 0.9],
      [2, 0.75, 0.65],
      [3, 0.42, 0.45],
      [4, 0.2, 0.28],
      [5, 0.09, 0.16],
    ],
  },
};

/**
 * Turns a description into a player, which adds its partials one after the other to the same
 * samples.
 */
const struck =
  ({ attack, partials }) =>
  ({ add, rate, frequency, length }) => {
    // Low notes ring longer and high ones shorter: 1.5 times at 220 hertz, 0.66 times at 880. The
    // limit of 2.2 holds below about 118 hertz.
    const slow = Math.min((440 / frequency) ** 0.6, 2.2);
    for (const [ratio, level, fade] of partials) {
      const f = frequency * ratio;
      // Partials near half the sample rate are left out, as those beyond it would fold back as
      // false tones. At a rate of 32000 the limit is 13440 hertz.
      if (f > rate * 0.42) continue;
      // A partial ends when it has all but faded, or a quarter of a second after the note is let
      // go, whichever comes first.
      const seconds = Math.min(fade * slow * 1.6, length + 0.25);
      // e ** -4.6 is a hundredth, so a partial has lost 40 decibels after its fade time.
      const decay = Math.exp(-4.6 / (fade * slow * rate));
      // a damped resonator: one sine at the price of two multiplications
      const c = 2 * decay * Math.cos((TAU * f) / rate);
      // With these two starting values the loop yields level * decay ** i * sin((i + 1) * w),
      // where w is the angle per sample. Each new value depends on the last two, so they must
      // advance even while the edge is 0.
      let before = 0;
      let now = level * Math.sin((TAU * f) / rate);
      const count = Math.floor(seconds * rate);
      const rise = attack * rate;
      const damp = Math.floor(Math.min(length, seconds - 0.02) * rate);
      for (let i = 0; i < count; i++) {
        // Rises from zero over the attack and falls to zero from `damp` on, as a sudden start or
        // stop would click.
        const edge = i < rise ? i / rise : i > damp ? (count - i) / (count - damp) : 1;
        add(i, now * edge);
        [before, now] = [now, c * now - decay * decay * before];
      }
    }
  };

/**
 * Goes from 0 to 1 with flat ends and stays there outside that range: 0.25 gives 0.16, 0.5 gives
 * 0.5.
 */
const smooth = (x) => (x <= 0 ? 0 : x >= 1 ? 1 : x * x * (3 - 2 * x));

/** The sum of all harmonics at one point of the wave: sin(n x) for every n comes from one sine and one cosine. */
const wave = (phase, harmonics) => {
  const c = 2 * Math.cos(phase);
  let sum = 0;
  let before = 0;
  let now = Math.sin(phase);
  for (let n = 0; n < harmonics.length; n++) {
    sum += harmonics[n] * now;
    // sin((n + 1)x) = 2 cos(x) sin(nx) - sin((n - 1)x), so each harmonic costs one multiplication
    // more.
    const next = c * now - before;
    before = now;
    now = next;
  }
  return sum;
};

/** Harmonics by a rule of their number and frequency; `top` is the highest frequency among them. */
const spectrum =
  (rule, top = 5000) =>
  (frequency) => {
    const levels = [];
    // The first harmonic is kept even above `top`, so a high note is not empty. At 1000 hertz and
    // a top of 5000 there are four.
    for (let n = 1; n === 1 || n * frequency < top; n++) levels.push(rule(n, n * frequency));
    // Brings the squares to a sum of 1, so that a note with many harmonics is no stronger than one
    // with few.
    const strength = Math.hypot(...levels);
    return levels.map((level) => level / strength);
  };

/**
 * Held tones: harmonics of a few slightly mistuned voices. The vibrato comes late; with a `scoop` each pitch is reached from
 * just below, as singers do, and `fade` is what a note loses until its end. What `slides` can glide.
 */
const held =
  ({ rise, release, detune, harmonics, vibrato = 0, breath = 0, scoop = 0, fade = 0, slides = false }) =>
  ({ add, rate, frequency, to, length, chance }) => {
    // Worked out once, at the pitch where the note begins; a glide keeps these levels.
    const levels = typeof harmonics === 'function' ? harmonics(frequency) : harmonics;
    const count = Math.floor((length + release) * rate);
    // Cents are hundredths of a semitone: 7 make a voice 0.4 percent faster. Random phases keep
    // the voices from starting in step.
    const voices = detune.map((cents) => ({
      step: (TAU * frequency * 2 ** (cents / 1200)) / rate,
      phase: chance() * TAU,
    }));
    let air = 0;
    for (let i = 0; i < count; i++) {
      const t = i / rate;
      // The release begins at `length` and runs beyond it, so the note sounds for `length +
      // release` in total.
      const level = smooth(t / rise) * smooth((length + release - t) / release);
      // Vibrato sets in after 0.15 seconds and is full at 0.45, with 5.2 swings a second.
      let bend = vibrato ? 1 + vibrato * smooth((t - 0.15) / 0.3) * Math.sin(TAU * 5.2 * t) : 1;
      // A scoop of 0.03 starts about half a semitone low; after a tenth of a second a twentieth of
      // that is left.
      if (scoop) bend -= scoop * Math.exp(-30 * t);
      // Glides by ratio, so equal times cover equal intervals. From `length` on the pitch stays at
      // `to`.
      if (slides && to !== frequency) bend *= (to / frequency) ** smooth(t / length);
      let sum = 0;
      for (const v of voices) {
        // The phase is summed up, not computed from the time, so a changing pitch leaves no jump
        // in the wave.
        v.phase += v.step * bend;
        sum += wave(v.phase, levels);
      }
      // Follows the random values at a quarter of the distance, which takes the hiss out of the
      // breath.
      air += 0.25 * (chance() * 2 - 1 - air);
      const left = fade ? 1 - fade * smooth(t / length) : 1;
      add(i, level * left * (sum / voices.length + breath * air));
    }
  };

/** How much a mouth or a body of wood lets through when it sounds best at one frequency. */
const formant = (f, centre, width) => 1 / (1 + ((f - centre) / width) ** 2);

/** Noise through a band that moves from one frequency to another. */
const noise =
  ({ width, shape }) =>
  ({ add, rate, frequency, to, length, chance }) => {
    const count = Math.floor(length * rate);
    let low = 0;
    let band = 0;
    for (let i = 0; i < count; i++) {
      const x = i / count;
      // The centre moves by ratio: from 800 to 3200 it passes 1600 halfway. It is held at 0.16 of
      // the rate, because this kind of filter becomes unstable at high frequencies.
      const f = 2 * Math.sin((Math.PI * Math.min(frequency * (to / frequency) ** x, rate * 0.16)) / rate);
      low += f * band;
      // Uses the `low` just updated; the order of these two lines belongs to the filter. A smaller
      // `width` makes a narrower band that resonates more, which the factor in `add` makes up for.
      band += f * (chance() * 2 - 1 - low - width * band);
      add(i, shape(x) * band * width);
    }
  };

/** A sine whose pitch glides: bubbles, hearts, soft drums. */
const glide =
  (shape) =>
  ({ add, rate, frequency, to, length }) => {
    const count = Math.floor(length * rate);
    let phase = 0;
    for (let i = 0; i < count; i++) {
      const x = i / count;
      // The root makes the pitch move fastest at the start: half the interval is covered in the
      // first quarter of the time.
      phase += (TAU * frequency * (to / frequency) ** Math.sqrt(x)) / rate;
      add(i, shape(x) * Math.sin(phase));
    }
  };

/** Many small events of another instrument, scattered over the length. */
const scattered = (many, event) => (note) => {
  const { length, rate, chance } = note;
  const count = Math.round(many * length);
  for (let n = 0; n < count; n++) {
    // Each event falls at random within its own equal share of the length, so they are irregular
    // without gaps or heaps. At 26 a second, half a second holds 13.
    const at = Math.floor(((n + chance()) / count) * length * rate);
    // The event counts its samples from 0, and this `add` moves them to its place. The last number
    // is how far through the note it comes, from 0 to below 1.
    event(note, (i, v) => note.add(at + i, v), n / count);
  }
};

/**
 * Sharp rise in the first thirtieth, then a fall to a thousandth.
 */
const clap = noise({ width: 0.9, shape: (x) => Math.min(x * 30, 1) * Math.exp(-7 * x) });
/**
 * The last factor brings the end to exactly zero.
 */
const drum = glide((x) => Math.min(x * 40, 1) * Math.exp(-5 * x) * (1 - x));

/** name -> function of { frequency, to, length, rate, chance, add(sample, value) } */
const INSTRUMENTS = {
  ...Object.fromEntries(Object.entries(STRUCK).map(([name, made]) => [name, struck(made)])),
  pad: held({ rise: 0.5, release: 0.9, detune: [-6, 0, 7], harmonics: [1, 0.35, 0.16, 0.07, 0.03] }),
  flute: held({
    rise: 0.07,
    release: 0.18,
    detune: [0],
    harmonics: [1, 0.22, 0.08],
    vibrato: 0.005,
    breath: 0.06,
  }),
  hum: held({
    rise: 0.05,
    release: 0.12,
    detune: [-4, 5],
    harmonics: [1, 0.75, 0.3, 0.12, 0.16, 0.05],
    vibrato: 0.008,
    breath: 0.03,
  }),
  voice: held({
    rise: 0.045,
    release: 0.14,
    detune: [0],
    harmonics: spectrum(
      (n, f) => (formant(f, 800, 420) + 0.5 * formant(f, 1500, 350) + 0.2 * formant(f, 3000, 500)) / n ** 0.7,
    ),
    vibrato: 0.012,
    breath: 0.05,
    scoop: 0.03,
    slides: true,
    fade: 0.35,
  }),
  whistle: held({
    rise: 0.04,
    release: 0.1,
    detune: [0],
    harmonics: [1, 0.05, 0.02],
    vibrato: 0.007,
    breath: 0.04,
    scoop: 0.025,
    slides: true,
    fade: 0.3,
  }),
  clarinet: held({
    rise: 0.035,
    release: 0.09,
    detune: [0],
    harmonics: spectrum((n) => (n % 2 ? 1 : 0.12) / n ** 1.4),
    vibrato: 0.003,
    breath: 0.015,
    slides: true,
    fade: 0.3,
  }),
  fiddle: held({
    rise: 0.07,
    release: 0.16,
    detune: [0],
    harmonics: spectrum((n, f) => (0.3 + formant(f, 1000, 600)) / n, 4500),
    vibrato: 0.011,
    scoop: 0.035,
    slides: true,
  }),
  strings: held({
    rise: 0.16,
    release: 0.4,
    detune: [-8, 0, 9],
    harmonics: spectrum((n) => 1 / n ** 1.5, 3500),
    vibrato: 0.003,
  }),
  accordion: held({
    rise: 0.03,
    release: 0.07,
    detune: [0],
    harmonics: spectrum((n) => 1 / n ** 1.2, 4000),
    vibrato: 0.004,
  }),
  synth: held({
    rise: 0.012,
    release: 0.08,
    detune: [0],
    harmonics: spectrum((n) => (n % 2 ? 1 : 0.5) / n ** 1.3, 4500),
    vibrato: 0.005,
    fade: 0.45,
  }),
  // A gliding drum with a faint wooden knock at five times its pitch, which marks the beat.
  kick: (note) => {
    drum(note);
    struck(STRUCK.wood)({ ...note, frequency: note.frequency * 5, add: (i, v) => note.add(i, 0.3 * v) });
  },
  // The note's pitch steers the noise alone; the drum below it runs from 230 to 170 hertz in any
  // case.
  snare: (note) => {
    clap({ ...note, add: (i, v) => note.add(i, 1.4 * v) });
    drum({ ...note, frequency: 230, to: 170, length: 0.12, add: (i, v) => note.add(i, 0.35 * v) });
  },
  // Three bursts, 11 and 12 milliseconds apart, the last the loudest. The `clap` called inside is
  // the noise defined above, not this entry, since a key makes no variable.
  clap: (note) => {
    for (const [late, level] of [
      [0, 0.6],
      [0.011, 0.7],
      [0.023, 1],
    ])
      clap({ ...note, add: (i, v) => note.add(i + Math.round(late * note.rate), level * v) });
  },
  air: noise({ width: 0.7, shape: (x) => Math.sin(Math.PI * x ** 0.8) ** 2 }),
  brush: noise({ width: 1.2, shape: (x) => Math.min(x * 20, 1) * (1 - x) ** 3 }),
  bubble: glide((x) => Math.min(x * 12, 1) * (1 - x) ** 1.5),
  drum,
  sparkle: scattered(26, ({ rate, frequency, chance }, add, x) => {
    // Multiples of the pitch from a five-note scale and its octave, so that whichever are drawn
    // sound well together.
    const scale = [1, 1.125, 1.25, 1.5, 1.6818, 2];
    const f = frequency * scale[Math.floor(chance() * scale.length)];
    struck(STRUCK.celesta)({
      add: (i, v) => add(i, v * 0.3 * (1 - 0.7 * x)),
      rate,
      frequency: f,
      length: 0.25,
    });
  }),
  applause: scattered(90, ({ rate, frequency, length, chance }, add, x) => {
    // Swells over the first sixth, holds to the middle and then dies away; each clap also draws
    // its own loudness from 0.3 to 1.
    const level = Math.min(x * 6, 1) * smooth((1 - x) * 2) * (0.3 + 0.7 * chance());
    clap({
      add: (i, v) => add(i, v * level),
      rate,
      frequency: frequency * (0.7 + 0.8 * chance()),
      to: frequency,
      length: Math.min(0.07, length),
      chance,
    });
  }),
};

/** Adds one note to the samples; what goes beyond their end is lost. */
export const playNote = (
  samples,
  rate,
  chance,
  { instrument, frequency, to = frequency, at, length, volume },
) => {
  // Looked up before anything is added, so an unknown name leaves the samples as they were.
  const play = INSTRUMENTS[instrument];
  if (!play) throw Error(`there is no instrument "${instrument}"`);
  const start = Math.round(at * rate);
  const add = (i, value) => {
    // Adds to what is there, so notes may overlap and come in any order of time.
    if (start + i < samples.length) samples[start + i] += value * volume;
  };
  play({ add, rate, frequency, to, length, chance });
};

/** A small soft room. */
export const reverb = (samples, rate, seconds) => {
  // Holds the echo without the dry sound, which the caller mixes in. It is as long as the input,
  // so the tail needs silence at the end of the samples.
  const wet = new Float64Array(samples.length);
  // Six echo loops side by side. Their lengths share no simple ratio, so the repeats seldom
  // coincide and no single tone stands out.
  for (const time of [0.0297, 0.0371, 0.0411, 0.0437, 0.0533, 0.0617]) {
    const line = new Float64Array(Math.round(time * rate));
    // Chosen so that the echo has lost 60 decibels after `seconds`: a loop of 0.0411 seconds and a
    // room of 0.7 give 0.67 for each round.
    const back = 10 ** ((-3 * time) / seconds);
    let dull = 0;
    for (let i = 0, p = 0; i < samples.length; i++, p = (p + 1) % line.length) {
      wet[i] += line[p] / 6;
      // Softens what goes round again, so high tones die away sooner than low ones.
      dull += 0.45 * (line[p] - dull);
      // Written after it was read, so a sample comes back exactly one line length later.
      line[p] = samples[i] + back * dull;
    }
  }
  // Two short all-pass stages, one after the other, smear the separate echoes into each other
  // without favouring a pitch.
  for (const time of [0.0051, 0.0127]) {
    const line = new Float64Array(Math.round(time * rate));
    for (let i = 0, p = 0; i < wet.length; i++, p = (p + 1) % line.length) {
      const old = line[p];
      line[p] = wet[i] + 0.6 * old;
      // Needs the old value for the output and the new one for the correction, hence `old`. The
      // two factors of 0.6 must stay equal, or the stage colours the sound.
      wet[i] = old - 0.6 * line[p];
    }
  }
  return wet;
};
