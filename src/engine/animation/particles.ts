import type { SpriteFrame } from '../assets/types';
import { Color } from '../math';
import { chance } from '../time/chance';

type Range = number | [from: number, to: number];

/** A particle file holds one emitter for each picture. Units and degrees as everywhere; y up. */
export interface ParticleFile {
  emitters: EmitterFile[];
}

export interface EmitterFile {
  /** Path of the picture. */
  frame: string;
  additive?: boolean;
  /** Seconds of emission; for ever when left out. */
  duration?: number;
  /** Particles a second. */
  rate?: number;
  /** Numbers of particles that come at once, at seconds into the emission. */
  bursts?: [seconds: number, count: number][];
  /** Seconds. */
  life: Range;
  /** Where they begin: a point, or anywhere in a box or circle; `rim`: only on the circle's edge. */
  shape?: { width: number; height: number } | { radius: number; rim?: boolean };
  /** Units a second, outwards along `angle`. */
  speed?: Range;
  /** Middle of the directions, 90 is up. */
  angle?: number;
  /** Width of the directions, 360 all around. */
  spread?: number;
  /** Share of the speed lost each second, 0 to 1. */
  drag?: number;
  gravity?: [x: number, y: number];
  size: Range;
  /** Size at the end as a share of that at the beginning. */
  grow?: Range;
  /** Angle at the beginning. */
  turn?: Range;
  /** Degrees a second. */
  spin?: Range;
  /** Colours over the life, "#rrggbb" or "#rrggbbaa" at shares from 0 to 1. White when left out. */
  colors?: [at: number, color: string][];
}

/** Steps of a colour ramp. */
const STEPS = 32;

const makeRamp = (colors: EmitterFile['colors'] = [[0, '#ffffff']]): Float32Array => {
  const stops = colors.map(([at, text]) => {
    const { r, g, b, a } = Color.hex(text);
    return { at, rgba: [r, g, b, a] };
  });
  const ramp = new Float32Array((STEPS + 1) * 4);
  for (let i = 0; i <= STEPS; i++) {
    const at = i / STEPS;
    const next = stops.findIndex((stop) => stop.at > at);
    const to = stops[next < 0 ? stops.length - 1 : next]!;
    const from = stops[next < 0 ? stops.length - 1 : Math.max(0, next - 1)]!;
    const share = to.at > from.at ? (at - from.at) / (to.at - from.at) : 0;
    for (let c = 0; c < 4; c++)
      ramp[i * 4 + c] = (from.rgba[c]! + (to.rgba[c]! - from.rgba[c]!) * share) / 255;
  }
  return ramp;
};

const pick = (range: Range): number =>
  typeof range === 'number' ? range : range[0] + (range[1] - range[0]) * chance();

const RAD = Math.PI / 180;

/** Numbers kept for each particle: x, y, velocity x, y, age, life, size, growth, angle, spin, red, green, blue, alpha. */
const STATE = 14;
/** Numbers drawn for each particle. */
export const DRAWN = 8;

/** The particles of one picture. Its arrays are reused. */
export class ParticleEmitter {
  count = 0;
  points = new Float32Array(0);
  #state = new Float32Array(0);
  readonly #ramp: Float32Array;
  #time = 0;
  #owed = 0;
  #stopped = false;

  constructor(
    readonly file: EmitterFile,
    readonly frame: SpriteFrame | null,
  ) {
    this.#ramp = makeRamp(file.colors);
  }

  get duration(): number {
    return this.file.duration ?? Infinity;
  }

  /** Emission has ended and no particle is left. */
  get finished(): boolean {
    return this.#stopped && !this.count;
  }

  restart(): void {
    this.count = 0;
    this.#time = 0;
    this.#owed = 0;
    this.#stopped = false;
  }

  /** Existing particles live on to their end. */
  stop(): void {
    this.#stopped = true;
  }

  step(dt: number, startColor: Color): void {
    this.#age(dt);
    if (this.#stopped) return;
    const { rate = 0, bursts = [] } = this.file;
    const from = this.#time;
    const to = Math.min(from + dt, this.duration);
    this.#time = to;
    this.#owed += rate * (to - from);
    let due = Math.floor(this.#owed + 1e-6);
    this.#owed -= due;
    const ends = to >= this.duration - 1e-6;
    for (const [at, count] of bursts) if (at >= from && (at < to || ends)) due += count;
    for (; due > 0; due--) this.#emit(startColor);
    if (ends) this.#stopped = true;
  }

  /** The emitter has moved but its particles stay behind. Takes the transform from its old place to the new one. */
  carry(a: number, b: number, c: number, d: number, tx: number, ty: number): void {
    const s = this.#state;
    for (let i = 0; i < this.count; i++) {
      const o = i * STATE;
      const [x, y, vx, vy] = [s[o]!, s[o + 1]!, s[o + 2]!, s[o + 3]!];
      s[o] = a * x + c * y + tx;
      s[o + 1] = b * x + d * y + ty;
      s[o + 2] = a * vx + c * vy;
      s[o + 3] = b * vx + d * vy;
    }
  }

  /** Fills `points`. */
  draw(): void {
    const s = this.#state;
    const p = this.points;
    const ramp = this.#ramp;
    for (let i = 0; i < this.count; i++) {
      const o = i * STATE;
      const q = i * DRAWN;
      const share = s[o + 4]! / s[o + 5]!;
      const color = Math.round(share * STEPS) * 4;
      p[q] = s[o]!;
      p[q + 1] = s[o + 1]!;
      p[q + 2] = s[o + 6]! * (1 + (s[o + 7]! - 1) * share);
      p[q + 3] = s[o + 8]!;
      for (let k = 0; k < 4; k++) p[q + 4 + k] = ramp[color + k]! * s[o + 10 + k]!;
    }
  }

  #age(dt: number): void {
    const { drag = 0, gravity = [0, 0] } = this.file;
    const keep = drag ? (1 - drag) ** dt : 1;
    const s = this.#state;
    let left = 0;
    for (let i = 0; i < this.count; i++) {
      const o = i * STATE;
      const age = s[o + 4]! + dt;
      if (age >= s[o + 5]!) continue;
      s[o + 4] = age;
      s[o + 2] = s[o + 2]! * keep + gravity[0] * dt;
      s[o + 3] = s[o + 3]! * keep + gravity[1] * dt;
      s[o]! += s[o + 2]! * dt;
      s[o + 1]! += s[o + 3]! * dt;
      s[o + 8]! += s[o + 9]! * dt;
      if (left !== i) s.copyWithin(left * STATE, o, o + STATE);
      left++;
    }
    this.count = left;
  }

  #emit(color: Color): void {
    const f = this.file;
    if ((this.count + 1) * STATE > this.#state.length) this.#enlarge();
    const direction = ((f.angle ?? 90) + (chance() - 0.5) * (f.spread ?? 360)) * RAD;
    const speed = pick(f.speed ?? 0);
    const [x, y] = this.#place();
    const life = Math.max(0.001, pick(f.life));
    const s = this.#state;
    const o = this.count++ * STATE;
    s[o] = x;
    s[o + 1] = y;
    s[o + 2] = Math.cos(direction) * speed;
    s[o + 3] = Math.sin(direction) * speed;
    s[o + 4] = 0;
    s[o + 5] = life;
    s[o + 6] = pick(f.size);
    s[o + 7] = pick(f.grow ?? 1);
    s[o + 8] = pick(f.turn ?? 0);
    s[o + 9] = pick(f.spin ?? 0);
    s[o + 10] = color.r / 255;
    s[o + 11] = color.g / 255;
    s[o + 12] = color.b / 255;
    s[o + 13] = color.a / 255;
  }

  #place(): [number, number] {
    const { shape } = this.file;
    if (!shape) return [0, 0];
    if ('width' in shape) return [(chance() - 0.5) * shape.width, (chance() - 0.5) * shape.height];
    const angle = chance() * 2 * Math.PI;
    const radius = shape.rim ? shape.radius : shape.radius * Math.sqrt(chance());
    return [Math.cos(angle) * radius, Math.sin(angle) * radius];
  }

  #enlarge(): void {
    const room = Math.max(16, this.count * 2);
    const state = new Float32Array(room * STATE);
    state.set(this.#state);
    this.#state = state;
    this.points = new Float32Array(room * DRAWN);
  }
}
