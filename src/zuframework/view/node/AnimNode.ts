import { ClipPlayer, ParticleSystem } from '#engine/animation';
import { Color } from '#engine/math';
import type { Loaded } from '#zuframework/manager/PoolManager';
import { ports } from '#zuframework/ports';
import { freshen } from './freshen';
import { PlayerNode } from './PlayerNode';

export interface AnimNodeRow {
  id: string;
  prefabFileName: string;
  scaleX: number;
  scaleY: number;
}

/** A prefab with a clip, particles or both, by its row of `anim_node_db`. */
export class AnimNode extends PlayerNode<ClipPlayer> {
  readonly animData: AnimNodeRow | null;
  /** What to play when the prefab comes; empty: its first clip. */
  #waiting: string | null = null;

  constructor(id: string, onLoaded: Loaded = null) {
    const row: AnimNodeRow | null = ports.row('anim_node_db', id) ?? null;
    super(id, row?.prefabFileName ?? '', ClipPlayer, onLoaded);
    this.animData = row;
  }

  /** The first clip when none is named. */
  play(clipName = ''): void {
    if (this.nodeResource) this.player?.play(clipName);
    else this.#waiting = clipName;
  }

  /** Hides it, too. */
  stop(): void {
    this.#waiting = null;
    if (!this.nodeResource) return;
    this.opacity = 0;
    for (const system of this.#particles) {
      system.reset();
      system.stop();
    }
    this.player?.stop();
  }

  reset(): void {
    if (!this.isValid) return;
    freshen(this, this.animData?.scaleX, this.animData?.scaleY);
    this.setColorEx(Color.WHITE);
    for (const system of this.#particles) system.reset();
  }

  protected override begin(): void {
    if (this.#waiting !== null) this.play(this.#waiting);
    this.#waiting = null;
  }

  get #particles(): ParticleSystem[] {
    return this.nodeResource?.getComponentsInChildren(ParticleSystem) ?? [];
  }
}
