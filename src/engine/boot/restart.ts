import { host, setHost } from '../host/host';
import { clock } from '../time/clock';
import { endGame, onReset } from './reset';
import { followScreen } from './start';

type Start = () => Promise<void>;

let start: Start | null = null;
let isAsked = false;

/** Tells `restart` how the program starts, from its first script to the first screen. */
export const onRestart = (next: Start): void => {
  start = next;
};

const restartNow = async (again: Start): Promise<void> => {
  // as if the page were closed, so that everybody saves what is not saved yet
  host.events.emit('hide');
  host.events.emit('show');
  endGame();
  clock.clearAll();
  host.events.clear();
  // the same device as a new object: sounds subscribe once to each host
  setHost(Object.create(host));
  followScreen();
  await again();
};

/**
 * Ends the game and starts it again in the same page, with the same save. It happens between two frames, so a button may
 * ask for it; nothing of the old game runs after that.
 */
export const restart = (): void => {
  const again = start;
  if (!again) throw new Error('nobody has said how the program starts');
  if (isAsked) return;
  isAsked = true;
  clock.setTimeout(() => {
    restartNow(again).catch((error) => console.error('restart:', error));
  }, 0);
};

onReset(() => {
  start = null;
  isAsked = false;
});
