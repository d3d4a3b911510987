import { assets } from '#engine/assets/assets';
import { Downloads } from '#engine/assets/download';
import { views } from './registry';

/** It outlives a restart of the game, as the program does. */
const downloads = new Downloads(assets.events);
let coming: Promise<void> | null = null;

/** The screens that nobody can open before the main screen stands: without them it stands sooner. */
export const laterViews = {
  bHere: false,

  add(all: Record<string, Record<string, unknown>>): void {
    views.fill(all);
    laterViews.bHere = true;
  },

  /** Whether it opens only once the others are here. */
  isAwaited: (name: string): boolean => !laterViews.bHere && !views.get(name),

  load(): Promise<void> {
    coming ??= downloads
      .module('the screens', () => import('./allViews'))
      .then(({ allViews }) => laterViews.add(allViews));
    return coming;
  },
};
