/** The easing belongs to the way into the key; 'sine' when left out. Two keys at one time make a jump. */
export type Key = [seconds: number, value: number, easing?: Easing];
export type Easing = 'sine' | 'lin' | 'in' | 'out' | 'back';

const EASINGS: Easing[] = ['sine', 'lin', 'in', 'out', 'back'];

// a switch, as calls through a table take longer, and this runs for every moving value in each frame
const ease = (easing: Easing, t: number): number => {
  switch (easing) {
    case 'sine':
      return (1 - Math.cos(Math.PI * t)) / 2;
    case 'in':
      return t * t;
    case 'out':
      return t * (2 - t);
    case 'back':
      return 1 + 2.7 * (t - 1) ** 3 + 1.7 * (t - 1) ** 2;
    default:
      return t;
  }
};

/** One value over time. */
export class Track {
  readonly #times: Float64Array;
  readonly #values: Float64Array;
  readonly #easings: Easing[];

  constructor(keys: Key[]) {
    if (!keys.length) throw new Error('a track has no keys');
    this.#times = Float64Array.from(keys, (k) => k[0]);
    this.#values = Float64Array.from(keys, (k) => k[1]);
    this.#easings = keys.map(([, , name = 'sine']) => {
      if (!EASINGS.includes(name)) throw new Error(`there is no easing "${name}"`);
      return name;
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
    const start = times[next - 1]!;
    const share = ease(this.#easings[next]!, (time - start) / (times[next]! - start));
    return from + (values[next]! - from) * share;
  }
}

/** A name sent at a moment of a movement or clip. */
export type KeyEvent = [seconds: number, name: string];
