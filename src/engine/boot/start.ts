import { assets } from '../assets/assets';
import { awaitTouch } from '../audio/output';
import { host } from '../host/host';
import { listenTo } from '../input/browser';
import { loseTouches } from '../input/touch';
import { onPhase, runFrame } from '../loop';
import { view } from '../scene/view';
import { clock, setClock } from '../time/clock';
import { ShiftedClock } from '../time/ShiftedClock';
import { travel } from '../time/travel';

// a callback may load more
onPhase('assets', () => {
  while (assets.deliver());
});

/** The canvas follows the size of the host's screen. When the page is hidden, touches end: no button stays pressed. */
export const followScreen = (): void => {
  view.setScreen(host.screen);
  host.events.on('resize', () => view.setScreen(host.screen), view);
  host.events.on('hide', loseTouches, view);
};

/**
 * Starts the engine in a page: input from the canvas element, and one frame for each that the browser shows (none while
 * the page is hidden). Returns a function that stops it.
 */
export const startInPage = (canvas: HTMLElement): (() => void) => {
  // a build for players has the true time only
  if (import.meta.env.DEV) {
    setClock(new ShiftedClock(clock, sessionStorage));
    window.__clock = travel;
  }
  followScreen();
  listenTo(canvas);
  awaitTouch();
  let last = performance.now();
  const frame = (now: number) => {
    request = requestAnimationFrame(frame);
    // the first timestamp may lie before the start of the loop
    runFrame(Math.max(0, now - last) / 1000);
    last = now;
  };
  let request = requestAnimationFrame(frame);
  return () => cancelAnimationFrame(request);
};
