import { families } from './engine/text/fonts';

/** The page's own: reloads it, past what the browser has kept of its scripts. */
declare const startAgain: () => void;

const STYLE = `
#network {
  position: fixed;
  top: calc(var(--bar) + 100 * var(--unit));
  left: 50%;
  display: flex;
  align-items: center;
  padding: 0.35em 1.1em;
  border-radius: 2em;
  background: #fffdfb;
  box-shadow: 0 0 0 2px #f7b6d3, 0 3px 10px #5b2a5640;
  color: #5b2a56;
  font-size: max(13px, calc(21 * var(--unit)));
  font-weight: 500;
  line-height: 1.5;
  white-space: nowrap;
  transform: translateX(-50%);
  animation: network 0.3s both;
  pointer-events: none;
}
#network button {
  margin-left: 0.6em;
  padding: 0.3em 0.9em;
  border: 0;
  border-radius: 2em;
  background: #ffc233;
  color: inherit;
  font: inherit;
  pointer-events: auto;
}
#network button + button {
  padding: 0.3em 0.5em;
  background: none;
}
@keyframes network {
  from {
    opacity: 0;
  }
}`;

/** Milliseconds before the notice appears: most failures are over by then. */
const PATIENCE = 1000;

type State = 'trouble' | 'outdated' | 'blank' | '';

const button = (text: string, name: string, onClick: () => void): HTMLButtonElement => {
  const element = document.createElement('button');
  element.type = 'button';
  element.textContent = text;
  element.setAttribute('aria-label', name);
  element.onclick = onClick;
  return element;
};

/** A small notice over every screen. It is made of HTML, as without a network the game may lack the pictures for one. */
export class NetworkNotice {
  #element: HTMLElement | null = null;
  #timer = 0;

  say(state: State): void {
    clearTimeout(this.#timer);
    this.#element?.remove();
    this.#element = null;
    if (state === 'trouble') this.#timer = window.setTimeout(() => this.#show('网络不稳定'), PATIENCE);
    if (state === 'blank') this.#show('画面断开了，请刷新页面');
    if (state === 'outdated')
      this.#show(
        '有些画面没加载出来',
        button('刷新', '刷新', () => startAgain()),
        button('×', '关闭', () => this.say('')),
      );
  }

  #show(...content: (string | Node)[]): void {
    const element = document.createElement('div');
    element.id = 'network';
    element.setAttribute('role', 'status');
    element.style.fontFamily = families('text', 500);
    const style = document.createElement('style');
    style.textContent = STYLE;
    element.append(style, ...content);
    document.body.append(element);
    this.#element = element;
  }
}
