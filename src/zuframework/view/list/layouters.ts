import type { Point, Size } from '#engine/math';

/**
 * Where the cells of a list lie. They stand in lines: rows when it scrolls vertically, columns when it scrolls horizontally.
 * "Along" is the direction in which it scrolls, "across" the other one.
 */
export abstract class ReuseLayouter {
  /** Number of cells in a line. */
  protected lineLength = 1;
  protected gapX = 0;
  protected gapY = 0;

  #cell: Size = { width: 0, height: 0 };
  #margin = 0;
  #tail = 0;
  #list: Size = { width: 0, height: 0 };

  abstract isHorizontalScroll(): boolean;

  setCellSize(width: number, height: number): this {
    this.#cell = { width, height };
    return this;
  }

  /** Free space before the first and behind the last line. */
  setPending(margin: number): this {
    this.#margin = margin;
    return this;
  }

  /** More free space behind the last line. */
  setTail(length: number): this {
    this.#tail = length;
    return this;
  }

  /** The size of the list. Lines that are shorter stand in its middle. */
  setListSize(size: Size): void {
    this.#list = size;
  }

  getCellSize(): Size {
    return this.#cell;
  }

  getContainerSize(count: number): Size {
    const lines = Math.ceil(count / this.lineLength);
    const { size, step } = this.#along;
    const length = lines ? 2 * this.#margin + this.#tail + (lines - 1) * step + size : 0;
    return this.isHorizontalScroll()
      ? { width: length, height: this.#breadth }
      : { width: this.#breadth, height: length };
  }

  /** The middle of a cell, from the top left corner of the content; y grows upwards. */
  getPos(index: number): Point {
    const line = Math.floor(index / this.lineLength);
    const along = this.#margin + line * this.#along.step + this.#along.size / 2;
    const room = this.isHorizontalScroll() ? this.#list.height : this.#list.width;
    const start = Math.max(0, (room - this.#breadth) / 2);
    const across = start + (index - line * this.lineLength) * this.#across.step + this.#across.size / 2;
    return this.isHorizontalScroll() ? { x: along, y: -across } : { x: across, y: -along };
  }

  /** Added to the corner of a cell that is scrolled to, so that it gets as much space before it as the first cell has. */
  getJumpOffset(): Point {
    return this.isHorizontalScroll() ? { x: -this.#margin, y: 0 } : { x: 0, y: -this.#margin };
  }

  /** The cells that lie, even in part, between two distances from the head: the first one and the one behind the last. */
  getRange(from: number, to: number, count: number): [first: number, end: number] {
    const { size, step } = this.#along;
    const first = Math.floor((from - this.#margin - size) / step) + 1;
    const end = Math.ceil((to - this.#margin) / step);
    const cell = (line: number) => Math.min(count, Math.max(0, line * this.lineLength));
    return [cell(first), Math.max(cell(first), cell(end))];
  }

  get #along(): { size: number; step: number } {
    const horizontal = this.isHorizontalScroll();
    const size = horizontal ? this.#cell.width : this.#cell.height;
    // cells without a size would all be visible at once
    return { size, step: Math.max(1, size + (horizontal ? this.gapX : this.gapY)) };
  }

  get #across(): { size: number; step: number } {
    const horizontal = this.isHorizontalScroll();
    const size = horizontal ? this.#cell.height : this.#cell.width;
    return { size, step: size + (horizontal ? this.gapY : this.gapX) };
  }

  get #breadth(): number {
    return (this.lineLength - 1) * this.#across.step + this.#across.size;
  }
}

/** Places the cells in one column. */
export class ReuseLayouterVBox extends ReuseLayouter {
  isHorizontalScroll(): boolean {
    return false;
  }
  /** Negative: the rows overlap. */
  setGap(gap: number): this {
    this.gapY = gap;
    return this;
  }
}

/** Places the cells in one row. */
export class ReuseLayouterHBox extends ReuseLayouter {
  isHorizontalScroll(): boolean {
    return true;
  }
  setGap(gap: number): this {
    this.gapX = gap;
    return this;
  }
}

abstract class GridLayouter extends ReuseLayouter {
  /** Between columns, and between rows. */
  setGap(x: number, y: number): this {
    this.gapX = x;
    this.gapY = y;
    return this;
  }
}

/** Filled row by row; scrolls vertically. */
export class ReuseLayouterVGrid extends GridLayouter {
  isHorizontalScroll(): boolean {
    return false;
  }
  setCols(count: number): this {
    this.lineLength = Math.max(1, count);
    return this;
  }
}

/** Filled column by column; scrolls horizontally. */
export class ReuseLayouterHGrid extends GridLayouter {
  isHorizontalScroll(): boolean {
    return true;
  }
  setRows(count: number): this {
    this.lineLength = Math.max(1, count);
    return this;
  }
}
