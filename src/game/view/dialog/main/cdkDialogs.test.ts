/*
 * Drives the gift-code dialogs in a started game and checks the tips shown, the player's gold and
 * RMB, and the calls to the SDK. Codes with a row in `inner_cdk_db` are expected to pay from that
 * row, up to its `receiveCount`; other codes go to `mgrSdk.useCdk`, where the host's answer
 * decides. Each test starts a game before it opens a dialog or reads an amount.
 */
import { expect, test, vi } from 'vitest';
import { systemEvents } from '#engine/events';
import { Const } from '#game/Const';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrCop } from '#game/manager/core/mgrCop';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { mgrTip } from '#game/manager/core/mgrTip';
import { advance, openDialog, startGame, tap } from '#harness/game';
import { CLICK, startAgain } from '#harness/player';
import { ZuModuleZusdkDemo } from '#zusdk/modules/zusdkdemo/ZuModuleZusdkDemo';
import type { CdkDialogBase } from './CdkDialogBase';
import type { vOpCdkDialog } from './vOpCdkDialog';

const { ITEM_ID_GOLD: GOLD, ITEM_ID_RMB: RMB } = Const;

/** Opens a dialog for codes; `enter` types one, confirms it and gives the last tip. */
const open = async <T extends CdkDialogBase>(viewName: string) => {
  const dialog = await openDialog<T>(viewName);
  const tips = vi.spyOn(mgrTip, 'showMsgTip');
  const enter = async (code: string) => {
    mgrTip.closeAllTipDialog();
    dialog.editboxInput.type(code);
    dialog.onTouchButtonConfrim(CLICK);
    // The answer needs game time to arrive; the tip is read only after it.
    await advance(0.6);
    return tips.mock.lastCall?.[0];
  };
  return { dialog, enter };
};

/**
 * Gold comes first, RMB second: callers take the amounts apart by position.
 */
const wealth = () => [mgrPlayer.getItemAmount(GOLD), mgrPlayer.getItemAmount(RMB)];

test('the code word that the gift dialog tells is paid once, also after a reload', async () => {
  const device = await startGame();
  const [gold, rmb] = wealth();
  const heard = vi.fn();
  // Registered before the code is confirmed, or the message would be missed.
  systemEvents.on('MSG_SDK_USE_CDK_SUCCESSFUL', heard);
  const rewards = vi.spyOn(mgrTip, 'addGotItemTip');
  const { dialog } = await open<vOpCdkDialog>('vOpCdkDialog');
  const code = /“(.+)”/.exec(dialog.labelTip.string)![1]!;
  dialog.editboxInput.type(code);
  await tap('vOpCdkDialog/CC_buttonConfrim');
  await advance(0.2);
  const paid: [number, number][] = mgrCfg.get('inner_cdk_db', code, 'rewards');
  // Items that the row doesn't pay count as 0: a row of `[[GOLD, 5]]` would mean 5 more gold and
  // unchanged RMB.
  const by = Object.fromEntries(paid);
  expect(wealth()).toEqual([gold! + (by[GOLD] ?? 0), rmb! + (by[RMB] ?? 0)]);
  expect(rewards.mock.calls.map(([itemId, amount]) => [itemId, amount])).toEqual(paid);
  expect(heard.mock.calls).toEqual([[{ items: paid.map(([itemId, amount]) => ({ itemId, amount })) }]]);

  await startAgain(device);
  // Read after the restart, so that the comparison covers only what the second entry does.
  const now = wealth();
  const { enter } = await open('vCdkDialog');
  expect(await enter(code)).toBe('您已经领过了');
  expect(wealth()).toEqual(now);
  expect((await open<vOpCdkDialog>('vOpCdkDialog')).dialog.labelTip.string).not.toContain(code);
});

test('a code is paid as often as its row says, at least once', async () => {
  await startGame();
  const codes = mgrCfg.getDb('inner_cdk_db') as Record<string, object>;
  // The rows go straight into the loaded table, so the dialog finds them like any other code.
  codes.TWICE = { receiveCount: 2, rewards: [[GOLD, 5]] };
  // A count of 0 still allows one payment: the first entry pays, the second is refused.
  codes.NEVER = { receiveCount: 0, rewards: [[GOLD, 5]] };
  const { enter } = await open('vCdkDialog');
  const tips = [];
  for (const code of ['TWICE', 'TWICE', 'TWICE', 'NEVER', 'NEVER']) tips.push(await enter(code));
  const [paid, refused] = ['领取cdk成功', '您已经领过了'];
  expect(tips).toEqual([paid, paid, refused, paid, refused]);
});

test('the host decides on all other codes', async () => {
  await startGame();
  const gold = mgrPlayer.getItemAmount(GOLD);
  const { enter } = await open('vCdkDialog');
  expect(await enter('')).toBe('请输入兑换码');
  const ask = vi.spyOn(mgrSdk, 'useCdk');
  const agree = vi.spyOn(ZuModuleZusdkDemo.prototype, '_confirm').mockReturnValue(false);
  // The trailing space must reach the host untrimmed. `toString` is a name that plain objects
  // inherit, so a careless lookup in the table would take it for a row.
  const codes = ['你好小汐 ', 'toString'];
  for (const code of codes) expect(await enter(code)).toBe('兑换码无效');
  // Each code is asked once, in order. The empty entry came before the spy, so it isn't in this
  // list.
  expect(ask.mock.calls.flat()).toEqual(codes);
  expect(mgrPlayer.getItemAmount(GOLD)).toBe(gold);
  expect(mgrTip.isWaitingDialogOpened()).toBe(false);
  agree.mockReturnValue(true);
  await enter('HELLO');
  expect(mgrPlayer.getItemAmount(GOLD)).toBeGreaterThan(gold);
});

test('a remote parameter says where to find the code word', async () => {
  await startGame();
  // Set before the dialog opens, because the label is read right afterwards.
  mgrCop.setRemoteValue('b_cdk_tip_show_mini', '1');
  const { dialog } = await open<vOpCdkDialog>('vOpCdkDialog');
  expect(dialog.labelTip.string).toContain('粉丝圈');
});
