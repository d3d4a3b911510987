import { Tools } from '#zuframework/utils/Tools';

/** Width of a lane, height of a box, and how far she reaches. */
export const BOX_WH = 40;
export const ROAD_LINE_COUNT = 5;

/** From the middle of the road to that of its last lane. */
const ROAD_HALF = (BOX_WH * (ROAD_LINE_COUNT - 1)) / 2;
/** Boxes this near to each other lie in one row, and only one of a row can be had. */
const ROW_DEPTH = 10;
/** Stones of one column may stand this far apart. */
const COLUMN_WIDTH = 2;

/** The lanes from left to right. */
export enum BoxRoadLine {
  left2 = -2,
  left1 = -1,
  default = 0,
  right1 = 1,
  right2 = 2,
}

/** On a border between two lanes the outer one counts. */
export const calculateRoadLineByPosX = (x: number): BoxRoadLine => {
  const away = Math.abs(x);
  const line = [2, 1].find((k) => Math.abs(away - k * BOX_WH) <= BOX_WH / 2) ?? 0;
  return x < 0 && line ? -line : line;
};

export interface RoadBox {
  x: number;
  z: number;
}

export interface RoadWall {
  x: number;
  z: number;
  /** The x of each stone, from the wall's own place. The stones of one column have about the same. */
  stones: readonly number[];
}

/** She runs towards smaller z. */
export interface RoadPlan<B extends RoadBox = RoadBox, W extends RoadWall = RoadWall> {
  x: number;
  start: number;
  end: number;
  boxes: readonly B[];
  walls: readonly W[];
}

/** What the screen shows and plays. */
export interface RunEvents<B, W> {
  onTaken?(boxes: B[]): void;
  /** The lowest boxes of her stack stay at the wall. */
  onLost?(wall: W, count: number): void;
  /** The wall lies behind her, and what is left of the stack comes down. */
  onPassed?(): void;
}

/** The rules of the box runner. */
export class BoxRun<B extends RoadBox = RoadBox, W extends RoadWall = RoadWall> {
  x: number;
  z: number;
  line: BoxRoadLine;
  /** Boxes under her. */
  stack = 1;
  /** null while she runs. */
  bWon: boolean | null = null;
  readonly #end: number;
  /** Those that she hasn't taken or met yet, the furthest first. */
  #boxes: B[];
  #walls: W[];
  readonly #wallCount: number;
  /** The wall that she is passing. Until it lies behind her, she meets nothing else. */
  #passing: W | null = null;

  constructor(
    { x, start, end, boxes, walls }: RoadPlan<B, W>,
    readonly speed: number,
    readonly events: RunEvents<B, W> = {},
  ) {
    this.x = x;
    this.z = start;
    this.line = calculateRoadLineByPosX(x);
    this.#end = end;
    this.#boxes = Tools.sortArrayByField(boxes, 'z');
    this.#walls = Tools.sortArrayByField(walls, 'z');
    this.#wallCount = walls.length;
  }

  /** Share of the walls that she has met. */
  get progress(): number {
    return (this.#wallCount - this.#walls.length) / (this.#wallCount || 1);
  }

  /** true when it brings her to another lane. */
  steer(x: number): boolean {
    this.x = Tools.clampf(x, -ROAD_HALF, ROAD_HALF);
    const line = calculateRoadLineByPosX(this.x);
    const bChanged = line !== this.line;
    this.line = line;
    return bChanged;
  }

  /** In steps that are too short to jump over anything. */
  run(seconds: number): void {
    const way = seconds * this.speed;
    const steps = Math.floor(way / BOX_WH) + 1;
    for (let i = 0; i < steps && this.bWon === null; i++) this.#step(way / steps);
  }

  #step(way: number): void {
    this.z -= way;
    if (this.z <= this.#end) this.bWon = true;
    else if (!this.#passing) {
      this.checkRewardBoxCollider();
      this.checkObstacleBoxCollider();
    } else if (this.#passing.z - this.z >= BOX_WH) {
      this.#passing = null;
      this.events.onPassed?.();
    }
  }

  checkRewardBoxCollider(): void {
    const taken = this.#boxes.filter(
      ({ x, z }) =>
        z <= this.z &&
        this.z - z < BOX_WH &&
        calculateRoadLineByPosX(x) === this.line &&
        Math.abs(this.x - x) < BOX_WH,
    );
    const [first] = taken;
    if (!first) return;
    this.stack += taken.length;
    this.#boxes = this.#boxes.filter((box) => !taken.includes(box) && Math.abs(box.z - first.z) > ROW_DEPTH);
    this.events.onTaken?.(taken);
  }

  checkObstacleBoxCollider(): void {
    for (const wall of this.#walls.filter(({ z }) => z <= this.z && this.z - z <= BOX_WH)) {
      this.#walls.splice(this.#walls.indexOf(wall), 1);
      const height = this.#columnBefore(wall);
      if (!height) return;
      if (height >= this.stack) {
        this.bWon = false;
        return;
      }
      this.stack -= height;
      this.#passing = wall;
      this.events.onLost?.(wall, height);
    }
  }

  /** The height of the column in her way; where her lane has several, the nearest one counts. */
  #columnBefore({ x, stones }: W): number {
    const away = (stone: number) => Math.abs(x + stone - this.x);
    const [nearest] = stones
      .filter((stone) => calculateRoadLineByPosX(stone) === this.line)
      .sort((a, b) => away(a) - away(b));
    if (nearest === undefined) return 0;
    return stones.filter((stone) => Math.abs(stone - nearest) <= COLUMN_WIDTH).length;
  }
}
