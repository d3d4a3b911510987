/** The easing belongs to the way into the key; 'sine' when left out. Two keys at one time make a jump. */
export type Key = [seconds: number, value: number, easing?: Easing];
export type Easing = 'sine' | 'lin' | 'in' | 'out' | 'back';

const NAMES: Easing[] = ['sine', 'lin', 'in', 'out', 'back'];

const ease = (easing: number, t: number): number => {
  switch (easing) {
    case 0:
      return (1 - Math.cos(Math.PI * t)) / 2;
    case 2:
      return t * t;
    case 3:
      return t * (2 - t);
    case 4:
      return 1 + 2.7 * (t - 1) ** 3 + 1.7 * (t - 1) ** 2;
    default:
      return t;
  }
};

/** One value over time. */
export class Track {
  readonly #times: Float64Array;
  readonly #values: Float64Array;
  readonly #easings: Uint8Array;

  constructor(keys: Key[]) {
    if (!keys.length) throw new Error('a track has no keys');
    this.#times = Float64Array.from(keys, (k) => k[0]);
    this.#values = Float64Array.from(keys, (k) => k[1]);
    this.#easings = Uint8Array.from(keys, ([, , name = 'sine']) => {
      const easing = NAMES.indexOf(name);
      if (easing < 0) throw new Error(`there is no easing "${name}"`);
      return easing;
    });
  }

  at(time: number): number {
    const times = this.#times;
    const values = this.#values;
    const last = times.length - 1;
    if (time >= times[last]!) return values[last]!;
    if (time < times[0]!) return values[0]!;
    let next = 1;
    while (times[next]! <= time) next++;
    const from = values[next - 1]!;
    const t0 = times[next - 1]!;
    return from + (values[next]! - from) * ease(this.#easings[next]!, (time - t0) / (times[next]! - t0));
  }
}

/** A name sent at a moment of a movement or clip. */
export type KeyEvent = [seconds: number, name: string];
