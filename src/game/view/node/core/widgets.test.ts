/*
 * Checks the star bar, the stage reward, the won amount, the count badge, the item icon and the
 * page dots in a running game. Each test starts the game, puts its views on the canvas and lets
 * time pass with advance before it reads what they show.
 */
import { expect, test } from 'vitest';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { advance, drag, startGame, tap } from '#harness/game';
import type { ViewBase } from '#zuframework/view/ViewBase';
import { vLevelBar } from './vLevelBar';

const show = <T extends ViewBase>(view: T | null): T =>
  mgrDirector.getRunningSceneCanvas().addChild(view!, 20000);

test('the stars of a level stand close around the middle and are used again', async () => {
  await startGame();
  const bar = new vLevelBar();
  mgrDirector.getRunningSceneCanvas().addChild(bar);
  // Five unlit stars come first, so the child count of 5 below proves that the second call made no
  // new ones.
  bar.setLevel(5, 0);
  bar.setLevel(5, 3);
  await advance(0.1);
  const lit = bar.children.filter((star) => star.active);
  expect([bar.childrenCount, lit.length]).toEqual([5, 3]);
  // The middle one of three lit stars sits at 0, so the two unlit ones take up no room.
  expect(lit[1]!.x).toBeCloseTo(0);
  // Neighbours stand one star's width less 4 apart, which is the bar's default spacing.
  expect(lit[1]!.x - lit[0]!.x).toBeCloseTo(lit[0]!.width - 4);
  bar.setLevel(5, 0);
  expect(bar.children.some((star) => star.active)).toBe(false);
});

test('a stage reward answers to a tap, not to a drag', async () => {
  await startGame();
  const clicked: unknown[] = [];
  const reward = show(
    mgrDirector.createView('vStageItemIcon', {
      bShowOwn: true,
      fOnClick: (id) => clicked.push(id),
    }),
  );
  mgrPlayer.addItemAmount(503, 1);
  reward.fillByItemId(503, 0);
  await advance(0.1);
  // Filled with 0, the icon still counts 1. The level of 4 differs from the bar's initial 5, so it
  // was really set for this item.
  expect([reward.amount, reward.levelBar!.curLevel]).toEqual([1, 4]);
  expect(reward.spriteOwnFlag.node.active).toBe(true);
  const { x, y } = reward.toWorld();
  await drag({ x: x - 12, y }, { x: x + 12, y });
  // Leaves time for a delayed click to turn up before its absence is checked.
  await advance(0.6);
  expect(clicked).toEqual([]);
  await tap({ x, y });
  expect(clicked).toEqual([503]);
  reward.disableTouch();
  await advance(0.6);
  await tap({ x, y });
  expect(clicked).toEqual([503]);
  // An id without an item falls back to no stars and no owner's flag.
  reward.fillByItemId(99999);
  expect([reward.levelBar!.curLevel, reward.spriteOwnFlag.node.active]).toEqual([0, false]);
});

test('a won amount is written short, and a badge is as wide as its number', async () => {
  await startGame();
  const won = show(mgrDirector.createView('vItemAmountNode', { itemId: 2, amount: 1234567 }));
  const badge = show(mgrDirector.createView('vCountBadge'));
  badge.setCount(128);
  await advance(0.1);
  // The amount is cut to whole units of ten thousand: 1234567 holds 123 of them.
  expect([won.labelCount.string, badge.labelCount.string]).toEqual(['+123万', '128']);
  const width = badge.nodeBg.width;
  badge.setCount(0);
  expect(badge.labelCount.string).toBe('');
  // The background shrinks again when the three digits are gone.
  expect(badge.nodeBg.width).toBeLessThan(width);
});

test('an item shows its name, amount and lock; the dots of pages show which one is open', async () => {
  await startGame();
  const item = show(
    mgrDirector.createView('vItemIcon', { bShowName: true, bShowAmount: true, bShowLock: true }),
  );
  item.fillByItemId(503, 12);
  const pages = show(mgrDirector.createView('vPageDotIndicator', { pageSize: 4, pageIndex: 1 }));
  await advance(0.1);
  expect(item.labelName.string).toBe('旋转木马音乐盒+12');
  // Nothing was given to the player in this test, so the item isn't owned and the lock shows.
  expect(item.spriteLockFlag.node.active).toBe(true);
  expect(pages.nodeBgs.children.filter((dot) => dot.active)).toHaveLength(4);
  // Index 1 is the second dot, the first opaque one in the row.
  expect(pages.nodeFills.children.map((dot) => dot.opacity > 0).indexOf(true)).toBe(1);
});
