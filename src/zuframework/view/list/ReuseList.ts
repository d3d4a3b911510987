import type { Point } from '#engine/math';
import { guard } from '#engine/report';
import { Node } from '#engine/scene/Node';
import { SyncMonitor } from '#zuframework/utils/Monitors';
import { Timer } from '#zuframework/utils/Timer';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import type { ReuseLayouter } from './layouters';
import { ScrollingList } from './ScrollingList';

/** Shows one element of the list at a time. What the creator puts on it, such as `item`, stays for the cell's whole life. */
export class ReuseCell<Data = any> extends Node {
  data: Data = undefined!;
  /** The element's place in the list, counted from 1. */
  __data_index = 0;
  [field: string]: any;
}

type CellHandler<Data> = ((cell: ReuseCell<Data>) => void) | null;

/** Seconds after the first reload before the list can be scrolled by code; calls that come earlier wait. */
const ADJUST_TIME = 0.1;
const ASYNC_GAP = 1 / 60;
const ASYNC_CELLS = 2;

/** Some screens give the list copies of their rows. */
const isCopy = (one: any, other: any): boolean => one?.id !== undefined && one.id === other?.id;

/** A scrolling list of any length in which only the visible cells exist: they are handed from element to element. */
export class ReuseList<Data = any> extends ScrollingList {
  layouter: ReuseLayouter | null = null;
  creator: CellHandler<Data> = null;
  setter: ((cell: ReuseCell<Data>, data: Data) => void) | null = null;
  datas: Data[] = [];
  /** The cells that show an element, in the order of the elements. */
  cells: ReuseCell<Data>[] = [];
  bReuseEnabled = true;
  bTouchScrollEnabled = true;
  bAsyncSetterEnabled = false;
  asyncTimer: Timer | null = null;
  readonly monitor = new SyncMonitor();

  /** Elements at the last reload. */
  #count = 0;
  /** Hidden cells that wait for an element. */
  #spare: ReuseCell<Data>[] = [];
  /** The cell beneath each finger. */
  #held = new Map<number, Node>();
  /** Cells that the setter has yet to fill. */
  #unfilled = new Set<ReuseCell<Data>>();

  /** Gives it its size, so before the first data. */
  setLayouter(layouter: ReuseLayouter): this {
    this.layouter = layouter;
    return this;
  }
  /** Builds the content of a new cell. */
  setCreator(fn: CellHandler<Data>): this {
    this.creator = fn;
    return this;
  }
  /** Fills a cell that begins to show an element. */
  setSetter(fn: (cell: ReuseCell<Data>, data: Data) => void): this {
    this.setter = fn;
    return this;
  }
  setDatas(datas: Data[]): this {
    this.datas = datas;
    this.reloadList();
    return this;
  }
  getDatas(): Data[] {
    return this.datas;
  }

  /** Off: a cell belongs to its element for good. */
  setReuseEnabled(on: boolean): this {
    this.bReuseEnabled = on;
    return this;
  }
  /** Off: the list holds still under the finger, while its cells go on hearing their touches. */
  setTouchScrollEnabled(on: boolean): this {
    this.bTouchScrollEnabled = on;
    this.applySwitches();
    return this;
  }
  /** On: cells are filled a few at a time. */
  setAsyncSetterEnabled(on: boolean): this {
    this.bAsyncSetterEnabled = on;
    if (!on) {
      this.asyncTimer?.stop();
      this.#fillWaiting(Infinity);
    } else if (this.asyncTimer) this.asyncTimer.start();
    else this.asyncTimer = Timer.callLoop(ASYNC_GAP, () => this.#fillWaiting(ASYNC_CELLS), this);
    return this;
  }

  /** After any change of the data; keeps the place. */
  reloadList(): void {
    if (!this.isValid) return;
    const bFirst = !this.bInit;
    if (bFirst) this.init();
    this.layOut();
    if (bFirst) Timer.callLater(ADJUST_TIME, () => this.#adjust(), this);
  }

  /** Fills the visible cells again. */
  refreshActiveCells(): void {
    // the array may have been changed since it was given, also there and back while the list was scrolled
    this.#showVisible(false);
    const { datas, cells } = this;
    const bSame =
      datas.length === this.#count && cells.every((cell) => cell.data === datas[cell.__data_index - 1]);
    if (bSame) this.#fill(cells);
    else this.reloadList();
  }

  getActiveCellsByFilter(fn: (cell: ReuseCell<Data>) => boolean): ReuseCell<Data>[] {
    return this.cells.filter(fn);
  }

  override scrollToHead(duration = 0.3, attenuated = true): void {
    this.#whenAdjusted(() => this.moveToHead(duration, attenuated));
  }
  override scrollToTail(duration = 0.3, attenuated = true): void {
    this.#whenAdjusted(() => this.moveToTail(duration, attenuated));
  }
  /** Brings the cell to the head of the list; a positive offset moves on from there. */
  override scrollToIndex(index: number, offset?: Point | null, duration = 0.3, attenuated = true): void {
    if (!duration) this.#hideUntilAdjusted();
    this.#whenAdjusted(() => {
      if (!this.layouter) return;
      const { x, y } = this.layouter.getPos(index);
      const { width, height } = this.layouter.getCellSize();
      const jump = this.layouter.getJumpOffset();
      const left = x - width / 2 + jump.x + (offset?.x ?? 0);
      const top = -y - height / 2 + jump.y + (offset?.y ?? 0);
      this.moveToPoint(left, top, duration, attenuated);
    });
  }
  scrollToData(data: Data, offset?: Point | null, duration = 0.3, attenuated = true): void {
    this.#whenAdjusted(() => {
      const index = this.datas.indexOf(data);
      if (index >= 0) this.scrollToIndex(index, offset, duration, attenuated);
    });
  }

  jumpToData(data: Data, offset?: Point | null): void {
    this.scrollToData(data, offset, 0, false);
  }

  override onContainerMoved(event?: Parameters<ScrollingList['onContainerMoved']>[0]): void {
    this.#showVisible(false);
    super.onContainerMoved(event);
  }

  /** Touches on the list itself and on its cells. */
  onTouchHandler(_event: TouchLike): void {}

  protected override init(): void {
    super.init();
    // a tap may fill the list anew, and its own cell stays where it is
    this.on('touch-end', ({ id }: TouchLike) => this.#held.delete(id), this, true);
    Tools.registerTouchHandler(this, (event) => {
      this.#noteHeld(event);
      this.onTouchHandler(event);
    });
  }

  protected override applySwitches(): void {
    super.applySwitches();
    if (this.scrollView) this.scrollView.touchEnabled = this.bTouchScrollEnabled;
  }

  protected override layOut(): void {
    const { layouter, scrollView } = this;
    if (!layouter || !scrollView) return;
    scrollView.horizontal = layouter.isHorizontalScroll();
    scrollView.vertical = !scrollView.horizontal;
    this.#count = this.datas.length;
    layouter.setListSize(this.contentSize);
    this.setScrollableSize(layouter.getContainerSize(this.datas.length));
    this.#showVisible(true);
    this.onContainerMoved();
  }

  #adjust(): void {
    if (!this.scrollView?.isValid) return;
    this.scrollView.scrollTo({ x: 0, y: 0 });
    this.onContainerMoved();
    this.monitor.registerAsyncValue('bAdjusted', true);
  }

  /** A new list that begins elsewhere would show its head for a moment. */
  #hideUntilAdjusted(): void {
    const { nodeContainer } = this;
    if (!nodeContainer || this.monitor.getCurrentAsyncValue('bAdjusted')) return;
    nodeContainer.opacity = 0;
    this.#whenAdjusted(() => (nodeContainer.opacity = 255));
  }

  #whenAdjusted(scroll: () => void): void {
    this.monitor.monitorAsyncValue('bAdjusted', true, scroll);
  }

  /** Gives each visible element a cell. `bReload`: the data may have changed, so all cells are assigned anew. */
  #showVisible(bReload: boolean): void {
    const { layouter, scrollView, datas } = this;
    if (!layouter || !scrollView || !this.isValid) return;
    const { offset, horizontal } = scrollView;
    const from = horizontal ? offset.x : offset.y;
    const [first, end] = layouter.getRange(
      from,
      from + (horizontal ? this.width : this.height),
      datas.length,
    );
    const count = end - first;
    if (!bReload && this.cells.length === count && (!count || this.cells[0]!.__data_index === first + 1))
      return;

    const cells: ReuseCell<Data>[] = new Array(count);
    for (const cell of this.cells) {
      const at = cell.__data_index - 1 - first;
      if (!bReload && at >= 0 && at < count) cells[at] = cell;
      else this.#spare.push(cell);
    }
    const missing: number[] = [];
    for (let at = 0; at < count; at++) if (!cells[at]) missing.push(at);
    this.#findCells(cells, missing, first);
    this.cells = cells;
    this.#putAway(bReload);

    const changed = missing.map((at) => cells[at]!);
    for (const at of missing) this.#place(cells[at]!, first + at);
    this.#fill(changed);
  }

  #findCells(cells: ReuseCell<Data>[], missing: number[], first: number): void {
    const find = (fits: (cell: ReuseCell<Data>, index: number) => boolean) => {
      for (const at of missing) {
        if (cells[at]) continue;
        const found = this.#spare.findIndex((cell) => fits(cell, first + at));
        if (found >= 0) cells[at] = this.#spare.splice(found, 1)[0]!;
      }
    };
    // best the cell that shows the element already, else the one that stands at its place: the game may hold on to them
    find((cell, index) => cell.data === this.datas[index]);
    if (this.bReuseEnabled) {
      // not one beneath a finger: the player would buy something else than what she has pressed
      const held = new Set(this.#held.values());
      find((cell, index) => held.has(cell) && isCopy(cell.data, this.datas[index]));
      find((cell, index) => !held.has(cell) && cell.__data_index === index + 1);
      find((cell) => !held.has(cell));
    }
    for (const at of missing) cells[at] ??= this.#newCell();
  }

  #newCell(): ReuseCell<Data> {
    const cell = new ReuseCell<Data>();
    const { width, height } = this.layouter!.getCellSize();
    cell.setContentSize(width, height);
    if (this.creator) guard('creator of a list', () => this.creator!(cell));
    return cell;
  }

  #place(cell: ReuseCell<Data>, index: number): void {
    cell.data = this.datas[index]!;
    cell.__data_index = index + 1;
    const { x, y } = this.layouter!.getPos(index);
    cell.setPosition(x, y);
    // where rows overlap the later one lies above
    if (cell.parent) cell.zIndex = index;
    else this.nodeContainer!.addChild(cell, index);
    // until it is filled it would show another element
    cell.active = !this.bAsyncSetterEnabled;
  }

  #putAway(bReload: boolean): void {
    for (const cell of this.#spare) cell.active = false;
    if (this.bReuseEnabled || !bReload) return;
    // their elements are gone for good
    const there = new Set(this.datas);
    for (const cell of this.#spare) if (!there.has(cell.data)) cell.destroy();
    this.#spare = this.#spare.filter((cell) => cell.isValid);
  }

  #fill(cells: ReuseCell<Data>[]): void {
    for (const cell of cells) this.#unfilled.add(cell);
    if (!this.bAsyncSetterEnabled) this.#fillWaiting(Infinity);
  }

  #fillWaiting(count: number): void {
    let left = count;
    for (const cell of this.#unfilled) {
      if (left <= 0) return;
      this.#unfilled.delete(cell);
      if (!this.cells.includes(cell)) continue;
      cell.active = true;
      if (this.setter) guard('setter of a list', () => this.setter!(cell, cell.data));
      left--;
    }
  }

  #noteHeld(event: TouchLike): void {
    this.#held.delete(event.id);
    if (event.name === 'ended' || event.name === 'cancelled') return;
    for (let node: Node | null = event.target; node && node !== this; node = node.parent)
      if (node.parent === this.nodeContainer) this.#held.set(event.id, node);
  }
}
