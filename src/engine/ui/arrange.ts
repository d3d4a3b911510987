import { onPhase } from '../loop';
import { guard } from '../report';

/** Something that puts nodes in their place whenever what it goes by has changed. */
export interface Arranger {
  readonly isStale: boolean;
  arrange(): void;
}

export const arrangers = new Set<Arranger>();

const now: unknown[] = [];

/** What an arrangement went by, to tell cheaply whether it still holds. */
export class Basis {
  #seen: unknown[] = [];

  /** `list` adds all that counts to an array. */
  constructor(readonly list: (into: unknown[]) => void) {}

  get hasChanged(): boolean {
    now.length = 0;
    this.list(now);
    return now.length !== this.#seen.length || now.some((value, i) => value !== this.#seen[i]);
  }

  keep(): void {
    this.#seen.length = 0;
    this.list(this.#seen);
  }
}

/** One may change what another goes by; two that never agree are left alone after this many rounds. */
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
