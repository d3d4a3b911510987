import { calculateRoadLineByPosX, type RoadPlan } from '#game/manager/smallgame/BoxRun';

export const LINES = [-2, -1, 0, 1, 2];

/** What lies side by side: boxes to take, or a wall with the heights of its columns. */
export interface RoadRow {
  z: number;
  bWall: boolean;
  at: (line: number) => number;
}

/** The rows of a road in the order in which she meets them. */
export const rowsOf = ({ boxes, walls }: RoadPlan): RoadRow[] => {
  const countIn = (xs: number[]) => (line: number) =>
    xs.filter((x) => calculateRoadLineByPosX(x) === line).length;
  const lying = [...new Set(boxes.map(({ z }) => z))].map((z) => ({
    z,
    bWall: false,
    at: countIn(boxes.filter((box) => box.z === z).map(({ x }) => x)),
  }));
  const standing = walls.map(({ z, stones }) => ({ z, bWall: true, at: countIn([...stones]) }));
  return [...lying, ...standing].sort((a, b) => b.z - a.z);
};

/** The lane for each row that leaves most boxes in the end, two lanes from the last one at most; null: no way leads there. */
export const findWay = (rows: RoadRow[]): number[] | null => {
  let ways = [{ line: 0, stack: 1, way: [] as number[] }];
  for (const row of rows) {
    const next = ways.flatMap(({ line, stack, way }) =>
      LINES.filter((to) => Math.abs(to - line) <= 2)
        .map((to) => ({ line: to, stack: stack + row.at(to) * (row.bWall ? -1 : 1), way: [...way, to] }))
        .filter((one) => one.stack > 0),
    );
    next.sort((a, b) => b.stack - a.stack);
    ways = LINES.flatMap((line) => next.find((one) => one.line === line) ?? []);
  }
  return ways.sort((a, b) => b.stack - a.stack)[0]?.way ?? null;
};
