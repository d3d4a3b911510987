/*
 * Resizes the window of a running game and checks that things end up where a fresh layout would
 * put them. The reference comes from a game started at the final size, from laying the buttons out
 * once more, or from the present place of the node itself.
 */
import { expect, test } from 'vitest';
import type { Node } from '#engine/scene/Node';
import { Const, CPartType } from '#game/Const';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { advance, dialogNamed, type GameSetup, openDialog, press, startGame, tap } from './harness/game';
import { BESIDE_BOARD } from './harness/mergeBoard';
import { until } from './harness/player';

type Window = Required<Pick<GameSetup, 'width' | 'height'>>;

const SMALL = { width: 576, height: 1024 };
const TALL = { width: 576, height: 1152 };
const WIDE = { width: 768, height: 1024 };

/**
 * Gives the numbers of the node's world box, rounded. A node without a name goes by the name of
 * its class, and the first match counts.
 */
const placeOf = (dialog: Node, name: string) => {
  const box = [...dialog.descendants()]
    .find((node) => (node.name || node.constructor.name) === name)!
    .worldBox();
  return Object.values(box).map(Math.round);
};

test.each<[string, part: string, Window, Window, context?: object]>([
  ['vHudDialog', 'CC_buttonPvp', SMALL, WIDE],
  ['vMergeDialog', 'CC_buttonBuy', SMALL, TALL],
  ['vMergeDialog', 'CC_buttonBuy', TALL, SMALL],
  // on a short screen this button stands beside her shoes
  ['vMergeDialog', 'CC_buttonHair', TALL, SMALL, { partType: CPartType.SHOE }],
  ['vStoryDialog', 'CC_nodeArrow', TALL, SMALL, { storyId: 11 }],
  ['vShopDialog', 'CC_nodePart', SMALL, TALL],
  ['vSmallGameRankDialog', 'ReuseList', SMALL, TALL],
  ['vSmallGameGourdDialog', 'CC_nodeTarget', SMALL, WIDE, { stageId: 2 }],
])(
  'in an open %s, %s finds its place when the window gets another size',
  async (name, part, before, after, context) => {
    const open = async (size: Window) => {
      const { host } = await startGame(size);
      const dialog = await openDialog(name, context);
      await advance(3);
      return { host, dialog };
    };
    // The game at the final size runs first, and only its numbers are kept; the next line starts
    // another game at the old size.
    const there = placeOf((await open(after)).dialog, part);
    const { host, dialog } = await open(before);
    host.resize(after.width, after.height);
    await advance(0.3);
    expect(placeOf(dialog, part)).toEqual(there);
  },
);

test.each([
  [SMALL, TALL],
  [TALL, SMALL],
  [TALL, WIDE],
])('behind the merge board the doors find their places, too', async (before, after) => {
  const { host } = await startGame(before);
  await advance(6);
  await press('CC_buttonSpeed');
  await advance(3);
  host.resize(after.width, after.height);
  await advance(3);
  // The height is read after the resize, since a place worked out for the old size could miss.
  await tap({ x: BESIDE_BOARD.x, y: mgrDirector.height - 44 });
  await advance(3);
  const hud = dialogNamed('vHudDialog');
  const places = () => hud.doors.map(({ name, slot }) => `${name} ${Math.round(slot.toWorld().y)}`);
  const now = places();
  // Laying the buttons out again must change nothing, which shows that the resize alone had
  // already put the doors right.
  hud.layoutButtons();
  await advance(0.5);
  expect(places()).toEqual(now);
});

test('icons that were won fly to where the title bar is now', async () => {
  const { host } = await startGame(TALL);
  const hud = await openDialog('vHudDialog');
  await advance(3);
  // One game goes through both sizes, from TALL to SMALL and from there to WIDE, so a target
  // remembered from an earlier size would show.
  for (const { width, height } of [SMALL, WIDE]) {
    host.resize(width, height);
    await advance(0.2);
    const gold = [...hud.descendants()].find((node) => node.name === 'CC_nodeGold')!;
    expect(mgrPlayer.getHudItemNodePos(Const.ITEM_ID_GOLD)).toEqual(gold.toWorld());
  }
});

test.each([
  [TALL, SMALL],
  [SMALL, TALL],
  [SMALL, WIDE],
])(
  'the doors find their places when the window gets another size while they slide in',
  async (before, after) => {
    // Lists the doors that have a place as texts such as 'name x y'; `of` decides whether the
    // numbers are relative to the parent or to the world.
    const places = (of: (slot: Node) => { x: number; y: number }) =>
      dialogNamed('vHudDialog')
        .doors.filter(({ door }) => door.place)
        .map(({ name, slot }) => {
          const { x, y } = of(slot);
          return `${name} ${Math.round(x)} ${Math.round(y)}`;
        });
    const inColumn = () => places((slot) => slot.position);
    const onScreen = () => places((slot) => slot.toWorld());
    await startGame(after);
    await advance(6);
    const right = [inColumn(), onScreen()];
    // A new game for each moment lets the resize meet the slide at another point. The moments
    // count from when nodeHudUI first has some opacity, not from the opening of the dialog.
    for (const moment of [0.05, 0.5, 0.9, 1.15]) {
      const { host } = await startGame(before);
      await advance(6);
      mgrDirector.openDialog('vHudDialog', {}, true);
      await until(() => dialogNamed('vHudDialog').nodeHudUI?.opacity);
      await advance(moment);
      host.resize(after.width, after.height);
      await advance(0.15);
      // The places in the column must be right 0.15 seconds after the resize, while those on the
      // screen are read only after the slide has had time to end.
      const soon = inColumn();
      await advance(5);
      expect([soon, onScreen()], `after ${moment} seconds`).toEqual(right);
    }
  },
);
