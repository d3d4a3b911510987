/*
 * Opens the age notice with texts of the channel and checks which text is shown, and that a long
 * one can be scrolled to its end.
 */
import { expect, test } from 'vitest';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { advance, drag, openDialog, startGame } from '#harness/game';
import type { vAgeTipDialog } from './vAgeTipDialog';

test.each([
  ['适合12周岁以上', /^适合12周岁以上$/],
  ['', /^本游戏是一款玩法简单的休闲游戏/],
])('the age notice is that of the channel ("%s"), else our own', async (ageLevelInfo, shown) => {
  await startGame();
  // This has to come before the dialog opens, which reads the channel's text once, when its
  // resources have loaded.
  mgrSdk.sdkback_getBaseChannelInfoResult({ ageLevelInfo });
  const dialog = mgrDirector.openDialog('vAgeTipDialog')!;
  await advance(0.5);
  expect(dialog.labelContent.string).toMatch(shown);
});

test('an age notice of any length can be read to its end, and leaves the button free', async () => {
  await startGame();
  mgrSdk.sdkback_getBaseChannelInfoResult({
    ageLevelInfo: '认证为未成年人的用户将接受以下管理。'.repeat(30),
  });
  const { labelContent, nodeNotice, buttonOk } = await openDialog<vAgeTipDialog>('vAgeTipDialog');
  const seen = nodeNotice.worldBox();
  const button = buttonOk.node.worldBox();
  // `y` is the lower edge and grows upwards, so the window of the text ends above the button.
  expect(seen.y).toBeGreaterThanOrEqual(button.y + button.height);
  // The text reaches below its window. Otherwise there would be nothing to scroll, and the last
  // check would prove nothing.
  expect(labelContent.node.worldBox().y).toBeLessThan(seen.y);
  for (let n = 0; n < 4; n++) await drag({ x: 288, y: 420 }, { x: 288, y: 680 });
  await advance(2);
  expect(labelContent.node.worldBox().y).toBeCloseTo(seen.y, 0);
});
