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

/** What a resource is drawn from; null when it has no pictures of its own. */
export const assetOf = (type: ResourceType, id: string): PartAsset | null => {
  if (type === ResourceType.SPRITE) return { path: id, kind: 'frame' };
  if (type !== ResourceType.SPINE) return null;
  return { path: mgrCfg.get('spine_db', id)?.jsonFileName ?? '', kind: 'skeleton' };
};

/** Brings one resource of a part into memory. */
export class PartResLoadingPipe {
  /** Seconds after which a picture no longer holds the part back. */
  static readonly PRELOAD_LIMIT_TIME_GAP = 2;

  state = ResLoadStatus.UNSTART;
  preloadLimitEndTime = 0;
  /** The skeleton on its way into the pool; however long it takes, the part is not at hand without it. */
  #spine: Spine | null = null;
  /** One that was kept may have lost its pictures. */
  #bPicturesAway = false;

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
      if (this.#bPicturesAway || (!spine.isLoaded() && !spine.isErrored())) return false;
      this.#spine = null;
      this.state = ResLoadStatus.LOADED;
      if (spine.isLoaded()) mgrPool.put(spine);
      else spine.destroy();
    } else if (Timer.now >= this.preloadLimitEndTime) this.state = ResLoadStatus.LOADED;
    return this.state === ResLoadStatus.LOADED;
  }

  /** Its pictures have not left memory since. */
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
    this.#bPicturesAway = true;
    mgrDirector.loadRes(assetOf(this.resType, this.resId)!.path, 'skeleton', () => {
      this.#bPicturesAway = false;
    });
  }
}

interface PartPreload {
  pipes: PartResLoadingPipe[];
  status: ResLoadStatus;
}

const partOf = (partId: number) => mgrCfg.get('cosmetic_part_db', partId);

/** Which parts are at hand, and who waits for one. Whoever asks drives the loading on. */
export class PartPreloads {
  /** By part id, ascending. */
  readonly preloadingPartDict: Record<string, PartPreload> = {};
  readonly waitPartLoadCallbacks: Record<string, PartLoaded[]> = {};
  /** Not at hand yet, or nobody has been told. */
  readonly #pending = new Set<number>();

  preload(partId: number, callback?: PartLoaded): void {
    const part = partOf(partId);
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

  /** A part with nothing to load is at hand, too. */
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

  /** Looks at what is on its way, and tells those who wait for what has come. */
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
