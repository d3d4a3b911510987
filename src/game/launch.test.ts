/*
 * Restarts the running game within one page and checks that nothing of the old one lives on except
 * its save.
 */
import { expect, test } from 'vitest';
import { restart } from '#engine/boot/restart';
import { systemEvents } from '#engine/events';
import { nodesNamed } from '#engine/input/reach';
import { world } from '#engine/scene/world';
import { clock } from '#engine/time/clock';
import { advance, startGame } from '#harness/game';
import { mgrDirector } from './manager/core/mgrDirector';
import { mgrPlayer } from './manager/core/mgrPlayer';

const GOLD = 2;

test('the game ends whole and starts anew on the same page, with its save', async () => {
  const { host, storage } = await startGame();
  const scene = world.scene!;
  const screens = nodesNamed('vHudDialog').length;
  const ghosts: string[] = [];
  // A timer, a message listener and a device listener of the old game: each would leave a trace
  // here if it survived.
  clock.setInterval(() => ghosts.push('timer'), 100);
  systemEvents.on('MSG_DIALOG_OPEN', () => ghosts.push('message'));
  host.events.on('hide', () => ghosts.push('device'));
  const gold = mgrPlayer.getItemAmount(GOLD) + 5;
  mgrPlayer.addItemAmount(GOLD, 5, '');

  restart();
  // The second call must not cause a second start. Neither acts at once, as the scene is still
  // valid right after them.
  restart();
  expect(scene.isValid).toBe(true);
  await advance(0.01);
  expect([scene.isValid, nodesNamed('vHudDialog')]).toEqual([false, []]);
  expect(JSON.parse(storage.get('record_proj47')!).player.items[GOLD]).toBe(gold);
  // Whatever fired before the end does not count.
  ghosts.length = 0;

  await advance(3);
  host.hide();
  host.show();
  expect([nodesNamed('vHudDialog').length, mgrPlayer.getItemAmount(GOLD), ghosts]).toEqual([
    screens,
    gold,
    [],
  ]);
  host.resize(600, 1024);
  expect(world.scene!.width).toBe(600);
});

test('the game can restart during a warp, too', async () => {
  await startGame();
  mgrDirector.warpDialogWithEffect('vSettingDialog');
  // Small steps catch the warp soon after the dialog appears, before it can have run far.
  while (!nodesNamed('vSettingDialog').length) await advance(1 / 240);
  restart();
  await advance(0.001);
  expect(nodesNamed('vSettingDialog')).toEqual([]);
});
