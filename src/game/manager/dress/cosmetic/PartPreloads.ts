import { assets } from '#engine/assets/assets';
import { ResLoadStatus, ResourceType } from '#game/Const';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPool } from '#game/manager/core/mgrPool';
import { Timer } from '#zuframework/utils/Timer';
import type { Spine } from '#zuframework/view/node/Spine';

type PartLoaded = (partId: number) => void;

export interface PartAsset {
  path: string;
  kind: 'frame' | 'skeleton';
}

/** The asset with the pictures of a resource; null if it has none of its own. */
export const assetOf = (type: ResourceType, id: string): PartAsset | null => {
  if (type === ResourceType.SPRITE) return { path: id, kind: 'frame' };
  if (type !== ResourceType.SPINE) return null;
  return { path: mgrCfg.get('spine_db', id)?.jsonFileName ?? '', kind: 'skeleton' };
};

/** Loads one resource of a part. */
export class PartResLoadingPipe {
  /** After so many seconds the part no longer waits for a picture. It always waits for skeletons. */
  static readonly PRELOAD_LIMIT_TIME_GAP = 2;

  state = ResLoadStatus.UNSTART;
  preloadLimitEndTime = 0;
  /** The skeleton while it loads. Then it goes into the pool. */
  #spine: Spine | null = null;
  /** The skeleton came from the pool, and its pictures have left memory since. */
  #bLacksPictures = false;

  constructor(
    readonly resType: ResourceType,
    readonly resId: string,
  ) {}

  run(): void {
    this.state = ResLoadStatus.LOADING;
    this.preloadLimitEndTime = Timer.now + PartResLoadingPipe.PRELOAD_LIMIT_TIME_GAP;
    try {
      this.#start();
    } catch (error) {
      console.warn(`${this.resId} can't be preloaded`, error);
    }
  }

  isCompleted(): boolean {
    const spine = this.#spine;
    if (spine) {
      if (this.#bLacksPictures || (!spine.isLoaded() && !spine.isErrored())) return false;
      this.#spine = null;
      this.state = ResLoadStatus.LOADED;
      if (spine.isLoaded()) mgrPool.put(spine);
      else spine.destroy();
    } else if (Timer.now >= this.preloadLimitEndTime) this.state = ResLoadStatus.LOADED;
    return this.state === ResLoadStatus.LOADED;
  }

  /** Whether its pictures are in memory. They leave it when nothing shows them. */
  isAtHand(): boolean {
    const asset = assetOf(this.resType, this.resId);
    return !asset || assets.isReady(asset.path, asset.kind);
  }

  #start(): void {
    if (this.resType === ResourceType.SPRITE) {
      mgrDirector.loadRes(this.resId, 'frame', () => {
        this.state = ResLoadStatus.LOADED;
      });
      return;
    }
    if (this.resType === ResourceType.SPINE) this.#spine = mgrPool.get('spine', this.resId);
    if (!this.#spine) this.state = ResLoadStatus.LOADED;
    if (!this.#spine?.isLoaded() || this.isAtHand()) return;
    this.#bLacksPictures = true;
    mgrDirector.loadRes(assetOf(this.resType, this.resId)!.path, 'skeleton', () => {
      this.#bLacksPictures = false;
    });
  }
}

interface PartPreload {
  pipes: PartResLoadingPipe[];
  status: ResLoadStatus;
}

const partOf = (partId: number) => mgrCfg.get('cosmetic_part_db', partId);

/** Loads parts before they are shown, and tells those who wait for one. */
export class PartPreloads {
  readonly preloadingPartDict: Record<string, PartPreload> = {};
  readonly waitPartLoadCallbacks: Record<string, PartLoaded[]> = {};
  /** Parts that are loading, or have loaded while nobody has been told. */
  readonly #pending = new Set<number>();

  preload(partId: number, callback?: PartLoaded): void {
    const part = partOf(partId);
    // its pictures may have left memory since: then it has to load again
    if (this.isPreloaded(partId) && !this.#isAtHand(partId)) delete this.preloadingPartDict[partId];
    if (!part || this.isPreloaded(partId)) {
      callback?.(partId);
      return;
    }
    if (callback) (this.waitPartLoadCallbacks[partId] ??= []).push(callback);
    if (this.preloadingPartDict[partId]) return;
    const resources: [ResourceType, string][] = part.resources ?? [];
    const pipes = resources
      .filter(([type, id]) => type && id)
      .map(([type, id]) => new PartResLoadingPipe(type, id));
    this.preloadingPartDict[partId] = { pipes, status: ResLoadStatus.UNSTART };
    this.#pending.add(partId);
    for (const pipe of pipes) pipe.run();
    this.serve();
  }

  /** Also true for a part that has nothing to load. */
  isPreloaded(partId: number): boolean {
    const entry = this.preloadingPartDict[partId];
    if (!entry) return false;
    if (entry.status !== ResLoadStatus.LOADED && entry.pipes.every((pipe) => pipe.isCompleted()))
      entry.status = ResLoadStatus.LOADED;
    return entry.status === ResLoadStatus.LOADED;
  }

  #isAtHand(partId: number): boolean {
    return this.preloadingPartDict[partId]!.pipes.every((pipe) => pipe.isAtHand());
  }

  /** Tells those who wait for a part that has loaded by now. */
  serve(): void {
    for (const partId of [...this.#pending].sort((a, b) => a - b)) {
      if (!this.isPreloaded(partId)) continue;
      this.#pending.delete(partId);
      const callbacks = this.waitPartLoadCallbacks[partId] ?? [];
      delete this.waitPartLoadCallbacks[partId];
      for (const callback of callbacks.reverse()) {
        try {
          callback(partId);
        } catch (error) {
          console.warn(`a listener of part ${partId} failed`, error);
        }
      }
    }
  }

  loadedIds(type?: number): number[] {
    return Object.entries(this.preloadingPartDict)
      .filter(([, { status }]) => status === ResLoadStatus.LOADED)
      .map(([id]) => Number(id))
      .filter((id) => type === undefined || partOf(id)?.type === type);
  }
}
