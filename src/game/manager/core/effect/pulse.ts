import { type Action, repeatForever, scaleTo, sequence } from '#engine/action';

/** Grows and shrinks for ever, for the one thing that should be touched next. `beat`: seconds of the shortest step. */
export const pulse = (beat = 0.3, high = 1.1, low = 0.9): Action =>
  repeatForever(sequence(scaleTo(beat, high), scaleTo(2 * beat, low), scaleTo(beat, 1)));
