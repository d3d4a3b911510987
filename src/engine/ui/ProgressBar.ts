import { Component } from '../scene/Component';
import { Node } from '../scene/Node';
import { Sprite } from './Sprite';

/** Shows progress as the length of a sprite. The end where the bar begins stays in place. */
export class ProgressBar extends Component {
  /** 'filled' reveals the picture instead of stretching it. */
  #mode: 'horizontal' | 'vertical' | 'filled' = 'horizontal';
  #barSprite: Sprite | null = null;
  #totalLength = 0;
  #full = { width: 0, height: 0 };
  #progress = 0;
  #reverse = false;

  get barSprite(): Sprite | null {
    return this.#barSprite;
  }
  /** A node means the sprite on it. */
  set barSprite(bar: Sprite | Node | null) {
    this.#barSprite = bar instanceof Node ? bar.getComponent(Sprite) : bar;
    if (this.#barSprite) this.#full = this.#barSprite.node.contentSize;
    this.#show();
  }

  get mode(): 'horizontal' | 'vertical' | 'filled' {
    return this.#mode;
  }
  set mode(mode: 'horizontal' | 'vertical' | 'filled') {
    this.#stretch(1);
    this.#mode = mode;
    this.#show();
  }

  /** Length of the full bar; 0: the sprite's original length. */
  get totalLength(): number {
    return this.#totalLength;
  }
  set totalLength(length: number) {
    this.#totalLength = length;
    this.#show();
  }

  /** Kept as it is set; above 1 the bar is full. */
  get progress(): number {
    return this.#progress;
  }
  set progress(progress: number) {
    this.#progress = progress;
    this.#show();
  }

  /** The bar begins at the right or at the top. */
  get reverse(): boolean {
    return this.#reverse;
  }
  set reverse(on: boolean) {
    this.#stretch(1);
    this.#reverse = on;
    this.#show();
  }

  #show(): void {
    const bar = this.#barSprite;
    const share = Math.min(1, Math.max(0, this.#progress || 0));
    if (this.#mode !== 'filled') this.#stretch(share);
    else if (bar) {
      bar.mode = 'filled';
      if (bar.fillType !== 'radial') bar.fillStart = this.#reverse ? 1 : 0;
      bar.fillRange = this.#reverse ? -share : share;
    }
  }

  #stretch(share: number): void {
    const bar = this.#barSprite;
    if (!bar || this.#mode === 'filled') return;
    const { node } = bar;
    const flat = this.#mode === 'horizontal';
    const full = this.#totalLength || (flat ? this.#full.width : this.#full.height);
    const [top, right, bottom, left] = bar.insets ?? bar.spriteFrame?.slice ?? [0, 0, 0, 0];
    // even a little progress shows the whole rounded ends
    const least = share > 0 ? Math.min(full, flat ? left + right : top + bottom) : 0;
    const length = Math.max(least, full * share);
    const fixed = this.#reverse ? 1 : 0;
    if (flat) {
      node.x += (length - node.width) * (node.anchorX - fixed) * node.scaleX;
      node.width = length;
    } else {
      node.y += (length - node.height) * (node.anchorY - fixed) * node.scaleY;
      node.height = length;
    }
  }
}
