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

/** null headless and until the player's first touch, before which browsers allow no sound. Sounds then run silently. */
let context: AudioContext | null = null;
let wasHeard = false;

/**
 * All that play. Each is called whenever sounds can be heard again, as the game has gone on without them: before the first
 * touch, or while the phone kept the sound for a call. True: it is the first time.
 */
export const playing = new Set<(bFirst: boolean) => void>();

let followed: typeof host | null = null;
let hiddenAt: number | null = null;
let hiddenFor = 0;

/** The clock of all sounds, in seconds. It stands still while the page is hidden, but goes on where sounds run silently. */
export const audioTime = (): number => ((hiddenAt ?? clock.elapsed()) - hiddenFor) / 1000;

const resume = (): void => {
  // refused during a phone call; the next touch tries again
  context?.resume().catch(() => {});
};

const hide = () => {
  hiddenAt = clock.elapsed();
  void context?.suspend();
};

const show = () => {
  hiddenFor += clock.elapsed() - (hiddenAt ?? clock.elapsed());
  hiddenAt = null;
  resume();
};

const hear = () => {
  if (context!.state !== 'running') return;
  const bFirst = !wasHeard;
  wasHeard = true;
  for (const start of [...playing]) start(bFirst);
};

const touched = () => {
  if (navigator.userActivation && !navigator.userActivation.hasBeenActive) return;
  if (!context) {
    context = new AudioContext({ latencyHint: 'interactive' });
    context.onstatechange = hear;
  }
  if (context.state !== 'running' && hiddenAt === null) resume();
};

/**
 * The first touch anywhere switches the sound on, whether anything plays yet or not. That takes a while on a slow phone, so the
 * game hears the touch first.
 */
export const awaitTouch = (): void => {
  for (const type of ['mouseup', 'pointerup', 'touchend', 'keydown']) addEventListener(type, touched);
  // the player may have touched the page while it was loading
  if (navigator.userActivation?.hasBeenActive) touched();
};

/** Pauses and resumes with the page. */
export const followHost = (): void => {
  if (followed === host) return;
  followed?.events.offOwner(playing);
  followed = host;
  hiddenAt = null;
  hiddenFor = 0;
  host.events.on('hide', hide, playing);
  host.events.on('show', show, playing);
};

export const startVoice = (clip: AudioClip, from: number, loop: boolean, volume: number): Voice | null => {
  if (context?.state !== 'running' || !clip.buffer) return null;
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
