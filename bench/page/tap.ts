import { systemEvents } from '../../src/engine/events';
import '../../src/boot';

const heard = new Promise<number>((done) =>
  systemEvents.once('MSG_ON_BUTTON_TOUCHED', () => done(performance.now())),
);

/** Milliseconds from the call of the page to the first tap that a button of the game has heard; undefined until then. */
export let counted: number | undefined;
void heard.then((time) => {
  counted = time;
});
