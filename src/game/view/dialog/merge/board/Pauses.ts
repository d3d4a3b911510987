/** Something is paused as long as anybody holds it, and goes on when the last one has let go. */
export class Pauses {
  readonly #holds = new Set<object>();

  constructor(readonly onChange: (bPaused: boolean) => void = () => {}) {}

  get isPaused(): boolean {
    return this.#holds.size > 0;
  }

  /** Returns the function that lets go. */
  hold(): () => void {
    const hold = {};
    this.#holds.add(hold);
    if (this.#holds.size === 1) this.onChange(true);
    return () => {
      if (this.#holds.delete(hold) && !this.isPaused) this.onChange(false);
    };
  }
}
