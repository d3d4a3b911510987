/*
 * Draws a placeholder whose root stays at the canvas origin while `style` shifts the box inside
 * it, and keeps that root for later removal.
 */
import type { Node } from '#engine/scene/Node';
import { type AdViewCallback, type AdViewStyle, ZuAdViewBase } from './ZuAdViewBase';

export class ZuInterView extends ZuAdViewBase {
  name = 'ZuInterView';
  interView: Node | null = null;

  createView(style?: AdViewStyle | null, callback?: AdViewCallback | null): void {
    if (style && callback) this.createViewInEngine(style, callback);
  }

  createViewInEngine(style: AdViewStyle, callback: AdViewCallback): void {
    if (!this.getNodeCanvas()) return;
    this.#remove();
    const box = { x: style.left, y: style.top };
    // With `below: 1` it lies one step under the banner, which uses 0. No colour is passed, so
    // only the label is drawn.
    this.interView = this.drawBox({ name: this.name, style, below: 1, root: { x: 0, y: 0 }, box }, callback);
  }

  override onAdvClose(): void {
    this.#remove();
  }
  override onAdvDestroy(): void {
    this.#remove();
  }

  #remove(): void {
    this.interView?.destroy();
    this.interView = null;
  }
}
