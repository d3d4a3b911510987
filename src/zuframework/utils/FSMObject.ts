export interface FSMState {
  enter?: (() => void) | null;
  execute?: ((dt: number) => void) | null;
  leave?: (() => void) | null;
}

/** A small state machine, stepped once a frame. A chain of states that each set the next one runs in one step. */
export class FSMObject {
  #states = new Map<number, FSMState>([[-1, {}]]);
  #state = -1;
  #next: number | null = -1;

  registerState(
    id: number,
    enter?: FSMState['enter'],
    execute?: FSMState['execute'],
    leave?: FSMState['leave'],
  ): void {
    this.#states.set(id, { enter, execute, leave });
  }

  removeState(id: number): void {
    this.#states.set(id, {});
  }

  setNextState(id: number): void {
    this.#next = id;
  }

  getState(): number {
    return this.#state;
  }

  update(dt: number): void {
    if (this.#next !== null) {
      this.#states.get(this.#state)?.leave?.();
      this.#state = this.#next;
      this.#next = null;
      this.#states.get(this.#state)?.enter?.();
      // state 0 waits for the next frame, unlike all others
      if (this.#next) {
        this.update(dt);
        return;
      }
    }
    this.#states.get(this.#state)?.execute?.(dt);
  }

  destroy(): void {
    this.#states.clear();
    this.#next = null;
  }
}
