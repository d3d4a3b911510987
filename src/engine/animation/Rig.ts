import { RAD } from '../math';
import { type Key, type KeyEvent, Track } from './keys';

/** Bones and movements, as the content folder holds them. x from the centre, y up from the ground. */
export interface RigData {
  bones: BoneData[];
  moves: Record<string, MoveData>;
}

export interface BoneData {
  name: string;
  parent: string | null;
  pivot: [x: number, y: number];
  /** What it carries is only seen when a movement gives it a height. */
  hidden?: boolean;
  /**
   * For a joint in the middle of a limb that hangs down at rest, as a knee: what is drawn for the parent bends there and
   * follows this bone below it. The bend begins so many units above the pivot and ends as many below.
   */
  bend?: number;
}

export interface MoveData {
  /** Length in seconds. */
  time: number;
  keys: Record<string, Partial<Record<BoneValue, Key[]>>>;
  events?: KeyEvent[];
}

/** Degrees counter-clockwise, units and scale, all around the pivot and in the parent's system. */
export type BoneValue = 'r' | 'x' | 'y' | 'sx' | 'sy';

const VALUES: BoneValue[] = ['r', 'x', 'y', 'sx', 'sy'];
const REST = [0, 0, 0, 1, 1];
export const PER_BONE = VALUES.length;

export interface Movement {
  name: string;
  index: number;
  duration: number;
  events: KeyEvent[];
  /** `at` counts in the values of all bones. */
  tracks: { at: number; track: Track }[];
}

/** The bone that the lower end of a limb follows, and where the limb bends into it. */
export interface Joint {
  bone: number;
  x: number;
  y: number;
  reach: number;
}

export interface Pose {
  /** Changes whenever the pose does. */
  stamp: number;
  /** Five values for each bone, in the order of `BoneValue`. */
  values: Float32Array;
  /** a, b, c, d, tx, ty of each bone relative to the rig's origin. */
  matrices: Float32Array;
}

// Where each number of a movement stands in a mix, and how many there are.
const [MOVEMENT, TIME, SHARE, IS_BASE, PER_MOVEMENT] = [0, 1, 2, 3, 4];

/**
 * What plays at one moment, from the first track to the last. The share of a movement blends the whole figure on the base
 * track, and only the values that it moves on the tracks above. Plain numbers, so that two mixes are quickly compared.
 */
export class Mix {
  readonly numbers = new Float64Array(16 * PER_MOVEMENT);
  length = 0;

  clear(): void {
    this.length = 0;
  }

  add(movement: Movement, time: number, share: number, base: boolean): void {
    // no room for another one: the first is dropped
    if (this.length === this.numbers.length) {
      this.numbers.copyWithin(0, PER_MOVEMENT);
      this.length -= PER_MOVEMENT;
    }
    this.numbers[this.length + MOVEMENT] = movement.index;
    // rounded to 0.1 ms, so that almost frozen figures cost nothing
    this.numbers[this.length + TIME] = Math.round(time * 1e4) / 1e4;
    this.numbers[this.length + SHARE] = share;
    this.numbers[this.length + IS_BASE] = base ? 1 : 0;
    this.length += PER_MOVEMENT;
  }

  same(other: Mix): boolean {
    if (this.length !== other.length) return false;
    for (let i = 0; i < this.length; i++) if (this.numbers[i] !== other.numbers[i]) return false;
    return true;
  }

  copy(other: Mix): void {
    this.length = other.length;
    this.numbers.set(other.numbers);
  }
}

/** A bone pressed flatter than this share of its height disappears: an eye would lie over its closed lid as a streak. */
const SLIVER = 0.2;

/** Poses kept: enough for ten dolls that each dance on their own, twice over. */
const KEPT = 24;

/**
 * Shared by all skeletons drawn to it. Those that play the same at the same time (the parts of one doll) get one pose,
 * worked out once.
 */
export class Rig {
  readonly bones: { name: string; parent: number; x: number; y: number; joint: Joint | null }[] = [];
  readonly movements = new Map<string, Movement>();
  /** Number of figures on this rig that are shown close up, with large pictures. */
  closeUps = 0;

  readonly #atRest: Float32Array;
  readonly #list: Movement[] = [];
  readonly #blend: Float32Array;
  readonly #kept: (Pose & { mix: Mix })[] = [];
  #latest = 0;
  #next = 0;
  #stamps = 0;

  constructor(data: RigData) {
    const places = new Map<string, number>();
    for (const { name, parent, pivot, bend } of data.bones) {
      const at = parent === null ? -1 : places.get(parent);
      if (at === undefined) throw new Error(`bone "${name}" stands before its parent "${parent}"`);
      const bone = this.bones.length;
      const [x, y] = pivot;
      places.set(name, bone);
      this.bones.push({ name, parent: at, x, y, joint: null });
      if (bend && at >= 0) this.bones[at]!.joint = { bone, x, y, reach: bend };
    }
    for (const [name, move] of Object.entries(data.moves)) {
      const tracks = Object.entries(move.keys).flatMap(([bone, values]) => {
        const place = places.get(bone);
        if (place === undefined)
          throw new Error(`movement "${name}" moves a bone "${bone}" that is not there`);
        return Object.entries(values).map(([value, keys]) => {
          const offset = VALUES.indexOf(value as BoneValue);
          if (offset < 0) throw new Error(`movement "${name}": bones have no value "${value}"`);
          return { at: place * PER_BONE + offset, track: new Track(keys) };
        });
      });
      const events = [...(move.events ?? [])].sort((a, b) => a[0] - b[0]);
      const movement = { name, index: this.#list.length, duration: move.time, events, tracks };
      this.#list.push(movement);
      this.movements.set(name, movement);
    }
    this.#atRest = Float32Array.from(
      data.bones.flatMap(({ hidden }) => VALUES.map((value, i) => (hidden && value === 'sy' ? 0 : REST[i]!))),
    );
    this.#blend = new Float32Array(this.bones.length * PER_BONE);
  }

  boneIndex(name: string): number {
    return this.bones.findIndex((b) => b.name === name);
  }

  /** Valid until the next call; don't change it. */
  pose(mix: Mix): Pose {
    const kept = this.#kept;
    for (let i = 0; i < kept.length; i++) {
      const at = (this.#latest + i) % kept.length;
      if (!kept[at]!.mix.same(mix)) continue;
      this.#latest = at;
      return kept[at]!;
    }
    this.#latest = this.#next;
    this.#next = (this.#next + 1) % KEPT;
    kept[this.#latest] ??= { ...this.makePose(), mix: new Mix() };
    const pose = kept[this.#latest]!;
    pose.mix.copy(mix);
    this.work(pose, mix);
    return pose;
  }

  /** An empty pose for `work` to fill. */
  makePose(): Pose {
    const count = this.bones.length;
    return { stamp: 0, values: new Float32Array(count * PER_BONE), matrices: new Float32Array(count * 6) };
  }

  /** Works the pose out. `own` holds values that replace those of the movements; NaN where there is none. */
  work(pose: Pose, mix: Mix, own?: Float32Array): void {
    const { values } = pose;
    values.set(this.#atRest);
    for (let i = 0; i < mix.length; i += PER_MOVEMENT) {
      const movement = this.#list[mix.numbers[i + MOVEMENT]!]!;
      const time = mix.numbers[i + TIME]!;
      const share = mix.numbers[i + SHARE]!;
      if (mix.numbers[i + IS_BASE]) this.#blendFigure(values, movement, time, share);
      else for (const { at, track } of movement.tracks) values[at]! += (track.at(time) - values[at]!) * share;
    }
    if (own) for (let k = 0; k < values.length; k++) if (!Number.isNaN(own[k]!)) values[k] = own[k]!;
    this.#solve(pose);
    pose.stamp = ++this.#stamps;
  }

  /** Bones that the movement leaves alone go back to rest. */
  #blendFigure(values: Float32Array, { tracks }: Movement, time: number, share: number): void {
    const target = share < 1 ? this.#blend : values;
    target.set(this.#atRest);
    for (const { at, track } of tracks) target[at] = track.at(time);
    if (target === values) return;
    for (let k = 0; k < values.length; k++) values[k]! += (target[k]! - values[k]!) * share;
  }

  /** How much longer than wide a bone is made. */
  #stretch(values: Float32Array, bone: number): number {
    const [x, y] = [values[bone * PER_BONE + 3]!, values[bone * PER_BONE + 4]!];
    return x && y ? y / x : 1;
  }

  /** Turns the values of the bones into their matrices. */
  #solve({ values, matrices: m }: Pose): void {
    const bones = this.bones;
    for (let i = 0; i < bones.length; i++) {
      const { parent, x, y } = bones[i]!;
      // in the order of `BoneValue`
      const v = i * PER_BONE;
      const angle = values[v]! * RAD;
      const moveX = values[v + 1]!;
      const moveY = values[v + 2]!;
      const scaleX = values[v + 3]!;
      const scaleY = Math.abs(values[v + 4]!) < SLIVER ? 0 : values[v + 4]!;
      const cos = Math.cos(angle);
      const sin = Math.sin(angle);
      // a stretched limb is stretched along its length, round the bend, too
      const along = bones[parent]?.joint?.bone === i ? this.#stretch(values, parent) : 1;
      const a = cos * scaleX;
      const b = (sin * scaleX) / along;
      const c = -sin * scaleY * along;
      const d = cos * scaleY;
      const tx = x + moveX - a * x - c * y;
      const ty = y + moveY - b * x - d * y;
      const o = i * 6;
      if (parent < 0) {
        m[o] = a;
        m[o + 1] = b;
        m[o + 2] = c;
        m[o + 3] = d;
        m[o + 4] = tx;
        m[o + 5] = ty;
        continue;
      }
      const p = parent * 6;
      const pa = m[p]!;
      const pb = m[p + 1]!;
      const pc = m[p + 2]!;
      const pd = m[p + 3]!;
      m[o] = pa * a + pc * b;
      m[o + 1] = pb * a + pd * b;
      m[o + 2] = pa * c + pc * d;
      m[o + 3] = pb * c + pd * d;
      m[o + 4] = pa * tx + pc * ty + m[p + 4]!;
      m[o + 5] = pb * tx + pd * ty + m[p + 5]!;
    }
  }
}
