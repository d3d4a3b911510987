import type { Mouse, MouseButton } from '#engine/input/mouse';
import { Node } from '#engine/scene/Node';
import { mgrDebug } from '#game/manager/dev/mgrDebug';

export const MOUSE_EVENTS = ['mouse-down', 'mouse-up', 'mouse-move', 'mouse-wheel'];

const MIN_SCALE = 0.5;
const ZOOM = 0.5;
const FINE = 0.1;

/**
 * A work area for the mouse: the middle button moves it, the wheel zooms it around the pointer, the right button puts it
 * back. It hears the mouse within its content size, which its owner sets.
 */
export class DebugMouseControlNode extends Node {
  /** Which buttons are down. */
  readonly mousePressd: Partial<Record<MouseButton, boolean>> = {};

  constructor() {
    super('DebugMouseControlNode');
    for (const type of MOUSE_EVENTS) this.on(type, (event: Mouse) => this.#onMouse(event));
  }

  /** With the control key, steps are smaller. */
  get bPressedCtrl(): boolean {
    return mgrDebug.bPressedCtrl;
  }

  onCameraTranslation(dx: number, dy: number): void {
    const step = this.bPressedCtrl ? FINE : 1;
    this.setPosition(this.x + dx * step, this.y + dy * step);
  }

  /** `v` above 0 enlarges; the point stays under the pointer. */
  onCameraZoom(v: number, x: number, y: number): void {
    const pointer = { x, y };
    const held = this.toLocal(pointer);
    const by = Math.min(1, Math.max(-1, v)) * (this.bPressedCtrl ? FINE : 1);
    this.scale = Math.max(MIN_SCALE, this.scale + ZOOM * by);
    const from = this.parent!.toLocal(this.toWorld(held));
    const to = this.parent!.toLocal(pointer);
    this.setPosition(this.x + to.x - from.x, this.y + to.y - from.y);
  }

  backToStart(): void {
    this.setPosition(0, 0);
    this.scale = 1;
  }

  cleanup(): void {}

  #onMouse({ type, button, delta, wheel, location }: Mouse): void {
    console.log('DebugMouseControlNode', type, button ?? '');
    if (type === 'mouse-wheel') this.onCameraZoom(wheel, location.x, location.y);
    else if (type === 'mouse-move') {
      if (this.mousePressd.middle) this.onCameraTranslation(delta.x, delta.y);
    } else {
      this.mousePressd[button!] = type === 'mouse-down';
      if (type === 'mouse-up' && button === 'right') this.backToStart();
    }
  }
}
