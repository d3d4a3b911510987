/*
 * Shows a wish from the context in a random colour, with a borrowed bunny and gift box that go
 * back when the view is destroyed.
 */
import { Borrowed } from '#game/view/node/core/Borrowed';
import { Tools } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

interface WishContext extends Context {
  content: string;
}

/** Something that could be won, in one of four colours; a bunny brings it. */
export class vPvpLotteryItem extends withPrefab(ViewBase, 'node/vPvpLotteryItem') {
  declare context: WishContext;
  readonly #borrowed = new Borrowed();

  override onResourceLoaded(): void {
    const labels = [this.labelDesc1, this.labelDesc2, this.labelDesc3, this.labelDesc4];
    for (const label of labels) label.string = this.context.content;
    // All four labels hold the same text and the lot makes one opaque. Nothing here hides the
    // other three, so the prefab has to keep them transparent.
    Tools.randomGotOneArrayData(labels)!.node.opacity = 255;
    this.#borrowed.take('spine', 'ui_tuji', this.nodeTuzi);
    this.#borrowed.take('spine', `ui_hechenglihe${Tools.random(1, 3)}`, this.nodeGiftIcon);
  }

  override onDestroy(): void {
    this.#borrowed.giveAllBack();
    super.onDestroy();
  }
}
