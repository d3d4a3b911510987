/*
 * Plays SkewerGame without a screen: plain objects stand for the nodes it moves, and FakeSuger for
 * its fruits, while the stages come from the real config table. The first tests lay fruits over
 * the skewer by hand and check single shots. The next two cover fruits coming in again and the
 * weighted draw. The last ones let simulated players finish whole games through playWith, and
 * compare their share of wins with limits, so a change to the stage table can fail them too.
 */
import { readFileSync } from 'node:fs';
import { beforeEach, expect, test } from 'vitest';
import type { Point } from '#engine/math';
import { shapesMeet } from '#engine/scene/colliders';
import { chance } from '#engine/time/chance';
import { FRAME, startEngine } from '#harness/engine';
import { type GourdStage, randomSugerId, SkewerGame, type Suger } from './SkewerGame';

const WIDTH = 576;
const MIDDLE = WIDTH / 2;
/** Heights on the screen: of the two rows of fruits, and of the tip of the resting skewer. */
const LINES_Y = [724, 580];
const TIP_Y = 416;
/**
 * Lifts the tip's centre from 416 to 750, past both rows at 580 and 724.
 */
const RISE = 334;
const FIRST_BAD = 11;

const rows = readFileSync('content/cfg/game_gourd_stage_db.tsv', 'utf8').trim().split('\n');
const columns = rows[1]!.split('\t');
/**
 * The tab after the id keeps stage 1 from matching stage 10. Field names stand in the second row
 * of the table, and each cell is parsed as JSON.
 */
const stageRow = (id: number): GourdStage => {
  const cells = rows.find((row) => row.startsWith(`${id}\t`))!.split('\t');
  return Object.fromEntries(columns.slice(0, 12).map((name, i) => [name, JSON.parse(cells[i]!)])) as never;
};

class FakeSuger implements Suger {
  x = 0;
  active = true;
  constructor(
    public sugerId: number,
    readonly line: { x: number },
    readonly y: number,
  ) {}
  /**
   * The same sum as in sugerBorderHandler: the parent's x, the row's and the fruit's own. The row
   * object is shared with the game, so the fruit moves along with it.
   */
  get at(): number {
    return MIDDLE + this.line.x + this.x;
  }
  /**
   * A hit fruit is left out of later hits by `active` alone, which `hide` clears at once.
   */
  isLeaving = () => false;
  isBad = () => this.sugerId >= FIRST_BAD;
  isHited = (points: readonly Point[]) => shapesMeet({ x: this.at, y: this.y, radius: 34 }, points);
  comeBack(sugerId: number): void {
    this.sugerId = sugerId;
    this.active = true;
  }
}

const newGame = (stage: GourdStage) => {
  // Puts the start of a row at the left edge of the screen. For a row that moves right the
  // constructor flips the sign, which gives the right edge, 576.
  const lines = [{ x: -MIDDLE }, { x: -MIDDLE }] as const;
  const fire = { y: 0 };
  // Reads `fire.y` at each call, so the corners rise with the skewer.
  const corner = (x: number, y: number) => ({ x: MIDDLE + x, y: TIP_Y + fire.y + y });
  const tip = () => [corner(-14, -24), corner(14, -24), corner(14, 24), corner(-14, 24)];
  const hide = (suger: FakeSuger) => {
    suger.active = false;
  };
  return new SkewerGame<FakeSuger>(
    stage,
    { lines, fire, fireEnd: RISE, tip, left: MIDDLE, width: WIDTH },
    (sugerId, line) => new FakeSuger(sugerId, lines[line - 1]!, LINES_Y[line - 1]!),
    { onBad: hide, onTaken: hide },
  );
};
type Game = ReturnType<typeof newGame>;

/**
 * Resting rows keep the fruits where `serve` has put them during the whole shot.
 */
const still = { fpsLine1: 0, fpsLine2: 0 };
/** Puts one fruit of a row over the skewer and the others far away. */
const serve = (game: Game, line: number, sugerIds: number[]): FakeSuger[] => {
  const { sugers, place } = game.lines[line]!;
  sugers.forEach((suger, i) => {
    // Taking away the row's own offset lands a fruit exactly on MIDDLE. The others are at least
    // 200 to the right, out of reach of a tip that is 28 wide.
    suger.x = i < sugerIds.length ? -place.x : -place.x + 200 + i;
    suger.sugerId = sugerIds[i] ?? 1;
  });
  return sugers.slice(0, sugerIds.length);
};
const shoot = (game: Game): boolean => {
  game.shoot();
  let bFull = false;
  // The last step ends the flight, and only that step can return true, so its result is the one to
  // keep.
  while (game.bFlying) bFull = game.move(FRAME);
  return bFull;
};

beforeEach(() => void startEngine());

test('a shot takes one fruit of each row, until the skewer is full', () => {
  const game = newGame({ ...stageRow(1), ...still });
  const told = [1, 2].map(() => {
    serve(game, 0, [1]);
    serve(game, 1, [2]);
    // The first shot has hidden the fruits it took; without this the second would find nothing
    // there.
    for (const { sugers } of game.lines) for (const suger of sugers) suger.active = true;
    return [shoot(game), game.held, game.lines.map(({ sugers }) => sugers[0]!.active)];
  });
  expect(told).toEqual([
    [false, 2, [false, false]],
    // the lower row is met first
    [true, 3, [true, false]],
  ]);
  game.complete();
  expect({ held: game.held, progress: game.progress, bWon: game.bWon }).toEqual({
    held: 0,
    progress: 1 / 3,
    bWon: false,
  });
});

test('a bad fruit vanishes, and the same shot can still take another one of its row', () => {
  const game = newGame({ ...stageRow(1), ...still });
  serve(game, 0, []);
  // All three lie on the same spot, so they are met in the order of the array. The bad one doesn't
  // mark the row as served, so a later step takes the good one; after that the row gives nothing
  // more.
  const [bad, good, second] = serve(game, 1, [11, 1, 2]);
  shoot(game);
  expect({ bad: bad!.active, good: good!.active, second: second!.active, held: game.held }).toEqual({
    bad: false,
    good: false,
    second: true,
    held: 1,
  });
});

test.each([1, -1])('fruits that leave the screen come in again as others, direction %i', (dirLine1) => {
  // With a single weight each fruit that comes back must be a 3, so the 11 set below shows whether
  // it was replaced.
  const game = newGame({ ...stageRow(1), dirLine1, ratios: [[3, 1]] });
  const [line] = game.lines;
  const first = line!.sugers.find(({ at }) => at > 0 && at < WIDTH)!;
  first.active = false;
  first.sugerId = 11;
  let seen = WIDTH;
  for (let time = 0; time < 60; time += FRAME) {
    game.move(FRAME);
    // after 10 s all eight fruits have gone round
    const shown = line!.sugers.filter(({ at }) => at > -100 && at < WIDTH + 100).length;
    if (time > 10) seen = Math.min(seen, shown);
  }
  expect({ active: first.active, sugerId: first.sugerId, sugers: line!.sugers.length }).toEqual({
    active: true,
    sugerId: 3,
    sugers: 8,
  });
  // the row never shows a hole
  expect(seen).toBeGreaterThanOrEqual(5);
  // A returning fruit is placed one gap behind the last and pushed to the end, so neighbours in
  // the array stay 120 apart, with the sign of the direction.
  const gaps = line!.sugers.slice(1).map((suger, i) => Math.round(suger.x - line!.sugers[i]!.x));
  expect(new Set(gaps)).toEqual(new Set([120 * dirLine1]));
});

test('the mix of fruits follows the weights of the stage', () => {
  const count = { 1: 0, 2: 0, 3: 0 };
  for (let i = 0; i < 3000; i++)
    count[
      randomSugerId([
        [1, 70],
        [2, 30],
        [3, 0],
      ]) as 1
    ]++;
  // 3000 draws divided by 300 give tenths: 70 of 100 is about 2100 draws, thus 7. Anything from
  // 1951 to 2249 passes.
  expect([Math.round(count[1] / 300), Math.round(count[2] / 300), count[3]]).toEqual([7, 3, 0]);
  expect(randomSugerId([])).toBe(0);
});

/** Plays until the end; `isReady` says whether she taps now, and is asked only while the skewer rests. */
const playWith = (stage: GourdStage, isReady: (game: Game) => boolean): boolean => {
  const game = newGame(stage);
  while (game.leftTime >= 0 && !game.bWon) {
    // The game doesn't count down by itself; whoever drives it does.
    game.leftTime -= FRAME;
    if (!game.bFlying && isReady(game)) game.shoot();
    // Without `complete` the skewer would stay full and take no more fruits.
    if (game.move(FRAME)) game.complete();
  }
  return game.bWon;
};

/** Looks up, then waits for the next good fruit of either row, and is up to `error` seconds too early or too late. */
const aims = (stage: GourdStage, error: number): boolean => {
  const LOOK = 0.5;
  let looking = LOOK;
  let late = 0;
  return playWith(stage, ({ lines }) => {
    // One error for each attempt, drawn at its first frame and kept until the tap.
    if (looking === LOOK) late = error * (2 * chance() - 1);
    looking -= FRAME;
    if (looking > 0) return false;
    const bComing = lines.some(({ fps, direction, sugers }, i) => {
      // How far the row travels while the tip climbs to it, 164 for the lower row and 308 for the
      // upper. A positive `late` shortens the lead, so the tap comes later.
      const way = fps * direction * ((LINES_Y[i]! - TIP_Y) / stage.fpsFire - late);
      // A fruit moves `fps * FRAME` per step, so a window of one step to each side can't be jumped
      // over.
      const isNear = ({ at }: FakeSuger) => Math.abs(at - way - MIDDLE) < fps * FRAME;
      return sugers.some((suger) => suger.active && !suger.isBad() && isNear(suger));
    });
    if (bComing) looking = LOOK;
    return bComing;
  });
};

/** Taps again and again, with pauses of `pause` seconds on average. */
const tapsBlindly = (stage: GourdStage, pause: number): boolean => {
  const draw = () => 2 * pause * chance();
  let wait = draw();
  // Asked only while the skewer rests, so the time of flight is not part of the pause.
  return playWith(stage, () => {
    wait -= FRAME;
    if (wait > 0) return false;
    wait = draw();
    return true;
  });
};

/**
 * With 60 games, 85 percent means 51 wins and 50 percent means 30.
 */
const percentWon = (play: () => boolean, games = 60): number =>
  (100 * Array.from({ length: games }, play).filter(Boolean).length) / games;

test.each([1, 2, 3, 4, 5, 6])('a player who aims wins stage %i, though she taps up to 0.3 s off', (id) => {
  expect(percentWon(() => aims(stageRow(id), 0.3))).toBeGreaterThanOrEqual(85);
});

test('blind tapping wins the first stage, but from the third stage on it no longer does', () => {
  const won = [1, 2, 3, 4, 5, 6].map((id) => percentWon(() => tapsBlindly(stageRow(id), 0.2)));
  expect(won[0]).toBeGreaterThanOrEqual(85);
  // Starts at stage 3; the result of stage 2 is left open.
  for (const share of won.slice(2)) expect(share).toBeLessThanOrEqual(50);
});
