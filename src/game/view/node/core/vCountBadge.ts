import { Node } from '../../../../engine/scene/Node';
import { Label } from '../../../../engine/ui/Label';
import type { BindingConfig } from '../../../../zuframework/view/binding';
import { ViewBase } from '../../../../zuframework/view/ViewBase';

const MARGIN = 20;

/** How many wait. */
export class vCountBadge extends ViewBase {
  static override waits = ['setCount'];

  currCount = 0;
  labelCount: Label = null!;
  nodeBg: Node = null!;

  #leastWidth = 0;

  override _getResourceName(): string {
    return 'node/vCountBadge';
  }

  override _getResourceBindingConfig(): BindingConfig {
    return { CC_labelCount: [Label], CC_nodeBg: [Node] };
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.#leastWidth = this.nodeBg.width;
  }

  setCount(count: number): void {
    this.currCount = count;
    this.labelCount.string = count ? String(count) : '';
    this.nodeBg.width = Math.max(this.#leastWidth, this.labelCount.node.width + MARGIN);
  }
}
