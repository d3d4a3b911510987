/*
 * Pins down when the hooks of components run, how a frame is ordered, how children are sorted and
 * how the canvas lies on the screen. Most tests hang `Witness` components on nodes, let `during`
 * perform one act and a number of frames, and compare the lines that the hooks left in the shared
 * `log`. Each test starts with a new engine, a new canvas and an empty log.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import { advance, expectErrors, FRAME, runScene, startEngine } from '#harness/engine';
import { call } from '../action';
import { onPhase } from '../loop';
import { Component } from './Component';
import { Node } from './Node';
import { view } from './view';
import { world } from './world';

let canvas: Node;
let log: string[];

/**
 * Writes one line per hook, such as "inner load". The variable `log` is read at each call, so
 * lines go into whichever array `during` has put there last.
 */
class Witness extends Component {
  override onLoad(): void {
    this.#note('load');
  }
  override onEnable(): void {
    this.#note('on');
  }
  override start(): void {
    this.#note('start');
  }
  override update(): void {
    this.#note('update');
  }
  override onDisable(): void {
    this.#note('off');
  }
  override onDestroy(): void {
    this.#note('end');
  }
  #note(what: string): void {
    log.push(`${this.node.name} ${what}`);
  }
}

/**
 * Updates after components of a lower order, such as a plain Witness.
 */
class Late extends Witness {
  static override order = 100;
}

/**
 * The component is attached before the node gets its parent, so under a visible parent in the
 * scene it loads inside `addChild`.
 */
const add = (parent: Node, name: string): Node => {
  const node = new Node(name);
  node.addComponent(Witness);
  parent.addChild(node);
  return node;
};

/**
 * Starts a fresh log, so that what happened while a test was being set up doesn't count. With no
 * frames given, only the hooks that the act itself calls are expected.
 */
const during = async (act: () => void, frames = 0): Promise<string[]> => {
  log = [];
  act();
  await advance(frames * FRAME);
  return log;
};

beforeEach(() => {
  startEngine();
  canvas = runScene();
  log = [];
});

describe('the life of a node', () => {
  test('it loads inside the addChild that brings it into the scene, with all nodes below it', async () => {
    const outer = new Node('outer');
    add(outer, 'inner');
    outer.addComponent(Witness);
    expect(log).toEqual([]);
    // A parent is loaded and enabled before its child loads. The tree decides this, not the order
    // of attaching: outer got its Witness after inner did.
    expect(await during(() => canvas.addChild(outer))).toEqual([
      ...['outer load', 'outer on', 'inner load', 'inner on'],
    ]);
    // All starts come before the first update, and the second frame brings updates only.
    expect(await during(() => {}, 2)).toEqual([
      ...['outer start', 'inner start', 'outer update', 'inner update'],
      ...['outer update', 'inner update'],
    ]);
  });

  test('under a hidden parent it loads when it is shown for the first time', async () => {
    const outer = new Node('outer');
    outer.active = false;
    canvas.addChild(outer);
    expect(await during(() => add(outer, 'inner'), 1)).toEqual([]);
    // Loading happens once: the second showing below gives "on" without "load".
    expect(await during(() => (outer.active = true))).toEqual(['inner load', 'inner on']);
    expect(await during(() => (outer.active = false), 1)).toEqual(['inner off']);
    expect(await during(() => (outer.active = true))).toEqual(['inner on']);
  });

  test('destroyed, it is invalid at once and taken down at the end of the frame, exactly once', async () => {
    class Own extends Node {
      override tearDown(): void {
        log.push('tearDown');
        super.tearDown();
      }
    }
    const node = new Own('node');
    const inner = add(node, 'inner');
    canvas.addChild(node);
    // Destroys the node twice and its child separately, yet each line of the tear-down may appear
    // only once. The last two lines show the state between `destroy` and the end of the frame:
    // invalid, but still below the canvas.
    const end = () => {
      node.destroy();
      inner.destroy();
      node.destroy();
      log.push(`valid ${node.isValid}`, `there ${node.parent === canvas}`);
    };
    expect(await during(end, 2)).toEqual(['valid false', 'there true', 'tearDown', 'inner off', 'inner end']);
    expect(node.parent).toBe(null);
    expect(() => canvas.addChild(node)).toThrow('destroyed');
  });

  test('nothing below a destroyed node is updated any more', async () => {
    const outer = new Node('outer');
    canvas.addChild(outer);
    add(outer, 'inner');
    // Inner hasn't seen a frame yet, so its start is due as well; it is skipped along with the
    // update because a node above is destroyed.
    expect(await during(() => outer.destroy(), 1)).toEqual(['inner off', 'inner end']);
  });

  test('a destroyed parent may take its children out in onDisable, and they live on', async () => {
    class Pool extends Component {
      override onDisable(): void {
        // Loops over a copy, since removing a child changes the list of children.
        for (const child of [...this.node.children]) child.removeFromParent();
      }
    }
    const shelf = new Node('shelf');
    shelf.addComponent(Pool);
    canvas.addChild(shelf);
    const saved = add(shelf, 'saved');
    await during(() => shelf.destroy(), 1);
    // The child is disabled but not ended, as it no longer hangs below the shelf when that is
    // taken down.
    expect([saved.isValid, log]).toEqual([true, ['saved off']]);
    // No second "load". The start comes only now, because the frame that took down the shelf
    // passed over it.
    expect(await during(() => canvas.addChild(saved), 1)).toEqual([
      'saved on',
      'saved start',
      'saved update',
    ]);
  });

  test('a child that is hidden in the onDisable of its parent is disabled once', async () => {
    class Panel extends Component {
      override onDisable(): void {
        // The child is hidden while its parent is being hidden, so two causes for "off" meet here.
        for (const child of this.node.children) child.active = false;
      }
    }
    const panel = new Node('panel');
    panel.addComponent(Panel);
    canvas.addChild(panel);
    add(panel, 'hint');
    expect(await during(() => (panel.active = false), 1)).toEqual(['hint off']);
  });

  test('a node that moves elsewhere in its own onDisable has one parent', () => {
    const [shelf, other] = ['shelf', 'other'].map((name) => add(canvas, name));
    class Restless extends Component {
      override onDisable(): void {
        other!.addChild(this.node);
      }
    }
    const node = add(shelf!, 'restless');
    node.addComponent(Restless);
    node.removeFromParent();
    // Searches the lists of children as well, since `parent` alone wouldn't show a node that is
    // still listed in its old place.
    const parents = canvas.children.filter(({ children }) => children.includes(node));
    expect([node.parent, parents, node.activeInScene]).toEqual([other, [other], true]);
  });

  test('a component that destroys itself in onLoad never runs', async () => {
    class Brief extends Witness {
      override onLoad(): void {
        super.onLoad();
        this.destroy();
      }
    }
    canvas.name = 'canvas';
    // Having never been enabled, it gets no "off" either.
    expect(await during(() => canvas.addComponent(Brief), 1)).toEqual(['canvas load', 'canvas end']);
  });

  test('moving to another parent within the scene calls no hooks', async () => {
    const a = add(canvas, 'a');
    const b = new Node('b');
    canvas.addChild(b);
    // Lets the start pass, so that the frame measured below holds nothing but the update.
    await advance(FRAME);
    expect(await during(() => b.addChild(a), 1)).toEqual(['a update']);
    expect(await during(() => a.removeFromParent(), 1)).toEqual(['a off']);
  });

  test('an error in a hook is reported and stops no other component', async () => {
    expectErrors('Faulty.onLoad', 'Faulty.update');
    class Faulty extends Component {
      override onLoad(): void {
        throw new Error('load');
      }
      override update(): void {
        throw new Error('update');
      }
    }
    const node = new Node('node');
    node.addComponent(Faulty);
    // Comes after Faulty on the same node, so its hooks run only if the errors before them were
    // caught.
    node.addComponent(Witness);
    expect(await during(() => canvas.addChild(node), 1)).toEqual([
      ...['node load', 'node on', 'node start', 'node update'],
    ]);
  });
});

describe('the order of a frame', () => {
  test('late components update after ordinary ones, whenever they came', async () => {
    const late = new Node('late');
    late.addComponent(Late);
    canvas.addChild(late);
    await advance(FRAME);
    add(canvas, 'a');
    await advance(FRAME);
    add(canvas, 'b');
    await advance(FRAME);
    // Each newcomer joins the list behind "late" and is sorted before it on the next run.
    // Components of equal order keep their sequence, hence a before b.
    expect(await during(() => {}, 1)).toEqual(['a update', 'b update', 'late update']);
  });

  test('timers, update, actions, the end of destroyed nodes, drawing', async () => {
    const { clock } = startEngine();
    canvas = runScene();
    const node = add(canvas, 'node');
    let drawing = true;
    onPhase('draw', () => drawing && log.push('draw'));
    clock.setTimeout(() => log.push('timer'), 1);
    node.runAction(
      call(() => {
        log.push('action');
        // Destroyed during the actions, the node is still taken down before this frame is drawn.
        node.destroy();
      }),
    );
    expect(await during(() => {}, 1)).toEqual([
      ...['timer', 'node start', 'node update', 'action', 'node off', 'node end', 'draw'],
    ]);
    // The listener stays attached to the draw phase, so the flag keeps it from writing into the
    // logs of later tests.
    drawing = false;
  });
});

describe('the order of children', () => {
  const names = () => canvas.children.map((c) => c.name).join('');

  test('by z-order, ties as they came', () => {
    for (const [name, z] of Object.entries({ a: 0, b: 5, c: 0, d: -1, e: 5 }))
      canvas.addChild(new Node(name), z);
    // d has -1, a and c share 0, b and e share 5. Raising a to 5 then puts it behind b and e.
    expect(names()).toBe('dacbe');
    canvas.find('a')!.zIndex = 5;
    expect(names()).toBe('dcbea');
    canvas.find('c')!.zIndex = 0;
    // d is a child already; adding it again with 5 moves it behind all the other fives.
    canvas.addChild(canvas.find('d')!, 5);
    expect(names()).toBe('cbead');
  });
});

describe('places', () => {
  test('toLocal undoes toWorld, also in turned, scaled and skewed parents', () => {
    const outer = new Node();
    outer.setPosition(10, 20);
    outer.setScale(-2, 3);
    outer.angle = 30;
    const inner = new Node();
    inner.setContentSize(40, 60);
    inner.setAnchorPoint(0, 1);
    inner.setPosition(5, -7);
    inner.skewX = 12;
    outer.addChild(inner);
    canvas.addChild(outer);
    const point = { x: 3, y: 4 };
    const back = inner.toLocal(inner.toWorld(point));
    expect([back.x, back.y]).toEqual([expect.closeTo(3), expect.closeTo(4)]);
    const corner = inner.toCorner(inner.toWorld());
    // With the anchor at the left of the upper edge, the node's own origin lies 0 across and 60 up
    // from its lower left corner.
    expect([corner.x, corner.y]).toEqual([expect.closeTo(0), expect.closeTo(60)]);
  });

  test('the canvas fits the screen', () => {
    const { host } = startEngine({ width: 1152, height: 1024 });
    canvas = runScene();
    const read = () => [canvas.width, canvas.height, view.left];
    // Both sides fitted: the scale is the smaller of 1152 / 576 = 2 and 1024 / 1024 = 1, which
    // leaves (1152 - 576) / 2 = 288 at the left.
    expect(read()).toEqual([576, 1024, 288]);
    view.setDesign({ width: 576, height: 1024 }, { fitWidth: false, fitHeight: true });
    expect(read()).toEqual([1152, 1024, 0]);
    host.resize(576, 2048);
    // Only the height is fitted: 2048 / 1024 gives a scale of 2, so 576 screen pixels show a width
    // of 288.
    expect(read()).toEqual([288, 1024, 0]);
    expect(canvas.toWorld()).toEqual({ x: 144, y: 512 });
  });

  test('the canvas keeps clear of the notch, and `beyond` says how much screen lies around it', () => {
    const { host } = startEngine();
    canvas = runScene();
    host.resize(288, 640, 2, { x: 0, y: 64, width: 288, height: 544 });
    // The width limits the scale: 288 / 576 = 0.5 against 544 / 1024 = 0.53. The canvas is then
    // 512 pixels high, and top is 64 + (544 - 512) / 2 = 80.
    expect({ width: canvas.width, height: canvas.height, scale: view.scale, top: view.top }).toEqual({
      width: 576,
      height: 1024,
      scale: 0.5,
      top: 80,
    });
    // In design pixels: 80 / 0.5 = 160 above, and (640 - 80) / 0.5 - 1024 = 96 below.
    expect(view.beyond).toEqual({ top: 160, right: 0, bottom: 96, left: 0 });
    expect(view.toCanvas({ x: 0, y: 592 })).toEqual({ x: 0, y: 0 });
  });

  test('the picture goes on at both sides on an unfolded phone, but not in a wide window', () => {
    const across = (width: number) => {
      startEngine({ width, height: 1024 });
      return view.beyond.left;
    };
    // 900 / 1024 is 0.88 and below the limit of 15 / 16, so the whole bar of (900 - 576) / 2 = 162
    // counts. A square window is above it and gets 0 in spite of its bars.
    expect([across(900), across(1024)]).toEqual([162, 0]);
  });
});

test('a node given to world.keep outlives the scene', async () => {
  const sound = new Node('sound');
  sound.addComponent(Witness);
  world.keep(sound);
  add(canvas, 'old');
  // Only the old scene's node is taken down; the sound, a root of its own, gets no hook.
  expect(await during(() => world.run(new Node('next')))).toEqual(['old off', 'old end']);
  expect(await during(() => (sound.active = false))).toEqual(['sound off']);
  // The sound is not below the new scene, so it is found by its name among the kept nodes.
  expect(world.find('sound')).toBe(sound);
});
