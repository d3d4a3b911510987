/*
 * Plays one-step guides in the running game and checks what touches reach, where hole, hand, tip
 * and arrow stand, and when the wiping gesture counts. `show` starts a fresh game and replaces
 * guide 7 with a step built from the fields that a test passes in. The tests then move time on
 * with `advance`, touch the canvas, and compare either the names gathered in `heard` or the places
 * of the nodes.
 */
import { expect, test } from 'vitest';
import { systemEvents } from '#engine/events';
import { nodesNamed } from '#engine/input/reach';
import { touchDown, touchMove, touchUp } from '#engine/input/touch';
import { Node } from '#engine/scene/Node';
import { GuideMaskType } from '#game/Const';
import type { GuideStep } from '#game/manager/core/guide/steps';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { advance, startGame, tap } from '#harness/game';
import { Tools } from '#zuframework/utils/Tools';

/**
 * Names of the buttons tapped, in order, with 'mask' for a click that the mask caught. `show`
 * empties it.
 */
const heard: string[] = [];
/** How far the row of the guide moves the tip. */
const TIP = -340;

/** A button of 100 x 100 at a point of the canvas. */
const button = (parent: Node, name: string, x: number, y: number): void => {
  const node = new Node(name);
  node.setContentSize(100, 100);
  // Converted, because the parent does not lie at the origin of the canvas.
  node.position = parent.toLocal({ x, y });
  parent.addChild(node);
  Tools.registerTouchHandler(node, (event) => event.isClick() && heard.push(name));
  mgrGuide.registerGuideNode(name, node);
};

const show = async (row: Partial<GuideStep>): Promise<void> => {
  heard.length = 0;
  await startGame({ guide: true });
  // Ends whatever guide the game has begun by itself, so that only guide 7 runs.
  mgrGuide.cancelGuide();
  await advance(0.5);
  systemEvents.on('MSG_GUIDE_POINT', ({ id }) => id === 'vGuideMask.click' && heard.push('mask'));
  const layer = new Node();
  // The offset makes local and canvas coordinates differ, so a mix-up of the two would show in the
  // expected places.
  layer.setPosition(30, 10);
  mgrDirector.getRunningSceneCanvas().addChild(layer, 11000);
  button(layer, 'a', 100, 500);
  button(layer, 'b', 300, 500);
  button(layer, 'c', 300, 950);
  const [first] = mgrCfg.get('guide_db', 1);
  // Borrows the first row of guide 1 for the fields that a test leaves out; `row` comes last and
  // wins.
  mgrCfg.getDb('guide_db')![7] = [
    { ...first, nodeNames: ['a', 'b', 'c'], completeTrigger: [], tipContent: '', ...row },
  ];
  mgrGuide.startGuide(7, 0);
};

const fingertip = () => nodesNamed('guide_click')[0]!.toWorld({ x: 36, y: 6 });

const { none_passAll, none_blockkAll, none_passHole, mask_passAll, mask_blockAll, mask_passHole } =
  GuideMaskType;

// Button 'a' is the first target and lies in the hole, 'b' lies beside it. The last column tells
// whether the mask is drawn, which does not change what it catches.
test.each([
  [none_passAll, ['a', 'b'], false],
  [none_blockkAll, ['mask', 'mask'], false],
  [none_passHole, ['a', 'mask'], false],
  [mask_passAll, ['a', 'b'], true],
  [mask_blockAll, ['mask', 'mask'], true],
  [mask_passHole, ['a', 'mask'], true],
])('mask type %i: taps in the hole and beside it reach %o', async (maskType, reached, bDrawn) => {
  await show({ maskType });
  // until the mask is there no tap gets through
  await tap({ x: 100, y: 500 });
  expect(heard).toEqual([]);
  await advance(0.5);
  await tap({ x: 100, y: 500 });
  await tap({ x: 300, y: 500 });
  expect(heard).toEqual(reached);
  expect(mgrGuide.guideView!.viewMask!.spriteHole.enabled).toBe(bDrawn);
});

test('hole, hand and tip follow their target; another node may frame the hole', async () => {
  await show({ maskType: mask_passHole, arrowType: 'click', tipContent: '点我', nodeExt: 5 });
  await advance(0.5);
  const view = mgrGuide.guideView!;
  const places = () => [
    view.viewMask!.spriteHole.node.worldBox(),
    fingertip(),
    view.viewTip!.toWorld({ x: 0, y: 0 }).y,
  ];
  // The button spans 50 to 150 across, and `nodeExt` 5 widens that to 45 to 155. The finger points
  // 110 / 2 - 10 = 45 right of the middle and 45 below it, at (145, 455). The tip lies 100 below
  // the middle, before its own offset.
  expect(places()).toEqual([{ x: 45, y: 445, width: 110, height: 110 }, { x: 145, y: 455 }, 400 + TIP]);
  mgrGuide.getGuideNode('a')!.x += 200;
  await advance(0.1);
  expect(places()).toEqual([{ x: 245, y: 445, width: 110, height: 110 }, { x: 345, y: 455 }, 400 + TIP]);
  view.row.specialMaskNodeName = 'c';
  await advance(0.1);
  // Only the hole goes to 'c'; hand and tip stay with 'a'.
  expect(places()).toEqual([{ x: 245, y: 895, width: 110, height: 110 }, { x: 345, y: 455 }, 400 + TIP]);
});

// The finger points 50 - 10 = 40 from the middle. At the right edge the hand would reach 526 + 40
// + 110 = 676, beyond the canvas, so it turns and points at 526 - 40 = 486. At the bottom, 50 - 40
// = 10 is raised to 102, the height that the hand needs.
test.each([
  ['in the middle', { x: 300, y: 500 }, { x: 340, y: 460 }],
  ['at the right edge', { x: 526, y: 500 }, { x: 486, y: 460 }],
  ['at the bottom', { x: 50, y: 50 }, { x: 90, y: 102 }],
])(
  'a button %s can be read: the hand touches its corner and stays on the screen',
  async (_where, at, tip) => {
    await show({ arrowType: 'click' });
    const button = mgrGuide.getGuideNode('a')!;
    button.position = button.parent!.toLocal(at);
    await advance(0.5);
    expect(fingertip()).toEqual(tip);
    // The far corner of the hand, 110 to the right of the fingertip and 102 below it.
    const { x, y } = nodesNamed('guide_click')[0]!.toWorld({ x: 146, y: -96 });
    expect([x > 0 && x < mgrDirector.width, y >= 0]).toEqual([true, true]);
  },
);

test('the arrow slides from target to target and begins again', async () => {
  await show({ arrowType: 'slide' });
  const arrow = () => {
    const { x, y } = mgrGuide.guideView!.viewArrow!.toWorld({ x: 0, y: 0 });
    return [Math.round(x), Math.round(y), mgrGuide.guideView!.viewArrow!.opacity > 250];
  };
  // Long enough for the fade in of 0.3 seconds at the first target.
  await advance(0.34);
  // it slides 450 units a second: 200 to the second target, 450 to the third
  await advance(0.44);
  expect(arrow()).toEqual([300, expect.closeTo(500, -1.5), true]);
  await advance(1.05);
  expect(arrow().slice(0, 2)).toEqual([300, 950]);
  // The arrow fades out for 0.3 seconds at the last target and then jumps to the first.
  await advance(0.35);
  expect(arrow().slice(0, 2)).toEqual([100, 500]);
  // With one of its targets gone, the guide ends.
  mgrGuide.unregisterGuideNode('b');
  expect(mgrGuide.isGuiding()).toBe(false);
});

// The moves alternate between 25 left and 25 right of the start, beyond the 20 that a turn needs,
// so each move counts as one turn, the first included.
test.each([
  [39, false],
  [40, true],
])('a finger that wipes to and fro %i times switches tutorials off: %s', async (turns, off) => {
  await show({ maskType: mask_blockAll });
  await advance(0.5);
  touchDown(1, { x: 300, y: 300 });
  for (let i = 0; i < turns; i++) {
    touchMove(1, { x: i % 2 ? 325 : 275, y: 300 });
    await advance(1 / 60);
  }
  touchUp(1, { x: 325, y: 300 });
  await advance(0.1);
  expect(mgrGuide.isClosedGuide()).toBe(off);
});
