import type { Node } from '#engine/scene/Node';
import type { vHudDialog } from '../vHudDialog';

/**
 * `left`: gifts and offers; `right`: what she comes back for each day; `leftLow` and `rightLow`: from the foot of the same
 * columns up, what is here for a season, and other ways to dress and play; `dock`: the ways to play; `box`: what she seldom
 * needs. What finds no room in its column stands in the box, too.
 */
export type DoorPlace = 'left' | 'leftLow' | 'right' | 'rightLow' | 'dock' | 'box';

interface Look {
  icon: `2d/sticker/${string}`;
  /** Three signs at most. */
  text: string;
  place: DoorPlace;
  /** Among its neighbours; those that say none come last. */
  order?: number;
}

interface Behaviour {
  open(hud: vHudDialog, button: Node): void;
  /** Once, when the main screen is built: for a button whose look changes. */
  bind?(hud: vHudDialog, button: Node): void;
  /** The button shows for the first time: for one that moves. */
  arrive?(button: Node): void;
  /** Always, unless it says so. */
  isShown?(button: Node): boolean;
  /** A red dot while something waits; with stars, unless `bQuiet`. */
  dot?(): boolean;
  bQuiet?: boolean;
}

/**
 * A button of the main screen. Its file in `doors/` bears the button's name: Sign.ts is `CC_buttonSign`. One without a look
 * has its button in the prefab.
 */
export type Door = Behaviour & (Look | { place?: undefined });

const files = import.meta.glob<{ default: Door }>('./doors/*.ts', { eager: true });

/** With the names of their buttons, in their order. */
export const allDoors = (): [name: string, door: Door][] =>
  Object.entries(files)
    .map(([path, { default: door }]): [string, Door] => [path.slice('./doors/'.length, -'.ts'.length), door])
    .sort(([, a], [, b]) => orderOf(a) - orderOf(b));

const LAST = 100;
const orderOf = (door: Door): number => (door.place && door.order) ?? LAST;
