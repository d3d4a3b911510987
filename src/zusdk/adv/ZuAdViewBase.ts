import type { Touch, TouchPhase } from '#engine/input/touch';
import { Color, type Size } from '#engine/math';
import { HIGHEST_Z, Node } from '#engine/scene/Node';
import {
  addFillerSprite,
  addNode,
  addText,
  getNodeCanvas,
  registerTouchHandler,
} from '../modulechecker/nodes';

/** Place and size of an ad, in design pixels. */
export interface AdViewStyle extends Size {
  left: number;
  top: number;
}

/** Keeps the box when it returns true. */
export type AdViewCallback = () => unknown;

interface Box {
  name: string;
  style: AdViewStyle;
  /** How far its z-order lies below the highest one. */
  below: number;
  /** The place of its root on the canvas, and that of the box within the root. */
  root: { x: number; y: number };
  box: { x: number; y: number };
  color?: Color;
}

const CLOSE = 'X 关闭';
const FONT_SIZE = 25;
const PRESSED = 1.1;

/** A placeholder for an ad: a box that a tap removes. */
export class ZuAdViewBase {
  init(): void {}

  onAdvShow(): void {
    console.debug('ZuAdViewBase.onAdvShow');
  }
  onAdvClose(): void {
    console.debug('ZuAdViewBase.onAdvClose');
  }
  onAdvDestroy(): void {
    console.debug('ZuAdViewBase.onAdvDestroy');
  }
  onAdvClicked(): void {
    console.debug('ZuAdViewBase.onAdvClicked');
  }

  getCanvasSize(): Size {
    const { width, height } = this.getNodeCanvas() ?? { width: 0, height: 0 };
    return { width, height };
  }

  getNodeCanvas(): Node | null {
    return getNodeCanvas();
  }

  registerEngineTouchHandler(
    node?: Node | null,
    callback?: ((phase: TouchPhase, event: Touch) => void) | null,
    bMultiTouch = false,
    bSwallow = true,
    bCapture = false,
  ): void {
    if (node && callback) registerTouchHandler(node, callback, { bMultiTouch, bSwallow, bCapture });
  }

  isTouchEventClick(event: Touch): boolean {
    return event.isTap;
  }

  /** Returns its root; null before the first scene. */
  protected drawBox(
    { name, style, below, root: at, box: place, color }: Box,
    tapped: AdViewCallback,
  ): Node | null {
    const canvas = this.getNodeCanvas();
    if (!canvas) return null;
    const root = new Node(name);
    root.setContentSize(style.width, style.height);
    root.setPosition(at.x, at.y);
    canvas.addChild(root, HIGHEST_Z - below);
    const box = addNode(root, style, place.x, place.y, 'box');
    if (color) addFillerSprite(box, color);
    addText(addNode(box, style, 0, 0, 'label'), CLOSE, Color.WHITE, { fontSize: FONT_SIZE });
    this.registerEngineTouchHandler(box, (phase, event) => {
      if (phase !== 'moved') box.scale = phase === 'began' ? PRESSED : 1;
      if (this.isTouchEventClick(event) && tapped() !== true) root.destroy();
    });
    return root;
  }
}
