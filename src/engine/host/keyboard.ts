import type { Screen } from './host';

/** Milliseconds that a keyboard takes to go away. */
const CLOSING = 1000;

/**
 * Some phones make the page lower for their keyboard. The game then keeps its size, and the page scrolls to the text field.
 * Returns a function that tells whether a change of the screen is only the keyboard. `look` is called after the keyboard may
 * have closed.
 */
export const watchKeyboard = (look: () => void): ((before: Screen, now: Screen) => boolean) => {
  const page = document.documentElement.style;
  const body = document.body.style;
  let isUp = false;

  const raise = (height: string) => {
    isUp = height !== '';
    page.setProperty('--tall', height);
    body.height = height;
    // with a transform, elements fixed to the window scroll along
    body.transform = isUp ? 'translate(0)' : '';
  };

  addEventListener('focusout', () => setTimeout(look, CLOSING));

  return (before, now) => {
    const field = document.activeElement;
    // without a touch screen nothing but the player makes the window lower
    const isTyping = field instanceof HTMLInputElement && navigator.maxTouchPoints > 0;
    const isTurned = now.width !== before.width;
    if (isTyping && !isTurned && now.height < before.height) {
      raise(`${before.height}px`);
      field.scrollIntoView({ block: 'center' });
      return true;
    }
    if (isUp) {
      raise('');
      scrollTo(0, 0);
      // the height of the turned screen is known only without the keyboard
      if (isTyping && isTurned) field.blur();
    }
    return false;
  };
};
