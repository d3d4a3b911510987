import { Emitter } from '../events';
import { ALMOST } from '../loop';
import { Component } from '../scene/Component';
import type { KeyEvent } from './keys';
import { ticker } from './ticker';

export interface Timed {
  name: string;
  /** Seconds. */
  duration: number;
  /** How it plays unless it is told otherwise. */
  loop: boolean;
  events: readonly KeyEvent[];
}

export type WrapMode = 'normal' | 'loop';

/**
 * Plays one clip at a time. `events` sends 'play', 'stop', 'pause', 'resume', 'lastframe' (in a loop: each time round)
 * and 'finished' with the name of the clip, and 'event' with the names of the clip and of the event.
 */
export abstract class Player<C extends Timed> extends Component {
  readonly events = new Emitter();
  /** 1 is normal, 2 twice as fast. */
  speed = 1;
  /** Begins with the first clip as soon as it stands in the scene. */
  playOnLoad = false;

  #clip: C | null = null;
  #time = 0;
  #wrapMode: WrapMode = 'normal';
  #playing = false;
  #paused = false;

  abstract get clips(): readonly C[];
  /** Shows one moment of the clip. */
  protected abstract show(clip: C, time: number): void;

  /** The one that plays or played last. */
  get currentClip(): C | null {
    return this.#clip;
  }

  get isPlaying(): boolean {
    return this.#playing && !this.#paused;
  }

  /** Seconds into the current clip. */
  get time(): number {
    return this.#time;
  }

  /** Applies to the current clip; the next one starts with its own. */
  get wrapMode(): WrapMode {
    return this.#wrapMode;
  }
  set wrapMode(mode: WrapMode) {
    this.#wrapMode = mode;
  }

  getClip(name: string): C | null {
    return this.clips.find((clip) => clip.name === name) ?? null;
  }

  /** Without a name: the first clip. `from` says where in the clip to begin. */
  play(name?: string | null, from = 0, speed = this.speed): C | null {
    const clip = name ? this.getClip(name) : this.clips[0];
    if (!clip) {
      if (name) console.error(`${this.node.name || 'a node'} has no clip "${name}"`);
      return null;
    }
    this.#clip = clip;
    this.#time = from;
    this.#wrapMode = clip.loop ? 'loop' : 'normal';
    this.speed = speed;
    this.#playing = true;
    this.#paused = false;
    this.show(clip, from);
    this.events.emit('play', clip.name);
    return clip;
  }

  /** Everything stays as it looks now. */
  stop(): void {
    if (!this.#playing) return;
    this.#playing = false;
    this.events.emit('stop', this.#clip!.name);
  }

  pause(): void {
    if (!this.isPlaying) return;
    this.#paused = true;
    this.events.emit('pause', this.#clip!.name);
  }

  resume(): void {
    if (!this.#playing || !this.#paused) return;
    this.#paused = false;
    this.events.emit('resume', this.#clip!.name);
  }

  tick(dt: number): void {
    const clip = this.#clip;
    if (!clip || !this.isPlaying) return;
    const { duration } = clip;
    const from = this.#time;
    let to = from + dt * this.speed;
    const ends = to >= duration - ALMOST;
    const loops = this.#wrapMode === 'loop' && duration > 0;
    if (ends) to = loops ? Math.max(0, to - duration) % duration : duration;
    this.#time = to;
    this.show(clip, to);
    // a listener may play something else or remove the node
    const goesOn = () => this.#clip === clip && this.#time === to && this.isPlaying && this.isValid;
    for (const [at, name] of clip.events) {
      const due = ends && loops ? at >= from || at < to : at >= from && (at < to || ends);
      if (due && goesOn()) this.events.emit('event', clip.name, name);
    }
    if (!ends || !goesOn()) return;
    this.events.emit('lastframe', clip.name);
    if (loops || !goesOn()) return;
    this.#playing = false;
    this.events.emit('finished', clip.name);
  }

  override onEnable(): void {
    ticker.add(this);
    if (this.playOnLoad && !this.#clip) this.play();
  }

  override onDisable(): void {
    ticker.remove(this);
  }

  override onDestroy(): void {
    this.events.clear();
  }
}
