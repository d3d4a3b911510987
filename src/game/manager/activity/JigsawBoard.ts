export const BOARD_SLOTS = 16;
export const TRAY_SLOTS = 4;

/** Which piece lies in which slot: the board row by row, then the tray. 0 is an empty slot. */
export class JigsawBoard {
  readonly slots: number[] = Array(BOARD_SLOTS + TRAY_SLOTS).fill(0);

  /** `right`: the pieces of the board in their right order. */
  constructor(readonly right: readonly number[]) {}

  /** Either slot may be empty. */
  swap(a: number, b: number): void {
    const piece = this.slots[a]!;
    this.slots[a] = this.slots[b]!;
    this.slots[b] = piece;
  }

  fillTray(pieces: readonly number[]): void {
    for (const [i, piece] of pieces.entries()) this.slots[BOARD_SLOTS + i] = piece;
  }

  get isFull(): boolean {
    return this.slots.slice(0, BOARD_SLOTS).every((piece) => piece > 0);
  }

  /** The tray is empty and the board is not full: the next pieces are due. */
  get wantsDeal(): boolean {
    return !this.isFull && this.slots.slice(BOARD_SLOTS).every((piece) => !piece);
  }

  isWrong(slot: number): boolean {
    return this.slots[slot]! > 0 && this.slots[slot] !== this.right[slot];
  }

  get isSolved(): boolean {
    return this.right.every((piece, slot) => this.slots[slot] === piece);
  }
}
