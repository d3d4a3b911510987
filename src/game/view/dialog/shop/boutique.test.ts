/*
 * Drives the boutique dialog inside a started game: nodes are tapped by name, time is moved on by
 * hand, and the results are read from the dialog's fields, the nodes shown and the player's items.
 * Where a case needs diamonds or owned clothes, they are set directly on mgrPlayer. Two cases put
 * a spy on a manager before the dialog opens, so that it sees the faked progress from its first
 * fill.
 */
import { expect, test, vi } from 'vitest';
import { nodesNamed } from '#engine/input/reach';
import { CPartType, QuestState } from '#game/Const';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrDebug } from '#game/manager/dev/mgrDebug';
import { mgrCosmetic } from '#game/manager/dress/mgrCosmetic';
import { mgrStage } from '#game/manager/dress/mgrStage';
import { sAvatar } from '#game/manager/dress/sAvatar';
import { mgrAchievement } from '#game/manager/quest/mgrAchievement';
import { mgrShop } from '#game/manager/shop/mgrShop';
import type { vAvatar } from '#game/view/node/dress/vAvatar';
import {
  advance,
  dialogNamed,
  isShown,
  openDialog,
  press,
  startGame,
  tap,
  textOf,
  travel,
} from '#harness/game';

const DIAMONDS = 1;
/**
 * The tabs are named after their part type, so the name follows the enum.
 */
const WINGS = `CC_toggleButtonType${CPartType.WING}`;
const LOCKED = 13012;
const SAILOR = 12002;
const LIVELY_FACE = 10002;
const shop = () => dialogNamed('vShopDialog');
const listed = () => shop().reuseListNormal.getDatas();
const pressCell = async (shopId: number): Promise<void> => {
  // The cell's background button does not know its good; the shopId sits on the item two levels
  // above it. A good without a cell at the moment is not found, so the callers press goods near
  // enough to have one.
  await tap(nodesNamed('CC_buttonBg').find((node) => (node.parent?.parent as any)?.shopId === shopId)!);
  await advance(0.6);
};

const openShop = async (context = {}): Promise<void> => {
  await startGame();
  // Two seconds let the dialog finish its opening before a test taps anything; the tutorial case
  // below shows that tabs can be locked until then.
  await openDialog('vShopDialog', context);
  await advance(2);
};

test('the details of clothes lead to the boutique, where she tries on, buys and sees the next ones', async () => {
  await startGame();
  mgrPlayer._setItemAmount(DIAMONDS, 1000);
  await advance(3);
  // The jump target comes from the part's own row, so the details dialog gets the same route as in
  // the table.
  const showJump = mgrCfg.get('cosmetic_part_db', 11003, 'gotJumpViewName');
  mgrTip.showItemDetailDialog(11003, 1, { showJump });
  await advance(1);
  await press('CC_buttonJumpDialog');
  await advance(8);
  expect([shop().selectedPartType, shop().selectedShopId]).toEqual([CPartType.HAIR, 11003]);

  await press(WINGS);
  const first = listed()[0]!;
  // A change of tab selects the first good of the new list without a tap on a cell.
  expect(shop().selectedShopId).toBe(first);
  await pressCell(13010);
  expect(textOf('vShopDialog/CC_labelName')).toBe('蜻蜓点露');
  // The price is read from the table, so the expected balance, 1000 less the price, follows any
  // change to it.
  const price = mgrCfg.get('shop_template_db', 13010, 'price');
  await press('vShopDialog/CC_buttonBuy');
  expect([mgrPlayer.getItemAmount(13010), mgrPlayer.getItemAmount(DIAMONDS)]).toEqual([1, 1000 - price]);
  expect(listed()).not.toContain(13010);
  // The bought good has left the list, so the selection must have moved to one that is still
  // there.
  expect(listed()).toContain(shop().selectedShopId);
});

test('an offer of two pieces names both', async () => {
  await openShop();
  // An offer's items are pairs that begin with the item id; the first two are the ones looked for
  // in the description.
  const [first, second] = mgrCfg.get('shop_template_db', shop().selectedShopId, 'items').map(([id]) => id);
  for (const id of [first!, second!])
    expect(textOf('vShopDialog/CC_labelDesc')).toContain(mgrCfg.get('cosmetic_part_db', id, 'name'));
});

test('socks are found among the shoes', async () => {
  await openShop({ focusShopId: 18006 });
  expect([shop().selectedPartType, shop().selectedShopId]).toEqual([CPartType.SHOE, 18006]);
});

test('咕咕 and the next clothes fill the room below a single row', async () => {
  await openShop({ focusPartType: CPartType.WING });
  // The rail is looked at on the wings tab first and on the hair tab after it, which gives true
  // and then false.
  const bSeen = [isShown('CC_nodeRail')];
  await press(`CC_toggleButtonType${CPartType.HAIR}`);
  bSeen.push(isShown('CC_nodeRail'));
  expect(bSeen).toEqual([true, false]);
});

test('at midnight what she has chosen stays chosen, so that she buys nothing else', async () => {
  await openShop();
  await press(WINGS);
  // The last good is taken because the first is what a new list selects by itself; with that one,
  // a selection lost at midnight could go unnoticed.
  const chosen = listed().at(-1)!;
  await pressCell(chosen);
  travel.toNextDay();
  await advance(2);
  expect(shop().selectedShopId).toBe(chosen);
});

test('on a wide screen mirror and details come in from beyond its edges', async () => {
  await startGame({ width: 768 });
  mgrDirector.openDialog('vShopDialog');
  // Half a second is short enough to catch both panels before they have come in, which is why
  // openShop with its two seconds is not used.
  await advance(0.5);
  const box = (name: string) => nodesNamed(name)[0]!.worldBox();
  const info = box('vShopDialog/CC_nodeInfo');
  const mirror = nodesNamed('vShopDialog/CC_nodeAvatarBase')[0]!.children[0]!.worldBox();
  // Outside means that the left edge of the details is at 768 or more, and the right edge of the
  // mirror at 0 or less.
  expect([info.x >= 768, mirror.x + mirror.width <= 0]).toEqual([true, true]);
});

test('locked goods say how to unlock them, unless a tester has unlocked everything', async () => {
  const state = {
    state: QuestState.normal,
    count: 2,
    maxCount: 5,
    template: { desc: '再过$remain_count关' },
  };
  // Any achievement that is asked for gets this state, so the case does not depend on which one
  // unlocks the good.
  vi.spyOn(mgrAchievement, 'getAchievement').mockReturnValue(state as never);
  await openShop({ focusPartType: CPartType.WING });
  expect(shop().selectedPartType).toBe(CPartType.WING);
  await pressCell(LOCKED);
  const look = () => [isShown('CC_nodeBuy'), isShown('CC_nodeCondition')];
  expect([look(), textOf('CC_labelCondition')]).toEqual([[false, true], '再过3关']);
  // A good that can be bought comes in between, to show that the condition disappears again and
  // that the next press on the locked one is a real change.
  await pressCell(13010);
  expect(look()).toEqual([true, false]);
  mgrDebug.bUnlockAll = true;
  await pressCell(LOCKED);
  expect(look()).toEqual([true, false]);
});

test('buying the last goods of a list chooses those before; without goods she shows her own outfit', async () => {
  await startGame();
  const sailorSuit = new sAvatar();
  // The face is given to the player before the outfit with it is saved.
  mgrPlayer._setItemAmount(LIVELY_FACE, 1);
  sailorSuit.fillByPartIds([SAILOR, LIVELY_FACE]);
  mgrCosmetic.saveLastAvatar(sailorSuit);
  await openDialog('vShopDialog');
  await advance(2);
  mgrPlayer._setItemAmount(DIAMONDS, 99999);
  await press(WINGS);
  const goods = [...listed()];
  await pressCell(goods.at(-1)!);
  await press('vShopDialog/CC_buttonBuy');
  // The last of the list has no successor, so the selection falls back to the one before it.
  expect(shop().selectedShopId).toBe(goods.at(-2));
  for (const id of goods) mgrPlayer._setItemAmount(id, 1);
  // Setting amounts is not a purchase, so the message is sent by hand to make the dialog look at
  // its goods again. The shopId of 0 stands for none of them.
  mgrShop.sendMsg('MSG_ITEM_BUY_SUCCESSED', { shopId: 0 });
  await advance(0.1);
  expect([shop().selectedShopId, textOf('vShopDialog/CC_labelName')]).toEqual([0, '']);
  expect(['CC_nodeInfo', 'CC_nodeAllBought', 'vShopDialog/CC_nodeAvatar'].map(isShown)).toEqual([
    false,
    true,
    true,
  ]);
  const doll = shop().nodeAvatar.children[0] as vAvatar;
  // The parts are compared on the avatar itself, as a visible node would not prove whose outfit it
  // wears.
  expect(doll.context.structAvatar.allParts).toEqual(sailorSuit.allParts);
});

test('a player who owns everything sees her own outfit in the mirror, from the first tab on', async () => {
  await startGame();
  for (const { category, rebuyCheckIds } of Object.values(mgrCfg.getDb('shop_template_db')!))
    if (category >= CPartType.BODY) for (const id of rebuyCheckIds) mgrPlayer._setItemAmount(id, 1);
  await openDialog('vShopDialog');
  await advance(2);
  const look = () =>
    ['vShopDialog/CC_nodeAvatar', 'CC_nodeInfo', 'CC_nodeAllBought', 'CC_nodeRail'].map(isShown);
  // The order is avatar, details, all-bought panel, rail. On the discount tab the avatar alone is
  // shown, while the wings tab adds the all-bought panel.
  expect([shop().selectedPartType, look()]).toEqual([CPartType.DISCOUNT, [true, false, false, false]]);
  await press(WINGS);
  expect(look()).toEqual([true, false, true, false]);
});

test('where a kind is sold out she begins with the next one', async () => {
  await startGame();
  const buyAll = (category: number) => {
    for (const { rebuyCheckIds } of mgrShop.getCanbuyShopItemListByCategory([category]))
      for (const id of rebuyCheckIds) mgrPlayer._setItemAmount(id, 1);
  };
  // The discount tab is emptied too, so that neither it nor the wings asked for can be where she
  // begins.
  buyAll(CPartType.DISCOUNT);
  buyAll(CPartType.WING);
  await openDialog('vShopDialog', { focusPartType: CPartType.WING });
  await advance(2);
  expect([CPartType.DISCOUNT, CPartType.WING]).not.toContain(shop().selectedPartType);
  expect(listed()).toContain(shop().selectedShopId);
});

test('in the first stages the tabs wait for the tutorial, and a tapped one does not look pressed', async () => {
  // The progress is faked before the game starts and stays at 1 for the whole case.
  vi.spyOn(mgrStage, 'getStageProgress').mockReturnValue(1);
  await startGame();
  await openDialog('vShopDialog');
  await advance(0.9);
  expect([shop().bEnabledPartClick, shop().selectedPartType]).toEqual([false, CPartType.DISCOUNT]);
  await tap(WINGS);
  expect([shop().selectedPartType, shop().toggleButtonType13.isPressed()]).toEqual([
    CPartType.DISCOUNT,
    false,
  ]);
  // With the 0.9 seconds from before, at least 1.5 have passed since opening, and the same tap now
  // works.
  await advance(0.6);
  await tap(WINGS);
  expect(shop().selectedPartType).toBe(CPartType.WING);
});
