import { Skeleton } from '#engine/animation';
import { Timer } from '#zuframework/utils/Timer';
import type { MovKey, Spine } from '#zuframework/view/node/Spine';

const IDLE = ['mov_1'];
/** As good as standing still. */
const FROZEN = 1e-6;

const settled = (spine: Spine): boolean => spine.isLoaded() || spine.isErrored();

/** Seconds until the skeleton has played them all once. */
const lengthOf = (spine: Spine, keys: readonly string[]): number => {
  const skeleton = spine.getComponent(Skeleton)!;
  return keys.reduce((sum, key) => {
    const name = spine.spineData?.[key as MovKey];
    return sum + ((name && skeleton.findAnimation(name)?.duration) || 0);
  }, 0);
};

/**
 * All parts move as one. Whoever waits for the end of a dance is told once, whatever becomes of it: when another one takes
 * its place, at the end of that; when she changes clothes or goes, at once.
 */
export class Dance {
  #spines: readonly Spine[] = [];
  #keys: readonly string[] = IDLE;
  /** A part was not ready when the others began. */
  #uneven = false;
  #end: Timer | null = null;
  #waiting: (() => void)[] = [];

  constructor(readonly bFrozen: boolean) {}

  /** These parts are worn from now on, and stand at ease. */
  wear(spines: readonly Spine[]): void {
    this.#spines = spines;
    // each would blend out of what it did before
    for (const spine of spines) if (spine.isLoaded()) spine.getComponent(Skeleton)!.clearTracks();
    this.#start(IDLE);
    this.finish();
  }

  /** One after the other; the last one goes on. */
  play(keys: readonly string[], done?: (() => void) | null): void {
    if (done) this.#waiting.push(done);
    if (keys.length) this.#start(keys);
    else this.#tellIn(0);
  }

  /** Every frame. */
  step(): void {
    if (this.#uneven && this.#spines.every(settled)) this.#start(this.#keys);
  }

  finish(): void {
    this.#end?.stop();
    this.#end = null;
    for (const done of this.#waiting.splice(0)) done();
  }

  #start(keys: readonly string[]): void {
    this.#keys = keys;
    this.#uneven = !this.#spines.every(settled);
    for (const spine of this.#spines) {
      if (this.bFrozen) spine.setTimeScale(FROZEN);
      spine.play(keys);
    }
    if (!this.#waiting.length || this.#uneven) return;
    const leader = this.bFrozen ? null : this.#spines.find((spine) => spine.isLoaded());
    this.#tellIn(leader ? lengthOf(leader, keys) : 0);
  }

  #tellIn(seconds: number): void {
    this.#end?.stop();
    this.#end = Timer.callLater(seconds, () => this.finish());
  }
}
