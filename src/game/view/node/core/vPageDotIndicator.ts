import { Node } from '../../../../engine/scene/Node';
import { Tools } from '../../../../zuframework/utils/Tools';
import type { BindingConfig } from '../../../../zuframework/view/binding';
import { ViewBase } from '../../../../zuframework/view/ViewBase';

const GAP = 6;

/** A dot for each page, the shown one filled. Context: `pageSize`, `pageIndex`. */
export class vPageDotIndicator extends ViewBase {
  static override waits = ['setPageSize', 'setPageIndex'];

  nodeBgs: Node = null!;
  nodeFills: Node = null!;

  override _getResourceName(): string {
    return 'node/vPageDotIndicator';
  }

  override _getResourceBindingConfig(): BindingConfig {
    return { CC_nodeBgs: [Node], CC_nodeFills: [Node] };
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const { pageSize = 0, pageIndex = 0 } = this.context;
    this.setPageSize(pageSize);
    this.setPageIndex(pageIndex);
  }

  setPageSize(size: number): void {
    for (const row of [this.nodeBgs, this.nodeFills]) {
      for (const [i, dot] of row.children.entries()) dot.active = i < size;
      Tools.layoutNodesHorizonCenter(row.children.slice(0, size), GAP);
    }
    for (const dot of this.nodeFills.children) dot.opacity = 0;
  }

  setPageIndex(index: number): void {
    for (const [i, dot] of this.nodeFills.children.entries()) dot.opacity = i === index ? 255 : 0;
  }
}
