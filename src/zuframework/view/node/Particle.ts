import { type ParticleData, ParticleSystem } from '#engine/animation';
import type { Color } from '#engine/math';
import { Node } from '#engine/scene/Node';
import type { Loaded } from '#zuframework/manager/PoolManager';
import { ports } from '#zuframework/ports';
import { AsyncMonitor } from '#zuframework/utils/Monitors';

export interface ParticleRow {
  id: string;
  filename: string;
  /** A number of `PositionType`, as text. */
  positionType?: string;
  /** It destroys itself at its end. */
  bPlayOnce?: boolean;
}

/** Particles by their row of `particle_db`. They begin as soon as they have loaded. */
export class Particle extends Node {
  readonly particleData: ParticleRow | null;
  bLoaded = false;

  readonly #system: ParticleSystem;
  readonly #monitor = new AsyncMonitor(this);

  constructor(
    id: string,
    readonly loadCompletedCallback: Loaded = null,
  ) {
    super(id);
    this.particleData = ports.row('particle_db', id) ?? null;
    this.#system = this.addComponent(ParticleSystem);
    this.#system.positionType = Number(this.particleData?.positionType) || 0;
    this.setAutoRemoveOnFinish(!!this.particleData?.bPlayOnce);
    ports.loadRes(this.particleData?.filename ?? '', 'particle', (error, file: ParticleData) => {
      if (!error && this.isValid) {
        this.#system.file = file;
        this.#monitor.registerAsyncValue('bLoaded', true);
      }
      this.loadCompletedCallback?.(id);
    });
  }

  get bAutoRemoveOnFinish(): boolean {
    return this.#system.autoRemoveOnFinish;
  }

  setAutoRemoveOnFinish(on: boolean): void {
    this.#system.autoRemoveOnFinish = on;
  }

  /** Begins again. */
  reset(): void {
    this.#system.reset();
  }

  /** No more particles appear; those that fly go on to their end. */
  stop(): void {
    this.#system.stop();
  }

  /** Applies to the particles that are yet to appear. */
  setStartColor(color: Color): void {
    this.#system.startColor = color;
  }

  /** Does nothing: the file of the particles says how they are blended. */
  setDstBlendFactor(_factor: number): void {}
}
