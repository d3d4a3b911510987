/*
 * Plays the game with random taps, holds, drags, texts and screen sizes, and fails when nothing
 * can be tapped for too long or when something is left unsaved after a step. The choices come from
 * a seed, which is passed in with each case. Buttons touched least are preferred, so that the play
 * spreads over the screens instead of circling in one. The second group first opens one particular
 * door and plays on from there.
 */
import { expect, test } from 'vitest';
import { isInReach, reach } from '#engine/input/reach';
import type { Node } from '#engine/scene/Node';
import { view } from '#engine/scene/view';
import { world } from '#engine/scene/world';
import { EditBox } from '#engine/ui/EditBox';
import { Const } from '#game/Const';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { ScleableButton } from '#zuframework/component/ScleableButton';
import { ToggleButton } from '#zuframework/component/ToggleButton';
import { setAds } from './harness/ads';
import type { Device } from './harness/engine';
import { advance, drag, hold, press, startGame, tap, tapBoth } from './harness/game';
import { randomChoices } from './harness/player';
import { watchSave } from './harness/saved';

/** So many times in a row without anything to tap, and a player would give up. */
const PATIENCE = 60;
/**
 * Two design shapes and one that is narrower than 1 : 2.
 */
const SCREENS = [
  { width: 576, height: 1024 },
  { width: 768, height: 1024 },
  { width: 400, height: 1000 },
];
/**
 * 'constructor' is inherited by every plain object, so looking it up in a table finds something
 * that is not an entry.
 */
const CODES = ['你好小汐', 'constructor', ''];

const buttons = (): Node[] =>
  [ScleableButton, ToggleButton]
    .flatMap((Type) => world.scene!.getComponentsInChildren<ScleableButton | ToggleButton>(Type))
    .map(({ node }) => node);

/** The nodes between which the arrow of a guide slides. */
const slide = (): Node[] => {
  // Without a guide or its arrow the list is empty, and `play` then finds neither end and drags
  // nothing.
  const { guideView } = mgrGuide;
  return guideView?.viewArrow ? mgrGuide.getGuideNodes(guideView.row.nodeNames) : [];
};

/** Taps whatever is there, first what she has touched least; all cells of a list are one thing. */
const play = async (device: Device, seed: number, steps: number): Promise<void> => {
  const unsaved = watchSave(device);
  const { chance, pick } = randomChoices(seed);
  const anywhere = () => ({ x: chance() * view.width, y: chance() * view.height });
  const times = new Map<string, number>();
  // Digits are dropped, so 'cell3' and 'cell12' share one count.
  const kindOf = ({ name }: Node) => name.replace(/\d+/g, '');
  const timesOf = (node: Node) => times.get(kindOf(node)) ?? 0;
  /** A button that can be touched: any, or with `bNew` one that she has touched least. */
  const find = (bNew: boolean): Node | undefined => {
    // The random part breaks ties and the count decides the rest: an untouched kind at 0.9 comes
    // before one touched once at 1.1. Without `bNew` the order is purely random.
    const order = buttons()
      .map((node) => ({ node, place: chance() + (bNew ? timesOf(node) : 0) }))
      .sort((a, b) => a.place - b.place);
    // Reach is tested only now, in order, and the search stops at the first hit.
    return order.find(({ node }) => isInReach(node))?.node;
  };
  const tapped: string[] = [];
  for (let step = 0, idle = 0; step < steps; step++) {
    // A guide may wait for this very drag, so it is done before a button is looked for.
    const [from, to] = slide();
    if (from && to) await drag(from.toWorld(), to.toWorld());
    const node = find(chance() < 0.7);
    // Only steps in a row without a button count; one that is found sets the count back to 0.
    idle = node ? 0 : idle + 1;
    if (idle > PATIENCE) throw new Error(`no way on after ${tapped.slice(-9).join(', ')}`);
    for (const box of world.scene!.getComponentsInChildren(EditBox)) box.string = pick(CODES);
    // With a button there, 80 % of the steps touch it; the rest split evenly between a hold and a
    // drag at random points.
    if (node && chance() < 0.8) {
      times.set(kindOf(node), timesOf(node) + 1);
      tapped.push(node.name);
      // Worked out before the touch, because the button may be gone afterwards; the impatient
      // second tap then lands on whatever is there.
      const place = reach(node);
      const other = chance() < 0.2 ? find(false) : undefined;
      if (other) await tapBoth(place, other);
      else await hold(place, pick([0.02, 0.05, 0.7]));
      // she is impatient
      if (chance() < 0.2) await tap(place);
    } else if (chance() < 0.5) await hold(anywhere(), 0.05);
    else await drag(anywhere(), anywhere());
    if (chance() < 0.02) view.setScreen(pick(SCREENS));
    // The waits run from none at all to three seconds, so that the next touch also falls into
    // animations and loading.
    await advance(pick([0, 0.05, 0.3, 1, 3]));
    expect(unsaved(), `not saved after ${tapped.slice(-9).join(', ')}`).toEqual([]);
  }
};

// any error on the console fails these tests, too
test.each([1, 2])(
  'whatever a player taps, nothing breaks and there is always a way on (%i)',
  async (seed) => {
    // Only seed 2 plays with the guide, so both kinds of start are covered.
    const device = await startGame({ guide: seed === 2 });
    await play(device, seed, 300);
  },
);

test.each([
  ['Speed', 3],
  ['Shop', 4],
  ['Pvp', 5],
  ['PkMirror', 6],
  ['Concert', 7],
  ['Jigsaw', 8],
  ['Suit', 9],
  ['Collection', 10],
  ['CardLottery', 11],
  ['SuitCard', 12],
])('the same holds behind CC_button%s, for a player with a name, gold and diamonds', async (door, seed) => {
  const device = await startGame();
  setAds('moody');
  mgrPlayer.setName('小汐');
  // Plenty of both currencies, so that a lack of them does not close the ways behind the door.
  for (const itemId of [Const.ITEM_ID_GOLD, Const.ITEM_ID_RMB]) mgrPlayer.addItemAmount(itemId, 1e6);
  await advance(3);
  await press(`CC_button${door}`);
  await play(device, seed, 80);
});
