import { onPhase } from '../loop';
import type { Point } from '../math';
import { guard } from '../report';
import type { Node } from '../scene/Node';
import { view } from '../scene/view';
import { clock } from '../time/clock';
import { blocks, canHear, isAbove, keeps, nodeAt, wayDown, wayUp } from './hit';
import { enqueue, enqueueMove } from './queue';
import { Untouchable } from './TouchBlocker';

/** What listeners that follow a whole touch call each of its events. */
const PHASES = {
  'touch-start': 'began',
  'touch-move': 'moved',
  'touch-end': 'ended',
  'touch-cancel': 'cancelled',
} as const;

export type TouchType = keyof typeof PHASES;
export type TouchPhase = (typeof PHASES)[TouchType];

export const TOUCH_TYPES = Object.keys(PHASES) as TouchType[];

/** A finger that has moved further is a drag. */
const TAP_DISTANCE = 20;

/** The second of two quick taps comes so many milliseconds after the first, at most, and so far beside it. */
const SECOND_TAP = 300;
const SAME_PLACE = 60;

const distance = (a: Point, b: Point): number => Math.hypot(a.x - b.x, a.y - b.y);
const isDrag = (start: Point, end: Point): boolean => distance(start, end) > TAP_DISTANCE;

/** A touch event. Every event is a new object, which may be kept. Points are in canvas coordinates. */
export class Touch {
  /** The node whose listeners are being called. */
  currentTarget: Node;
  /** The device has taken the finger away, mostly for a gesture of its own: the player has not let go. */
  isLost = false;
  /** Another tap has changed meanwhile what lies there, or may have: no picture has shown it yet. */
  isLate = false;
  #stopped = false;

  constructor(
    readonly type: TouchType,
    /** 0 for the first finger and for the mouse. */
    readonly id: number,
    readonly location: Point,
    readonly startLocation: Point,
    /** Movement since the last event. */
    readonly delta: Point,
    /** The node that took the touch. */
    public target: Node,
  ) {
    this.currentTarget = target;
  }

  get name(): TouchPhase {
    return PHASES[this.type];
  }

  /** It has ended, close to where it began. */
  get isTap(): boolean {
    const { name, location, startLocation } = this;
    return (name === 'ended' || name === 'cancelled') && !isDrag(startLocation, location);
  }

  /** A tap by which the player means what she sees: not one that the device cut short, or that comes too late. */
  isClick(): boolean {
    return this.isTap && !this.isLost && !this.isLate;
  }

  /** Ancestors don't get this event; when it is a 'touch-start', they get nothing of the whole touch. */
  stopPropagation(): void {
    this.#stopped = true;
  }

  get isStopped(): boolean {
    return this.#stopped;
  }
}

/** A touch belongs to those who heard it begin, whatever opens above them meanwhile. */
interface Finger {
  id: number;
  start: Point;
  last: Point;
  target: Node;
  /** The nodes with a capture phase, from the scene's root down. None: the touch counts only once it is a drag. */
  ahead: Node[];
  /** The node that took the touch and the ancestors that hear it too. */
  way: Node[];
  /** A node that drags its content has taken it over. */
  taken: boolean;
}

const fingers = new Map<number, Finger>();
/** The last tap, and what lay there when it ended. */
let tapped: { id: number; point: Point; time: number; node: Node | null } | null = null;
/** What was tapped since the last picture: she can't have seen yet what that did. */
let unseen: Node | null = null;
onPhase('draw', () => (unseen = null));

const tell = (node: Node, channel: string, event: Touch): void => {
  event.currentTarget = node;
  guard(`${event.type} on ${node.name}`, () => node.emit(channel, event));
};

const isLate = ({ start, target }: Finger): boolean => {
  if (unseen && unseen !== target) return true;
  if (wayDown(target).some((node) => node.getComponent(Untouchable))) return true;
  const top = nodeAt(start);
  const last = top && wayUp(top).at(-1)!;
  return !!last && keeps(last) && isAbove(last, target);
};

const send = (finger: Finger, type: TouchType, point: Point): void => {
  const { id, start, last, target } = finger;
  const delta = { x: point.x - last.x, y: point.y - last.y };
  finger.last = { ...point };
  finger.ahead = finger.ahead.filter(canHear);
  finger.way = finger.way.filter(canHear);
  const event = new Touch(type, id, { ...point }, { ...start }, delta, target);
  event.isLost = type === 'touch-cancel';
  event.isLate = type === 'touch-end' && isLate(finger);
  for (const node of finger.ahead) {
    tell(node, `${type}:capture`, event);
    if (!event.isStopped) continue;
    if (type === 'touch-start') finger.way = [];
    return;
  }
  for (const node of [...finger.way]) {
    // a scroll view may have taken the touch from it, or it was destroyed by those before
    if (!finger.way.includes(node) || !canHear(node)) continue;
    tell(node, type, event);
    if (!event.isStopped) continue;
    if (type === 'touch-start') finger.way.length = finger.way.indexOf(node) + 1;
    return;
  }
};

const finish = (id: number, type: 'touch-end' | 'touch-cancel', point?: Point, time = 0): void => {
  const finger = fingers.get(id);
  if (!finger) return;
  fingers.delete(id);
  const { start, last, target, way } = finger;
  const end = point ?? last;
  // what a touch has made vanish already, such as a balloon, she has seen go
  const isTap =
    type === 'touch-end' && !isDrag(start, end) && way.length > 0 && canHear(target) && !blocks(target);
  if (isTap) tapped = { id, point: end, time, node: nodeAt(end) };
  send(finger, type, end);
  if (isTap) unseen = target;
};

/** Nobody has heard it begin, or only a blocker that has gone. */
const isUnheard = ({ ahead, way, target }: Finger): boolean =>
  !ahead.length || (!canHear(target) && !way.some(canHear));

/** The second of two quick taps is meant for what the first one has reached, not for what has come in its place. */
const isSecond = (id: number, point: Point, target: Node, time: number): boolean =>
  tapped?.id === id &&
  time - tapped.time < SECOND_TAP &&
  distance(point, tapped.point) <= SAME_PLACE &&
  target !== tapped.node &&
  nodeAt(tapped.point) !== tapped.node;

/** `sure`: she means what lies there, whatever she has seen. */
const begin = (id: number, point: Point, sure: boolean, time = 0): void => {
  const target = nodeAt(point);
  if (!target) return;
  const counts = sure || (nodeAt(point, true) === target && !isSecond(id, point, target, time));
  const finger: Finger = {
    id,
    start: point,
    last: point,
    target,
    ahead: counts ? wayDown(target) : [],
    way: counts ? wayUp(target) : [],
    taken: false,
  };
  fingers.set(id, finger);
  send(finger, 'touch-start', point);
};

/**
 * Touches as they come from the device, in canvas coordinates. `time`: when the finger moved, in milliseconds, as a busy
 * device tells it late.
 */
export const touchDown = (id: number, point: Point, time = clock.elapsed()): void =>
  enqueue(() => {
    // the device never told that the finger was lifted before
    finish(id, 'touch-cancel');
    // a gesture has found its button by itself
    if (view.shows(point)) begin(id, point, id < 0, time);
  }, `touch ${id}`);

export const touchMove = (id: number, point: Point): void =>
  enqueueMove(`touch ${id}`, point, (latest) => {
    const held = fingers.get(id);
    // it was no tap after all, so she drags what she sees now
    if (held && isDrag(held.start, latest) && isUnheard(held)) begin(id, held.start, true);
    const finger = fingers.get(id);
    if (finger) send(finger, 'touch-move', latest);
  });

export const touchUp = (id: number, point: Point, time = clock.elapsed()): void =>
  enqueue(() => finish(id, 'touch-end', point, time), `touch ${id}`);

export const touchCancel = (id: number): void => enqueue(() => finish(id, 'touch-cancel'), `touch ${id}`);

/** Cancels all touches. For when the page is hidden: it won't hear the fingers let go. */
export const loseTouches = (): void =>
  enqueue(() => {
    for (const id of fingers.keys()) finish(id, 'touch-cancel');
  });

/**
 * For a node that drags its content, such as a scroll view: those below it hear 'touch-cancel', it goes on hearing the
 * touch to the real end. False when another one was first.
 */
export const takeOver = (event: Touch, node: Node): boolean => {
  const finger = fingers.get(event.id);
  if (!finger?.way.includes(node)) return false;
  if (finger.taken) return finger.target === node;
  const { id, location, startLocation, target } = event;
  const lost = finger.way.splice(0, finger.way.indexOf(node));
  finger.taken = true;
  finger.target = node;
  const cancel = new Touch('touch-cancel', id, location, startLocation, { x: 0, y: 0 }, target);
  for (const below of lost) if (canHear(below)) tell(below, 'touch-cancel', cancel);
  return true;
};

/** For a capture listener of 'touch-start': the node takes the touch, and those below it hear nothing of it. */
export const claim = (event: Touch, node: Node): void => {
  const finger = fingers.get(event.id);
  if (!finger?.ahead.includes(node)) return;
  finger.ahead.length = finger.ahead.indexOf(node) + 1;
  finger.way = wayUp(node);
  finger.target = node;
  event.target = node;
};

export const clearTouches = (): void => {
  fingers.clear();
  tapped = null;
};
