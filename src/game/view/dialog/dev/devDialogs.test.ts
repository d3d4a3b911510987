/*
 * Drives the testers' tools in a running game: the debug menu, the dialog with commands for the
 * player and the remote parameters, and the picker. Commands are tapped by the text on their row,
 * and the effect is read from the managers, the storage or the list on the screen. The local
 * open() helpers start a game for their test, so amounts and settings are compared within a single
 * game.
 */
import { describe, expect, test, vi } from 'vitest';
import { reach } from '#engine/input/reach';
import { touchCancel, touchDown } from '#engine/input/touch';
import { Color } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import { Label } from '#engine/ui/Label';
import { Const } from '#game/Const';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrCop } from '#game/manager/core/mgrCop';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrTip } from '#game/manager/core/mgrTip';
import { advance, dialogNamed, drag, openDialog, press, startGame, tap, textOf } from '#harness/game';
import { SAVE } from '#harness/player';
import { DebugMenu } from './DebugMenu';
import type { vDebugInfoDialog } from './vDebugInfoDialog';
import { type PickerContext, vDebugPickerDialog } from './vDebugPickerDialog';

test('a debug menu is a column of rows, each of which runs its command', async () => {
  await startGame();
  const ran: string[] = [];
  const menu = new DebugMenu(
    ['one', 'two', 'three'].map((name) => [name, () => ran.push(name)]),
    150,
    50,
  );
  mgrDirector.getRunningSceneCanvas().addChild(menu, 99999);
  const panel = menu.children[0]!;
  const third = panel.getChildByName('three')!;
  expect({ width: panel.width, height: panel.height, x: third.x, y: third.y }).toEqual({
    width: 158,
    height: 166,
    x: 79,
    y: -137,
  });
  await tap('two');
  const color = () => third.getChildByName('Label')!.color;
  // A touch that is cancelled must not run the command: the third row stays green and is missing
  // from the list. The tap that follows runs it and turns the label white again.
  touchDown(0, reach(third));
  await advance(0.1);
  touchCancel(0);
  await advance(0.1);
  expect([ran, color()]).toEqual([['two'], new Color(0, 255, 0)]);
  await tap(third);
  expect([ran, color()]).toEqual([['two', 'three'], Color.WHITE]);
});

describe('the testers’ dialog', () => {
  const open = async () => {
    const device = await startGame();
    return { ...device, dialog: await openDialog<vDebugInfoDialog>('vDebugInfoDialog') };
  };

  test('makes the player rich, but leaves her maximum of energy', async () => {
    const { dialog } = await open();
    // 5 is the energy, which has to stay as it was. 1 and 2 get a large sum on top of the 999 that
    // the others get.
    const ids = [1, 2, 5, 12, 15, 902, 908];
    const before = ids.map((id) => mgrPlayer.getItemAmount(id));
    await tap('大R模式');
    const gained = ids.map((id, i) => mgrPlayer.getItemAmount(id) - before[i]!);
    expect(gained).toEqual([999 + 9999999, 999 + 99999999999, 0, 999, 999, 999, 999]);
    await tap('镜像pk增加一颗星');
    // Compared with the amount before both commands: 999 from the first and one star from this
    // one.
    expect(mgrPlayer.getItemAmount(12) - before[3]!).toBe(1000);
    await tap('关闭');
    expect(dialog.isValid).toBe(false);
  });

  test('gives a suit with a pop-up for each part, and all clothes without any', async () => {
    await open();
    // Replaced by an empty function, so that the pop-ups are counted but don't cover the rows that
    // are tapped next.
    const tip = vi.spyOn(mgrTip, 'addGotItemTip').mockImplementation(() => {});
    const { displayIds } = mgrCfg.get('suit_db', 1017);
    await tap('获得套装【秋月赋】');
    const amounts = () => displayIds.map((id: number) => mgrPlayer.getItemAmount(id));
    expect(amounts()).toEqual(displayIds.map(() => 1));
    await advance(1);
    await tap('获得套装【秋月赋】');
    // A second gift of the same suit leaves each part at 1, yet shows its pop-ups again, so the
    // calls hold the ids twice.
    expect(amounts()).toEqual(displayIds.map(() => 1));
    expect(tip.mock.calls.map(([id]) => id)).toEqual([...displayIds, ...displayIds]);
    await tap('拥有全部部件');
    // The number of pop-ups is still that of the two suits, so the parts added here came without
    // any.
    expect([mgrPlayer.getUnownPartIds(), tip.mock.calls.length]).toEqual([[], 2 * displayIds.length]);
  });

  test('switches the remote parameters, whatever the server says, and lists them at once', async () => {
    const { dialog } = await open();
    // The server's 7 must lose against both commands, which set 1 and then 0.
    mgrCop.setRemoteValue('s_activity_choose', '7');
    // Reads the data behind the list, not its cells, so the line is found even when it is scrolled
    // out of view.
    const shown = () => dialog.reuseList.getDatas().find((line) => line.includes('s_activity_choose'));
    await tap('设置COP为测试值');
    expect([mgrCop.get('s_activity_choose'), shown()]).toEqual(['1', '  [s_activity_choose] = [1]']);
    await tap('设置COP为默认值');
    expect([mgrCop.get('s_activity_choose'), shown()]).toEqual(['0', '  [s_activity_choose] = [0]']);
    const lines = dialog.reuseList.getDatas();
    expect(lines.slice(0, 3)).toEqual([
      '调试信息：',
      'Const.LOCAL_PATCH_INFO未找到！',
      'GAME_VERSION = [1001]',
    ]);
  });

  test('asks for the test patch of the current channel', async () => {
    const { storage } = await open();
    const tip = vi.spyOn(mgrTip, 'showMsgTip');
    await tap('使用测试Patch');
    const asked = () => storage.get(Const.FORCE_PATCH_CHANNEL_NAME_KEY);
    // Without a stored channel nothing is asked for and a tip says why; with v1 the name becomes
    // v1_test_patch.
    expect([asked(), tip.mock.lastCall![0]]).toEqual([null, '未找到正常PATCH CHANNEL值']);
    storage.set('PATCH_CHANNEL', 'v1');
    await tap('使用测试Patch');
    expect(asked()).toBe('v1_test_patch');
  });

  test('empties both copies of the save once the tester has agreed, and the game starts again', async () => {
    const { storage, durable } = await open();
    mgrPlayer.setName('阿夏');
    // Gives the save time to reach both copies; the check below makes sure the name was there
    // before it is looked for in vain at the end.
    await advance(0.2);
    const copies = () => [storage.get(SAVE)!, durable.texts.get(SAVE)!];
    expect(copies().map((text) => text.includes('阿夏'))).toEqual([true, true]);
    await tap('重置存档');
    await advance(0.5);
    // The first button refuses, and the name has to survive that. Only the second one, pressed
    // after asking anew, empties the save.
    await press('vPromptDialog/CC_button1');
    expect(mgrPlayer.getName()).toBe('阿夏');
    await tap('重置存档');
    await advance(0.5);
    await press('vPromptDialog/CC_button2');
    // Long enough for the restart, after which the player has no name and neither copy holds the
    // old one.
    await advance(4);
    expect([mgrPlayer.getName(), copies().map((text) => text.includes('阿夏'))]).toEqual([
      null,
      [false, false],
    ]);
  });
});

describe('the picker', () => {
  // The value equals the index, so a chosen number tells which entry was hit.
  const conf = Array.from({ length: 30 }, (_, i) => ({ text: `no ${i}`, value: i }));
  const open = async (context: Partial<PickerContext>) => {
    await startGame();
    const picker = vDebugPickerDialog.with({ title: '选择', conf, ...context });
    picker.openDialog(true);
    await advance(0.3);
    return picker;
  };
  const cellsOf = ({ list }: vDebugPickerDialog) =>
    list!.cells.map(({ x, width, height }) => [x, width, height]);
  const labelOf = (cell: Node) => cell.getComponentInChildren(Label)!;

  test('gives the value that was chosen and closes; a drag chooses nothing', async () => {
    await startGame();
    const chosen: unknown[] = [];
    mgrTip.showPicker('选择', conf, (value) => chosen.push(value));
    await advance(0.3);
    const picker = dialogNamed('vDebugPickerDialog');
    expect(textOf('CC_labelTitle')).toBe('选择');
    // All cells share one x, which means a single column when no size is given.
    expect(new Set(picker.list!.cells.map(({ x }) => x)).size).toBe(1);
    // A tap beside the picker leaves it open, as bEnableShadowClose is not set here.
    await tap({ x: 20, y: 20 });
    await drag(picker.list!.cells[4]!, picker.list!.cells[1]!);
    const [first] = picker.list!.cells;
    // The touch began on a cell, so its label must also lose the colour of a press once the drag
    // is over.
    expect([chosen, picker.isValid, labelOf(first!).node.color]).toEqual([[], true, Color.WHITE]);
    // The drag has moved the list; back at its head, the third cell stands for value 2 again.
    picker.list!.jumpToHead();
    await advance(0.5);
    await tap(picker.list!.cells[2]!);
    expect([chosen, picker.isValid]).toEqual([[2], false]);
  });

  test('has as many columns as its size allows, and cells of the caller’s size', async () => {
    const wide = await open({
      customSize: { width: 1400, height: 700 },
      customCellSize: { width: 300, height: 300 },
    });
    // Cells in one column share their x, so the number of different x is the number of columns. A
    // width of 1400 holds four cells of 300; a fifth would need 1500.
    const columns = new Set(cellsOf(wide).map(([x]) => x));
    expect({ columns: columns.size, width: wide.list!.width, height: wide.list!.height }).toEqual({
      columns: 4,
      width: 1400,
      height: expect.any(Number),
    });
    // Narrower than a single cell, the picker still gets one column. The cell width of 0 falls
    // back to 300, while the height of 120 is kept.
    const narrow = await open({
      customSize: { width: 100, height: 700 },
      customCellSize: { width: 0, height: 120 },
    });
    expect(new Set(cellsOf(narrow).map(([x]) => x)).size).toBe(1);
    expect(cellsOf(narrow)[0]!.slice(1)).toEqual([300, 120]);
  });

  test('stays open without a callback; its shade closes it where that is allowed', async () => {
    const picker = await open({ bEnableShadowClose: true });
    // With no callback there is nobody to take the value, so the choice doesn't close the picker.
    await tap(picker.list!.cells[0]!);
    expect(picker.bClosing).toBe(false);
    // The same spot as in the first picker test, where the shade didn't close it; the flag makes
    // the difference.
    await tap({ x: 20, y: 20 });
    expect(picker.bClosing).toBe(true);
  });
});
