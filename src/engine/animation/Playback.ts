import { ALMOST } from '../loop';
import type { Mix, Movement } from './Rig';

export type SkeletonEventType = 'start' | 'end' | 'complete' | 'event';

export interface SkeletonEvent {
  /** Name of the movement. */
  animation: string;
  loop: boolean;
  track: number;
  /** Name of a custom event. */
  event?: string;
}

/** One movement on a track, playing or waiting. */
export interface Play {
  readonly movement: Movement;
  readonly loop: boolean;
  /** Seconds played, through all loops. */
  time: number;
}

interface Entry extends Play {
  /** When it takes over: seconds of the movement before it. */
  due: number;
  next: Entry | null;
  /** The movement before it, while this one still blends in. */
  from: Entry | null;
  /** Seconds that it has been blending in, and that it takes. */
  mixed: number;
  mixTime: number;
  /** Whether a movement without length has sent its 'complete', which it does only once. */
  completed: boolean;
}

/** The tracks of one skeleton: what plays, what is queued, what blends, and the events. */
export class Playback {
  readonly #tracks: (Entry | null)[] = [];
  readonly #mixes = new Map<string, number>();

  constructor(readonly tell: (type: SkeletonEventType, event: SkeletonEvent) => void) {}

  setMix(from: string, to: string, seconds: number): void {
    this.#mixes.set(`${from}\n${to}`, seconds);
  }

  current(track: number): Play | null {
    return this.#tracks[track] ?? null;
  }

  play(track: number, movement: Movement, loop: boolean): Play {
    const entry = this.#make(movement, loop);
    this.#switch(track, entry);
    return entry;
  }

  queue(track: number, movement: Movement, loop: boolean, delay: number): Play {
    let last = this.#tracks[track];
    if (!last) return this.play(track, movement, loop);
    while (last.next) last = last.next;
    last.next = this.#make(movement, loop, endOf(last) + delay);
    return last.next;
  }

  clear(): void {
    for (let track = 0; track < this.#tracks.length; track++) this.clearTrack(track);
  }

  clearTrack(track: number): void {
    const entry = this.#tracks[track];
    this.#tracks[track] = null;
    if (entry) this.#say('end', track, entry);
  }

  step(dt: number): void {
    for (let track = 0; track < this.#tracks.length; track++) {
      let entry = this.#tracks[track] ?? null;
      let left = dt;
      // a listener may put another movement on the track at any time
      while (entry && left > 0) {
        left = this.#advance(track, entry, left);
        if (left < 0 || this.#tracks[track] !== entry) break;
        const next: Entry = entry.next!;
        this.#switch(track, next);
        entry = this.#tracks[track] === next ? next : null;
      }
    }
  }

  /** Fills `mix` with what has to be shown. */
  read(mix: Mix): void {
    mix.clear();
    for (let track = 0; track < this.#tracks.length; track++) {
      const entry = this.#tracks[track];
      if (entry) this.#write(mix, entry, track === 0);
    }
  }

  #write(mix: Mix, entry: Entry, base: boolean): void {
    let share = 1;
    if (entry.from) {
      share = entry.mixed / entry.mixTime;
      this.#write(mix, entry.from, base);
    }
    mix.add(entry.movement, placeIn(entry), share, base);
  }

  #make(movement: Movement, loop: boolean, due = 0): Entry {
    return { movement, loop, due, time: 0, next: null, from: null, mixed: 0, mixTime: 0, completed: false };
  }

  #switch(track: number, entry: Entry): void {
    const before = this.#tracks[track] ?? null;
    if (before) {
      const names = `${before.movement.name}\n${entry.movement.name}`;
      entry.mixTime = this.#mixes.get(names) ?? 0;
      if (entry.mixTime > 0) entry.from = before;
      before.next = null;
    }
    this.#tracks[track] = entry;
    if (before) this.#say('end', track, before);
    if (this.#tracks[track] === entry) this.#say('start', track, entry);
  }

  /** Returns the time left over when the next one is due, else -1. */
  #advance(track: number, entry: Entry, dt: number): number {
    const before = entry.time;
    const due = entry.next?.due ?? Infinity;
    const now = Math.min(before + dt, due);
    entry.time = now;
    for (let mixing = entry; mixing.from; mixing = mixing.from) {
      mixing.from.time += dt;
      mixing.mixed += dt;
      if (mixing.mixed < mixing.mixTime - ALMOST) continue;
      mixing.from = null;
      break;
    }
    this.#report(track, entry, before, now);
    return now >= due - ALMOST ? Math.max(0, before + dt - due) : -1;
  }

  /** Sends the events that lie between two times, through all the rounds of a loop. */
  #report(track: number, entry: Entry, from: number, to: number): void {
    const { duration, events } = entry.movement;
    if (!duration) {
      if (!entry.completed) this.#say('complete', track, entry);
      entry.completed = true;
      return;
    }
    const first = Math.floor((from + ALMOST) / duration);
    const last = Math.floor((to + ALMOST) / duration);
    for (let round = first; round <= last; round++) {
      if (round > 0 && !entry.loop) return;
      for (const [at, name] of events) {
        const moment = round * duration + at;
        if (moment <= to + ALMOST && (moment > from + ALMOST || (from === 0 && at === 0))) {
          this.#say('event', track, entry, name);
          if (this.#tracks[track] !== entry) return;
        }
      }
      if (round < last) {
        this.#say('complete', track, entry);
        if (this.#tracks[track] !== entry) return;
      }
    }
  }

  #say(type: SkeletonEventType, track: number, { movement, loop }: Entry, event?: string): void {
    this.tell(type, { animation: movement.name, loop, track, event });
  }
}

const placeIn = ({ movement: { duration }, loop, time }: Entry): number =>
  loop && duration ? time % duration : Math.min(time, duration);

/** When the next one may take over: a loop first comes to the end of its round. */
const endOf = ({ movement: { duration }, loop, time }: Entry): number =>
  loop && duration ? duration * Math.max(1, Math.ceil((time - ALMOST) / duration)) : duration;
