import { Color } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import { unchecked } from '#engine/unchecked';
import { Manager } from '#zuframework/manager/Manager';
import { type Loaded, PoolManager } from '#zuframework/manager/PoolManager';
import { Tools } from '#zuframework/utils/Tools';
import { Animation3D } from '#zuframework/view/node/Animation3D';
import { AnimNode } from '#zuframework/view/node/AnimNode';
import { freshen } from '#zuframework/view/node/freshen';
import { Particle } from '#zuframework/view/node/Particle';
import { Spine } from '#zuframework/view/node/Spine';
import type { ViewBase } from '#zuframework/view/ViewBase';
import { mgrCfg, type TableName } from './mgrCfg';
import { mgrDirector } from './mgrDirector';

export interface PoolNodes {
  spine: Spine;
  animNode: AnimNode;
  particle: Particle;
  anim3D: Animation3D;
  /** Pooled by class name. */
  view: ViewBase;
}
export type PoolKind = keyof PoolNodes;

const MAX_COUNT = 100;
const nothing = (): void => {};

/** A creator for nodes that are built from a row of a table. */
const fromTable =
  <T>(table: TableName, Type: new (id: string, onLoaded: Loaded) => T) =>
  (id: string, onLoaded: Loaded): T | null => {
    if (mgrCfg.get(table, id)) return new Type(id, onLoaded);
    onLoaded?.(id);
    return null;
  };

const createView = (className: string, onLoaded: Loaded): ViewBase | null => {
  onLoaded?.(className);
  return mgrDirector.createView(unchecked(className));
};

const reset = (node: Spine | AnimNode | Animation3D): void => node.reset();

const quiet = (node: Spine | AnimNode | Animation3D): void => {
  node.stopAllActions();
  node.unregisterEventCallback();
};

const hide = (node: AnimNode): void => {
  quiet(node);
  node.stop();
};

/** `Particle.reset` only restarts the effect; this also takes back what its last user has changed. */
const renew = (particle: Particle): void => {
  freshen(particle);
  particle.setStartColor(Color.WHITE);
  particle.setAutoRemoveOnFinish(!!particle.particleData?.bPlayOnce);
  particle.reset();
};

/** Pools of effects and views. After use, take the node off its parent and `put` it back. */
export class mgrPool extends Manager {
  static override place = 5;
  static #pools = new PoolManager();

  static override onLoad(): void {
    super.onLoad();
    const pools = new PoolManager();
    this.#pools = pools;
    pools.register('spine', fromTable('spine_db', Spine), reset, quiet, nothing, MAX_COUNT);
    pools.register('animNode', fromTable('anim_node_db', AnimNode), reset, hide, nothing, MAX_COUNT);
    pools.register('particle', fromTable('particle_db', Particle), renew, nothing, nothing, MAX_COUNT);
    pools.register('anim3D', fromTable('animation3d_db', Animation3D), reset, quiet, nothing, MAX_COUNT);
    pools.register('view', createView, nothing, nothing, nothing, MAX_COUNT);
  }

  /** null when there is no such row or view. `onLoaded` is called exactly once, in that case, too. */
  static get<K extends PoolKind>(kind: K, id: string, onLoaded: Loaded = null): PoolNodes[K] | null {
    return this.#pools.get(kind, id, onLoaded) as PoolNodes[K] | null;
  }

  static put(node: Node | null | undefined): void {
    if (node) Tools.changeNodeTo2D(node);
    this.#pools.put(node);
  }

  static preload(kind: PoolKind, id: string, done?: Loaded): void {
    this.#pools.preload(kind, id, done);
  }

  static clean(kind?: PoolKind, id?: string): void {
    this.#pools.clean(kind, id);
  }

  static contain(kind: PoolKind, id: string): boolean {
    return this.#pools.contain(kind, id);
  }
}
