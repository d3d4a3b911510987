/*
 * Checks what happens when a dialog is opened twice, and that the test panel copes with many
 * buttons. The second test hands in its own groups through the context, so it doesn't depend on
 * the files in `tests`.
 */
import { expect, test } from 'vitest';
import { nodesNamed } from '#engine/input/reach';
import { ScrollView } from '#engine/ui/ScrollView';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { advance, drag, openTestView, startGame, tap } from '#harness/game';
import { DialogBase } from '#zuframework/view/DialogBase';
import type { TestGroup } from './vTestDialog';

test('a new dialog closes the open one of the same name, whose callbacks run', async () => {
  await startGame();
  await openTestView('vTestDialog');
  const log: string[] = [];
  // The number tells in the log whose callbacks ran.
  const noting = (n: number) => ({
    fOnDialogClose: () => log.push(`${n} closes`),
    fOnDialogCloseCompleted: () => log.push(`${n} closed`),
  });
  const first = mgrDirector.openDialog('vPromptDialog', noting(1))!;
  await advance(0.1);
  const second = mgrDirector.openDialog('vPromptDialog', noting(2))!;
  // Checked with no time passing after the second call: both callbacks of the first have run,
  // though the second hasn't loaded. Whether the first is still valid is left open until later.
  expect([log, first.isValid, second.isResourceLoaded()]).toEqual([
    ['1 closes', '1 closed'],
    expect.anything(),
    false,
  ]);
  await advance(0.5);
  // The first no longer counts as open once time has passed.
  expect(DialogBase.getDialogReferenceCount('vPromptDialog')).toBe(1);
  expect([first.isValid, second.isOpenCompleted()]).toEqual([false, true]);
});

test('a hundred tests stand in a list that scrolls, and each runs on its tap', async () => {
  await startGame();
  await openTestView('vTestDialog');
  await tap('vTestDialog/CC_buttonClose');
  await advance(0.5);
  expect(nodesNamed('vTestDialog')).toEqual([]);

  const ran: string[] = [];
  const groups: TestGroup[] = Array.from({ length: 10 }, (_, g) => ({
    title: `${g}`,
    tests: Object.fromEntries(
      Array.from({ length: 10 }, (_, t) => [`${g}-${t}`, () => ran.push(`${g}-${t}`)]),
    ),
  }));
  mgrDirector.openDialog('vTestDialog', { groups }, true);
  await advance(0.1);
  // Found last to first, so the order is turned round: index 1 is then '0-1' and index 99 is
  // '9-9'.
  const buttons = nodesNamed('CC_buttonRun').reverse();
  expect(buttons).toHaveLength(100);
  await tap(buttons[1]!);
  // Begins on the button of '0-4', which must scroll the list and not run that test.
  await drag(buttons[4]!, buttons[0]!);
  expect(ran).toEqual(['0-1']);
  const list = nodesNamed('CC_scrollTests')[0]!.getComponent(ScrollView)!;
  expect(list.offset.y).toBeGreaterThan(100);
  // The last button lies outside the visible part until the list is at its end.
  list.scrollToEnd('bottom');
  await tap(buttons[99]!);
  expect(ran).toEqual(['0-1', '9-9']);
});
