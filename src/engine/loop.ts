import { guard } from './report';

/**
 * The order of a frame. Timers run between frames, on the clock. `assets` hands out loaded assets again and again until
 * none is left, so that a dialog that holds a view that holds a view is complete when it is drawn for the first time.
 */
const ORDER = ['input', 'update', 'actions', 'animation', 'assets', 'layout', 'teardown', 'draw'] as const;

export type Phase = (typeof ORDER)[number];
type Step = (dt: number) => void;

const steps = new Map<Phase, Step[]>(ORDER.map((phase) => [phase, []]));

/** Longest step in seconds, so that a tab that comes back does not jump. */
const LONGEST_FRAME = 0.1;

/** Frame times add up to round numbers only almost: what is due within this many seconds is due now. */
export const ALMOST = 1e-6;

export const onPhase = (phase: Phase, step: Step): void => {
  steps.get(phase)!.push(step);
};

export const runFrame = (seconds: number): void => {
  const dt = Math.min(seconds, LONGEST_FRAME);
  for (const phase of ORDER) for (const step of steps.get(phase)!) guard(`frame, ${phase}`, () => step(dt));
};
