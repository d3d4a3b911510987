import type { Unchecked } from '#engine/unchecked';
import { NameRegistry } from '#zuframework/registry';
import type { Context } from '#zuframework/view/Context';
import type { ViewBase } from '#zuframework/view/ViewBase';
import type { StageScriptBase } from './manager/dress/StageScriptBase';
import type { CollectionScriptBase } from './manager/merge/CollectionScriptBase';

/** `Views` maps each name to its class. It is generated from the file names: build/types/views.d.ts. */
export type ViewName = keyof Views | Unchecked;
export type DialogName = Extract<keyof Views, `${string}Dialog${'' | number}` | `Test${string}`> | Unchecked;
export type View<K extends ViewName, Other = ViewBase> = K extends keyof Views ? Views[K] : Other;
/** The context that a view declares. */
export type ContextOf<K extends ViewName> =
  View<K, { context: any }> extends { context: infer C extends Context } ? C : never;
/** A context and the arguments after it. The context may be left out only if the view requires none of its fields. */
export type Told<K extends ViewName, More extends unknown[] = []> =
  Partial<ContextOf<K>> extends ContextOf<K>
    ? [context?: ContextOf<K> | null, ...More]
    : [context: ContextOf<K>, ...More];

/** Views and dialogs by name. A new file is all that a new view needs. */
export const views = new NameRegistry<new (context?: Context) => ViewBase>('views');

/** Special behaviour of single stages, by the `scriptName` in `stage_db`. */
export const stageScripts = new NameRegistry<new () => StageScriptBase>('stage scripts');

/** The bonuses of collection items, by the class name that tables refer to. */
export const collectionScripts = new NameRegistry<new () => CollectionScriptBase>('collection scripts');
