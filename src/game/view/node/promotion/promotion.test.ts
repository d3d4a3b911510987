/*
 * Checks the promotion views in a running game: the icon's four-second round, the strip's
 * scrolling and touch handling, its place beside dialogs, and the retries of remote pictures. The
 * tests for icon and strip replace the host's calls by spies and play the host's part themselves
 * by sending the answer message. Time moves on only through advance, so the waits below are
 * reckoned from the constants of the views.
 */
import { expect, test, vi } from 'vitest';
import { fetchFile, setFetch } from '#engine/assets/download';
import { nodesNamed, reach } from '#engine/input/reach';
import { TouchBlocker } from '#engine/input/TouchBlocker';
import { Node } from '#engine/scene/Node';
import { mgrCop } from '#game/manager/core/mgrCop';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { mgrTip } from '#game/manager/core/mgrTip';
import type { PromotedGame, PromotedGames } from '#game/manager/core/tip/promotion';
import { advance, expectErrors, isShown, openDialog, startGame, tap } from '#harness/game';
import { ScleableButton } from '#zuframework/component/ScleableButton';
import { GameStrip } from './GameStrip';
import { JumpIcon } from './JumpIcon';

/**
 * The high order puts the node above the other children of the canvas, so that taps reach what is
 * added to it.
 */
const place = (): Node => {
  const node = new Node('place');
  node.setPosition(0, 0);
  mgrDirector.getRunningSceneCanvas().addChild(node, 20000);
  return node;
};
/**
 * The first game has no url, which covers the empty picture; the others share one local picture.
 */
const games = (count: number) =>
  Array.from({ length: count }, (_, i) => ({ index: `game${i}`, url: i ? `2d/icon/gold` : '' }));
const answer = (type: PromotedGames['type'], jumpInfo: PromotedGame[]) =>
  mgrSdk.sendMsg('MSG_SDK_OPEN_JUMP_RESULT', { type, jumpInfo });
/**
 * Both host calls are replaced, so no question is answered unless a test does it, and a jump is
 * merely recorded.
 */
const start = async () => {
  await startGame();
  const ask = vi.spyOn(mgrSdk, 'openJump').mockReturnValue();
  const jump = vi.spyOn(mgrSdk, 'jumpOtherGame').mockReturnValue();
  return { ask, jump };
};

test('the icon asks for another game every four seconds, and leads to the one that it shows', async () => {
  const { ask, jump } = await start();
  mgrCop.setRemoteValue('b_jump_other_game', 1);
  mgrTip.addHudJumpGameNode(place());
  // the main screen has none of its own in this test
  mgrCop.setRemoteValue('b_jump_other_game', 0);
  await advance(0.1);
  const icon = nodesNamed('vHudJumpGameNode').find((node) => node instanceof JumpIcon) as JumpIcon;
  // Neither a list nor an empty answer of type 'single' may fill the icon.
  answer('list', games(1));
  answer('single', []);
  await advance(0.1);
  // nothing stands there on a host without games
  expect({ asked: ask.mock.calls.length, game: icon.gameIndex, button: isShown('CC_buttonJump') }).toEqual({
    asked: 1,
    game: '',
    button: false,
  });
  answer('single', games(2));
  await advance(0.6);
  await tap('CC_buttonJump');
  expect(jump.mock.calls).toEqual([['game0', 'single']]);
  // The waits add up to 0.1 + 0.1 + 0.6 + 7.4 = 8.2 s: enough for the question on loading and
  // those after 4 s and 8 s, but not for a fourth.
  await advance(7.4);
  expect(ask.mock.calls.map(([, type]) => type)).toEqual(['single', 'single', 'single']);
});

// The turning points are the number of games less the five in sight: index 5 for ten games, index
// 1 for six.
test.each([
  [10, [1, 2, 3, 4, 5, 4, 3, 2, 1, 0, 1]],
  [6, [1, 0, 1, 0]],
])('a strip of %i games scrolls to and fro until a finger holds it', async (count, way) => {
  const { ask, jump } = await start();
  // Until the remote value is set there is no strip at all.
  expect(mgrTip.addJumpOtherGameBannerItem(place())).toBe(null);
  mgrCop.setRemoteValue('b_jump_other_game3', 1);
  const strip = mgrTip.addJumpOtherGameBannerItem(place(), { x: 288, y: 700 }) as GameStrip;
  await advance(0.02);
  expect([ask.mock.calls.map(([, type]) => type), strip.nodeResource!.active]).toEqual([['list'], false]);
  answer('list', games(count));
  expect(strip.nodeResource!.active).toBe(true);
  // A second list must not replace the first.
  answer('list', games(1));
  expect(strip.list.datas).toHaveLength(count);
  const seen: number[] = [];
  for (const _ of way) {
    // Each wait is one step of the timer. The 0.02 s spent before the loop keeps the readings just
    // behind the steps.
    await advance(2);
    seen.push(strip.scrollIndex);
  }
  expect(seen).toEqual(way);

  // Back at the start the second cell is in sight and can be tapped, wherever the scrolling had
  // got to.
  strip.list.jumpToIndex(0);
  await tap(strip.list.cells[1]!);
  expect(jump.mock.calls).toEqual([['game1', 'list']]);
  const held = strip.scrollIndex;
  // The tap began a new interval of 2 s: after 1.9 s nothing has moved, after 2.1 s it has.
  await advance(1.9);
  expect(strip.scrollIndex).toBe(held);
  await advance(0.2);
  expect(strip.scrollIndex).not.toBe(held);
});

// Covers a narrow, a tall and a wide screen, since the room around a card differs between them.
test.each([
  [360, 640],
  [390, 844],
  [768, 1024],
])('on a screen of %i x %i the strip leaves every button of a reward free', async (width, height) => {
  await startGame({ width, height });
  await advance(2);
  mgrCop.setRemoteValue('b_jump_other_game3', 1);
  let strips = 0;
  for (const [name, context] of [
    ['vGotCoinDialog', { itemId: 1, amount: 5 }],
    ['vGotCoinDialog', { itemId: 1, amount: 5, externalAdGotAmount: 500 }],
    ['vGotItemDialog', { itemId: 12003, amount: 1 }],
    ['vGotItemDialog', { itemId: 12003, amount: 1, bDetail: true, showJump: 'vMergeDialog' }],
    ['vGotCoinSgameOpenBoxResultDialog', { itemId: 1, amount: 5 }],
  ] as const) {
    const card = await openDialog(name, context);
    await advance(2);
    strips += nodesNamed(`${name}/vJumpOtherGameBannerItem`).length;
    const buttons = card.getComponentsInChildren(ScleableButton).map(({ node }) => node);
    // Hidden buttons are left out, as a finger can't get to them anyway.
    for (const button of buttons) if (button.activeInScene) reach(button);
    // Each card goes before the next one opens, so its strip and buttons can't disturb the
    // following check.
    card.closeDialog(true);
    await advance(0.1);
  }
  // Without this count the test would also pass if no strip had been shown.
  expect(strips).toBeGreaterThan(3);
});

test.each([
  ['vHudFreeRmbDialog', 576, 1024],
  ['vPromptAdDialog', 576, 1024],
  ['vSettingDialog', 390, 844],
])('the strip lies below the panel of %s where no banner is', async (name, width, height) => {
  await startGame({ width, height });
  mgrCop.setRemoteValue('b_jump_other_game3', 1);
  const dialog = await openDialog(name);
  await advance(1);
  const [strip] = nodesNamed('vJumpOtherGameBannerItem').filter((node) => node instanceof GameStrip);
  const { y, height: high } = strip!.nodeResource!.worldBox();
  // Blockers as high as the screen are backgrounds, not panels, and would spoil the comparison.
  const panels = dialog
    .getComponentsInChildren(TouchBlocker)
    .map(({ node }) => node.worldBox())
    .filter((box) => box.height < mgrDirector.height);
  // World y grows upwards, so y + high is the strip's upper edge and panel.y a panel's lower one.
  expect(y + high).toBeLessThan(Math.max(...panels.map((panel) => panel.y)));
});

test('a remote picture is tried a few times for all who want it, and not for destroyed nodes', async () => {
  await startGame();
  // The fetch function in use is kept, because the game's own files must still load through it.
  const files = fetchFile;
  const asked: string[] = [];
  // Remote addresses are noted by their last part and always fail, which sets off the retries.
  setFetch(async (url) => {
    if (!url.startsWith('http')) return files(url);
    asked.push(url.split('/').pop()!);
    throw new Error('refused');
  });
  // Two nodes want the same picture, the third wants another and is destroyed while waiting.
  const [first, second, gone] = [place(), place(), place()];
  const failed: string[] = [];
  const load = (name: string, caller: Node) =>
    mgrDirector.loadRes(
      `https://games.example/${name}`,
      'frame',
      (_e, frame) => frame || failed.push(name),
      caller,
    );
  expectErrors("the picture can't be had");
  load('a', first);
  load('a', second);
  load('b', gone);
  await advance(1);
  gone.destroy();
  // Counted right after the node is destroyed: from here on the number for 'b' must not grow.
  const before = asked.filter((name) => name === 'b').length;
  // Long enough for the tries for 'a' to run out.
  await advance(60);
  expect(asked.filter((name) => name === 'b')).toHaveLength(before);
  // Eight requests for 'a' in all, then one failure for each of its two callers; the destroyed
  // node's callback is never told of one.
  expect([asked.filter((name) => name === 'a').length, failed]).toEqual([8, ['a', 'a']]);
});
