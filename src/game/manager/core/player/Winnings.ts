import type { Point } from '#engine/math';
import { Component } from '#engine/scene/Component';
import { Const } from '#game/Const';
import { mgrEffect } from '../mgrEffect';
import { mgrPlayer } from '../mgrPlayer';
import { type GrantedItem, type GrantOptions, giveItems, showGrantedItems } from './grantItems';
import { purse } from './purse';

/** An icon grows to the size of a present (86 x 104), then shrinks into the title bar. */
const FLIGHT = { startFlyOffScale: 1.9, growth: 0.45 };
const ROW_SCALE = 0.4;

/**
 * What the player wins in a show, such as a wheel. It is hers at once, so that it can't get lost when the show is cut short.
 * Purse, dots and pop-ups only tell of it when the show has come to that point.
 */
export class Winnings extends Component {
  readonly #unseen: { reveal: () => void; show: () => void }[] = [];
  readonly #flying = new Set<() => void>();

  /** `give` grants the items and returns them. */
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
   * Grants the items without pop-ups: each flies into the title bar from its place on the canvas. Only clothes get their
   * pop-ups, after that. `scale` is the size of the icons at their places. Without a reason she has them already.
   */
  fly(
    items: readonly GrantedItem[],
    reason: string | null,
    places: readonly Point[],
    onEnd?: () => void,
    scale = ROW_SCALE,
  ): void {
    const isPart = ({ itemId }: GrantedItem) => mgrPlayer.getFlag(itemId) === Const.ITEM_FLAG_PART;
    const give = (some: readonly GrantedItem[]) => (reason === null ? some : giveItems(some, reason));
    const clothes = give(items.filter(isPart));
    let flying = items.length - clothes.length;
    for (const [i, item] of items.entries()) {
      if (isPart(item)) continue;
      const reveal = purse.hide(() => give([item]));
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
