/*
 * Plays sounds on a scripted clock and a headless host, so a test moves time by hand and can tell
 * to the millisecond when a clip ends. Clips without a buffer start no voice, which leaves the
 * timing alone to be checked. The tests on decoding and on phone calls put small fakes in place of
 * the browser's audio classes, and the audio context made in the last one outlives its test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { encodeFlac } from '../../../tools/content/sound/flac.mjs';
import { headlessHost } from '../host/headless';
import { host, setHost } from '../host/host';
import { Node } from '../scene/Node';
import { world } from '../scene/world';
import { setClock } from '../time/clock';
import { ScriptedClock } from '../time/scripted';
import { AudioSource } from './AudioSource';
import { readClip } from './clip';
import { awaitTouch } from './output';

const before = host;
let clock: ScriptedClock;
let device: ReturnType<typeof headlessHost>;

// The audio output resets its hidden time only when it meets another host object, so a new device
// for each test keeps one test's hiding out of the next.
beforeEach(() => {
  clock = new ScriptedClock();
  device = headlessHost();
  setClock(clock);
  setHost(device);
});
afterEach(() => {
  setClock(null);
  setHost(before);
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

const player = (duration: number) => {
  const source = new AudioSource();
  const ends: number[] = [];
  source.clip = { path: 'sound/test', duration };
  source.events.on('ended', () => ends.push(clock.elapsed()));
  return { source, ends };
};

test('sounds run side by side and end by themselves', () => {
  const a = player(1);
  const b = player(1);
  a.source.play();
  clock.runFor(400);
  b.source.play();
  expect([a.source.currentTime, b.source.currentTime]).toEqual([0.4, 0]);
  // `a` has played 400 + 600 ms and ends through `stop`, which puts its time back to 0. `b` began
  // at 400 and ends at 1400.
  clock.runFor(600);
  expect({ first: a.source.isPlaying, second: b.source.isPlaying, time: a.source.currentTime }).toEqual({
    first: false,
    second: true,
    time: 0,
  });
  clock.runFor(1000);
  expect([a.ends, b.ends]).toEqual([[1000], [1400]]);
  a.source.play();
  expect(a.source.isPlaying).toBe(true);
});

test('pause keeps the place, stop forgets it, a seek moves the end', () => {
  const { source, ends } = player(10);
  source.play();
  clock.runFor(3000);
  source.pause();
  clock.runFor(60_000);
  expect([source.isPlaying, source.currentTime]).toEqual([false, 3]);
  source.resume();
  clock.runFor(1000);
  // 3 s before the pause and 1 s after it are played, at clock time 64000. The seek to 9 leaves 1
  // s, so the end moves to 65000.
  source.currentTime = 9;
  clock.runFor(500);
  expect([source.currentTime, ends]).toEqual([9.5, []]);
  clock.runFor(500);
  expect(ends).toEqual([65_000]);
  source.play();
  source.stop();
  // A stopped source has no pause to resume from. 20 s is longer than the clip, so an end timer
  // left behind would show as a second end.
  source.resume();
  clock.runFor(20_000);
  expect({ isPlaying: source.isPlaying, currentTime: source.currentTime, ends: ends.length }).toEqual({
    isPlaying: false,
    currentTime: 0,
    ends: 1,
  });
});

test('a loop goes on until it is told not to', () => {
  const { source, ends } = player(2);
  source.loop = true;
  source.play();
  clock.runFor(7500);
  expect({ isPlaying: source.isPlaying, currentTime: source.currentTime, ends }).toEqual({
    isPlaying: true,
    currentTime: 1.5,
    ends: [],
  });
  // 7.5 s of a 2 s loop is 1.5 s into the clip. The setter reads that place before it changes the
  // flag; afterwards it would read 2 s and the clip would end at once.
  source.loop = false;
  clock.runFor(500);
  expect(ends).toEqual([8000]);
});

test('sound stands still while the page is hidden, whatever happens to the time of day', () => {
  const { source, ends } = player(2);
  source.play();
  clock.runFor(500);
  device.hide();
  // The end timer set for 2000 still comes due while hidden. It finds 1.5 s left and sets itself
  // again, so the clip needs another 1500 ms once the page is shown.
  clock.runFor(30_000);
  expect(source.currentTime).toBe(0.5);
  device.show();
  clock.setWall(0);
  clock.runFor(1499);
  expect(ends).toEqual([]);
  clock.runFor(2);
  expect(ends).toHaveLength(1);
});

test('a sound falls silent when its node leaves the scene or is taken down', () => {
  const play = (parent: Node) => {
    const node = new Node();
    parent.addChild(node);
    const source = node.addComponent(AudioSource);
    source.clip = { path: 'sound/test', duration: 10 };
    source.play();
    return source;
  };
  const scene = new Node('main');
  world.run(scene);
  const hidden = play(scene);
  const other = play(scene);
  hidden.node.active = false;
  expect([hidden.isPlaying, other.isPlaying]).toEqual([false, true]);
  world.clear();
  expect(other.isPlaying).toBe(false);

  // This node was never in the running scene, but `play` asks only for a clip, so the sound starts
  // and taking the node down must silence it.
  const outside = play(new Node());
  expect(outside.isPlaying).toBe(true);
  outside.node.tearDown();
  expect(outside.isPlaying).toBe(false);
});

test('a file that is no sound is refused', async () => {
  await expect(readClip('sound/x', new TextEncoder().encode('<html>'))).rejects.toThrow('sound/x');
});

test("a sound that the browser can't decode stays silent as long as it would last", async () => {
  class Deaf {
    decodeAudioData(): Promise<unknown> {
      return Promise.reject(Error('unknown format'));
    }
  }
  vi.stubGlobal('OfflineAudioContext', Deaf);
  const told = vi.spyOn(console, 'warn').mockReturnValue();
  const file = new Uint8Array(encodeFlac(new Float64Array(12_000), 24_000));
  expect(await readClip('sound/x', file)).toEqual({ path: 'sound/x', duration: 0.5 });
  expect(told).toHaveBeenCalledOnce();
  // or takes for ever over; it may still be done later
  let end = (_buffer: unknown) => {};
  Deaf.prototype.decodeAudioData = () => new Promise((done) => (end = done));
  const reading = readClip('sound/x', file);
  // `readClip` runs up to its wait before it returns the promise, so the limit of 10 s is already
  // set when the clock moves.
  clock.runFor(10_000);
  const clip = await reading;
  expect(clip).toEqual({ path: 'sound/x', duration: 0.5 });
  end('heard');
  await clock.settle();
  expect(clip.buffer).toBe('heard');
});

test('after a call in which the phone kept the sound, a song is where the game has gone on to', () => {
  const heard: number[] = [];
  class Output {
    state = 'running';
    currentTime = 0;
    onstatechange = () => {};
    resume = async () => {};
    suspend = async () => {};
    constructor() {
      output = this;
    }
    become(state: string) {
      this.state = state;
      this.onstatechange();
    }
  }
  class Part {
    gain = { setTargetAtTime() {}, cancelScheduledValues() {} };
    connect = () => this;
    start = (_when: number, from: number) => heard.push(from);
    stop() {}
  }
  let output!: Output;
  vi.stubGlobal('navigator', { userActivation: { hasBeenActive: true } });
  vi.stubGlobal('addEventListener', () => {});
  vi.stubGlobal('AudioContext', Output);
  for (const name of ['GainNode', 'AudioBufferSourceNode']) vi.stubGlobal(name, Part);
  awaitTouch();

  const song = new AudioSource();
  song.clip = { path: 'sound/song', duration: 20, buffer: {} as AudioBuffer };
  song.play();
  clock.runFor(3000);
  // The context was running from the start, so no state change was heard yet and the return counts
  // as the first time. A looping song would begin at 0 again; this one goes on at 3 + 5 = 8 s.
  output.become('interrupted');
  clock.runFor(5000);
  output.become('running');
  expect(heard).toEqual([0, 8]);
  song.stop();
  // it stays there for the other tests
  output.become('suspended');
});
