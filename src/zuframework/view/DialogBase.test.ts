/*
 * Plays dialogs through their life on a controlled clock and compares the order of hooks,
 * callbacks and messages. start() sets up the framework and a dialog class that writes to a shared
 * log; open() shows one, arrive() answers its prefab request, advance() lets time pass, and told()
 * hands over the log and empties it. The order of these calls matters, since a dialog that has not
 * received its prefab behaves differently from one that has. Further tests cover shadows, touches
 * during closing, stacking order, failures, and dialogs used without a root.
 */
import { describe, expect, test } from 'vitest';
import { systemEvents } from '#engine/events';
import { reach } from '#engine/input/reach';
import { type Touch, touchDown, touchUp } from '#engine/input/touch';
import type { Point } from '#engine/math';
import { Node } from '#engine/scene/Node';
import { view } from '#engine/scene/view';
import { drag, FRAME, MIDDLE, tapBoth } from '#harness/engine';
import { advance, expectErrors, startFramework, tap } from '#harness/framework';
import type { Context } from './Context';
import { DialogBase } from './DialogBase';
import { FSMDialogBase } from './FSMDialogBase';

const MESSAGES = ['MSG_DIALOG_ONLOAD', 'MSG_DIALOG_OPEN', 'MSG_DIALOG_CLOSE', 'MSG_GUIDE_POINT'];

/** Dialogs that write down all that happens to them. */
const start = () => {
  const framework = startFramework();
  const log: string[] = [];
  // A message with an id is logged together with it, so that MSG_GUIDE_POINT shows which call sent
  // it.
  framework.hear(log, MESSAGES, (name, { id }) => (id ? `${name} ${id}` : name));

  class vNoteDialog extends DialogBase {
    override _getResourceName(): string {
      return 'dialog/vNoteDialog';
    }
    override onResourceLoaded(): void {
      log.push('onResourceLoaded');
    }
    override onOpenDialogCompleted(): void {
      log.push('onOpenDialogCompleted');
    }
    override onCloseDialogStart(): void {
      log.push('onCloseDialogStart');
    }
    override onDestroy(): void {
      log.push('onDestroy');
      super.onDestroy();
    }
  }

  const open = (context: Context = {}, immediately = false): DialogBase => {
    const noting = (name: string) => ({ [name]: () => log.push(name) });
    const callbacks = ['fWarpDialogOpenCompleted', 'fOnDialogClose', 'fOnDialogCloseCompleted'].map(noting);
    // The context comes last, so a callback that a test passes replaces the noting one of the same
    // name.
    const dialog = new vNoteDialog(Object.assign({}, ...callbacks, context));
    dialog.openDialog(immediately);
    return dialog;
  };
  // Emptying the log makes each expectation cover just what happened since the previous one.
  const told = () => log.splice(0);
  return { ...framework, open, told };
};

/**
 * The full order of a closing. The first three entries come within closeDialog, the fourth when
 * the closing movement ends, and the last two when the node is destroyed. Tests slice the list at
 * these points.
 */
const CLOSING = [
  ...['MSG_GUIDE_POINT DialogBase.closeDialog', 'onCloseDialogStart', 'fOnDialogClose'],
  ...['fOnDialogCloseCompleted', 'onDestroy', 'MSG_DIALOG_CLOSE'],
];

test('an animated dialog calls its hooks and sends its messages in order, at the right times', async () => {
  const { open, arrive, told } = start();
  const dialog = open();
  await advance(1);
  expect(told()).toEqual(['MSG_DIALOG_ONLOAD']);
  arrive();
  expect(told()).toEqual(['onResourceLoaded', 'MSG_DIALOG_OPEN', 'MSG_GUIDE_POINT DialogBase.openDialog']);
  // The opening starts small and with a clear shadow; both are set as soon as the prefab is there,
  // before a frame has passed.
  expect([dialog.scale, dialog.layerShadow!.opacity]).toEqual([0.1, 0]);
  // The two steps bracket the length of the movement: unfinished after 0.28 seconds, finished
  // after 0.32.
  await advance(0.28);
  expect([told(), dialog.isOpenCompleted()]).toEqual([[], false]);
  await advance(0.04);
  expect([told(), dialog.isOpenCompleted()]).toEqual([
    ['fWarpDialogOpenCompleted', 'onOpenDialogCompleted'],
    true,
  ]);
  expect([dialog.scale, dialog.layerShadow!.opacity]).toEqual([1, 150]);

  dialog.closeDialog();
  // A second call has no effect, not even one that asks for closing at once: nothing is logged
  // twice and the movement runs its full time.
  dialog.closeDialog(true);
  expect(told()).toEqual(CLOSING.slice(0, 3));
  await advance(0.18);
  expect(told()).toEqual([]);
  await advance(0.1);
  // The movement ends between 0.18 and 0.28 seconds, and by then the root is destroyed too.
  expect([told(), dialog.nodeRoot!.isValid]).toEqual([CLOSING.slice(3), false]);
  expect([DialogBase.hasDialogExists(), DialogBase.getDialogReferenceCount('vNoteDialog')]).toEqual([
    false,
    0,
  ]);
});

test.each([
  ['after', true],
  ['before', false],
])('the screen below stays dark when a dialog opens right %s another one closes', async (_name, isAfter) => {
  const { open, arrive } = start();
  const last = open();
  arrive();
  await advance(0.4);
  if (isAfter) last.closeDialog();
  const next = open();
  arrive();
  // In the first case the dialog is closing already and this does nothing; in the second it closes
  // only now, after the next one has opened.
  last.closeDialog();
  // Looks at each frame, because a flicker between the two shadows could be over before the end.
  for (let time = 0; time < 0.4; time += FRAME) {
    await advance(FRAME);
    const shadows = [last, next].filter(({ isValid }) => isValid).map(({ layerShadow }) => layerShadow!);
    // Each shadow lets through 1 - opacity / 255 of the light, and the shares multiply. One shadow
    // at 150 leaves about 0.41, two would leave 0.17 and none 1. The result has to stay within
    // 0.05 of the first value.
    const light = shadows.reduce((left, { opacity }) => left * (1 - opacity / 255), 1);
    expect(light).toBeCloseTo(1 - 150 / 255, 1);
  }
});

test.each<[string, Context, boolean]>([
  ['by the call', {}, true],
  ['by the context', { bImmediately: true }, false],
])('without animation a dialog opens and closes at once, asked %s', async (_name, context, immediately) => {
  const { open, arrive, told } = start();
  const dialog = open(context, immediately);
  arrive();
  // The slice skips the load message and onResourceLoaded. Here the guide message follows the
  // completion hooks, because the opening is over within the same call.
  expect(told().slice(2)).toEqual([
    ...['MSG_DIALOG_OPEN', 'fWarpDialogOpenCompleted', 'onOpenDialogCompleted'],
    'MSG_GUIDE_POINT DialogBase.openDialog',
  ]);
  expect({
    scale: dialog.scale,
    opacity: dialog.layerShadow!.opacity,
    exists: DialogBase.hasDialogExists(),
  }).toEqual({ scale: 1, opacity: 150, exists: true });
  dialog.closeDialog(true);
  expect(told()).toEqual(CLOSING.slice(0, 4));
  // The node is destroyed a frame later, not inside closeDialog, so the last two entries need this
  // wait.
  await advance(0.02);
  expect(told()).toEqual(CLOSING.slice(4));
});

test('a dialog that is closed while it opens shrinks from the size it has reached', async () => {
  const { open, arrive, told } = start();
  const dialog = open();
  arrive();
  await advance(0.05);
  const { scale } = dialog;
  told();
  dialog.closeDialog();
  await advance(1 / 60);
  // One frame into the closing, the scale must still be within 0.05 of the size reached, which
  // rules out a jump to full size first.
  expect(dialog.scaleX).toBeCloseTo(scale, 1);
  await advance(1);
  expect(told()).toEqual(CLOSING);
});

test.each([
  ['animated', false],
  ['at once', true],
])('a dialog closed before its prefab came never opens, %s', async (_name, immediately) => {
  const { open, arrive, told } = start();
  const dialog = open({}, immediately);
  dialog.closeDialog();
  await advance(0.1);
  arrive();
  await advance(1);
  // Closing begins at once, but its end waits for the prefab: onResourceLoaded still runs, and the
  // remaining steps follow it. MSG_DIALOG_OPEN does not appear.
  expect(told()).toEqual([
    ...['MSG_DIALOG_ONLOAD', ...CLOSING.slice(0, 3), 'onResourceLoaded'],
    ...CLOSING.slice(3),
  ]);
});

test('a dialog that is replaced in the frame in which it opens builds nothing', async () => {
  const { open, arrive, told } = start();
  const replaced = open();
  open();
  replaced.closeDialog(true);
  told();
  arrive();
  arrive();
  // Both requests are answered, yet just one dialog builds its content.
  expect(told().filter((step) => step === 'onResourceLoaded')).toHaveLength(1);
});

test('a dialog without a prefab goes away by itself, and a listener may close it as it opens', async () => {
  const { open, arrive, told } = start();
  open();
  // A null prefab leads through the whole closing sequence, so callers that wait for the callbacks
  // are not left hanging.
  arrive(null);
  await advance(0.1);
  expect(told()).toEqual(['MSG_DIALOG_ONLOAD', ...CLOSING]);

  const dialog = open({}, true);
  // The listener closes the dialog in the middle of its opening. The completion hooks must then be
  // left out, and closing follows directly on the open message.
  systemEvents.on('MSG_DIALOG_OPEN', () => dialog.closeDialog(true));
  arrive();
  await advance(0.1);
  expect(told()).toEqual(['MSG_DIALOG_ONLOAD', 'onResourceLoaded', 'MSG_DIALOG_OPEN', ...CLOSING]);
});

test('a dialog that fails while it is built goes away by itself, and whoever waits for its end goes on', async () => {
  const { canvas, arrive, hear } = startFramework();
  expectErrors('onResourceLoaded has error');
  const log: string[] = [];
  hear(log, MESSAGES);
  class vBrokenDialog extends DialogBase {
    override _getResourceName(): string {
      return 'dialog/vBrokenDialog';
    }
    override onResourceLoaded(): void {
      throw new Error('no data');
    }
  }
  // This class overrides no closing hooks, so the log holds the messages and this one callback.
  // The empty canvas shows that the root went away as well.
  new vBrokenDialog({ fOnDialogClose: () => log.push('goes on') }).openDialog();
  arrive();
  await advance(0.1);
  expect([log, canvas.children]).toEqual([
    ['MSG_DIALOG_ONLOAD', 'MSG_GUIDE_POINT', 'goes on', 'MSG_DIALOG_CLOSE'],
    [],
  ]);
});

test('the shadow of a dialog blocks touches below it; a tap on it closes the dialog where allowed', async () => {
  const { canvas, open, arrive } = start();
  const below = new Node('below');
  below.setContentSize(100, 100);
  below.on('touch-start', () => {});
  canvas.addChild(below);
  // An exception from reach counts as blocked, so the helper answers with true or false in either
  // case.
  const free = () => {
    try {
      return !!reach('below');
    } catch {
      return false;
    }
  };
  const dialog = open();
  // still loading: a slow network must not lock the game
  expect(free()).toBe(true);
  dialog.setClickShadowClose(true);
  arrive();
  expect(free()).toBe(false);
  await tap({ x: 5, y: 5 });
  // The tap came while the dialog was still opening, when the shadow does not close it yet
  // although that is allowed.
  expect(dialog.bClosing).toBe(false);
  await advance(0.3);

  // the window has become wider
  view.setDesign({ width: 768, height: 1024 }, view.fit);
  dialog.setClickShadowClose(false);
  await tap({ x: 5, y: 5 });
  expect([dialog.bClosing, dialog.layerShadow!.height]).toEqual([false, 1624]);
  dialog.setClickShadowClose(true);
  // The middle of the new window, 768 by 1024. With closing by the shadow allowed again, this tap
  // ends the dialog and frees the node below.
  await tap({ x: 384, y: 512 });
  await advance(0.25);
  expect([dialog.isValid, free()]).toEqual([false, true]);

  open({ bDisableDialogShadow: true });
  arrive();
  expect(free()).toBe(true);

  const clear = open();
  // A clear shadow is not a disabled one: it cannot be seen but still blocks touches, as the last
  // expectation shows.
  clear.setShadowOpacity(0);
  arrive();
  await advance(0.4);
  expect([clear.layerShadow!.opacity, free()]).toEqual([0, false]);
});

// Two nodes listen: a large one on the canvas and a second button in the dialog. The button in the
// middle closes the dialog and logs nothing. Each case gives the touches that the two listeners
// heard, and an empty text means none.
describe('when a tap closes a dialog', () => {
  // The middle is at 288, 512. RIGHT lies 200 to the right, on the second button; LEFT lies as far
  // to the other side, where the dialog has no button; ABOVE is 188 higher and clear of both
  // buttons, which reach 50 from their centres.
  const [LEFT, RIGHT, ABOVE] = [
    { x: 88, y: 512 },
    { x: 488, y: 512 },
    { x: 288, y: 700 },
  ];
  const close = () => tap(MIDDLE);
  // One finger presses a button and holds it while another closes the dialog. The release comes
  // 0.17 seconds later, with the closing movement still running, and must not count as a click.
  const closeWhileHeld = async (button: Point) => {
    touchDown(1, button);
    await close();
    await advance(0.17);
    touchUp(1, button);
    await advance(FRAME);
  };
  const cases: [string, () => Promise<void>, string][] = [
    ['a second one does nothing', () => close().then(() => tap(MIDDLE)), ''],
    ['the next one counts beside it', () => close().then(() => tap(LEFT)), 'start end click'],
    ['its other buttons do nothing', () => close().then(() => tap(RIGHT)), ''],
    ['nor do those that another finger holds', () => tapBoth(MIDDLE, RIGHT), 'start end'],
    ['however late that lets go', () => closeWhileHeld({ x: 488, y: 550 }), 'start end'],
    [
      'a drag from its place takes hold',
      () => close().then(() => drag(MIDDLE, ABOVE, 0.1)),
      'start move end',
    ],
    ['a drag from another button, too', () => close().then(() => drag(RIGHT, ABOVE, 0.1)), 'start move end'],
  ];
  test.each(cases)('%s', async (_name, play, heard) => {
    const { canvas, open, arrive } = start();
    // A set keeps the first occurrence of each word in order, so the many moves of a drag appear
    // once.
    const log = new Set<string>();
    const add = (parent: Node, size: number, x = 0) => {
      const node = parent.addChild(new Node());
      node.setContentSize(size, size);
      node.x = x;
      return node;
    };
    const dialog = open();
    arrive();
    for (const node of [add(canvas, 1000), add(dialog, 100, 200)]) {
      node.on('touch-start', () => log.add('start'));
      node.on('touch-move', () => log.add('move'));
      // Set.add returns the set, which is truthy, so the chain goes on to isClick.
      node.on('touch-end', (event: Touch) => log.add('end') && event.isClick() && log.add('click'));
    }
    add(dialog, 100).on('touch-end', () => dialog.closeDialog());
    await advance(0.4);
    await play();
    expect([...log].join(' ')).toBe(heard);
  });
});

test('a screen that fills the canvas goes on filling it when the window changes', () => {
  const { open, arrive } = start();
  const dialog = open({}, true);
  arrive();
  // The size is not fixed by this call: it follows the view when the design size changes below.
  dialog.fillCanvas();
  expect(dialog.contentSize).toEqual({ width: 576, height: 1024 });
  view.setDesign({ width: 768, height: 1152 }, view.fit);
  expect(dialog.contentSize).toEqual({ width: 768, height: 1152 });
});

test('the higher globalDialogzIndex lies on top, and of equal ones the dialog that opened last', () => {
  const { canvas, open } = start();
  const roots = [{}, { globalDialogzIndex: 13000 }, {}].map((context) => open(context).nodeRoot);
  // Later children are drawn on top. The dialog with 13000 comes last although it opened second,
  // and the two without an index keep their opening order.
  expect(canvas.children).toEqual([roots[0], roots[2], roots[1]]);
});

test('a dialog opens and closes although its callbacks throw', async () => {
  const { open, arrive } = start();
  const broken = (name: string) => ({
    [name]: () => {
      throw new Error(`${name} fails`);
    },
  });
  const names = ['fWarpDialogOpenCompleted', 'fOnDialogClose', 'fOnDialogCloseCompleted'];
  // Each of the three errors is expected, so the callbacks really ran and their failures were
  // reported rather than lost.
  expectErrors(...names.map((name) => `${name} fails`));
  const dialog = open(Object.assign({}, ...names.map(broken)));
  arrive();
  await advance(0.4);
  // The opening must reach its end although the callback that reports it threw.
  expect(dialog.isOpenCompleted()).toBe(true);
  dialog.closeDialog();
  await advance(0.3);
  expect(dialog.nodeRoot!.isValid).toBe(false);
});

test('a dialog destroyed without being closed takes its shadow along', async () => {
  const { open, arrive } = start();
  const dialog = open({}, true);
  arrive();
  // The root is kept before the destruction, so that it can still be checked afterwards.
  const root = dialog.nodeRoot!;
  dialog.destroy();
  await advance(0.1);
  expect([root.isValid, root.parent]).toEqual([false, null]);
});

test('a dialog shown inside another view closes without a root', async () => {
  const { canvas, open, arrive, told } = start();
  const host = open({}, true);
  arrive();
  // The dialog class is local to start(), so it is reached through an existing instance. The empty
  // context brings no noting callbacks, which is why they are absent from the log below.
  const inner = new (host.constructor as new (c: Context) => DialogBase)({});
  canvas.addChild(inner);
  inner.openedAsView();
  told();
  arrive();
  // Shown this way the view still runs its own hooks, but sends no MSG_DIALOG_OPEN.
  expect(told()).toEqual(['onResourceLoaded', 'onOpenDialogCompleted']);
  inner.closeDialog();
  await advance(0.4);
  expect(told()).toEqual([
    ...['MSG_GUIDE_POINT DialogBase.closeDialog', 'onCloseDialogStart', 'onDestroy', 'MSG_DIALOG_CLOSE'],
  ]);
  // never opened, never counted
  new DialogBase().destroy();
  await advance(0.1);
  // Just the host remains in the count; neither the inner view nor the dialog that was created and
  // destroyed unopened changes it.
  expect(DialogBase.GLOBAL_DIALOG_COUNT).toBe(1);
});

test('an FSMDialogBase registers its states by the names of its methods', async () => {
  startFramework();
  const log: string[] = [];
  class vPhaseDialog extends FSMDialogBase {
    override onLoad(): void {
      super.onLoad();
      this.registerState(1, 'onEnterInit', 'onExecuteInit', 'onLeaveInit');
      // No method has this name. Entering the state has to work all the same, as it does with null
      // for the other two.
      this.registerState(2, 'onEnterMisspelt', null, null);
      this.setNextState(1);
    }
    onEnterInit(): void {
      log.push(`enter ${this.getState()}`);
    }
    onExecuteInit(): void {
      this.setNextState(2);
    }
    onLeaveInit(): void {
      log.push('leave');
    }
  }
  const dialog = new vPhaseDialog();
  dialog.openDialog(true);
  await advance(0.1);
  // onExecuteInit asks for state 2, so state 1 is left, and the machine rests in the state without
  // working callbacks.
  expect([log, dialog.getState()]).toEqual([['enter 1', 'leave'], 2]);
});
