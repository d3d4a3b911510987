import type { Point } from '#engine/math';
import { Component } from '#engine/scene/Component';
import { Const } from '#game/Const';
import { mgrEffect } from '../mgrEffect';
import { mgrPlayer } from '../mgrPlayer';
import { type GrantedItem, type GrantOptions, giveItems, showGrantedItems } from './grantItems';
import { purse } from './purse';

/** Whatever it comes out of, it becomes as large as a present (86 x 104), and shrinks to the pill. */
const FLIGHT = { startFlyOffScale: 1.9, growth: 0.45 };
const ROW_SCALE = 0.4;

/**
 * What is won in a show: hers at once, so that nothing can take it away. Purse, dots and pop-ups follow when the show comes
 * to it.
 */
export class Winnings extends Component {
  readonly #unseen: { reveal: () => void; show: () => void }[] = [];
  readonly #flying = new Set<() => void>();

  /** `give` grants them and tells what they were. */
  win(give: () => readonly GrantedItem[], options?: GrantOptions): void {
    let items: readonly GrantedItem[] = [];
    const reveal = purse.hide(() => {
      items = give();
    });
    this.#unseen.push({ reveal, show: () => showGrantedItems(items, options) });
  }

  /** In the order in which they were won. */
  showNext(): void {
    const next = this.#unseen.shift();
    next?.reveal();
    next?.show();
  }

  showAll(): void {
    while (this.#unseen.length) this.showNext();
  }

  /**
   * Without a pop-up each flies home from its place on the canvas, and the purse tells it as it lands. Clothes have theirs
   * after that. `scale`: of what stands in those places.
   */
  fly(
    items: readonly GrantedItem[],
    reason: string,
    places: readonly Point[],
    onEnd?: () => void,
    scale = ROW_SCALE,
  ): void {
    const isPart = ({ itemId }: GrantedItem) => mgrPlayer.getFlag(itemId) === Const.ITEM_FLAG_PART;
    const clothes = giveItems(items.filter(isPart), reason);
    let flying = items.length - clothes.length;
    for (const [i, item] of items.entries()) {
      if (isPart(item)) continue;
      const reveal = purse.hide(() => giveItems([item], reason));
      this.#flying.add(reveal);
      mgrEffect.flyHome(item.itemId, item.amount, places[i]!, { ...FLIGHT, startScale: scale }, () => {
        this.#flying.delete(reveal);
        reveal();
        if (!--flying) showGrantedItems(clothes, { onEnd });
      });
    }
    if (!flying) showGrantedItems(clothes, { onEnd });
  }

  override onDestroy(): void {
    for (const reveal of this.#flying) reveal();
    for (const { reveal } of this.#unseen) reveal();
  }
}
