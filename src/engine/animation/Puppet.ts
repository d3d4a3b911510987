import { Playback, type SkeletonEvent, type SkeletonEventType } from './Playback';
import { Mix, PER_BONE, type Pose, type Rig } from './Rig';

const mix = new Mix();

/** One figure's use of a shared rig: what it plays, and the bones that code has moved. */
export class Puppet {
  readonly playback: Playback;
  /** Values that replace those of the movements; NaN where there is none. */
  #own: Float32Array | null = null;
  #ownPose: Pose | null = null;
  #ownMix = new Mix();
  #moved = false;

  constructor(
    readonly rig: Rig,
    tell: (type: SkeletonEventType, event: SkeletonEvent) => void,
  ) {
    this.playback = new Playback(tell);
  }

  /** The current pose; valid until the next call for any figure on this rig. */
  pose(): Pose {
    this.playback.read(mix);
    if (!this.#own) return this.rig.pose(mix);
    this.#ownPose ??= this.rig.makePose();
    if (this.#moved || !this.#ownMix.same(mix)) {
      this.#moved = false;
      this.#ownMix.copy(mix);
      this.rig.work(this.#ownPose, mix, this.#own);
    }
    return this.#ownPose;
  }

  /** NaN gives the value back to the movements. */
  set(at: number, value: number): void {
    this.#own ??= new Float32Array(this.rig.bones.length * PER_BONE).fill(Number.NaN);
    this.#own[at] = value;
    this.#moved = true;
  }

  /** All bones follow the movements again. */
  release(): void {
    this.#own = null;
  }
}
