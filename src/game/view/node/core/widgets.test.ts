import { expect, test } from 'vitest';
import { advance, drag, startGame, tap } from '../../../../../test/harness/game';
import type { Context } from '../../../../zuframework/view/Context';
import type { ViewBase } from '../../../../zuframework/view/ViewBase';
import { mgrDirector } from '../../../manager/core/mgrDirector';
import { mgrPlayer } from '../../../manager/core/mgrPlayer';
import type { vCountBadge } from './vCountBadge';
import type { vItemAmountNode } from './vItemAmountNode';
import type { vItemIcon } from './vItemIcon';
import { vLevelBar } from './vLevelBar';
import type { vPageDotIndicator } from './vPageDotIndicator';
import type { vStageItemIcon } from './vStageItemIcon';

const show = <T extends ViewBase>(name: string, context?: Context): T => {
  const view = mgrDirector.createView<T>(name, context)!;
  mgrDirector.getRunningSceneCanvas().addChild(view, 20000);
  return view;
};

test('the stars of a level close up around the middle and are made once', async () => {
  await startGame();
  const bar = new vLevelBar();
  mgrDirector.getRunningSceneCanvas().addChild(bar);
  bar.setLevel(5, 0);
  bar.setLevel(5, 3);
  await advance(0.1);
  const lit = bar.children.filter((star) => star.active);
  expect([bar.childrenCount, lit.length]).toEqual([5, 3]);
  expect(lit[1]!.x).toBeCloseTo(0);
  expect(lit[1]!.x - lit[0]!.x).toBeCloseTo(lit[0]!.width - 4);
  bar.setLevel(5, 0);
  expect(bar.children.some((star) => star.active)).toBe(false);
});

test('a stage reward answers to a tap, not to a drag', async () => {
  await startGame();
  const clicked: unknown[] = [];
  const reward = show<vStageItemIcon>('vStageItemIcon', {
    bShowOwn: true,
    fOnClick: (id: number) => clicked.push(id),
  });
  mgrPlayer.addItemAmount(503, 1);
  reward.fillByItemId(503, 0);
  await advance(0.1);
  expect([reward.amount, reward.levelBar!.curLevel]).toEqual([1, 4]);
  expect(reward.spriteOwnFlag.node.active).toBe(true);
  const { x, y } = reward.toWorld();
  await drag({ x: x - 12, y }, { x: x + 12, y });
  await advance(0.6);
  expect(clicked).toEqual([]);
  await tap({ x, y });
  expect(clicked).toEqual([503]);
  reward.disableTouch();
  await advance(0.6);
  await tap({ x, y });
  expect(clicked).toEqual([503]);
  reward.fillByItemId(99999);
  expect([reward.levelBar!.curLevel, reward.spriteOwnFlag.node.active]).toEqual([0, false]);
});

test('amounts and counts', async () => {
  await startGame();
  const won = show<vItemAmountNode>('vItemAmountNode', { itemId: 2, amount: 1234567 });
  const badge = show<vCountBadge>('vCountBadge');
  badge.setCount(128);
  await advance(0.1);
  expect([won.labelCount.string, badge.labelCount.string]).toEqual(['+123万', '128']);
  const width = badge.nodeBg.width;
  badge.setCount(0);
  expect(badge.labelCount.string).toBe('');
  expect(badge.nodeBg.width).toBeLessThan(width);
});

test('an item with its name, and the dots of pages', async () => {
  await startGame();
  const item = show<vItemIcon>('vItemIcon', { bShowName: true, bShowAmount: true, bShowLock: true });
  item.fillByItemId(503, 12);
  const pages = show<vPageDotIndicator>('vPageDotIndicator', { pageSize: 4, pageIndex: 1 });
  await advance(0.1);
  expect(item.labelName.string).toBe('旋转木马音乐盒+12');
  expect(item.spriteLockFlag.node.active).toBe(true);
  expect(pages.nodeBgs.children.filter((dot) => dot.active)).toHaveLength(4);
  expect(pages.nodeFills.children.map((dot) => dot.opacity > 0).indexOf(true)).toBe(1);
});
