import { Component } from '../scene/Component';
import { Overlay } from './Overlay';

/** A web page in the node's rectangle, above everything that is drawn. Does nothing headless. */
export class WebView extends Component {
  #url = '';
  #overlay: Overlay | null = null;

  get url(): string {
    return this.#url;
  }
  set url(url: string) {
    this.#url = url;
    if (this.enabledInScene) this.#open();
  }

  override onEnable(): void {
    this.#open();
  }

  override onDisable(): void {
    this.#overlay?.remove();
    this.#overlay = null;
  }

  #open(): void {
    this.onDisable();
    if (typeof document === 'undefined' || !/^https?:\/\//i.test(this.#url)) return;
    const frame = document.createElement('iframe');
    frame.src = this.#url;
    frame.style.border = '0';
    // most pages rely on a white background, but a frame is transparent
    frame.addEventListener('load', () => {
      frame.style.background = '#fff';
    });
    frame.setAttribute('sandbox', 'allow-scripts allow-same-origin allow-forms allow-popups');
    this.#overlay = new Overlay(frame, this.node);
  }
}
