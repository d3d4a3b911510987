/** Second-order filter. */
const filter = (samples, [b0, b1, b2, a0, a1, a2]) => {
  const out = new Float64Array(samples.length);
  // The two inputs and two outputs before the current sample, zero at first, as if silence came
  // before.
  let [x1, x2, y1, y2] = [0, 0, 0, 0];
  for (let i = 0; i < samples.length; i++) {
    const x = samples[i];
    const y = (b0 * x + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2) / a0;
    out[i] = y;
    [x2, x1, y2, y1] = [x1, x, y1, y];
  }
  return out;
};

/**
 * Lets tones above the frequency through; at the frequency itself 3 decibels are lost.
 */
const highPass = (samples, rate, frequency) => {
  const w = (2 * Math.PI * frequency) / rate;
  const c = Math.cos(w);
  const a = Math.sin(w) / Math.SQRT2;
  return filter(samples, [(1 + c) / 2, -1 - c, (1 + c) / 2, 1 + a, -2 * c, 1 - a]);
};

const highShelf = (samples, rate, frequency, decibels) => {
  // Divided by 40, not 20, because A is the square root of the gain: 4 decibels give 1.26, and
  // tones far above the frequency grow by 1.58.
  const A = 10 ** (decibels / 40);
  const w = (2 * Math.PI * frequency) / rate;
  const c = Math.cos(w);
  const a = 2 * Math.sqrt(A) * (Math.sin(w) / Math.SQRT2);
  return filter(samples, [
    A * (A + 1 + (A - 1) * c + a),
    -2 * A * (A - 1 + (A + 1) * c),
    A * (A + 1 + (A - 1) * c - a),
    A + 1 - (A - 1) * c + a,
    2 * (A - 1 - (A + 1) * c),
    A + 1 - (A - 1) * c - a,
  ]);
};

/**
 * Silence gives -180 instead of minus infinity.
 */
export const decibels = (level) => 20 * Math.log10(Math.max(level, 1e-9));
export const peak = (samples) => samples.reduce((top, s) => Math.max(top, Math.abs(s)), 0);
const rms = (samples) => Math.sqrt(samples.reduce((sum, s) => sum + s * s, 0) / samples.length);

/** The ear hears high tones better than low ones. */
const asHeard = (samples, rate) => highPass(highShelf(samples, rate, 1500, 4), rate, 90);

/** How loud it sounds on the whole, in decibels. */
const average = (samples, rate) => decibels(rms(asHeard(samples, rate)));

/** How loud the loudest fifth of a second sounds, in decibels. */
export const loudness = (samples, rate) => {
  const heard = asHeard(samples, rate);
  const window = Math.round(rate / 5);
  let sum = 0;
  let top = 0;
  for (let i = 0; i < heard.length; i++) {
    // The sum slides: the newest square enters and the one that is a window old leaves, 6400
    // samples at a rate of 32000. A sound shorter than the window is still divided by its full
    // length, so a steady tone of a tenth of a second measures 3 decibels below a lasting one.
    sum += heard[i] ** 2 - (i >= window ? heard[i - window] ** 2 : 0);
    top = Math.max(top, sum);
  }
  return decibels(Math.sqrt(top / window));
};

/** In seconds and decibels. */
export const measureEffect = (samples, rate) => {
  // Beginning and ringing are judged against the sound's own peak, so both stay the same when its
  // volume changes.
  const top = peak(samples);
  const seconds = samples.length / rate;
  return {
    seconds,
    peak: top,
    loudness: loudness(samples, rate),
    begin: samples.findIndex((s) => Math.abs(s) > top / 20) / rate,
    last: Math.abs(samples.at(-1)),
    ringing: seconds - samples.findLastIndex((s) => Math.abs(s) > top / 10) / rate,
    shrillness: decibels(rms(highPass(samples, rate, 6000)) / rms(samples)),
  };
};

/**
 * Needs a typed array, because of `subarray`. What is left after the last full three seconds
 * enters no bar: 50 seconds give 16.
 */
export const measureMusic = (samples, rate) => {
  const seconds = samples.length / rate;
  return {
    seconds,
    peak: peak(samples),
    average: average(samples, rate),
    /** Of three seconds each. */
    bars: Array.from({ length: Math.floor(seconds / 3) }, (_, i) =>
      loudness(samples.subarray(i * 3 * rate, (i + 1) * 3 * rate), rate),
    ),
    /** The last two seconds beside the whole. */
    end: decibels(rms(samples.subarray(-2 * rate)) / rms(samples)),
    /** From the last sample to the first. */
    step: Math.abs(samples[0] - samples.at(-1)),
  };
};
