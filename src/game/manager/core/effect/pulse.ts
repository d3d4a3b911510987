import { type Action, repeatForever, scaleTo, sequence } from '#engine/action';

/** Beats for ever, as the one thing on a screen that wants to be touched. `beat`: seconds of its quickest part. */
export const pulse = (beat = 0.3, high = 1.1, low = 0.9): Action =>
  repeatForever(sequence(scaleTo(beat, high), scaleTo(2 * beat, low), scaleTo(beat, 1)));
