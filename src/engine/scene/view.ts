import type { Side } from '../draw';
import { Emitter } from '../events';
import type { Point, Rect, Size } from '../math';

/** Width by height. A wider window is no phone: the page lays paper over what is left beside the canvas. */
const WIDEST = 15 / 16;

const isSame = (a: Rect, b: Rect): boolean =>
  a.x === b.x && a.y === b.y && a.width === b.width && a.height === b.height;

export interface Fit {
  fitWidth: boolean;
  fitHeight: boolean;
}

/**
 * How the design lies on the screen, clear of notch, round corners and the bar for gestures. Both sides fitted: the whole
 * design shows, with bars beside it. One side fitted: that one is the design's, the other grows with the screen. Only
 * backgrounds go on into the bars, to the edge of the glass.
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
  #safe: Rect = { x: 0, y: 0, ...this.#screen };
  #design: Size = { width: 576, height: 1024 };
  #fit: Fit = { fitWidth: true, fitHeight: true };

  get screen(): Size {
    return this.#screen;
  }

  /** The part of the screen that the device leaves free, from its upper left. */
  get safe(): Rect {
    return this.#safe;
  }

  /** How far the glass goes on beyond the canvas, in design pixels: only pictures reach there. */
  get beyond(): Record<Side, number> {
    const { width, height } = this.#screen;
    const isPhone = width / height < WIDEST;
    return {
      top: this.top / this.scale,
      right: isPhone ? (width - this.left) / this.scale - this.width : 0,
      bottom: (height - this.top) / this.scale - this.height,
      left: isPhone ? this.left / this.scale : 0,
    };
  }

  get design(): Size {
    return this.#design;
  }

  get fit(): Fit {
    return this.#fit;
  }

  /** The window has a new size. Sends "resize" after the canvas has been fitted again. */
  setScreen({ width, height, safe = { x: 0, y: 0, width, height } }: Size & { safe?: Rect }): void {
    const isNew = width !== this.#screen.width || height !== this.#screen.height || !isSame(safe, this.#safe);
    if (!isNew) return;
    this.#screen = { width, height };
    this.#safe = { ...safe };
    this.#refresh();
    this.events.emit('resize');
  }

  setDesign(size: Size, fit: Fit): void {
    this.#design = { ...size };
    this.#fit = { ...fit };
    this.#refresh();
  }

  /** Whether a point of the canvas, or beside it, lies on the glass. */
  shows({ x, y }: Point): boolean {
    const { top, right, bottom, left } = this.beyond;
    return x >= -left && x <= this.width + right && y >= -bottom && y <= this.height + top;
  }

  /** Turns pixels from the screen's top left into a point of the canvas. */
  toCanvas(p: Point): Point {
    return { x: (p.x - this.left) / this.scale, y: this.height - (p.y - this.top) / this.scale };
  }

  toScreen(p: Point): Point {
    return { x: this.left + p.x * this.scale, y: this.top + (this.height - p.y) * this.scale };
  }

  #refresh(): void {
    const { x, y, width, height } = this.#safe;
    const byWidth = width / this.#design.width;
    const byHeight = height / this.#design.height;
    const { fitWidth, fitHeight } = this.#fit;
    const bars = fitWidth === fitHeight;
    this.scale = bars ? Math.min(byWidth, byHeight) : fitWidth ? byWidth : byHeight;
    this.width = bars ? this.#design.width : width / this.scale;
    this.height = bars ? this.#design.height : height / this.scale;
    this.left = x + (width - this.width * this.scale) / 2;
    this.top = y + (height - this.height * this.scale) / 2;
    this.events.emit('fitted');
  }
}

export const view = new View();
