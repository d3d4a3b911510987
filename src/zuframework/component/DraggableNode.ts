/*
 * Moves and scales a node under its input, within limits taken from the content and display sizes.
 * The wheel and two-finger gestures end in zoomTo(), a single finger in moveTo(), and zoomToRect()
 * serves callers that want a certain part in view. Scale comes first, then the limits that depend
 * on it, then the position, since moveTo() clamps with whatever limits stand. Touches are kept in
 * two parallel arrays, in the order in which the fingers came down.
 */
import type { Mouse } from '#engine/input/mouse';
import type { Point, Rect, Size } from '#engine/math';
import { Node } from '#engine/scene/Node';
import { ports } from '../ports';
import { Tools, type TouchLike } from '../utils/Tools';

/** What one wheel event may add to the scale. */
const WHEEL_STEP = 0.2;

/** A map or large picture: moved with one finger, zoomed with two or the wheel, always covering its display area. */
export class DraggableNode extends Node {
  minX = 0;
  minY = 0;
  maxX = 0;
  maxY = 0;
  minScale = 1;
  maxScale = 1;
  /** null: the whole canvas. */
  displayWidth: number | null = null;
  displayHeight: number | null = null;
  bBanMouseEvent = false;
  fOnZoomChanged: ((scale: number) => void) | null = null;
  firstTouchHandler: ((event: TouchLike) => void) | null = null;
  /**
   * An id and its point share an index, so both arrays must change together.
   */
  _touchingIds: number[] = [];
  _touchingPoints: Point[] = [];
  _touchScaleCenterPoint: Point | null = null;
  _touchScaleLastDistance = 0;

  constructor(bNoInput = false) {
    super('DraggableNode');
    this.setAnchorPoint(0, 0);
    if (bNoInput) return;
    this.on('mouse-wheel', this.#onWheel, this);
    Tools.registerTouchHandler(this, (event) => this.#onTouch(event), true);
  }

  moveTo(x: number, y: number): void {
    this.setPosition(Tools.clampf(x, this.minX, this.maxX), Tools.clampf(y, this.minY, this.maxY));
  }

  /** The content under the point stays under it, as far as the edges allow. */
  zoomTo(scale: number, x: number, y: number, bSilent = false): void {
    // The point is remembered in the node's own coordinates, which scaling doesn't change. With x
    // at -200 and scale 1, point 400 is local 600; at scale 2 that lands on 1000, so x becomes
    // -200 + 400 - 1000 = -800.
    const held = this.toLocal({ x, y });
    this.#setScale(scale);
    const now = this.toWorld(held);
    this.moveTo(this.x + x - now.x, this.y + y - now.y);
    if (!bSilent) this.fOnZoomChanged?.(this.scale);
  }

  /** Fits a rectangle of the content into the middle of an area: the display area when none is given. */
  zoomToRect(rect: Rect, margin = 0, width?: number | null, height?: number | null, bSilent = false): void {
    const display = this.#display();
    const area = { width: width ?? display.width, height: height ?? display.height };
    const [w, h] = [rect.width + 2 * margin, rect.height + 2 * margin];
    // The tighter side decides: a 200 x 100 rectangle with margin 50 becomes 300 x 200, and an
    // area of 600 x 600 gives min(2, 3) = 2. The position below is worked out from the scale after
    // clamping, which may differ.
    this.#setScale(Math.min(area.width / w, area.height / h));
    const s = this.scale;
    this.moveTo(
      -(rect.x - margin) * s + (area.width - w * s) / 2,
      -(rect.y - margin) * s + (area.height - h * s) / 2,
    );
    if (!bSilent) this.fOnZoomChanged?.(s);
  }

  override setContentSize(width: number, height: number): void {
    super.setContentSize(width, height);
    this.#updateBounds();
    this.moveTo(this.x, this.y);
  }

  setDisplaySize(width: number | Size, height?: number): void {
    const size = typeof width === 'object' ? width : { width, height: height! };
    this.displayWidth = size.width;
    this.displayHeight = size.height;
    this.#updateBounds();
  }

  setMaxScale(scale: number): void {
    this.maxScale = scale;
    this.#updateBounds();
  }
  getMaxScale(): number {
    return this.maxScale;
  }
  getMinScale(): number {
    return this.minScale;
  }
  setOnZoomChangedCallback(fn: ((scale: number) => void) | null): void {
    this.fOnZoomChanged = fn;
  }
  setFirstTouchHandler(fn: ((event: TouchLike) => void) | null): void {
    this.firstTouchHandler = fn;
  }

  #display(): Size {
    return {
      width: this.displayWidth ?? ports.canvas().width,
      height: this.displayHeight ?? ports.canvas().height,
    };
  }

  #setScale(scale: number): void {
    // even beyond `maxScale`: it has to cover its area
    this.scale = Math.max(this.minScale, Math.min(this.maxScale, scale));
    this.#updateBounds();
  }

  #updateBounds(): void {
    // Without a content size the divisions below would give no usable scale, so the old limits
    // stand.
    if (!this.width || !this.height) return;
    const { width, height } = this.#display();
    // The anchor is at 0, 0, so content 2000 wide at scale 1 in a display of 800 may have its x
    // between -1200 and 0.
    this.minX = width - this.width * this.scale;
    this.minY = height - this.height * this.scale;
    this.maxX = this.maxY = 0;
    // The larger ratio covers both directions: 800 / 2000 = 0.4 and 600 / 1000 = 0.6 give 0.6.
    this.minScale = Math.max(width / this.width, height / this.height);
  }

  #onWheel(event: Mouse): void {
    const step = Tools.clampf(event.wheel, -WHEEL_STEP, WHEEL_STEP);
    this.zoomTo(this.scale + step, event.location.x, event.location.y);
  }

  #onTouch(event: TouchLike): void {
    const ids = this._touchingIds;
    if (event.name === 'began') {
      if (ids.includes(event.id)) return;
      ids.push(event.id);
      this._touchingPoints.push(event.location);
    }
    const at = ids.indexOf(event.id);
    if (at < 0) return;
    if (event.name === 'moved') {
      this._touchingPoints[at] = event.location;
      if (ids.length === 1) this.moveTo(this.x + event.delta.x, this.y + event.delta.y);
      else this.#pinch();
    } else if (event.name !== 'began') {
      ids.splice(at, 1);
      this._touchingPoints.splice(at, 1);
      // one of the two fingers that zoom has gone: the next pair begins anew
      if (at < 2) this._touchScaleCenterPoint = null;
    }
    // `at` was taken before the removal, so the handler hears the end of this touch, too.
    // Afterwards the next finger moves up to entry 0 and is reported in its place.
    if (at === 0) this.firstTouchHandler?.(event);
  }

  #pinch(): void {
    const [a, b] = this._touchingPoints as [Point, Point];
    const distance = Math.hypot(a.x - b.x, a.y - b.y);
    const centre = this._touchScaleCenterPoint;
    // The first call for a pair only records centre and distance. Later ones zoom by the ratio:
    // fingers going from 100 to 150 apart ask for 1.5 times the scale. A last distance of 0 can't
    // be divided by, so the centre is then taken anew.
    if (centre && this._touchScaleLastDistance)
      this.zoomTo((this.scale * distance) / this._touchScaleLastDistance, centre.x, centre.y);
    else this._touchScaleCenterPoint = { x: (a.x + b.x) / 2, y: (a.y + b.y) / 2 };
    this._touchScaleLastDistance = distance;
  }
}
