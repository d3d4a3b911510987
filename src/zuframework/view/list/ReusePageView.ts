import { Timer } from '#zuframework/utils/Timer';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import { ReuseList } from './ReuseList';

/** Units in a tenth of a second from which on a swipe turns the page. */
const SWIPE_SPEED = 50;
const SNAP_TIME = 0.5;

/** A list whose cells are pages: let go, it comes to rest on one of them. Reads horizontal swipes. */
export class ReusePageView<Data = any> extends ReuseList<Data> {
  indexWhenBegan = -1;
  /** Milliseconds. */
  touchBeganTime = 0;

  override onTouchHandler(event: TouchLike): void {
    if (!this.bTouchScrollEnabled || event.name === 'moved') return;
    if (event.name === 'began') {
      this.indexWhenBegan = this.calcNearestIndex();
      this.touchBeganTime = Tools.time() * 1000;
      return;
    }
    const index = this.calcNearestIndex();
    if (index === -1) return;
    const elapsed = (Tools.time() * 1000 - this.touchBeganTime) / 100;
    const speed = this.calcSwipe(event) / elapsed;
    const bSamePage = index === this.indexWhenBegan;
    if (bSamePage && speed >= SWIPE_SPEED) this.snapTo(index + 1);
    else if (bSamePage && speed <= -SWIPE_SPEED) this.snapTo(index - 1);
    else this.snapTo(index);
  }

  /** The page nearest the middle; -1 when there is none. */
  calcNearestIndex(): number {
    return this.calcNearestIndexHorizontal();
  }

  calcNearestIndexHorizontal(): number {
    const middle = this.width / 2 + (this.scrollView?.offset.x ?? 0);
    return this.#nearest((cell) => Math.abs(cell.x - middle));
  }

  calcNearestIndexVertical(): number {
    const middle = this.getListCenterInScrollY();
    return this.#nearest((cell) => Math.abs(cell.y - middle));
  }

  getListCenterInScrollY(): number {
    return -this.height / 2 - (this.scrollView?.offset.y ?? 0);
  }

  /** How far the finger went towards the next page. */
  protected calcSwipe({ startLocation, location }: TouchLike): number {
    return startLocation.x - location.x;
  }

  protected snapTo(index: number): void {
    Timer.callLater(1 / 60, () => this.scrollToIndex(index, null, SNAP_TIME), this);
  }

  #nearest(distance: (cell: { x: number; y: number }) => number): number {
    let best = Infinity;
    let index = -1;
    for (const cell of this.cells) {
      const far = distance(cell);
      if (far >= best) continue;
      best = far;
      index = cell.__data_index - 1;
    }
    return index;
  }
}

/** A page view that turns its pages in the direction its layouter scrolls. */
export class ReusePageViewEx<Data = any> extends ReusePageView<Data> {
  override calcNearestIndex(): number {
    return this.#isHorizontal() ? this.calcNearestIndexHorizontal() : this.calcNearestIndexVertical();
  }

  protected override calcSwipe(event: TouchLike): number {
    // the next page lies below, so the finger pushes up
    return this.#isHorizontal() ? super.calcSwipe(event) : event.location.y - event.startLocation.y;
  }

  protected override snapTo(index: number): void {
    this.scrollToIndex(index, null, SNAP_TIME);
  }

  #isHorizontal(): boolean {
    return this.layouter?.isHorizontalScroll() ?? true;
  }
}
