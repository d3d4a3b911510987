/*
 * Checks the title bar inside a running game: the texts and the energy countdown, the pulse after
 * a roll message, and the place that won icons fly to. Each test starts the game anew, finds nodes
 * by name and moves the clock with advance. The waiting times follow the bar's own constants, 0.2
 * seconds for half a pulse and 2 seconds for the second placing, so they must change together with
 * them.
 */
import { expect, test } from 'vitest';
import { nodesNamed } from '#engine/input/reach';
import { Label } from '#engine/ui/Label';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { advance, startGame } from '#harness/game';
import type { ViewBase } from '#zuframework/view/ViewBase';

const GOLD = 2;
const ENERGY = 4;

const label = (name: string) => nodesNamed(`CC_label${name}`)[0]!;
const textOf = (name: string): string => label(name).getComponent(Label)!.string;
const roll = (itemId: number) =>
  mgrPlayer.sendMsg('MSG_ROLL_TITLE_BAR_ITEM_AMOUNT', { itemId, delayTime: 0 });
const show = <T extends ViewBase>(bar: T | null): T => mgrDirector.getRunningSceneCanvas().addChild(bar!);

test('the main screen shows what the player has, and when energy comes', async () => {
  await startGame();
  expect(['Gold', 'Rmb', 'Energy'].map(textOf)).toEqual(['500', '20', '30/30']);
  expect(label('EnergyRecoverTime').active).toBe(false);
  mgrPlayer.addItemAmount(GOLD, 123_000);
  mgrPlayer.addItemAmount(ENERGY, -27);
  // 500 + 123000 = 123500 is shown in whole units of ten thousand, so 12; energy is 30 - 27 = 3.
  expect(['Gold', 'Energy'].map(textOf)).toEqual(['12万', '3/30']);
  await advance(1.1);
  // The countdown starts near five minutes, and 1.1 seconds later 4:58 or 4:59 is left.
  expect(textOf('EnergyRecoverTime')).toMatch(/^4:5[89]$/);
  await advance(60);
  expect(textOf('EnergyRecoverTime')).toMatch(/^3:5\d$/);
});

test('the title bar pulses when icons land, one pulse at a time', async () => {
  await startGame();
  const amount = label('Gold');
  const icon = nodesNamed('CC_nodeGoldIcon')[0]!;
  const rest = icon.scale;
  roll(GOLD);
  // The end of the growing half, where label and icon are at their largest.
  await advance(0.2);
  expect(amount.scale).toBeCloseTo(1.3, 1);
  expect(icon.scale).toBeCloseTo(1.3 * rest, 1);
  roll(GOLD);
  // The second gold message arrives during the pulse and must be ignored; energy has no pulse.
  roll(ENERGY);
  // 0.45 seconds have passed since the first message, more than the 0.4 of one pulse. A second
  // pulse would still be running here.
  await advance(0.25);
  expect({
    amountScale: amount.scale,
    iconScale: icon.scale,
    actions: amount.getNumberOfRunningActions(),
  }).toEqual({ amountScale: 1, iconScale: rest, actions: 0 });
});

test('icons fly to the bar with bSetGoldNodePos; hidden groups leave no gap in a row', async () => {
  await startGame();
  await advance(2);
  const place = nodesNamed('CC_nodeGold')[0]!.toWorld({ x: 0, y: 0 });
  expect(mgrPlayer.getHudItemNodePos(GOLD)).toEqual(place);
  const bar = show(mgrDirector.createView('vCommonTitleBarHorzental', { bHideRmb: true, bHideGold: true }));
  show(mgrDirector.createView('vCommonTitleBar'));
  // Long enough for both new bars to pass their second placing. Neither has bSetGoldNodePos, so
  // the target must not move.
  await advance(2.2);
  expect(mgrPlayer.getHudItemNodePos(GOLD)).toEqual(place);
  expect({ gold: bar.nodeGold.active, diamonds: bar.nodeRmb.active, text: bar.labelGold.string }).toEqual({
    gold: false,
    diamonds: false,
    text: '500',
  });
  const { x, width } = bar.nodeEnergy.worldBox();
  expect(x + width / 2).toBeCloseTo(288, 0);
  // The flag is set after loading, so the placing has to be called by hand to take effect.
  bar.context.bSetGoldNodePos = true;
  bar.setItemNodePos();
  expect(mgrPlayer.getHudItemNodePos(GOLD)).not.toEqual(place);
  // The destroyed bar announces that it is gone, and the main screen's bar then sets its own place
  // again.
  bar.destroy();
  await advance(0.1);
  expect(mgrPlayer.getHudItemNodePos(GOLD)).toEqual(place);
});
