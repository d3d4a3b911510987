import { onReset } from '../boot/reset';
import { guard } from '../report';

/** What `whenQuiet` has put off; null when there is nothing to wait for, as in a program without a page. */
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

/** Waits until the first screens are there: on a slow line, downloads for later ones would delay them. */
export const whenQuiet = (fn: () => void): void => {
  if (waiting) waiting.push(fn);
  else fn();
};

// what the game that ends has put off is forgotten; the page is as busy as before
onReset(() => {
  if (waiting) waiting = [];
});
