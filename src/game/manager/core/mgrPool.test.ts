/*
 * Checks that pooled nodes come back as good as new, and that the skeletons, animations, models
 * and particles taken from the pool play as expected. Each test starts a game, takes nodes with
 * `mgrPool.get`, hangs them into the running scene and lets time pass with `advance`, since
 * content loads later than the node is handed out. Event callbacks write short lines into a log,
 * whose order is then compared. The last test covers holders that return their content by
 * themselves.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import { delay } from '#engine/action';
import { ParticleSystem, Skeleton } from '#engine/animation';
import { Color } from '#engine/math';
import { Node } from '#engine/scene/Node';
import { world } from '#engine/scene/world';
import { advance, startGame } from '#harness/game';
import type { ClipEvent } from '#zuframework/view/node/PlayerNode';
import { ResourceNode } from '#zuframework/view/node/ResourceNode';
import type { Spine, SpineEvent } from '#zuframework/view/node/Spine';
import { mgrDirector } from './mgrDirector';
import { mgrPool, type PoolKind } from './mgrPool';

const SPINE = 'ui_xinshoutuji';
/**
 * One existing id for each kind that is tested alike. The kind 'view' isn't here and appears only
 * in the preload test.
 */
const ROWS: [PoolKind, string][] = [
  ['spine', SPINE],
  ['animNode', '47_dianji'],
  ['particle', 'cursor'],
  ['anim3D', 'gugu'],
];

let canvas: Node;
const show = <T extends Node | null>(node: T): NonNullable<T> => {
  canvas.addChild(node!);
  return node!;
};
/**
 * The order matters: the pool refuses a node that still has a parent.
 */
const putBack = (node: Node): void => {
  node.removeFromParent();
  mgrPool.put(node);
};
const skeletonOf = (spine: Spine): Skeleton => spine.getComponent(Skeleton)!;
/**
 * Returns a live array that collects lines such as 'start mov_1 loop' for the chosen event names.
 */
const noting = (spine: Spine, ...names: string[]): string[] => {
  const log: string[] = [];
  spine.registerEventCallback(({ name, movKey, bLoop }: SpineEvent) => {
    if (names.includes(name)) log.push(`${name} ${movKey}${bLoop ? ' loop' : ''}`);
  });
  return log;
};

beforeEach(async () => {
  await startGame();
  // Fetched anew after each start, because the canvas belongs to the scene of that game.
  canvas = mgrDirector.getRunningSceneCanvas();
});

describe('the pool', () => {
  test.each(ROWS)('hands a %s out again as if it were new', async (kind, id) => {
    const log: string[] = [];
    const node = show(mgrPool.get(kind, id, (key) => log.push(`loaded ${key}`)));
    // A node that has to load is returned first and reported later, so nothing is logged yet.
    expect(log).toEqual([]);
    await advance(0.1);
    expect(log).toEqual([`loaded ${id}`]);

    // From here on the node is left in as bad a state as a user could leave it, so that each value
    // checked below shows a real reset.
    node.setScale(3, -2);
    node.setPosition(5, 6);
    node.angle = 40;
    node.opacity = 20;
    node.active = false;
    node.zIndex = 7;
    node.runAction(delay(9));
    node.color = new Color(1, 2, 3);
    node.eulerAngles = { x: 0, y: 90, z: 0 };
    // The kinds have different methods, hence the checks with `in`.
    if ('setColorEx' in node) node.setColorEx(new Color(1, 2, 3));
    if ('setStartColor' in node) node.setStartColor(new Color(1, 2, 3));
    if ('setAutoRemoveOnFinish' in node) node.setAutoRemoveOnFinish(true);
    if ('registerEventCallback' in node) node.registerEventCallback(() => log.push('old callback'));
    putBack(node);
    // The second return must not add a second entry, or two users would get the same node; the
    // `get` further down checks that.
    putBack(node);

    const again = show(mgrPool.get(kind, id, (key) => log.push(`at hand ${key}`)));
    expect(again).toBe(node);
    // A node from the pool is reported during `get` itself, with no time passing.
    expect(log.at(-1)).toBe(`at hand ${id}`);
    expect(mgrPool.get(kind, id)).not.toBe(node);
    expect(again).toMatchObject({ scaleX: 1, scaleY: 1, x: 0, y: 0, angle: 0, opacity: 255, active: true });
    expect({ zIndex: again.zIndex, actions: again.getNumberOfRunningActions() }).toEqual({
      zIndex: 0,
      actions: 0,
    });
    expect(again.eulerAngles).toEqual({ x: 0, y: 0, z: 0 });
    // Children are included, because a tint may have been passed down to them.
    for (const one of [again, ...again.descendants()]) expect(one.color).toEqual(Color.WHITE);
    const particles = again.getComponentInChildren(ParticleSystem);
    if (particles) expect(particles).toMatchObject({ startColor: Color.WHITE, autoRemoveOnFinish: false });
    // Only the skeleton is given a movement; the others play what they choose without one. Playing
    // would also wake a callback that survived the reset.
    if ('play' in again) again.play(kind === 'spine' ? 'mov_2' : undefined!);
    await advance(2);
    expect(log).not.toContain('old callback');
  });

  test('never hands out a node that was destroyed or still has a parent', async () => {
    const [first, second] = [show(mgrPool.get('spine', SPINE)), show(mgrPool.get('spine', SPINE))];
    // `first` still hangs in the canvas, so the pool doesn't take it.
    mgrPool.put(first);
    expect(mgrPool.contain('spine', SPINE)).toBe(false);
    const third = mgrPool.get('spine', SPINE)!;
    expect(third).not.toBe(first);

    putBack(second);
    // Destroyed while lying in the pool, so validity has to be checked when a node is taken out,
    // not only when it is put in.
    second.destroy();
    expect(mgrPool.contain('spine', SPINE)).toBe(false);
    expect(mgrPool.get('spine', SPINE)).not.toBe(second);
    third.destroy();
    mgrPool.put(third);
    expect(mgrPool.get('spine', SPINE)).not.toBe(third);
  });

  test('does not grow in a thousand uses, and keeps 100 nodes of a kind', async () => {
    const count = () => [...world.scene!.descendants()].length;
    // Loads one node of each kind beforehand, so that the count taken next already includes their
    // content.
    for (const [kind, id] of ROWS) putBack(show(mgrPool.get(kind, id)));
    await advance(0.1);
    const before = count();
    const used = new Set<Node>();
    for (let i = 0; i < 1000; i++) {
      const [kind, id] = ROWS[i % ROWS.length]!;
      const node = show(mgrPool.get(kind, id));
      used.add(node);
      // Most uses follow each other within one frame; every 50th lets a frame pass while the node
      // is shown.
      if (i % 50 === 0) await advance(1 / 60);
      putBack(node);
    }
    // A thousand uses got along with four nodes, one for each row, and left no extra node in the
    // scene.
    expect([used.size, count()]).toEqual([ROWS.length, before]);

    const many = Array.from({ length: 103 }, () => mgrPool.get('particle', 'cursor')!);
    // The second argument makes `mgrPool` the `this` of `put`.
    many.forEach(mgrPool.put, mgrPool);
    const kept = Array.from({ length: 103 }, () => mgrPool.get('particle', 'cursor')!);
    // Of 103 returned nodes the first 100 are kept, so the last three of the second round are new
    // ones.
    expect(kept.filter((node) => many.includes(node))).toEqual(many.slice(0, 100));
  });

  test('preloads, and also calls back for what does not exist', async () => {
    const log: string[] = [];
    const preload = (kind: PoolKind, id: string) => mgrPool.preload(kind, id, (key) => log.push(key));
    for (const [kind, id] of ROWS) preload(kind, id);
    // For an unknown skeleton `get` returns null and calls back at once, so a caller that waits
    // for the callback isn't left hanging.
    expect(mgrPool.get('spine', 'nobody', (key) => log.push(`no ${key}`))).toBeNull();
    expect(log).toEqual(['no nobody']);
    preload('spine', 'nobody');
    preload('view', 'vMsgTip');
    await advance(0.2);
    // Leaves out the line 'no nobody' from above and sorts the rest, since the order in which
    // things finish loading doesn't matter.
    expect(log.slice(1).sort()).toEqual([...ROWS.map(([, id]) => id), 'nobody', 'vMsgTip'].sort());
    for (const [kind, id] of ROWS) expect(mgrPool.contain(kind, id)).toBe(true);
    // Already in the pool, so the callback runs without waiting.
    preload('spine', SPINE);
    expect(log.at(-1)).toBe(SPINE);
    mgrPool.clean('spine');
    expect([mgrPool.contain('spine', SPINE), mgrPool.contain('particle', 'cursor')]).toEqual([false, true]);
  });
});

describe('a skeleton', () => {
  test('plays mov_2 once and then mov_1 for ever, blended', async () => {
    const spine = show(mgrPool.get('spine', SPINE));
    await advance(0.1);
    const log = noting(spine, 'start', 'complete');
    // A list is played in order, and its last entry loops unless told otherwise.
    spine.play(['mov_2', 'mov_1']);
    const head = skeletonOf(spine).findBone('head')!;
    await advance(1);
    // cheering it holds its head upright, talking to the side
    expect(head.rotation).toBeGreaterThan(1);
    expect(head.rotation).toBeLessThan(3);
    // At 1 s the head was still between both poses, at 1 to 3 degrees; 0.15 s later the blend has
    // arrived at 4.
    await advance(0.15);
    expect(head.rotation).toBeCloseTo(4, 1);
    await advance(8);
    expect(log).toEqual([
      'start mov_2',
      'complete mov_2',
      'start mov_1 loop',
      'complete mov_1 loop',
      'complete mov_1 loop',
    ]);
  });

  test('can be played before it has loaded: the latest movement counts, and it can be frozen', async () => {
    const spine = show(mgrPool.get('spine', SPINE));
    const log = noting(spine, 'start', 'complete');
    spine.play('mov_2');
    spine.play([]);
    spine.play('mov_1');
    spine.play(['mov_2', 'nothing', 'mov_2'], false);
    // Almost stops time, so that 3 seconds are enough to load and start but not to complete a
    // movement.
    spine.setTimeScale(1e-6);
    expect(spine.isLoaded()).toBe(false);
    await advance(3);
    expect([spine.isLoaded(), log]).toEqual([true, ['start mov_1 loop', 'start mov_2']]);
    spine.setTimeScale(1);
    await advance(3);
    // The unknown 'nothing' is passed over: one mov_2 follows the other, and because of the false
    // above the last one doesn't loop.
    expect(log.slice(2)).toEqual(['complete mov_2', 'start mov_2', 'complete mov_2']);
    spine.pause();
    spine.play('mov_2');
    await advance(2);
    // The pause outlasts the new `play`: mov_2 starts but doesn't complete in 2 seconds, though
    // two of them fitted into 3 seconds before.
    expect(log.slice(5)).toEqual(['start mov_2 loop']);
  });

  test('plays mov_1 in place of a missing movement', async () => {
    const spine = show(mgrPool.get('spine', 'guide_click'));
    await advance(0.1);
    const log = noting(spine, 'start');
    spine.play('mov_7', false);
    expect(log).toEqual(['start mov_1']);
  });
});

describe('an animation node', () => {
  test('that was put back before its prefab had loaded does nothing for the next user', async () => {
    const node = show(mgrPool.get('animNode', '47_dianji'));
    // Belongs to the first user and fails the test if it is ever called.
    node.registerEventCallback(() => expect.unreachable());
    node.play();
    putBack(node);
    show(mgrPool.get('animNode', '47_dianji'));
    await advance(1);
    const log: string[] = [];
    node.registerEventCallback(({ name, clipName }: ClipEvent) => log.push(`${name} ${clipName}`));
    node.play();
    await advance(1);
    // A single run is logged: the `play` of the first user, made before loading, must not start a
    // second one.
    expect(log).toEqual(['play tap', 'lastframe tap', 'finished tap']);
    node.stop();
    // Stopping hides the node by its opacity, so a reset has to bring that back.
    expect(node.opacity).toBe(0);
    node.reset();
    expect(node.opacity).toBe(255);
  });
});

describe('a model', () => {
  test('plays its queue of movements, with the rotation set before it had loaded', async () => {
    const model = show(mgrPool.get('anim3D', 'gugu'));
    model.eulerAngles = { x: 0, y: -180, z: 0 };
    const log: string[] = [];
    model.registerEventCallback(({ name, clipName }) => log.push(`${name} ${clipName}`));
    model.play(['mov_2', 'mov_1']);
    await advance(7.5);
    // The rotation was set on the outer node and has to be handed on to the prefab once that
    // exists, as -180 and not turned into 180.
    expect(model.prefab3DNode!.eulerAngles).toEqual({ x: 0, y: -180, z: 0 });
    // mov_2 is the clip hop and mov_1 is idle. The looping idle reaches its last frame again and
    // again but never finishes.
    expect(log.filter((line) => !line.startsWith('stop'))).toEqual([
      'play hop',
      'lastframe hop',
      'finished hop',
      'play idle',
      'lastframe idle',
      'lastframe idle',
    ]);
  });

  test('its listener can replace the rest of the queue at the end of a movement', async () => {
    const model = show(mgrPool.get('anim3D', 'gugu'));
    const log: string[] = [];
    model.registerEventCallback(({ name, clipName }) => {
      if (name === 'play') log.push(clipName);
      // Replaces the queue only after the first hop; without the check on the length, each
      // finished hop would start it anew. The waiting idle is dropped: one hop, then hop, hop,
      // idle.
      if (name === 'finished' && log.length === 1) model.play(['mov_2', 'mov_2', 'mov_1']);
    });
    model.play(['mov_2', 'mov_1']);
    await advance(4);
    expect(log).toEqual(['hop', 'hop', 'hop', 'idle']);
    model.play();
    await advance(4);
    expect([log.at(-1), model.waitMovNames]).toEqual(['idle', []]);
  });
});

test.each([
  [2, SPINE, 'spine'],
  [3, 'cursor', 'particle'],
  [4, '47_dianji', 'animNode'],
] as const)(
  'a holder of type %i returns its content to the pool when its parent is destroyed',
  async (type, id, kind) => {
    const parent = show(new Node('parent'));
    const holder = new ResourceNode([type, id]);
    parent.addChild(holder);
    await advance(0.1);
    const content = holder.children[0]!;
    // The content must outlive its parent: it is still valid afterwards, and the pool hands out
    // that very node.
    parent.destroy();
    await advance(0.1);
    expect([content.isValid, mgrPool.get(kind, id)]).toEqual([true, content]);
    // An unknown id leaves the holder empty instead of throwing.
    expect(new ResourceNode(type, 'nobody').childrenCount).toBe(0);
  },
);
