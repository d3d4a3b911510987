/*
 * Drives the test hub and its scenes through the real game, with simulated touches, keys of the
 * mouse and stepped time. Most tests open the hub from the main screen, press an entry by its node
 * name and then look at the scene's own state. Since scenes and warps take time to settle, each
 * step is followed by an `advance` before anything is checked.
 */
import { expect, test, vi } from 'vitest';
import { mouseDown, mouseMove, mouseUp, mouseWheel } from '#engine/input/mouse';
import { nodesNamed, reach } from '#engine/input/reach';
import { touchDown, touchUp } from '#engine/input/touch';
import { Label } from '#engine/ui/Label';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrRecordTex } from '#game/manager/core/mgrRecordTex';
import { mgrSound } from '#game/manager/core/mgrSound';
import { advance, isShown, press, startGame, tap, textOf } from '#harness/game';
import { DialogBase } from '#zuframework/view/DialogBase';
import { DebugMouseControlNode } from './scenes/DebugMouseControlNode';
import type { TestAnimNode } from './scenes/TestAnimNode';
import type { TestEditor } from './scenes/TestEditor';
import type { TestPd } from './scenes/TestPd';
import type { TestSound } from './scenes/TestSound';
import type { TestSpine } from './scenes/TestSpine';

const BACK = 'buttonBackToTests';
const size = () => [mgrDirector.width, mgrDirector.height];
/**
 * Other nodes may share the name, so the dialog itself is picked out. The cast checks nothing: a
 * scene that isn't open comes back as undefined.
 */
const sceneNamed = <T>(name: string) => nodesNamed(name).find((node) => node instanceof DialogBase) as T;

/** Opens the test hub from the main screen, as a developer does. */
const openHub = async (): Promise<void> => {
  await startGame();
  await advance(2);
  await press('CC_buttonDevtest');
  // Goes on frame by frame until the hub exists, as the warp has no fixed length here. The two
  // seconds after it let the transition finish.
  while (!nodesNamed('vDevTestDialog').length) await advance(1 / 60);
  await advance(2);
};

/**
 * Starts a game of its own through `openHub`, so call it once in a test.
 */
const openScene = async <T>(name: string): Promise<T> => {
  await openHub();
  await press(`vDevTestDialog/CC_nodeScrollViewContent/${name}`);
  await advance(3);
  return sceneNamed<T>(name);
};

test('the test hub leads to eight scenes and back; then the main screen has its own size again', async () => {
  await openHub();
  // Read afresh on each call, because the hub is a new dialog after every return. The filter drops
  // the hidden template, which sits among the buttons.
  const entries = () =>
    sceneNamed<any>('vDevTestDialog').nodeScrollViewContent.children.filter(({ active }: any) => active);
  const views: string[] = entries().map(({ name }: { name: string }) => name);
  expect(entries().map((item: any) => item.getChildByName('Label').getComponent(Label).string)).toEqual([
    ...['AnimNode', 'Avatar', 'Editor', 'Particle', 'Sound', 'Spine', 'PdTest', 'Plot'],
  ]);
  const sizes: number[][] = [];
  for (const name of views) {
    const item = entries().find((one: any) => one.name === name);
    // Brings the entry into view before the tap. An entry at y -500 scrolls to 400, which leaves
    // 100 above it.
    sceneNamed<any>('vDevTestDialog').scrollViewList.scrollTo({ x: 0, y: -item.y - 100 });
    await advance(0.1);
    await press(item);
    await advance(3);
    // The name is part of the comparison so that a failure tells which scene it was.
    expect([name, isShown(name), isShown('vDevTestDialog')]).toEqual([name, true, false]);
    sizes.push(size());
    await press(BACK);
    await advance(2);
    expect([isShown('vDevTestDialog'), nodesNamed(BACK).length]).toEqual([true, 0]);
  }
  // Only three entries ask for the wide size, yet six scenes have it: the size stays until the
  // main screen. From Editor on, Sound, PdTest and Plot inherit it, while AnimNode and Avatar come
  // before it.
  expect(sizes).toEqual([...Array(2).fill([576, 1024]), ...Array(6).fill([2048, 768])]);
  await press('CC_buttonBack');
  await advance(3);
  // Going home ends the kept size, so the canvas is upright again.
  expect([isShown('vHudDialog'), size()]).toEqual([true, [576, 1024]]);
});

test('two scenes tapped at once open only one, with one way back', async () => {
  await openHub();
  const places = ['TestAnimNode', 'TestAvatar'].map((name) => reach(`CC_nodeScrollViewContent/${name}`));
  // Both fingers are down before either is lifted, so the two taps overlap.
  for (const [id, place] of places.entries()) touchDown(id, place);
  await advance(0.05);
  for (const [id, place] of places.entries()) touchUp(id, place);
  await advance(3);
  await press(BACK);
  await advance(2);
  // One press must be enough to leave. A button left over from the second tap would still be
  // counted here.
  expect([isShown('vDevTestDialog'), nodesNamed(BACK).length]).toEqual([true, 0]);
});

test('the mouse moves the work area, zooms it around the pointer and puts it back', async () => {
  await startGame();
  const area = new DebugMouseControlNode();
  area.setContentSize(4000, 4000);
  // Put above the rest of the canvas, so that nothing else takes the mouse.
  mgrDirector.getRunningSceneCanvas().addChild(area, 99999);
  const drag = async (button: 'left' | 'middle') => {
    mouseDown(button, { x: 100, y: 100 });
    mouseMove({ x: 130, y: 90 });
    await advance(0.05);
    mouseUp(button, { x: 130, y: 90 });
    await advance(0.05);
    return [area.x, area.y];
  };
  // Dragging with the left button does nothing. The middle one moves the area by the way of the
  // pointer: 130 - 100 is 30, and 90 - 100 is -10.
  expect([await drag('left'), await drag('middle')]).toEqual([
    [0, 0],
    [30, -10],
  ]);
  const pointer = { x: 400, y: 700 };
  // The point of the area below the pointer before any zoom. It has to stay there at each scale.
  const under = area.toLocal(pointer);
  // From 1, five notches lead to 1.5, and single notches back lead to 1 and 0.5. The last one
  // changes nothing, as 0.5 is the smallest scale.
  for (const [notches, scale] of [
    [5, 1.5],
    [-1, 1],
    [-1, 0.5],
    [-1, 0.5],
  ] as const) {
    mouseWheel(notches, pointer);
    await advance(0.05);
    const now = area.toLocal(pointer);
    expect([area.scale, now.x, now.y]).toEqual([scale, expect.closeTo(under.x), expect.closeTo(under.y)]);
  }
  // A right click undoes both the drag and the zoom.
  mouseDown('right', pointer);
  mouseUp('right', pointer);
  await advance(0.05);
  expect({ x: area.x, y: area.y, scale: area.scale }).toEqual({ x: 0, y: 0, scale: 1 });
});

test('"TestEditor" warns that it runs in a page, and opens a new editor for each choice', async () => {
  const scene = await openScene<TestEditor>('TestEditor');
  expect([isShown('vPromptDialog'), isShown('vDebugPickerDialog')]).toEqual([true, true]);
  // The warning goes first; the picker with the choices was opened along with it.
  await press('vPromptDialog/CC_button1');
  await press('部件特效');
  const first = scene._editor!;
  expect(first.name).toBe('vEditorPartEffect');
  // the editor may have opened a picker of its own
  for (const { parent } of nodesNamed('vDebugPickerDialog'))
    if (parent instanceof DialogBase) parent.closeDialog(true);
  await advance(0.1);
  // Half of 2048 by 768, the size this scene is shown in.
  const middle = { x: 1024, y: 384 };
  // The right click makes the choices available again after the pickers were closed.
  mouseDown('right', middle);
  mouseUp('right', middle);
  await advance(0.5);
  await press('部件特效');
  // Both editors have the same name, so only the first one being gone proves that a new one was
  // made.
  expect([first.isValid, scene._editor!.name]).toEqual([false, 'vEditorPartEffect']);
});

test('"TestSpine" can hide the clothes, and plays the movements of the chosen skeleton', async () => {
  const scene = await openScene<TestSpine>('TestSpine');
  const ids = () =>
    scene.nodeContent.children.flatMap((list: any) => list.getDatas().map(({ id }: any) => String(id)));
  const all = ids();
  // its name has a slash, which `press` would read as a path
  const clothes = nodesNamed('resetZoom')[0]!.parent!.getChildByName('show/hide 部件')!;
  // No skeleton has been tapped yet, so a movement has nothing to play on.
  await press('mov_4');
  expect(scene.preview).toBeNull();
  await tap(clothes);
  // Ids that begin with a number other than zero, such as '12' or '0012', count as clothes and
  // disappear. 'ui_merge_card' stays.
  expect(ids()).toEqual(all.filter((id) => !/^0*[1-9]/.test(id)));
  await tap(clothes);
  expect(ids()).toEqual(all);

  await tap(reach('ui_merge_card'));
  await advance(0.5);
  expect([scene.selectedSpineId, textOf('TestSpine/CC_labelTitle')]).toEqual([
    'ui_merge_card',
    'ui_merge_card',
  ]);
  // The spy is set only now, so the log holds nothing from the steps before.
  const log = vi.spyOn(console, 'log');
  await press('mov_2');
  expect(log).toHaveBeenCalledWith('spine', 'ui_merge_card', 'start', 'mov_2');
  await press('dispose');
  expect(scene.preview).toBeNull();
  await press('TestAsyncMonitor');
  await advance(1);
  // Keeps the monitor's own lines and drops what else was logged. The order counts: listener 3 is
  // told before listener 2.
  const told = log.mock.calls.map(([text]) => text).filter((text) => /^(开始|结束|赋值|name监听)/.test(text));
  expect(told).toEqual(['开始', '结束', '赋值：', 'name监听1', 'name监听3', 'name监听2']);
});

test('"TestAvatar" takes a picture of the doll, which can be read from the save', async () => {
  const scene = await openScene<any>('TestAvatar');
  // Counted before the pictures are taken: the two presses together add four children.
  const before = scene.nodeContent.childrenCount;
  await press('AvatarCapture');
  await press('AvatarCapture');
  // Read back from the save under its key, not from the nodes on screen.
  const { data } = mgrRecordTex.getData('______test_avatar_save');
  expect({
    width: data.texWidth,
    height: data.texHeight,
    added: scene.nodeContent.childrenCount - before,
  }).toEqual({ width: 512, height: 512, added: 4 });
  // Part ids are joined to one string for each doll, so the lists compare by content.
  const worn = () => scene.avatars.map((one: any) => one.context.structAvatar.getUsedPartIds().join());
  const old = worn();
  await press('randomPart');
  expect(worn()).not.toEqual(old);
  for (const button of ['changeAttachment', 'boneAttach', 'boneChange']) await press(button);
});

test('"TestPd" moves a ribbon: a tagged movement replaces the last one, others add up', async () => {
  const { ribbon } = await openScene<TestPd>('TestPd');
  const running = () => ribbon!.getNumberOfRunningActions();
  await press('testBone0123456-1');
  await press('testBone0123456-1');
  // The second press replaces the seven movements of the first; if they added up there would be
  // 14.
  expect(running()).toBe(7);
  const bone = ribbon!.children.find(({ name }) => name === 'pd_01')!;
  await press('testBone0');
  await press('testBone0');
  // These carry no tag, so both presses keep running on the same bone.
  expect(bone.getNumberOfRunningActions()).toBe(2);
  const angles: number[] = [];
  // Samples a second of movement in ten steps. More than three different rounded angles show that
  // the bone really turns.
  for (let i = 0; i < 10; i++) {
    angles.push(Math.round(bone.angle));
    await advance(0.1);
  }
  expect(new Set(angles).size).toBeGreaterThan(3);
});

test('clips and sounds play when they are chosen; afterwards the music of before comes back', async () => {
  const clips = await openScene<TestAnimNode>('TestAnimNode');
  const log = vi.spyOn(console, 'log');
  await press('47_gongxihuode');
  expect([clips.selectedAnimId, log.mock.calls.some(([kind]) => kind === 'animNode')]).toEqual([
    '47_gongxihuode',
    true,
  ]);
  await press(BACK);
  await advance(2);
  // Noted in the hub, between the two scenes, as the music that has to return.
  const before = mgrSound.getPlayingMusicSoundId();
  await press('TestSound');
  await advance(3);
  // Chosen by a direct call, so the test needn't find the sound in the list.
  sceneNamed<TestSound>('TestSound').onSelectSound(7);
  expect(mgrSound.getPlayingMusicSoundId()).toBe(7);
  await press(BACK);
  await advance(2);
  expect(mgrSound.getPlayingMusicSoundId()).toBe(before);
});
