import type { Unchecked } from '#engine/unchecked';
import { NameRegistry } from '#zuframework/registry';
import type { Context } from '#zuframework/view/Context';
import type { ViewBase } from '#zuframework/view/ViewBase';
import type { StageScriptBase } from './struct/dress/StageScriptBase';
import type { CollectionScriptBase } from './struct/merge/CollectionScriptBase';

/** `Views` has the class of each: build/types/views.d.ts, made of the file names. */
export type ViewName = keyof Views | Unchecked;
export type DialogName = Extract<keyof Views, `${string}Dialog${'' | number}` | `Test${string}`> | Unchecked;
export type View<K extends ViewName, Other = ViewBase> = K extends keyof Views ? Views[K] : Other;
/** What a view declares that it reads. */
export type ContextOf<K extends ViewName> =
  View<K, { context: any }> extends { context: infer C extends Context } ? C : never;
/** Arguments that end with a context, or go on after it. It can't be left out where the view needs one of its fields. */
export type Told<K extends ViewName, More extends unknown[] = []> =
  Partial<ContextOf<K>> extends ContextOf<K>
    ? [context?: ContextOf<K> | null, ...More]
    : [context: ContextOf<K>, ...More];

/** Views, dialogs included, by name: a new view is one new file. */
export const views = new NameRegistry<new (context?: Context) => ViewBase>('views');

/** Behaviour of single stages, by the name in their row. */
export const stageScripts = new NameRegistry<new () => StageScriptBase>('stage scripts');

/** What collection items change, by the name in the row that asks. */
export const collectionScripts = new NameRegistry<new () => CollectionScriptBase>('collection scripts');
