import type { BindingConfig, BoundByName, FieldName } from './binding';
import type { ViewBase } from './ViewBase';

/** The names of the nodes in each prefab. The content fills it in: build/types/prefabs.d.ts. */
// biome-ignore lint/suspicious/noEmptyInterface: declarations elsewhere add to it
export interface Prefabs {}
type Prefab = keyof Prefabs;

type Type<T = any> = abstract new (...args: any[]) => T;

/** Nodes that each of the prefabs has. */
type NodesOf<P> = [P] extends [Prefab] ? keyof { [Q in P]: Record<Prefabs[Q], unknown> }[P] : never;
type MadeOf<Own, Name> = Own extends Type<infer T> | readonly [Type<infer T>, string?]
  ? T
  : BoundByName<Name>;

/** The fields that nodes become: CC_labelTitle is `labelTitle`. What a base has bound stays as it is. */
type Fields<Base, Nodes, Own> = {
  [K in (Nodes | keyof Own) & string as FieldName<K> extends keyof Base ? never : FieldName<K>]: MadeOf<
    K extends keyof Own ? Own[K] : null,
    K
  >;
};

/** What a base has bound, the prefabs of its heirs need, too. Only types know this property. */
declare const bound: unique symbol;
type Having<Nodes> = { readonly [bound]?: { [K in Nodes & string]: unknown } };
type Lacks<Base, P> = Base extends Having<infer N> ? Exclude<N, NodesOf<P>> : never;

type WithPrefab<B extends Type, P, Own> = B &
  Type<Fields<InstanceType<B>, NodesOf<P>, Own>> &
  Having<NodesOf<P>>;

/**
 * The base of a view with that prefab: its nodes become fields, and methods named after its buttons hear their touches.
 * `own` is for nodes that are bound in another way. A common base of several views names their prefabs and has the nodes
 * that all of these share. With null, data chooses the prefab, and `own` lists the nodes.
 */
export const withPrefab = <
  B extends Type<ViewBase>,
  const P extends Prefab | null,
  const Own extends BindingConfig = Record<never, never>,
>(
  Base: B,
  prefab: (P | readonly P[]) & ([Lacks<B, P>] extends [never] ? unknown : { lacks: Lacks<B, P> }),
  own?: Own & {
    readonly [K in Exclude<keyof Own & `CC_${string}`, NodesOf<P>> as P extends null ? never : K]: never;
  },
): WithPrefab<B, P, Own> => {
  abstract class Bindable extends (Base as Type<ViewBase>) {
    override _getResourceName(): string {
      return typeof prefab === 'string' ? prefab : super._getResourceName();
    }
    override _getResourceBindingConfig(): BindingConfig {
      return { ...super._getResourceBindingConfig(), ...own };
    }
  }
  return Bindable as unknown as WithPrefab<B, P, Own>;
};
