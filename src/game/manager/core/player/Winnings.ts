import { Component } from '../../../../engine/scene/Component';
import { type GrantedItem, type GrantOptions, showGrantedItems } from './grantItems';
import { purse } from './purse';

/**
 * What is won in a show: hers at once, so that nothing can take it away. Purse, dots and pop-ups follow when the show comes
 * to it.
 */
export class Winnings extends Component {
  readonly #unseen: { reveal: () => void; show: () => void }[] = [];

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

  override onDestroy(): void {
    for (const { reveal } of this.#unseen) reveal();
  }
}
