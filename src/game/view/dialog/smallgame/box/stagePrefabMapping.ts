/*
 * Collects the nine named nodes of a box stage into one record keyed by name, so that the code
 * reading a road needs no view, just this record.
 */
import type { Node } from '#engine/scene/Node';
import type { vSmallGameBoxStage } from '#game/view/node/smallgame/vSmallGameBoxStage';

const NAMES = [
  'nodeEndHolder',
  'nodeKumo',
  'nodeObstacleBoxs',
  'nodePlayer',
  'nodePlayerBoxBase',
  'nodeRewardBoxs',
  'nodeRoad',
  'nodeSkybox',
  'nodeTrees',
] as const;

/** What the runner uses of a stage. */
export type StageNodes = Record<(typeof NAMES)[number], Node>;

export const stagePrefabMapping = (stage: vSmallGameBoxStage): StageNodes =>
  Object.fromEntries(NAMES.map((name) => [name, stage.getExportNodeByName(name)])) as StageNodes;
