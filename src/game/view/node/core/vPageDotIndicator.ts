/*
 * Keeps two rows of prefab dots in step: the page count sets how many are active, the page index
 * which fill is opaque.
 */
import { Tools } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

const GAP = 6;

/** A dot for each page, the shown one filled. */
export class vPageDotIndicator extends withPrefab(ViewBase, 'node/vPageDotIndicator') {
  declare context: Context & { pageSize?: number; pageIndex?: number };
  static override waits = ['setPageSize', 'setPageIndex'];

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const { pageSize = 0, pageIndex = 0 } = this.context;
    this.setPageSize(pageSize);
    this.setPageIndex(pageIndex);
  }

  setPageSize(size: number): void {
    for (const row of [this.nodeBgs, this.nodeFills]) {
      // No dots are created, so the prefab's children limit the count.
      for (const [i, dot] of row.children.entries()) dot.active = i < size;
      Tools.layoutNodesHorizonCenter(row.children.slice(0, size), GAP);
    }
    // This clears the mark, so setPageIndex has to follow a change of the count.
    for (const dot of this.nodeFills.children) dot.opacity = 0;
  }

  setPageIndex(index: number): void {
    // Pages count from 0; an index outside the row fills none.
    for (const [i, dot] of this.nodeFills.children.entries()) dot.opacity = i === index ? 255 : 0;
  }
}
