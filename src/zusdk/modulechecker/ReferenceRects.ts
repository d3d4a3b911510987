import { Color, type Size } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import { view } from '#engine/scene/view';
import { ZuTimer } from '../utils/ZuTimer';
import { ZuTools } from '../utils/ZuTools';
import { addFillerSprite, addNode, addOnTop, addText, getNodeCanvas } from './nodes';
import type { IMCPanel } from './types';
import { Watcher } from './Watcher';

type Place = Parameters<IMCPanel['showReferenceRect']>;
type SizeAndAnchor = [width: number, height: number, anchorX?: number, anchorY?: number];

const RETRY = 0.1;
const SHADE = new Color(0, 0, 0, 127);

/** The canvas, widened or heightened to the shape of the device's screen. */
export const getCanvasOriginSize = (canvas: Size): Size => {
  const shape = canvas.width / canvas.height;
  const screenShape = view.screen.width / view.screen.height;
  if (screenShape < shape)
    return { width: canvas.width, height: Math.floor((canvas.height * shape) / screenShape) };
  return { width: Math.floor((canvas.width * screenShape) / shape), height: canvas.height };
};

/** On one axis, the part of a rectangle that lies on the canvas, measured from the rectangle's anchor. */
const visible = (
  at: number,
  anchor: number,
  length: number,
  canvasLength: number,
  canvasAnchor: number,
): [from: number, to: number] => {
  const [start, end] = [-anchor * length, (1 - anchor) * length];
  const edge = -canvasAnchor * canvasLength - at;
  const from = ZuTools.clampf(start, edge, edge + canvasLength);
  return [from, ZuTools.clampf(end, from, edge + canvasLength)];
};

/** Placeholders, by name, for what a host would draw over the game. They outlive a change of the scene. */
export class ReferenceRects {
  nodeReferenceRects = new Map<string, Node>();
  /** Rectangles that wait for a scene. A newer call for the same name replaces the older one. */
  #waiting = new Map<string, Place>();

  show(...place: Place): void {
    const [name] = place;
    this.hide(name);
    const canvas = getNodeCanvas();
    if (canvas) this.nodeReferenceRects.set(name, this.#draw(canvas, place));
    else this.#showLater(place);
  }

  showFromViewPoint(name: string, x: number, y: number, ...rest: SizeAndAnchor): void {
    const { width, height } = view.screen;
    this.show(name, x / width, 1 - y / height, ...rest);
  }

  hide(name: string): void {
    this.#waiting.delete(name);
    const node = this.nodeReferenceRects.get(name);
    this.nodeReferenceRects.delete(name);
    node?.destroy();
  }

  hideAll(): void {
    for (const name of [...this.nodeReferenceRects.keys(), ...this.#waiting.keys()]) this.hide(name);
  }

  #showLater(place: Place): void {
    const [name] = place;
    this.#waiting.set(name, place);
    ZuTimer.callLater(RETRY, () => {
      if (this.#waiting.get(name) === place) this.show(...place);
    });
  }

  #draw(canvas: Node, place: Place): Node {
    const [name, x, y, width, height, anchorX = 0.5, anchorY = 0.5] = place;
    const whole = getCanvasOriginSize(canvas);
    const node = addOnTop(canvas, { width, height }, name);
    node.setAnchorPoint(anchorX, anchorY);
    const point = canvas.toLocal({
      x: x * whole.width - (whole.width - canvas.width) / 2,
      y: y * whole.height - (whole.height - canvas.height) / 2,
    });
    node.setPosition(point.x, point.y);
    addFillerSprite(node, SHADE);
    // beside the canvas nothing is drawn: the name stands in the part that shows
    const [left, right] = visible(point.x, anchorX, width, canvas.width, canvas.anchorX);
    const [bottom, top] = visible(point.y, anchorY, height, canvas.height, canvas.anchorY);
    const size = { width: right - left, height: top - bottom };
    const label = addNode(node, size, (left + right) / 2, (bottom + top) / 2, 'text');
    addText(label, name, Color.WHITE, { fontSize: 18, overflow: 'none' });
    node.addComponent(Watcher).onGone = () => {
      if (this.nodeReferenceRects.get(name) !== node) return;
      console.debug('MCPanelCreator.showReferenceRect nodeRect被意外销毁，0.1秒后尝试重新创建提示');
      this.nodeReferenceRects.delete(name);
      this.#showLater(place);
    };
    return node;
  }
}
