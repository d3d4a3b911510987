import { systemEvents } from '#engine/events';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import '../../src/boot';

declare global {
  interface Window {
    /** Tells the measurement what the player has earned. */
    earned(time: number): Promise<void>;
  }
}

const ITEM = 'bench_kills';
const PAUSE = 100;

const entered = new Promise<void>((done) =>
  systemEvents.on('MSG_DIALOG_OPEN', ({ viewName }) => {
    if (viewName === 'vHudDialog') done();
  }),
);

/** Plays on: every earning is worth its time. Answers what has come over from the last run. */
export const play = async (): Promise<number> => {
  await entered;
  const found = mgrPlayer.getItemAmount(ITEM);
  setInterval(() => {
    const now = Date.now();
    mgrPlayer._setItemAmount(ITEM, now);
    void window.earned(now);
  }, PAUSE);
  return found;
};
