/** What the page says while there is no game yet. The texts for it are in index.html. */
type State = 'trouble' | 'browser' | 'failed' | '';

const FADE = 500;

let leave = () => {};

export const bootScreen = {
  get isShown(): boolean {
    return !!document.getElementById('boot');
  },

  /** Settles when it has given way. */
  gone: new Promise<void>((done) => {
    leave = done;
  }),

  say(state: State): void {
    document.documentElement.dataset.boot = state;
  },

  /** Fades out over the game, which takes touches from now on. */
  giveWay(): void {
    const element = document.getElementById('boot')!;
    element.style.pointerEvents = 'none';
    element.animate([{ opacity: 1 }, { opacity: 0 }], FADE).onfinish = () => {
      element.remove();
      leave();
    };
  },
};
