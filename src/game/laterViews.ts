import { assets } from '#engine/assets/assets';
import { Downloads } from '#engine/assets/download';
import { views } from './registry';

/** Outside of the game's state: a restart of the game keeps the code that has been downloaded. */
const downloads = new Downloads(assets.events);
let coming: Promise<void> | null = null;

/** The screens that nobody can open before the main screen is there. They load after it, so that it comes up sooner. */
export const laterViews = {
  bHere: false,

  add(all: Record<string, Record<string, unknown>>): void {
    views.fill(all);
    laterViews.bHere = true;
  },

  /** Whether the view is one of those screens and they are still on their way. */
  isAwaited: (name: string): boolean => !laterViews.bHere && !views.get(name),

  load(): Promise<void> {
    coming ??= downloads
      .module('the screens', () => import('./allViews'))
      .then(({ allViews }) => laterViews.add(allViews));
    return coming;
  },
};
