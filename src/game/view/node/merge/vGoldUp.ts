import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

/** A coin and an amount that rise from what has earned them. */
export class vGoldUp extends withPrefab(ViewBase, 'node/vGoldUp') {
  static override waits = ['fillCount'];

  fillCount(text: string): void {
    this.labelCount.string = text;
  }
}
