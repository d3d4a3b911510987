import { Component } from '../../engine/scene/Component';
import type { WebView } from '../../engine/ui/WebView';

/** Gives a prefab's node its web view. */
export class WebViewController extends Component {
  webView: WebView | null = null;
}
