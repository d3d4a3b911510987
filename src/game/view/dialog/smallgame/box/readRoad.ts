/*
 * Turns the nodes of a stage into a plan of plain positions for the run. Each box and wall keeps
 * its node, so that whoever works with the plan can also move what is seen.
 */
import type { Node } from '#engine/scene/Node';
import type { RoadBox, RoadPlan, RoadWall } from '#game/manager/smallgame/BoxRun';
import type { StageNodes } from './stagePrefabMapping';

interface Shown {
  node: Node;
}
export type ShownBox = RoadBox & Shown;
export type ShownWall = RoadWall & Shown;

/**
 * Nodes switched off in the prefab don't count, neither as boxes or walls nor as stones.
 */
const activeIn = ({ children }: Node): Node[] => children.filter(({ active }) => active);

const initRewardBox = (boxes: Node): ShownBox[] =>
  activeIn(boxes).map((node) => ({ x: node.x, z: node.z, node }));

/**
 * The x of a stone is its own within the wall node; the x of the wall is not added.
 */
const initObstacleBox = (walls: Node): ShownWall[] =>
  activeIn(walls).map((node) => ({ x: node.x, z: node.z, stones: activeIn(node).map(({ x }) => x), node }));

/** Makes the plan for the rules from what stands on the track. */
export const readRoad = (stage: StageNodes): RoadPlan<ShownBox, ShownWall> => ({
  x: stage.nodePlayer.x,
  start: stage.nodePlayer.z,
  end: stage.nodeEndHolder.z,
  boxes: initRewardBox(stage.nodeRewardBoxs),
  walls: initObstacleBox(stage.nodeObstacleBoxs),
});
