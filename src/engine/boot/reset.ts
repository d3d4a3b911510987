import { runner } from '../action/runner';
import { assets } from '../assets/assets';
import { setFetch } from '../assets/download';
import { systemEvents } from '../events';
import { setTransport } from '../http/http';
import { keys } from '../input/keys';
import { clearMouse } from '../input/mouse';
import { clearInput } from '../input/queue';
import { clearTouches } from '../input/touch';
import { doomed } from '../scene/teardown';
import { view } from '../scene/view';
import { world } from '../scene/world';
import { setChance } from '../time/chance';
import { setClock } from '../time/clock';

const hooks: (() => void)[] = [];

/** Registers what else must be reset before another game can start, such as static state of managers. */
export const onReset = (hook: () => void): void => void hooks.push(hook);

/** Ends the running game and removes all its traces. What it runs on stays: device, clock, network and files. */
export const endGame = (): void => {
  // screens tell when they close, and nobody may answer that by opening others
  systemEvents.clear();
  world.clear();
  for (const hook of hooks) hook();
  runner.clear();
  doomed.clear();
  clearInput();
  clearTouches();
  clearMouse();
  keys.clear();
  keys.silent = false;
  for (const events of [systemEvents, world.events, view.events]) events.clear();
  view.setDesign({ width: 576, height: 1024 }, { fitWidth: true, fitHeight: true });
};

/** As if the program had just started. The host and its storage are left to whoever starts the next game. */
export const resetEngine = (): void => {
  endGame();
  assets.reset();
  setFetch(null);
  setTransport(null);
  setClock(null);
  setChance(null);
};
