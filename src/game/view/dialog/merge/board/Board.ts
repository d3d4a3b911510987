import type { CPartType } from '#game/Const';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrMerge } from '#game/manager/merge/mgrMerge';

/** What dropping an item leads to. */
export type Drop =
  | { kind: 'back' }
  | { kind: 'gift' | 'merge'; cell: number }
  /** `bTop`: the other item has the highest level. */
  | { kind: 'swap'; cell: number; bTop: boolean };

const BACK: Drop = { kind: 'back' };
/** While a guide runs, items can only be dropped onto these cells, and only to merge: the guide's arrow points there. */
const GUIDED_CELLS: readonly number[] = [1, 2];
export const FINISHED = '摆满啦，这个合成台毕业了！';
/** Items above this level are left for the player to merge. */
const HIGHEST_AUTO_LEVEL = 30;

export const CELLS: readonly number[] = Array.from({ length: mgrMerge.MAX_CELL_COUNT }, (_, i) => i + 1);

/**
 * The rules of the shown board, without its pictures. Whatever the player or auto merge does counts at once. The pictures
 * follow, and until they have, their cells are busy: nothing can be picked from them, dropped onto them or merged there.
 */
export class Board {
  /** The kind of clothes on this board; 0 until the first one shows. */
  type: CPartType | 0 = 0;
  /** How many movements are under way in each cell. */
  #busy = new Map<number, number>();
  #merges = new Set<object>();

  show(type: CPartType): void {
    this.type = type;
    // movements that still run on the former board don't count here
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

  /** The board is full, and nothing on it can ever merge. */
  get isFinished(): boolean {
    return !mgrMerge.mergesLeft(this.type, 1);
  }

  isMergeDisabled(cell: number): boolean {
    return !!this.#busy.get(cell);
  }

  /** Makes cells busy until the returned function is called. Others may keep them busy for longer. */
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

  /** Idle cells that hold the same item. */
  equalsOf(cell: number): number[] {
    const level = this.levelAt(cell);
    return CELLS.filter(
      (other) => other !== cell && !this.isMergeDisabled(other) && this.levelAt(other) === level,
    );
  }

  // ---- merges ----

  /** At least one merge can still be seen. */
  get isMerging(): boolean {
    return this.#merges.size > 0;
  }

  beginMerge(): () => void {
    const merge = {};
    const merges = this.#merges;
    merges.add(merge);
    return () => void merges.delete(merge);
  }

  /** The pair for auto merge: two equal items of the highest level that has a pair. */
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

  /** Whether the cell has something to touch: an item, a gift or a lock. */
  canPick(cell: number): boolean {
    return !this.isMergeDisabled(cell) && !(this.isUnlocked(cell) && !this.levelAt(cell));
  }

  /** `under`: the cells below the finger. The first unlocked one decides. */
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
