import { assets } from '../assets/assets';
import { host } from '../host/host';
import { listenTo } from '../input/browser';
import { onPhase, runFrame } from '../loop';
import { view } from '../scene/view';

// an answer may ask for more
onPhase('assets', () => {
  while (assets.deliver());
});

/** The canvas follows the size of the host's screen. */
export const followScreen = (): void => {
  view.setScreen(host.screen);
  host.events.on('resize', () => view.setScreen(host.screen), view);
};

/**
 * Brings the engine to life in a page: input from the canvas element and a frame for each picture that the browser
 * shows. A hidden page rests. Returns what ends the frames.
 */
export const startInPage = (canvas: HTMLElement): (() => void) => {
  followScreen();
  listenTo(canvas);
  let last = performance.now();
  const frame = (now: number) => {
    request = requestAnimationFrame(frame);
    // the browser may date a frame back to before the loop began
    runFrame(Math.max(0, now - last) / 1000);
    last = now;
  };
  let request = requestAnimationFrame(frame);
  return () => cancelAnimationFrame(request);
};
