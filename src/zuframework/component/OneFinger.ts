import type { TouchLike } from '../utils/Tools';

/** A button answers to one finger at a time; others that come down meanwhile mean nothing. */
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
