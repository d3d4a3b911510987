/*
 * Draws a yellow placeholder banner and keeps its root node, so that a new banner, a close or a
 * destroy can take the old one away.
 */
import { Color } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import { type AdViewCallback, type AdViewStyle, ZuAdViewBase } from './ZuAdViewBase';

const YELLOW = new Color(255, 255, 0);

export class ZuBannerView extends ZuAdViewBase {
  name = 'BannerView';
  bannerView: Node | null = null;

  createView(style?: AdViewStyle | null, callback?: AdViewCallback | null): void {
    if (style && callback) this.createViewInEngine(style, callback);
  }

  createViewInEngine(style: AdViewStyle, callback: AdViewCallback): void {
    // Checked before the removal: without a canvas nothing could replace the old banner, so it
    // stays.
    if (!this.getNodeCanvas()) return;
    this.#remove();
    const root = { x: style.left, y: style.top };
    const looks = { name: this.name, style, below: 0, root, box: { x: 0, y: 0 }, color: YELLOW };
    this.bannerView = this.drawBox(looks, callback);
  }

  override onAdvClose(): void {
    this.#remove();
  }
  override onAdvDestroy(): void {
    this.#remove();
  }

  #remove(): void {
    this.bannerView?.destroy();
    // Clearing the field makes a repeated close do nothing.
    this.bannerView = null;
  }
}
