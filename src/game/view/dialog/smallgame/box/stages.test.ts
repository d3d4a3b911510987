/*
 * Plays the box stages of the content table without a screen and checks that they can be won and
 * how hard they are. Before each test the engine starts afresh and the roads are read from their
 * prefabs into `stages`. One test steers along the way that `findWay` has computed; the other lets
 * a player driven by chance choose her lanes. Both go through the loop in `play`.
 */
import { readFileSync } from 'node:fs';
import { beforeEach, expect, test } from 'vitest';
import { findWay, LINES, type RoadRow, rowsOf } from '#harness/boxRoad';
import { serveContent } from '#harness/content';
import { advance, FRAME, startEngine } from '#harness/engine';
import '#engine/stage3d';
import { assets } from '#engine/assets/assets';
import type { PrefabNode } from '#engine/assets/types';
import { instantiate } from '#engine/scene/prefab';
import { chance } from '#engine/time/chance';
import { BOX_WH, BoxRun, type RoadPlan } from '#game/manager/smallgame/BoxRun';
import { readRoad } from './readRoad';
import type { StageNodes } from './stagePrefabMapping';

let stages: { id: number; fps: number; road: RoadPlan }[] = [];

const loadRoad = async (viewName: string): Promise<RoadPlan> => {
  let road: RoadPlan | null = null;
  assets.load(`view/${viewName}`, 'prefab', (_error, prefab) => {
    const nodes = [...instantiate(prefab as PrefabNode).descendants()];
    // Cuts the first three characters off the node names, since the keys of StageNodes lack them.
    // Where names repeat, the last node wins.
    road = readRoad(Object.fromEntries(nodes.map((node) => [node.name.slice(3), node])) as StageNodes);
  });
  while (!road) await advance(FRAME);
  return road;
};

beforeEach(async () => {
  startEngine();
  stages = [];
  serveContent();
  // The first two lines of the table hold no stage.
  const [, , ...rows] = readFileSync('content/cfg/game_box_stage_db.tsv', 'utf8').trim().split('\n');
  for (const row of rows) {
    const [id, viewName, fps] = row.split('\t');
    stages.push({ id: Number(id), fps: Number(fps), road: await loadRoad(viewName!) });
  }
});

/** Plays a road with a finger that moves by `speed` of its units a second at most. */
const play = (
  road: RoadPlan,
  fps: number,
  speed: number,
  choose: (row: RoadRow, i: number, run: BoxRun) => number,
) => {
  const run = new BoxRun(road, fps);
  const rows = rowsOf(road);
  let aim = 0;
  let chosen = -1;
  while (run.bWon === null) {
    // Rows lie at falling z. A wall is done with as soon as it is nearer than BOX_WH, so she may
    // already turn to the next row. Past the last row this is -1 and the aim stays.
    const i = rows.findIndex(({ z, bWall }) => z <= run.z - (bWall ? BOX_WH : 0));
    if (i > chosen) {
      chosen = i;
      aim = BOX_WH * choose(rows[i]!, i, run);
    }
    const way = speed * FRAME;
    run.steer(run.x + Math.min(way, Math.max(-way, aim - run.x)));
    run.run(FRAME);
  }
  return run;
};

/** She takes what is nearest, and misses the lane now and then. */
const clumsy = (row: RoadRow, run: BoxRun): number => {
  // A value of 1 two lanes away scores 10 - 2 = 8 and beats an empty lane right here with 0. For a
  // wall the sign turns, so the lowest spot wins.
  const worth = (line: number) => row.at(line) * (row.bWall ? -10 : 10) - Math.abs(line - run.line);
  const near = LINES.filter((line) => Math.abs(line - run.line) <= 2);
  const [best] = near.sort((a, b) => worth(b) - worth(a)) as [number];
  // One choice in ten goes a lane to one side; the clamp keeps it on the road.
  const slip = chance() < 0.1 ? Math.sign(chance() - 0.5) : 0;
  return Math.min(2, Math.max(-2, best + slip));
};

test('each stage can be won with a calm finger', () => {
  const outcomes = stages.map(({ id, fps, road }) => {
    const way = findWay(rowsOf(road))!;
    const { bWon, stack } = play(road, fps, 250, (_row, i) => way[i]!);
    return { id, bWon, bBoxesLeft: stack >= 4 };
  });
  expect(outcomes).toEqual([1, 2, 3, 4, 5, 6].map((id) => ({ id, bWon: true, bBoxesLeft: true })));
});

test('a clumsy player wins most of her first runs, and fewer from stage to stage', () => {
  const RUNS = 250;
  const won = stages.map(({ fps, road }) => {
    const runs = Array.from({ length: RUNS }, () => play(road, fps, 200, (row, _i, run) => clumsy(row, run)));
    return (100 * runs.filter(({ bWon }) => bWon).length) / RUNS;
  });
  expect(won[0]).toBeGreaterThan(85);
  // some stages are equally hard, but none is much easier than the one before
  for (const [i, share] of won.entries()) if (i) expect(share).toBeLessThan(won[i - 1]! + 8);
  expect(won[5]).toBeGreaterThan(30);
  expect(won[5]).toBeLessThan(60);
});
