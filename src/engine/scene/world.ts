import { Emitter } from '../events';
import type { Node } from './Node';
import { view } from './view';

/** The running scene and the nodes that outlive it. */
class World {
  readonly events = new Emitter();
  #scene: Node | null = null;
  #kept = new Set<Node>();

  /** null until the first scene has been run. */
  get scene(): Node | null {
    return this.#scene;
  }

  /** Takes down the old scene, if any, and starts the new one. Sends "scene-launched" when everything in it has loaded. */
  run(scene: Node): void {
    this.#scene?.becomeRoot(false);
    this.#scene?.tearDown();
    this.#scene = scene;
    scene.setAnchorPoint(0, 0);
    this.#fit();
    scene.becomeRoot(true);
    this.events.emit('scene-launched', scene);
  }

  /** Makes the node a root beside the scene, which survives a change of scene. */
  keep(node: Node): void {
    if (this.#kept.has(node)) return;
    node.removeFromParent();
    this.#kept.add(node);
    node.becomeRoot(true);
    this.events.emit('root-kept', node);
  }

  get kept(): readonly Node[] {
    return [...this.#kept].filter((node) => node.isValid);
  }

  /** Finds a node by its path from the scene, or one of the kept nodes by its name. */
  find(path: string): Node | null {
    return this.#scene?.find(path) ?? this.kept.find((n) => n.name === path) ?? null;
  }

  /** The scene is as large as the visible design. */
  #fit(): void {
    view.events.off('fitted', undefined, this);
    view.events.on('fitted', () => this.#scene?.setContentSize(view.width, view.height), this);
    this.#scene?.setContentSize(view.width, view.height);
  }

  /** Takes everything down. */
  clear(): void {
    for (const root of [this.#scene, ...this.#kept]) {
      root?.becomeRoot(false);
      root?.tearDown();
    }
    this.#scene = null;
    this.#kept.clear();
  }
}

export const world = new World();
