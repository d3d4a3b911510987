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
  /** By default the node's present place; the same for `endPos`. */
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

interface Comeback {
  /** From where, beside its place. */
  dx?: number;
  dy?: number;
  wait?: number;
  /** 0.5 seconds, unless it is given. */
  time?: number;
  onDone?: () => void;
}

const ELASTIC_PERIOD = 0.8;

/** `start` puts a node where its movement begins, and returns that movement. */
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
  // if the window was resized meanwhile, nodes that are aligned to an edge belong elsewhere
  const realign = (node: Node): void => {
    if (view.width !== width || view.height !== height) node.getComponent(Widget)?.updateAlignment();
  };
  for (const entry of entries) {
    const { node, delayTime = 0 } = entry;
    node.active = true;
    node.stopAllActions();
    const movement = start(entry);
    if (elastic) movement.easing(ease.elasticOut(ELASTIC_PERIOD));
    const steps: Action[] = [delay(wait + delayTime), movement, call(realign)];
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

/** Nodes that wait beside the canvas must also be out of the part of the screen that is visible there. */
const outOfSight = (distance: number, before: number, after: number): number =>
  distance && (distance > 0 ? distance + after : distance - before);

/** The active nodes fly from (dx, dy) beside them to the places that they had when this was first called. */
export const playComebackTogetherAction = (
  nodes: readonly Node[],
  { dx = 0, dy = 0, wait = 0, time = 0, onDone }: Comeback,
): void => {
  const entries: MoveToEntry[] = [];
  const { top, right, bottom, left } = view.beyond;
  const from = { x: outOfSight(dx, left, right), y: outOfSight(dy, bottom, top) };
  for (const node of nodes as readonly Homing[]) {
    node._originPos ??= { x: node.x, y: node.y };
    if (!node.active) continue;
    node.opacity = 255;
    const beginPos = { x: node.x + from.x, y: node.y + from.y };
    entries.push({ node, beginPos, endPos: node._originPos, delayTime: wait, dur: time || 0.5 });
  }
  playMoveToActionArr(entries, 0, onDone);
};
