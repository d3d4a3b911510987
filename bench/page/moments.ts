import { runFrame } from '#engine/loop';

const ROUNDS = 180;
/** Frames that are looked at together, since some moments are busier than others. */
const MOMENT = 30;

export const pause = (ms: number) => new Promise((done) => setTimeout(done, ms));

export const until = async (test: () => unknown): Promise<void> => {
  while (!test()) await pause(50);
};

/** Of the undisturbed ones: other programs make single rounds slower, never faster. */
export const typical = (list: number[]): number => list.sort((a, b) => a - b)[list.length >> 2]!;

/** Milliseconds for a frame. */
export const frameTime = async (
  change: (round: number) => void = () => {},
  frames = MOMENT,
): Promise<number> => {
  const times: number[] = [];
  for (let round = 0; round < frames; round++) {
    const start = performance.now();
    change(round);
    runFrame(1 / 60);
    times.push(performance.now() - start);
    await pause(1);
  }
  return typical(times);
};

/** The same in the busiest of several moments. */
export const busiestFrameTime = async (
  change: (round: number) => void = () => {},
  isOver = () => false,
): Promise<number> => {
  const moments: number[] = [];
  for (let round = 0; round < ROUNDS && !isOver(); round += MOMENT)
    moments.push(await frameTime((frame) => change(round + frame)));
  return Math.max(...moments);
};
