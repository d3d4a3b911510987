import type { Point } from '../math';
import { guard } from '../report';
import type { Node } from '../scene/Node';
import { view } from '../scene/view';
import { blocks, canHear, isAbove, isBlocked, keeps, nodeAt, wayDown, wayUp } from './hit';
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

const isDrag = (start: Point, { x, y }: Point): boolean =>
  Math.hypot(x - start.x, y - start.y) > TAP_DISTANCE;

/** A touch event. Every event is a new object, which may be kept. Points are in canvas coordinates. */
export class Touch {
  /** The node whose listeners are being called. */
  currentTarget: Node;
  /** The device has taken the finger away, mostly for a gesture of its own: the player has not let go. */
  isLost = false;
  /**
   * Something that takes all touches has come over it meanwhile, as when another finger has opened a dialog; or it can't be
   * touched any more.
   */
  isCovered = false;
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

  /** A tap by which the player means what she sees: not one that the device cut short. */
  isClick(): boolean {
    return this.isTap && !this.isLost && !this.isCovered;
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
  /** The nodes with a capture phase, from the scene's root down. */
  ahead: Node[];
  /** The node that took the touch and the ancestors that hear it too. */
  way: Node[];
  /** A node that drags its content has taken it over. */
  taken: boolean;
  /** It came down on a `TouchBlocker`. */
  blocked: boolean;
}

const fingers = new Map<number, Finger>();
let lastLifted: Point = { x: 0, y: 0 };

/** Where a finger was lifted last. */
export const lastTouched = (): Point => lastLifted;

const tell = (node: Node, channel: string, event: Touch): void => {
  event.currentTarget = node;
  guard(`${event.type} on ${node.name}`, () => node.emit(channel, event));
};

const isCovered = ({ start, target }: Finger): boolean => {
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
  event.isCovered = type === 'touch-end' && isCovered(finger);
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

const finish = (id: number, type: 'touch-end' | 'touch-cancel', point?: Point): void => {
  const finger = fingers.get(id);
  if (!finger) return;
  fingers.delete(id);
  lastLifted = point ?? finger.last;
  send(finger, type, lastLifted);
};

const begin = (id: number, point: Point, drags = false): void => {
  const target = nodeAt(point, drags);
  if (!target) return;
  const finger: Finger = {
    id,
    start: point,
    last: point,
    target,
    ahead: wayDown(target),
    way: wayUp(target),
    taken: false,
    blocked: blocks(target),
  };
  fingers.set(id, finger);
  send(finger, 'touch-start', point);
};

/** Touches as they come from the device, in canvas coordinates. */
export const touchDown = (id: number, point: Point): void =>
  enqueue(() => {
    // the device never told that the finger was lifted before
    finish(id, 'touch-cancel');
    if (view.shows(point)) begin(id, point);
  }, `touch ${id}`);

export const touchMove = (id: number, point: Point): void =>
  enqueueMove(`touch ${id}`, point, (latest) => {
    const held = fingers.get(id);
    // it was no tap on what lay there, so she drags what she sees now
    if (held?.blocked && isDrag(held.start, latest) && !isBlocked(held.target, held.start))
      begin(id, held.start, true);
    const finger = fingers.get(id);
    if (finger) send(finger, 'touch-move', latest);
  });

export const touchUp = (id: number, point: Point): void =>
  enqueue(() => finish(id, 'touch-end', point), `touch ${id}`);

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

export const clearTouches = (): void => fingers.clear();
