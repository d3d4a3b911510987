/*
 * Drives the three kinds of button with simulated fingers and checks which events reach their
 * handlers, how the press effect looks and what survives hiding, cancelling or a changed clock.
 * Most tests build their button with `start`, move time on with `advance` and compare the log that
 * `told` returns. That log is emptied by reading it, so each expectation covers what came since
 * the last reading.
 */
import { expect, test } from 'vitest';
import { moveBy } from '#engine/action';
import type { SpriteFrame } from '#engine/assets/types';
import { type Drawer, type DrawNode, setDrawer } from '#engine/draw';
import { touchCancel, touchDown, touchMove, touchUp } from '#engine/input/touch';
import { Node } from '#engine/scene/Node';
import { Sprite } from '#engine/ui/Sprite';
import { advance, drag, hold, MIDDLE, startFramework, tap } from '#harness/framework';
import { ScleableButton } from './ScleableButton';
import { ToggleButton } from './ToggleButton';
import { TouchHoldButton } from './TouchHoldButton';

/**
 * Beside the button, which reaches 50 to either side of its centre.
 */
const OUTSIDE = { x: 500, y: 512 };

/** A button in the middle of the canvas; `log` has the events of its handler, "!" behind the clicks. */
const start = <T extends ScleableButton | ToggleButton>(Type: new () => T) => {
  const { canvas, clock } = startFramework();
  const node = new Node('button');
  node.setContentSize(100, 60);
  canvas.addChild(node);
  const button = node.addComponent(Type);
  const log: string[] = [];
  // A button keeps one handler, so a test that registers its own replaces this one, and `told`
  // then stays empty.
  button.registerOnTouchCallback((event) => log.push(event.name + (event.isClick() ? '!' : '')));
  const told = () => log.splice(0).join(' ');
  return { canvas, clock, node, button, told };
};

test('a touch too soon after a click is ignored, and does not put off the next one', async () => {
  const { button, told } = start(ScleableButton);
  let sounds = 0;
  let touches = 0;
  ScleableButton.setSoundPlayHandler(() => sounds++);
  ScleableButton.setTouchListenerHandler(() => touches++);
  await tap('button');
  await advance(0.35);
  await hold('button', 0.2);
  // The second touch begins about 0.35 s after the first click, within the gap of 0.5 s, so it
  // gives neither events nor a sound. The touch listener runs before that check and counts the
  // start and end of both touches: 4.
  expect({ told: told(), sounds, touches }).toEqual({ told: 'began ended!', sounds: 1, touches: 4 });
  // By now more than 0.5 s have passed since the first click, but hardly any time since the
  // ignored touch. If that one had set preTouchTime, this tap would be refused too.
  await tap('button');
  expect([told(), sounds]).toEqual(['began ended!', 2]);

  for (const free of [() => button.setSingleTouchGap(), () => button.setSingleTouchEnable(false)]) {
    // A gap of 2 s would refuse the tap below, so it is `free` that lets it through: the first by
    // a missing argument, which becomes 0, the second by switching the check off.
    button.setSingleTouchGap(2);
    button.setSoundEnable(false);
    free();
    await tap('button');
    expect([told(), sounds]).toEqual(['began ended!', 2]);
  }
});

test('the second of two quick taps is not for a button that has come up under the finger', async () => {
  const { canvas, node, button, told } = start(ScleableButton);
  const next = canvas.addChild(new Node('next'));
  next.setContentSize(100, 60);
  next.active = false;
  const log: string[] = [];
  next.addComponent(ScleableButton).registerOnTouchCallback(({ name }) => log.push(name));
  // Swaps the two buttons at the click, as a change of screens would. It also takes the place of
  // the logging handler, which is why `told` gives an empty string at the end.
  button.registerOnTouchCallback((event) => {
    node.active = !event.isClick();
    next.active = event.isClick();
  });
  await tap('button');
  await tap('next');
  expect(log.splice(0)).toEqual([]);
  // The same tap that went unheard right after the button appeared must count a little later.
  await advance(0.3);
  await tap('next');
  expect([log, told()]).toEqual([['began', 'ended'], '']);
});

test('a finger may leave the button and return; letting go outside is no click', async () => {
  const { button, node, told } = start(ScleableButton);
  const focus: boolean[] = [];
  touchDown(0, MIDDLE);
  await advance(0.1);
  for (const point of [OUTSIDE, MIDDLE, { x: 330, y: 530 }, OUTSIDE]) {
    touchMove(0, point);
    await advance(0.1);
    focus.push(button._bFocused, node.pressScale < 1);
  }
  touchUp(0, OUTSIDE);
  await advance(0.1);
  // Pairs of focus and shrunken scale after each move. The third point is still on the button, so
  // nothing changes there. A tenth of a second is enough for the scale to drop to 0.95 or to rise
  // above 1 again.
  expect(focus).toEqual([false, false, true, true, true, true, false, false]);
  expect(told()).toBe('began moved moved moved moved ended');
  // A touch that ends outside is no click but still sets preTouchTime, so a tap 0.1 s later falls
  // into the gap.
  await tap('button');
  expect(told()).toBe('');
});

test('a pressed button shrinks, shows its pressed picture and springs back', async () => {
  const { button, node } = start(ScleableButton);
  const [ordinary, pressed, other] = [{}, {}, {}] as SpriteFrame[];
  const sprite = node.addComponent(Sprite);
  sprite.spriteFrame = ordinary!;
  button.pressed = pressed!;
  const text = new Node();
  node.addChild(text);
  // The touches below follow each other closely and would otherwise run into the gap of 0.5 s.
  button.setSingleTouchGap(0);
  // The press effect has its own factor, pressScale, so a mirrored and enlarged node must give the
  // same numbers.
  node.setScale(-2, 2);

  touchDown(0, MIDDLE);
  await advance(0.1);
  expect([node.pressScale, sprite.spriteFrame]).toEqual([0.95, pressed]);
  // The sink is 0.072 of the node's height: 0.072 * 60 = 4.32. The scale of 2 does not enter into
  // it.
  expect(text.pressDrop).toBeCloseTo(4.32);
  // a second finger must not shrink it further
  touchDown(1, MIDDLE);
  await advance(0.1);
  touchUp(0, MIDDLE);
  // The way back takes 0.1 s up to 1.03 and 0.08 s down to 1, so twelve frames, 0.2 s, cover it.
  // The peak may lie between two frames, hence the looser 1.02.
  let largest = 0;
  for (let frame = 0; frame < 12; frame++) {
    await advance(1 / 60);
    largest = Math.max(largest, node.pressScale);
  }
  expect({ largest: largest > 1.02, scale: node.pressScale, frame: sprite.spriteFrame }).toEqual({
    largest: true,
    scale: 1,
    frame: ordinary,
  });
  expect(text.pressDrop).toBe(0);
  touchUp(1, MIDDLE);

  // hidden while it is pressed, and given another picture
  touchDown(0, MIDDLE);
  await advance(0.05);
  // On release the ordinary picture returns only if the sprite still shows the pressed one, so
  // this one must stay.
  sprite.spriteFrame = other!;
  // Disabling resets the effect at once, without a frame in between; the scale was still on its
  // way down.
  node.active = false;
  node.active = true;
  expect({ scale: node.pressScale, frame: sprite.spriteFrame, focused: button._bFocused }).toEqual({
    scale: 1,
    frame: other,
    focused: false,
  });
  touchUp(0, MIDDLE);

  // Without the action no press effect is started, so neither scale nor picture may change.
  button.setActionEnable(false);
  touchDown(0, MIDDLE);
  await advance(0.1);
  expect([node.pressScale, sprite.spriteFrame]).toEqual([1, other]);
});

test('a click may rescale its button and stop all its actions without disturbing the press effect', async () => {
  const { button, node } = start(ScleableButton);
  const [text, actions] = [new Node(), [] as number[]];
  node.addComponent(Sprite);
  node.addChild(text);
  button.pressed = {} as SpriteFrame;
  button.registerOnTouchCallback((event) => {
    // The handler is called after the press effect has begun, so a count of 0 shows that the
    // effect is not among the node's own actions and stopAllActions cannot break it off.
    actions.push(node.getNumberOfRunningActions());
    if (!event.isClick()) return;
    node.stopAllActions();
    node.scale = 0;
  });
  // Runs while the text is sunk by the press. The sinking is kept in pressDrop, so the text's own
  // y must still end at exactly 10.
  text.runAction(moveBy(0.2, { x: 0, y: 10 }));
  await hold('button', 0.15);
  await advance(0.5);
  expect({ actions, scale: node.scale, pressScale: node.pressScale, textY: text.y }).toEqual({
    actions: [0, 0],
    scale: 0,
    pressScale: 1,
    textY: 10,
  });
});

test('a press is seen, but moves neither the node nor its touch area', () => {
  const drawn: Record<string, number[]> = {};
  // Stands in for what draws a node and keeps the last numbers given under the node's name; of the
  // shape the first two are enough.
  const drawNode = (name: string) =>
    ({
      move: (...to: number[]) => (drawn[`${name} at`] = to),
      shape: (...to: number[]) => (drawn[`${name} shape`] = to.slice(0, 2)),
    }) as unknown as DrawNode;
  const names = ['button', 'text'];
  // The names are handed out in the order in which the nodes are created, so the button has to
  // come first.
  setDrawer({ node: () => drawNode(names.shift()!) } as unknown as Drawer);
  const [button, text] = [new Node(), new Node()];
  setDrawer(null);
  button.setContentSize(100, 60);
  button.setScale(-2, 2);
  const before = button.worldBox();
  button.pressScale = 0.5;
  text.pressDrop = 4;
  text.setPosition(3, 6);
  // The drawn scale is -2 * 0.5 and 2 * 0.5, the drawn height of the text 6 - 4 = 2, while
  // worldBox and y keep their values.
  expect(drawn).toEqual({ 'button shape': [-1, 1], 'text at': [3, 2] });
  expect([button.worldBox(), text.y]).toEqual([before, 6]);
});

test.each([
  ['back', -86_400_000],
  ['forward', 86_400_000],
])('buttons still work when the device clock is set %s by a day', async (_way, by) => {
  const { clock, told } = start(ScleableButton);
  await tap('button');
  // The next tap follows without a wait. If a clock set back made the time since the last touch
  // negative, a plain comparison with the gap would block the button for a day.
  clock.setWall(clock.now() + by);
  for (let i = 0; i < 2; i++) {
    await tap('button');
    await advance(0.6);
  }
  expect(told()).toBe('began ended! began ended! began ended!');
});

test.each<[string, new () => ScleableButton | ToggleButton]>([
  ['button', ScleableButton],
  ['tab', ToggleButton],
])('two fingers on a %s make one click, that of the first', async (_name, Type) => {
  const { told } = start(Type);
  for (const id of [0, 1]) touchDown(id, MIDDLE);
  await advance(0.1);
  // The second finger lifts first, and its end must not be taken for that of the first.
  for (const id of [1, 0]) touchUp(id, MIDDLE);
  await advance(0.6);
  expect(told()).toBe('began ended!');
  // The first finger has been let go at its end, so another id is free to click now.
  touchDown(1, MIDDLE);
  touchUp(1, MIDDLE);
  await advance(0.1);
  expect(told()).toBe('began ended!');
});

test.each<[string, new () => ScleableButton | ToggleButton]>([
  ['button', ScleableButton],
  ['tab', ToggleButton],
])(
  'a swipe that the device takes for itself, such as the one back, is no click on a %s',
  async (_name, Type) => {
    const { told } = start(Type);
    touchDown(0, MIDDLE);
    // Still on the button, so it is the cancelling and not the place that prevents the click.
    touchMove(0, { x: MIDDLE.x + 8, y: MIDDLE.y });
    await advance(0.05);
    touchCancel(0);
    await advance(0.05);
    expect(told()).toBe('began moved cancelled');
    // Only 0.05 s after the cancelled touch. A ScleableButton does not set preTouchTime for a lost
    // touch, or this tap would be refused; a ToggleButton has no such gap.
    await tap('button');
    expect(told()).toBe('began ended!');
  },
);

test('a second finger does not end the clicks of a held button', async () => {
  const { told } = start(TouchHoldButton);
  touchDown(0, MIDDLE);
  await advance(0.9);
  touchDown(1, MIDDLE);
  touchUp(1, MIDDLE);
  await advance(0.35);
  // Clicks begin 0.2 s after the hold time of 0.8 s, so near 1 s and 1.2 s; the third would come
  // near 1.38 s. They repeat the cached event, hence the name "began".
  expect(told()).toBe('began began! began!');
  touchUp(0, MIDDLE);
  await advance(0.1);
});

test('a held button clicks faster and faster', async () => {
  const { button, clock, canvas, told } = start(TouchHoldButton);
  const began = clock.elapsed();
  const clicks: number[] = [];
  button.registerOnTouchCallback((event) => {
    if (event.isClick()) clicks.push((clock.elapsed() - began) / 1000);
  });
  // others hear the same event, and for them it is no click
  const heard: (() => boolean)[] = [];
  // Keeps the question instead of the answer, so that it is asked after the clicks and would show
  // if the shared event had been changed.
  canvas.on('touch-start', (event) => heard.push(() => event.isClick()));
  touchDown(0, MIDDLE);
  await advance(6);
  // The gap shrinks by 0.05 s per second once the hold time is over: at the first click it is down
  // from 0.2 to about 0.19 s, and so on. The tolerance allows for clicks falling on whole frames.
  const first = [1, 1.2, 1.38, 1.57, 1.73, 1.9];
  expect(
    clicks.slice(0, 6).every((time, i) => Math.abs(time - first[i]!) < 0.04),
    `${clicks}`,
  ).toBe(true);
  const gaps = clicks.slice(1).map((time, i) => time - clicks[i]!);
  // From 0.2 s the gap needs 3 s to reach its floor of 0.05 s, so after 6 s it has long been
  // there. A frame of 1/60 s may stretch it to about 0.067 s.
  expect([Math.min(...gaps) > 0.049, gaps.at(-1)! < 0.07]).toEqual([true, true]);
  expect(heard.map((isClick) => isClick())).toEqual([false]);

  // the clicks end when the finger leaves the button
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
  // Long enough for the click near 1 s, too short for the one near 1.2 s.
  await advance(1.1);
  expect(told()).toBe('began began!');
  away(button);
  await advance(0.5);
  back(button);
  await advance(2);
  // Disabling has let go of the finger, so even its end goes unheard.
  touchUp(0, MIDDLE);
  await advance(0.1);
  expect(told()).toBe('');
  await tap('button');
  expect(told()).toBe('began ended!');
});

test('a toggle is pressed after every click, and its handlers tell what it was before', async () => {
  const { button, node, told } = start(ToggleButton);
  expect(button.isPressed()).toBeNull();
  const log: string[] = [];
  button.registerPressedHandler(() => log.push('pressed'));
  button.registerUnpressedHandler(() => log.push('unpressed'));
  button.nodeNormal = new Node();
  button.nodePressed = new Node();
  button.nodePressed.active = false;
  // The looks were given after the component was added, so the default has to be applied by hand.
  // This sets opacities but leaves the pressed node inactive; the first click activates it.
  button.updateDefaultStatus();
  const looks = () => [button.nodeNormal!.opacity, button.nodePressed!.opacity, button.isPressed()];
  expect(looks()).toEqual([255, 0, false]);

  // A touch that ends outside is no click: neither handler runs and the look stays.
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

  // a tab may be chosen before its page is shown for the first time
  const page = new Node();
  page.active = false;
  node.parent!.addChild(page);
  const tab = page.addComponent(ToggleButton);
  tab.nodePressed = new Node();
  // Marks the toggle as chosen. Otherwise onLoad would apply the default, false, and set the
  // opacity back to 0.
  tab.setPressStatus(true);
  page.active = true;
  expect(tab.isPressed()).toBe(true);
});
