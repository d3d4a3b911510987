/*
 * Keeps an array of nodes and lays them out in one row or column inside a scroll view. Every
 * change of the items goes through `refreshList`, which builds the scroll view the first time and
 * then measures and places all of them again. Direction, gaps and the touch switch are only stored
 * by their setters and take effect with that next layout, so they are best set before the first
 * item.
 */
import type { Point } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import { Tools } from '#zuframework/utils/Tools';
import { ScrollingList } from './ScrollingList';

/** A short scrolling list of ready nodes, which belong to it. Long ones are a `ReuseList`. */
export class ListView extends ScrollingList {
  /**
   * The order here is the order on screen. Nodes taken out by the remove methods are destroyed, so
   * they can't be put in again.
   */
  cells: Node[] = [];
  bOnTouchEvent = true;
  /**
   * With both directions false the items still stand in a column, but the list scrolls neither
   * way.
   */
  bHorzontal = false;
  bVertical = false;
  wGap = 0;
  hGap = 0;

  /** Until it is called the list doesn't scroll. */
  setDirection(bHorizontal = false): this {
    this.bHorzontal = bHorizontal;
    this.bVertical = !bHorizontal;
    return this;
  }
  /** Between the items of a horizontal list, and of a vertical one. */
  setGaps(wGap = 0, hGap = 0): this {
    this.wGap = wGap;
    this.hGap = hGap;
    return this;
  }
  getGaps(): [wGap: number, hGap: number] {
    return [this.wGap, this.hGap];
  }
  /** Stops scrolling by touch, from the next change of the items on. */
  closeTouchEvent(): this {
    this.bOnTouchEvent = false;
    return this;
  }

  pushItem(node: Node): void {
    this.insertItem(node, this.cells.length);
  }
  insertItem(node: Node, index: number): void {
    this.cells.splice(Tools.clampf(index, 0, this.cells.length), 0, node);
    this.refreshList();
  }
  removeItemByIndex(index: number): void {
    // Negative indices and those past the end find nothing and leave the list alone.
    if (!this.cells[index]) return;
    this.cells.splice(index, 1)[0]!.destroy();
    this.refreshList();
  }
  removeAllItems(): void {
    while (this.cells.length) this.cells.pop()!.destroy();
    this.refreshList();
  }
  getAllItems(): Node[] {
    // This is the list's own array, not a copy: a change made to it shows only after
    // `refreshList`.
    return this.cells;
  }
  getItemByIndex(index: number): Node | undefined {
    return this.cells[index];
  }

  getScrollOffset(): Point {
    return this.scrollView?.offset ?? { x: 0, y: 0 };
  }
  setScrollOffset(offset: Point): void {
    this.scrollView?.scrollTo(offset);
  }
  override scrollToHead(duration = 0.3, attenuated = true): void {
    // Before the first refresh there is nothing to move, and the call is dropped rather than kept
    // for later.
    if (this.bInit) this.moveToHead(duration, attenuated);
  }
  override scrollToTail(duration = 0.3, attenuated = true): void {
    if (this.bInit) this.moveToTail(duration, attenuated);
  }
  /** Brings the middle of the item to the list's top left corner, as far as the list goes. */
  override scrollToIndex(index: number, offset?: Point | null, duration = 0.3, attenuated = true): void {
    const item = this.cells[index];
    // Items hang below the container's top with a negative y, while offsets grow downwards: an
    // item at y -170 gives 170.
    if (item) this.moveToPoint(item.x + (offset?.x ?? 0), -item.y + (offset?.y ?? 0), duration, attenuated);
  }

  refreshList(): void {
    if (!this.isValid) return;
    // Has to come before `layOut`, which relies on the scroll view and the container being there.
    if (!this.bInit) this.init();
    this.layOut();
  }

  protected override layOut(): void {
    const { cells, bHorzontal, wGap, hGap } = this;
    const view = this.scrollView!;
    view.horizontal = bHorzontal;
    view.vertical = this.bVertical;
    view.touchEnabled = this.bOnTouchEvent;

    // The gap counts between items only: heights 100, 100 and 40 with a gap of 20 make 280. The
    // inner maximum keeps an empty list at 0 instead of minus one gap.
    const sum = (sizes: number[], gap: number) =>
      sizes.reduce((all, size) => all + size, gap * Math.max(0, sizes.length - 1));
    const widths = cells.map((cell) => cell.width);
    const heights = cells.map((cell) => cell.height);
    this.setScrollableSize({
      width: bHorzontal ? sum(widths, wGap) : Math.max(0, ...widths),
      height: bHorzontal ? Math.max(0, ...heights) : sum(heights, hGap),
    });

    // Read after the size has been set, as the items are centred across the container's final
    // width or height.
    const container = this.nodeContainer!;
    let at = 0;
    for (const cell of cells) {
      // The positions below are those of the middle, whatever anchor the node came with.
      cell.setAnchorPoint(0.5, 0.5);
      if (cell.parent !== container) container.addChild(cell);
      if (bHorzontal) cell.setPosition(at + cell.width / 2, -container.height / 2);
      else cell.setPosition(container.width / 2, -(at + cell.height / 2));
      at += bHorzontal ? cell.width + wGap : cell.height + hGap;
    }
    this.onContainerMoved();
  }
}
