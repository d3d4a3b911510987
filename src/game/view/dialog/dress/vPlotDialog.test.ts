/*
 * Runs the talk dialog inside a started game and checks its way from the first line to the choice,
 * and from there to the place it leads to. Most tests open a talk by its id, press buttons by
 * their node names and read the labels. Where the destination itself doesn't matter,
 * `watchOpening` records it instead of opening it; other tests let it open for real. The last test
 * leaves the dialog aside and checks how `mgrPlot` chooses a talk for a task and remembers it.
 */
import { expect, test, vi } from 'vitest';
import { reach } from '#engine/input/reach';
import { touchDown, touchUp } from '#engine/input/touch';
import { CPartType } from '#game/Const';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrPlot } from '#game/manager/dress/mgrPlot';
import { mgrMainQuestTask } from '#game/manager/quest/mgrMainQuestTask';
import { mgrSmallGameTask } from '#game/manager/smallgame/mgrSmallGameTask';
import { vAvatar } from '#game/view/node/dress/vAvatar';
import { advance, dialogNamed, isShown, openDialog, press, startGame, tap, textOf } from '#harness/game';
import { BESIDE_BOARD } from '#harness/mergeBoard';
import { useNetwork } from '#harness/network';
import type { vPlotDialog } from './vPlotDialog';

/**
 * Ids of talks in the config, named after what each is about or leads to.
 */
const DRESSES = 1;
const SHOES = 2;
const SMALL_GAME = 6;
const NOTICES = 7;
const DUELS = 9;

const open = async (plotId: number, questId?: number): Promise<vPlotDialog> => {
  const dialog = await openDialog<vPlotDialog>('vPlotDialog', { plotId, questId });
  await advance(1);
  return dialog;
};
/**
 * Lists the visible buttons in this fixed order, so that the tests can compare whole arrays.
 */
const buttons = () =>
  ['CC_buttonSkip', 'CC_buttonNext', 'CC_buttonRefuse', 'CC_buttonAccept'].filter(isShown);
const lines = (plotId: number) => mgrPlot.getPlotTalk(plotId).map(({ talkContent }) => talkContent);

/** Notes which dialogs would open, and opens none but the talk itself. */
const watchOpening = () => {
  const opened: unknown[] = [];
  // Taken before the spy replaces it; otherwise the talk's own opening would call the mock again
  // without end.
  const { openDialog: really } = mgrDirector;
  vi.spyOn(mgrDirector, 'openDialog').mockImplementation((name, context, ...more) => {
    if (name === 'vPlotDialog') return really.call(mgrDirector, name, context, ...more) as never;
    opened.push([name, context]);
    // Code that opens a dialog during these tests gets null back instead of a dialog.
    return null;
  });
  return opened;
};

test('a talk goes on line by line to a choice, which leads to the right merge board', async () => {
  await startGame();
  const opened = watchOpening();
  const report = vi.spyOn(mgrStatics, 'statisCommonEvent');
  const dialog = await open(DRESSES);
  const told: string[] = [];
  // The line is noted before the check, so the last one, which comes with the choice, is included.
  // Pressing on would be wrong there, as the next button has given way to the two answers.
  for (;;) {
    told.push(textOf('vPlotDialog/CC_labelContent'));
    if (isShown('CC_buttonAccept')) break;
    expect(buttons()).toEqual(['CC_buttonSkip', 'CC_buttonNext']);
    await press('CC_buttonNext');
  }
  expect(told).toEqual(lines(DRESSES));
  expect([buttons(), textOf('CC_labelAccept')]).toEqual([['CC_buttonRefuse', 'CC_buttonAccept'], '去合成']);
  expect(textOf('CC_labelRightName')).toBe('布婆婆');

  await press('CC_buttonAccept');
  // The list has exactly one entry, so accepting opens the board once and nothing besides it.
  expect(opened).toEqual([['vMergeDialog', expect.objectContaining({ showType: 12 })]]);
  expect(report).toHaveBeenCalledWith(108001, 1);
  expect(dialog.isValid).toBe(false);
});

test('accepting opens the merge board of the task, for which the main screen makes room', async () => {
  await startGame();
  await advance(3);
  await open(SHOES);
  await press('CC_buttonSkip');
  await press('CC_buttonAccept');
  await advance(2);
  const board = dialogNamed('vMergeDialog');
  // The real board opens here, and the main screen's controls are hidden for as long as it is
  // there.
  expect([board.selectedType, isShown('CC_nodeHudUI')]).toEqual([CPartType.SHOE, false]);
  await tap(BESIDE_BOARD);
  await advance(1);
  expect([board.isValid, isShown('CC_nodeHudUI')]).toEqual([false, true]);
});

test('a talk can be skipped to its choice; refusing opens nothing, accepting leads to the small game', async () => {
  await startGame();
  const opened = watchOpening();
  await open(NOTICES);
  await press('CC_buttonSkip');
  // Skipping stops at the last line, where the player still has to answer.
  expect(textOf('vPlotDialog/CC_labelContent')).toBe(lines(NOTICES).at(-1));
  await press('CC_buttonRefuse');
  expect([isShown('vPlotDialog'), opened]).toEqual([false, []]);

  // The quest id given on opening has to come out as the priority task's quest id below.
  await open(SMALL_GAME, 5);
  await press('CC_buttonSkip');
  await press('CC_buttonAccept');
  expect(opened).toEqual([['vSmallGameMainDialog', expect.anything()]]);
  expect([mgrSmallGameTask.priorityTaskType, mgrSmallGameTask.priorityTaskQuestId]).toEqual([3, 5]);
});

test('the back gesture skips to the choice, then refuses', async () => {
  const { host } = await startGame();
  const opened = watchOpening();
  await open(NOTICES);
  // The first back leaves the dialog open at its choice, the second closes it like a refusal.
  for (const still of [true, false]) {
    host.events.emit('back');
    await advance(1);
    expect(isShown('vPlotDialog')).toBe(still);
  }
  expect(opened).toEqual([]);
});

test('while the place it leads to loads, an impatient tap opens nothing else', async () => {
  await startGame();
  await advance(3);
  // The point is looked up while the main screen is still uncovered, since the talk will lie over
  // this button.
  const merge = reach('CC_buttonSpeed');
  await open(DUELS);
  await press('CC_buttonSkip');
  // Set once the talk is open, so it affects just what is loaded after accepting.
  useNetwork(() => 2);
  await press('CC_buttonAccept');
  // Taps every half second for 2.5 seconds, at a point where the merge board would open if the
  // main screen took the touch.
  for (let i = 0; i < 5; i++) {
    await advance(0.5);
    await tap(merge);
  }
  await advance(10);
  expect([isShown('vPkMirrorDialog'), isShown('vMergeDialog')]).toEqual([true, false]);
});

test('a double tap, or a second finger on the other button, skips without answering', async () => {
  await startGame();
  const dialog = await open(DRESSES);
  // Both points are kept from the start, because these buttons are gone once the skip has worked
  // and the later touches must still land in the same places.
  const [skip, next] = [reach('CC_buttonSkip'), reach('CC_buttonNext')];
  await tap(skip);
  await advance(0.1);
  // This tap falls where an answer may have appeared by now, and it must not count as one.
  await tap(skip);
  await advance(0.6);
  expect([dialog.bClosing, buttons()]).toEqual([false, ['CC_buttonRefuse', 'CC_buttonAccept']]);

  const again = await open(DRESSES);
  // Both fingers are down before either is lifted, so each button has a touch begun on it when the
  // skip is handled.
  touchDown(0, skip);
  touchDown(1, next);
  await advance(0.05);
  touchUp(0, skip);
  touchUp(1, next);
  await advance(0.6);
  expect([again.bClosing, textOf('vPlotDialog/CC_labelContent')]).toEqual([false, lines(DRESSES).at(-1)]);
});

test('the doll of 苏小汐 changes sides with her lines, and is destroyed with the dialog', async () => {
  await startGame();
  // The spine ids stay the same in all three lines, so a change of side can come from the names
  // alone.
  const line = { talkContent: '', leftSpineId: 'bu', rightSpineId: 'lin', leftScale: 1, rightScale: 0.9 };
  // Returned for whatever id is asked, so the id passed to `open` doesn't matter to this test.
  vi.spyOn(mgrPlot, 'getPlotTalk').mockReturnValue([
    { ...line, index: 1, leftName: '我', rightName: '林老师' },
    { ...line, index: 2, leftName: '布婆婆', rightName: '我', bRightNameHidden: true },
    { ...line, index: 3, leftName: '布婆婆', rightName: '' },
  ] as never);
  const dialog = await open(DRESSES);
  const { nodeLeftSpine: left, nodeRightSpine: right } = dialog;
  const her = left.children[0]!;
  const plates = () => [dialog.nodeLeftName.active, dialog.nodeRightName.active];
  expect({ bAvatar: her instanceof vAvatar, right: right.childrenCount, plates: plates() }).toEqual({
    bAvatar: true,
    right: 1,
    plates: [true, true],
  });
  await press('CC_buttonNext');
  // She has moved to the right, and the left side holds one figure again. The right plate stays
  // hidden although a name is given, because of `bRightNameHidden`.
  expect([right.children, left.childrenCount, plates()]).toEqual([[her], 1, [true, false]]);
  // the right side is scaled twice, as the table expects
  expect(right.scale).toBe(0.9);
  // a tap on the text leads on, too
  await tap(dialog.labelContent.node.toWorld());
  // With no name on the right she is taken off the stage but not destroyed, so a later line could
  // show her again.
  expect({ right: right.childrenCount, left: left.childrenCount, isValid: her.isValid }).toEqual({
    right: 0,
    left: 1,
    isValid: true,
  });
  // She has no parent at this point, so destroying the dialog's nodes wouldn't reach her; the
  // dialog has to do it itself.
  dialog.closeDialog(true);
  await advance(0.1);
  expect(her.isValid).toBe(false);
});

test('a talk without lines does not open', async () => {
  await startGame();
  // A missing id and an unknown one end alike: the dialog is no longer valid once opening is done.
  expect((await openDialog('vPlotDialog', { plotId: null })).isValid).toBe(false);
  expect((await openDialog('vPlotDialog', { plotId: 404 })).isValid).toBe(false);
});

test('a task keeps its talk, also after a restart, until the next task has another one', async () => {
  const { host, storage } = await startGame();
  const task = vi.spyOn(mgrMainQuestTask, 'getQuest').mockReturnValue(undefined);
  vi.spyOn(mgrMainQuestTask, 'getMergeType').mockReturnValue('17');
  const tasks = Object.values(mgrCfg.getDb('daily_quest_main_task_db')!);
  expect(mgrPlot.getPlot()).toBe(null);

  // This task doesn't lead to the merge board, so its talks are found under key 1 although the
  // merge type is mocked as 17.
  task.mockReturnValue({ ...tasks[0]!, jumpName: 'vConcertPosterDialog', plotIds: { 1: [8, 9, 10] } });
  const chosen = mgrPlot.getPlot()!;
  expect([8, 9, 10]).toContain(chosen);
  // Asked ten times, since a new draw from three talks on each call would hardly give the same one
  // throughout.
  for (let i = 0; i < 10; i++) expect(mgrPlot.getPlot()).toBe(chosen);
  host.hide();
  // The new game starts from a copy of the stored texts, so the choice survives just if it was
  // saved by then. The mocked task stays in place.
  await startGame({ storage: Object.fromEntries(storage.texts) });
  for (let i = 0; i < 10; i++) expect(mgrPlot.getPlot()).toBe(chosen);

  const merging = tasks.find(({ jumpName }) => jumpName === 'vMergeDialog')!;
  task.mockReturnValue(merging);
  const talk = mgrPlot.getPlot();
  // For a merge task the talks come from the entry of its merge type, here 17, and that type can
  // be found again from the talk's id.
  expect(merging.plotIds[17]).toContain(talk);
  expect(mgrPlot.getMergeTypeByPlotId(talk)).toBe('17');
  task.mockReturnValue({ ...tasks[0]!, jumpName: 'vShopDialog', plotIds: {} });
  // A task without talks gives null, but the last chosen talk stays remembered.
  expect([mgrPlot.getPlot(), mgrPlot.currentPlotId]).toEqual([null, talk]);
  expect([mgrPlot.getMergeTypeByPlotId(null), mgrPlot.getMergeTypeByPlotId(8)]).toEqual([null, null]);
});
