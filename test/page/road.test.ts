import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { press, SELDOM } from './hand';
import { test } from './page';

const [DRESS, HAIR, HAIR_DECO, SHOES, WING, NECKLACE] = [12, 11, 14, 17, 13, 15];
/** All are hers from the start, and together enough for the first stage. */
const SUITABLE = [
  [DRESS, 12036],
  [HAIR, 11001],
  [HAIR_DECO, 14036],
  [SHOES, 18002],
  [WING, 13001],
  [NECKLACE, 15001],
] as const;

const appears = (page: Page, node: string) =>
  page.waitForFunction((name) => window.__game!.where(name), node, SELDOM);
const leaves = (page: Page, node: string) =>
  page.waitForFunction((name) => !window.__game!.where(name), node, SELDOM);

/** The button that closes a reward; the second one when a video is offered. */
const GO_ON = ['CC_buttonClose', 'CC_buttonCloseExternal'];

test('the first stage is played by touches, from the main screen and back', async ({ page, hand }) => {
  await press(page, hand, 'CC_buttonDailyQuest', 'vDailyQuestDialog');
  await press(page, hand, 'vDailyQuestListItem12101/CC_buttonGo', 'vPreviewDialog');
  await press(page, hand, 'CC_buttonStart', 'vStoryDialog');
  await press(page, hand, 'CC_buttonSkip', `vRoomDialog.nodePartType${DRESS}`);
  await leaves(page, 'CC_nodeMask');
  for (const [type, part] of SUITABLE) {
    const cell = `vRoomDialog.nodePart${part}`;
    await press(page, hand, `vRoomDialog.nodePartType${type}`, cell);
    // the lists slide to their places
    await hand.rest(1);
    // on a busy machine a tap may last so long that it holds the cell
    await press(page, hand, cell, `${cell}/CC_spriteUsed`);
    await leaves(page, 'CC_nodeMask');
    await hand.tap('CC_nodeAvatarArea');
  }
  await press(page, hand, 'CC_buttonSubmit', 'vResultDialog');
  await appears(page, 'CC_nodeStageYes');
  await appears(page, 'vGotCoinDialog');
  await press(page, hand, GO_ON, 'vGotItemDialog');
  await press(page, hand, GO_ON, 'CC_buttonBack');
  await press(page, hand, 'CC_buttonBack', 'vDailyQuestDialog');
  expect(await page.evaluate(() => window.__game!.where('vResultDialog'))).toBeNull();
});
