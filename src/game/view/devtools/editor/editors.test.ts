/*
 * Works the part editors through taps, drags, typed text and the mouse wheel in a started game,
 * then checks the nodes, the tips and the files they write to storage. Before each test a new
 * device is started and tips are gathered in an array instead of being shown. The effect tests
 * reach their editor through the list of tools, the offset tests by its name through openEditor.
 * `device`, `host` and `tips` are shared, so openHost must have run before `host` is used.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { ClipPlayer, ParticleSystem } from '#engine/animation';
import { mouseWheel } from '#engine/input/mouse';
import { nodesNamed } from '#engine/input/reach';
import type { Node } from '#engine/scene/Node';
import { EditBox } from '#engine/ui/EditBox';
import { Label } from '#engine/ui/Label';
import { CPartType, ResourceType } from '#game/Const';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrTip } from '#game/manager/core/mgrTip';
import { EFFECT_LAYOUT_FILE } from '#game/manager/dress/cosmetic/effectLayout';
import { registerTestViews } from '#game/testAccess';
import { advance, dialogNamed, drag, openDialog, startGame, tap } from '#harness/game';
import type { TestEditor } from '../scenes/TestEditor';
import type { PartEditor } from './PartEditor';
import type { vEditorPartEffect } from './vEditorPartEffect';
import type { vEditorPartExplorer } from './vEditorPartExplorer';
import type { vEditorPartExtraLayout } from './vEditorPartExtraLayout';

const SHIRT = 12001;
const SKIRT = 12002;
/** A dress that has two effects. */
const GOWN = 12014;
const STAR = '47_star_loop_01';

let device: Awaited<ReturnType<typeof startGame>>;
let host: TestEditor;
let tips: string[];

const row = (partId: number) => mgrCfg.get('cosmetic_part_db', partId);
/**
 * A file that was never written reads as {}, so asking it for a part gives undefined and does not
 * throw.
 */
const stored = (file = EFFECT_LAYOUT_FILE) => JSON.parse(device.storage.get(file) ?? '{}');
const editBox = (name: string): EditBox => nodesNamed(`${name}/CC_editboxValue`)[0]!.getComponent(EditBox)!;

beforeEach(async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  device = await startGame({ width: 2048, height: 768 });
  device.server.on(EFFECT_LAYOUT_FILE, () => '');
  tips = [];
  vi.spyOn(mgrTip, 'showMsgTip').mockImplementation((text) => void tips.push(text));
});

/** Opens "TestEditor" on a canvas of the size that the test hub gives it. */
const openHost = async (): Promise<void> => {
  // This must come first, as TestEditor is among the testers' views and is opened by its name.
  await registerTestViews();
  // Equal minimum and maximum fix the scene at the size that startGame was given. The drags below
  // count on one pixel being one unit while the preview isn't zoomed.
  mgrDirector.refreshCurrentSceneSize({ minWidth: 2048, maxWidth: 2048, minHeight: 768, maxHeight: 768 });
  host = await openDialog<TestEditor>('TestEditor', { bIgnoreEnv: true });
};

/** Opens an editor that the list of tools doesn't have. */
const openEditor = async <T extends PartEditor>(name: string): Promise<T> => {
  await openHost();
  host.openEditor(name);
  await advance(0.5);
  // The cast checks nothing, so the name passed in has to belong to the type the caller asks for.
  return host._editor as T;
};

const pick = async (text: string): Promise<void> => {
  const picker = nodesNamed('vDebugPickerDialog')[0]!;
  // The text must match in full and the label must be active. If none does, find gives undefined
  // and the tap has no target.
  const isIt = (node: Node) => node.activeInScene && node.getComponent(Label)?.string === text;
  await tap([...picker.descendants()].find(isIt)!);
  await advance(0.3);
};

const choosePart = async (partId: number): Promise<void> => {
  // A cell of the part list is found by its label, which is the id, a dash and the name from the
  // part's row.
  await tap(`${partId}-${row(partId).name}`);
  await advance(0.5);
};

describe('effects', () => {
  let editor: vEditorPartEffect;
  const ids = (): string[] => editor.effectNodes.map(({ id }) => id);

  beforeEach(async () => {
    await openHost();
    await pick('部件特效');
    editor = host._editor as vEditorPartEffect;
  });

  test('an effect put on a shirt is saved, shows in the dressing room and is sent to the project', async () => {
    // a tap beside the first question closes it
    await tap({ x: 400, y: 20 });
    await advance(0.5);
    await tap('+ Particle');
    // Without a category the command gives a tip and the question comes up again, which is why the
    // next pick finds a picker.
    expect(tips).toEqual(['请选择服装分类']);
    await advance(0.3);
    await pick('服装');
    await tap('+ Particle');
    expect(tips.at(-1)).toBe('请选择一个服装');
    await choosePart(SHIRT);
    // Choosing a part that has no effects writes nothing: the file is still absent from storage.
    expect([editor.effectNodes, device.storage.get(EFFECT_LAYOUT_FILE)]).toEqual([[], null]);
    await tap('+ Particle');
    await advance(5);
    // the gallery repeats effects that burst only once
    for (const id of [STAR, 'bao_2']) {
      const [particle] = nodesNamed(id).flatMap((cell) => cell.getComponentsInChildren(ParticleSystem));
      expect(particle!.particleCount).toBeGreaterThan(0);
    }
    await pick(STAR);
    const star = editor.effectNodes[0]!;
    expect(stored()[SHIRT]).toEqual([
      { resType: 3, id: STAR, name: STAR, order: 1000, posX: 0, posY: 0, scaleX: 1, scaleY: 1, rotate: 0 },
    ]);

    // the wheel has zoomed in, but places are saved in the units of the doll
    for (let i = 0; i < 2; i++) mouseWheel(1, star.toWorld());
    await advance(0.1);
    expect(editor.context.nodeRoot.scale).toBe(2);
    const from = star.toWorld();
    // At a scale of 2 the 41 pixels across are 20.5 units, which Carry floors to 20, and the 300
    // pixels upwards are 150 units.
    await drag(from, { x: from.x + 41, y: from.y + 300 });
    expect({ x: star.x, y: star.y, text: editBox('CC_nodeX').string }).toEqual({ x: 20, y: 150, text: '20' });
    expect(stored()[SHIRT]).toMatchObject([{ posX: 20, posY: 150 }]);

    // Until the host is closed, changes stay in the device's storage. Closing it sends a single
    // request, with the shirt as its one key.
    expect(device.server.requests.filter(({ url }) => url.includes(EFFECT_LAYOUT_FILE))).toEqual([]);
    host.closeDialog(true);
    await advance(1);
    const sent = device.server.requests.filter(({ url }) => url.includes(EFFECT_LAYOUT_FILE));
    expect(sent.map(({ body }) => JSON.parse(body!))).toEqual([{ [SHIRT]: stored()[SHIRT] }]);

    await tap('CC_buttonFreeDress');
    await advance(5);
    const room = dialogNamed('vRoomDialog');
    const shown = room.viewAvatar.effects[CPartType.DRESS]!;
    expect([shown.partId, shown.nodes.map(({ resId, x, y }) => [resId, x, y])]).toEqual([
      SHIRT,
      [[STAR, 20, 150]],
    ]);
  });

  test('choosing a part saves all its effects once, in full, and lists them by kind and id', async () => {
    const loose = [
      { resType: ResourceType.SPINE, id: 'guide_click', pos: { x: 5 }, scale: 0.5, rotation: 10, apx: 1 },
      { resType: ResourceType.PARTICLE, id: 'nowhere' },
      { resType: ResourceType.PARTICLE, id: STAR, order: -100, scaleX: 0, scaleY: 2 },
    ];
    // This changes the row that mgrCfg hands out, so the editor finds these three entries when the
    // shirt is chosen.
    row(SHIRT).effectResources = loose;
    const set = vi.spyOn(device.storage, 'set');
    await pick('服装');
    vi.spyOn(console, 'warn').mockImplementation(() => {});
    await choosePart(SHIRT);
    expect(set.mock.calls.filter(([key]) => key === EFFECT_LAYOUT_FILE)).toHaveLength(1);
    // These are the values PlacedEffect falls back on. A scaleX of 0 counts as not given and
    // becomes 1, a single `scale` of 0.5 fills both axes, and a `pos` without y gets 0.
    const written = { name: '', order: 0, posX: 0, posY: 0, scaleX: 1, scaleY: 1, rotate: 0 };
    expect(stored()[SHIRT]).toEqual([
      { ...written, resType: 2, id: 'guide_click', posX: 5, scaleX: 0.5, scaleY: 0.5, rotate: 10 },
      { ...written, resType: 3, id: 'nowhere' },
      { ...written, resType: 3, id: STAR, order: -100, scaleY: 2 },
    ]);
    // The order follows sortNumber. The character codes of 'nowhere' add up to 760, so kind 3
    // gives 3760; 'guide_click' gives 21139 and the star 31373. A kind of 3 can therefore come
    // before a kind of 2.
    expect(ids()).toEqual(['nowhere', 'guide_click', STAR]);
    expect([editor.selectedEffectNode!.id, editor.nodeController.target]).toEqual([
      'nowhere',
      editor.effectNodes[0],
    ]);
    await tap('guide_click');
    // The field shows the angle with its sign turned round: the stored 10 reads as -10. The anchor
    // comes from `apx`, which the saved entry does not contain.
    expect([editBox('CC_nodeRotation').string, editor.effectNodes[1]!.anchorX]).toEqual(['-10', 1]);
  });

  test('effects are deleted, cloned, and carried over to another part', async () => {
    await pick('服装');
    // With no part chosen all four commands refuse. Their tips stay in the array, so the next
    // check starts at the fifth.
    for (const command of ['删除选中项', '克隆选中项', '复制选中项', '粘贴']) await tap(command);
    expect(tips).toEqual(['没有可以删除的', '没有可以克隆的', '没有可以复制的', '没有可以粘贴的']);
    await choosePart(SHIRT);
    // A shirt without effects can be copied too: both commands report success and the list stays
    // empty.
    await tap('复制全部');
    await tap('粘贴');
    expect([tips.slice(4), ids()]).toEqual([['复制成功', '粘贴成功'], []]);

    editor.selectPart(GOWN);
    expect(ids()).toEqual([STAR, STAR]);
    const [first, second] = editor.effectNodes;
    editor.selectEffect(second!);
    // The clone goes to the end of the list, becomes the selected effect and lies exactly on the
    // one it was made from.
    await tap('克隆选中项');
    const clone = editor.effectNodes[2]!;
    expect({ selected: editor.selectedEffectNode, x: clone.x, y: clone.y, scaleX: clone.scaleX }).toEqual({
      selected: clone,
      x: 70,
      y: 190,
      scaleX: 1.2,
    });
    // of two effects in one place the first one is dragged
    const at = clone.toWorld();
    await drag(at, { x: at.x + 10, y: at.y });
    // The 10 pixels move the second effect from 70 to 80. A drag changes the target of the
    // transform but not the selection, which stays with the clone.
    expect({
      x: second!.x,
      cloneX: clone.x,
      target: editor.nodeController.target,
      selected: editor.selectedEffectNode,
    }).toEqual({ x: 80, cloneX: 70, target: second, selected: clone });
    // No effect lies here, so the touch takes the target away and again leaves the selection as it
    // was.
    await tap({ x: 1200, y: 40 });
    expect([editor.nodeController.target, editor.selectedEffectNode]).toEqual([null, clone]);

    await tap('复制全部');
    editor.selectPart(SHIRT);
    await tap('粘贴');
    expect(stored()[SHIRT]).toEqual(stored()[GOWN]);
    await tap('删除选中项');
    expect(editor.selectedEffectNode).toBe(editor.effectNodes[1]);
    editor.selectEffect(editor.effectNodes[0]!);
    await tap('删除选中项');
    expect(editor.selectedEffectNode).toBe(editor.effectNodes[0]);
    await tap('删除选中项');
    // Deleting the last effect leaves an empty array under the shirt's key. The gown still has its
    // three, so what was pasted are copies of their own.
    expect([editor.selectedEffectNode, stored()[SHIRT], stored()[GOWN].length]).toEqual([null, [], 3]);
    // It belonged to the gown's preview, which was destroyed when the shirt's took its place.
    expect(first!.isValid).toBe(false);
  });

  test('a clip plays in the gallery and on the doll', async () => {
    await pick('服装');
    editor.selectPart(SHIRT);
    await tap('+ AnimNode');
    await advance(0.5);
    await pick('47_baoxiang_glow');
    expect(editor.effectNodes[0]!.getComponentInChildren(ClipPlayer)!.isPlaying).toBe(true);
  });

  test('the transform is typed, kept in proportion, and set by its arrows', async () => {
    await pick('服装');
    editor.selectPart(GOWN);
    const effect = editor.effectNodes[0]!;
    const type = (name: string, ...texts: string[]) => {
      for (const text of texts) editBox(name).type(text);
    };
    // These are the contents of the box after each key. The last is empty and posX is still -12
    // below, so an emptied box does not change the value.
    type('CC_nodeX', '-', '-1', '-12', '');
    type('CC_nodeRotation', '30');
    type('CC_nodeOrder', '3');
    type('CC_nodeScaleX', '0', '0.', '0.5');
    expect(stored()[GOWN][0]).toMatchObject({ posX: -12, rotate: -30, order: 3, scaleX: 0.5, scaleY: 1 });
    await tap('CC_nodeEqualScale');
    // Both axes get the typed number. The earlier ratio of 0.5 to 1 is not kept, or scaleX would
    // be 1 here.
    type('CC_nodeScaleY', '2');
    expect({ scaleX: effect.scaleX, scaleY: effect.scaleY, text: editBox('CC_nodeScaleX').string }).toEqual({
      scaleX: 2,
      scaleY: 2,
      text: '2',
    });
    await tap('↗');
    type('CC_nodeSkewX', '15');
    expect({ anchorX: effect.anchorX, anchorY: effect.anchorY, skewX: effect.skewX }).toEqual({
      anchorX: 1,
      anchorY: 1,
      skewX: 15,
    });
    // The nine are resType, id, name, order, posX, posY, scaleX, scaleY and rotate. The anchor and
    // the skew set above change the node but are not saved.
    expect(Object.keys(stored()[GOWN][0])).toHaveLength(9);
    await drag('CC_nodeX/CC_nodeArrow', { x: 2040, y: 400 });
    expect(effect.x).toBeGreaterThan(-12);
    const { x, y } = effect;
    await drag('CC_nodeDrag', { x: 1900, y: 500 });
    expect([effect.x === x, effect.y === y]).toEqual([false, false]);
    expect(stored()[GOWN][0]).toMatchObject({ posX: effect.x, posY: effect.y });
  });
});

describe('offsets', () => {
  const OFFSETS = 'cfg/cpart/cpart_offset_pos.json';
  const EXTRA = 'cfg/cpart/cpart_extra_layout.json';

  test('of one part can be dragged, typed, copied and cleared', async () => {
    const editor = await openEditor<vEditorPartExplorer>('vEditorPartExplorer');
    await pick('服装');
    for (const command of ['复制选中子部件位置', '粘贴', '清除当前位置数据']) await tap(command);
    expect(tips).toEqual(['没有可以复制的', '没有可以粘贴的', '没有可使用的数据']);
    await choosePart(SHIRT);
    // The handle starts at 0, 0. Moving by 30.5 and -7 gives 30 and -7 after flooring; the tiny
    // amount Carry adds keeps a -7 that came out slightly too small from turning into -8.
    await drag({ x: 1200, y: 100 }, { x: 1230.5, y: 93 });
    expect(stored(OFFSETS)).toEqual({ [SHIRT]: { offsetX: 30, offsetY: -7 } });
    const drawn = () => editor.viewAvatar!.getPartByType(CPartType.DRESS)!.nodes[0]!;
    // Taking the offset off again gives the place where the node lies without one, which the last
    // check needs after clearing.
    const home = { x: drawn().x - 30, y: drawn().y + 7 };
    // Typed numbers are kept as they are, while dragging goes by whole units.
    editBox('CC_nodeY').type('4.5');
    expect(stored(OFFSETS)[SHIRT]).toEqual({ offsetX: 30, offsetY: 4.5 });
    tips = [];
    for (const command of ['复制选中子部件位置', '粘贴']) await tap(command);
    expect(stored(OFFSETS)[SHIRT]).toEqual({ offsetX: 0, offsetY: 0 });
    await drag({ x: 1200, y: 100 }, { x: 1300, y: 100 });
    await tap('清除当前位置数据');
    await advance(0.5);
    // Clearing removes the part's key instead of storing zeros, and mgrCfg has to hold the same
    // empty layout as storage.
    expect([tips, stored(OFFSETS), mgrCfg.getFileData(OFFSETS)]).toEqual([
      ['复制成功', '粘贴成功', '设置成功'],
      {},
      {},
    ]);
    expect(drawn()).toMatchObject(home);
  });

  test('of a part can hold for one other part or for any', async () => {
    // This gives the dress type one sub type, which the second pick then chooses.
    mgrCfg.get('cosmetic_part_type_db', CPartType.DRESS).extraLayoutSubTypes = [CPartType.DECOR_BELT];
    const editor = await openEditor<vEditorPartExtraLayout>('vEditorPartExtraLayout');
    await pick('服装');
    await pick('腰饰');
    const belt = editor.listPart.getDatas()[0]!;
    await choosePart(belt);
    // A sub part is refused while no main part is chosen, so the belt has to be tapped again after
    // the skirt.
    expect(tips).toEqual(['请先选择主类部件']);
    await choosePart(SKIRT);
    await choosePart(belt);
    expect(editor.structAvatar!.getUsedPartIds()).toEqual(expect.arrayContaining([SKIRT, belt]));
    await drag({ x: 1200, y: 100 }, { x: 1210, y: 120 });
    const offset = { offsetX: 10, offsetY: 20 };
    await tap('设为所有子在此主的默认数据');
    await tap('设为所有子在任何主的默认数据');
    // The outer key is the main part and the inner one the sub part, with '-1' standing for any.
    // The first command writes '-1' in the belt's place, the second in the skirt's.
    const any = { '-1': { [belt]: offset } };
    expect(stored(EXTRA)).toEqual({ [SKIRT]: { [belt]: offset, '-1': offset }, ...any });
    await tap('清除当前位置数据');
    // Only the entry for this belt on this skirt goes; both defaults stay.
    expect(stored(EXTRA)).toEqual({ [SKIRT]: { '-1': offset }, ...any });
    expect(mgrCfg.getFileData(EXTRA)).toEqual(stored(EXTRA));
  });
});
