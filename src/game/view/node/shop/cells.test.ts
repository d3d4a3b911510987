/*
 * Runs two clothing cells in a started game and checks what they show and what a tap reports. Each
 * cell is filled before it joins the scene, so the tests also cover calls made ahead of that; the
 * pause of half a second comes before the first check.
 */
import { expect, test } from 'vitest';
import { CPartType } from '#game/Const';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrShop } from '#game/manager/shop/mgrShop';
import { advance, isShown, startGame, tap, textOf } from '#harness/game';
import { vShopItemType } from './vShopItemType';
import { vWishExchangePart } from './vWishExchangePart';

const SHOES = 17009;

test('a piece of clothing shows its price until it is owned', async () => {
  await startGame();
  const clicked: number[] = [];
  const cell = vWishExchangePart.with({ fOnClick: (partId: number) => clicked.push(partId) });
  cell.fillByPartId(SHOES);
  mgrDirector.getRunningSceneCanvas().addChild(cell, 1e6);
  await advance(0.5);
  // Lock, price and owned label, in this order.
  const marks = () => ['CC_spriteLockFlag', 'CC_nodePrice', 'CC_labelOwned'].map(isShown);
  expect([marks(), textOf('CC_labelPrice')]).toEqual([[true, true, false], '140']);
  await tap('CC_buttonBg');
  expect(clicked).toEqual([SHOES]);
  mgrPlayer._setItemAmount(SHOES, 1);
  // Setting the amount comes first, because the cell reads it again when this message arrives. It
  // refills by its own partId.
  mgrShop.sendMsg('MSG_ITEM_BUY_SUCCESSED', { shopId: SHOES });
  expect(marks()).toEqual([false, false, true]);
});

test('a kind of clothes shows its icon or that it is chosen', async () => {
  await startGame();
  const clicked: number[] = [];
  const cell = vShopItemType.with({ fOnClick: (type) => clicked.push(type) });
  cell.fillByPartType(CPartType.WING);
  cell.setSelected(true);
  mgrDirector.getRunningSceneCanvas().addChild(cell, 1e6);
  await advance(0.5);
  // The mark and the icon take turns: chosen means that the icon is off.
  expect([cell.nodeSelected.active, cell.spriteIcon.node.active]).toEqual([true, false]);
  await tap(cell.buttonBg.node);
  expect(clicked).toEqual([CPartType.WING]);
});
