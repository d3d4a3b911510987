/*
 * Drives the panel, pickers, prompts and reference rectangles through a test engine, with taps,
 * drags and passing time. start builds the device and a new creator, and runScene then gives the
 * canvas that drawing needs. Some tests hold runScene back to check what waits for a scene.
 * Results are read mainly from the node tree, by node name.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { nodesNamed } from '#engine/input/reach';
import { touchCancel, touchDown, touchMove, touchUp } from '#engine/input/touch';
import type { Node } from '#engine/scene/Node';
import { view } from '#engine/scene/view';
import { EditBox } from '#engine/ui/EditBox';
import { Label } from '#engine/ui/Label';
import { serveContent } from '#harness/content';
import { advance, drag, runScene, type Setup, startEngine, tap } from '#harness/engine';
import '#engine/ui';
import { setConsoleLevel } from '../utils/consoleLevel';
import { MCPanelCreator } from './MCPanelCreator';

let creator: MCPanelCreator;
const start = (setup?: Setup) => {
  const device = startEngine(setup);
  serveContent();
  setConsoleLevel(2);
  creator = new MCPanelCreator();
  return device;
};
/**
 * Fails unless exactly one node has the name, so each use also proves that no duplicate was left
 * behind.
 */
const one = (name: string): Node => {
  const found = nodesNamed(name);
  expect(found).toHaveLength(1);
  return found[0]!;
};
const textOf = (node: Node): string => node.getComponentInChildren(Label)!.string;

describe('the panel', () => {
  beforeEach(() => void start());

  test('sets its items in rows', async () => {
    runScene();
    creator.show([
      { type: 'button', text: 'a' },
      { type: 'button', text: 'b' },
      {},
      { type: 'button', text: 'c', width: 60, height: 80 },
      { type: 'button', text: 'd' },
    ]);
    await advance(0.1);
    const places = ['a', 'b', 'c', 'd'].map((name) => {
      const { x, y } = one(name);
      return [x, y];
    });
    // The first row stands at -(10 + 20) = -30. The line break takes a row of 20, so the next
    // begins at 10 + 40 + 4 + 20 + 4 = 78, and its tallest item, 80 high, puts both middles at
    // -(78 + 40) = -118.
    expect(places).toEqual([
      [85, -30],
      [239, -30],
      [40, -118],
      [149, -118],
    ]);
  });

  test('runs a button on a tap and moves with a drag that begins on one', async () => {
    runScene();
    const ran: string[] = [];
    // Each button with its line break takes 40 + 4 + 20 + 4 = 68 units, 4080 for all sixty, so
    // there is enough to scroll.
    const items = Array.from({ length: 60 }, (_, i) => [
      { type: 'button', text: `b${i}`, onClick: () => ran.push(`b${i}`) } as const,
      {},
    ]);
    creator.show(items.flat());
    await tap('b1');
    await drag('b5', 'b1');
    // Neither b5, where the drag began, nor b1, where it ended, may run because of the drag.
    expect(ran).toEqual(['b1']);
    expect(creator.nodeContainer!.y).toBeGreaterThan(512 + 100);
    creator.close();
    await advance(0.1);
    expect([nodesNamed('MCPanel'), creator.getItemText('b1')]).toEqual([[], '']);
  });

  test('gives the texts of its items and takes new ones', async () => {
    runScene();
    const heard: string[] = [];
    const onTextChanged = (text: string) => void heard.push(text);
    creator.show([
      { type: 'label', name: 'state', text: 'off' },
      { type: 'button', name: 'after', text: 'x' },
      { type: 'inputBox', name: 'box', text: 'old', onTextChanged },
    ]);
    const { x } = one('after');
    creator.setItemText('state', 'a longer text');
    // The longer label resizes its node, which lays the row out again and pushes the button to the
    // right.
    expect(one('after').x).toBeGreaterThan(x + 20);
    expect([textOf(one('state')), creator.getItemText('state')]).toEqual(['a longer text', 'a longer text']);
    const box = one('MCPanel').getComponentInChildren(EditBox)!;
    expect([box.string, creator.getItemText('box')]).toEqual(['', 'old']);
    box.type('new');
    creator.setItemText('box', 'newer');
    // Typing and setItemText each reach the listener once. Setting the string of the box from code
    // must not raise text-changed, or 'newer' would be heard twice.
    expect([box.string, heard]).toEqual(['newer', ['new', 'newer']]);
    creator.setItemText('nobody', 'x');
  });
});

describe('a picker', () => {
  beforeEach(() => void start());
  const entries = (count: number) => Array.from({ length: count }, (_, i) => ({ text: `${i}`, value: i }));

  // The height grows evenly from 430 at 8.5 entries to 826 at 17.5, so nine entries give 430 + 0.5
  // / 9 * 396 = 452. Counts outside that range stay at its ends.
  test.each([
    [8, 430],
    [9, 452],
    [17, 804],
    [30, 826],
  ])('of %i entries is %i high', (count, height) => {
    runScene();
    creator.showPickerDialog('t', entries(count), () => {});
    expect(one('MCPicker/dialog').height).toBe(height);
  });

  test('tells what was tapped and closes, unless it shall stay; a tap beside it closes it, too', async () => {
    runScene();
    const picked: number[] = [];
    const open = (bKeepOpen: boolean) =>
      creator.showPickerDialog('t', entries(400), (value) => picked.push(value), bKeepOpen);
    open(true);
    // nodesNamed gives the latest row first; once reversed, the index of a row equals the value of
    // its entry.
    const rows = nodesNamed('row').reverse();
    expect(rows.length).toBeLessThan(30);
    await tap(rows[2]!);
    await drag(rows[10]!, rows[0]!);
    await tap('MCPicker/dialog/title');
    expect([picked, nodesNamed('MCPicker').length]).toEqual([[2], 1]);
    await advance(2);
    // Rows are kept once they are made, so scrolling can only add to their number.
    expect(nodesNamed('row').length).toBeGreaterThan(rows.length);
    await tap({ x: 20, y: 20 });
    expect(nodesNamed('MCPicker')).toEqual([]);
    open(false);
    await tap(nodesNamed('row').at(-1)!);
    expect([picked, nodesNamed('MCPicker')]).toEqual([[2, 0], []]);
  });
});

describe('a prompt', () => {
  const buttons = () =>
    nodesNamed('dialog')[0]!
      .children.filter(({ name }) => name.startsWith('button'))
      .map(({ x }) => x);

  test.each([
    [1, [0]],
    [2, [-95, 95]],
    [3, [-190, 0, 190]],
  ])('stands its %i buttons around the middle', (count, places) => {
    start();
    runScene();
    creator.showPromptDialog('', '', Array(count).fill(''), []);
    expect(buttons()).toEqual(places);
  });

  test('closes with its button, unless that says otherwise', async () => {
    start();
    runScene();
    // The first press returns true, which keeps the prompt open; the second returns undefined,
    // which closes it. The tap beside the dialog does neither.
    const answers = vi.fn().mockReturnValueOnce(true);
    creator.showPromptDialog('t', 'c', ['ok'], [answers]);
    await tap({ x: 20, y: 20 });
    await tap('button0');
    await advance(0.5);
    expect(nodesNamed('MCPrompt')).toHaveLength(1);
    await tap('button0');
    await advance(0.5);
    expect([answers.mock.calls.length, nodesNamed('MCPrompt')]).toEqual([2, []]);
  });

  test('waits for a canvas and comes back in the next scene', async () => {
    start();
    creator.showPromptDialog('t', 'c', ['ok'], []);
    // There is no scene yet, so the prompt has to keep waiting and may appear only after runScene.
    await advance(0.5);
    runScene();
    await advance(0.2);
    expect(nodesNamed('MCPrompt')).toHaveLength(1);
    runScene();
    expect(nodesNamed('MCPrompt')).toHaveLength(0);
    await advance(0.2);
    expect(nodesNamed('MCPrompt')).toHaveLength(1);
  });

  // 614.4 and 716.8 are 0.8 and 0.7 of the canvas. On 1200 x 600 the same shares would be 960 and
  // 420, but 800 and 440 are expected.
  test.each([
    [768, 1024, 614.4, 716.8],
    [1200, 600, 800, 440],
  ])('with a long text on %i x %i is %d x %d and scrolls', async (width, height, w, h) => {
    start();
    const canvas = runScene();
    canvas.getComponent('Canvas')!.enabled = false;
    canvas.setContentSize(width, height);
    creator.showPrivacyDialog('t', 'line\n'.repeat(100), ['ok'], []);
    const dialog = one('dialog');
    expect(dialog.width).toBeCloseTo(w);
    expect(dialog.height).toBeCloseTo(h);
    expect(one('dialog/content').children[0]!.height).toBeGreaterThan(2500);
  });
});

test('a touch that ends up to 20 units from its start is a tap, whatever other fingers do', async () => {
  start();
  runScene();
  const clicked = vi.fn();
  creator.show([{ type: 'button', text: 'b', width: 300, height: 300, onClick: clicked }]);
  await advance(0.1);
  const at = { x: 100, y: 900 };
  // Finger 2 comes and goes while finger 1 is held; it must neither click nor end the touch of
  // finger 1.
  const touch = async (distance: number, end: (id: number, point: typeof at) => void) => {
    const point = { x: at.x + distance, y: at.y };
    touchDown(1, at);
    touchDown(2, at);
    touchUp(2, at);
    touchMove(1, point);
    end(1, point);
    await advance(0.1);
    return clicked.mock.calls.length;
  };
  // The counts add up over the three calls: 20 units click, 21 do not, and a cancelled touch near
  // its start clicks as well.
  expect(await touch(20, touchUp)).toBe(1);
  expect(await touch(21, touchUp)).toBe(1);
  expect(await touch(5, touchCancel)).toBe(2);
});

describe('a reference rectangle', () => {
  const corner = (name: string) => {
    const { x, y, width, height } = one(name).worldBox();
    return [x, y + height, width, height].map(Math.round);
  };

  test('stands where the host would draw, on the screen and not only on the canvas', () => {
    start({ width: 1152 });
    runScene();
    creator.showReferenceRect('a', 0.5, 1, 50, 40, 0, 1);
    // The canvas covers the middle 576 of a screen 1152 wide, from 288 on. Half the screen is thus
    // 576 - 288 = 288 on the canvas, and the view point 288 below is its left edge, 0.
    expect(corner('a')).toEqual([288, 1024, 50, 40]);
    creator.showReferenceRectFromViewPoint('b', 288, 100, 50, 40, 0, 1);
    expect(corner('b')).toEqual([0, 924, 50, 40]);
  });

  test('has its name where it can be read, on a screen with bars above and below, too', () => {
    start({ width: 288, height: 1024 });
    runScene();
    creator.showReferenceRect('a', 0.5, 1, 50, 1000, 0.5, 1);
    const text = one('a/text').worldBox();
    const lower = one('a').worldBox().y;
    // The rectangle reaches beyond the top of the canvas, so its name belongs midway between its
    // lower edge and that top.
    expect(text.y + text.height / 2).toBeCloseTo((lower + view.height) / 2);
  });

  test('stays through a change of the scene until it is hidden; a newer one of its name replaces it', async () => {
    start();
    creator.showReferenceRect('a', 0, 1, 10, 10, 0, 1);
    creator.showReferenceRect('gone', 0, 1, 10, 10, 0, 1);
    // Hidden while it still waits, it must not turn up once the scene is there.
    creator.hideReferenceRect('gone');
    runScene();
    await advance(0.2);
    expect([corner('a')[2], nodesNamed('gone')]).toEqual([10, []]);
    creator.showReferenceRect('a', 0, 1, 20, 10, 0, 1);
    runScene();
    await advance(0.2);
    expect(corner('a')[2]).toBe(20);
    creator.hideAllReferenceRects();
    // This is longer than the retry of 0.1 seconds, so a timer that was left over would show
    // itself.
    await advance(0.5);
    expect(nodesNamed('a')).toEqual([]);
  });
});
