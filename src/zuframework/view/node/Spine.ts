import { Skeleton, type SkeletonData, type SkeletonEvent } from '#engine/animation';
import { Node } from '#engine/scene/Node';
import type { Loaded } from '#zuframework/manager/PoolManager';
import { ports } from '#zuframework/ports';
import { AsyncMonitor } from '#zuframework/utils/Monitors';
import { freshen } from './freshen';

/** A column of the table that names a movement of the skeleton. */
export type MovKey = `mov_${number}`;

export interface SpineRow extends Partial<Record<MovKey, string>> {
  id: string;
  jsonFileName: string;
  bMix?: boolean;
  bPremultipliedAlpha?: number;
  scaleX?: number;
  scaleY?: number;
}

export interface SpineEvent {
  name: (typeof EVENTS)[number];
  movName: string;
  /** The first column that names the movement. */
  movKey: MovKey | 'unknown';
  bLoop: boolean;
}

const EVENTS = ['start', 'end', 'complete', 'event'] as const;
/** `mov_1` to `mov_30`. No table has more of these columns. */
export const MOV_KEYS = Array.from({ length: 30 }, (_, i): MovKey => `mov_${i + 1}`);
const MIX_TIME = 0.2;
const TRACK = 0;
const UPPER_TRACK = 1;
const NORMAL_SKIN = 'normal';

/** A 2D skeleton by its row of `spine_db`. It can be told what to play before it has loaded. */
export class Spine extends Node {
  readonly spineData: SpineRow | null;
  bLoaded = false;
  bErrored = false;
  waitPlayParamsArr: { movNames: readonly string[]; bLoop: boolean }[] = [];
  bDoingPlay = false;

  readonly #skeleton: Skeleton;
  readonly #monitor = new AsyncMonitor(this);
  #skin = NORMAL_SKIN;

  constructor(
    id: string,
    readonly loadCompletedCallback: Loaded = null,
  ) {
    super(id);
    this.spineData = ports.row('spine_db', id) ?? null;
    this.#skeleton = this.addComponent(Skeleton);
    this.setScale(...this.#scales);
    ports.loadRes(this.spineData?.jsonFileName ?? '', 'skeleton', (error, data: SkeletonData) => {
      this.bErrored = !!error || !this.isValid || !this.#show(data);
      this.loadCompletedCallback?.(id);
    });
  }

  isLoaded(): boolean {
    return this.bLoaded;
  }

  isErrored(): boolean {
    return this.bErrored;
  }

  getSpineId(): string | null {
    return this.spineData?.id ?? null;
  }

  /** Never settles when the skeleton can't be had. */
  async waitLoaded(): Promise<void> {
    await this.#monitor.monitorAsyncValue('bLoaded', true);
  }

  /** One after the other; only the last one loops. Until the skeleton has loaded, the latest call counts. */
  play(movKeys: string | readonly string[], bLoop = true): void {
    const movNames = typeof movKeys === 'string' ? [movKeys] : movKeys;
    if (!movNames.length) return;
    this.waitPlayParamsArr.push({ movNames, bLoop });
    this.#tryPlay();
  }

  /**
   * Plays a movement of the skeleton once, above all others: they go on with what it leaves alone. null ends it. Its time may
   * be set, to keep it with something else. null is also what a skeleton that has not loaded gives.
   */
  playAbove(movName: string | null): { time: number } | null {
    if (!this.bLoaded) return null;
    this.#skeleton.clearTrack(UPPER_TRACK);
    return movName ? this.#skeleton.setAnimation(UPPER_TRACK, movName, false) : null;
  }

  pause(): void {
    this.#skeleton.paused = true;
  }

  resume(): void {
    this.#skeleton.paused = false;
  }

  setTimeScale(scale: number): void {
    this.#skeleton.timeScale = scale;
  }

  updateSkin(name?: string | null): void {
    this.#skin = name || NORMAL_SKIN;
    if (this.bLoaded && this.isValid) this.#skeleton.setSkin(this.#skin);
  }

  registerEventCallback(callback?: ((record: SpineEvent) => void) | null): void {
    this.unregisterEventCallback();
    if (!callback) return;
    for (const name of EVENTS) {
      this.#skeleton.events.on(
        name,
        ({ animation, loop }: SkeletonEvent) => {
          const movKey = MOV_KEYS.find((key) => this.spineData?.[key] === animation) ?? 'unknown';
          callback({ name, movName: animation, movKey, bLoop: loop });
        },
        this,
      );
    }
  }

  unregisterEventCallback(): void {
    this.#skeleton.events.offOwner(this);
  }

  /** Makes it as new, except for what it plays and its skin. */
  reset(): void {
    if (!this.isValid) return;
    freshen(this, ...this.#scales);
    this.setTimeScale(1);
    this.resume();
    this.playAbove(null);
    if (this.bLoaded) this.#skeleton.setToSetupPose();
  }

  get #scales(): [x: number, y: number] {
    return [this.spineData?.scaleX || 1, this.spineData?.scaleY || 1];
  }

  #show(data: SkeletonData): boolean {
    try {
      const skeleton = this.#skeleton;
      skeleton.skeletonData = data;
      skeleton.defaultSkin = NORMAL_SKIN;
      skeleton.defaultAnimation = this.spineData?.mov_1 ?? '';
      skeleton.premultipliedAlpha = this.spineData?.bPremultipliedAlpha === 1;
      skeleton.rebuild();
      if (this.#skin !== NORMAL_SKIN) skeleton.setSkin(this.#skin);
      this.#setMixes();
      this.#monitor.registerAsyncValue('bLoaded', true);
      this.#tryPlay();
      return true;
    } catch (error) {
      console.warn('[warn] Spine._loadSkeletonData on mgrDirector.loadRes has exception', error);
      return false;
    }
  }

  #setMixes(): void {
    if (!this.spineData?.bMix) return;
    const names = new Set(MOV_KEYS.map((key) => this.spineData![key]).filter((name) => !!name));
    for (const from of names) for (const to of names) this.#skeleton.setMix(from!, to!, MIX_TIME);
  }

  #tryPlay(): void {
    if (!this.bLoaded || this.bDoingPlay) return;
    this.bDoingPlay = true;
    try {
      // a listener may ask for something else meanwhile
      while (this.waitPlayParamsArr.length) {
        const { movNames, bLoop } = this.waitPlayParamsArr.at(-1)!;
        this.waitPlayParamsArr = [];
        this.#play(movNames, bLoop);
      }
    } finally {
      this.bDoingPlay = false;
    }
  }

  #play(movKeys: readonly string[], bLoop: boolean): void {
    const names = movKeys.map((key) => this.spineData?.[key as MovKey]);
    const skeleton = this.#skeleton;
    let first = true;
    names.forEach((name, i) => {
      if (!name) return;
      const loop = bLoop && i === names.length - 1;
      if (first) skeleton.setAnimation(TRACK, name, loop);
      else skeleton.addAnimation(TRACK, name, loop);
      first = false;
    });
  }
}
