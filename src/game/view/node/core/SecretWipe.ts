import type { TouchLike } from '../../../../zuframework/utils/Tools';

const WIDTH = 20;
const TURNS = 40;

/** One finger that wipes to and fro across the place where it came down, forty turns long. */
export class SecretWipe {
  #bRightward = true;
  #turns = 0;
  #bDone = false;

  constructor(readonly done: () => void) {}

  feed({ name, location, startLocation }: TouchLike): void {
    if (name === 'began') {
      this.#bRightward = true;
      this.#turns = 0;
      this.#bDone = false;
    }
    if (name !== 'moved') return;
    const distance = location.x - startLocation.x;
    if (this.#bRightward ? distance < -WIDTH : distance > WIDTH) {
      this.#bRightward = !this.#bRightward;
      this.#turns++;
    }
    if (this.#turns < TURNS || this.#bDone) return;
    this.#bDone = true;
    this.done();
  }
}
