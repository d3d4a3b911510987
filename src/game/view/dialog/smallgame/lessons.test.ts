/*
 * Plays five moments of the guide as a player would and checks when a lesson shows, what ends it
 * and that it then counts as guided. Each test starts from playUpTo with a lesson's number, opens
 * a dialog through mgrDirector, lets game time pass with advance and taps. What is on show is read
 * with lesson(), what is over from mgrGuide.
 */
import { expect, test } from 'vitest';
import { nodesNamed } from '#engine/input/reach';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSGameBox } from '#game/manager/smallgame/mgrSGameBox';
import { mgrSGameStore } from '#game/manager/smallgame/mgrSGameStore';
import { advance, tap } from '#harness/game';
import { ANYWHERE, lesson, playUpTo } from '#harness/lessons';

/**
 * The first four are lessons, given as numbers to playUpTo and isGuided; lesson() names the one on
 * show as text, so 8 comes back as '8'. SAILOR_SUIT is a row of suit_db.
 */
const TOWN = 8;
const SUITS = 9;
const SKEWERS = 14;
const A_SUIT_WAITS = 15;
const SAILOR_SUIT = 4002;

test.each([
  ['the house that it speaks of', 'CC_buttonBuildingGame2'],
  ['the other house', 'CC_buttonBuildingGame1'],
  ['the way back', 'vSmallGameMainDialog/CC_buttonClose'],
])('the first visit of the town is explained until she taps %s', async (_, button) => {
  await playUpTo(TOWN);
  mgrDirector.warpDialogWithEffect('vSmallGameMainDialog');
  await advance(5);
  // While the explanation is up the lesson is not yet guided; that comes with the tap.
  expect([lesson(), mgrGuide.isGuided(TOWN)]).toEqual([['8', true], false]);
  await tap(button);
  await advance(3);
  expect([mgrGuide.isGuiding(), mgrGuide.isGuided(TOWN)]).toEqual([false, true]);
});

test('a shop explains what suits do, but leads a player without one into no empty list', async () => {
  await playUpTo(SUITS);
  mgrSGameBox.level = 2;
  mgrDirector.warpDialogWithEffect('vSmallGameMainDialog', { gameId: 2 });
  await advance(6);
  expect(lesson()).toEqual(['9', true]);
  await tap(ANYWHERE);
  await advance(1);
  expect([mgrGuide.isGuiding(), mgrGuide.isGuided(SUITS)]).toEqual([false, true]);
});

test('once she has a whole suit, the shop shows where it goes', async () => {
  await playUpTo(A_SUIT_WAITS);
  // One of each item in the suit's displayIds makes the suit whole.
  for (const id of mgrCfg.get('suit_db', SAILOR_SUIT, 'displayIds')) mgrPlayer._setItemAmount(id, 1);
  mgrDirector.warpDialogWithEffect('vSmallGameMainDialog', { gameId: 2 });
  await advance(6);
  expect(lesson()).toEqual(['15', true]);
  await tap('vSmallGamePreviewDialog/CC_buttonSuitItem1');
  await advance(2);
  // The tap on the suit leads from 15 to 17, but what is asked for at the end is still 15.
  expect(lesson()).toEqual(['17', true]);
  // the hand lies over the suit itself
  await tap(nodesNamed('CC_nodeGuideDress')[0]!.toWorld({ x: 0, y: 0 }));
  await advance(1);
  // The suit must really hang in holder 1 of game 2, the game whose shop was opened.
  expect([mgrSGameStore.getSuitIdInHolder(2, 1), mgrGuide.isGuided(A_SUIT_WAITS)]).toEqual([
    SAILOR_SUIT,
    true,
  ]);
});

test('closing the shop instead ends the lesson for good', async () => {
  await playUpTo(A_SUIT_WAITS);
  for (const id of mgrCfg.get('suit_db', SAILOR_SUIT, 'displayIds')) mgrPlayer._setItemAmount(id, 1);
  mgrDirector.warpDialogWithEffect('vSmallGameMainDialog', { gameId: 2 });
  await advance(6);
  // She leaves while 15 is up, without putting the suit on, and 15 is guided all the same.
  await tap('vSmallGamePreviewDialog/CC_buttonClose');
  await advance(1);
  expect([mgrGuide.isGuiding(), mgrGuide.isGuided(A_SUIT_WAITS)]).toEqual([false, true]);
});

test('the first skewers wait until she has read what to do', async () => {
  await playUpTo(SKEWERS);
  mgrDirector.warpDialogWithEffect('vSmallGameGourdDialog', { gameId: 1, stageId: 1 });
  await advance(4);
  expect(lesson()).toEqual(['14', true]);
  await tap(ANYWHERE);
  await advance(1);
  expect([mgrGuide.isGuiding(), mgrGuide.isGuided(SKEWERS)]).toEqual([false, true]);
});
