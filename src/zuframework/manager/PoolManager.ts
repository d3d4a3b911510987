import type { Node } from '#engine/scene/Node';
import { Timer } from '../utils/Timer';

export type Loaded = ((key: string) => void) | null;

interface PoolConfig<T extends Node> {
  /** Answers `onLoaded` itself: when what the new node shows has loaded, or at once when there is nothing to make. */
  creator(key: string, onLoaded: Loaded): T | null;
  /** Prepares a node that is handed out. */
  resetter(node: T): void;
  /** Tidies a node that comes back. */
  cleanuper(node: T): void;
  /** Destroys a node that the pool has no room for. */
  destroyer(node: T): void;
  /** How many nodes are kept for each key. */
  maxCount: number;
}

/** A node that came from a pool. */
interface Pooled extends Node {
  __pool_id?: string;
  __pool_key?: string;
  __pool_flag_inpool?: true | null;
}

const DEFAULT_KEY = '__default__';
/** Seconds that a preloaded node is given to settle. */
const SETTLE_TIME = 0.06;

/** Keeps nodes that are expensive to build, by kind and key, and hands them out again as if they were new. */
export class PoolManager {
  /** Oldest first. */
  readonly pools = new Map<string, Map<string, Pooled[]>>();
  readonly poolConfigs = new Map<string, PoolConfig<Node>>();

  register<T extends Node>(
    kind: string,
    creator: PoolConfig<T>['creator'],
    resetter: PoolConfig<T>['resetter'],
    cleanuper: PoolConfig<T>['cleanuper'],
    destroyer: PoolConfig<T>['destroyer'],
    maxCount: number,
  ): void {
    const config = { creator, resetter, cleanuper, destroyer, maxCount };
    this.poolConfigs.set(kind, config as unknown as PoolConfig<Node>);
  }

  get(kind: string, key?: string | null, onLoaded: Loaded = null): Node | null {
    const name = key ?? DEFAULT_KEY;
    const config = this.poolConfigs.get(kind);
    if (!config) {
      onLoaded?.(name);
      return null;
    }
    const kept = this.#list(kind, name).shift();
    const reused = kept && isFree(kept) ? kept : null;
    const node: Pooled | null = reused ?? config.creator(name, onLoaded);
    if (!node) return null;
    node.__pool_id = kind;
    node.__pool_key = name;
    config.resetter(node);
    node.__pool_flag_inpool = null;
    if (reused) onLoaded?.(name);
    return node;
  }

  /** The caller takes the node off its parent. */
  put(node: Node | null | undefined): void {
    const { __pool_id: kind, __pool_key: key, __pool_flag_inpool: inPool } = (node ?? {}) as Pooled;
    const config = kind && this.poolConfigs.get(kind);
    if (!node?.isValid || !config || key === undefined || inPool) return;
    const list = this.#list(kind, key);
    if (list.length >= config.maxCount) {
      config.destroyer(node);
      return;
    }
    config.cleanuper(node);
    (node as Pooled).__pool_flag_inpool = true;
    list.push(node);
  }

  /** Makes sure that a node is at hand. */
  preload(kind: string, key: string, done?: Loaded): void {
    if (this.contain(kind, key)) {
      done?.(key);
      return;
    }
    const node = this.get(kind, key, () => {
      Timer.callLater(SETTLE_TIME, () => {
        this.put(node);
        done?.(key);
      });
    });
  }

  /** Empties one pool, all of a kind, or all. */
  clean(kind?: string, key?: string): void {
    for (const one of kind === undefined ? [...this.pools.keys()] : [kind]) {
      const lists = this.pools.get(one);
      for (const name of key === undefined ? [...(lists?.keys() ?? [])] : [key]) {
        for (const node of lists?.get(name) ?? []) this.poolConfigs.get(one)!.destroyer(node);
        lists?.delete(name);
      }
    }
  }

  contain(kind: string, key?: string | null): boolean {
    const newest = key && this.pools.get(kind)?.get(key)?.at(-1);
    return !!newest && isFree(newest);
  }

  #list(kind: string, key: string): Pooled[] {
    let lists = this.pools.get(kind);
    if (!lists) this.pools.set(kind, (lists = new Map()));
    let list = lists.get(key);
    if (!list) lists.set(key, (list = []));
    return list;
  }
}

/** Nobody has destroyed it or left it in a scene. */
const isFree = (node: Node): boolean => node.isValid && !node.parent;
