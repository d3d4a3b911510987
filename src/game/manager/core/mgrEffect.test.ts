/*
 * Plays the animations of mgrEffect, and the grey materials of mgrShader, on plain nodes in a
 * started game and compares places, sizes and callbacks at chosen moments. Before each test a new
 * game starts, and the shared `canvas` and `log` are set anew, so no node or entry carries over.
 * Callbacks made by `note` write into `log`, which shows their order and that none ran twice.
 * Expectations before the first `advance` cover what an effect does at once; later ones sit
 * shortly before or after the moment at which something is due.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import { Node } from '#engine/scene/Node';
import { view } from '#engine/scene/view';
import { Label } from '#engine/ui/Label';
import { Material } from '#engine/ui/material';
import { ProgressBar } from '#engine/ui/ProgressBar';
import { Sprite } from '#engine/ui/Sprite';
import { Widget } from '#engine/ui/Widget';
import { Const } from '#game/Const';
import { advance, startGame } from '#harness/game';
import { mgrDirector } from './mgrDirector';
import { mgrEffect } from './mgrEffect';
import { mgrPlayer } from './mgrPlayer';
import { mgrShader } from './mgrShader';

const GOLD = 2;
/** An item without a place in the title bar. */
const TICKET = 902;

let canvas: Node;
let log: string[];
/**
 * Returns a callback instead of writing at once; `log` is read when it runs, so it writes into the
 * current test's list.
 */
const note = (text: string) => () => void log.push(text);

const put = (x = 0, y = 0): Node => {
  const node = new Node('test');
  node.setPosition(x, y);
  canvas.addChild(node);
  return node;
};
const place = ({ x, y }: Node) => [Math.round(x), Math.round(y)];
/**
 * Counts nodes at every depth, so that a flight's leftovers show up even if they hang below
 * another node.
 */
const count = () => [...canvas.descendants()].length;

beforeEach(async () => {
  await startGame();
  canvas = mgrDirector.getRunningSceneCanvas();
  log = [];
});

describe('several nodes arrive', () => {
  test('the callback runs once, after the last node has arrived', async () => {
    const [a, b] = [put(), put(5, 5)];
    b.active = false;
    const entries = [
      { node: a, beginPos: { x: -90, y: 0 }, endPos: { x: 10, y: 20 }, dur: 0.2, delayTime: 0.5 },
      { node: b, endPos: { x: 30, y: 0 }, dur: 0.3 },
    ];
    mgrEffect.playMoveToActionArr(entries, 0.1, note('done'));
    // Both hold before any time passes: the hidden node is switched on, and the delayed one
    // already waits at its `beginPos`.
    expect([b.active, a.x]).toEqual([true, -90]);
    await advance(0.75);
    // `b` has arrived, but `a` is due only after 0.1 + 0.5 + 0.2 = 0.8 seconds. The callback must
    // therefore be missing at 0.75 and present at 0.85, although `a` comes first in the list.
    expect([log, place(b)]).toEqual([[], [30, 0]]);
    await advance(0.1);
    expect([log, place(a)]).toEqual([['done'], [10, 20]]);
  });

  test('without nodes the callback runs at once', () => {
    const hidden = put();
    hidden.active = false;
    mgrEffect.playMoveToActionArr([], 1, note('none'));
    mgrEffect.playScaleToActionArr([], 1, note('none'));
    // An inactive node doesn't count as one that arrives. If it did, the callback would wait for
    // the movement.
    mgrEffect.playComebackTogetherAction([hidden], { dy: 100, time: 1, onDone: note('hidden') });
    expect(log).toEqual(['none', 'none', 'hidden']);
  });

  test('nodes return to their places, even if they are called again on their way', async () => {
    const nodes = [put(10, 10), put(60, 10)];
    mgrEffect.playComebackTogetherAction(nodes, { dy: 300 });
    expect(nodes.map(place)).toEqual([
      [10, 310],
      [60, 310],
    ]);
    await advance(0.1);
    // The nodes are between 310 and 10 now. Taking their current height as home would leave them
    // too high, so the effect has to keep the first one.
    mgrEffect.playComebackTogetherAction(nodes, { dy: 300, onDone: note('home') });
    await advance(0.6);
    expect([nodes.map(place), log]).toEqual([
      [
        [10, 10],
        [60, 10],
      ],
      ['home'],
    ]);
  });
});

test('a node aligned to an edge arrives there even if the window is resized meanwhile', async () => {
  const bar = put();
  bar.setContentSize(100, 40);
  bar.addComponent(Widget, (widget) => (widget.top = 0));
  // The height is logged inside the callback, to show that the node is in its final place by then
  // and isn't corrected afterwards. With a canvas 1152 high and its origin in the middle, the top
  // edge is at 576, and half of the bar's 40 leaves 556.
  mgrEffect.playComebackTogetherAction([bar], { dy: 300, onDone: () => log.push(`${bar.y}`) });
  await advance(0.1);
  view.setScreen({ width: 576, height: 1152 });
  await advance(0.6);
  expect([log, place(bar)]).toEqual([['556'], [0, 556]]);
});

describe('icons fly', () => {
  const start = { x: 300, y: 200 };
  const end = { x: 60, y: 980 };

  test('in curves, each with its tail, and leave nothing behind', async () => {
    const before = count();
    const completedCallback = note('landed');
    mgrEffect.tryFlyGotItem(GOLD, 5000, start, {
      flyCount: 8,
      bOffsetPos: true,
      endWorldPos: end,
      completedCallback,
    });
    await advance(0.9);
    const flights = canvas.children.filter((node) => node.name === 'got item');
    const tails = [...canvas.descendants()].filter((node) => node.name === 'cursor');
    expect([flights.length, tails.length]).toEqual([8, 8]);
    // The icons must spread out instead of flying in one line; more than four different columns
    // are enough, as some of the eight may share one.
    expect(new Set(flights.map(({ x }) => Math.round(x))).size).toBeGreaterThan(4);
    await advance(2);
    // Eight icons land but the callback runs once, and the node count is back to what it was,
    // tails included.
    expect([log, count()]).toEqual([['landed'], before]);
  });

  test('and shrink all the way if they come out of a large card', async () => {
    mgrEffect.tryFlyGotItem(GOLD, 1, start, {
      endWorldPos: end,
      startScale: 1.7,
      startFlyOffScale: 2,
      growth: 0.4,
    });
    const icon = canvas.children.find((node) => node.name === 'got item')!;
    const sizes = [icon.scale];
    // What the player sees is the icon's scale times its parent's, so both go into the sample. The
    // loop ends when the icon has been taken out of its parent.
    for (; icon.parent; await advance(0.1)) sizes.push(icon.scale * icon.parent.scale);
    // Guards the next check, which a list of one or two samples would pass too easily.
    expect(sizes.length).toBeGreaterThan(8);
    // Sorting from large to small must change nothing: the icon may keep its size for a while but
    // not grow.
    expect(sizes).toEqual([...sizes].sort((a, b) => b - a));
  });

  test('below a dialog that opens on their way', async () => {
    mgrEffect.tryFlyGotItem(GOLD, 1, start, { endWorldPos: end });
    await advance(0.3);
    const dialog = new Node('dialog');
    canvas.addChild(dialog, Const.GLOBAL_ORDER_DIALOG);
    await advance(0.5);
    const names = canvas.children.map(({ name }) => name);
    // mgrDirector takes the position among the canvas's children as the level of a dialog, so
    // coming earlier in this list means lying below.
    expect(names.filter((name) => ['got item', 'flight', 'dialog'].includes(name))).toEqual([
      'got item',
      'dialog',
    ]);
  });

  test('a node of the canvas, too, above what is open and after its wait', async () => {
    const node = put();
    mgrEffect.flyNodeOnCanvas(node, start, end, 0.5, 0.5, note('landed'));
    // During its wait the node is hidden, yet it already has a parent at the level of dialogs.
    expect([node.activeInScene, node.parent!.zIndex]).toEqual([false, Const.GLOBAL_ORDER_DIALOG]);
    await advance(0.7);
    expect([node.activeInScene, log]).toEqual([true, []]);
    // 0.7 + 0.4 = 1.1 seconds is past the wait and the flight of 0.5 each; the node is destroyed
    // on landing.
    await advance(0.4);
    expect([node.isValid, log]).toEqual([false, ['landed']]);
  });

  test('to the title bar, or not at all if the item has no place there', async () => {
    const before = count();
    const completedCallback = note('landed');
    mgrEffect.tryFlyGotItem(TICKET, 1, start, { completedCallback });
    await advance(2);
    // Without a target the callback is not called at all, so callers can't rely on it for such
    // items.
    expect([log, count()]).toEqual([[], before]);
    mgrPlayer.setHudItemNodePos(GOLD, end);
    mgrEffect.tryFlyGotItem(GOLD, 1, start, { completedCallback, flyCount: 5, bForceFlyOne: true });
    // `bForceFlyOne` wins over the `flyCount` of 5.
    expect(canvas.children.filter((node) => node.name === 'got item')).toHaveLength(1);
    await advance(1.5);
    expect(log).toEqual(['landed']);
  });
});

describe('numbers and texts', () => {
  test('a number rolls to its end and calls back once', async () => {
    const label = put().addComponent(Label);
    label.string = '100';
    mgrEffect.rollLabelAmount(label, 0.3, 100, 100, note('same'));
    // Starting a roll on the same label replaces the one before together with its callback. That
    // is why neither `same` nor `rolled` is in the log at the end.
    mgrEffect.rollLabelAmount(label, 0.3, 0, 999, note('rolled'));
    await advance(0.15);
    // Halfway through 0.3 seconds the number should be near 500; the wide bounds leave room for
    // easing and frame steps.
    expect(Number(label.string)).toBeGreaterThan(300);
    expect(Number(label.string)).toBeLessThan(700);
    mgrEffect.rollLabelAmount(label, 0.3, 0, 999, note('again'));
    await advance(0.6);
    expect([label.string, label.node.scale, log]).toEqual(['999', 1, ['again']]);
  });

  test('a bar fills step by step', async () => {
    const bar = put().addComponent(ProgressBar);
    const steps: number[] = [];
    mgrEffect.rollProgressBarPercent(bar, 0.2, 0.2, 0.8, (v) => void steps.push(v), note('full'));
    await advance(0.3);
    expect([bar.progress, steps.at(-1), log]).toEqual([0.8, 0.8, ['full']]);
    expect(steps.length).toBeGreaterThan(8);
  });

  test('a text is written letter by letter, and stops when its label is destroyed', async () => {
    const label = put().addComponent(Label);
    const timer = mgrEffect.wordForWordShow(label, '苏小汐', 0.1);
    const seen: string[] = [label.string];
    // One round more than there are letters, to see that the finished text stays as it is.
    for (let i = 0; i < 4; i++) {
      await advance(0.1);
      seen.push(label.string);
    }
    expect(seen).toEqual(['', '苏', '苏小', '苏小汐', '苏小汐']);
    expect(timer.isRunning()).toBe(false);
    const other = mgrEffect.wordForWordShow(label, '苏小汐', 0.1);
    label.node.destroy();
    await advance(0.1);
    expect(other.isRunning()).toBe(false);
  });
});

describe('light and grey', () => {
  test.each(['in time', 'because its node is stopped'])(
    'a light that ends %s restores the material',
    async (how) => {
      const sprite = put().addComponent(Sprite);
      const own = new Material('grey');
      sprite.material = own;
      // both ask before the light has loaded
      mgrEffect.flashLight(sprite.node, 2, 0.5);
      // The second call must not take the light's material for the node's own, or the light would
      // restore itself. `own` is grey so that a reset to the normal material would be noticed,
      // too.
      mgrEffect.flashLight(sprite.node, 2, 0.5);
      await advance(0.3);
      expect(sprite.material!.name).toBe('em/material/sprite-flash-light');
      expect(sprite.node.getNumberOfRunningActions()).toBe(1);
      if (how === 'in time') await advance(0.9);
      else sprite.node.stopAllActions();
      // After `stopAllActions` no time passes, so the material has to be back as soon as the
      // action is stopped.
      expect(sprite.material).toBe(own);
    },
  );

  test('pictures and texts turn grey and back', () => {
    const node = put();
    const parts = [node.addComponent(Sprite), put().addComponent(Label)];
    for (const part of parts) mgrShader.setGray(part);
    expect(parts.map((part) => part.material?.name)).toEqual(['grey', 'grey']);
    for (const part of parts) mgrShader.setNormal(part);
    expect(parts.map((part) => part.material?.name)).toEqual(['normal', 'normal']);
    // The bar shares its node with the first picture, which must stay normal: only the given
    // component is affected.
    mgrShader.setGray(node.addComponent(ProgressBar));
    expect(parts[0]!.material?.name).toBe('normal');
  });
});

describe('at rest', () => {
  test('a floating node returns to its place, even if it was started twice', async () => {
    const node = put(40, 50);
    mgrEffect.floatNode(node);
    await advance(0.7);
    expect(place(node)).not.toEqual([40, 50]);
    // Started again away from its place; the effect must still know 40, 50 as the point to return
    // to.
    mgrEffect.floatNode(node, 8);
    await advance(0.7);
    expect(mgrEffect.isFloatingNode(node)).toBe(true);
    mgrEffect.stopFloatNode(node);
    expect([mgrEffect.isFloatingNode(node), ...place(node)]).toEqual([false, 40, 50]);
  });

  test('a shining node gets its size back', async () => {
    const node = put();
    node.scale = 0.8;
    mgrEffect.shineNode(node);
    await advance(0.5);
    expect(node.scale).toBeCloseTo(1.1);
    // The node's scale is about 1.1 at this moment. Were that remembered as its size, stopping
    // would not bring back 0.8.
    mgrEffect.shineNode(node);
    mgrEffect.stopShineNode(node);
    expect(node.scale).toBe(0.8);
  });

  test('callbacks run when a movement turns or ends', async () => {
    // Each effect gets a node of its own, because most of them stop the actions that already run
    // on it.
    const [up, side, pop] = [put(), put(), put()];
    mgrEffect.easeUpFlutter(up, note('up'));
    mgrEffect.easeLeftRightFlutter(side, note('turn'), 1, 30);
    mgrEffect.scalePop(pop, 0.25, note('pop'));
    await advance(0.55);
    expect([log, place(side)[0]! > 20]).toEqual([['pop', 'turn'], true]);
    await advance(0.5);
    expect([log, place(up), up.opacity]).toEqual([['pop', 'turn', 'up'], [0, 40], 0]);
    up.destroy();
    mgrEffect.scalePop(up, 1, note('gone'));
    // On a destroyed node `scalePop` still calls back, at once, so a caller waiting for it goes
    // on; `easeUpFlutter` returns null instead of an action.
    expect([log.at(-1), mgrEffect.easeUpFlutter(up)]).toEqual(['gone', null]);
  });
});
