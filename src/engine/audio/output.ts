import { host } from '../host/host';
import { clock } from '../time/clock';
import type { AudioClip } from './clip';

/** One sound that is being played. */
export interface Voice {
  loop(on: boolean): void;
  volume(volume: number): void;
  /** Fades out first, to avoid a crackle. */
  stop(fade: number): void;
}

/** Browsers only allow sound after the player's first touch; until then, and headless, sounds run silently. */
let context: AudioContext | null = null;

/** Called with the first touch, for all that is playing. */
export const unheard = new Set<() => void>();

let followed: typeof host | null = null;
let hiddenAt: number | null = null;
let hiddenFor = 0;
let contextStart = 0;

/** Seconds in which sounds run: they stand still while the page is hidden. */
export const audioTime = (): number =>
  context ? contextStart + context.currentTime : ((hiddenAt ?? clock.elapsed()) - hiddenFor) / 1000;

const hide = () => {
  hiddenAt = clock.elapsed();
  void context?.suspend();
};

const show = () => {
  hiddenFor += clock.elapsed() - (hiddenAt ?? clock.elapsed());
  hiddenAt = null;
  void context?.resume();
};

const touched = () => {
  if (navigator.userActivation && !navigator.userActivation.hasBeenActive) return;
  if (!context) {
    contextStart = audioTime();
    context = new AudioContext({ latencyHint: 'interactive' });
    for (const start of [...unheard]) start();
  }
  // a phone call may have interrupted the sound
  if (context.state !== 'running' && hiddenAt === null) void context.resume();
};

/** Pauses and resumes with the page. */
export const followHost = (): void => {
  if (followed === host) return;
  if (!followed && typeof document !== 'undefined') {
    for (const type of ['mousedown', 'pointerup', 'touchend', 'keydown'])
      addEventListener(type, touched, true);
  }
  followed?.events.offOwner(unheard);
  followed = host;
  hiddenAt = null;
  hiddenFor = 0;
  host.events.on('hide', hide, unheard);
  host.events.on('show', show, unheard);
};

export const startVoice = (clip: AudioClip, from: number, loop: boolean, volume: number): Voice | null => {
  if (!context || !clip.buffer) return null;
  const now = context.currentTime;
  const gain = new GainNode(context, { gain: from > 0 ? 0 : volume });
  if (from > 0) gain.gain.setTargetAtTime(volume, now, 0.005);
  const source = new AudioBufferSourceNode(context, { buffer: clip.buffer, loop });
  source.connect(gain).connect(context.destination);
  source.onended = () => gain.disconnect();
  source.start(0, from);
  return {
    loop: (on) => {
      source.loop = on;
    },
    volume: (next) => void gain.gain.setTargetAtTime(next, context!.currentTime, 0.01),
    stop: (fade) => {
      const end = context!.currentTime;
      gain.gain.cancelScheduledValues(end);
      gain.gain.setTargetAtTime(0, end, fade / 4);
      source.stop(end + fade);
    },
  };
};
