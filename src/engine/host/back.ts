import type { Emitter } from '../events';

const OURS = 'game';

/**
 * Tells of the back gesture by 'back' instead of leaving the page, as long as somebody hears it: an entry of our own lies
 * over the page in the browser's history, and the gesture takes that. Returns what leaves the page.
 */
export const watchBack = (events: Emitter): (() => void) => {
  let isLeaving = false;
  const stay = () => {
    if (events.has('back') && history.state !== OURS) history.pushState(OURS, '');
  };
  // browsers pass over entries that were made without a touch
  addEventListener('pointerup', stay, true);
  addEventListener('popstate', () => {
    if (history.state === OURS) return;
    if (isLeaving || !events.has('back')) {
      isLeaving = false;
      history.back();
      return;
    }
    stay();
    events.emit('back');
  });
  return () => {
    isLeaving = history.state === OURS;
    history.back();
  };
};
