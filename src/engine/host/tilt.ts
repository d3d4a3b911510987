import { type Point, RAD } from '../math';
import { view } from '../scene/view';
import { storage } from '../storage/storage';
import type { Host } from './host';

const GRAVITY = 9.81;
/** Under this the device keeps that she has said no. */
const REFUSED = 'motion_refused';

/** Asks the player; only Apple's browsers have it, and only inside a touch. */
type Ask = (() => Promise<'granted' | 'denied'>) | undefined;

const within = (n: number): number => Math.min(1, Math.max(-1, n));

/** Phones and tablets tell by their sensor, desktops by the pointer: 0 in the middle of the canvas, 1 at its edges. */
export const watchTilt = (
  system: Host['system'],
  tell: (down: Point) => void,
  page: Window & { DeviceMotionEvent?: unknown } = window,
): (() => void) => {
  // old browsers don't know listeners that end by a signal
  const heard = new Map<string, EventListener>();
  let isOver = false;
  const hear = <K extends keyof WindowEventMap>(type: K, fn: (event: WindowEventMap[K]) => void) => {
    if (isOver) return;
    heard.set(type, fn as EventListener);
    page.addEventListener(type, fn);
  };
  const off = () => {
    isOver = true;
    for (const [type, fn] of heard) page.removeEventListener(type, fn);
  };

  if (system !== 'iOS' && system !== 'Android') {
    hear('pointermove', ({ clientX, clientY }) => {
      const { x, y } = view.toCanvas({ x: clientX, y: clientY });
      tell({ x: within((x / view.width) * 2 - 1), y: within((y / view.height) * 2 - 1) });
    });
    return off;
  }

  // iPhones report the pull of gravity, Androids the force that holds the device against it
  const unit = system === 'iOS' ? GRAVITY : -GRAVITY;
  const sense = ({ accelerationIncludingGravity: felt }: DeviceMotionEvent) => {
    if (typeof felt?.x !== 'number' || typeof felt.y !== 'number') return;
    const angle = (page.screen.orientation?.angle ?? page.orientation ?? 0) * RAD;
    const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
    tell({ x: (felt.x * cos - felt.y * sin) / unit, y: (felt.x * sin + felt.y * cos) / unit });
  };
  const listen = () => hear('devicemotion', sense);

  const sensor = page.DeviceMotionEvent as { requestPermission?: Ask } | undefined;
  if (!sensor?.requestPermission) {
    listen();
    return off;
  }
  if (storage.get(REFUSED)) return off;
  const ask = async () => {
    try {
      const answer = await sensor.requestPermission!();
      page.removeEventListener('touchend', ask);
      if (answer === 'granted') listen();
      else storage.set(REFUSED, '1');
    } catch {
      // the browser did not accept this touch as a reason to ask; the next one tries again
    }
  };
  hear('touchend', ask);
  return off;
};
