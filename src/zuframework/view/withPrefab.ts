import type { BindingConfig, BindingType } from './binding';
import type { ViewBase } from './ViewBase';

type Type<T = any> = abstract new (...args: any[]) => T;
type Entry = BindingType | readonly [type: BindingType, onTouch: string];
type Made<E> = E extends readonly [Type<infer T>, string] ? T : E extends Type<infer T> ? T : never;

/** The fields that a prefab's nodes become: CC_labelTitle is `labelTitle`. */
export type Bound<N> = {
  -readonly [K in keyof N as K extends `${string}_${infer Field}` ? Field : K]: Made<N[K]>;
};

/**
 * The base of a view with that prefab: each node that code uses stands here once, with what it is bound as and, for a
 * button, the method that hears its touches. Without a prefab, the classes built on it name theirs.
 */
export const withPrefab = <
  B extends Type<ViewBase>,
  const N extends Record<string, Entry> = Record<never, never>,
>(
  Base: B,
  prefab: string | null,
  nodes: N = {} as N,
): B & Type<Bound<N>> => {
  const own = Object.fromEntries(Object.entries(nodes).map(([name, entry]) => [name, [entry].flat()]));
  abstract class Bindable extends (Base as Type<ViewBase>) {
    override _getResourceName(): string {
      return prefab ?? super._getResourceName();
    }
    override _getResourceBindingConfig(): BindingConfig {
      return { ...super._getResourceBindingConfig(), ...own } as BindingConfig;
    }
  }
  return Bindable as unknown as B & Type<Bound<N>>;
};
