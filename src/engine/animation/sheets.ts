import { assets } from '../assets/assets';
import type { Texture } from '../assets/types';

/** Number of unused large pictures that stay in memory: the clothes taken off last. */
const SPARE = 40;

const sheets = new Map<string, Sheet>();
const spare = new Set<Sheet>();

/** The pictures of a part in one size; all skeletons that show the part share them. */
export class Sheet {
  #users = 0;

  static of(path: string, scale: number): Sheet {
    let sheet = sheets.get(path);
    if (!sheet) {
      sheet = new Sheet(path, scale);
      sheets.set(path, sheet);
    }
    return sheet;
  }

  /** `scale`: pixels for each unit of the rig. */
  private constructor(
    readonly path: string,
    readonly scale: number,
  ) {}

  /** null while it is not in memory. */
  get texture(): Texture | null {
    return assets.get(this.path, 'frame')?.texture ?? null;
  }

  /** Brings it into memory, where it stays as long as somebody holds it. */
  hold(done?: () => void): void {
    this.#users++;
    spare.delete(this);
    assets.load(this.path, 'frame', () => {
      if (this.#users) done?.();
      else this.rest();
    });
  }

  letGo(): void {
    this.#users--;
    this.rest();
  }

  /** Keeps it in memory as a spare; the oldest spares are released. */
  rest(): void {
    if (this.#users) return;
    spare.delete(this);
    spare.add(this);
    if (spare.size <= SPARE) return;
    const [oldest] = spare;
    spare.delete(oldest!);
    assets.release(oldest!.path, 'frame');
  }
}
