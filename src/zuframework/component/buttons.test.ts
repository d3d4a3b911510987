import { expect, test } from 'vitest';
import { advance, drag, hold, startFramework, tap } from '../../../test/harness/framework';
import type { SpriteFrame } from '../../engine/assets/types';
import { touchDown, touchMove, touchUp } from '../../engine/input/touch';
import { Node } from '../../engine/scene/Node';
import { Sprite } from '../../engine/ui/Sprite';
import { ScleableButton } from './ScleableButton';
import { ToggleButton } from './ToggleButton';
import { TouchHoldButton } from './TouchHoldButton';

const MIDDLE = { x: 288, y: 512 };
const OUTSIDE = { x: 500, y: 512 };

/** A button in the middle of the canvas; `log` has the events of its handler, "!" behind the clicks. */
const start = <T extends ScleableButton | ToggleButton>(Type: new () => T) => {
  const { canvas, clock } = startFramework();
  const node = new Node('button');
  node.setContentSize(100, 60);
  canvas.addChild(node);
  const button = node.addComponent(Type);
  const log: string[] = [];
  button.registerOnTouchCallback((event) => log.push(event.name + (event.isClick() ? '!' : '')));
  const told = () => log.splice(0).join(' ');
  return { canvas, clock, node, button, told };
};

test('a touch too soon after the last one is not heard, and does not put off the next', async () => {
  const { button, told } = start(ScleableButton);
  let sounds = 0;
  let touches = 0;
  ScleableButton.setSoundPlayHandler(() => sounds++);
  ScleableButton.setTouchListenerHandler(() => touches++);
  await tap('button');
  await advance(0.35);
  await hold('button', 0.2);
  expect([told(), sounds, touches]).toEqual(['began ended!', 1, 4]);
  await tap('button');
  expect([told(), sounds]).toEqual(['began ended!', 2]);

  for (const free of [() => button.setSingleTouchGap(), () => button.setSingleTouchEnable(false)]) {
    button.setSingleTouchGap(2);
    button.setSoundEnable(false);
    free();
    await tap('button');
    expect([told(), sounds]).toEqual(['began ended!', 2]);
  }
});

test('a finger may leave and return; let go outside it is no click, but counts for the gap', async () => {
  const { button, node, told } = start(ScleableButton);
  const focus: boolean[] = [];
  touchDown(0, MIDDLE);
  await advance(0.1);
  for (const point of [OUTSIDE, MIDDLE, { x: 330, y: 530 }, OUTSIDE]) {
    touchMove(0, point);
    await advance(0.1);
    focus.push(button._bFocused, node.scale < 1);
  }
  touchUp(0, OUTSIDE);
  await advance(0.1);
  expect(focus).toEqual([false, false, true, true, true, true, false, false]);
  expect(told()).toBe('began moved moved moved moved ended');
  await tap('button');
  expect(told()).toBe('');
});

test('a pressed button shrinks, shows its pressed picture and springs back', async () => {
  const { button, node } = start(ScleableButton);
  const [ordinary, pressed, other] = [{}, {}, {}] as SpriteFrame[];
  const sprite = node.addComponent(Sprite);
  sprite.spriteFrame = ordinary!;
  button.pressed = pressed!;
  const [text, moved] = [new Node(), new Node()] as const;
  for (const child of [text, moved]) node.addChild(child);
  text.y = 6;
  button.setSingleTouchGap(0);
  node.setScale(-2, 2);

  touchDown(0, MIDDLE);
  await advance(0.1);
  expect([node.scaleX, node.scaleY, sprite.spriteFrame]).toEqual([-1.9, 1.9, pressed]);
  expect(text.y).toBeCloseTo(1.68);
  moved.y = 20;
  // a second finger must not shrink it further
  touchDown(1, MIDDLE);
  await advance(0.1);
  touchUp(0, MIDDLE);
  let largest = 0;
  for (let frame = 0; frame < 12; frame++) {
    await advance(1 / 60);
    largest = Math.max(largest, node.scaleY);
  }
  expect([largest > 2.04, node.scaleX, node.scaleY, sprite.spriteFrame]).toEqual([true, -2, 2, ordinary]);
  expect([text.y, moved.y]).toEqual([6, 20]);
  touchUp(1, MIDDLE);

  // gone while pressed, and with another picture
  touchDown(0, MIDDLE);
  await advance(0.05);
  sprite.spriteFrame = other!;
  node.active = false;
  node.active = true;
  expect([node.scaleX, sprite.spriteFrame, button._bFocused]).toEqual([-2, other, false]);
  touchUp(0, MIDDLE);

  button.setActionEnable(false);
  touchDown(0, MIDDLE);
  await advance(0.1);
  expect([node.scaleX, sprite.spriteFrame]).toEqual([-2, other]);
});

test('a held button clicks faster and faster', async () => {
  const { button, clock, canvas, told } = start(TouchHoldButton);
  const began = clock.elapsed();
  const clicks: number[] = [];
  button.registerOnTouchCallback((event) => {
    if (event.isClick()) clicks.push((clock.elapsed() - began) / 1000);
  });
  // others hear the same event
  const heard: (() => boolean)[] = [];
  canvas.on('touch-start', (event) => heard.push(() => event.isClick()));
  touchDown(0, MIDDLE);
  await advance(6);
  const first = [1, 1.2, 1.38, 1.57, 1.73, 1.9];
  expect(
    clicks.slice(0, 6).every((time, i) => Math.abs(time - first[i]!) < 0.04),
    `${clicks}`,
  ).toBe(true);
  const gaps = clicks.slice(1).map((time, i) => time - clicks[i]!);
  expect([Math.min(...gaps) > 0.049, gaps.at(-1)! < 0.07]).toEqual([true, true]);
  expect(heard.map((isClick) => isClick())).toEqual([false]);

  // the real events that follow are what they are
  const before = clicks.length;
  touchMove(0, OUTSIDE);
  await advance(1);
  touchUp(0, OUTSIDE);
  await advance(1);
  expect([clicks.length - before, told()]).toEqual([0, '']);
});

test.each<[string, (button: TouchHoldButton) => void, (button: TouchHoldButton) => void]>([
  ['disabled', (b) => (b.enabled = false), (b) => (b.enabled = true)],
  ['hidden', (b) => (b.node.active = false), (b) => (b.node.active = true)],
])('a button %s while it is held does not go on when it comes back', async (_name, away, back) => {
  const { button, told } = start(TouchHoldButton);
  touchDown(0, MIDDLE);
  await advance(1.1);
  expect(told()).toBe('began began!');
  away(button);
  await advance(0.5);
  back(button);
  await advance(2);
  touchUp(0, MIDDLE);
  await advance(0.1);
  expect(told()).toBe('');
  await tap('button');
  expect(told()).toBe('began ended!');
});

test('a toggle is pressed after every click, and says what it was before', async () => {
  const { button, node, told } = start(ToggleButton);
  expect(button.isPressed()).toBeNull();
  const log: string[] = [];
  button.registerPressedHandler(() => log.push('pressed'));
  button.registerUnpressedHandler(() => log.push('unpressed'));
  button.nodeNormal = new Node();
  button.nodePressed = new Node();
  button.nodePressed.active = false;
  button.updateDefaultStatus();
  const looks = () => [button.nodeNormal!.opacity, button.nodePressed!.opacity, button.isPressed()];
  expect(looks()).toEqual([255, 0, false]);

  await drag('button', OUTSIDE);
  expect([log, looks()]).toEqual([[], [255, 0, false]]);
  told();
  await tap('button');
  expect([log.splice(0), looks(), button.nodePressed.active]).toEqual([['pressed'], [0, 255, true], true]);
  await tap('button');
  expect([log.splice(0), looks(), told()]).toEqual([
    ['unpressed'],
    [0, 255, true],
    'began ended! began ended!',
  ]);

  // chosen before its page is shown for the first time
  const page = new Node();
  page.active = false;
  node.parent!.addChild(page);
  const tab = page.addComponent(ToggleButton);
  tab.nodePressed = new Node();
  tab.setPressStatus(true);
  page.active = true;
  expect(tab.isPressed()).toBe(true);
});
