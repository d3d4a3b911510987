import { Manager } from '#zuframework/manager/Manager';
import { playComebackTogetherAction, playMoveToActionArr, playScaleToActionArr } from './effect/arrivals';
import { flashLight } from './effect/flashLight';
import { flyHome, flyNodeOnCanvas, tryFlyGotItem } from './effect/flights';
import * as idle from './effect/idle';
import { rollLabelAmount, rollProgressBarPercent, wordForWordShow } from './effect/values';

/**
 * Ready-made animations for any node. Most of them stop the node's running actions first. They end when the node is
 * destroyed; those that repeat also end with `stopAllActions`.
 */
export class mgrEffect extends Manager {
  static override place = 21;

  // ---- at rest ----
  static floatNode = idle.floatNode;
  static stopFloatNode = idle.stopFloatNode;
  static isFloatingNode = idle.isFloatingNode;
  static shineNode = idle.shineNode;
  static stopShineNode = idle.stopShineNode;
  static easeUpFlutter = idle.easeUpFlutter;
  static easeUpDownFlutter = idle.easeUpDownFlutter;
  static easeLeftRightFlutter = idle.easeLeftRightFlutter;
  static roke = idle.roke;
  static scalePop = idle.scalePop;
  static rotateForever = idle.rotateForever;
  static scaleForever = idle.scaleForever;

  // ---- numbers and texts ----
  static rollLabelAmount = rollLabelAmount;
  static rollProgressBarPercent = rollProgressBarPercent;
  static wordForWordShow = wordForWordShow;

  // ---- several nodes arrive ----
  static playMoveToActionArr = playMoveToActionArr;
  static playScaleToActionArr = playScaleToActionArr;
  static playComebackTogetherAction = playComebackTogetherAction;

  // ---- flights ----
  static flyNodeOnCanvas = flyNodeOnCanvas;
  static tryFlyGotItem = tryFlyGotItem;
  static flyHome = flyHome;

  // ---- light ----
  static flashLight = flashLight;
}
