import type { Node } from '#engine/scene/Node';
import { mgrPool } from '#game/manager/core/mgrPool';
import { Tools } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import type { Spine } from '#zuframework/view/node/Spine';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

interface WishContext extends Context {
  content: string;
}

/** Something that could be won, in one of four colours; a bunny brings it. */
export class vPvpLotteryItem extends withPrefab(ViewBase, 'node/vPvpLotteryItem') {
  declare context: WishContext;
  #spines: (Spine | null)[] = [];

  override onResourceLoaded(): void {
    const labels = [this.labelDesc1, this.labelDesc2, this.labelDesc3, this.labelDesc4];
    for (const label of labels) label.string = this.context.content;
    Tools.randomGotOneArrayData(labels)!.node.opacity = 255;
    this.#spines = [
      this.#show('ui_tuji', this.nodeTuzi),
      this.#show(`ui_hechenglihe${Tools.random(1, 3)}`, this.nodeGiftIcon),
    ];
  }

  #show(id: string, parent: Node): Spine | null {
    const spine = mgrPool.get('spine', id);
    return spine && parent.addChild(spine);
  }

  override onDestroy(): void {
    for (const spine of this.#spines) {
      spine?.removeFromParent();
      mgrPool.put(spine);
    }
    super.onDestroy();
  }
}
