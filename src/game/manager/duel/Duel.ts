import type { CPartType } from '#game/Const';

/** Seconds to choose in a turn, and in one for which the player owns nothing. */
export const PER_TURN_TIME_WAIT_COUNT = 30;
export const PER_TURN_TIME_WAIT_COUNT_NO_PART = 10;

export interface Picks {
  enemy: number | null;
  player: number | null;
}

/**
 * The rules of a duel's turns: who has chosen what, the player's clock, and the end. Calls that may come late name the turn
 * that they are meant for, and are ignored in any other.
 */
export class Duel {
  /** The turn, from 0. */
  selectPartTypeIndex = 0;
  currTurnLeftTime = 100;
  /** The player's time stands still. */
  bPauseTiming = true;
  bPlayerSelected = false;
  bEnemySelected = false;
  selectedPartId: number | null = null;
  enemySelectedPartId: number | null = null;
  /** Both have chosen, and the parts are put on. */
  bBothDressEffecting = false;
  bGameOver = false;

  /** False once the player has chosen, or the time is up. */
  #bOpen = false;

  /** `onReveal` runs once in each turn. */
  constructor(
    readonly types: readonly CPartType[],
    private readonly onReveal: (picks: Picks) => void,
  ) {}

  get selectedPartType(): CPartType | undefined {
    return this.types[this.selectPartTypeIndex];
  }
  get turnsLeft(): number {
    return this.types.length - this.selectPartTypeIndex;
  }
  /** The player may choose a part now. */
  get isOpen(): boolean {
    return this.#bOpen && !this.bGameOver;
  }

  isTurn(turn: number): boolean {
    return !this.bGameOver && !this.bBothDressEffecting && turn === this.selectPartTypeIndex;
  }

  begin(seconds: number): void {
    this.currTurnLeftTime = seconds;
    this.bPauseTiming = false;
    this.bPlayerSelected = this.bEnemySelected = this.bBothDressEffecting = false;
    this.selectedPartId = this.enemySelectedPartId = null;
    this.#bOpen = true;
  }

  /** true when the time has just run out; a choice made before stands. */
  tick(seconds: number): boolean {
    if (this.bPauseTiming || this.bGameOver) return false;
    this.currTurnLeftTime = Math.max(0, this.currTurnLeftTime - seconds);
    if (this.currTurnLeftTime > 0) return false;
    this.bPauseTiming = true;
    this.#bOpen = false;
    return true;
  }

  /** Stops the player's clock. */
  hold(): void {
    this.bPauseTiming = true;
  }

  /** The player's one choice in this turn. It counts from `land` on: the part still has to fly to her. */
  choose(partId: number): boolean {
    if (!this.isOpen) return false;
    this.#bOpen = false;
    this.selectedPartId = partId;
    return true;
  }

  /** The player's part has reached her, or none was chosen in time. */
  land(turn: number): void {
    if (!this.isTurn(turn) || this.bPlayerSelected) return;
    this.bPlayerSelected = true;
    this.#tryReveal();
  }

  /** The time is up. If a part was chosen before, the turn waits for it to land. */
  miss(turn: number): void {
    if (this.selectedPartId === null) this.land(turn);
  }

  enemyChooses(turn: number, partId: number | null): void {
    if (!this.isTurn(turn) || this.bEnemySelected) return;
    this.bEnemySelected = true;
    this.enemySelectedPartId = partId;
    this.#tryReveal();
  }

  /** To the next turn; false when there is none. */
  advance(): boolean {
    if (this.bGameOver) return false;
    this.selectPartTypeIndex++;
    return this.turnsLeft > 0;
  }

  /** true the first time: a duel has one result, and none after the player has left. */
  end(): boolean {
    if (this.bGameOver) return false;
    this.bGameOver = true;
    this.bPauseTiming = true;
    return true;
  }

  #tryReveal(): void {
    if (!this.bPlayerSelected || !this.bEnemySelected) return;
    this.bBothDressEffecting = true;
    this.onReveal({ enemy: this.enemySelectedPartId, player: this.selectedPartId });
  }
}
