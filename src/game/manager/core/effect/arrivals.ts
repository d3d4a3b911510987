import { type Action, call, delay, ease, moveTo, scaleTo, sequence, type Tween } from '#engine/action';
import type { Point } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import { view } from '#engine/scene/view';
import { Widget } from '#engine/ui/Widget';

interface Entry {
  node: Node;
  dur?: number;
  delayTime?: number;
}

export interface MoveToEntry extends Entry {
  /** Where the node stands, when left out; the same for the end. */
  beginPos?: Point;
  endPos?: Point;
}

export interface ScaleToEntry extends Entry {
  beginScale?: number;
  endScale?: number;
}

interface Homing extends Node {
  _originPos?: Point;
}

const ELASTIC_PERIOD = 0.8;

/** `start` sets a node to its beginning and returns the way to its end. */
const playAll = <T extends Entry>(
  entries: readonly T[],
  wait: number,
  onDone: (() => void) | null | undefined,
  elastic: boolean,
  start: (entry: T) => Tween,
): void => {
  if (!entries.length) {
    onDone?.();
    return;
  }
  const time = ({ delayTime = 0, dur = 0 }: Entry): number => delayTime + dur;
  const last = entries.reduce((latest, entry) => (time(entry) >= time(latest) ? entry : latest));
  const { width, height } = view;
  // the window was resized on the way: what lies at an edge belongs elsewhere now
  const settle = (node: Node): void => {
    if (view.width !== width || view.height !== height) node.getComponent(Widget)?.updateAlignment();
  };
  for (const entry of entries) {
    const { node, delayTime = 0 } = entry;
    node.active = true;
    node.stopAllActions();
    const way = start(entry);
    if (elastic) way.easing(ease.elasticOut(ELASTIC_PERIOD));
    const steps: Action[] = [delay(wait + delayTime), way, call(settle)];
    if (entry === last) steps.push(call(() => onDone?.()));
    node.runAction(sequence(...steps));
  }
};

/** `onDone` comes once, after the last node has arrived. */
export const playMoveToActionArr = (
  entries: readonly MoveToEntry[],
  wait = 0,
  onDone?: (() => void) | null,
  elastic = true,
): void =>
  playAll(entries, wait, onDone, elastic, ({ node, beginPos, endPos, dur = 0 }) => {
    const end = endPos ?? { x: node.x, y: node.y };
    if (beginPos) node.setPosition(beginPos.x, beginPos.y);
    return moveTo(dur, end);
  });

export const playScaleToActionArr = (
  entries: readonly ScaleToEntry[],
  wait = 0,
  onDone?: (() => void) | null,
  elastic = true,
): void =>
  playAll(entries, wait, onDone, elastic, ({ node, beginScale, endScale, dur = 0 }) => {
    const end = endScale ?? node.scale;
    if (beginScale !== undefined) node.scale = beginScale;
    return scaleTo(dur, end);
  });

/** What waits beside the canvas must not be seen on the rest of the glass. */
const further = (way: number, before: number, after: number): number =>
  way && (way > 0 ? way + after : way - before);

/** The active nodes fly from (dx, dy) beside them to the places that they had when this was first called. */
export const playComebackTogetherAction = (
  nodes: readonly Node[],
  dx: number,
  dy: number,
  wait = 0,
  duration = 0.5,
  onDone?: (() => void) | null,
): void => {
  const entries: MoveToEntry[] = [];
  const { top, right, bottom, left } = view.beyond;
  const from = { x: further(dx, left, right), y: further(dy, bottom, top) };
  for (const node of nodes as readonly Homing[]) {
    node._originPos ??= { x: node.x, y: node.y };
    if (!node.active) continue;
    node.opacity = 255;
    const beginPos = { x: node.x + from.x, y: node.y + from.y };
    entries.push({ node, beginPos, endPos: node._originPos, delayTime: wait, dur: duration || 0.5 });
  }
  playMoveToActionArr(entries, 0, onDone);
};
