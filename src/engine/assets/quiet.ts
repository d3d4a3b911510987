import { onReset } from '../boot/reset';
import { guard } from '../report';

/** null: there is nothing to wait for, as in a program without a page. */
let waiting: (() => void)[] | null = null;

/** `until` settles when the first screens have all that they need. */
export const setQuiet = (until: Promise<unknown>): void => {
  waiting = [];
  void until.then(() => {
    const due = waiting ?? [];
    waiting = null;
    for (const fn of due) guard('quiet', fn);
  });
};

/** For what later screens want: on a slow line it would take the place of the first ones. */
export const whenQuiet = (fn: () => void): void => {
  if (waiting) waiting.push(fn);
  else fn();
};

// nobody waits any more for what an earlier game wished
onReset(() => {
  if (waiting) waiting = [];
});
