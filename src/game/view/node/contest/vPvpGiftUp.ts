/*
 * Shows a count with a plus sign in front, taken from the context once the prefab has loaded, or
 * from a later fillCount().
 */
import type { Context } from '#zuframework/view/Context';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

/** The number of gifts that have just come, rising. */
export class vPvpGiftUp extends withPrefab(ViewBase, 'node/vPvpGiftUp') {
  declare context: Context & { count: number };

  override onResourceLoaded(): void {
    this.fillCount(this.context.count);
  }

  fillCount(count: number): void {
    this.context.count = count;
    // Before loading there is no label; the count then waits in the context.
    if (this.labelCount) this.labelCount.string = `+${count}`;
  }
}
