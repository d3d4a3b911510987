/*
 * Drives the hidden tester panel through simulated taps and through its manager, on a canvas run
 * by the test harness. A shared start function boots the SDK, launches a scene and returns helpers
 * that enter corner letters and tell whether one panel is open. The cases cover how the tap code
 * is matched, timed and withheld from the game, then the order of the panel's sections, the debug
 * notes and the cutting of long texts.
 */
import { expect, test } from 'vitest';
import { nodesNamed } from '#engine/input/reach';
import { Label } from '#engine/ui/Label';
import { serveContent } from '#harness/content';
import { advance, runScene, tap } from '#harness/engine';
import { startSdk } from '#harness/sdk';
import '#engine/ui';
import { addNode } from '../modulechecker/nodes';
import { ZuConfig } from './ZuConfig';

const CORNERS = { l: { x: 50, y: 950 }, r: { x: 530, y: 950 }, elsewhere: { x: 288, y: 100 } };

const start = () => {
  const device = startSdk({ prepare: serveContent });
  const canvas = runScene();
  const { moduleCheckerManager: checker } = device.sdk;
  const isOpen = () => nodesNamed('MCPanel').length === 1;
  /** Taps the corners that the letters stand for, with `pause` seconds from tap to tap. */
  const enter = async (code: string, pause = 0.1) => {
    for (const letter of code) {
      await tap(CORNERS[letter as 'l' | 'r']);
      // A tap is reckoned as four frames at 60 a second; taking them off keeps `pause` the span
      // from tap to tap.
      await advance(pause - 4 / 60);
    }
  };
  return { ...device, canvas, checker, isOpen, enter };
};

test('the tap code in the corners opens the panel, whatever lies there; its button closes it', async () => {
  const { isOpen, enter, checker } = start();
  // 1.9 s between taps stays just under the limit of 2 s, so even a slow tester gets in.
  await enter('rrrrlrrr', 1.9);
  expect(isOpen()).toBe(true);
  await tap('MCPanel/container/关闭');
  expect(isOpen()).toBe(false);
  // Opening cleared the code, so this r is the first letter of a new one; the two seconds below
  // let it lapse.
  await enter('r');
  expect(isOpen()).toBe(false);
  await advance(2);
  checker.showPanel([]);
  await enter('rrrrlrrr');
  expect(isOpen()).toBe(true);
  expect(checker.getItemText('labelResLogEnabled')).toBe('当前状态：关闭');
});

test.each([
  ['a long pause', 'rrrr', 2.1, 'lrrr', false],
  ['a wrong letter before the code', 'l', 0.1, 'rrrrlrrr', false],
  ['a wrong letter and a pause before the code', 'l', 2.1, 'rrrrlrrr', true],
])('the tap code after %s: %s, %d s, %s', async (_what, first, pause, second, bOpen) => {
  const { isOpen, enter } = start();
  await enter(first);
  // enter already waited 0.1 s after its last tap, so 2.1 in the table means 2.1 s in all.
  await advance(pause - 0.1);
  await enter(second);
  expect(isOpen()).toBe(bOpen);
});

test('a touch elsewhere begins the code anew', async () => {
  const { isOpen, enter } = start();
  await enter('rrrr');
  await tap(CORNERS.elsewhere);
  await enter('lrrr');
  expect(isOpen()).toBe(false);
  await tap(CORNERS.elsewhere);
  await enter('rrrrlrrr');
  expect(isOpen()).toBe(true);
});

test('the end of the tap code does not reach the game, all other taps do', async () => {
  const { canvas, enter, isOpen } = start();
  let touched = '';
  for (const [letter, x] of [
    ['l', -238],
    ['r', 242],
  ] as const) {
    // Placed under the corner taps: from a middle at (288, 512), -238 and 242 reach x 50 and 530,
    // and 438 reaches y 950.
    const node = addNode(canvas, { width: 90, height: 90 }, x, 438);
    node.on('touch-start', () => {
      touched += letter;
    });
  }
  await enter('rrrrlrrr');
  // Four r may still be play and get through. From the l on, both corners are in the code, so the
  // last four taps are withheld.
  expect([isOpen(), touched]).toEqual([true, 'rrrr']);
  await tap('MCPanel/container/关闭');
  touched = '';
  // The fifth r already leaves the code, so no tap of this row is withheld.
  await enter('rrrrrrlrlrll');
  expect([isOpen(), touched]).toEqual([false, 'rrrrrrlrlrll']);
});

test('a debug note that comes while the panel is open lies below it', () => {
  const { canvas, checker } = start();
  checker.showPanel([]);
  checker.addDebugInfo('a', '1');
  const order = canvas.children.map(({ name }) => name);
  expect(order.indexOf('debugInfo')).toBeGreaterThanOrEqual(0);
  expect(order.indexOf('debugInfo')).toBeLessThan(order.indexOf('MCPanel'));
});

test('the tap code is a setting; without one the panel can not be opened', async () => {
  const { isOpen, enter, checker } = start();
  ZuConfig.updateValueByCop({ s_sdk_module_checker_tap_code: 'lr' });
  await enter('lr');
  expect(isOpen()).toBe(true);
  checker.closePanel();
  ZuConfig.updateValueByCop({ s_sdk_module_checker_tap_code: 'nil' });
  await tap(CORNERS.elsewhere);
  await enter('lrrrrrlrrr');
  expect(isOpen()).toBe(false);
});

test('the sections of the panel stand in one order', () => {
  const titles = ['cConfig:', '渠道信息:', '资源加载日志：', 'Cop模块信息:', '测试用户id'];
  const texts = start()
    .checker.collectionConfig()
    .map(({ text = '' }) => text);
  // The filter keeps the panel's order, not that of the titles above.
  expect(texts.filter((text) => titles.includes(text))).toEqual([
    ...['资源加载日志：', 'Cop模块信息:', '测试用户id', '渠道信息:', 'cConfig:'],
  ]);
});

test('debug notes stay over every scene until they are removed', async () => {
  const { checker } = start();
  const shown = () => nodesNamed('debugInfo').map((node) => node.getComponent(Label)!.string);
  checker.addDebugInfo('a', '1');
  checker.addDebugInfo('b', '2');
  checker.addDebugInfo('a', '3');
  expect(shown()).toEqual(['3\n2']);
  runScene();
  expect(shown()).toEqual(['3\n2']);
  checker.removeDebugInfo('b');
  checker.removeDebugInfo('a');
  await advance(0.1);
  expect(shown()).toEqual([]);
});

test('a long text is cut into pieces that can be read whole', async () => {
  const { checker } = start();
  checker.showBigTextWithPickerDialog('t', 'x'.repeat(100), 40);
  const lengths = nodesNamed('row/text').map((node) => node.getComponent(Label)!.string.length);
  // 100 letters at 40 a piece give 40, 40 and 20.
  expect(lengths.sort()).toEqual([20, 40, 40]);
  await tap(nodesNamed('row')[0]!);
  expect(nodesNamed('MCPrompt/dialog/content')[0]!.getComponent(Label)!.string).toBe('x'.repeat(20));
  // The picker stays behind the prompt, ready for the next piece.
  expect(nodesNamed('MCPicker')).toHaveLength(1);
});
