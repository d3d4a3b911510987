import { isHttps } from '#engine/http/http';
import { Component } from '#engine/scene/Component';
import { Node } from '#engine/scene/Node';
import { WebView } from '#engine/ui/WebView';

/** Gives a prefab's node its web view, for safe pages only. */
export class WebViewController extends Component {
  #webView: WebView | null = null;

  get webView(): WebView | null {
    return this.#webView;
  }
  /** A node means the web view on it. */
  set webView(view: WebView | Node | null) {
    this.#webView = view instanceof Node ? view.getComponent(WebView) : view;
  }

  /** An empty address closes the page. False when none is shown. */
  open(url: string): boolean {
    const bSafe = isHttps(url);
    if (this.#webView) this.#webView.url = bSafe ? url : '';
    return bSafe;
  }
}
