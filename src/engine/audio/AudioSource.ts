import { Emitter } from '../events';
import { Component } from '../scene/Component';
import { registerComponents } from '../scene/registry';
import { clock } from '../time/clock';
import type { AudioClip } from './clip';
import { audioTime, followHost, playing, startVoice, type Voice } from './output';

const STOP_FADE = 0.02;
const SEEK_FADE = 0.4;

/**
 * Plays one clip at a time; any number of sources sound together, also several on one node. Falls silent with its node.
 * `events` sends 'ended' when a clip that does not loop has come to its end.
 */
export class AudioSource extends Component {
  readonly events = new Emitter();
  #clip: AudioClip | null = null;
  #loop = false;
  #volume = 1;
  #state: 'stopped' | 'playing' | 'paused' = 'stopped';
  /** Seconds into the clip, while it does not play. */
  #position = 0;
  /** The audio time at which the clip began, while it plays. */
  #began = 0;
  #timer = 0;
  #voice: Voice | null = null;

  get clip(): AudioClip | null {
    return this.#clip;
  }

  /** Setting another clip stops the current one. */
  set clip(clip: AudioClip | null) {
    if (clip === this.#clip) return;
    this.stop();
    this.#clip = clip;
  }

  get loop(): boolean {
    return this.#loop;
  }

  set loop(loop: boolean) {
    if (loop === this.#loop) return;
    const at = this.currentTime;
    this.#loop = loop;
    this.#voice?.loop(loop);
    if (this.isPlaying) this.#followFrom(at);
  }

  get volume(): number {
    return this.#volume;
  }

  /** 0 to 1 */
  set volume(volume: number) {
    this.#volume = Math.min(Math.max(volume, 0), 1);
    this.#voice?.volume(this.#volume);
  }

  get isPlaying(): boolean {
    return this.#state === 'playing';
  }

  /** Seconds; 0 without a clip. */
  get duration(): number {
    return this.#clip?.duration ?? 0;
  }

  get currentTime(): number {
    if (!this.isPlaying) return this.#position;
    const time = Math.max(audioTime() - this.#began, 0);
    return this.#loop ? time % this.duration : Math.min(time, this.duration);
  }

  set currentTime(seconds: number) {
    const time = Math.min(Math.max(seconds, 0), this.duration);
    if (this.isPlaying) this.#start(time, SEEK_FADE);
    else this.#position = time;
  }

  /** Starts from the beginning, even when already playing. */
  play(): void {
    if (this.#clip) this.#start(0);
  }

  stop(): void {
    this.#halt();
    this.#state = 'stopped';
    this.#position = 0;
  }

  pause(): void {
    if (!this.isPlaying) return;
    const at = this.currentTime;
    this.#halt();
    this.#state = 'paused';
    this.#position = at;
  }

  /** Continues after a pause; does nothing otherwise. */
  resume(): void {
    if (this.#state === 'paused') this.#start(this.#position);
  }

  override onDisable(): void {
    this.stop();
  }

  override tearDown(): void {
    super.tearDown();
    this.stop();
    this.events.clear();
  }

  #start(at: number, fade = STOP_FADE): void {
    followHost();
    this.#halt(fade);
    this.#state = 'playing';
    this.#followFrom(at);
    this.#voice = startVoice(this.#clip!, at, this.#loop, this.#volume);
    playing.add(this.#hear);
  }

  #halt(fade = STOP_FADE): void {
    clock.clearTimeout(this.#timer);
    playing.delete(this.#hear);
    this.#voice?.stop(fade);
    this.#voice = null;
  }

  /** Called when the sound becomes audible. Music that nobody has heard yet begins with its first note. */
  #hear = (bFirst: boolean): void => this.#start(this.#loop && bFirst ? 0 : this.currentTime);

  /** The clip is at this second now; what does not loop will end. */
  #followFrom(at: number): void {
    this.#began = audioTime() - at;
    clock.clearTimeout(this.#timer);
    if (!this.#loop) this.#timer = clock.setTimeout(this.#checkEnd, (this.duration - at) * 1000);
  }

  /** The page may have been hidden meanwhile, and the sound with it. */
  #checkEnd = (): void => {
    const left = this.duration - this.currentTime;
    if (left > 0.001) {
      this.#timer = clock.setTimeout(this.#checkEnd, left * 1000);
      return;
    }
    this.stop();
    this.events.emit('ended');
  };
}

registerComponents({ AudioSource });
