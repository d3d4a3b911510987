// The game's own page as built, with what start, download and tap ask of it.
import { systemEvents } from '#engine/events';
import { unchecked } from '#engine/unchecked';
import '../../src/boot';

const heard = (type: keyof Messages, viewName?: string): Promise<number> =>
  new Promise((done) =>
    systemEvents.on(unchecked(type), (payload?: { viewName?: string }) => {
      if (!viewName || payload?.viewName === viewName) done(performance.now());
    }),
  );

const splash = heard('MSG_SDK_CHANNEL_INFO_RESULT');
const asked = heard('MSG_DIALOG_ONLOAD', 'vHudDialog');
const opened = heard('MSG_DIALOG_OPEN', 'vHudDialog');
const drawn = opened.then(
  () => new Promise<number>((done) => requestAnimationFrame(() => setTimeout(() => done(performance.now())))),
);

let counted: number | undefined;
void heard('MSG_ON_BUTTON_TOUCHED').then((time) => {
  counted = time;
});

export const gamePage = {
  /** Milliseconds from the call of the page to the drawn main screen, without the splash that is to be seen for a while. */
  entered: async (): Promise<number> => (await drawn) - (await asked) + (await splash),
  /** The addresses of all that has come until then. */
  fetched: async (): Promise<string[]> => {
    await drawn;
    return [location.href, ...performance.getEntriesByType('resource').map(({ name }) => name)];
  },
  /** Milliseconds from the call of the page to the first tap that a button of the game has heard; undefined until then. */
  counted: (): number | undefined => counted,
};
window.__bench = gamePage;
