/*
 * Sends fingers into a headless engine and checks which nodes hear what, in which order, and when
 * a touch counts as a click. Before each test the engine, the canvas and the log are set up anew;
 * helper nodes write their name and a short event word into that log. Input waits in a queue, so
 * the tests advance a frame before they read the log. Most scenes are built around the middle of
 * the canvas, where a node added later lies above its earlier siblings.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import {
  advance,
  drag,
  FRAME,
  hold,
  MIDDLE,
  runScene,
  sleep,
  startEngine,
  tap,
  tapBoth,
} from '#harness/engine';
import { delay, moveTo, removeSelf, sequence } from '../action';
import type { HeadlessHost } from '../host/headless';
import { Node } from '../scene/Node';
import { view } from '../scene/view';
import { world } from '../scene/world';
import { clock } from '../time/clock';
import { Mask } from '../ui/Mask';
import { ScrollView } from '../ui/ScrollView';
import { TouchBlocker, Untouchable } from './TouchBlocker';
import { type Touch, touchCancel, touchDown, touchMove, touchUp } from './touch';

/**
 * The keys also serve as the list of event types wherever a test adds or removes listeners for all
 * four.
 */
const NAMES = { 'touch-start': 'start', 'touch-move': 'move', 'touch-end': 'end', 'touch-cancel': 'cancel' };

let host: HeadlessHost;
let canvas: Node;
let log: string[];

/** A node in the middle of the canvas unless it is told otherwise; it listens when `hears` is set. */
const add = (parent: Node, name: string, size: number, hears = true): Node => {
  const node = new Node(name);
  node.setContentSize(size, size);
  // The new node becomes the last child. `nodeAt` looks through children from the last to the
  // first, so it is tried before its earlier siblings.
  parent.addChild(node);
  if (hears) listen(node);
  return node;
};

const listen = (node: Node): void => {
  for (const [type, short] of Object.entries(NAMES)) node.on(type, () => log.push(`${node.name} ${short}`));
};

const touchCentre = async (): Promise<string[]> => {
  log = [];
  touchDown(0, MIDDLE);
  touchUp(0, MIDDLE);
  await advance(FRAME);
  // Only starts count, which leaves one line for each node that hears the touch, in the order of
  // hearing. The name is cut at its first space: 'later high start' becomes 'later'.
  return log.filter((line) => line.endsWith('start')).map((line) => line.split(' ')[0]!);
};

beforeEach(() => {
  ({ host } = startEngine());
  canvas = runScene();
  log = [];
});

describe('who hears a touch', () => {
  const cases: [name: string, build: () => void, heard: string[]][] = [
    [
      'the topmost node, then its ancestors, never what lies beneath',
      () => {
        add(canvas, 'beneath', 100);
        add(add(canvas, 'panel', 50), 'button', 20);
      },
      ['button', 'panel'],
    ],
    [
      'ancestors, also outside their own size',
      () => void add(add(canvas, 'small', 0), 'big', 50),
      ['big', 'small'],
    ],
    [
      'what lies beneath a node without listeners',
      () => {
        // 'picture' covers the point but has neither listeners nor a blocker, so `hears` is false
        // and the search goes on to 'beneath'.
        add(canvas, 'beneath', 100);
        add(canvas, 'picture', 100, false);
      },
      ['beneath'],
    ],
    [
      'neither an untouchable panel and its buttons nor what lies beneath them',
      () => {
        add(canvas, 'beneath', 100);
        const panel = add(canvas, 'panel', 50);
        add(panel, 'button', 20);
        // By default `nodeAt` skips an untouchable node with all its children and would find
        // 'beneath'. The empty result demands that the panel still covers what lies under it.
        panel.addComponent(Untouchable);
      },
      [],
    ],
    [
      'the node with the highest z-order, and of equal ones the last added',
      () => {
        // 'last' was added last but has no raised z-order, so it loses to both others. Between the
        // two equal ones the later wins, logged as 'later'.
        add(canvas, 'high', 50).zIndex = 2;
        add(canvas, 'later high', 50).zIndex = 2;
        add(canvas, 'last', 50);
      },
      ['later'],
    ],
    [
      'nobody above a node that swallows touches',
      () => {
        const dialog = add(add(canvas, 'shadow', 100), 'dialog', 50);
        // `wayUp` adds 'dialog' and then stops there, so 'shadow' hears nothing although it is the
        // parent.
        dialog.swallowsTouches = true;
        add(add(dialog, 'list', 50), 'row', 20);
      },
      ['row', 'list', 'dialog'],
    ],
    [
      'neither the parent of a TouchBlocker nor what lies beneath it',
      () => {
        add(canvas, 'beneath', 100);
        // The blocker has no listeners, yet `hears` is true for it. It takes the touch, and
        // `wayUp` ends with it before reaching 'panel'.
        add(add(canvas, 'panel', 50), 'blocker', 50, false).addComponent(TouchBlocker);
      },
      [],
    ],
    [
      'what lies beneath a TouchBlocker that is switched off',
      () => {
        add(canvas, 'beneath', 100);
        add(canvas, 'blocker', 50, false).addComponent(TouchBlocker).enabled = false;
      },
      ['beneath'],
    ],
    [
      'transparent nodes, but neither hidden ones nor those scaled flat',
      () => {
        // The search begins with the last node: 'mirrored' lies 100 to the side and reaches only 5
        // from its own middle, 'flat' has no height left and 'hidden' is not active. Opacity plays
        // no part, so 'glass' takes the touch.
        add(canvas, 'glass', 50).opacity = 0;
        add(canvas, 'hidden', 50).active = false;
        add(canvas, 'flat', 50).setScale(1, 0);
        add(canvas, 'mirrored', 10).x = 100;
      },
      ['glass'],
    ],
    [
      'nobody where the mask of a parent cuts the node off',
      () => {
        const mask = add(canvas, 'window', 100);
        // The window now covers 10 to 110 right of the middle. 'cut' is moved back by 60 and would
        // cover the touched point, but `isCut` keeps the search from going into the children
        // there.
        mask.x = 60;
        mask.addComponent(Mask);
        const cut = add(mask, 'cut', 300);
        cut.x = -60;
      },
      [],
    ],
    [
      'a turned and mirrored node, where it is seen',
      () => {
        const node = add(canvas, 'turned', 0);
        node.setContentSize(200, 20);
        node.setPosition(0, 80);
        node.setScale(-1, 1);
        // Turned, the node is 20 wide and 200 high and reaches from 20 below the middle to 180
        // above it. Unturned it would cover only 70 to 90 above and be missed.
        node.angle = 90;
      },
      ['turned'],
    ],
  ];
  test.each(cases)('%s', async (_name, build, heard) => {
    build();
    expect(await touchCentre()).toEqual(heard);
  });
});

test('a touch event has its place, its start and its movement, and keeps them when the touch goes on', async () => {
  const node = add(canvas, 'node', 100);
  const kept: Touch[] = [];
  for (const type of Object.keys(NAMES)) node.on(type, (event: Touch) => kept.push(event));
  touchDown(3, MIDDLE);
  // Both moves wait for the same frame and arrive as one, with the latest place: its delta is 300
  // - 288 = 12.
  touchMove(3, { x: 290, y: 512 });
  touchMove(3, { x: 300, y: 510 });
  // Far outside the node, the end still belongs to it, with a delta of 1000 - 300 = 700.
  touchUp(3, { x: 1000, y: 510 });
  await advance(FRAME);
  // The events are read only after the touch is over, so one that shared its points with later
  // events would show wrong numbers here.
  expect(kept.map((e) => [e.type, e.id, e.location.x, e.delta.x, e.startLocation.x])).toEqual([
    ['touch-start', 3, 288, 0, 288],
    ['touch-move', 3, 300, 12, 288],
    ['touch-end', 3, 1000, 700, 288],
  ]);
  expect(kept.every((e) => e.target === node)).toBe(true);
});

test('a touch beside the canvas counts for its nearest edge, one off the screen for nothing', async () => {
  // The canvas is 1024 high, which leaves a strip of 128 above and below it: y runs from -128 to
  // 1152 on this screen.
  view.setScreen({ width: 576, height: 1280 });
  add(canvas, 'ground', 1024);
  // The sheet's middle is at 512 - 412 = 100, so it covers 0 to 200 and ends exactly at the lower
  // edge of the canvas.
  add(canvas, 'sheet', 200).y = -412;
  // -129 is off the screen and gives nothing. -128 is held at 1 and finds the sheet, 1100 is held
  // at 1023 and finds the ground.
  for (const y of [-129, -128, 1100]) {
    touchDown(0, { x: 288, y });
    touchUp(0, { x: 288, y });
    await advance(FRAME);
  }
  expect(log).toEqual(['sheet start', 'sheet end', 'ground start', 'ground end']);
});

test('each finger has its own touch; when the end of one was lost, the next start cancels it', async () => {
  add(canvas, 'left', 50).x = -100;
  add(canvas, 'right', 50).x = 100;
  touchDown(0, { x: 188, y: 512 });
  touchDown(1, { x: 388, y: 512 });
  touchUp(0, { x: 188, y: 512 });
  // Finger 1 goes down again without having been let go. Its old touch has to be cancelled before
  // the new one starts, so that every start gets its end or cancel.
  touchDown(1, { x: 388, y: 512 });
  touchCancel(1);
  await advance(FRAME);
  expect(log).toEqual([
    'left start',
    'right start',
    'left end',
    'right cancel',
    'right start',
    'right cancel',
  ]);
});

test('hiding the game cancels a touch; that the finger lets go later is not heard', async () => {
  add(canvas, 'button', 50);
  touchDown(0, MIDDLE);
  host.hide();
  host.show();
  // The touch was already cancelled by hiding, so this end has no touch left to belong to.
  touchUp(0, MIDDLE);
  await advance(FRAME);
  expect(log).toEqual(['button start', 'button cancel']);
});

test('capture listeners hear start and end first, also of a touch that is swallowed or hits nothing', async () => {
  const blocker = add(canvas, 'blocker', 50);
  blocker.swallowsTouches = true;
  canvas.on('touch-start', () => log.push('ahead start'), null, true);
  canvas.on('touch-end', () => log.push('ahead end'), null, true);
  await tap('blocker');
  await tap({ x: 5, y: 5 });
  touchDown(0, MIDDLE);
  touchCancel(0);
  await advance(FRAME);
  // The second tap hits no node that listens, so only the capture listeners speak. In the third
  // touch 'ahead end' is absent, as a cancel does not count as an end.
  expect(log).toEqual([
    ...['ahead start', 'blocker start', 'ahead end', 'blocker end'],
    ...['ahead start', 'ahead end'],
    ...['ahead start', 'blocker start', 'blocker cancel'],
  ]);
});

test('stopPropagation on the start keeps the whole touch from the ancestors', async () => {
  const button = add(add(canvas, 'panel', 100), 'button', 50);
  // Only the start is stopped, yet 'panel' must not hear the end either: an ancestor never gets an
  // end without its start.
  button.on('touch-start', (event: Touch) => event.stopPropagation());
  await tap('button');
  expect(log).toEqual(['button start', 'button end']);
});

describe('a node that ends inside its own touch hears no more of it', () => {
  const cases: [string, (node: Node) => void][] = [
    ['destroyed', (node) => node.destroy()],
    ['taken out', (node) => node.removeFromParent()],
    [
      'its listeners removed',
      (node) => {
        for (const type of Object.keys(NAMES)) node.off(type);
      },
    ],
  ];
  test.each(cases)('%s', async (_name, end) => {
    const button = add(add(canvas, 'panel', 100), 'button', 50, false);
    // Registered before the logging listeners, so the node has already ended when their turn
    // comes.
    button.on('touch-start', () => end(button));
    listen(button);
    await tap('button');
    // Whether the button still logs its own start is left open. What matters is that it hears
    // nothing afterwards, while the panel hears the whole touch.
    expect(log.filter((line) => line !== 'button start')).toEqual(['panel start', 'panel end']);
  });

  test('a close button may destroy its dialog, which then does not hear the end', async () => {
    const dialog = add(canvas, 'dialog', 100);
    // The logging listener of 'close' runs first, then this one destroys the dialog before the
    // event has climbed up to it.
    add(dialog, 'close', 50).on('touch-end', () => dialog.destroy());
    await tap('close');
    expect(log).toEqual(['close start', 'dialog start', 'close end']);
    expect(dialog.parent).toBe(null);
  });
});

test('a held touch stays with its node when a dialog opens above', async () => {
  const button = add(canvas, 'button', 50);
  button.on('touch-start', () => add(canvas, 'dialog', 500));
  await hold('button', 0.5);
  // The dialog now covers the button, so looking for a place to touch fails, and the error names
  // the node in the way. No new touch begins, and the log stays at two lines.
  await expect(hold('button', 0.1)).rejects.toThrow('main/Canvas/dialog');
  expect(log).toEqual(['button start', 'button end']);
});

test('a finger clicks nothing that a dialog has covered meanwhile, but what still lies open', async () => {
  const page = add(canvas, 'page', 1000, false);
  const clicks: string[] = [];
  for (const [name, x] of [
    ['left', -100],
    ['right', 100],
  ] as const) {
    const button = add(page, name, 50);
    button.x = x;
    button.on('touch-end', (event: Touch) => clicks.push(`${name} ${event.isClick()}`));
  }
  const places = { left: { x: 188, y: 512 }, right: { x: 388, y: 512 } };
  touchDown(0, places.left);
  touchDown(1, places.right);
  await advance(FRAME);
  const dialog = add(canvas, 'dialog', 100, false);
  // The dialog covers 50 to 150 right of the middle: the right button entirely, the left one not
  // at all.
  dialog.x = 100;
  dialog.addComponent(TouchBlocker);
  touchUp(0, places.left);
  touchUp(1, places.right);
  await advance(FRAME);
  // Both buttons still hear their end; only `isClick` tells them apart.
  expect(clicks).toEqual(['left true', 'right false']);
});

test('a touch follows its node to another parent', async () => {
  const shelf = add(canvas, 'shelf', 100);
  const piece = add(shelf, 'piece', 50);
  const layer = add(canvas, 'layer', 0);
  piece.on('touch-start', () => layer.addChild(piece));
  await drag('piece', { x: 288, y: 600 }, FRAME);
  expect(log.filter((line) => line.startsWith('piece'))).toEqual(['piece start', 'piece move', 'piece end']);
  // 'layer' listens and is the parent from the start on, but does not join a touch that is already
  // under way.
  expect(log.filter((line) => line.startsWith('layer'))).toEqual([]);
});

describe('a button in a list', () => {
  let scroll: ScrollView;

  beforeEach(() => {
    const list = add(canvas, 'list', 200);
    scroll = list.addComponent(ScrollView);
    list.addComponent(Mask);
    const content = new Node('content');
    content.setContentSize(200, 1000);
    content.setAnchorPoint(0, 1);
    list.addChild(content);
    scroll.content = content;
    for (let i = 0; i < 10; i++) {
      const row = add(content, `row${i}`, 90);
      // Row middles lie 100 apart, from 50 to 950 below the top of the content. At a height of 90
      // that leaves gaps of 10 between rows.
      row.setPosition(100, -50 - 100 * i);
    }
  });

  test('a tap reaches the button and moves nothing', async () => {
    await tap('row1');
    expect([log, scroll.offset.y]).toEqual([['row1 start', 'list start', 'row1 end', 'list end'], 0]);
  });

  test('a drag that begins there scrolls, and the button hears one cancel', async () => {
    await drag('row1', { x: 288, y: 700 });
    expect(scroll.offset.y).toBeGreaterThan(100);
    const row = log.filter((line) => line.startsWith('row1') && !line.endsWith('move'));
    expect(row).toEqual(['row1 start', 'row1 cancel']);
    expect(log.at(-1)).toBe('list end');
    // After the cancel the button must hear no more moves, while the list goes on to its regular
    // end.
    expect(log.lastIndexOf('row1 move')).toBeLessThan(log.indexOf('row1 cancel'));
  });

  test('the list goes on when the row under the finger is gone', async () => {
    touchDown(0, MIDDLE);
    await advance(FRAME);
    world.find('Canvas/list/content/row1')!.destroy();
    // Nine moves, from 520 to 680. Each gets its own frame, as moves that wait together would be
    // merged into one.
    for (let y = 520; y < 700; y += 20) {
      touchMove(0, { x: 288, y });
      await advance(FRAME);
    }
    expect(scroll.offset.y).toBeGreaterThan(100);
  });

  test('a row outside the window cannot be touched', async () => {
    // The middle of the row is still on the canvas, otherwise the error would say so. It is the
    // mask of the list that keeps `nodeAt` away from the row.
    await expect(tap('row4')).rejects.toThrow("can't be touched");
  });
});

test('a tap on a node that moves on counts, whatever lies below it', async () => {
  add(canvas, 'paper', 1000, false).addComponent(TouchBlocker);
  const balloon = add(canvas, 'balloon', 50);
  const clicks: boolean[] = [];
  balloon.on('touch-end', (event: Touch) => clicks.push(event.isClick()));
  touchDown(0, MIDDLE);
  await advance(FRAME);
  // The balloon reaches 25 to each side, so after 40 the finger is no longer on it but on 'paper'.
  // That lies beneath the balloon and has not covered it, so the tap still counts.
  balloon.x = 40;
  touchUp(0, MIDDLE);
  await advance(FRAME);
  expect(clicks).toEqual([true]);
});

test('of two fingers that let go before the next picture only the first one clicks', async () => {
  const clicks: string[] = [];
  const places = { left: { x: 188, y: 512 }, right: { x: 388, y: 512 } };
  for (const [name, { x }] of Object.entries(places)) {
    const button = add(canvas, name, 50, false);
    button.x = x - MIDDLE.x;
    button.on('touch-end', (event: Touch) => event.isClick() && clicks.push(name));
  }
  touchDown(0, places.left);
  touchDown(1, places.right);
  await advance(FRAME);
  touchUp(1, places.right);
  touchUp(0, places.left);
  await advance(FRAME);
  // `splice` also empties the list, so the check below sees only the clicks of `tapBoth`.
  expect(clicks.splice(0)).toEqual(['right']);
  await tapBoth('left', 'right');
  expect(clicks).toEqual(['left', 'right']);
});

describe('the second of two quick taps', () => {
  const cases: [string, (first: Node) => void, string[]][] = [
    ['misses what the first one has laid open', (first) => first.on('touch-end', () => first.destroy()), []],
    [
      'counts where the first has gone at a mere touch, as a balloon does, and the next one floats in',
      (first) => {
        // 'first' goes at the start of the touch, and 'next' is put 500 away, so nothing lies open
        // at the touched place until the action brings it back.
        first.on('touch-start', () => first.destroy());
        const next = canvas.getChildByName('next')!;
        next.x = 500;
        next.runAction(sequence(delay(4 * FRAME), moveTo(0, { x: 0, y: 0 })));
      },
      ['next start', 'next end'],
    ],
    [
      'counts where the first one was blocked',
      (first) => {
        first.addComponent(TouchBlocker);
        // The blocker goes by itself after a few frames and not through the tap, so the second tap
        // is not an accident.
        first.runAction(sequence(delay(4 * FRAME), removeSelf()));
      },
      ['next start', 'next end'],
    ],
  ];
  test.each(cases)('%s', async (_name, build, heard) => {
    add(canvas, 'next', 100);
    // 'first' is added after 'next' and covers it. The order also matters for `build`, which may
    // look up 'next' by name.
    build(add(canvas, 'first', 100, false));
    await tap(MIDDLE);
    await tap(MIDDLE);
    expect(log).toEqual(heard);
  });

  test('misses it, too, where a busy device tells of the second one late', async () => {
    add(canvas, 'next', 100);
    const first = add(canvas, 'first', 100, false);
    first.on('touch-end', () => {
      first.destroy();
      sleep(0.5);
    });
    const start = clock.elapsed();
    // The times are given by hand: the first tap ends at 50 and the second starts at 150, only 100
    // later. These times must decide, not the moment of delivery, which the sleep has pushed back.
    for (const time of [start, start + 150]) {
      touchDown(0, MIDDLE, time);
      touchUp(0, MIDDLE, time + 50);
      await advance(FRAME);
    }
    expect(log).toEqual([]);
  });
});

test('a drag that began on a blocker takes hold of what lies there as soon as that has gone; a tap does not', async () => {
  add(canvas, 'piece', 100);
  const blocker = add(canvas, 'blocker', 1000, false);
  blocker.addComponent(TouchBlocker);
  touchDown(0, MIDDLE);
  touchDown(1, MIDDLE);
  await advance(FRAME);
  blocker.destroy();
  await advance(FRAME);
  // A movement of 5 is too small for a drag, so this finger stays without a node.
  touchMove(1, { x: MIDDLE.x + 5, y: MIDDLE.y });
  touchUp(1, MIDDLE);
  await advance(FRAME);
  expect(log).toEqual([]);
  // At 50 the drag counts. 'piece' first gets a start of its own and then the move, so it never
  // sees a move without a start.
  touchMove(0, { x: MIDDLE.x + 50, y: MIDDLE.y });
  await advance(FRAME);
  expect(log).toEqual(['piece start', 'piece move']);
});
