import type { Player, Timed } from '#engine/animation/Player';
import type { PrefabNode } from '#engine/assets/types';
import { Color } from '#engine/math';
import { type ComponentType, Node } from '#engine/scene/Node';
import { instantiate } from '#engine/scene/prefab';
import type { Loaded } from '#zuframework/manager/PoolManager';
import { ports } from '#zuframework/ports';
import { AsyncMonitor } from '#zuframework/utils/Monitors';
import { Tools } from '#zuframework/utils/Tools';

const EVENTS = ['play', 'stop', 'pause', 'resume', 'lastframe', 'finished'] as const;

export interface ClipEvent {
  name: (typeof EVENTS)[number];
  clipName: string;
}

/**
 * A node that shows a prefab and plays the clips in it. Whatever is asked of it before the prefab has come is done
 * then, unless the node has gone back to its pool meanwhile.
 */
export abstract class PlayerNode<P extends Player<Timed>> extends Node {
  nodeResource: Node | null = null;
  callback: ((record: ClipEvent) => void) | null = null;
  /** null until the prefab has come, and when it has no clips. */
  protected player: P | null = null;
  readonly #monitor = new AsyncMonitor(this);
  #color = Color.WHITE;

  constructor(
    readonly id: string,
    prefab: string,
    Type: ComponentType<P>,
    readonly loadCompletedCallback: Loaded,
  ) {
    super(id);
    ports.loadRes(prefab, 'prefab', (error, data: PrefabNode) => {
      if (!error && this.isValid) this.#show(instantiate(data), Type);
      this.loadCompletedCallback?.(id);
    });
  }

  /** Never settles when the prefab can't be had. */
  async waitResourceLoaded(): Promise<void> {
    await this.#monitor.getAsyncValue('nodeResource');
  }

  registerEventCallback(callback: (record: ClipEvent) => void): void {
    this.callback = callback;
  }

  unregisterEventCallback(): void {
    this.callback = null;
  }

  /** Colours the node and everything in it. */
  setColorEx(color: Color): void {
    this.#color = color;
    if (this.isValid) Tools.setCascadeColor(this, color);
  }

  override tearDown(): void {
    this.player?.stop();
    super.tearDown();
  }

  /** The prefab has come. */
  protected abstract begin(resource: Node): void;

  protected heard(record: ClipEvent): void {
    this.callback?.(record);
  }

  #show(resource: Node, Type: ComponentType<P>): void {
    this.addChild(resource);
    this.player = resource.getComponentInChildren(Type);
    for (const name of EVENTS)
      this.player?.events.on(name, (clipName: string) => this.heard({ name, clipName }));
    this.setColorEx(this.#color);
    this.#monitor.registerAsyncValue('nodeResource', resource);
    this.begin(resource);
  }
}
