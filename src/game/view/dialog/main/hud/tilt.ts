import { motion } from '#engine/input/motion';
import type { Point3 } from '#engine/math';
import { Const } from '#game/Const';
import { Tools } from '#zuframework/utils/Tools';

/** Degrees. */
const DEVICE_MOTION_ROT_LEFT_RIGHT = 4.5;
const DEVICE_MOTION_ROT_TOP_BOTTOM = 2.5;
/** How fast the camera follows: the share of the remaining way per second. */
const RATE = 11;

const within = (angle: number, most: number): number => Tools.clampf(angle, -most, most);

/** The angles of the camera for the way the device is held. */
export const tiltTarget = (): Point3 => ({
  x: within(motion.y * DEVICE_MOTION_ROT_TOP_BOTTOM, DEVICE_MOTION_ROT_TOP_BOTTOM),
  y: within(-motion.x * DEVICE_MOTION_ROT_LEFT_RIGHT, DEVICE_MOTION_ROT_LEFT_RIGHT),
  z: 0,
});

/** Moves the camera towards `tiltTarget`, once a frame. */
export const tiltCamera = (dt: number): void => {
  const camera = Const.globalCamera3D;
  if (!camera) return;
  const target = tiltTarget();
  // a long frame must not carry it past the target
  const share = Math.min(1, dt * RATE);
  const { x, y } = camera.eulerAngles;
  camera.eulerAngles = {
    x: within(x + (target.x - x) * share, DEVICE_MOTION_ROT_TOP_BOTTOM),
    y: within(y + (target.y - y) * share, DEVICE_MOTION_ROT_LEFT_RIGHT),
    z: 0,
  };
};
