import { systemEvents } from '../../src/engine/events';
import '../../src/boot';

const heard = (type: string, viewName?: string): Promise<number> =>
  new Promise((done) =>
    systemEvents.on(type, (payload?: { viewName?: string }) => {
      if (!viewName || payload?.viewName === viewName) done(performance.now());
    }),
  );

const splash = heard('MSG_SDK_CHANNEL_INFO_RESULT');
const asked = heard('MSG_DIALOG_ONLOAD', 'vHudDialog');
const opened = heard('MSG_DIALOG_OPEN', 'vHudDialog');
const drawn = opened.then(
  () => new Promise<number>((done) => requestAnimationFrame(() => setTimeout(() => done(performance.now())))),
);

/** Milliseconds from the call of the page to the drawn main screen, without the splash that is to be seen for a while. */
export const entered = async (): Promise<number> => (await drawn) - (await asked) + (await splash);

/** The addresses of all that has come until then. */
export const fetched = async (): Promise<string[]> => {
  await drawn;
  return [location.href, ...performance.getEntriesByType('resource').map(({ name }) => name)];
};
