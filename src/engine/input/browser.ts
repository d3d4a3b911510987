import type { Point } from '../math';
import { view } from '../scene/view';
import { keys } from './keys';
import { type MouseButton, mouseDown, mouseMove, mouseUp, mouseWheel } from './mouse';
import { deliverInput } from './queue';
import { touchCancel, touchDown, touchMove, touchUp } from './touch';

/** The bits of `PointerEvent.buttons`. */
const BUTTONS: [number, MouseButton][] = [
  [1, 'left'],
  [2, 'right'],
  [4, 'middle'],
];

/** Size of a wheel notch in each unit that browsers report: pixels, lines, pages. */
const NOTCH = [100, 3, 1];

const isField = (target: EventTarget | null): boolean =>
  target instanceof HTMLInputElement || target instanceof HTMLTextAreaElement;

/** Listens to fingers, mouse and keys on the canvas element. */
export const listenTo = (canvas: HTMLElement): void => {
  /** Pointer ids of the fingers that are down, by touch id; the mouse counts as a finger. */
  const ids: (number | undefined)[] = [];
  let pressed = 0;

  const place = (event: MouseEvent): Point => {
    const { left, top } = canvas.getBoundingClientRect();
    return view.toCanvas({ x: event.clientX - left, y: event.clientY - top });
  };

  const down = ({ pointerId, timeStamp }: PointerEvent, point: Point) => {
    const free = ids.indexOf(undefined);
    const id = free < 0 ? ids.length : free;
    ids[id] = pointerId;
    touchDown(id, point, timeStamp);
  };

  const up = (pointer: number, end: (id: number) => void) => {
    const id = ids.indexOf(pointer);
    if (id < 0) return;
    ids[id] = undefined;
    end(id);
    deliverInput();
  };

  const move = (pointer: number, point: Point) => {
    const id = ids.indexOf(pointer);
    if (id >= 0) touchMove(id, point);
  };

  /** Browsers report further mouse buttons as moves. */
  const mouse = (event: PointerEvent) => {
    const point = place(event);
    const { buttons, pointerId } = event;
    if (buttons === pressed) {
      mouseMove(point);
      move(pointerId, point);
    }
    for (const [bit, button] of BUTTONS) {
      if (!((buttons ^ pressed) & bit)) continue;
      const on = (buttons & bit) > 0;
      (on ? mouseDown : mouseUp)(button, point);
      if (button === 'left' && on) down(event, point);
      else if (button === 'left') up(pointerId, (id) => touchUp(id, point, event.timeStamp));
    }
    pressed = buttons;
  };

  const on = <K extends keyof HTMLElementEventMap>(type: K, fn: (event: HTMLElementEventMap[K]) => void) =>
    canvas.addEventListener(type, fn as EventListener, { passive: false });

  canvas.style.touchAction = 'none';
  on('pointerdown', (event) => {
    // the touch goes on outside the canvas
    canvas.setPointerCapture(event.pointerId);
    if (event.pointerType === 'mouse') mouse(event);
    else down(event, place(event));
  });
  on('pointermove', (event) => {
    if (event.pointerType === 'mouse') mouse(event);
    else move(event.pointerId, place(event));
  });
  on('pointerup', (event) => {
    if (event.pointerType === 'mouse') return mouse(event);
    // not at the start of the touch: closing the keyboard may move the page, and the touch would end beside its button
    (document.activeElement as HTMLElement | null)?.blur();
    up(event.pointerId, (id) => touchUp(id, place(event), event.timeStamp));
  });
  on('pointercancel', (event) => up(event.pointerId, touchCancel));
  on('contextmenu', (event) => event.preventDefault());
  // otherwise browsers show a magnifier and send mouse events for the touch; but then a text field has to be left by hand
  on('touchstart', (event) => event.preventDefault());
  on('wheel', (event) => {
    event.preventDefault();
    mouseWheel(-event.deltaY / NOTCH[event.deltaMode]!, place(event));
  });

  addEventListener('keydown', (event) => {
    if (!isField(event.target)) keys.down(event.keyCode);
  });
  addEventListener('keyup', (event) => {
    if (!isField(event.target)) keys.up(event.keyCode);
  });
};
