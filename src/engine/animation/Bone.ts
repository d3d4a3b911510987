import { PER_BONE } from './Rig';
import type { Skeleton } from './Skeleton';

/** Values set here override all movements until `release` or the skeleton's `setToSetupPose`. */
export class Bone {
  readonly #skeleton: Skeleton;

  constructor(
    skeleton: Skeleton,
    readonly name: string,
    readonly index: number,
  ) {
    this.#skeleton = skeleton;
  }

  /** Degrees counter-clockwise, from its place at rest. */
  get rotation(): number {
    return this.#get(0);
  }
  set rotation(degrees: number) {
    this.#set(0, degrees);
  }

  /** Units from its place at rest. */
  get x(): number {
    return this.#get(1);
  }
  set x(value: number) {
    this.#set(1, value);
  }
  get y(): number {
    return this.#get(2);
  }
  set y(value: number) {
    this.#set(2, value);
  }

  release(): void {
    for (let i = 0; i < PER_BONE; i++) this.#set(i, Number.NaN);
  }

  #get(value: number): number {
    return this.#skeleton.puppet.pose().values[this.index * PER_BONE + value]!;
  }

  #set(value: number, to: number): void {
    this.#skeleton.puppet.set(this.index * PER_BONE + value, to);
  }
}
