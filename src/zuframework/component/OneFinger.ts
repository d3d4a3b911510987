import type { TouchLike } from '../utils/Tools';

/** Makes a button follow one finger at a time and ignore others that come down meanwhile. */
export class OneFinger {
  #id: number | null = null;

  hears({ id, name }: TouchLike): boolean {
    if (name === 'began') this.#id ??= id;
    if (id !== this.#id) return false;
    if (name === 'ended' || name === 'cancelled') this.#id = null;
    return true;
  }

  letGo(): void {
    this.#id = null;
  }
}
