/*
 * Checks the touch effects and badges of `mgrTip` on nodes placed in the running scene. The tests
 * act through `mgrTip`, let time pass with `advance`, and then look at the node tree for what
 * appeared, moved or stayed behind. Each test starts its own game first, because `put` needs a
 * scene with a canvas.
 */
import { expect, test } from 'vitest';
import { Node } from '#engine/scene/Node';
import { world } from '#engine/scene/world';
import type { vCountBadge } from '#game/view/node/core/vCountBadge';
import { advance, drag, startGame, tap } from '#harness/game';
import { mgrDirector } from '../mgrDirector';
import { mgrSound } from '../mgrSound';
import { mgrTip } from '../mgrTip';

const put = (width: number, height: number, zIndex = 0): Node => {
  const node = new Node('test');
  node.setContentSize(width, height);
  mgrDirector.getRunningSceneCanvas().addChild(node, zIndex);
  return node;
};
/**
 * Reads the whole tree anew at each call, so counts taken before and after an action can be
 * compared.
 */
const nodes = () => [...world.scene!.descendants()];
const named = (name: string) => nodes().filter((node) => node.name === name);

test('a tap shows a burst and clicks, a drag leaves a trail; no nodes are left behind', async () => {
  await startGame();
  const area = put(576, 1024, 10000);
  let bEnabled = true;
  // The condition is passed as a function, so changing `bEnabled` later takes effect without
  // adding the touch effect again.
  mgrTip.addScreenTouchEffect(area, () => bEnabled);
  await tap(area);
  expect([named('47_dianji').length, named('47_shubiao_trail').length]).toEqual([1, 0]);
  await advance(0.1);
  expect(mgrSound._effectSources.get('102')?.[0]?.isPlaying).toBe(true);
  await advance(3);
  // The baseline is taken after three seconds, when the first burst has gone. Counting earlier
  // would include its nodes.
  const before = nodes().length;

  const trails: number[] = [];
  // The opacity is sampled during the drag, since no trail is left to look at afterwards.
  area.on('touch-move', () => trails.push(...named('trail').map((trail) => trail.opacity)));
  await drag({ x: 100, y: 300 }, { x: 400, y: 600 });
  await advance(0.3);
  expect(trails.at(-1)).toBe(255);
  expect([named('trail').length, named('47_dianji').length]).toEqual([0, 0]);

  // The taps run from x = 20 to 510 and start over after every 50. After so many, even one node
  // left per tap would show clearly in the count.
  for (let i = 0; i < 1000; i++) await tap({ x: 20 + (i % 50) * 10, y: 400 });
  await advance(3);
  expect(nodes().length).toBe(before);

  bEnabled = false;
  await tap(area);
  expect(nodes().length).toBe(before);
});

test('a trail ends with its screen', async () => {
  await startGame();
  const area = put(576, 1024, 10000);
  mgrTip.addScreenTouchEffect(area);
  // The area disappears in the middle of the drag, so the trail has to end without the touch being
  // finished on it.
  area.on('touch-move', () => area.destroy());
  await drag({ x: 100, y: 300 }, { x: 400, y: 600 });
  await advance(0.3);
  expect(named('trail')).toEqual([]);
});

test('the red dot appears once, and can be removed', async () => {
  await startGame();
  const button = put(100, 50);
  mgrTip.setBadgeEnabled(button, true, -30, -10);
  mgrTip.setBadgeEnabled(button, true, 5, 5);
  const [dot, ...more] = button.children;
  // The upper right corner of a 100 by 50 node is 50, 25 from its center. Less the inset of 8 and
  // with the offset, that is 50 - 8 - 30 = 12 and 25 - 8 - 10 = 7. The second call would have
  // given 47, 22, but the dot is already there.
  expect({ x: dot!.x, y: dot!.y, more: more.length }).toEqual({ x: 12, y: 7, more: 0 });
  await advance(0.1);
  // One step of the wobble takes 0.1 seconds, and the first one turns to 10 degrees.
  expect(dot!.angle).toBeCloseTo(10);
  mgrTip.setBadgeEnabled(button, false);
  await advance(0.02);
  expect(button.childrenCount).toBe(0);
});

test('number and icon badge replace each other, and follow new offsets', async () => {
  await startGame();
  const button = put(100, 50);
  mgrTip.setCountBadgeValue(button, 3);
  await advance(0.3);
  mgrTip.setCountBadgeValue(button, 5, 10, 0);
  const badge = button.children[0] as vCountBadge;
  expect([badge.labelCount.string, button.childrenCount]).toEqual(['5', 1]);
  const icon = new Node('icon');
  // The number badge still fills the shared slot, so the icon is not added. The existing badge
  // only moves to the new offset.
  mgrTip.setIconBadgeValue(button, icon, 1, 200, 0);
  await advance(1);
  expect([icon.parent, button.children[0]]).toEqual([null, badge]);
  // Its place is 50 - 8 + 200 = 242. The tolerance allows for the wobble, which shifts x by 1.
  expect(Math.abs(badge.x - 242)).toBeLessThan(3);
  // Zero empties the slot, and only then can the icon take it.
  mgrTip.setCountBadgeValue(button, 0);
  mgrTip.setIconBadgeValue(button, icon, 1);
  await advance(0.02);
  expect(button.children).toEqual([icon]);
  mgrTip.setIconBadgeValue(button, icon, 0);
  // The icon is detached but not destroyed, because it belongs to the caller, who may show it
  // again.
  expect([button.childrenCount, icon.isValid]).toEqual([0, true]);
});

test('the stars around a button are pooled', async () => {
  await startGame();
  const button = put(100, 50);
  mgrTip.setBadgeParticleEnabled(button, true, 10, 20, 0.5);
  const stars = button.children[0]!;
  mgrTip.setBadgeParticleEnabled(button, false);
  expect(button.childrenCount).toBe(0);
  mgrTip.setBadgeParticleEnabled(button, true);
  // The same node comes back from the pool, now with the default place and scale. The earlier 10
  // and 0.5 must not linger.
  expect([button.children[0], stars.x, stars.scale]).toEqual([stars, 0, 1]);
});

test('badges can be shown again after all children of their node were destroyed', async () => {
  await startGame();
  const button = put(100, 50);
  const mark = () => {
    mgrTip.setBadgeEnabled(button, true);
    mgrTip.setCountBadgeValue(button, 2);
    mgrTip.setBadgeParticleEnabled(button, true);
  };
  mark();
  // Loops over a copy, so that removing children can't disturb the iteration.
  for (const badge of [...button.children]) badge.destroy();
  await advance(0.02);
  // The button's fields still refer to the destroyed badges. These have to count as absent, or
  // nothing new would appear.
  mark();
  expect(button.children.map((badge) => badge.isValid)).toEqual([true, true, true]);
});
