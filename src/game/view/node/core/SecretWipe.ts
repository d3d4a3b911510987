import type { TouchLike } from '#zuframework/utils/Tools';

const WIDTH = 20;
const TURNS = 40;

/** A secret gesture for testers: one finger wipes to and fro, forty times, across the place where it came down. */
export class SecretWipe {
  _b_drag_to_right = true;
  _turn_count = 0;
  _b_poped = false;

  constructor(readonly done: () => void) {}

  feed({ name, location, startLocation }: TouchLike): void {
    if (name === 'began') {
      this._b_drag_to_right = true;
      this._turn_count = 0;
      this._b_poped = false;
    }
    if (name !== 'moved') return;
    const distance = location.x - startLocation.x;
    if (this._b_drag_to_right ? distance < -WIDTH : distance > WIDTH) {
      this._b_drag_to_right = !this._b_drag_to_right;
      this._turn_count++;
    }
    if (this._turn_count < TURNS || this._b_poped) return;
    this._b_poped = true;
    this.done();
  }

  /** From now on the next move of the same touch is enough. */
  again(): void {
    this._b_poped = false;
  }
}
