/*
 * Checks across restarts that mgrSGameStore refunds the ticket of an interrupted game.
 */
import { expect, test } from 'vitest';
import { Const } from '#game/Const';
import { advance, startGame } from '#harness/game';
import { leftBy, owned } from '#harness/player';
import { mgrSGameStore } from './mgrSGameStore';

const TICKET = Const.ITEM_ID_SGAME_BOX_PLAY_COUNT;

test('a page that was killed during a small game gives the ticket back, but only once', async () => {
  let device = await startGame();
  const tickets = owned(TICKET);
  mgrSGameStore.beginGame(TICKET);
  expect(owned(TICKET)).toBe(tickets - 1);
  // The first start refunds and clears `runningTicketId`; the second must find it cleared and add
  // nothing.
  for (let start = 0; start < 2; start++) {
    await advance(0.2);
    device = await startGame(leftBy(device));
    expect(owned(TICKET)).toBe(tickets);
  }
});
