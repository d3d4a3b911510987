import type { Node } from '#engine/scene/Node';
import type { vHudDialog } from '../vHudDialog';

/**
 * Where a door stands. `left`: gifts and offers; `right`: what a player comes back for every day; `leftLow`, at the foot of
 * the left column: what is there for a season; `rightLow`: other ways to dress and play; `dock`: the main ways to play;
 * `box`: what is seldom needed. Doors that find no room in their column go into the box, too.
 */
export type DoorPlace = 'left' | 'leftLow' | 'right' | 'rightLow' | 'dock' | 'box';

interface Look {
  icon: `2d/sticker/${string}`;
  /** At most three characters. */
  text: string;
  place: DoorPlace;
  /** The place among its neighbours. Doors without one come last. */
  order?: number;
}

interface Behaviour {
  open(hud: vHudDialog, button: Node): void;
  /** Runs once, when the main screen is built: for a button whose look changes. */
  bind?(hud: vHudDialog, button: Node): void;
  /** Runs when the button shows for the first time: for one that moves. */
  arrive?(button: Node): void;
  /** Without it the button always shows. */
  isShown?(): boolean;
  /** Runs each time the doors are laid out and this one shows: for a look that follows a state. */
  refresh?(button: Node): void;
  /** Whether something waits: the button gets a red dot. The first ones get stars, too, unless they are `bQuiet`. */
  dot?(): boolean;
  bQuiet?: boolean;
}

/**
 * A button of the main screen. It is called like its file in `doors/`: `CC_buttonSign` comes from Sign.ts. A door without a
 * look has its button in the prefab.
 */
export type Door = Behaviour & (Look | { place?: undefined });

const files = import.meta.glob<{ default: Door }>('./doors/*.ts', { eager: true });

/** All doors with the names of their buttons, sorted by `order`. */
export const allDoors = (): [name: string, door: Door][] =>
  Object.entries(files)
    .map(([path, { default: door }]): [string, Door] => [path.slice('./doors/'.length, -'.ts'.length), door])
    .sort(([, a], [, b]) => orderOf(a) - orderOf(b));

const LAST = 100;
const orderOf = (door: Door): number => (door.place && door.order) ?? LAST;
