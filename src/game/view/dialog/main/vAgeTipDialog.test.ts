import { expect, test } from 'vitest';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { advance, startGame } from '#harness/game';

test.each([
  ['适合12周岁以上', /^适合12周岁以上$/],
  ['', /^本游戏是一款玩法简单的休闲游戏/],
])('the notice is the channel’s "%s", else our own', async (ageLevelInfo, shown) => {
  await startGame();
  mgrSdk.sdkback_getBaseChannelInfoResult({ ageLevelInfo });
  const dialog = mgrDirector.openDialog('vAgeTipDialog')!;
  await advance(0.5);
  expect(dialog.labelContent.string).toMatch(shown);
});
