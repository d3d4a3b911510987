import { loadScript } from '#engine/assets/scripts';
import { mgrCfg } from './manager/core/mgrCfg';
import { views } from './registry';

/** Outside of the game's state: a restart of the game keeps the code that has been downloaded. */
let code: Promise<typeof import('./allViews')> | null = null;

/**
 * The screens that nobody can open before the main screen is there. They load after it with their texts, so that it comes up
 * sooner.
 */
export const laterViews = {
  bHere: false,

  add(all: Record<string, Record<string, unknown>>): void {
    views.fill(all);
    laterViews.bHere = true;
  },

  /** Whether the view is one of those screens and they are still on their way. */
  isAwaited: (name: string): boolean => !laterViews.bHere && !views.get(name),

  async load(): Promise<void> {
    code ??= loadScript(() => import('./allViews'));
    const [{ allViews }] = await Promise.all([code, mgrCfg.loadLaterTables()]);
    laterViews.add(allViews);
  },
};
