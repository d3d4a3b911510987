/*
 * Runs the game through the harness and checks what the main screen shows of the merge income and
 * how it makes room for the boards. The tests start a game, let game time pass with `advance` or
 * `until`, and read nodes by their names. Values that would depend on the screen or on bonuses are
 * replaced by spies, which are undone when the test finishes.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { nodesNamed } from '#engine/input/reach';
import { Const, CPartType } from '#game/Const';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrBuff } from '#game/manager/merge/mgrBuff';
import { mgrMerge } from '#game/manager/merge/mgrMerge';
import { advance, isShown, press, startGame, tap, textOf } from '#harness/game';
import { BESIDE_BOARD } from '#harness/mergeBoard';
import { until } from '#harness/player';
import { findIncomeNodes } from './incomeNodes';
import { mergeCameraOffset } from './mergeCamera';

const { DRESS, HAIR_DECO, HAND_DECO, SHOE, WING } = CPartType;

test('the camera moves by another distance for some boards, and on a screen with spare height', async () => {
  await startGame();
  // `map` also hands over the index and the array, which `mergeCameraOffset` ignores.
  const offsets = () => [undefined, DRESS, WING, SHOE, HAIR_DECO, HAND_DECO].map(mergeCameraOffset);
  const [hair, hand] = [
    { y: -100, z: -60 },
    { y: -120, z: -50 },
  ];
  const usual = { y: -160, z: 0 };
  expect(offsets()).toEqual([usual, usual, usual, { y: -330, z: 240 }, hair, hand]);
  // 80 lies above the cap of 50, so the usual offset becomes -160 - 50 = -210 and that of the
  // shoes -230 - 50 = -280. The two decorations do not depend on the surplus.
  const surplus = vi.spyOn(mgrDirector, 'getBottomSurplusHeight').mockReturnValue(80);
  onTestFinished(() => surplus.mockRestore());
  const lower = { y: -210, z: 0 };
  expect(offsets()).toEqual([lower, lower, lower, { y: -280, z: 240 }, hair, hand]);
});

test('the main screen says what the boards earn and what bonuses add', async () => {
  await startGame({ income: true });
  await advance(3);
  expect(textOf('vHudDialog/CC_labelTotalOutput')).toBe(`${mgrMerge.__getUnitOutput()}`);
  // The record is changed directly, so the kept outputs are dropped to have the income worked out
  // anew.
  mgrMerge.record.states[DRESS]![2] = 5;
  mgrMerge.record.maxLevel[DRESS] = 5;
  mgrMerge.keptOutputs = null;
  // The label adds the ratio of the collection to this, so 14% also needs that ratio to be 0 here.
  const bonus = vi.spyOn(mgrBuff, 'calcOutput').mockReturnValue(0.14);
  onTestFinished(() => bonus.mockRestore());
  // The labels are refreshed every 2 seconds and the total then rolls for 0.4, so 3 seconds are
  // enough for both.
  await advance(3);
  const total = Math.floor(mgrMerge.__getUnitOutput());
  expect([
    textOf('vHudDialog/CC_labelTotalOutput'),
    textOf('CC_labelTotalOutputAddtition'),
    textOf('CC_labelNameDressMerge'),
  ]).toEqual([`${total}`, '14%', 'Lv5']);
});

test('a board that opens while the main screen still comes in shows the true levels and income', async () => {
  await startGame();
  await advance(3);
  // The old and the new main screen have the same name; only the node tells them apart.
  const before = nodesNamed('vHudDialog')[0];
  mgrDirector.goHome();
  await until(() => isShown('vHudDialog') && nodesNamed('vHudDialog')[0] !== before);
  mgrDirector.openDialog('vMergeDialog');
  await until(() => isShown('vMergeDialog'));
  // `Income` fills these labels in its constructor. If it waited for `show`, a board opened this
  // early would find them unset.
  expect([
    textOf('CC_labelNameDressMerge'),
    textOf('CC_labelTotalOutput'),
    textOf('CC_labelTotalOutputAddtition'),
  ]).toEqual([`Lv${mgrMerge.getLevelByType(DRESS)}`, `${Math.floor(mgrMerge.__getUnitOutput())}`, '0%']);
});

test('coins fly from the boards to the coin of the income, and have faded where its number can be read', async () => {
  await startGame({ income: true });
  await advance(3);
  const goal = nodesNamed('CC_nodeOutputGold')[0]!.toWorld();
  const seen: { way: number; opacity: number }[] = [];
  // 400 frames are about 6.7 seconds. One round takes about 3: the last of five coins starts after
  // 2 seconds and needs 1 to appear, stay and fly.
  for (let frame = 0; frame < 400; frame++) {
    for (const coin of nodesNamed('vGoldUp')) {
      const { x, y } = coin.toWorld();
      // on its way it becomes smaller
      if (coin.opacity && coin.scale < 1)
        seen.push({ way: Math.hypot(x - goal.x, y - goal.y), opacity: coin.opacity });
    }
    await advance(1 / 60);
  }
  // Within 20 units of the goal a coin must have less than 60 of its 255 opacity left.
  const near = seen.filter(({ way }) => way < 20).map(({ opacity }) => opacity);
  // Without a coin near the goal, `Math.max` would give -Infinity and the next check would pass
  // for nothing.
  expect(near.length).toBeGreaterThan(0);
  expect(Math.max(...near)).toBeLessThan(60);
});

test('coins in the air vanish when the income moves aside for the boards', async () => {
  await startGame({ income: true });
  await advance(3);
  const { info } = findIncomeNodes(nodesNamed('vHudDialog')[0]!);
  // The layer holds other nodes as well, and coins at rest stay in it with opacity 0, so both name
  // and opacity count.
  const rising = () => info.children.filter(({ name, opacity }) => name === 'vGoldUp' && opacity > 0).length;
  await until(rising);
  const home = info.x;
  await tap('CC_buttonSpeed');
  // The changed x shows that the income has begun to move; by then the coins must be hidden
  // already.
  await until(() => info.x !== home);
  expect(rising()).toBe(0);
});

test('the camera moves to the chosen board and back', async () => {
  await startGame();
  await advance(3);
  mgrPlayer.bAutoInstallPoped = true;
  const camera = Const.globalCamera3D!;
  const home = camera.position;
  await press('CC_buttonSpeed');
  await advance(2);
  // Rounded differences from home hide the small remainders of the movement.
  const moved = () => [camera.y - home.y, camera.z - home.z].map(Math.round);
  expect(moved()).toEqual([-160, 0]);
  // The button called "Hair" leads to the shoes, hence -330 and 240 below.
  await press('vMergeDialog/CC_buttonHair');
  await advance(1);
  expect(moved()).toEqual([-330, 240]);
  await tap(BESIDE_BOARD);
  await advance(1);
  expect(moved()).toEqual([0, 0]);
});

test('the details of clothes lead to their board, for which the main screen makes room', async () => {
  await startGame();
  await advance(3);
  mgrPlayer.bAutoInstallPoped = true;
  const camera = Const.globalCamera3D!;
  const home = camera.position;
  // No board is named here, only the dialog; which one opens has to follow from the item.
  mgrTip.showItemDetailDialog(17003, 1, { showJump: 'vMergeDialog' });
  await advance(1);
  await press('CC_buttonJumpDialog');
  await advance(5);
  const seen = () => ({
    board: isShown('vMergeDialog'),
    doors: isShown('CC_nodeHudUI'),
    height: Math.round(camera.y - home.y),
  });
  // A height of -330 belongs to the shoes alone, so it proves the right board as well as the
  // camera's move.
  expect(seen()).toEqual({ board: true, doors: false, height: -330 });
  await tap(BESIDE_BOARD);
  await advance(2);
  expect(seen()).toEqual({ board: false, doors: true, height: 0 });
  // won gold flies to the title bar, which has its place only now
  const gold = nodesNamed('CC_nodeGold')[0]!.toWorld({ x: 0, y: 0 });
  expect(mgrPlayer.getHudItemNodePos(Const.ITEM_ID_GOLD)).toEqual(gold);
});
