import { assets } from '../assets/assets';
import type { Texture } from '../assets/types';

const sheets = new Map<string, Sheet>();

/** The pictures of a part in one size; all skeletons that show the part share them. */
export class Sheet {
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

  /** null until it has been loaded. */
  get texture(): Texture | null {
    return assets.get(this.path, 'frame')?.texture ?? null;
  }

  /** Its pixels are in memory. */
  get isHere(): boolean {
    return assets.isReady(this.path, 'frame');
  }

  load(done: () => void): void {
    assets.load(this.path, 'frame', done);
  }
}
