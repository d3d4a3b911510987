import { NameRegistry } from '../zuframework/registry';
import type { Context } from '../zuframework/view/Context';
import type { ViewBase } from '../zuframework/view/ViewBase';
import type { StageScriptBase } from './struct/dress/StageScriptBase';
import type { CollectionScriptBase } from './struct/merge/CollectionScriptBase';

/** Views, dialogs included, by name: a new view is one new file. */
export const views = new NameRegistry<new (context?: Context) => ViewBase>('views');

/** Behaviour of single stages, by the name in their row. */
export const stageScripts = new NameRegistry<new () => StageScriptBase>('stage scripts');

/** What collection items change, by the name in the row that asks. */
export const collectionScripts = new NameRegistry<new () => CollectionScriptBase>('collection scripts');
