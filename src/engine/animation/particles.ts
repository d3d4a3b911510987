import type { SpriteFrame } from '../assets/types';
import { ALMOST } from '../loop';
import { Color, type Matrix, RAD } from '../math';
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

// Where each number of a particle stands in the state, and how many there are.
const [X, Y, SPEED_X, SPEED_Y, AGE, LIFE, SIZE, GROWTH, ANGLE, SPIN] = [0, 1, 2, 3, 4, 5, 6, 7, 8, 9];
/** Red, green, blue and alpha, from 0 to 1. */
const COLOR = 10;
const STATE = 14;
/** Numbers handed to the drawing for each particle: x, y, size, angle, red, green, blue, alpha. */
export const DRAWN = 8;

/** The particles of one picture. They all live in one array of numbers, which is reused. */
export class ParticleEmitter {
  count = 0;
  points = new Float32Array(0);
  #state = new Float32Array(0);
  readonly #ramp: Float32Array;
  #time = 0;
  /** The part of the next particle that is already due. */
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
    let due = Math.floor(this.#owed + ALMOST);
    this.#owed -= due;
    const ends = to >= this.duration - ALMOST;
    for (const [at, count] of bursts) if (at >= from && (at < to || ends)) due += count;
    for (; due > 0; due--) this.#emit(startColor);
    if (ends) this.#stopped = true;
  }

  /** Moves all particles, and the way they fly, by a matrix: the emitter has moved, and they are to stay behind. */
  carry({ a, b, c, d, tx, ty }: Matrix): void {
    const s = this.#state;
    for (let i = 0; i < this.count; i++) {
      const o = i * STATE;
      const [x, y, speedX, speedY] = [s[o + X]!, s[o + Y]!, s[o + SPEED_X]!, s[o + SPEED_Y]!];
      s[o + X] = a * x + c * y + tx;
      s[o + Y] = b * x + d * y + ty;
      s[o + SPEED_X] = a * speedX + c * speedY;
      s[o + SPEED_Y] = b * speedX + d * speedY;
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
      const share = s[o + AGE]! / s[o + LIFE]!;
      const color = Math.round(share * STEPS) * 4;
      p[q] = s[o + X]!;
      p[q + 1] = s[o + Y]!;
      p[q + 2] = s[o + SIZE]! * (1 + (s[o + GROWTH]! - 1) * share);
      p[q + 3] = s[o + ANGLE]!;
      for (let k = 0; k < 4; k++) p[q + 4 + k] = ramp[color + k]! * s[o + COLOR + k]!;
    }
  }

  /** Moves the living particles on; they close up over those whose life is over. */
  #age(dt: number): void {
    const { drag = 0, gravity = [0, 0] } = this.file;
    const keep = drag ? (1 - drag) ** dt : 1;
    const s = this.#state;
    let alive = 0;
    for (let i = 0; i < this.count; i++) {
      const o = i * STATE;
      const age = s[o + AGE]! + dt;
      if (age >= s[o + LIFE]!) continue;
      s[o + AGE] = age;
      s[o + SPEED_X] = s[o + SPEED_X]! * keep + gravity[0] * dt;
      s[o + SPEED_Y] = s[o + SPEED_Y]! * keep + gravity[1] * dt;
      s[o + X]! += s[o + SPEED_X]! * dt;
      s[o + Y]! += s[o + SPEED_Y]! * dt;
      s[o + ANGLE]! += s[o + SPIN]! * dt;
      if (alive !== i) s.copyWithin(alive * STATE, o, o + STATE);
      alive++;
    }
    this.count = alive;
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
    s[o + X] = x;
    s[o + Y] = y;
    s[o + SPEED_X] = Math.cos(direction) * speed;
    s[o + SPEED_Y] = Math.sin(direction) * speed;
    s[o + AGE] = 0;
    s[o + LIFE] = life;
    s[o + SIZE] = pick(f.size);
    s[o + GROWTH] = pick(f.grow ?? 1);
    s[o + ANGLE] = pick(f.turn ?? 0);
    s[o + SPIN] = pick(f.spin ?? 0);
    s.set([color.r / 255, color.g / 255, color.b / 255, color.a / 255], o + COLOR);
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
