/** What the page says while there is no game yet. The texts for it are in index.html. */
type State = 'trouble' | 'browser' | 'failed' | '';

const FADE = 500;

export const bootScreen = {
  get isShown(): boolean {
    return !!document.getElementById('boot');
  },

  say(state: State): void {
    document.documentElement.dataset.boot = state;
  },

  /** Fades the canvas in over the page's own picture, then removes that. */
  giveWayTo(canvas: HTMLElement): void {
    canvas.animate([{ opacity: 0 }, { opacity: 1 }], FADE).onfinish = () =>
      document.getElementById('boot')?.remove();
    canvas.style.visibility = '';
  },
};
