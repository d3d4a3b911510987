/** What the page itself says while there is no game: the texts stand in index.html. */
type State = 'trouble' | 'browser' | 'failed' | '';

const FADE = 500;

export const bootScreen = {
  get isShown(): boolean {
    return !!document.getElementById('boot');
  },

  say(state: State): void {
    document.documentElement.dataset.boot = state;
  },

  /** The canvas comes up before it, and the page's own picture goes. */
  giveWayTo(canvas: HTMLElement): void {
    canvas.animate([{ opacity: 0 }, { opacity: 1 }], FADE).onfinish = () =>
      document.getElementById('boot')?.remove();
    canvas.style.visibility = '';
  },
};
