// Light and shade on flat drawings: what lies between two lines bulges a little and is lit from the upper left.
import { halve } from './picture.mjs';

// In pixels of the halved picture: half a line, and how far from its edge a surface is round.
const LINE = 2;
const ROUND = 6;
/** Lines at an edge are darker than this. */
const DARK = 0.55;
const LIGHT = 0.65;
const SHADE = 2;
/** How round skin is beside cloth; its lines leave no dents, either. */
const SKIN = 0.5;
/** White has no deeper tone of its own; its shade is the colour of the sky. */
const SKY = [0.3, 0.38, 0.11];

/** What becomes of each tone in so many steps of light, the darkest first: a deeper one of the same colour, not a greyer one. */
const STEPS = 100;
const TONES = Array.from({ length: 2 * STEPS + 1 }, (_, step) => {
  const lit = step / STEPS - 1;
  return Float32Array.from({ length: 256 }, (_, i) => {
    const own = i / 255;
    return 255 * (lit > 0 ? own + lit * LIGHT * own * (1 - own) : own ** (1 - lit * SHADE * Math.sqrt(own)));
  });
});

const toneOf = (r, g, b) => (r * 0.3 + g * 0.59 + b * 0.11) / 255;
/** How much a place is cloth and not a line, which is darker than what lies around it. */
const cloth = (around, own) => Math.min(1, Math.max(0, 1 - 3 * (around - own)));

/** Goes along all rows of a map, and then along all columns. */
function sweep(map, width, line) {
  const [half, whole] = [new Float32Array(map.length), new Float32Array(map.length)];
  const height = map.length / width;
  for (let y = 0; y < height; y++) line(map, half, y * width, 1, width);
  for (let x = 0; x < width; x++) line(half, whole, x, width, height);
  return whole;
}

const mean = (reach) => (from, to, start, step, count) => {
  const share = 1 / (2 * reach + 1);
  let sum = 0;
  for (let i = 0; i < count + reach; i++) {
    if (i < count) sum += from[start + i * step];
    if (i > 2 * reach) sum -= from[start + (i - 2 * reach - 1) * step];
    if (i >= reach) to[start + (i - reach) * step] = sum * share;
  }
};

/** The lightest within half a line, or with -1 the darkest. */
const extreme = (sign) => (from, to, start, step, count) => {
  for (let i = 0; i < count; i++) {
    let best = from[start + i * step];
    const end = start + Math.min(count - 1, i + LINE) * step;
    for (let k = start + Math.max(0, i - LINE) * step; k <= end; k += step)
      if ((from[k] - best) * sign > 0) best = from[k];
    to[start + i * step] = best;
  }
};

/**
 * Shades pictures that lie on one another, `{ picture, x, y }`, the lowest first; all their numbers are even. Together they
 * are one surface, so that no seam shows.
 */
export function giveVolume(pieces, bSkin = false) {
  const room = 3 * ROUND + 2;
  const left = Math.min(...pieces.map(({ x }) => x)) / 2 - room;
  const top = Math.min(...pieces.map(({ y }) => y)) / 2 - room;
  const width = Math.max(...pieces.map(({ x, picture }) => x + picture.width)) / 2 + room - left;
  const height = Math.max(...pieces.map(({ y, picture }) => y + picture.height)) / 2 + room - top;
  const placed = pieces.map(({ picture, x, y }) => ({
    picture,
    start: (y / 2 - top) * width + x / 2 - left,
  }));
  const surface = lightOn(placed, width, height, bSkin);
  for (const { picture, start } of placed) shade(picture, surface, width, start);
}

/** How much brighter than flat each place is, and below 0 how much darker; and the tone that it has without lines. */
function lightOn(placed, width, height, bSkin) {
  const cover = new Float32Array(width * height);
  const tone = new Float32Array(width * height).fill(1);
  for (const { picture, start } of placed) {
    const { data, width: wide } = halve(picture);
    for (let i = 0, n = 0; i < data.length; i += 4, n++) {
      const alpha = data[i + 3] / 255;
      if (!alpha) continue;
      const at = start + Math.floor(n / wide) * width + (n % wide);
      const own = toneOf(data[i], data[i + 1], data[i + 2]);
      tone[at] += (own - tone[at]) * alpha;
      cover[at] += (1 - cover[at]) * alpha;
    }
  }
  // a line is what vanishes when the light parts grow and shrink again
  const filled = sweep(sweep(tone, width, extreme(1)), width, extreme(-1));
  const solid = cover.map((own, i) => (bSkin ? own : own * cloth(filled[i], tone[i])));
  goOnBeyondSeams(solid, cover, tone, width);
  const soft = sweep(sweep(solid, width, mean(ROUND - 1)), width, mean(ROUND));
  const away = ROUND * (width + 1);
  const strength = bSkin ? SKIN : 1;
  return {
    light: soft.map((_, i) => (cover[i] ? strength * (soft[i + away] - soft[i - away]) : 0)),
    filled,
  };
}

/** An edge without a line is a seam: the cloth goes on below the next piece. */
function goOnBeyondSeams(solid, cover, tone, width) {
  const around = (i, reach, visit) => {
    for (let y = -reach; y <= reach; y++) for (let x = -reach; x <= reach; x++) visit(i + y * width + x);
  };
  for (let i = 0; i < cover.length; i++) {
    if (cover[i] <= 0.5) continue;
    if (Math.min(cover[i - 1], cover[i + 1], cover[i - width], cover[i + width]) > 0.5) continue;
    let darkest = 1;
    around(i, LINE, (k) => {
      if (tone[k] < darkest) darkest = tone[k];
    });
    if (darkest < DARK) continue;
    around(i, 3 * ROUND, (k) => {
      if (!cover[k]) solid[k] = 1;
    });
  }
}

function shade({ width, height, data }, { light, filled }, wide, start) {
  for (let y = 0, i = 0; y < height; y++) {
    for (let x = 0; x < width; x++, i += 4) {
      if (!data[i + 3]) continue;
      // between the middles of four halved pixels
      const at = start + ((y - 1) >> 1) * wide + ((x - 1) >> 1);
      const u = x % 2 ? 0.25 : 0.75;
      const v = y % 2 ? 0.25 : 0.75;
      const upper = light[at] + (light[at + 1] - light[at]) * u;
      const lower = light[at + wide] + (light[at + wide + 1] - light[at + wide]) * u;
      const [r, g, b] = [data[i], data[i + 1], data[i + 2]];
      const near = filled[start + (y >> 1) * wide + (x >> 1)];
      const lit = (upper + (lower - upper) * v) * cloth(near, toneOf(r, g, b));
      const tones = TONES[Math.round((lit + 1) * STEPS)];
      const white = lit < 0 ? Math.max(0, 1 - (Math.max(r, g, b) - Math.min(r, g, b)) / 42) * lit : 0;
      data[i] = tones[r] * (1 + white * SKY[0]) + 0.5;
      data[i + 1] = tones[g] * (1 + white * SKY[1]) + 0.5;
      data[i + 2] = tones[b] * (1 + white * SKY[2]) + 0.5;
    }
  }
}
