import { assets } from '../assets/assets';
import { host, setHost } from '../host/host';
import { clock } from '../time/clock';
import { endGame, onReset } from './reset';
import { followScreen } from './start';

type Start = () => Promise<void>;

// as they were before anybody watched them
const { load, loadDir, loadList } = assets;

let start: Start | null = null;
let isAsked = false;

/** Says how the program starts: from its first script to the first screen. */
export const onRestart = (next: Start): void => {
  start = next;
};

const restartNow = async (again: Start): Promise<void> => {
  // as when the page goes: what is not saved yet is saved now
  host.events.emit('hide');
  host.events.emit('show');
  endGame();
  clock.clearAll();
  Object.assign(assets, { load, loadDir, loadList });
  host.events.clear();
  // sounds follow each host once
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
