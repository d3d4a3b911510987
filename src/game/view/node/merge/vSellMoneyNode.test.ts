/*
 * Plays the rising money in a running game, once as the big picture with an amount and once with
 * an empty context.
 */
import { expect, test } from 'vitest';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { advance, startGame } from '#harness/game';

test.each([
  [{ bRight: true, amount: 1_280_000 }, [true, false, '+128万']],
  [{}, [false, true, '+0']],
])('money for something sold: %o', async (context, look) => {
  await startGame();
  const money = mgrDirector.createView('vSellMoneyNode', context)!;
  money.play();
  mgrDirector.getRunningSceneCanvas().addChild(money);
  // After 0.25 s the fade, due at 0.3 s, hasn't begun, so the label is still opaque.
  await advance(0.25);
  const { labelCount, nodeMoneyBig, nodeMoneySmall } = money;
  expect([nodeMoneyBig.active, nodeMoneySmall.active, labelCount.string]).toEqual(look);
  expect(labelCount.node.opacity).toBe(255);
  await advance(0.5);
  expect([labelCount.node.y, labelCount.node.opacity]).toEqual([50, 0]);
});
