import { Emitter } from '../events';
import type { Point, Size } from '../math';

export interface Fit {
  fitWidth: boolean;
  fitHeight: boolean;
}

/**
 * How the design lies on the screen. Both sides fitted: the whole design shows, with bars beside it. One side fitted:
 * that one is the design's, the other grows with the screen.
 */
class View {
  readonly events = new Emitter();
  /** The visible size in design pixels: the canvas. */
  width = 576;
  height = 1024;
  /** Screen pixels for each design pixel. */
  scale = 1;
  /** Left and top bar in screen pixels. */
  left = 0;
  top = 0;

  #screen: Size = { width: 576, height: 1024 };
  #design: Size = { width: 576, height: 1024 };
  #fit: Fit = { fitWidth: true, fitHeight: true };

  get screen(): Size {
    return this.#screen;
  }

  get design(): Size {
    return this.#design;
  }

  get fit(): Fit {
    return this.#fit;
  }

  /** The window has a new size. Sends "resize" after the canvas has been fitted again. */
  setScreen(size: Size): void {
    if (size.width === this.#screen.width && size.height === this.#screen.height) return;
    this.#screen = { ...size };
    this.#refresh();
    this.events.emit('resize');
  }

  setDesign(size: Size, fit: Fit): void {
    this.#design = { ...size };
    this.#fit = { ...fit };
    this.#refresh();
  }

  /** From the screen's top left in pixels to the canvas. */
  toCanvas(p: Point): Point {
    return { x: (p.x - this.left) / this.scale, y: this.height - (p.y - this.top) / this.scale };
  }

  toScreen(p: Point): Point {
    return { x: this.left + p.x * this.scale, y: this.top + (this.height - p.y) * this.scale };
  }

  #refresh(): void {
    const { width, height } = this.#screen;
    const byWidth = width / this.#design.width;
    const byHeight = height / this.#design.height;
    const { fitWidth, fitHeight } = this.#fit;
    const bars = fitWidth === fitHeight;
    this.scale = bars ? Math.min(byWidth, byHeight) : fitWidth ? byWidth : byHeight;
    this.width = bars ? this.#design.width : width / this.scale;
    this.height = bars ? this.#design.height : height / this.scale;
    this.left = (width - this.width * this.scale) / 2;
    this.top = (height - this.height * this.scale) / 2;
    this.events.emit('fitted');
  }
}

export const view = new View();
