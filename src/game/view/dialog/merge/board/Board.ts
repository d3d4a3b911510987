import type { CPartType } from '#game/Const';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrMerge } from '#game/manager/merge/mgrMerge';

/** What letting go of an item means. */
export type Drop =
  | { kind: 'back' }
  | { kind: 'gift' | 'merge'; cell: number }
  /** `bTop`: what lies there is of the last level. */
  | { kind: 'swap'; cell: number; bTop: boolean };

const BACK: Drop = { kind: 'back' };
/** While a guide shows how, only they take an item, and only to merge it: the arrow points there. */
const GUIDED_CELLS: readonly number[] = [1, 2];
export const FINISHED = '摆满啦，这个合成台毕业了！';
/** Higher ones are left to the player. */
const HIGHEST_AUTO_LEVEL = 30;

export const CELLS: readonly number[] = Array.from({ length: mgrMerge.MAX_CELL_COUNT }, (_, i) => i + 1);

/**
 * The shown board without its pictures. What a player or a machine does counts at once; the pictures follow, and until
 * they have, their cells are busy: nobody picks from them, drops onto them or merges them.
 */
export class Board {
  /** None until the first one has been shown. */
  type: CPartType | 0 = 0;
  /** By cell: how many movements are under way there. */
  #busy = new Map<number, number>();
  #merges = new Set<object>();

  show(type: CPartType): void {
    this.type = type;
    // what still moves on the board before has no say here
    this.#busy = new Map();
    this.#merges = new Set();
  }

  // ---- cells ----

  levelAt(cell: number): number {
    return mgrMerge.getLevelByTypeIndex(this.type, cell);
  }

  isUnlocked(cell: number): boolean {
    return mgrMerge.isSoilUnlock(this.type, cell);
  }

  hasLevel(level: number): boolean {
    return !!mgrMerge.getMergeId(this.type, level)[0];
  }

  /** It is full, and nothing in it will ever merge. */
  get isFinished(): boolean {
    return !mgrMerge.mergesLeft(this.type, 1);
  }

  isMergeDisabled(cell: number): boolean {
    return !!this.#busy.get(cell);
  }

  /** The cells are busy until the result is called, and as long as others keep them so. */
  disable(...cells: number[]): () => void {
    const busy = this.#busy;
    const add = (by: number) => {
      for (const cell of cells) busy.set(cell, (busy.get(cell) ?? 0) + by);
    };
    add(1);
    let bOpen = true;
    return () => {
      if (bOpen) add(-1);
      bOpen = false;
    };
  }

  /** Idle ones with the same in them. */
  equalsOf(cell: number): number[] {
    const level = this.levelAt(cell);
    return CELLS.filter(
      (other) => other !== cell && !this.isMergeDisabled(other) && this.levelAt(other) === level,
    );
  }

  // ---- merges ----

  /** At least one is still to be seen. */
  get isMerging(): boolean {
    return this.#merges.size > 0;
  }

  beginMerge(): () => void {
    const merge = {};
    const merges = this.#merges;
    merges.add(merge);
    return () => void merges.delete(merge);
  }

  /** For merging by itself: two equal ones of the highest level there is. */
  findPair(): [first: number, second: number] | null {
    const waiting = new Map<number, number>();
    let best: [level: number, first: number, second: number] | null = null;
    for (const cell of CELLS) {
      const level = this.levelAt(cell);
      if (level <= (best?.[0] ?? 0) || level > HIGHEST_AUTO_LEVEL) continue;
      if (this.isMergeDisabled(cell) || !this.isUnlocked(cell) || !this.hasLevel(level + 1)) continue;
      const first = waiting.get(level);
      if (first) best = [level, first, cell];
      else waiting.set(level, cell);
    }
    return best && [best[1], best[2]];
  }

  // ---- by hand ----

  /** Whether a finger finds something in that cell: an item, a gift or a lock. */
  canPick(cell: number): boolean {
    return !this.isMergeDisabled(cell) && !(this.isUnlocked(cell) && !this.levelAt(cell));
  }

  /** `under`: the cells below the finger. The first one that takes things decides. */
  dropOn(from: number, under: readonly number[]): Drop {
    const bGuided = mgrGuide.isGuiding();
    const cell = under.find((each) => this.isUnlocked(each) && (!bGuided || GUIDED_CELLS.includes(each)));
    if (!cell || cell === from || this.isMergeDisabled(cell)) return BACK;
    const level = this.levelAt(cell);
    if (level < 0) return { kind: 'gift', cell };
    const bTop = !this.hasLevel(level + 1);
    if (!bTop && level === this.levelAt(from)) return { kind: 'merge', cell };
    return bGuided ? BACK : { kind: 'swap', cell, bTop };
  }
}
