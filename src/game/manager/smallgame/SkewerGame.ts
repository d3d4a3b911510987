import type { Point } from '#engine/math';
import { Tools } from '#zuframework/utils/Tools';
import type { Row } from '../core/mgrCfg';

export const SUGER_ITEM_SIZE = { width: 81, height: 81 };
const SUGERS_PER_LINE = 8;
const DEFAULT_TIME = 60;

/** `dirLine1` and `dirLine2`: 1 moves the row to the left. */
export type GourdStage = Row<'game_gourd_stage_db'>;

/** A fruit of a row. */
export interface Suger {
  /** From the row's own place. */
  x: number;
  active: boolean;
  /** It was hit, and flies to the skewer or vanishes. */
  isLeaving(): boolean;
  isBad(): boolean;
  /** Whether the shape with these corners, in world coordinates, touches it. */
  isHited(points: readonly Point[]): boolean;
  /** Shows itself again, as another fruit. */
  comeBack(sugerId: number): void;
}

/** What the screen shows and plays. */
export interface SkewerEvents<S> {
  onBad?(suger: S): void;
  /** It is on the skewer from now on. */
  onTaken?(suger: S, line: SugerLine<S & Suger>): void;
}

/** The nodes that the game moves, and where they may go. */
export interface SkewerPlaces {
  lines: readonly [{ x: number }, { x: number }];
  fire: { y: number };
  /** The height at which the skewer turns back. */
  fireEnd: number;
  /** The corners of its tip, in world coordinates. */
  tip(): readonly Point[];
  /** The x of a row's parent, from the left edge of what can be seen. */
  left: number;
  /** Of what can be seen. */
  width: number;
}

export interface SugerLine<S extends Suger> {
  readonly place: { x: number };
  readonly direction: number;
  readonly fps: number;
  readonly gap: number;
  /** In the order in which they leave the screen. */
  readonly sugers: S[];
}

export const randomSugerId = (ratios: GourdStage['ratios']): number => {
  const mix = ratios ?? [];
  let draw = Tools.random() * mix.reduce((sum, [, weight]) => sum + weight, 0);
  for (const [sugerId, weight] of mix) {
    if (draw <= weight) return sugerId;
    draw -= weight;
  }
  return 0;
};

/** The rules of the fruit skewers. */
export class SkewerGame<S extends Suger> {
  readonly lines: readonly SugerLine<S>[];
  readonly totalTime: number;
  leftTime: number;
  firGotCompletedCount = 0;
  /** Fruits on the skewer. */
  held = 0;
  bFlying = false;
  #bReturning = false;
  readonly #fireHome: number;
  /** Rows that have lost a fruit to this shot: a shot takes one of each. */
  readonly #served = new Set<SugerLine<S>>();

  constructor(
    readonly stage: GourdStage,
    readonly places: SkewerPlaces,
    create: (sugerId: number, lineIndex: number) => S,
    readonly events: SkewerEvents<S> = {},
  ) {
    this.totalTime = this.leftTime = stage.time || DEFAULT_TIME;
    this.#fireHome = places.fire.y;
    this.lines = places.lines.map((place, i) => {
      const [way, fps, gap] =
        i === 0
          ? [stage.dirLine1, stage.fpsLine1, stage.gapLine1]
          : [stage.dirLine2, stage.fpsLine2, stage.gapLine2];
      const direction = way || 1;
      if (direction !== 1) place.x = -place.x;
      const first = Tools.random(100);
      const sugers = Array.from({ length: SUGERS_PER_LINE }, (_, n) => {
        const suger = create(randomSugerId(stage.ratios), i + 1);
        suger.x = first + n * gap * direction;
        return suger;
      });
      return { place, direction, fps, gap, sugers };
    });
  }

  /** Share of the skewers that are done. */
  get progress(): number {
    return this.firGotCompletedCount / (this.stage.targetCount || 1);
  }
  get bWon(): boolean {
    return this.firGotCompletedCount >= this.stage.targetCount;
  }
  get bFull(): boolean {
    return this.held >= this.stage.maxSugerCount;
  }

  shoot(): void {
    this.bFlying = true;
  }

  /** true when a full skewer has come back. */
  move(seconds: number): boolean {
    this.tryMoveSugerLines(seconds);
    const bBack = this.#moveFire(seconds);
    this.sugerBorderHandler();
    return bBack && this.bFull;
  }

  /** The next skewer is empty. */
  complete(): void {
    this.firGotCompletedCount++;
    this.held = 0;
  }

  tryMoveSugerLines(seconds: number): void {
    for (const { place, fps, direction } of this.lines) place.x -= seconds * fps * direction;
  }

  /** true when it has come back. */
  #moveFire(seconds: number): boolean {
    if (!this.bFlying) return false;
    const { fire } = this.places;
    if (!this.#bReturning) {
      this.tryFireGo(seconds);
      return false;
    }
    fire.y -= seconds * this.stage.fpsFire;
    if (fire.y > this.#fireHome) return false;
    fire.y = this.#fireHome;
    this.#served.clear();
    this.bFlying = this.#bReturning = false;
    return true;
  }

  tryFireGo(seconds: number): void {
    const { fire, fireEnd, tip } = this.places;
    fire.y += seconds * this.stage.fpsFire;
    if (fire.y > fireEnd) {
      this.#bReturning = true;
      return;
    }
    if (this.bFull) return;
    const corners = tip();
    for (const line of this.lines) {
      const suger = line.sugers.find((one) => one.active && !one.isLeaving() && one.isHited(corners));
      if (!suger) continue;
      if (!this.#served.has(line)) this.#hit(suger, line);
      return;
    }
  }

  #hit(suger: S, line: SugerLine<S>): void {
    if (suger.isBad()) {
      this.events.onBad?.(suger);
      return;
    }
    this.#served.add(line);
    this.held++;
    this.events.onTaken?.(suger, line);
  }

  /** What has left the screen comes in again at the other end. */
  sugerBorderHandler(): void {
    const { left, width } = this.places;
    const half = SUGER_ITEM_SIZE.width / 2;
    for (const { place, direction, gap, sugers } of this.lines) {
      const hasLeft = (x: number) => (direction === 1 ? x + half <= 0 : x - half >= width);
      const at = sugers.findIndex((one) => !one.isLeaving() && hasLeft(left + place.x + one.x));
      if (at < 0) continue;
      const [suger] = sugers.splice(at, 1) as [S];
      suger.x = sugers.at(-1)!.x + gap * direction;
      suger.comeBack(randomSugerId(this.stage.ratios));
      sugers.push(suger);
    }
  }
}
