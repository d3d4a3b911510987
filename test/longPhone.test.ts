/*
 * Checks, on a screen taller than the canvas, that pictures and lists use the space outside the
 * canvas properly. `endsEarly` walks through the nodes of the running scene and names the wide
 * sprites whose edge falls in the strip between canvas and screen edge. The other tests compare
 * the world boxes of lists, cells and labels, in coordinates where y grows upwards and 0 is the
 * foot of the canvas.
 */
import { expect, test } from 'vitest';
import type { Node } from '#engine/scene/Node';
import { view } from '#engine/scene/view';
import { Sprite } from '#engine/ui/Sprite';
import { CPartType } from '#game/Const';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { TAB_PARTS } from '#game/view/dialog/shop/vMallDialog';
import { advance, dialogNamed, openDialog, openTestView, startGame } from './harness/game';

/** Pictures narrower than this are figures and buttons, not backgrounds. */
const BACKGROUND = 300;

/** Backgrounds that end between the canvas and the edge of the screen, so that something else shows there. */
const endsEarly = (): string[] => {
  // How far the screen goes on past the canvas at either end, in the units of the world boxes.
  const { top, bottom } = view.beyond;
  const { height } = mgrDirector;
  return [...mgrDirector.getRunningSceneCanvas().descendants()].flatMap((node) => {
    const sprite = node.getComponent(Sprite);
    if (!sprite?.enabledInScene) return [];
    const box = node.worldBox();
    // Both are measured from the canvas edge, negative meaning lower. With 50 units beyond the
    // bottom, a foot at 0 or -20 ends early, one at -50 reaches the edge, and one at 10 starts
    // inside the canvas and doesn't count. A sprite that lists the side in its own `beyond` is let
    // off.
    const [below, above] = [box.y, box.y + box.height - height];
    const isShort =
      (below <= 0 && below > -bottom && !sprite.beyond.includes('bottom')) ||
      (above >= 0 && above < top && !sprite.beyond.includes('top'));
    return isShort && box.width > BACKGROUND ? [`${node.parent?.name}/${node.name}`] : [];
  });
};

test.each<[string, seconds: number]>([
  ['vStoryDialog', 1],
  ['vStoryDialog', 5],
  ['vShopDialog', 1],
  ['vPkMirrorRoomDialog', 7],
])(
  'on a long phone all backgrounds of %s reach the edge of the screen, %i s after it opens',
  async (name, seconds) => {
    await startGame({ width: 390, height: 844 });
    // The story needs to be told which story and stage to show, so it can't go through the general
    // test view.
    await (name === 'vStoryDialog' ? openDialog(name, { storyId: 1, stageId: 1 }) : openTestView(name));
    await advance(seconds);
    // Without room below the canvas the check for the bottom could find nothing, and the next line
    // would prove little.
    expect(view.beyond.bottom).toBeGreaterThan(40);
    expect(endsEarly()).toEqual([]);
  },
);

test('on a long phone the clothes in the boutique go on to the edge of the screen, the last row stops above it', async () => {
  await startGame({ width: 390, height: 844 });
  await openDialog('vShopDialog', { focusPartType: CPartType.HAIR });
  await advance(2);
  const { reuseListNormal: list } = dialogNamed('vShopDialog');
  const foot = (node: Node) => Math.round(node.worldBox().y);
  expect(foot(list)).toBe(-Math.round(view.beyond.bottom));
  list.jumpToTail();
  // Measured after the jump to the tail: the list itself goes on below the canvas, but its lowest
  // cell must stop at 0 or higher.
  expect(Math.min(...list.cells.map(foot))).toBeGreaterThanOrEqual(0);
});

test('on a long phone the clothes in the mall leave the time of the next ones free', async () => {
  await startGame({ width: 390, height: 844 });
  await openDialog('vMallDialog', { focusTab: TAB_PARTS });
  await advance(1);
  const { labelRefreshTime, nodeListPart } = dialogNamed('vMallDialog');
  const { y, height } = nodeListPart.worldBox();
  expect(labelRefreshTime.node.worldBox().y).toBeGreaterThan(y + height);
});
