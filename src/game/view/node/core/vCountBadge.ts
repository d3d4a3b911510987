/*
 * Writes a count into a badge and widens its background for long numbers; a count of 0 leaves the
 * text empty.
 */
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

const MARGIN = 20;

/** A badge with the number of things that wait. */
export class vCountBadge extends withPrefab(ViewBase, 'node/vCountBadge') {
  static override waits = ['setCount'];

  currCount = 0;

  #leastWidth = 0;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.#leastWidth = this.nodeBg.width;
  }

  setCount(count: number): void {
    this.currCount = count;
    this.labelCount.string = count ? String(count) : '';
    // With a least width of 40, a label of 15 keeps 40, and one of 32 gives 52.
    this.nodeBg.width = Math.max(this.#leastWidth, this.labelCount.node.width + MARGIN);
  }
}
