import { onTestFinished } from 'vitest';
import { resetEngine } from '#engine/boot/reset';
import { followScreen } from '#engine/boot/start';
import { type HeadlessHost, headlessHost } from '#engine/host/headless';
import { setHost } from '#engine/host/host';
import { FakeHttp } from '#engine/http/fakeHttp';
import { setTransport } from '#engine/http/http';
import { runFrame } from '#engine/loop';
import { Canvas } from '#engine/scene/Canvas';
import { Node } from '#engine/scene/Node';
import { world } from '#engine/scene/world';
import { MemoryDurable, setDurable } from '#engine/storage/durable';
import { MemoryStorage, setStorage } from '#engine/storage/storage';
import { setChance } from '#engine/time/chance';
import { setClock } from '#engine/time/clock';
import { ScriptedClock, scriptedChance } from '#engine/time/scripted';
import { watchErrors } from './errors';

/** Notes whether a timer has fired: only then promises need their turn. */
class TestClock extends ScriptedClock {
  fired = false;

  override setTimeout(fn: () => void, ms: number): number {
    return super.setTimeout(this.#noting(fn), ms);
  }

  override setInterval(fn: () => void, ms: number): number {
    return super.setInterval(this.#noting(fn), ms);
  }

  #noting(fn: () => void): () => void {
    return () => {
      this.fired = true;
      fn();
    };
  }
}

export interface Setup {
  /** The screen; 576 x 1024 when left out. */
  width?: number;
  height?: number;
  /** What the device has stored. */
  storage?: Record<string, string>;
  /** What it has stored where a killed browser takes nothing along. */
  durable?: Record<string, string>;
  /** The first random numbers, each in [0, 1); the same ones for every run follow. */
  draws?: number[];
  time?: Date;
  /** For what must stand before the program starts: servers, settings, `expectErrors`. */
  prepare?: (device: Device) => void;
}

export interface Device {
  clock: ScriptedClock;
  host: HeadlessHost;
  storage: MemoryStorage;
  durable: MemoryDurable;
  server: FakeHttp;
}

let clock = new TestClock();
/** Milliseconds of the clock at which the next frame is due. */
let nextFrame = 0;

/** Seconds. */
export const FRAME = 1 / 60;
const FRAME_MS = 1000 / 60;

/**
 * A clean engine on a device of its own, for the running test. Call it in the test or in `beforeEach`; an error on the
 * console fails the test unless it says `expectErrors`.
 */
export const startEngine = (setup: Setup = {}): Device => {
  const { width = 576, height = 1024, draws = [], time } = setup;
  resetEngine();
  watchErrors();
  onTestFinished(resetEngine);
  clock = new TestClock(time);
  nextFrame = FRAME_MS;
  const host = headlessHost({ screen: { width, height, pixelRatio: 1 } });
  const storage = new MemoryStorage(setup.storage);
  const durable = new MemoryDurable(setup.durable);
  const server = new FakeHttp();
  setClock(clock);
  setChance(scriptedChance(draws));
  setHost(host);
  setStorage(storage);
  setDurable(durable);
  setTransport(server.transport);
  followScreen();
  const device = { clock, host, storage, durable, server };
  setup.prepare?.(device);
  return device;
};

/** An empty scene; gives its "Canvas", whose middle is the origin of its children. */
export const runScene = (): Node => {
  const scene = new Node('main');
  const canvas = new Node('Canvas');
  canvas.addComponent(Canvas);
  scene.addChild(canvas);
  world.run(scene);
  return canvas;
};

/** Promises get their turn. A test that ran into its time limit goes no further: it would play the next one's game. */
const settle = async (mine: TestClock): Promise<void> => {
  await mine.settle();
  if (mine !== clock) await new Promise(() => {});
};

const passTime = async (ms: number): Promise<void> => {
  const mine = clock;
  // step by step, so that a timer started by what waited for another one is not late
  for (let left = ms; left > 1e-6; left--) {
    clock.runFor(Math.min(left, 1));
    if (!clock.fired) continue;
    clock.fired = false;
    await settle(mine);
  }
};

/** Time passes: timers, 60 frames a second, sounds, and promises between all of them. */
export const advance = async (seconds: number): Promise<void> => {
  const mine = clock;
  const end = clock.elapsed() + seconds * 1000;
  // the game's clock may have been moved ahead: frames of that time never come
  const missed = Math.ceil((clock.elapsed() - nextFrame) / FRAME_MS - 1e-6);
  if (missed > 0) nextFrame += missed * FRAME_MS;
  await settle(mine);
  while (nextFrame <= end + 1e-3) {
    await passTime(nextFrame - clock.elapsed());
    runFrame(FRAME);
    nextFrame += FRAME_MS;
    await settle(mine);
  }
  await passTime(end - clock.elapsed());
};

/** Only frames, without the device and its clock: for parts of the engine that need no more. */
export const runFrames = (seconds: number): void => {
  for (let left = Math.round(seconds / FRAME); left > 0; left--) runFrame(FRAME);
};

/** The phone sleeps: time passes, and nothing runs. */
export const sleep = (seconds: number): void => {
  clock.sleep(seconds * 1000);
  nextFrame += seconds * 1000;
};

export { travel } from '#engine/time/travel';
export { expectErrors } from './errors';
export { drag, hold, MIDDLE, tap, tapBoth } from './finger';
