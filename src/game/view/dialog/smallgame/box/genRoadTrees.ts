/*
 * Scatters up to ten plants and clouds along the road of a stage. It walks from the player towards
 * the end, which lies at a smaller z, picks a random kind and place at each step, and loads the
 * prefab. The nodes appear one by one as their prefabs arrive.
 */
import type { PrefabNode } from '#engine/assets/types';
import { instantiate } from '#engine/scene/prefab';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { Tools } from '#zuframework/utils/Tools';
import type { StageNodes } from './stagePrefabMapping';

export const TREE_KUMO_PREFAB_PATH_ARR = [
  { path: '3d/box/shu011', bTree: true },
  { path: '3d/box/shu021', bTree: true },
  { path: '3d/box/guanmu011', bTree: true },
  { path: '3d/box/guanmu021', bTree: true },
  { path: '3d/box/yun1', bTree: false },
];
/** The first two places beside the road get one of the first two kinds, which are tall trees. */
const TALL = 2;
const COUNT = 10;
const SPACING = 800;
/** On longer roads they stand further apart, so that they reach the end. */
const LONG_ROAD = 8000;
const BESIDE = -350;
const SCALE = 40;

const toEitherSide = (most: number): number => {
  const away = Tools.random(most);
  return Tools.random(100) > 50 ? -away : away;
};

/** Trees and clouds beside the track. */
export const genRoadTrees = ({ nodePlayer, nodeEndHolder, nodeTrees, nodeKumo }: StageNodes): void => {
  const length = Math.abs(nodePlayer.z - nodeEndHolder.z);
  // A road of 12000 gives steps of 1200, the last at 10800. One of 5000 keeps 800 and ends early,
  // after about seven places.
  const spacing = length > LONG_ROAD ? length / COUNT : SPACING;
  for (let n = 0; n < COUNT; n++) {
    const z = nodePlayer.z - n * spacing + toEitherSide(100);
    // Leaving the loop is right, as later places lie further on: a step is at least 800, while
    // chance shifts each place by no more than 100.
    if (z < nodeEndHolder.z) return;
    const last = n < TALL ? TALL : TREE_KUMO_PREFAB_PATH_ARR.length;
    const { path, bTree } = TREE_KUMO_PREFAB_PATH_ARR[Tools.random(0, last - 1)]!;
    // The shift is smaller than `BESIDE`, so x stays negative and everything stands on the same
    // side.
    const place = { x: toEitherSide(80) + BESIDE, y: 0, z };
    const turn = bTree ? Tools.random(360) : 0;
    // Place, turn and kind are fixed before loading, so the order of arrival doesn't matter. A
    // prefab that fails to load leaves a gap.
    const stand = (_error: unknown, prefab: PrefabNode | null) => {
      if (!prefab) return;
      const node = instantiate(prefab);
      node.isSpace = true;
      node.scale = SCALE;
      node.position = place;
      node.eulerAngles = { x: 0, y: turn, z: 0 };
      (bTree ? nodeTrees : nodeKumo).addChild(node);
      Tools.changeNodeTo3D(node);
    };
    mgrDirector.loadRes(path, 'prefab', stand, nodeTrees);
  }
};
