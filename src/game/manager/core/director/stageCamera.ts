import type { Point3 } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import { Camera } from '#engine/stage3d/Camera';
import { Const } from '#game/Const';

const FOV = 60;

/** The 3D stage's camera, with its place and field of view at the start. */
export type StageCameraNode = Node & { _originPos?: Point3; _originFov?: number };

/** Finds the stage's camera once. From then on the game moves it instead of the engine. */
export const findStageCamera = (): void => {
  if (Const.globalCamera3D) return;
  const camera = Camera.stage;
  if (!camera) return;
  const node: StageCameraNode = camera.node;
  Const.globalCamera3D = node;
  if (!node._originPos) {
    node._originPos = node.position;
    node._originFov = FOV;
  }
  camera.alignWithScreen = false;
  camera.fov = FOV;
};

/** Puts the camera back to its place at the start: screens move it. */
export const resetStageCamera = (): void => {
  const node = Const.globalCamera3D as StageCameraNode | null;
  if (!node?.isValid || !node._originPos) return;
  node.stopAllActions();
  node.position = node._originPos;
  node.angle = 0;
  node.eulerAngles = { x: 0, y: 0, z: 0 };
  const camera = node.getComponent(Camera);
  if (camera) camera.fov = node._originFov ?? FOV;
};
