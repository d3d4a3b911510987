import { isInReach } from '#engine/input/reach';
import type { Node } from '#engine/scene/Node';
import { seededChance } from '#engine/time/scripted';
import { type ItemId, mgrPlayer } from '#game/manager/core/mgrPlayer';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Device, Setup } from './engine';
import { advance, type GameSetup, press, startGame } from './game';
import { find, isShown, textOf } from './look';

const REWARDS = ['vGotCoinDialog', 'vGotItemDialog'];
/** The first one lies below the card, beside the video that is offered. */
const CLOSE = ['CC_buttonCloseExternal', 'CC_buttonClose'];

/** How many she has of an item. */
export const owned = (itemId: ItemId): number => mgrPlayer.getItemAmount(itemId);

/** Whether there is a screen of that name, hidden or not. */
export const isOpen = (name: string): boolean => !!find(name);

/** Whether a button has the red dot at its corner. */
export const hasDot = (button: string): boolean =>
  !!(find(button) as Node & { __sprite_badge?: Node | null }).__sprite_badge;

/** Lets time pass until that is true; fails after `limit` seconds. */
export const until = async (isSo: () => unknown, limit = 90): Promise<void> => {
  for (let seconds = 0; !isSo(); seconds += 0.1) {
    if (seconds > limit) throw new Error(`it never came: ${isSo}`);
    await advance(0.1);
  }
};

/** Closes the rewards that come, one after another and without a video; gives the amounts on them. */
export const seeRewards = async (): Promise<string[]> => {
  const seen: string[] = [];
  await advance(1);
  for (let card = REWARDS.find(isShown); card; card = REWARDS.find(isShown)) {
    seen.push(textOf(`${card}/CC_labelAmount`));
    const button = find(CLOSE.map((name) => `${card}/${name}`).find(isShown)!)!;
    await until(() => isInReach(button));
    await press(button);
    await advance(1);
  }
  return seen;
};

/** A click for handlers of buttons that no finger can reach just now. */
export const CLICK = { isClick: () => true } as TouchLike;

/** Random choices, the same ones again for the same seed. */
export const randomChoices = (seed: number) => {
  const chance = seededChance(seed);
  const pick = <T>(list: readonly T[]): T => list[Math.floor(chance() * list.length)]!;
  return { chance, pick };
};

/** Under this key the device stores the save. */
export const SAVE = 'record_proj47';

/** What a page leaves on the device when it is killed now: `startGame(leftBy(device))`. */
export const leftBy = ({ storage, durable, clock }: Device): Setup => ({
  storage: Object.fromEntries(storage.texts),
  durable: Object.fromEntries(durable.texts),
  time: new Date(clock.now()),
});

/** The player reloads the page. */
export const startAgain = (device: Device, setup: GameSetup = {}): Promise<Device> => {
  device.host.hide();
  return startGame({ ...leftBy(device), ...setup });
};
