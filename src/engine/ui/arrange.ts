import { onPhase } from '../loop';
import { guard } from '../report';

/** Positions nodes again whenever something it depends on has changed. */
export interface Arranger {
  readonly isStale: boolean;
  arrange(): void;
}

export const arrangers = new Set<Arranger>();

/** The values an arrangement was based on: a cheap test whether it is still valid. */
export class Basis {
  #seen: readonly unknown[] = [];

  /** `list` gives every value that matters. */
  constructor(readonly list: () => readonly unknown[]) {}

  get hasChanged(): boolean {
    const now = this.list();
    return now.length !== this.#seen.length || now.some((value, i) => value !== this.#seen[i]);
  }

  keep(): void {
    this.#seen = this.list();
  }
}

/** One arrangement may invalidate another; after this many rounds we give up on those that never settle. */
const MOST_ROUNDS = 8;

onPhase('layout', () => {
  let changed = true;
  for (let round = 0; changed && round < MOST_ROUNDS; round++) {
    changed = false;
    for (const one of arrangers) {
      if (!one.isStale) continue;
      changed = true;
      guard('layout', () => one.arrange());
    }
  }
});
