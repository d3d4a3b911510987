import type { Point3 } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import { Camera } from '#engine/stage3d/Camera';
import { Const } from '#game/Const';

const FOV = 60;

/** Remembers where the start has found it. */
export type StageCameraNode = Node & { _originPos?: Point3; _originFov?: number };

/** Takes the stage's camera out of the engine's hands, once. */
export const findStageCamera = (): void => {
  if (Const.globalCamera3D) return;
  const camera = Camera.all.find((one) => one.node.is3D);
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

/** Screens move the camera; the next one finds it where it was at the start. */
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
