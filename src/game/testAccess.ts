import { systemEvents } from '#engine/events';
import { type Unchecked, unchecked } from '#engine/unchecked';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import { laterViews } from './laterViews';
import { mgrDirector } from './manager/core/mgrDirector';
import { mgrGuide } from './manager/core/mgrGuide';
import { views } from './registry';

const TEST_PANEL = 'vTestDialog';

const testViews = import.meta.glob<Record<string, unknown>>([
  './view/devtools/**/{v,Test}*.ts',
  '!./view/devtools/**/*.{test,sample}.ts',
]);

let registered: Promise<void> | null = null;

/** Makes the testers' views known, so that they can be opened by name. */
export const registerTestViews = (): Promise<void> => {
  const load = async () => {
    const modules = Object.entries(testViews).map(async ([path, get]) => [path, await get()] as const);
    views.fill(Object.fromEntries(await Promise.all(modules)));
  };
  registered ??= load();
  return registered;
};

/** Contexts with which views can be shown on their own. A list shows several copies of a piece side by side. */
const samples = import.meta.glob<{ default: () => Context | Context[] }>('./view/**/*.sample.ts');

const opened = (isIt: (viewName?: string) => boolean): Promise<void> =>
  new Promise((resolve) => {
    const listen = (payload: { viewName?: string }) => {
      if (!isIt(payload.viewName)) return;
      systemEvents.off('MSG_DIALOG_OPEN', listen);
      resolve();
    };
    systemEvents.on('MSG_DIALOG_OPEN', listen);
  });

/** Resolves when the main screen opens. */
export const whenEntered = (): Promise<void> => opened((name) => name === mgrDirector.HOME);

/** Resolves when anything but the loading screen opens, even if it is only a notice. */
export const whenLoadingIsLeft = (): Promise<void> => opened((name) => name !== 'vLoadingDialog');

const openDialog = (name: Unchecked, context: Context): Promise<void> =>
  new Promise((resolve) => {
    mgrDirector.openDialog(name, { ...context, fWarpDialogOpenCompleted: resolve });
  });

/** Shows views that are no dialogs on a layer of their own. A tap beside them closes it. */
const openPieces = async (name: Unchecked, contexts: Context[]): Promise<void> => {
  const { layOut } = await import('./view/devtools/tests/layer');
  await layOut(contexts.map((context) => mgrDirector.createView(name, context)!));
};

/** Opens a view by its name. Whatever `own` does not say comes from the context of its sample, when it has one. */
export const openView = async (name: string, own?: Context): Promise<void> => {
  await laterViews.load();
  if (!views.get(name)) await registerTestViews();
  const View = views.get(name);
  if (!View) throw new Error(`there is no view ${name}`);
  const sample = Object.entries(samples).find(([path]) => path.endsWith(`/${name}.sample.ts`));
  const contexts = [sample ? (await sample[1]()).default() : {}].flat().map((one) => ({ ...one, ...own }));
  await (View.prototype instanceof DialogBase
    ? openDialog(unchecked(name), contexts[0]!)
    : openPieces(unchecked(name), contexts));
};

/** "?test" in the address opens the test panel as soon as the main screen is there. */
export const openTestPanelIfAsked = async (address: string, entered: Promise<void>): Promise<void> => {
  if (!new URL(address).searchParams.has('test')) return;
  await entered;
  await openView(TEST_PANEL);
};

/** "?guide=off" in the address switches the tutorials off: they would cover the screen under test. */
export const closeGuideIfAsked = (address: string): void => {
  if (new URL(address).searchParams.get('guide') === 'off') mgrGuide.bDebugCloseGuide = true;
};
