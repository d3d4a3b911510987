// Writes FLAC, which every browser decodes: mono, 16 bits. Bits that lie far below what can be heard are left out, which
// makes a file about three times smaller.
import { createHash } from 'node:crypto';

const BLOCK = 2048;
const ORDER = 12;
/**
 * Bits of each rounded predictor coefficient, its sign included.
 */
const PRECISION = 13;
/** Noise lies this far below the block that it comes with, and never matters below the floor. */
const NOISE_BELOW = 10 ** (-46 / 20);
const NOISE_FLOOR = 32768 * 10 ** (-80 / 20);
/** Samples a second, in the order of the format's numbers for them. */
const RATES = [88200, 176400, 192000, 8000, 16000, 22050, 24000, 32000, 44100, 48000, 96000];

/**
 * Collects bits, highest first. `bytes` holds finished bytes alone, so a checksum over it is right
 * just when the bits so far fill whole bytes.
 */
class Bits {
  bytes = [];
  #value = 0;
  #free = 8;

  put(value, count) {
    for (let left = count; left > 0; ) {
      const take = Math.min(left, this.#free);
      // Divides instead of shifting, because a count may be 36 and shifts work on 32 bits. With 2
      // bits free, put(0b101, 3) writes 10 into this byte and 1 into the next.
      const part = Math.floor(value / 2 ** (left - take)) & (2 ** take - 1);
      this.#value = (this.#value << take) | part;
      this.#free -= take;
      left -= take;
      if (!this.#free) this.#next();
    }
  }

  signed(value, count) {
    // Two's complement: -3 in 5 bits is written as 29.
    this.put(value < 0 ? value + 2 ** count : value, count);
  }

  unary(zeros) {
    for (let left = zeros; left > 0; left -= 24) this.put(0, Math.min(left, 24));
    this.put(1, 1);
  }

  align() {
    if (this.#free < 8) this.put(0, this.#free);
  }

  #next() {
    this.bytes.push(this.#value);
    this.#value = 0;
    this.#free = 8;
  }
}

/**
 * Remainder with the highest bit first, starting from 0. The mask keeps the sum at `width` bits,
 * so the same loop serves the 8-bit and the 16-bit checksum.
 */
const crc = (bytes, width, polynomial) => {
  let sum = 0;
  const top = 1 << (width - 1);
  for (const byte of bytes) {
    sum ^= byte << (width - 8);
    for (let i = 0; i < 8; i++) sum = (sum & top ? (sum << 1) ^ polynomial : sum << 1) & (2 * top - 1);
  }
  return sum;
};

/** Samples from -1 to 1 become whole numbers; each block drops as many low bits as nobody hears. */
const quantise = (samples) => {
  const blocks = [];
  for (let start = 0; start < samples.length; start += BLOCK) {
    const part = Array.from(samples.subarray(start, start + BLOCK), (s) => s * 32767);
    const quarter = Math.ceil(part.length / 4);
    // the softest quarter decides: noise must not be heard before a note begins
    const levels = [0, 1, 2, 3].map((i) =>
      Math.sqrt(part.slice(i * quarter, (i + 1) * quarter).reduce((sum, s) => sum + s * s, 0) / quarter),
    );
    // Silent quarters are passed over. A block of pure silence gives Infinity here, which the
    // limit of 12 catches below.
    const noise = Math.max(Math.min(...levels.filter((l) => l > 0), Infinity) * NOISE_BELOW, NOISE_FLOOR);
    // Rounding to a step makes noise of step / √12, so the step may be noise * √12. A softest
    // quarter of level 3000 allows noise of 15, a step of 52 and thus 5 dropped bits; the floor
    // alone allows 3.
    const dropped = Math.max(0, Math.min(12, Math.floor(Math.log2(noise * Math.sqrt(12)))));
    const step = 2 ** dropped;
    // Keeps the rounded values within the bits that are left: a step of 32 gives at most 1023,
    // which fits 11 signed bits.
    const top = Math.floor(32767 / step);
    const values = part.map((s) => Math.max(-top, Math.min(top, Math.round(s / step))));
    blocks.push({ dropped: values.some(Boolean) ? dropped : 0, values });
  }
  return blocks;
};

/** Coefficients of the best linear predictor of each order up to ORDER. */
const predictors = (values) => {
  const n = values.length;
  // A parabola that falls almost to zero at both ends, so that the cut edges of the block do not
  // spoil the correlation.
  const windowed = values.map((v, i) => v * (1 - ((i - (n - 1) / 2) / ((n + 1) / 2)) ** 2));
  const auto = Array.from({ length: ORDER + 1 }, (_, lag) => {
    let sum = 0;
    for (let i = lag; i < n; i++) sum += windowed[i] * windowed[i - lag];
    return sum;
  });
  const found = [];
  let error = auto[0] * (1 + 1e-9);
  let taps = [];
  // Levinson-Durbin: each order is made from the one before, with k as the new last coefficient,
  // so one pass yields them all. taps[0] weighs the latest sample.
  for (let order = 1; order <= ORDER && error > 0; order++) {
    const k = (auto[order] - taps.reduce((sum, t, i) => sum + t * auto[order - 1 - i], 0)) / error;
    taps = [...taps.map((t, i) => t - k * taps[order - 2 - i]), k];
    error *= 1 - k * k;
    found.push(taps);
  }
  return found;
};

const predict = (values, taps) => {
  const largest = Math.max(...taps.map(Math.abs));
  // Scales the largest coefficient to fill PRECISION bits: 1.8 gets shift 11 and becomes 3686,
  // below the limit of 4096. The shift must stay from 0 to 15, as its field is 5 bits with a sign.
  const shift = Math.max(0, Math.min(15, PRECISION - 2 - Math.floor(Math.log2(largest || 1))));
  const limit = 2 ** (PRECISION - 1);
  const whole = taps.map((t) => Math.max(-limit, Math.min(limit - 1, Math.round(t * 2 ** shift))));
  const rest = new Int32Array(values.length - taps.length);
  const scale = 2 ** -shift;
  for (let i = taps.length; i < values.length; i++) {
    let sum = 0;
    for (let j = 0; j < whole.length; j++) sum += whole[j] * values[i - 1 - j];
    // Predicts with the rounded coefficients and rounds down, just as a decoder does. With the
    // exact `taps` the decoded samples would drift away from the values.
    rest[i - taps.length] = values[i] - Math.floor(sum * scale);
  }
  return { whole, shift, rest };
};

/**
 * Interleaves the signs so that small differences stay small: 0, -1, 1, -2, 2 become 0, 1, 2, 3,
 * 4.
 */
const fold = (v) => (v < 0 ? -2 * v - 1 : 2 * v);

/** A good parameter for a run of differences, and what it costs. */
const rice = (values) => {
  let sum = 0;
  for (let i = 0; i < values.length; i++) sum += fold(values[i]);
  // The best parameter lies near the logarithm of the mean: a mean of 20 gives 4, and 3 and 4 are
  // tried. It ends at 14 because 15 is the format's escape code.
  const guess = Math.max(0, Math.min(14, Math.floor(Math.log2(sum / (values.length || 1) || 1))));
  let best = { k: 0, bits: Infinity };
  for (let k = Math.max(0, guess - 1); k <= guess; k++) {
    let bits = 4 + values.length * (k + 1);
    for (let i = 0; i < values.length; i++) bits += fold(values[i]) >>> k;
    if (bits < best.bits) best = { k, bits };
  }
  return best;
};

/** Cuts the differences into runs of one length, each with its own parameter. */
const partition = (rest, order, size) => {
  let best;
  for (let split = 0; split <= 4; split += 2) {
    // The first `order` samples are stored plainly, so the first run is shorter by them: 2048
    // samples at order 12 in four runs give 500, 512, 512, 512. A block that does not divide
    // evenly, or whose runs would be no longer than the order, is not split further.
    if (size % 2 ** split || size / 2 ** split <= order) break;
    const length = size / 2 ** split;
    const runs = Array.from({ length: 2 ** split }, (_, i) =>
      rest.subarray(Math.max(0, i * length - order), (i + 1) * length - order),
    );
    const codes = runs.map(rice);
    const bits = codes.reduce((sum, c) => sum + c.bits, 0);
    if (!best || bits < best.bits) best = { split, runs, codes, bits };
  }
  return best;
};

const writeBlock = ({ dropped, values }, number, rate) => {
  const out = new Bits();
  out.put(0b11111111111110, 14);
  out.put(0, 2);
  out.put(7, 4); // block size in 16 bits at the end of the header
  out.put(RATES.indexOf(rate) + 1, 4); // 0 would mean "as the file says", which WebKit refuses
  out.put(0, 4);
  out.put(4, 3);
  out.put(0, 1);
  // The format codes the block's number the way UTF-8 codes a character: 200 takes two bytes.
  for (const byte of new TextEncoder().encode(String.fromCodePoint(number))) out.put(byte, 8);
  out.put(values.length - 1, 16);
  out.put(crc(out.bytes, 8, 0x07), 8);

  const depth = 16 - dropped;
  // Type of the block, then a flag for dropped bits and their count less one in unary: 5 dropped
  // bits give 1 and 00001.
  const head = (type) => {
    out.put(type, 7);
    out.put(dropped ? 1 : 0, 1);
    if (dropped) out.unary(dropped - 1);
  };
  const still = values.every((v) => v === values[0]);
  const plans = (still || values.length <= 2 * ORDER ? [] : predictors(values))
    .filter((taps) => taps.length % 4 === 0 || taps.length === 2)
    .map((taps) => ({ ...predict(values, taps), order: taps.length }))
    .map((plan) => ({ ...plan, bits: rice(plan.rest).bits + plan.order * (PRECISION + depth) }));
  // A plan must cost less than the plain samples; otherwise `best` stays undefined and they are
  // written as they are.
  const best = plans.reduce((a, b) => (b.bits < (a?.bits ?? values.length * depth) ? b : a), undefined);
  if (still) {
    head(0);
    out.signed(values[0], depth);
  } else if (!best) {
    head(1);
    for (const v of values) out.signed(v, depth);
  } else {
    const { order } = best;
    const parts = partition(best.rest, order, values.length);
    head(32 + order - 1);
    for (const v of values.slice(0, order)) out.signed(v, depth);
    out.put(PRECISION - 1, 4);
    out.put(best.shift, 5);
    for (const t of best.whole) out.signed(t, PRECISION);
    out.put(0, 2);
    out.put(parts.split, 4);
    parts.runs.forEach((run, i) => {
      const { k } = parts.codes[i];
      out.put(k, 4);
      for (const v of run) {
        out.unary(fold(v) >>> k);
        out.put(fold(v) % 2 ** k, k);
      }
    });
  }
  out.align();
  // Covers the whole frame with its header, hence after the padding.
  out.put(crc(out.bytes, 16, 0x8005), 16);
  return out.bytes;
};

export const encodeFlac = (samples, rate) => {
  if (!RATES.includes(rate)) throw Error(`${rate} samples a second are none of ${RATES.join(', ')}`);
  const blocks = quantise(samples);
  // The MD5 in the header is that of the decoded samples, so it is taken after rounding, with the
  // dropped bits put back as zeros.
  const pcm = Int16Array.from(blocks.flatMap(({ dropped, values }) => values.map((v) => v * 2 ** dropped)));
  const info = new Bits();
  // Marks the stream information as the last block of metadata. Its 34 bytes are the 18 written
  // here and the 16 of the MD5.
  info.put(0x80, 8);
  info.put(34, 24);
  info.put(BLOCK, 16);
  info.put(BLOCK, 16);
  // Zero says that the smallest and largest frame sizes are not known.
  info.put(0, 24);
  info.put(0, 24);
  info.put(rate, 20);
  info.put(0, 3);
  info.put(15, 5);
  info.put(samples.length, 36);
  return Buffer.concat([
    Buffer.from('fLaC'),
    Buffer.from(info.bytes),
    createHash('md5').update(pcm).digest(),
    ...blocks.map((b, i) => Buffer.from(writeBlock(b, i, rate))),
  ]);
};
