/*
 * Checks the rules of the box runner without a screen. The helpers build small roads that differ
 * from an empty one only in the parts a test names, and `runTo` moves the run on in short frames
 * until it is decided or reaches a place. The stack, the result and the events then show what she
 * met on the way.
 */
import { expect, test } from 'vitest';
import { BoxRun, calculateRoadLineByPosX, type RoadPlan } from './BoxRun';

const END = -2000;
const road = (parts: Partial<RoadPlan>): RoadPlan => ({
  x: 0,
  start: 0,
  end: END,
  boxes: [],
  walls: [],
  ...parts,
});
const row = (z: number, ...xs: number[]) => xs.map((x) => ({ x, z }));
/** `height` boxes high, by default in the middle lane. */
const wall = (z: number, height: number, x = 0) => ({
  x: 0,
  z,
  stones: Array.from({ length: height }, () => x),
});

const runTo = (run: BoxRun, z: number): BoxRun => {
  // A decided run no longer moves, so without the check of `bWon` this would never end.
  while (run.bWon === null && run.z > z) run.run(1 / 60);
  return run;
};

test.each([
  [0, 0],
  [19.9, 0],
  [20, 1],
  [-20, -1],
  [59.9, 1],
  [60, 2],
  [-60, -2],
  [80, 2],
])('at %f she is in lane %i', (x, line) => expect(calculateRoadLineByPosX(x)).toBe(line));

test('steering ends at the outer lanes', () => {
  const run = new BoxRun(road({}), 200);
  // The calls run in the order of the list: 15 is still in lane 0, and 100 is cut to 80.
  expect([run.steer(15), run.steer(100), run.x, run.line]).toEqual([false, true, 80, 2]);
  expect([run.steer(-500), run.x, run.line]).toEqual([true, -80, -2]);
});

// The stack starts at 1, so three boxes make 4. Boxes at -100 and -108 are only 8 apart and count
// as one row.
test.each<[string, Partial<RoadPlan>, number]>([
  ['one after the other', { boxes: [...row(-100, 0), ...row(-150, 0), ...row(-200, 0)] }, 4],
  ['one of a row', { boxes: [...row(-100, 0), ...row(-108, 0)] }, 2],
  ['none in other lanes', { boxes: row(-100, -80, -40, 40, 80) }, 1],
  ['none behind her', { boxes: row(30, 0) }, 1],
])('she takes boxes in her way: %s', (_, parts, stack) => {
  expect(runTo(new BoxRun(road(parts), 200), -400).stack).toBe(stack);
});

test('of a row of boxes she can take only one, also when she changes the lane', () => {
  // At -70 the box at -100 is already within her reach of 40 and taken, which removes its
  // neighbour too.
  const run = runTo(new BoxRun(road({ boxes: row(-100, 0, 40) }), 200), -70);
  run.steer(40);
  expect([run.stack, runTo(run, -200).stack]).toEqual([2, 2]);
});

// A wall that stops her takes nothing: in the last case 3 - 1 leaves 2, and the wall of 2 ends the
// run with 2.
test.each<[string, Partial<RoadPlan>, boolean, number]>([
  ['as high as the stack', { walls: [wall(-300, 1)] }, false, 1],
  ['one lower', { boxes: row(-100, 0), walls: [wall(-300, 1)] }, true, 1],
  ['in another lane', { walls: [wall(-300, 3, 40)] }, true, 1],
  ['several', { boxes: [...row(-100, 0), ...row(-150, 0)], walls: [wall(-300, 1), wall(-500, 2)] }, false, 2],
])('running against a wall: %s', (_, parts, bWon, stack) => {
  const run = runTo(new BoxRun(road(parts), 200), END);
  expect([run.bWon, run.stack]).toEqual([bWon, stack]);
});

test('while she passes a wall she meets nothing else; then the stack comes down', () => {
  const told: string[] = [];
  // The box at -320 lies in the stretch up to -340 where she still passes the first wall, so it is
  // missed. The second wall has no stones and only counts for the progress.
  const parts = { boxes: [...row(-100, 0), ...row(-320, 0)], walls: [wall(-300, 1), wall(-900, 0)] };
  const run: BoxRun = new BoxRun(road(parts), 200, {
    onTaken: (boxes) => told.push(`${boxes.length} taken`),
    onLost: (_wall, count) => told.push(`${count} lost, ${run.progress}`),
    onPassed: () => told.push(`passed ${run.z <= -340 && run.z > -345}`),
  });
  runTo(run, -800);
  expect(told).toEqual(['1 taken', '1 lost, 0.5', 'passed true']);
  expect([runTo(run, END).bWon, run.progress]).toEqual([true, 1]);
});

// At 3 s a single frame covers 2700, which `run` splits into 68 steps shorter than a box. The
// stack goes 3, 1, 2, and the second wall stops her.
test.each([1 / 60, 0.1, 0.5, 3])('a run ends the same way with frames of %f s', (seconds) => {
  const parts = {
    boxes: [...row(-100, 0), ...row(-180, 0), ...row(-700, 0)],
    walls: [wall(-300, 2), wall(-900, 2)],
  };
  const run = new BoxRun(road(parts), 900);
  for (let time = 0; time < 3; time += seconds) run.run(seconds);
  expect({ bWon: run.bWon, stack: run.stack, z: Math.round(run.z / 100) }).toEqual({
    bWon: false,
    stack: 2,
    z: -9,
  });
});
