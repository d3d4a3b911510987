import { Skeleton } from '#engine/animation';
import { Timer } from '#zuframework/utils/Timer';
import type { MovKey, Spine } from '#zuframework/view/node/Spine';

const AT_EASE = 'mov_1';
/** She breathes, then passes the time. */
const IDLE = [AT_EASE, 'mov_10'];
/** A time scale that is as good as standing still. */
const FROZEN = 1e-6;

const settled = (spine: Spine): boolean => spine.isLoaded() || spine.isErrored();

/** Seconds until the skeleton has played all these movements once. */
const lengthOf = (spine: Spine, keys: readonly string[]): number => {
  const skeleton = spine.getComponent(Skeleton)!;
  return keys.reduce((sum, key) => {
    const name = spine.spineData?.[key as MovKey];
    return sum + ((name && skeleton.findAnimation(name)?.duration) || 0);
  }, 0);
};

/**
 * Moves all parts as one. Whoever waits for the end of a dance is told once, whatever becomes of it: after the next dance if
 * that takes its place, and at once when the doll changes clothes or goes.
 */
export class Dance {
  #spines: readonly Spine[] = [];
  #keys: readonly string[] = [AT_EASE];
  /** Tells what all parts play. */
  #leader: Skeleton | null = null;
  /** Some parts had not loaded when the dance began. It begins again when they have. */
  #uneven = false;
  #end: Timer | null = null;
  #waiting: (() => void)[] = [];

  /** `idle` is what she does in place of standing at ease. */
  constructor(
    readonly bFrozen: boolean,
    readonly idle: readonly string[] = IDLE,
  ) {}

  /** Takes over the skeletons of newly worn parts. All of them go on to standing at ease. */
  wear(spines: readonly Spine[]): void {
    this.#spines = spines;
    this.#align();
    this.#start([AT_EASE]);
    this.finish();
  }

  /** Plays the movements one after the other. The last one goes on. */
  play(keys: readonly string[], done?: (() => void) | null): void {
    if (done) this.#waiting.push(done);
    if (keys.length) this.#start(keys);
    else this.#tellIn(0);
  }

  /** Called every frame. */
  step(): void {
    if (!this.#uneven || !this.#spines.every(settled)) return;
    this.#align();
    this.#start(this.#keys);
  }

  finish(): void {
    this.#end?.stop();
    this.#end = null;
    for (const done of this.#waiting.splice(0)) done();
  }

  /** Brings all parts to where the leader is. Otherwise each would blend out of its own former movement. */
  #align(): void {
    const last = this.#leader?.getCurrent(0);
    for (const spine of this.#spines) {
      if (!spine.isLoaded()) continue;
      const skeleton = spine.getComponent(Skeleton)!;
      skeleton.clearTracks();
      const same = last && skeleton.setAnimation(0, last.movement.name, last.loop);
      if (same) same.time = last.time;
    }
  }

  #start(keys: readonly string[]): void {
    this.#keys = keys;
    this.#uneven = !this.#spines.every(settled);
    const movs = keys.at(-1) === AT_EASE ? [...keys.slice(0, -1), ...this.idle] : keys;
    for (const spine of this.#spines) {
      if (this.bFrozen) spine.setTimeScale(FROZEN);
      spine.play(movs);
    }
    const leader = this.bFrozen ? null : this.#spines.find((spine) => spine.isLoaded());
    this.#leader = leader?.getComponent(Skeleton) ?? null;
    if (!this.#waiting.length || this.#uneven) return;
    this.#tellIn(leader ? lengthOf(leader, keys) : 0);
  }

  #tellIn(seconds: number): void {
    this.#end?.stop();
    this.#end = Timer.callLater(seconds, () => this.finish());
  }
}
