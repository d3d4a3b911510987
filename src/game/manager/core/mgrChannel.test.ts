/*
 * Plays the host's part: sends answers through the native callback of a running game, then checks
 * the player's items and the channel's state. Each test gets a newly started game, whose device is
 * kept so that a test can start again on it. Amounts are compared with those read at the start of
 * the test.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { systemEvents } from '#engine/events';
import { Node } from '#engine/scene/Node';
import { Sprite } from '#engine/ui/Sprite';
import { Const } from '#game/Const';
import { advance, type Device } from '#harness/engine';
import { startGame } from '#harness/game';
import { startAgain } from '#harness/player';
import { mgrChannel } from './mgrChannel';
import { mgrCop } from './mgrCop';
import { mgrNative } from './mgrNative';
import { mgrPlayer } from './mgrPlayer';
import { mgrSdk } from './mgrSdk';

let device: Device;
beforeEach(async () => {
  device = await startGame();
});

/**
 * Lets the game run on briefly after the answer, before the test looks at the outcome.
 */
const answer = async (name: string, data: object) => {
  mgrNative.onNativeCallback({ cmd: `/c/${name}`, data });
  await advance(0.2);
};

test('the shortcut is rewarded only once', async () => {
  const gems = () => mgrPlayer.getItemAmount(Const.ITEM_ID_RMB);
  const before = gems();
  const heard: unknown[] = [];
  systemEvents.on('MSG_SDK_INSTALL_SHORT_CUT_SUC', () => heard.push(1));
  await answer('installShortcutResult', { code: 0 });
  expect(gems()).toBe(before);
  // Code 2 pays just as code 1 does. The code 1 that follows finds the reward already taken, so
  // there are 50 gems and one message in all.
  await answer('installShortcutResult', { code: 2, msg: '已添加' });
  await answer('installShortcutResult', { code: 1 });
  expect([gems(), heard.length]).toEqual([before + 50, 1]);

  // The flag has to come back from the saved record, or the next answer would pay again.
  await startAgain(device);
  expect(mgrChannel.isTakedInstallShortCutReward()).toBe(true);
  await answer('installShortcutResult', { code: 1 });
  expect(gems()).toBe(before + 50);
});

test('the host can withdraw its offer of a shortcut', async () => {
  const heard: unknown[] = [];
  // Reads the field while the message is being sent, so the test also requires the state to be set
  // beforehand.
  systemEvents.on('MSG_SHORT_CUT_STATE_CHANGED', () => heard.push(mgrChannel._isSupportInstallShortcut));
  await answer('getShortcutStateResult', { state: 1, bHasPrompt: 1 });
  await answer('getShortcutStateResult', { state: 0 });
  expect(heard).toEqual([true, false]);
});

test('trying another game is rewarded', async () => {
  const gold = () => mgrPlayer.getItemAmount(Const.ITEM_ID_GOLD);
  const before = gold();
  vi.spyOn(mgrNative, 'callNative').mockReturnValue({ ret: true });
  for (let i = 0; i < 2; i++) mgrSdk.jumpOtherGame('1', 'reward');
  // Code 0 must pay nothing even though the answer lists rewards.
  await answer('jumpOtherGameRewardResult', { code: 0, rewards: [[Const.ITEM_ID_GOLD, 10]] });
  expect(gold()).toBe(before);
  await answer('jumpOtherGameRewardResult', { code: 1, rewards: [[Const.ITEM_ID_GOLD, 10]] });
  expect(gold()).toBe(before + 10);
  vi.restoreAllMocks();
});

test('remote parameters switch on other games and the icon of videos', async () => {
  const slots = () => [1, 2, 3].map((n) => mgrChannel[`canGameInterPush${n as 1 | 2 | 3}`]());
  const mark = new Node();
  mark.addComponent(Sprite);
  mark.setContentSize(70, 70);
  mgrChannel.changeAdIcon(mark);
  expect([slots(), mark.width]).toEqual([[false, false, false], 70]);
  // The second slot's parameter is left out, so only that slot stays off.
  mgrCop.onReceiveSdkCop('{"b_jump_other_game":"1","b_jump_other_game3":"1","ad_flag_style":"1"}');
  expect(slots()).toEqual([true, false, true]);
  mgrChannel.changeAdIcon(mark);
  await advance(0.5);
  const sprite = mark.getComponent(Sprite)!;
  expect(sprite.spriteFrame).toBeTruthy();
  // Multiplies by the scale because the size on screen depends on both.
  expect([mark.width * mark.scaleX, mark.height * mark.scaleY].map(Math.round)).toEqual([35, 30]);
});
