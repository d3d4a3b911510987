import type { Point } from '../math';
import { guard } from '../report';
import type { Node } from '../scene/Node';
import { canHear, nodeAt, wayUp } from './hit';
import { enqueue, enqueueMove } from './queue';

export type MouseButton = 'left' | 'middle' | 'right';

/** Mouse events of nodes, in addition to touches: 'mouse-down', 'mouse-up', 'mouse-move' and 'mouse-wheel'. */
export class Mouse {
  #stopped = false;

  constructor(
    readonly type: string,
    /** null for moves and the wheel. */
    readonly button: MouseButton | null,
    readonly location: Point,
    /** Movement since the last event. */
    readonly delta: Point,
    /** Notches of the wheel; positive ones zoom in. */
    readonly wheel: number,
    readonly target: Node,
  ) {}

  stopPropagation(): void {
    this.#stopped = true;
  }

  get isStopped(): boolean {
    return this.#stopped;
  }
}

/** While a button is held all events go to the node that it was pressed on. */
const held = new Set<MouseButton>();
let holder: Node | null = null;
let last: Point | null = null;

const send = (type: string, point: Point, button: MouseButton | null = null, wheel = 0): void => {
  const delta = last ? { x: point.x - last.x, y: point.y - last.y } : { x: 0, y: 0 };
  last = { ...point };
  const target = held.size && holder ? holder : nodeAt(point);
  if (type === 'mouse-down' && !held.size) holder = target;
  if (!target) return;
  const event = new Mouse(type, button, { ...point }, delta, wheel, target);
  for (const node of wayUp(target)) {
    if (canHear(node)) guard(`${type} on ${node.name}`, () => node.emit(type, event));
    if (event.isStopped) return;
  }
};

export const mouseDown = (button: MouseButton, point: Point): void =>
  enqueue(() => {
    send('mouse-down', point, button);
    held.add(button);
  }, 'mouse');

export const mouseUp = (button: MouseButton, point: Point): void =>
  enqueue(() => {
    send('mouse-up', point, button);
    held.delete(button);
  }, 'mouse');

export const mouseMove = (point: Point): void =>
  enqueueMove('mouse', point, (latest) => send('mouse-move', latest));

export const mouseWheel = (notches: number, point: Point): void =>
  enqueue(() => send('mouse-wheel', point, null, notches), 'mouse');

export const clearMouse = (): void => {
  held.clear();
  holder = null;
  last = null;
};
