/*
 * Moves the global 3D camera to suit a merge board and back again. Targets are counted from
 * `_originPos` and not from where the camera is, so changing boards adds up no offsets. Without a
 * camera or its origin nothing moves and `onDone` is not called.
 */
import { call, moveTo, parallel, rotate3DTo, sequence } from '#engine/action';
import type { Point3 } from '#engine/math';
import { Const, CPartType } from '#game/Const';
import type { StageCameraNode } from '#game/manager/core/director/stageCamera';
import { mgrDirector } from '#game/manager/core/mgrDirector';

const TAG = 47;
const TIME = 0.3;
/** The most that the camera goes down for the extra height of a tall screen. */
const MOST_SURPLUS = 50;

/** How far the camera moves to where the clothes of this board are best seen. */
export const mergeCameraOffset = (type?: CPartType): { y: number; z: number } => {
  const surplus = mgrDirector.getBottomSurplusHeight();
  const below = Math.min(surplus, MOST_SURPLUS);
  // The shoes have another base as soon as there is surplus: 0 gives -330, 20 gives -250, and 80
  // is capped at 50 and gives -280.
  if (type === CPartType.SHOE) return { y: surplus ? -230 - below : -330, z: 240 };
  if (type === CPartType.HAIR_DECO) return { y: -100, z: -60 };
  if (type === CPartType.HAND_DECO) return { y: -120, z: -50 };
  return { y: -160 - below, z: 0 };
};

const move = (camera: StageCameraNode, to: Point3, rotation: Point3, onDone?: () => void): void => {
  // A move still under way would pull against the new one. Its `onDone` is dropped with it.
  camera.stopActionByTag(TAG);
  // Already there, the camera calls `onDone` at once, before `move` returns.
  if (Math.abs(camera.y - to.y) <= 1 && Math.abs(camera.z - to.z) <= 1) {
    onDone?.();
    return;
  }
  camera.runAction(
    sequence(
      parallel(moveTo(TIME, to), rotate3DTo(TIME, rotation)),
      call(() => onDone?.()),
    ),
  ).tag = TAG;
};

export const moveCameraToBoard = (type?: CPartType, onDone?: () => void): void => {
  const camera: StageCameraNode | null = Const.globalCamera3D;
  if (!camera?._originPos) return;
  const { x, y, z } = camera._originPos;
  const offset = mergeCameraOffset(type);
  move(camera, { x, y: y + offset.y, z: z + offset.z }, { x: 0, y: 0, z: 0 }, onDone);
};

export const moveCameraHome = (rotation: Point3): void => {
  const camera: StageCameraNode | null = Const.globalCamera3D;
  // This ends all actions of the camera, not just the tagged move.
  camera?.stopAllActions();
  if (camera?._originPos) move(camera, camera._originPos, rotation);
};
