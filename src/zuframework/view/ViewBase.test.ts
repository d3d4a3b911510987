/*
 * Checks the life of a view against a simulated framework: `asked` holds the pending prefab
 * requests, `arrive` answers the first of them, and `advance` moves the time on. The card classes
 * write each call into a log, so the tests can compare the order of calls before, during and after
 * loading. Further tests cover messages, failed loads and the size of scene views.
 */
import { expect, test } from 'vitest';
import type { PrefabNode } from '#engine/assets/types';
import { Node } from '#engine/scene/Node';
import { world } from '#engine/scene/world';
import { Label } from '#engine/ui/Label';
import { advance, expectErrors, startFramework } from '#harness/framework';
import { ScleableButton } from '../component/ScleableButton';
import type { BindingConfig } from './binding';
import type { Context } from './Context';
import { SceneBase } from './SceneBase';
import { ViewBase } from './ViewBase';

declare global {
  interface Messages {
    MSG_A: unknown;
  }
}

class vCard extends ViewBase {
  declare context: Context & { id?: number };
  static override waits = ['fill'];
  labelTitle: Label | null = null;
  buttonBig_One: ScleableButton | null = null;
  nodeGone: Node | null = null;
  added: Label | null = null;
  log: string[] = [];

  override _getResourceName(): string {
    return 'node/vCard';
  }

  /**
   * `CC_` is dropped to find the field, while `added` is bound under its plain name.
   * `onTouchMissing` is no method of the card, yet the button must still be bound.
   */
  override _getResourceBindingConfig(): BindingConfig {
    return {
      CC_labelTitle: [Label],
      CC_buttonBig_One: [ScleableButton, 'onTouchMissing'],
      CC_nodeGone: [Node],
      added: [Label],
    };
  }

  /**
   * Held-back methods already run directly in here, so `fill` returns its text at once and comes
   * before the queued calls.
   */
  override onResourceLoaded(): void {
    this.log.push('loaded');
    this.log.push(this.fill('at once')!);
  }

  fill(text: string): string | undefined {
    this.log.push(`base ${text}`);
    return `filled ${text}`;
  }
}

class vBigCard extends vCard {
  static override waits = ['grow'];

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.log.push('all loaded');
  }

  /**
   * Only the marked base method is held back. Called early, this override still logs its "big"
   * line at once, and the `super.fill` call inside gives undefined and runs after loading.
   */
  override fill(text: string): string | undefined {
    this.log.push(`big ${text}`);
    return super.fill(text);
  }

  grow(by: number): void {
    this.log.push(`grow ${by}`);
  }
}

/**
 * There is no `CC_nodeGone` here, so that field has to stay null. The x of 30 shows that the view
 * moves its prefab to 0.
 */
const CARD: PrefabNode = {
  name: 'vCard',
  x: 30,
  children: [
    { name: 'CC_labelTitle' },
    { name: 'row', children: [{ name: 'CC_buttonBig_One' }, { name: 'added' }] },
  ],
};

test('a view binds its prefab, then makes up for calls that came too early, in their order', async () => {
  const { canvas, asked, arrive } = startFramework();
  const view = vBigCard.with({ id: 7 });
  // The counter starts at 1 and is raised before use, so the first view gets 2.
  expect([view.getNodeCustomUuid(), new vCard(null).getNodeCustomUuid()]).toEqual([2, 3]);
  expect([view.context, view.fill('one'), view.grow(2), view.getViewDisplayedTime()]).toEqual([
    { id: 7 },
    undefined,
    undefined,
    0,
  ]);
  view.waitResourceLoaded(() => view.log.push('waited'));
  view.fill('two');
  // `splice(0)` also empties the log, so the next comparison starts with the arrival. Nothing is
  // asked for until the view is in the scene.
  expect([view.log.splice(0), asked]).toEqual([['big one', 'big two'], []]);

  canvas.addChild(view);
  await advance(1);
  // The displayed time runs from `onLoad`, not from the arrival of the prefab, so it is 1 while
  // the view is still loading.
  expect({
    path: asked[0]!.path,
    loaded: view.isResourceLoaded(),
    time: view.getViewDisplayedTime(),
  }).toEqual({ path: 'node/vCard', loaded: false, time: 1 });
  arrive(CARD);
  expect(view.log).toEqual([
    ...['loaded', 'big at once', 'base at once', 'filled at once', 'all loaded'],
    ...['base one', 'grow 2', 'waited', 'base two'],
  ]);
  expect({ x: view.nodeResource!.x, title: view.labelTitle, gone: view.nodeGone }).toEqual({
    x: 0,
    title: expect.any(Label),
    gone: null,
  });
  expect([view.buttonBig_One, view.added]).toEqual([expect.any(ScleableButton), expect.any(Label)]);
  expect(view.fill('now')).toBe('filled now');
});

test('a view without a prefab counts as loaded as soon as it is in the scene', () => {
  const { canvas } = startFramework();
  const view = new ViewBase();
  canvas.addChild(view);
  expect([view.nodeResource, view.isResourceLoaded()]).toEqual([view, true]);
});

test('a view hears messages from its load to its end', async () => {
  const { canvas } = startFramework();
  const log: unknown[] = [];
  class vEar extends ViewBase {
    override onLoad(): void {
      super.onLoad();
      // The method is passed unbound; the view handed on by `registerListeners` serves as its
      // `this`, which the logged name proves.
      this.registerListeners({ MSG_A: this.onMsgA });
    }
    onMsgA(payload: unknown): void {
      log.push([this.name, payload]);
    }
    override onDestroy(): void {
      super.onDestroy();
      log.push('end');
      // Messages have been stopped by `super.onDestroy()`, so this one must not reach the log.
      this.sendMsg('MSG_A', 'late');
    }
  }
  const view = new vEar();
  view.sendMsg('MSG_A', 'early');
  canvas.addChild(view, 0, 'ear');
  view.sendMsg('MSG_A', 1);
  view.destroy();
  await advance(0.1);
  expect(log).toEqual([['ear', 1], 'end']);
});

test('a prefab that comes too late, broken or never leaves no half-made view', async () => {
  const { canvas, asked, arrive } = startFramework();
  const views = [new vCard(), new vCard(), new vCard()] as const;
  for (const view of views) canvas.addChild(view);
  const [late, broken, missing] = views;
  // Destroyed while its request is pending: the instance that arrives must be destroyed too, and
  // `onResourceLoaded` must not run.
  late.destroy();
  const instance = new Node();
  arrive(instance);
  await advance(0.1);
  expect([late.log, instance.isValid]).toEqual([[], false]);

  // asked for again after 0.3 s, 0.6 s, 1.2 s …
  const pauses: number[] = [];
  // Sets the request of `missing` aside, so that the loop deals with the retries of `broken`
  // alone.
  const [again, gone] = asked.splice(0);
  asked.push(again!);
  for (let i = 0; i < 7; i++) {
    const dead = new Node();
    dead.destroy();
    arrive(dead);
    let steps = 0;
    // Counts steps of 0.1 s until the view asks again.
    for (; !asked.length; steps++) await advance(0.1);
    pauses.push(steps / 10);
  }
  // The pause is 0.3 * 2 ** (n - 1): the sixth is 9.6, and the seventh would be 19.2 but is capped
  // at 10.
  expect([pauses, broken.loadResoutceFaildNum]).toEqual([[0.3, 0.6, 1.2, 2.4, 4.8, 9.6, 10], 7]);
  arrive(CARD);
  expect(broken.log[0]).toBe('loaded');

  asked.push(gone!);
  // Null means that there is no such prefab. One second is longer than the first retry pause of
  // 0.3 s, so the empty list shows that no retry follows.
  arrive(null);
  await advance(1);
  expect([missing.isResourceLoaded(), asked]).toEqual([false, []]);
});

test('an error in onResourceLoaded is reported, and waitLoadingFinished does not call back', () => {
  const { canvas, arrive } = startFramework();
  expectErrors('vBroken.onResourceLoaded has error');
  const log: string[] = [];
  class vBroken extends vCard {
    override onResourceLoaded(): void {
      throw new Error('no data');
    }
  }
  const view = new vBroken();
  view.waitLoadingFinished(() => log.push('woken'));
  canvas.addChild(view);
  arrive(CARD);
  // The callback stays uncalled because `nodeResource` is never registered as a value after the
  // error, but marked methods do run.
  expect([log, view.fill('later')]).toEqual([[], 'filled later']);
});

test('a scene view is as large as the canvas, also when that changes', () => {
  const { canvas, hear } = startFramework({ width: 768 });
  const log: unknown[] = [];
  hear(log, ['MSG_SCENE_LOADED']);
  const view = new SceneBase();
  canvas.addChild(view);
  expect([view.contentSize, log]).toEqual([canvas.contentSize, ['MSG_SCENE_LOADED']]);
  canvas.setContentSize(600, 1100);
  // The canvas size alone changes nothing in the view; it follows on this message, without
  // announcing the scene a second time.
  view.sendMsg('MSG_VIEW_RESIZE');
  expect({ width: view.width, height: view.height, log: log.length }).toEqual({
    width: 600,
    height: 1100,
    log: 1,
  });
  expect(world.scene!.isValid).toBe(true);
});
